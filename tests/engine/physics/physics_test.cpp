#include "engine/math/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/layers.h"
#include "tests/support/scene_test.h"

namespace Korvastel::PhysicsTest {

using Test::Frames;

static std::string calls; // what the listeners were told, in order

class Listener : public Component {
public:
    void OnOverlapBegin(Collider& other) override { Say("(", other); }
    void OnOverlapStay(Collider& other) override { Say("=", other); }
    void OnOverlapEnd(Collider& other) override { Say(")", other); }
    void OnContactBegin(const Contact& contact) override { Say("[", *contact.collider); }
    void OnContactStay(const Contact& contact) override { Say("-", *contact.collider); }
    void OnContactEnd(const Contact& contact) override { Say("]", *contact.collider); }
    void Say(const char* what, Collider& other) {
        calls += sceneObject().name + what + other.sceneObject().name + ' ';
        if (act) act(other);
    }
    std::function<void(Collider&)> act;
};
KORVASTEL_TYPE(Listener, "Test") {}

class PhysicsTest : public testing::Test {
protected:
    PhysicsTest() { calls.clear(); }
    std::string Calls() { return std::exchange(calls, {}); }
    template<class T = BoxCollider> T& Make(const char* name, Vector2 position, SceneObject* parent = nullptr) {
        auto& object = SceneObject::Create(name, parent);
        object.transform().setLocalPosition(position);
        return object.Add<T>();
    }
    Body& MakeBody(const char* name, Vector2 position) {
        auto& body = Make(name, position).sceneObject().Add<Body>();
        body.sceneObject().Add<Listener>();
        return body;
    }
    // "wall 2.5, door 4": what the cast crosses.
    std::string Cast(Vector2 origin, Vector2 direction, float distance, float radius = 0, uint32_t mask = ~0u) {
        Physics::Cast(origin, direction, distance, radius, mask, hits);
        std::string text;
        for (auto& hit : hits) text += (text.empty() ? "" : ", ") + hit.collider->sceneObject().name + ' ' + Format("{0:0.##}", hit.distance);
        return text;
    }
    std::vector<CastHit> hits;
};

static float Distance(Vector2 a, Vector2 b) { return (a - b).magnitude(); }

TEST_F(PhysicsTest, CastsFindEveryColliderByDistance) {
    Make("far", {6, 0});
    Make("near", {3, 0}).trigger = true;
    auto& same = Make("same", {3, 0.25f});
    EXPECT_EQ(Cast({0, 0}, {0.01f, 0}, 10), "near 2.5, same 2.5, far 5.5");
    EXPECT_EQ(Cast({0, 0}, {5, 0}, 2.4f), "");
    EXPECT_EQ(Cast({0, 0}, {5, 0}, 2.4f, 0.5f), "near 2, same 2");
    EXPECT_EQ(Cast({0, 1}, {1, 0}, 10), "");
    EXPECT_EQ(Cast({0, 1}, {1, 0}, 10, 0.75f), "same 1.79, near 1.94, far 4.94"); // over the corners of two
    same.sceneObject().setLayer(3);
    EXPECT_EQ(Cast({0, 0}, {1, 0}, 10, 0, 1 << 3), "same 2.5");
    EXPECT_EQ(Cast({0, 0}, {1, 0}, 10, 0, 1), "near 2.5, far 5.5");
}

TEST_F(PhysicsTest, CastsStartWithWhatOverlapsThem) {
    Make("box", {0, 0});
    struct {
        Vector2 origin, direction, point, normal;
        float distance;
    } const cases[] = {
        {{1, 0}, {0, 1}, {0.5f, 0}, {1, 0}, 0},   // beside it, also for a cast that doesn't move
        {{1, 0}, {1, 0}, {0.5f, 0}, {1, 0}, 4},   // moving away
        {{0.25f, 0}, {0, 2}, {0.25f, 0}, {0, -1}, 4}, // from inside
        {{0.9f, 0.8f}, {0, 1}, {0.5f, 0.5f}, {0.8f, 0.6f}, 0},
    };
    for (auto& c : cases) {
        ASSERT_EQ(Cast(c.origin, c.direction, c.distance, 0.6f), "box 0");
        EXPECT_LT(Distance(hits[0].point, c.point), 1e-5f);
        EXPECT_LT(Distance(hits[0].normal, c.normal), 1e-5f);
    }
    EXPECT_EQ(Cast({1, 0}, {}, 5, 0.6f), "box 0");
    EXPECT_EQ(Cast({NAN, 0}, {1, 0}, 5, 0.6f), "");
}

// Against a walk in small steps that knows nothing but the distance of a point from an outline.
TEST_F(PhysicsTest, CastsMeetAnyOutlineWhereItIs) {
    Random::Seed(1);
    auto point = [](float reach) { return Vector2(Random::Range(-reach, reach), Random::Range(-reach, reach)); };
    auto& parent = SceneObject::Create("parent");
    auto& polygon = Make<PolygonCollider>("polygon", {1, 1}, &parent);
    int met = 0;
    for (int round = 0; round < 400; ++round) {
        bool arrow = round % 2; // has an inner corner
        polygon.setPoints(arrow ? std::vector<Vector2>{{-1, -1}, {0, -0.25f}, {1, -1}, {0, 1}} : std::vector<Vector2>{{-1, 1}, {1, 0.5f}, {0.75f, -0.5f}, {-0.5f, -1}});
        parent.transform().setLocalEuler({0, 0, Random::Range(0.0f, 360.0f)});
        parent.transform().setLocalScale({Random::Range(0.5f, 2.0f), Random::Range(-2.0f, -0.5f), 1});
        std::vector<Vector2> corners;
        for (auto& corner : polygon.points()) corners.push_back(polygon.transform().ToWorld(corner).xy());
        auto distanceFrom = [&](Vector2 p) {
            float nearest = 1e9f;
            bool inside = false;
            for (size_t i = 0; i < corners.size(); ++i) {
                Vector2 a = corners[i], b = corners[(i + 1) % corners.size()];
                nearest = std::min(nearest, Distance(p, a + (b - a) * Clamp01(Dot(p - a, b - a) / (b - a).sqrMagnitude())));
                if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) inside = !inside;
            }
            return inside ? 0 : nearest;
        };
        Vector2 from = point(5), direction = (point(2) - from).normalized();
        float radius = round % 5 ? Random::Range(0.01f, 1.0f) : 0, travel = 0;
        while (travel < 8 && distanceFrom(from + direction * travel) > radius + 1e-5f) travel += std::max(1e-5f, (distanceFrom(from + direction * travel) - radius) * 0.9f);
        Cast(from, direction, 8, radius);
        if (travel > 7.99f) continue;
        ++met;
        ASSERT_EQ(hits.size(), 1u) << round;
        EXPECT_NEAR(hits[0].distance, travel, 2e-2f) << round;
        Vector2 center = from + direction * hits[0].distance;
        EXPECT_LT(distanceFrom(hits[0].point), 1e-3f) << round;
        EXPECT_NEAR(Distance(center, hits[0].point), hits[0].distance > 0 ? radius : distanceFrom(from), 1e-3f) << round;
        EXPECT_NEAR(hits[0].normal.magnitude(), 1, 1e-3f) << round;
        if (hits[0].distance > 0) { EXPECT_LT(Distance(hits[0].normal * radius, center - hits[0].point), 1e-3f) << round; }
    }
    EXPECT_GT(met, 200);
}

