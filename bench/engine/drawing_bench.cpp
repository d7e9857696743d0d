#include "bench/bench.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_device.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/time/frame.h"

namespace Korvastel::DrawingBench {

using namespace Bench;

KORVASTEL_BENCH("draw calls for 2,000 moving sprites of 8 textures", 10) {
    Require(Window::Open(360, 640, false), "a graphics device");
    auto& camera = SceneObject::Create("camera").Add<Camera>();
    camera.transform().setPosition({0, 0, -10});
    std::vector<std::shared_ptr<Texture>> textures;
    std::vector<std::shared_ptr<Sprite>> sprites;
    for (int i = 0; i < 8; ++i) {
        textures.push_back(Make<Texture>(16, 16, Color32(static_cast<uint8_t>(i * 30), 200, 100)));
        sprites.push_back(Sprite::Covering(*textures.back()));
    }
    std::vector<Transform*> moving;
    for (size_t i = 0; i < 2000; ++i) {
        auto& object = SceneObject::Create("sprite");
        object.Add<SpriteRenderer>().sprite = sprites[i % 8];
        moving.push_back(&object.transform());
    }
    int calls = 0;
    for (int frame = 0; frame < 30; ++frame) {
        for (size_t i = 0; i < moving.size(); ++i) {
            float angle = static_cast<float>(frame) * 0.1f + static_cast<float>(i);
            moving[i]->setPosition({std::cos(angle) * 2, std::sin(angle * 1.7f) * 4, 0});
        }
        Frame::Run(1 / 60.0, true);
        calls = std::max(calls, GraphicsDevice::drawCalls());
    }
    return calls;
}

} // namespace Korvastel::DrawingBench
