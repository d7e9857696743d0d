#include "engine/graphics/mesh_renderer.h"
#include "engine/physics/body.h"
#include "framework/content/database/db_list.h"
#include "game/actors/components/character_utils.h"
#include "game/characters/setup/visual_character_view.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::KX::Characters {

using Korvastel::Test::AddItem;

class VisualCharacter : public testing::Test {
protected:
    VisualCharacter() {
        AddItem("Lamp", R"({"class":"CharacterWeaponInfo"})");
        AddItem("Torch", R"({"class":"CharacterWeaponInfo"})");
        AddItem("Hat", R"({"class":"CharacterCommonPartInfo"})");
        Resources::AddFile("Lamp@Template.template.json", R"({"name":"Lamp","children":[
            {"name":"Shade","position":[5,5,5],"components":[{"class":"CharacterPartComponent","rootName":"Hand"}]},
            {"name":"Chain","components":[{"class":"CharacterPartComponent","rootName":"Tail"},{"class":"SkinnedMeshRenderer","bones":["./Hand","./Tail"]}],
             "children":[{"name":"Hand"},{"name":"Tail"}]}]})");
        Resources::AddFile("Torch@Template.template.json", R"({"name":"Torch","children":[{"name":"Flame","components":[{"class":"CharacterPartComponent","rootName":"Hand"}]}]})");
        AddItem("Frog", R"({"class":"CharacterInfo"})");
        AddItem("Heron", R"({"class":"CombinedCharacterInfo","visualFallback":["Hat","Torch","Lamp"]})");
        for (auto* name : {"Frog", "Heron"})
            Resources::AddFile(std::string(name) + "@MenuVisual.template.json", R"({"name":"Model","position":[1,0,0],"children":[{"name":"Arm","active":false,"children":[{"name":"Hand"}]}]})");
        AddItem("Stone", R"({"class":"CharacterInfo"})");
        Resources::AddFile("Stone@Battle.template.json", R"({"name":"Stone","components":[{"class":"Body"},{"class":"CircleCollider"},{"class":"BattleCharacterController"}],
            "children":[{"name":"Figure"}]})");
    }
    static std::shared_ptr<CompleteCharacter> Of(const char* character, const char* weapon = nullptr) {
        auto setup = Make<CompleteCharacter>(DB::DBList::GetItem<CharacterInfo>(character));
        if (weapon) setup->items().push_back(Inventory::CreateItem<Weapons::CharacterWeapon>(DB::DBList::GetItem<CharacterPartInfo>(weapon), nullptr));
        return setup;
    }
    static int Count(const SceneObject& model, std::string_view name) {
        int count = 0;
        for (auto* each : model.AllBelow<Transform>(Search::All)) count += each->sceneObject().name == name;
        return count;
    }
};

TEST_F(VisualCharacter, HoldsTheWeaponOnItsBones) {
    auto& model = *CharacterUtils::CreateVisualCharacter(*Of("Frog", "Lamp"), true);
    auto* hand = model.FindChild("Arm/Hand");
    auto* shade = hand->FindChild("Shade");
    ASSERT_TRUE(shade);
    EXPECT_EQ(shade->transform().localPosition(), Vector3());
    auto& chain = *model.GetBelow<SkinnedMeshRenderer>();
    EXPECT_EQ(chain.bones[0], &hand->transform());
    EXPECT_FALSE(chain.bones[1]) << "the model has no such bone";
    EXPECT_EQ(chain.rootBone, &model.transform());

    auto& view = model.Need<VisualCharacterView>();
    view.SetupParts(*Of("Frog", "Lamp"), true);
    EXPECT_EQ(Count(model, "Shade"), 1) << "not beside the old one";
    view.SetupParts(*Of("Frog", "Torch"), true);
    EXPECT_EQ(Count(model, "Shade"), 0);
    EXPECT_EQ(Count(model, "Flame"), 1);
}

TEST_F(VisualCharacter, WithoutAWeaponShowsTheOneOfItsKind) {
    EXPECT_EQ(Count(*CharacterUtils::CreateVisualCharacter(*Of("Heron"), true), "Flame"), 1);
    EXPECT_EQ(Count(*CharacterUtils::CreateVisualCharacter(*Of("Heron"), false), "Flame"), 0);
    EXPECT_EQ(Count(*CharacterUtils::CreateVisualCharacter(*Of("Frog"), true), "Flame"), 0);
}

TEST_F(VisualCharacter, WithoutAModelForMenusIsTheOneOfBattlesWithoutItsPart) {
    auto& model = *CharacterUtils::CreateVisualCharacter(*Of("Stone", "Lamp"), true);
    EXPECT_TRUE(model.FindChild("Figure"));
    EXPECT_EQ(model.components().size(), 1u) << "a place, but neither a body nor a fighter";
}

} // namespace Korvastel::KX::Characters
