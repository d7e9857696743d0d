#include "engine/device/screen.h"
#include "engine/ui/rect_transform.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"
#include "game/battle/hud/battle_gui.h"
#include "tests/game/battle/range_battle.h"

namespace Korvastel::KX::Battle {

class Hud : public Korvastel::Test::RangeBattle {
protected:
    static RectTransform& RectOf(SceneObject& root, const char* path) {
        return dynamic_cast<RectTransform&>(root.FindChild(path)->transform());
    }
};

TEST_F(Hud, StaysClearOfTheNotch) {
    Screen::SetSafeArea({0, 72, 720, 1136}); // 72 pixels at each end, which are 108 units
    Start();
    auto& menu = *DB::DBList::GetItem<Forms::IGUIFormInfo>("BattleMenu");
    ASSERT_TRUE(WaitUntil([&] { return Forms::GUIFormManagerUtils::FindFormInstance(menu); }));
    Korvastel::Test::Frames(2);
    auto& window = RectOf(Forms::GUIFormManagerUtils::FindFormInstance(menu)->sceneObject(), "Window");
    auto& arena = RectOf(AppComponentRegistry::Get<BattleGUI>()->sceneObject(), "World/Arena");
    for (auto* rect : {&window, &arena}) {
        EXPECT_EQ(rect->offsetMin(), Vector2(0, 108));
        EXPECT_EQ(rect->offsetMax(), Vector2(0, -108));
    }
}

} // namespace Korvastel::KX::Battle
