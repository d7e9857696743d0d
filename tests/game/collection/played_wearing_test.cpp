#include "engine/ui/text.h"
#include "game/collection/inventory/inventory_controller.h"
#include "tests/game/battle/played_game.h"

namespace Korvastel::KX::Inventory {

using Korvastel::Test::Frames;

// In the game's own screens.
class PlayedWearing : public Korvastel::Test::PlayedGame {
protected:
    static int Health() {
        auto* stats = FindShown(Form("ThingsForm")->sceneObject(), "Stats");
        return std::stoi(FindShown(*FindShown(*stats, "ListItem_0"), "Value")->Get<Text>()->text());
    }
};

TEST_F(PlayedWearing, ShowsAtOnceWhatAThingGives) {
    ASSERT_TRUE(Wait("AgreementForm"));
    Press("AgreementForm", "Accept");
    ASSERT_TRUE(Wait("MenuForm"));
    Frames(90);
    auto* hat = DB::DBList::GetItem<VirtualInventoryItemInfo>("AcornHat", true);
    AppComponentRegistry::Get<InventoryController>()->AddItem(
        CreateItem<VirtualInventoryItem>(hat, DB::DBList::GetItem<RarityInfo>("Plain", true)));
    Press("MenuForm", "Things");
    ASSERT_TRUE(Wait("ThingsForm"));
    Frames(30);
    int before = Health();
    Press("ThingsForm", "Things/ListItem_0/ListItem_0");
    ASSERT_TRUE(Wait("ThingMenu"));
    Frames(40);
    Press("ThingMenu", "Wear");
    EXPECT_EQ(Health(), before + 12);
}

TEST_F(PlayedWearing, WhoHasJoinedGoesWhenHeIsChosen) {
    ASSERT_TRUE(Wait("AgreementForm"));
    Press("AgreementForm", "Accept");
    ASSERT_TRUE(Wait("MenuForm"));
    Frames(90);
    auto* inventory = AppComponentRegistry::Get<InventoryController>();
    auto transaction = AppTransaction::Create("Joins");
    inventory->UnlockCharacter(*DB::DBList::GetItem<CharacterInfo>("Pip"), *transaction);
    transaction->Complete();
    Press("MenuForm", "Things");
    ASSERT_TRUE(Wait("ThingsForm"));
    Frames(30);
    Press("ThingsForm", "Tabs/ListItem_1"); // the sprouts
    Frames(30);
    Press("ThingsForm", "Heroes/ListItem_1");
    EXPECT_EQ(inventory->currentCharacter()->id, "Pip");
    Press("ThingsForm", "Heroes/ListItem_2"); // still waits for his island
    EXPECT_EQ(inventory->currentCharacter()->id, "Pip");
}

} // namespace Korvastel::KX::Inventory
