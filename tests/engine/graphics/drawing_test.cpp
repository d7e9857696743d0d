#include "engine/graphics/figure_color.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/shapes.h"
#include "engine/graphics/sprite_renderer.h"
#include "tests/support/drawn_test.h"
#include <SDL2/SDL.h>

namespace Korvastel::DrawingTest {

using Test::Frames;

constexpr Color32 black(0, 0, 0), white(255, 255, 255), red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255), magenta(255, 0, 255);

class Pictures : public Test::Drawn {
protected:
    Pictures() : camera(AddCamera()) {}
    // A square of one colour, by its middle.
    SpriteRenderer& AddSquare(Color color, float size, Vector3 position = {}) {
        auto& sprite = *_sprites.emplace_back(Make<Sprite>());
        sprite.texture = &Texture::White();
        sprite.rect = {0, 0, 1, 1};
        sprite.pixelsPerUnit = 1 / size;
        auto& object = SceneObject::Create("square");
        object.transform().setPosition(position);
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = &sprite;
        renderer.color = color;
        return renderer;
    }
    Camera& camera;
private:
    std::vector<std::shared_ptr<Sprite>> _sprites;
};

TEST_F(Pictures, ShowTheNearerAndTheHigherOrderOnTop) {
    auto& far = AddSquare(Color32(red), 20, {0, 0, 1});
    auto& near = AddSquare(Color32(green), 10, {0, 0, 0});
    DrawFrame();
    EXPECT_EQ(Middle(), green);
    EXPECT_EQ(At(12, 20), red);
    EXPECT_EQ(At(5, 20), black);
    far.sortingOrder = 1;
    DrawFrame();
    EXPECT_EQ(Middle(), red);
    far.sceneObject().setLayer(3);
    camera.cullingMask.bits = ~(1u << 3);
    near.setEnabled(false);
    DrawFrame();
    EXPECT_EQ(Middle(), black);
}

TEST_F(Pictures, TakeFewCallsForManySpritesOfFewTextures) {
    std::vector<std::shared_ptr<Texture>> textures;
    for (int i = 0; i < 4; ++i) textures.push_back(Make<Texture>(2, 2, white));
    for (int i = 0; i < 40; ++i) {
        auto& square = AddSquare(Color32(white), 2, {static_cast<float>(i % 8), static_cast<float>(i / 8), 0});
        square.sprite->texture = textures[static_cast<size_t>(i % 4)].get();
    }
    DrawFrame();
    EXPECT_EQ(GraphicsDevice::drawCalls(), 4);
}

TEST_F(Pictures, DrawOnceWithEachMaterialInTheirOrder) {
    auto& square = AddSquare(Color32(white), 20);
    auto base = Make<Material>(), flash = Make<Material>();
    base->SetColor(Material::MainColor, Color32(red));
    flash->SetColor(Material::MainColor, Color(0, 0, 1, 0.5f));
    square.setMaterials({base});
    auto materials = square.materials();
    materials.push_back(flash);
    square.setMaterials(materials);
    DrawFrame();
    EXPECT_PRED2(Near, Middle(), Color32(128, 0, 128));

    square.setMaterials({base});
    auto& other = AddSquare(Color32(white), 4, {-15, 0, 0});
    other.setMaterials({base});
    square.SetColor(Material::MainColor, Color32(green)); // for this one alone, without a copy
    DrawFrame();
    EXPECT_EQ(Middle(), green);
    EXPECT_EQ(At(5, 20), red);
    other.OwnMaterial()->SetColor(Material::MainColor, Color32(blue));
    EXPECT_EQ(other.OwnMaterial(1), nullptr);
    auto& copy = SceneObject::Copy(other.sceneObject(), nullptr, {15, 0, 0}, {});
    copy.Get<SpriteRenderer>()->OwnMaterial()->SetColor(Material::MainColor, Color32(white));
    DrawFrame();
    EXPECT_EQ(At(5, 20), blue);
    EXPECT_EQ(At(35, 20), white);
    EXPECT_EQ(base->GetColor(), Color(red));
}

