#include "game/actors/stats/stat_utils.h"
#include "game/collection/weapons/weapon_stats.h"
#include "tests/game/economy/owner_test.h"

namespace Korvastel::KX::Weapons {

namespace {

struct WeaponThings {
    WeaponThings() {
        Test::AddItem("Amount", R"({"class":"StatInfo"})");
        for (std::string element : {"Fire", "Ice"}) {
            Test::AddItem(element, R"({"class":"DamageTypeInfo"})");
            Test::AddItem("In" + element, Format(R"({{"class":"DamageTypeWeaponModifierInfo","_damageTypeReference":"{0}"}})", element));
        }
        Test::AddItem("Hurts", R"({"class":"HitDealDamageModifierInfo"})");
        Test::AddItem("Pushes", R"({"class":"HitImpulseModifierInfo"})");
    }
};

class WeaponsTest : protected WeaponThings, public Economy::OwnerTest {
protected:
    WeaponsTest() {
        Stats::StatUtils::Map().baseProjectileAmountInfo = Item<Stats::StatInfo>("Amount");
        weaponBalance->Reload(Json::Hash::FromString(R"({
            "modifiers":[
                {"id":"A","rarity":"Plain","mechanics":["InFire","Hurts","Health","Nothing"],"stats":[{"info":"Health","value":3,"order":"plane"},{"info":"Health","value":0.5,"order":1}]},
                {"id":"B","rarity":"Rare","mechanics":["Pushes"]},
                {"id":"C","rarity":"Plain","mechanics":["InIce"]},
                {"id":"D","rarity":"Fine"}],
            "baseWeapons":[{"id":"Base","info":"Lantern","rarity":"Fine","modifiers":["A"],
                "stats":[{"statInfo":"AttackDamage","value":12.9},{"statInfo":"AttackSpeed","value":80},{"statInfo":"Amount","value":3}]}]})"));
        weapon->weaponId = "Base";
        weapon->weaponInfo = Item<CharacterWeaponInfo>("Lantern");
        weapon->rarity = Item<RarityInfo>("Fine");
        weapon->customModifiers = {"B", "Gone", "C", "D"};
    }
    std::shared_ptr<InventoryCustomWeapon> weapon = Make<InventoryCustomWeapon>();
    WeaponStatsProvider provider;
};

} // namespace

TEST_F(WeaponsTest, GoIntoBattleWithTheirBaseAndWhatWasChosen) {
    auto battleWeapon = AppBattleWeaponProvider().CreateBattleWeapon(*weapon);
    EXPECT_EQ(battleWeapon->damageTypeInfo->name(), "Ice"); // the last one that says so
    ASSERT_EQ(battleWeapon->projectileLaunchModifiers.size(), 2u);
    EXPECT_EQ(Cast<DB::IDBItem>(battleWeapon->projectileLaunchModifiers[1].get())->name(), "Pushes");
    weapon->rarity = Item<RarityInfo>("Rare"); // no row: what was chosen still works
    EXPECT_EQ(AppBattleWeaponProvider().CreateBattleWeapon(*weapon)->projectileLaunchModifiers.size(), 1u);
    weapon->weaponInfo = nullptr;
    EXPECT_EQ(AppBattleWeaponProvider().CreateBattleWeapon(*weapon), nullptr);
}

TEST_F(WeaponsTest, TellMenusWhatTheyCan) {
    std::string lines, feats;
    for (auto& stat : provider.GetMenuVisualStats(*weapon)) lines += stat->formattedValue + ' ';
    EXPECT_EQ(lines, "12x3 80 9 ");
    for (auto& feat : provider.GetFeats(*weapon)) feats += feat->text + ' ';
    EXPECT_EQ(feats, "B@Description D@Description A@Description C@Description "); // the rarest first
    auto stats = provider.GetStats(*weapon);
    ASSERT_EQ(stats.size(), 5u);
    EXPECT_EQ(stats[4]->modifierOrder, Stats::StatModifierOrder::PercentageDelta);
    weapon->rarity = Item<RarityInfo>("Rare");
    EXPECT_TRUE(provider.GetFeats(*weapon).empty());
}

TEST_F(WeaponsTest, BadNumbersAreLeftOut) {
    Log::Capture log;
    weaponBalance->Reload(Json::Hash::FromString(
        R"({"modifiers":[{"id":"A","stats":[{"info":"Health","value":3,"order":"often"},{"info":"Health","value":3,"order":9},{"info":"Health","value":4,"order":"Limit"}]}]})"));
    EXPECT_EQ(weaponBalance->GetModifier("A")->stats.size(), 1u);
    EXPECT_TRUE(log.Contains("often"));
}

TEST_F(WeaponsTest, FillTheAlbum) {
    auto& bonus = *inventory->weaponCollection().collectionBonuses().at(0);
    EXPECT_EQ(bonus.collectedItemCount(), 1); // the worn one
    inventory->Unequip(*inventory->slots()[0]);
    EXPECT_EQ(bonus.collectedItemCount(), 1);
    inventory->RemoveItem(inventory->items()[0]);
    EXPECT_EQ(bonus.collectedItemCount(), 0);
    auto made = Make<InventoryCustomWeapon>(); // shows the entry of its base weapon
    made->weaponInfo = Item<CharacterWeaponInfo>("Lantern");
    made->rarity = Item<RarityInfo>("Plain");
    inventory->AddItem(made);
    EXPECT_EQ(bonus.collectedItemCount(), 1);
}

TEST_F(WeaponsTest, GiveWhatTheAlbumPromises) {
    auto health = [&] {
        return Stats::StatUtils::GetStatValue(inventory->currentCharacter()->character()->statContainer(), Item<Stats::StatInfo>("Health"));
    };
    float without = health();
    auto promised = Make<Inventory::InventoryItemStat>();
    promised->statInfo = Item<Stats::StatInfo>("Health");
    promised->amount = 8;
    auto level = Make<Inventory::InventoryWeaponCollectionBonusLevel>();
    level->level = 1;
    level->stats = {promised};
    inventory->weaponCollection().collectionBonuses().at(0)->levels.push_back(level);
    inventory->AddItem(Inventory::CreateItem<Inventory::VirtualInventoryItem>(Item<Inventory::VirtualInventoryItemInfo>("NightHat"), Item<RarityInfo>("Plain")));
    EXPECT_GT(health(), without);
}

} // namespace Korvastel::KX::Weapons
