#include "framework/ui/binding_forms/selection/selection_views.h"
#include "game/collection/inventory/inventory_controller.h"
#include "game/collection/inventory/open_slot_menu_step.h"
#include "tests/game/play/played_game.h"

namespace Korvastel::KX::Inventory {

using Korvastel::Test::Frames;
using Transactions::AppTransaction;

// In the game's own screens.
class PlayedFusing : public Korvastel::Test::PlayedGame {};

TEST_F(PlayedFusing, IsShownAndLeadsToTheThing) {
    EnterMenuAsNewPlayer();
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    auto* hat = DB::DBList::GetItem<VirtualInventoryItemInfo>("AcornHat", true);
    ItemPtr item;
    for (int count = 0; count < 3; ++count)
        inventory->AddItem(item = CreateItem<VirtualInventoryItem>(hat, DB::DBList::GetItem<RarityInfo>("Plain", true)));
    ActionQueue::Steps::OpenInventorySlotMenuStep::OpenMenu(hat->slotInfo, item->id());
    ASSERT_TRUE(Wait("ThingMenu"));
    Frames(80);
    Press("ThingMenu", "Fuse");
    ASSERT_TRUE(Wait("ThingMenu", false));
    ASSERT_EQ(inventory->items().size(), 1u);
    auto made = inventory->items().back();
    auto transaction = AppTransaction::Create();
    auto step = Make<ActionQueue::Steps::OpenInventorySlotMenuStep>();
    step->slotInfo = hat->slotInfo;
    step->inventoryItemId = made->id();
    auto queued = Make<ActionQueue::ActionQueueDefaultItem>();
    queued->steps.push_back(step);
    ActionQueue::ActionQueueUtils::AddQueueItem(queued, *transaction);
    transaction->Complete();
    ASSERT_TRUE(Wait("FuseResult"));
    Frames(80);
    EXPECT_FALSE(Form("ThingMenu"));
    Press("FuseResult", "Take");
    ASSERT_TRUE(Wait("ThingMenu"));
    EXPECT_TRUE(Wait("FuseResult", false));
    Frames(80);
    auto* selection = Form("ThingMenu")->sceneObject().GetBelow<Extended::GUIViewSelectionController>();
    EXPECT_EQ(FromValue<ItemPtr>(selection->selectedItem()), made); // not what the menu showed before
}

} // namespace Korvastel::KX::Inventory
