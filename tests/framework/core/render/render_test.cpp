#include "engine/graphics/particle_system.h"
#include "engine/graphics/sprite_renderer.h"
#include "framework/core/render/render_utils.h"
#include "framework/core/render/texture_atlas.h"
#include "tests/support/drawn_test.h"

namespace Korvastel::Render {

using namespace Atlas;

class RenderTest : public Test::Drawn {
protected:
    // A square of 10 units.
    SpriteRenderer& AddSquare(SceneObject* parent, Vector3 localPosition) {
        auto& object = SceneObject::Create("square", parent);
        object.transform().setLocalPosition(localPosition);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = _sprite;
        renderer.color = Color(1, 0, 0);
        return renderer;
    }
    std::shared_ptr<Sprite> _sprite = [] {
        auto sprite = Sprite::Covering(Texture::White());
        sprite->pixelsPerUnit = 0.1f;
        return sprite;
    }();
};

TEST_F(RenderTest, DrawsIntoATextureThatCanBeRead) {
    auto& camera = AddCamera();
    AddSquare(nullptr, {});
    Texture picture(20, 20);
    camera.halfHeight = 10;
    RenderUtils::ForceRenderToTexture(camera, picture, 24, 1);
    EXPECT_EQ(picture.pixels()[10 * 20 + 10], Color32(255, 0, 0));
    EXPECT_EQ(picture.pixels()[2 * 20 + 2], Color32(0, 0, 0));
    EXPECT_EQ(Camera::Main(), &camera); // it draws on the screen again
}

TEST_F(RenderTest, BoundsEncloseWhatIsVisible) {
    auto& hero = SceneObject::Create("hero");
    hero.transform().setPosition({100, 0, 0});
    hero.Add<ParticleSystem>();
    EXPECT_EQ(RenderUtils::CalculateBounds(hero), (Bounds{{100, 0, 0}, {}}));
    AddSquare(&hero, {20, 0, 0});
    auto& hat = AddSquare(&hero, {20, 10, 0});
    AddSquare(&hat.sceneObject(), {0, 50, 0}).setEnabled(false);
    AddSquare(&hero, {0, -50, 0}).sceneObject().SetActive(false);
    Bounds bounds = RenderUtils::CalculateBounds(hero);
    EXPECT_EQ(bounds.min(), Vector3(115, -5, 0));
    EXPECT_EQ(bounds.max(), Vector3(125, 15, 0));
    hero.SetActive(false);
    EXPECT_EQ(RenderUtils::CalculateBounds(hero), (Bounds{{100, 0, 0}, {}}));
}

TEST_F(RenderTest, IconsFillAnAtlasRowByRow) {
    TextureAtlas atlas;
    atlas.spriteSpace = 1;
    TextureAtlasUtils::InitAtlas(atlas, 8, 8, 20, "Atlas_001"); // 2 by 2 cells
    RenderTexture icon(8, 8);
    RenderTexture::SetActive(&icon);
    for (int i = 0; i < 4; ++i) {
        EXPECT_FALSE(TextureAtlasUtils::IsFullAtlas(atlas));
        icon.Clear(Color(1, 1, static_cast<float>(i) / 5));
        TextureAtlasUtils::AddIconToAtlas(atlas, icon, "icon" + std::to_string(i));
    }
    EXPECT_TRUE(TextureAtlasUtils::IsFullAtlas(atlas));
    EXPECT_EQ(atlas.sprites[3].name, "icon3");
    EXPECT_EQ(atlas.sprites[1].uvRect, Rect(0.4f, 0, 0.4f, 0.4f));
    EXPECT_EQ(atlas.sprites[3].uvRect, Rect(0.4f, 0.4f, 0.4f, 0.4f));
    auto at = [&](int x, int y) { return atlas.texture->pixels()[static_cast<size_t>(y * 20 + x)]; };
    constexpr Color32 clear(0, 0, 0, 0);
    EXPECT_EQ(at(8, 8), clear); // the free edge
    EXPECT_EQ(at(9, 9), Color32(255, 255, 153));
    EXPECT_EQ(at(14, 14), Color32(255, 255, 153));
    EXPECT_EQ(at(15, 15), clear);
    EXPECT_EQ(at(9, 6), Color32(255, 255, 51));
}

} // namespace Korvastel::Render
