#include "engine/graphics/drawing.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_device.h"
#include "engine/graphics/light.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/time/frame.h"
#include <tuple>

namespace Korvastel {

namespace {

// Lists are large: they are kept from picture to picture, for as many as are filled at once.
class PictureList {
public:
    PictureList() {
        if (spare.empty()) return;
        list = std::move(spare.back());
        spare.pop_back();
    }
    ~PictureList() {
        list.Clear();
        spare.push_back(std::move(list));
    }
    PictureList(const PictureList&) = delete;
    PictureList& operator=(const PictureList&) = delete;
    DrawList list;
private:
    static inline std::vector<DrawList> spare;
};

// The six planes around what a camera sees.
class Sight {
public:
    explicit Sight(const Matrix4& toClip) {
        auto& m = toClip.m;
        for (size_t i = 0; i < 6; ++i) {
            size_t row = i / 2;
            float side = i % 2 ? -1 : 1;
            _inward[i] = {m[3] + side * m[row], m[7] + side * m[4 + row], m[11] + side * m[8 + row]};
            _offset[i] = m[15] + side * m[12 + row];
        }
    }
    bool Holds(const Bounds& box) const {
        for (size_t i = 0; i < 6; ++i) {
            Vector3 n = _inward[i], e = box.extents;
            if (Dot(n, box.center) + _offset[i] + std::abs(n.x) * e.x + std::abs(n.y) * e.y + std::abs(n.z) * e.z < 0) return false;
        }
        return true;
    }
private:
    Vector3 _inward[6];
    float _offset[6];
};

// One layer of a renderer, by the order of drawing.
struct Turn {
    enum Stage : uint8_t { Opaque, Transparent, InFront } stage;
    int sortingOrder;
    int32_t nearness; // whole steps, so that what stands on one plane counts as equally near
    uint64_t look;    // equal for neighbours that one call can draw
    uint32_t shape;
    uint64_t creation;
    size_t layer;
    Renderer* renderer;
    bool operator<(const Turn& o) const {
        return std::tie(stage, sortingOrder, nearness, look, shape, creation, layer) <
               std::tie(o.stage, o.sortingOrder, o.nearness, o.look, o.shape, o.creation, o.layer);
    }
};

void AddTurns(std::vector<Turn>& turns, Renderer& renderer, float distance) {
    constexpr float StepsPerUnit = 256;
    int32_t nearness = RoundToInt(-StepsPerUnit * distance);
    Material& first = renderer.MaterialOf(0);
    Texture* texture = renderer.texture() ? renderer.texture() : first.GetTexture().texture;
    uint64_t look = static_cast<uint64_t>(first.rank) << 32 | (texture ? texture->rank : 0);
    for (size_t layer = 0; layer < renderer.layers(); ++layer) {
        Material& material = renderer.MaterialOf(layer);
        bool opaque = material.blend == Material::Blend::Opaque && renderer.opacity >= 1;
        auto stage = material.inFront ? Turn::InFront : opaque ? Turn::Opaque : Turn::Transparent;
        turns.push_back({stage, renderer.sortingOrder, stage == Turn::Opaque ? 0 : nearness, look, renderer.shapeRank(), renderer.creationOrder(), layer, &renderer});
    }
}

GraphicsDevice::Lamp LampOf(const Light& light) {
    Color color = light.color * light.intensity;
    if (light.kind == Light::Kind::Point) return {light.transform().position(), std::max(light.range, 0.001f), color};
    return {-light.transform().forward(), 0, color};
}

void DrawFrame() {
    for (auto* renderer : Drawing::renderers) renderer->BeforeDrawing();
    if (!GraphicsDevice::isOpen()) return;
    GraphicsDevice::BeginFrame();

    static std::vector<Camera*> cameras;
    cameras.assign(Drawing::cameras.begin(), Drawing::cameras.end());
    auto drawsOnScreen = [](const Camera* camera) { return !camera->target.isAssigned(); };
    std::stable_sort(cameras.begin(), cameras.end(), [&](Camera* a, Camera* b) {
        return std::pair(drawsOnScreen(a), a->order) < std::pair(drawsOnScreen(b), b->order); // pictures that others show come first
    });
    PictureList screen;
    DrawHook::DrawAll(screen.list, nullptr);
    if (screen.list.hidesAll()) std::erase_if(cameras, drawsOnScreen);
    auto first = std::find_if(cameras.begin(), cameras.end(), drawsOnScreen);
    if (first == cameras.end() || !(*first)->clears) GraphicsDevice::Draw({}, {.background = Color::Black()});
    for (auto* camera : cameras) camera->Render();

    Matrix4 toClip;
    toClip.m[0] = 2 / Screen::size().x;
    toClip.m[5] = 2 / Screen::size().y;
    toClip.m[10] = 0;
    toClip.m[12] = toClip.m[13] = -1;
    GraphicsDevice::Draw(screen.list, {.toClip = toClip, .usesDepth = false});
}
const FrameHook hook(FrameStage::Drawing, &DrawFrame);

} // namespace

void Camera::Render() {
    if (!GraphicsDevice::isOpen() || (target.isAssigned() && !target)) return;
    GraphicsDevice::View view{.target = target.get(), .toClip = toClip()};
    if (clears) view.background = background;

    static std::vector<Turn> turns;
    turns.clear();
    Sight sight(view.toClip);
    Vector3 place = transform().position(), ahead = transform().forward();
    for (auto* renderer : Drawing::renderers) {
        if (!cullingMask.Contains(renderer->sceneObject().layer())) continue;
        Bounds box = renderer->bounds();
        if (sight.Holds(box)) AddTurns(turns, *renderer, Dot(box.center - place, ahead));
    }
    std::sort(turns.begin(), turns.end());

    PictureList picture;
    for (auto& turn : turns) {
        auto& renderer = *turn.renderer;
        DrawList::Look look{.material = &renderer.MaterialOf(turn.layer),
                            .texture = renderer.texture(),
                            .tint = Color(1, 1, 1, renderer.opacity),
                            .cover = renderer.cover,
                            .fades = renderer.opacity < 1,
                            .values = renderer.values()};
        renderer.Draw(picture.list, look, turn.layer, *this);
    }
    DrawHook::DrawAll(picture.list, this);

    std::vector<GraphicsDevice::Lamp> lamps;
    bool lit = false;
    Color ambient;
    for (auto* light : Drawing::lights) {
        if (!cullingMask.Contains(light->sceneObject().layer())) continue;
        lit = true;
        if (light->kind == Light::Kind::Ambient) {
            ambient = ambient + light->color * light->intensity;
            continue;
        }
        auto lamp = LampOf(*light);
        bool reaches = lamp.range == 0 || sight.Holds({lamp.place, Vector3(1, 1, 1) * lamp.range});
        if (reaches) lamps.push_back(lamp); // the device has room for few
    }
    if (lit) view.ambient = ambient;
    view.lamps = lamps;
    GraphicsDevice::Draw(picture.list, view);
}

} // namespace Korvastel