TEST_F(PhysicsTest, CodeReachesTheNextCast) {
    auto& root = MakeBody("root", {3, 0}).sceneObject();
    auto& box = Make("box", {0, 2}, &root);
    auto ahead = [&] { return Cast({0, 0}, {1, 0}, 20); };
    EXPECT_EQ(ahead(), "root 2.5");
    root.transform().setEuler({0, 0, -90});
    EXPECT_EQ(ahead(), "root 2.5, box 4.5");
    root.transform().setPosition({5, 0, -7}); // height changes nothing
    EXPECT_EQ(ahead(), "root 4.5, box 6.5");
    box.transform().setLocalScale({1, 2, 1});
    box.setSize({1, 0.5f});
    box.setOffset({0, -0.5f});
    EXPECT_EQ(ahead(), "root 4.5, box 5.5");
    box.transform().setLocalScale({});
    EXPECT_EQ(ahead(), "root 4.5");
    box.transform().setLocalScale({1, 1, 1});
    root.Get<BoxCollider>()->setEnabled(false);
    EXPECT_EQ(ahead(), "box 6.25");
    auto& body = *root.Get<Body>();
    body.setSimulated(false);
    EXPECT_EQ(ahead(), "");
    body.setSimulated(true);
    EXPECT_EQ(ahead(), "box 6.25");
    body.setEnabled(false);
    EXPECT_EQ(ahead(), "");
    EXPECT_EQ(box.body(), &body); // also while it is off
    box.sceneObject().SetParent(nullptr);
    EXPECT_EQ(ahead(), "box 6.25");
    box.sceneObject().SetParent(&root);
    EXPECT_EQ(ahead(), "");
    body.DestroyNow();
    EXPECT_EQ(box.body(), nullptr);
    EXPECT_EQ(ahead(), "box 6.25"); // stands by itself now
    EXPECT_EQ(hits[0].body, nullptr);
    auto& carrier = SceneObject::Create("carrier").Add<Body>();
    box.sceneObject().SetParent(&carrier.sceneObject());
    EXPECT_EQ(ahead(), "box 6.25");
    EXPECT_EQ(hits[0].body, &carrier);
    carrier.sceneObject().DestroyNow();
    EXPECT_EQ(ahead(), "");
}

