#include "engine/device/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/joystick.h"
#include "engine/ui/text.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/basics/tools/battle_math_utils.h"
#include "game/battle/hud/battle_gui.h"
#include "game/battle/hud/gui_follower.h"
#include "tests/game/battle/range_battle.h"

namespace Korvastel::KX::Battle {

class Hud : public Korvastel::Test::RangeBattle {
protected:
    static SceneObject& Menu() {
        auto& menu = *DB::DBList::GetItem<Forms::IGUIFormInfo>("BattleMenu");
        EXPECT_TRUE(WaitUntil([&] { return Forms::GUIFormManagerUtils::FindFormInstance(menu); }));
        Korvastel::Test::Frames(2);
        return Forms::GUIFormManagerUtils::FindFormInstance(menu)->sceneObject();
    }
    static RectTransform& RectOf(SceneObject& root, const char* path) {
        return dynamic_cast<RectTransform&>(root.FindChild(path)->transform());
    }
};

TEST_F(Hud, StaysClearOfTheNotch) {
    Screen::SetInsets(0, 0, 72, 72); // which are 108 units
    Start();
    auto& window = RectOf(Menu(), "Window");
    auto& arena = RectOf(AppComponentRegistry::Get<BattleGUI>()->sceneObject(), "World/Arena");
    auto expectInsets = [&](float bottom, float top) {
        for (auto* rect : {&window, &arena}) {
            EXPECT_EQ(rect->offsetMin(), Vector2(0, bottom));
            EXPECT_EQ(rect->offsetMax(), Vector2(0, -top));
        }
    };
    expectInsets(108, 108);
    Screen::SetInsets(0, 0, 36, 0); // the phone was turned over
    Korvastel::Test::Frames();
    expectInsets(0, 54);
}

TEST_F(Hud, NamesTheBoss) {
    SetRoom(R"({"class": "DefaultBattleRoomInfo", "_sceneReference": "PondRoom", "_environmentReference": "PondCalm",
                "spawnList": [{"characterInfo": "Thorn", "position": [3, 12]}, {"characterInfo": "Heron", "category": "Boss", "position": [5, 12]}]})");
    Start();
    auto& bar = *Menu().FindChild("Window/Boss/Enemies/Back");
    EXPECT_TRUE(bar.isActive());
    EXPECT_EQ(bar.FindChild("Name")->Get<Text>()->text(), "The Heron");
}

TEST_F(Hud, KeepsNumbersOfOneMomentApart) {
    Start();
    auto& gui = *AppComponentRegistry::Get<BattleGUI>();
    for (int i = 0; i < 4; ++i) gui.ShowHealthChange({2, 5, 0}, 10, false, false);
    std::vector<GUIFollower*> numbers;
    gui.hintRoot->GetAllBelow(numbers);
    ASSERT_EQ(numbers.size(), 4u);
    for (size_t i = 0; i < numbers.size(); ++i)
        for (size_t j = 0; j < i; ++j) EXPECT_GT((numbers[i]->offset - numbers[j]->offset).magnitude(), 0.5f);
}

TEST_F(Hud, ShowsWholeWordsOverWhoeverStandsAtTheSide) {
    Start();
    auto& gui = *AppComponentRegistry::Get<BattleGUI>();
    for (float x : {0.5f, 10.5f}) gui.ShowRevive({x, 5, 0});
    Korvastel::Test::Frames();
    std::vector<Text*> texts;
    gui.hintRoot->GetAllBelow(texts);
    ASSERT_EQ(texts.size(), 2u);
    for (auto* text : texts) {
        auto& picture = dynamic_cast<RectTransform&>(text->sceneObject().GetAbove<Canvas>()->transform());
        float middle = picture.ToLocal(text->transform().position()).x, half = text->Generate().size().x / text->pixelsPerUnit() / 2;
        EXPECT_LT(std::abs(middle) + half, picture.size().x / 2);
    }
}

TEST_F(Hud, ShowsWhereTheStickPoints) {
    Start();
    auto& way = RectOf(Menu(), "Thumb/Stick/Way");
    auto& stick = *Menu().FindChild("Thumb")->Get<Joystick>();
    Menu().FindChild("Thumb/Stick")->SetActive(true); // a finger is there
    auto up = [&] { return BattleMathUtils::GetDirection(way.localRotation()); };
    for (Vector2 amount : {Vector2(0.5f, 0), Vector2(-1, 0), Vector2(0, -1)}) {
        stick.report(stick, amount);
        EXPECT_LT((up() - amount.normalized()).magnitude(), 1e-4f);
    }
}

} // namespace Korvastel::KX::Battle