TEST_F(Pictures, ShowWhatIsMissingLoudly) {
    Log::Capture log;
    auto& square = AddSquare(Color32(white), 20);
    square.OwnMaterial()->shader = "Mirror";
    DrawFrame();
    DrawFrame();
    EXPECT_EQ(Middle(), magenta);
    EXPECT_EQ(log.text(), "There is no shader \"Mirror\"; what it should draw is magenta.\n");

    log.lines.clear();
    Resources::AddFile("Broken.png", "\x89PNG\r\n");
    MakeObject(R"({"name":"broken","position":[-10,0,-1],"scale":[25,25,1],"components":[{"class":"SpriteRenderer","sprite":"Broken"}]})");
    MakeObject(R"({"name":"missing","position":[10,0,-1],"scale":[25,25,1],"components":[{"class":"SpriteRenderer","sprite":"Nowhere"}]})");
    DrawFrame();
    for (int x : {11, 31}) {
        EXPECT_EQ(At(x, 21), magenta);
        EXPECT_EQ(At(x, 19), black);
    }
    EXPECT_EQ(log.text(), "Broken.png is no picture that can be read: read beyond end of data. A loud pattern stands in.\n"
                          "object: /missing, SpriteRenderer.sprite: there is no Korvastel.Sprite at \"Nowhere\".\n");
}

TEST_F(Pictures, SurviveWhatIsNoPicture) {
    AddSquare(Color32(white), 20).transform().setLocalScale({0, 1, 0});
    auto mesh = Make<Mesh>();
    mesh->vertices = {{{NAN, 0, 0}, {}}, {{0, 9, 0}, {}}, {{9, 0, 0}, {}}, {{-9, 0, 0}, {}}};
    mesh->parts = {{0, 1, 2, 1, 2, 3, 1, 2, 77, 3}}; // only the second triangle is one
    auto& renderer = SceneObject::Create("mesh").Add<MeshRenderer>();
    renderer.mesh = mesh.get();
    SceneObject::Create("empty").Add<MeshRenderer>();
    SceneObject::Create("bare").Add<SkinnedMeshRenderer>().mesh = Make<Mesh>().get();
    camera.farPlane = camera.nearPlane = 0;
    DrawFrame();
    camera.farPlane = 100;
    DrawFrame();
    EXPECT_EQ(At(20, 22), white);
    EXPECT_EQ(GraphicsDevice::drawCalls(), 2);
    mesh.reset();
    DrawFrame();
    EXPECT_EQ(GraphicsDevice::drawCalls(), 1);
}

TEST_F(Pictures, AreDrawnIntoTexturesAndReadBack) {
    AddSquare(Color(1, 0, 0, 0.5f), 6, {-10, -10, 0}); // lower left
    camera.background = Color();
    for (int samples : {1, 4}) {
        auto target = RenderTexture::Temporary(40, 40, 24, samples);
        camera.target = target.get();
        EXPECT_EQ(Camera::Main(), nullptr);
        camera.Render();
        camera.target = nullptr;
        auto& pixels = target->pixels();
        EXPECT_EQ(pixels[10 * 40 + 10], Color32(255, 0, 0, 128)) << samples;
        EXPECT_EQ(pixels[30 * 40 + 10], Color32(0, 0, 0, 0));

        Texture atlas(64, 64);
        atlas.Copy(*target, {8, 8, 30, 30}, 60, 62); // only a corner of 4 x 2 pixels has room
        EXPECT_EQ(atlas.pixels()[62 * 64 + 60], Color32(255, 0, 0, 128));
        EXPECT_EQ(atlas.pixels()[61 * 64 + 60], Color32(0, 0, 0, 0));

        // Shown again, it looks as if it had been drawn there.
        auto picture = Sprite::Covering(*target);
        picture->pixelsPerUnit = 1;
        auto& mirror = SceneObject::Create("mirror").Add<SpriteRenderer>();
        mirror.sprite = picture;
        camera.cullingMask.bits = 2;
        mirror.sceneObject().setLayer(1);
        camera.background = Color32(blue);
        DrawFrame();
        EXPECT_PRED2(Near, At(10, 10), Color32(128, 0, 127)) << samples;
        camera.cullingMask.bits = 1;
        camera.background = Color();
        mirror.sceneObject().DestroyNow();
    }
    auto lost = Make<RenderTexture>(8, 8);
    camera.target = lost.get();
    lost.reset();
    DrawFrame(); // the picture doesn't turn up on the screen instead
    EXPECT_EQ(At(10, 10), black);
}