TEST_F(PhysicsTest, KnowsTheBoundsAtOnce) {
    auto& box = Make("box", {-10, 5});
    box.setSize({4, 2});
    box.setOffset({2, 1});
    EXPECT_EQ(box.bounds(), (Bounds{{-8, 6, 0}, {2, 1, 0}}));
    box.setEnabled(false);
    box.transform().setEuler({0, 0, 90});
    EXPECT_LT((box.bounds().center - Vector3(-11, 7, 0)).magnitude() + (box.bounds().extents - Vector3(1, 2, 0)).magnitude(), 1e-5f);
    auto& circle = Make<CircleCollider>("circle", {1, 0});
    circle.transform().setLocalScale({-3, 1, 1});
    EXPECT_EQ(circle.bounds(), (Bounds{{1, 0, 0}, {1.5f, 1.5f, 0}}));
    EXPECT_EQ(Make<PolygonCollider>("polygon", {1, 2}).bounds(), (Bounds{{1, 2, 0}, {}}));
}

TEST_F(PhysicsTest, BodiesMoveTheirObjectsInThePlane) {
    auto& parent = SceneObject::Create("parent");
    parent.transform().setEuler({0, 0, 90});
    parent.transform().setLocalScale({2, 2, 2});
    auto& body = MakeBody("body", {0, 0});
    body.sceneObject().SetParent(&parent);
    auto& place = body.transform();
    place.setPosition({1, 0, -3});
    body.AddImpulse({5, 0});
    EXPECT_EQ(body.velocity, Vector2(5, 0));
    Frames(10);
    EXPECT_LT((place.position() - Vector3(2, 0, -3)).magnitude(), 1e-4f);
    // What the game writes holds; what it leaves alone goes on.
    place.setPosition({place.position().x, 7, -4});
    body.setAngle(30);
    Frames(10);
    EXPECT_LT((place.position() - Vector3(3, 7, -4)).magnitude(), 1e-4f);
    EXPECT_NEAR(body.angle(), 30, 1e-3f);
    body.type = BodyType::Kinematic;
    body.AddImpulse({0, 100});
    EXPECT_NEAR(body.velocity.y, 0, 1e-5f);
    body.setSimulated(false);
    Frames(10);
    EXPECT_NEAR(place.position().x, 3, 1e-4f);
    body.setSimulated(true);
    Frames(10);
    EXPECT_NEAR(place.position().x, 4, 1e-4f);

    // At rest nothing is written.
    body.velocity = {};
    Frames();
    int moves = 0;
    place.moved.Add([&] { ++moves; });
    Frames(10);
    EXPECT_EQ(moves, 0);
}

TEST_F(PhysicsTest, BodiesStopAtWallsAndTellWhatTheyTouch) {
    auto& wall = Make("wall", {3, 0});
    wall.setSize({1, 10});
    auto& body = MakeBody("body", {0, 0});
    auto& side = Make("side", {0, -1}, &body.sceneObject()); // touches too, for the same body
    std::vector<Contact> contacts;
    for (int i = 0; i < 100; ++i) {
        body.velocity = {60, 0}; // farther than the wall in one step
        Frames();
    }
    EXPECT_NEAR(body.transform().position().x, 2, 0.03f);
    body.GetContacts(contacts);
    ASSERT_EQ(contacts.size(), 4u);
    for (auto& contact : contacts) {
        EXPECT_EQ(contact.collider, &wall);
        EXPECT_EQ(contact.body, nullptr);
        EXPECT_LT(Distance(contact.normal, {-1, 0}), 1e-3f);
        EXPECT_NEAR(contact.point.x, 2.5f, 0.03f);
    }
    side.setEnabled(false);
    contacts.clear();
    body.GetContacts(contacts);
    EXPECT_EQ(contacts.size(), 2u);

    body.velocity = {};
    Frames(200); // long at rest
    Calls();
    Frames(2);
    EXPECT_EQ(Calls(), "body-wall body-wall ");
    body.transform().setPosition({0, 0, 0});
    Frames();
    EXPECT_EQ(Calls(), "body]wall ");
    contacts.clear();
    body.GetContacts(contacts);
    EXPECT_TRUE(contacts.empty());
}

