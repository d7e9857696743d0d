#include "bench/bench.h"
#include "engine/math/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include <box2d/box2d.h>

using namespace Korvastel;

KORVASTEL_BENCH("500 short circle casts in a room of 60 walls and 30 bodies / the library's own ray casts", 4) {
    Random::Seed(1);
    auto spot = [] { return Vector2(Random::Range(-10.0f, 10.0f), Random::Range(-15.0f, 15.0f)); };
    b2World plain({0, 0});
    for (int i = 0; i < 90; ++i) {
        auto& object = SceneObject::Create("object");
        Vector2 place = spot();
        float angle = i < 60 ? Random::Range(0.0f, 360.0f) : 0;
        object.transform().setPosition(place);
        object.transform().setEuler({0, 0, angle});
        object.setLayer(i % 8);
        b2BodyDef body;
        body.position = {place.x, place.y};
        body.angle = angle * DegreesToRadians;
        b2PolygonShape box;
        b2CircleShape circle;
        b2FixtureDef fixture;
        if (i < 60) {
            object.Add<BoxCollider>().setSize({2, 1});
            box.SetAsBox(1, 0.5f);
            fixture.shape = &box;
        } else {
            object.Add<Body>();
            object.Add<CircleCollider>();
            body.type = b2_dynamicBody;
            circle.m_radius = 0.5f;
            fixture.shape = &circle;
        }
        plain.CreateBody(&body)->CreateFixture(&fixture);
    }

    constexpr float length = 0.5f;
    std::vector<Vector2> starts(500), directions(500);
    for (size_t i = 0; i < starts.size(); ++i) {
        starts[i] = spot();
        directions[i] = Random::insideUnitCircle().normalized();
    }
    std::vector<CastHit> hits;
    size_t found = 0;
    auto casts = [&] {
        for (size_t i = 0; i < starts.size(); ++i) {
            Physics::Cast(starts[i], directions[i], length, 0.25f, 0x7f, hits);
            found += hits.size();
        }
    };
    struct : b2RayCastCallback {
        float ReportFixture(b2Fixture*, const b2Vec2&, const b2Vec2&, float) override {
            ++found;
            return 1;
        }
        size_t found = 0;
    } ray;
    auto rays = [&] {
        for (size_t i = 0; i < starts.size(); ++i) {
            Vector2 end = starts[i] + directions[i] * length;
            plain.RayCast(&ray, {starts[i].x, starts[i].y}, {end.x, end.y});
        }
    };
    casts();
    Bench::Require(Bench::Allocations(casts) == 0, "a cast must not allocate");
    Bench::Require(found > 100, "the casts must find something");
    return Bench::Ratio(casts, rays);
}