TEST_F(Pictures, ShowWhatIsWrittenLater) {
    auto texture = Make<Texture>(1, 4, red), other = Make<Texture>(1, 1, green);
    texture->filter = Texture::Filter::Nearest;
    auto& square = AddSquare(Color32(white), 20);
    square.sprite->texture = texture.get();
    square.sprite->rect = {0, 0, 1, 4};
    square.size = {40, 40};
    DrawFrame();
    texture->Edit(3, 1)[3] = blue;
    texture->Copy(*other, {0, 0, 1, 1}, 0, 1);
    DrawFrame();
    EXPECT_EQ(At(20, 5), red);
    EXPECT_EQ(At(20, 15), green);
    EXPECT_EQ(At(20, 25), red);
    EXPECT_EQ(At(20, 35), blue);
}

TEST_F(Pictures, LookTheSameWithoutTheirEmptyBorders) {
    constexpr int side = 96;
    std::vector<Color32> pixels(side * side, {255, 255, 255, 0});
    for (int i = 0; i < 20; ++i)
        for (int j = 0; j < 30; ++j) pixels[static_cast<size_t>((i + 9) * side + j + 41)] = i > j ? red : Color32(0, 0, 255, 128);
    auto fromFile = Make<Texture>(side, side, [pixels] { return pixels; }), written = Make<Texture>(side, side);
    written->Edit() = pixels;
    fromFile->mipmaps = written->mipmaps = true;
    auto& square = AddSquare(Color32(white), 1);
    square.sprite->rect = {0, 0, side, side};
    auto draw = [&](Texture& texture) {
        square.sprite->texture = &texture;
        DrawFrame();
        return GraphicsDevice::ReadScreen();
    };
    for (float size : {120.f, 40.f, 24.f}) {
        square.size = {size, size};
        EXPECT_EQ(draw(*fromFile), draw(*written)) << size;
    }
    square.size = {40, 40};
    EXPECT_EQ(fromFile->pixels(), pixels);
    for (auto* texture : {fromFile.get(), written.get()}) std::fill_n(texture->Edit(0, 20).begin(), side * 20, green);
    EXPECT_EQ(draw(*fromFile), draw(*written));
    EXPECT_EQ(At(1, 1), green);
}

TEST_F(Pictures, ComeBackWithANewDevice) {
    auto texture = Make<Texture>(2, 2, red);
    AddSquare(Color32(white), 20).sprite->texture = texture.get();
    auto box = Make<BoxMesh>();
    box->size = {4, 4, 4};
    box->OnLoaded();
    auto& model = SceneObject::Create("box").Add<MeshRenderer>();
    model.mesh = box.get();
    model.transform().setPosition({-15, 0, 0});
    DrawFrame();
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_GL_CreateContext(window);
    SDL_Event event{SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&event);
    Window::HandleEvents();
    DrawFrame();
    EXPECT_EQ(Middle(), red);
    EXPECT_EQ(At(5, 20), white);
    EXPECT_EQ(At(5, 5), black);
}