TEST_F(PhysicsTest, BodiesSlideAlongWhatTheyTouch) {
    Make("wall", {0, -1}).setSize({20, 1});
    auto& body = MakeBody("body", {0, 0});
    body.fixedAngle = true;
    body.velocity = {2, 0};
    for (int i = 0; i < 50; ++i) {
        body.velocity.y = -5;
        Frames();
    }
    EXPECT_EQ(body.velocity.x, 2);
}

TEST_F(PhysicsTest, TriggersNoticeWhatStandsInThem) {
    auto& exit = SceneObject::Create("exit");
    exit.Add<Listener>();
    exit.Add<Body>().type = BodyType::Static;
    auto& door = Make("door", {5, 0}, &exit);
    door.trigger = true;
    door.sceneObject().SetActive(false);
    auto& hero = MakeBody("hero", {5, 0.25f});
    Frames(100);
    EXPECT_EQ(Calls(), "");
    door.sceneObject().SetActive(true); // under a body at rest
    Frames(3);
    EXPECT_EQ(Calls(), "exit(hero hero(door exit=hero hero=door exit=hero hero=door ");
    Time::setScale(0);
    Frames(3);
    EXPECT_EQ(Calls(), "");
    Time::setScale(1);
    door.trigger = false;
    Frames();
    EXPECT_EQ(Calls(), "exit[hero hero[door exit)hero hero)door ");
    door.trigger = true;
    Frames();
    Calls();
    hero.sceneObject().DestroyNow();
    Frames(2);
    EXPECT_EQ(Calls(), "exit)hero ");
}

TEST_F(PhysicsTest, HandlersMayDestroyWhatTouches) {
    auto& trap = Make("trap", {0, 0});
    trap.trigger = true;
    auto& listener = trap.sceneObject().Add<Listener>();
    for (const char* name : {"a", "b", "c"}) MakeBody(name, {0, 0}).sceneObject().setLayer(1);
    Resources::AddFile("Layers.json", R"({"names":["Default","Hero"],"apart":[["Hero","Hero"]]})");
    listener.act = [&](Collider& other) {
        if (other.sceneObject().name == "a") other.sceneObject().DestroyNow();
        if (other.sceneObject().name == "b" && trap.enabled()) {
            trap.setEnabled(false);
            other.sceneObject().Get<Body>()->DestroyNow();
            throw std::runtime_error("bad trap");
        }
    };
    Log::Capture log;
    Frames(3);
    EXPECT_EQ(Calls(), "trap(a trap(b b(trap trap)a trap)b b)trap ");
    EXPECT_TRUE(log.Contains("/trap (Korvastel.PhysicsTest.Listener).OnOverlapBegin: bad trap"));
}

// A crowd that pushes one another about, as its last places tell.
static std::vector<Vector3> Fight() {
    auto& room = SceneObject::Create("room");
    std::vector<Body*> fighters;
    std::vector<std::unique_ptr<char[]>> gaps; // so that later ones don't lie behind earlier ones in memory
    for (int i = 0; i < 30; ++i) {
        auto& fighter = SceneObject::Create("fighter", &room);
        fighter.transform().setLocalPosition(Vector3(static_cast<float>(i % 6) * 0.9f, static_cast<float>(i / 6) * 0.8f));
        fighter.Add<CircleCollider>();
        fighters.push_back(&fighter.Add<Body>());
        gaps.push_back(std::make_unique<char[]>(static_cast<size_t>(Random::Range(16, 4000))));
    }
    for (int step = 0; step < 200; ++step) {
        for (size_t i = 0; i < fighters.size(); ++i) {
            auto& place = fighters[i]->transform();
            fighters[i]->velocity = (Vector2(2, 2) - place.position().xy()) * 3;
            float scale = 1 + 0.2f * static_cast<float>((static_cast<size_t>(step) + i) % 3);
            place.setLocalScale({scale, scale, 1});
        }
        Frames();
    }
    std::vector<Vector3> places;
    for (auto* fighter : fighters) places.push_back(fighter->transform().position());
    room.DestroyNow();
    return places;
}

TEST_F(PhysicsTest, ABattleFoughtAgainGoesTheSameWay) {
    auto first = Fight();
    EXPECT_EQ(Fight(), first);
    EXPECT_EQ(Fight(), first);
}

