#include "engine/ui/image.h"
#include "framework/content/database/db_list.h"
#include "game/actors/render/scene_render_translator.h"
#include "game/characters/setup/character_setup.h"
#include "game/characters/setup/weapon.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Characters {

using Korvastel::Test::AddItem, Korvastel::Test::Frames;

struct Chosen : Binding::DataSource {
    std::shared_ptr<CompleteCharacter> character;
    std::shared_ptr<CompleteCharacter> chosen() const { return character; }
    void Choose(const char* info, const char* weapon = nullptr) {
        character = Make<CompleteCharacter>(DB::DBList::GetItem<CharacterInfo>(info));
        if (weapon) character->items().push_back(Inventory::CreateItem<Weapons::CharacterWeapon>(DB::DBList::GetItem<CharacterPartInfo>(weapon), nullptr));
        MarkAsChanged();
    }
};
KORVASTEL_TYPE(Chosen, "Tests") { type.Property("character", &Chosen::chosen); }

class LiveCharacter : public testing::Test {
protected:
    LiveCharacter() {
        Resources::AddFile("Layers.json", R"({"names":["Default","CharacterRealtimeRender"]})");
        Resources::AddFile("Stage.template.json", R"({"name":"Stage","layer":"CharacterRealtimeRender","children":[{"name":"Camera","components":[{"class":"Camera"}]}]})");
        for (std::string name : {"Frog", "Heron"}) {
            AddItem(name, R"({"class":"CharacterInfo"})");
            Resources::AddFile(name + "@MenuVisual.template.json", R"({"name":")" + name + "\"}");
        }
        AddItem("Hat", R"({"class":"CharacterCommonPartInfo"})");
        services = &MakeObject(R"({"name":"Services","components":[{"class":"CharacterRender","characterSetupTemplate":"Stage"}],
            "children":[{"name":"Scenes","components":[{"class":"AppSceneRenderManager","sceneSize":[40,0,0]}]}]})");
        Frames();
        auto& screen = MakeObject(R"({"name":"Screen","rect":{},"components":[{"class":"Canvas","mode":"Scene"},{"class":"Chosen"}],
            "children":[{"name":"Picture","rect":{"sizeDelta":[200,100]},"components":[{"class":"RawImage"},
                {"class":"DataTranslatorCharacterRender","rectTransform":".","sourceProperty":"/Screen:Chosen.character"}]}]})");
        chosen = screen.Get<Chosen>();
        translator = screen.GetBelow<Render::DataTranslatorSceneRenderProcess>();
    }
    // Below the root of his scene, beside the camera.
    SceneObject* Model() const { return translator->renderProcess()->sceneObject()->children().back().get(); }
    SceneObject* services;
    Chosen* chosen;
    Render::DataTranslatorSceneRenderProcess* translator;
};

TEST_F(LiveCharacter, StaysTheSameFigureWhileHeLooksTheSame) {
    chosen->Choose("Frog");
    Frames();
    Ref model(Model());
    chosen->Choose("Frog"); // with another level, for instance
    Frames();
    EXPECT_TRUE(model);
    chosen->Choose("Heron");
    Frames();
    EXPECT_FALSE(model);
}

TEST_F(LiveCharacter, LeavesNothingBehindWhenHeCantBeShown) {
    size_t roots = Scenes::roots().size();
    Log::Capture log;
    chosen->Choose("Frog", "Hat"); // which is no weapon
    Frames();
    EXPECT_FALSE(translator->hasTexture());
    EXPECT_TRUE(log.Contains("CharacterWeaponInfo"));
    Ref model(Model());
    Frames();
    EXPECT_TRUE(model) << "made again in each frame";
    EXPECT_EQ(Scenes::roots().size(), roots);

    chosen->Choose("Heron");
    Frames();
    EXPECT_TRUE(translator->hasTexture());
    EXPECT_EQ(Model()->name, "Heron");
    EXPECT_FALSE(model);

    services->Destroy();
    Frames();
    chosen->Choose("Frog");
    Frames();
    EXPECT_EQ(Scenes::roots().size(), roots - 1) << "his scene is gone";
}

} // namespace Korvastel::KX::Characters