TEST_F(Pictures, AreLitByWhatTheCameraSees) {
    auto& square = AddSquare(Color32(white), 20);
    square.OwnMaterial()->shader = "Lit";
    DrawFrame();
    EXPECT_EQ(Middle(), white); // no light at all
    auto& sun = MakeObject(R"({"name":"sun","rotation":[0,60,0],"components":[{"class":"Light","color":"FF0000"}]})");
    auto& sky = MakeObject(R"({"name":"sky","components":[{"class":"Light","kind":"Ambient","color":"000033"}]})");
    DrawFrame();
    EXPECT_NEAR(Middle().r, 128, 1);
    EXPECT_EQ(Middle().b, 0x33);
    sun.setLayer(1);
    camera.cullingMask.bits = 1;
    DrawFrame();
    EXPECT_EQ(Middle(), Color32(0, 0, 0x33));
    sky.Destroy();
    for (int i = 0; i < 8; ++i) // they leave room for the near one
        MakeObject(R"({"name":"far lamp","position":[0,90,0],"components":[{"class":"Light","kind":"Point","range":8}]})");
    auto& lamp = MakeObject(R"({"name":"lamp","position":[0,0,-4],"components":[{"class":"Light","kind":"Point","range":8}]})");
    DrawFrame();
    EXPECT_GT(Middle().r, 100);
    EXPECT_LT(At(12, 20).r, Middle().r);
    lamp.Destroy();
    Frames();
}

TEST_F(Pictures, BendAMeshByItsBones) {
    Resources::AddFile("Arm.asset.json", R"({"class":"TurnedMesh","outline":[[1,0],[1,2],[1,4]],"joints":[0,2,4],"sides":4})");
    auto& arm = MakeObject(
        R"({"name":"arm","scale":[4,4,4],"components":[{"class":"SkinnedMeshRenderer","mesh":"Arm","bones":["./a","./a/b","./a/b/c"]}],
        "children":[{"name":"a","children":[{"name":"b","position":[0,2,0],"children":[{"name":"c","position":[0,2,0]}]}]}]})");
    MakeObject(R"({"name":"post","position":[15,0,0],"components":[{"class":"MeshRenderer","mesh":"Arm"}]})");
    Resources::AddFile("Stiff.asset.json", R"({"class":"TurnedMesh","outline":[[1,0],[1,4]],"sides":4})");
    MakeObject(R"({"name":"stiff","position":[-15,0,0],"components":[{"class":"SkinnedMeshRenderer","mesh":"Stiff","bones":["."]}]})");
    auto expect = [&](Color32 above, Color32 left) {
        DrawFrame();
        EXPECT_EQ(At(20, 34), above);
        EXPECT_EQ(At(13, 28), left);
        EXPECT_EQ(At(20, 22), white);
        for (int x : {5, 35}) EXPECT_EQ(At(x, 22), white); // those stay as they are
        EXPECT_EQ(GraphicsDevice::drawCalls(), 3);
    };
    expect(white, black);
    arm.Get<SkinnedMeshRenderer>()->bones[1]->setLocalEuler({0, 0, 90});
    expect(black, white);
}

TEST_F(Pictures, ShowCopiesOfAMeshInOneCall) {
    auto box = Make<BoxMesh>();
    box->size = {8, 8, 1};
    box->OnLoaded();
    auto add = [&](Vector3 position, Color32 color) -> MeshRenderer& {
        auto& renderer = SceneObject::Create("box").Add<MeshRenderer>();
        renderer.transform().setPosition(position);
        renderer.mesh = box.get();
        renderer.color = color;
        return renderer;
    };
    auto& left = add({-8, 0, 0}, red);
    add({8, 0, 0}, green).transform().setLocalScale({-1, 1, 1});
    DrawFrame();
    EXPECT_EQ(GraphicsDevice::drawCalls(), 1);
    EXPECT_EQ(At(12, 20), red);
    EXPECT_EQ(At(28, 20), green);
    EXPECT_EQ(Middle(), black);

    Material lit;
    lit.shader = "Lit";
    for (auto* renderer : Scenes::FindAll<MeshRenderer>()) renderer->setMaterials({lit.Copy()});
    auto& sun = MakeObject(R"({"name":"sun","components":[{"class":"Light","color":"808080"}]})");
    DrawFrame();
    EXPECT_NEAR(At(12, 20).r, 128, 1); // its front looks toward the viewer, and so does that of the mirrored one
    EXPECT_NEAR(At(28, 20).g, 128, 1);
    sun.DestroyNow();

    box->size = {20, 8, 1};
    box->OnLoaded();
    left.transform().setPosition({0, 0, -1});
    DrawFrame();
    EXPECT_EQ(Middle(), red);
}