TEST_F(PhysicsTest, PairsPassThroughOneAnother) {
    Resources::AddFile("Layers.json", R"({"names":["Default","Ghost"],"apart":[["Default","Ghost"]]})");
    auto& wall = Make("wall", {0, 0});
    auto& body = MakeBody("body", {0.75f, 0});
    auto& collider = *body.sceneObject().Get<Collider>();
    auto isTouching = [&] {
        body.transform().setPosition({0.75f, 0, 0});
        Frames(3);
        return Calls() != "";
    };
    EXPECT_TRUE(isTouching());
    wall.Ignore(collider);
    Frames();
    Calls();
    EXPECT_FALSE(isTouching());
    wall.setEnabled(false);
    collider.setEnabled(false);
    collider.setEnabled(true);
    wall.setEnabled(true);
    EXPECT_FALSE(isTouching());
    collider.Ignore(wall, false);
    EXPECT_TRUE(isTouching());
    body.sceneObject().setLayer(1);
    Frames();
    Calls();
    EXPECT_FALSE(isTouching());
    body.sceneObject().setLayer(0);
    EXPECT_TRUE(isTouching());
    wall.Ignore(collider);
    wall.sceneObject().DestroyNow(); // and is forgotten by the other
}

TEST_F(PhysicsTest, SurvivesShapesWithoutAnArea) {
    Log::Capture log;
    auto& body = MakeBody("body", {0, 0});
    body.mass = 0;
    body.velocity = {NAN, 1};
    const std::vector<std::vector<Vector2>> outlines = {{}, {{0, 0}, {1, 0}}, {{0, 0}, {1, 0}, {2, 0}}, {{0, 0}, {0, 0}, {0, 0}, {0, 0}},
                                                        {{0, 0}, {1, 1}, {0, 1e-6f}}, {{NAN, 0}, {1, 0}, {1, 1}}, {{0, 0}, {1e30f, 0}, {1, 1}}};
    for (auto& outline : outlines) Make<PolygonCollider>("flat", {0, 0}, &body.sceneObject()).setPoints(outline);
    auto& crossing = Make<PolygonCollider>("crossing", {0, 0}, &body.sceneObject());
    crossing.setPoints({{0, 0}, {1, 1}, {1, 0}, {0, 1}, {0.5f, 0.5f}, {0.5f, 0.5f}, {-1, 0.5f}});
    Make("box", {0, 0}).setSize({1, 0});
    Make<CircleCollider>("circle", {0, 0}).setRadius(-1);
    Make("lost", {3e38f, 0});
    Frames(3);
    EXPECT_EQ(log.lines.size(), outlines.size() + 3) << log.text();
    for (float scale = 1; scale > 0; scale -= 0.01f) {
        body.transform().setLocalScale({scale, scale, scale});
        Frames();
    }
    body.transform().setLocalScale({});
    body.transform().setPosition({1e30f, 0, 0});
    Frames(3);
    EXPECT_EQ(log.lines.size(), outlines.size() + 3) << log.text();
}

TEST_F(PhysicsTest, DynamicBodiesDontRideOnOthers) {
    auto& ship = MakeBody("ship", {0, 0});
    auto& deck = Make("deck", {0, 5}, &ship.sceneObject()).sceneObject().Add<Body>();
    auto& hand = Make("hand", {0, -5}, &ship.sceneObject()).sceneObject().Add<Body>();
    hand.type = BodyType::Kinematic;
    ship.velocity = {1, 0};
    Frames(50);
    EXPECT_NEAR(ship.transform().position().x, 1, 1e-4f);
    EXPECT_NEAR(deck.transform().position().x, 0, 1e-4f);
    EXPECT_NEAR(hand.transform().position().x, 1, 1e-4f);
    ship.transform().setPosition({4, 0, 0}); // by code
    EXPECT_NEAR(deck.transform().position().x, 3, 1e-4f);
    ship.velocity = {};
    Frames(2);
    EXPECT_NEAR(deck.transform().position().x, 3, 1e-4f);
}

TEST_F(PhysicsTest, ContentPlacesBodies) {
    auto& crate = MakeObject(R"({"name":"crate","components":[
        {"class":"Body","type":"Kinematic","velocity":[1,0],"mass":3,"drag":0.5,"fixedAngle":true},
        {"class":"PolygonCollider","points":[[0,0],[1,0],[0,1]],"offset":[1,0],"trigger":true}]})");
    Frames(50);
    EXPECT_GT(crate.transform().position().x, 0.5f);
    EXPECT_EQ(crate.Get<Collider>()->body()->type, BodyType::Kinematic);
    auto& copy = SceneObject::Copy(crate);
    EXPECT_TRUE(copy.Get<Collider>()->trigger);
    EXPECT_EQ(copy.Get<Collider>()->bounds(), crate.Get<Collider>()->bounds());
}

} // namespace Korvastel::PhysicsTest
