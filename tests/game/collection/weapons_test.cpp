#include "game/characters/stats/stat_utils.h"
#include "game/collection/items/weapon_stats.h"
#include "tests/game/economy/owner_test.h"

namespace Korvastel::KX::Weapons {

namespace {

struct WeaponThings {
    WeaponThings() {
        for (auto* stat : {"Amount", "LightDamage"}) Test::AddItem(stat, R"({"class":"StatInfo"})");
        Test::AddItem("Light", R"({"class":"CharacterWeaponTypeInfo"})");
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
    EXPECT_TRUE(log.Contains("unknown order"));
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

TEST_F(WeaponsTest, GiveTheirOwnerWhatTheAlbumPromises) {
    auto* light = Item<CharacterWeaponInfo>("Lantern")->weaponTypeInfo = Item<CharacterWeaponTypeInfo>("Light");
    Stats::StatUtils::Map().weaponStats = {{light, Item<Stats::StatInfo>("LightDamage")}};
    balance->Reload(Json::Hash::FromString(R"({
        "characters":[{"info":"Sprout","isDefault":true,"available":true,"stats":[{"statInfo":"AttackDamage","baseValue":20}]}],
        "characterUpgrades":[{"level":1}],
        "items":[{"itemInfo":"Lantern","rarityInfo":"Plain"},{"itemInfo":"Lantern","rarityInfo":"Fine"},{"itemInfo":"Lantern","rarityInfo":"Rare"}],
        "weaponCollections":[{"weaponType":"Light","levels":[
            {"level":2,"stats":[{"statInfo":"LightDamage","value":0.5},{"statInfo":"Health","value":7}]},{"level":3},{"level":4}]}]})"));
    AppComponentChanges::MarkAsChanged<Inventory::InventoryBalanceContainer>();
    auto stat = [&](const char* name) {
        return Stats::StatUtils::GetStatValue(inventory->currentCharacter()->character()->statContainer(), Item<Stats::StatInfo>(name));
    };
    auto& bonus = *inventory->weaponCollection().GetCollectionBonus(light);
    EXPECT_EQ(stat("AttackDamage"), 20); // he has one
    EXPECT_EQ(bonus.nextBonusLevel()->level, 2);
    auto second = Inventory::CreateItem<CharacterWeapon>(Item<CharacterWeaponInfo>("Lantern"), Item<RarityInfo>("Rare"));
    inventory->AddItem(second);
    EXPECT_EQ(stat("AttackDamage"), 30);
    EXPECT_EQ(stat("Health"), 7);
    EXPECT_EQ(bonus.nextBonusLevel()->level, 3);
    inventory->AddItem(Inventory::CreateItem<CharacterWeapon>(Item<CharacterWeaponInfo>("Lantern"), Item<RarityInfo>("Fine")));
    EXPECT_FALSE(bonus.nextBonusLevel()); // there are no more
    EXPECT_EQ(stat("AttackDamage"), 20); // as the third level says
}

} // namespace Korvastel::KX::Weapons