TEST_F(Pictures, ShowOneColourOverAWholeFigure) {
    auto& front = AddSquare(Color32(red), 10);
    auto& back = AddSquare(Color32(green), 20, {0, 0, 1});
    back.sceneObject().SetParent(&front.sceneObject());
    auto& figure = front.sceneObject().Add<FigureColor>();
    figure.cover = Color(1, 1, 1, 0.5f);
    DrawFrame();
    EXPECT_NEAR(Middle().g, 128, 1);
    EXPECT_NEAR(At(12, 20).r, 128, 1);
    figure.cover = Color(0, 0, 1);
    figure.opacity = 0.5f;
    back.OwnMaterial()->blend = Material::Blend::Opaque;
    DrawFrame();
    EXPECT_NEAR(At(12, 20).b, 128, 1);
    figure.setEnabled(false);
    DrawFrame();
    EXPECT_EQ(Middle(), red);
    EXPECT_EQ(At(12, 20), green);
    back.OwnMaterial()->inFront = true;
    DrawFrame();
    EXPECT_EQ(Middle(), green);
}

TEST_F(Pictures, ShowSpritesThatFaceTheCamera) {
    auto& square = AddSquare(Color32(red), 10);
    auto& parent = SceneObject::Create("turned");
    parent.transform().setEuler({90, 0, 0}); // seen from its edge
    square.sceneObject().SetParent(&parent, Keep::Local);
    DrawFrame();
    EXPECT_EQ(Middle(), black);
    square.facesCamera = true;
    square.size = {30, 2};
    DrawFrame();
    EXPECT_EQ(Middle(), red);
    EXPECT_EQ(At(8, 20), red);
    EXPECT_EQ(At(20, 24), black);
}

TEST(WindowTest, IsNoTallerThanTheScreenHasRoomFor) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1); // a screen of 1024 x 768
    int width = 720, height = 1280, smallWidth = 90, smallHeight = 160;
    Window::FitToScreen(width, height);
    Window::FitToScreen(smallWidth, smallHeight);
    unsetenv("SDL_VIDEODRIVER");
    EXPECT_EQ(std::pair(width, height), std::pair(405, 720));
    EXPECT_EQ(std::pair(smallWidth, smallHeight), std::pair(90, 160));
}

TEST(Camera, LeadsFromTheWorldToThePictureAndBack) {
    Screen::SetSize(200, 100);
    auto& object = SceneObject::Create("camera");
    auto& camera = object.Add<Camera>();
    camera.fieldOfView = 90;
    camera.isMain = true;
    EXPECT_EQ(Camera::Main(), &camera);
    object.transform().setPosition({1, 2, -10});
    EXPECT_LT((camera.WorldToViewport({1, 2, 0}) - Vector3(0.5f, 0.5f, 10)).magnitude(), 1e-4f);
    EXPECT_LT((camera.WorldToScreen({21, 12, 0}) - Vector3(200, 100, 10)).magnitude(), 1e-3f);
    EXPECT_LT(camera.WorldToViewport({1, 2, -11}).z, 0);
    object.transform().setEuler({20, 130, 15});
    for (bool orthographic : {false, true}) {
        camera.orthographic = orthographic;
        Vector3 point(3, -4, 5), seen = camera.WorldToScreen(point), clip = camera.toClip().Project(point);
        EXPECT_LT((camera.ScreenToWorld(seen) - point).magnitude(), 1e-3f) << orthographic;
        EXPECT_NEAR(seen.x, (clip.x + 1) * 100, 0.01f);
        EXPECT_NEAR(seen.y, (clip.y + 1) * 50, 0.01f);
    }
    object.SetActive(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

} // namespace Korvastel::DrawingTest
