#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/actors/render/app_scene_render_manager.h"
#include "game/actors/render/scene_render_translator.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Render {

using Korvastel::Test::Frames;

class SceneRenders : public testing::Test {
protected:
    SceneRenders() { Resources::AddFile("Layers.json", R"({"names":["Default","CharacterRealtimeRender"]})"); }
};

TEST_F(SceneRenders, StandSideBySide) {
    auto& manager = MakeObject(R"({"name":"Scenes","components":[{"class":"AppSceneRenderManager","_sceneSize":[100,7,7]}]})").Need<AppSceneRenderManager>();
    std::vector<std::shared_ptr<BaseSceneRenderProcess>> scenes;
    for (int id : {3, -4, 5}) {
        auto& scene = *scenes.emplace_back(Make<BaseSceneRenderProcess>(id));
        scene.Initialize(SceneRenderUtils::CreateEmptyRenderScene());
        manager.AddScene(scenes.back());
    }
    EXPECT_EQ(scenes[1]->sceneObject()->name, "Scene_-4");
    EXPECT_EQ(scenes[2]->transform()->localPosition(), Vector3(200, 0, 0));
    manager.RemoveScene(*scenes[0]);
    EXPECT_EQ(scenes[1]->transform()->localPosition(), Vector3());
    EXPECT_EQ(scenes[2]->transform()->localPosition(), Vector3(100, 0, 0));
    EXPECT_EQ(manager.FindScene(5), scenes[2]);
    EXPECT_FALSE(manager.FindScene(3));
}

struct Shown : DataTranslatorSceneRenderProcess {
    static inline int created = 0, filled = 0, destroyed = 0;
    void GetDataSources(Binding::DataSourceList&) override {}
    std::shared_ptr<BaseSceneRenderProcess> CreateRenderProcess(int32_t) override {
        ++created;
        auto process = Make<BaseSceneRenderProcess>(255);
        process->Initialize(SceneRenderUtils::CreateEmptyRenderScene());
        return process;
    }
    void DestroyProcess(BaseSceneRenderProcess& process) override {
        ++destroyed;
        process.Destroy();
    }
    bool InitializeRenderProcess() override { return ++filled; }
};
KORVASTEL_TYPE(Shown, "Tests") {}

TEST_F(SceneRenders, RunOnlyWhileTheirRectangleIsSeen) {
    Shown::created = Shown::filled = Shown::destroyed = 0;
    Frames(); // receivers bind themselves from the first frame on
    auto& root = MakeObject(R"({"name":"ui","rect":{},"components":[{"class":"Canvas","mode":"Scene"}],"children":[
        {"name":"Group","rect":{},"scale":[0.5,0.5,1],"components":[{"class":"CanvasGroup"}],"children":[
            {"name":"Picture","rect":{"sizeDelta":[200,100]},"components":[{"class":"RawImage"},{"class":"Shown","_rectTransform":"."}]}]}]})");
    auto& group = *root.FindChild("Group");
    auto& picture = *group.FindChild("Picture");
    auto& shown = picture.Need<Shown>();
    Frames();
    ASSERT_TRUE(shown.hasTexture());
    EXPECT_EQ(shown.texture()->name(), "000000FF_100x50");
    EXPECT_EQ(shown.renderProcess()->camera()->target, static_cast<RenderTexture*>(shown.texture()));

    struct {
        const char* what;
        std::function<void(bool hidden)> hide;
    } ways[] = {
        {"alpha", [&](bool hidden) { group.Need<CanvasGroup>().setAlpha(hidden ? 0 : 1); }},
        {"canvas", [&](bool hidden) { root.Need<Canvas>().setEnabled(!hidden); }},
        {"size", [&](bool hidden) { group.transform().setLocalScale(Vector3(1, 1, 1) * (hidden ? 0.05f : 0.5f)); }},
        {"object", [&](bool hidden) { picture.SetActive(!hidden); }},
    };
    for (auto& way : ways) {
        SCOPED_TRACE(way.what);
        way.hide(true);
        Frames();
        EXPECT_FALSE(shown.hasTexture());
        EXPECT_FALSE(shown.renderProcess()->sceneObject()->isActive());
        way.hide(false);
        Frames();
        EXPECT_TRUE(shown.hasTexture());
        EXPECT_TRUE(shown.renderProcess()->sceneObject()->isActive());
    }
    EXPECT_EQ(Shown::created, 1);
    EXPECT_EQ(Shown::filled, 5);

    group.transform().setLocalScale({1, 1, 1});
    Frames();
    EXPECT_EQ(shown.texture()->width(), 200);
    Ref scene(shown.renderProcess()->sceneObject());
    root.Destroy();
    Frames(2);
    EXPECT_EQ(Shown::destroyed, 1);
    EXPECT_FALSE(scene);
}

} // namespace Korvastel::KX::Render
