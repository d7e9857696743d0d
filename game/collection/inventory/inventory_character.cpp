#include "game/collection/inventory/inventory_character.h"
#include "engine/math/rounding.h"
#include "framework/content/components/base_app_component.h"
#include "framework/content/factory/json_table.h"
#include "game/characters/setup/stat_sources.h"
#include "game/collection/inventory/weapon_collection.h"
#include "game/collection/items/character_stat_source.h"
#include "game/collection/masteries/mastery_actions.h"

namespace Korvastel::KX::Inventory {

using StoredCharacter = InventoryCharacterList::StoredCharacter;

KORVASTEL_JSON(StoredCharacter) {
    json.Key("info", &StoredCharacter::characterId);
    json.Key("isUnlocked", &StoredCharacter::isUnlocked);
    json.Key("level", &StoredCharacter::level);
}

InventoryCharacter::InventoryCharacter(std::string id, InventoryEquipment& equipment)
    : id(std::move(id)), characterInfo(DB::DBList::GetItem<CharacterInfo>(this->id)), _equipment(&equipment) {}

void InventoryCharacter::SetLevel(int32_t newLevel, const CharacterBalance& balance) {
    level = newLevel;
    maxLevel = balance.GetMaxLevel();
    hasMoreLevels = level < maxLevel;
    upgradePrice = balance.GetUpgradePrice(level + 1);
    selfStats = balance.GetStats(level);
}

void InventoryCharacter::UpdateCharacter() {
    _character->setCharacterInfo(characterInfo);
    _character->items() = _equipment->items();
    auto& stats = _character->statContainer();
    stats.Clear();
    Stats::InventoryCharacterStatSource(characterInfo, level).Apply(stats);
    for (auto& item : _character->items()) InventoryItemStatSource(item).Apply(stats);
    Masteries::MasteryStatSource(*_character).Apply(stats);
    WeaponCollectionStatSource().Apply(stats);
    // These read what the others have added.
    Stats::WeaponStatSource(*_character).Apply(stats);
    Stats::DamagePerSecondStatSource().Apply(stats);
    _character->MarkAsChanged();
    MarkAsChanged();
}

std::shared_ptr<InventoryCharacter> InventoryCharacterList::FindInventoryCharacter(const CharacterInfo* characterInfo) const {
    if (characterInfo)
        for (auto& character : _characters)
            if (character->characterInfo == characterInfo) return character;
    return nullptr;
}
bool InventoryCharacterList::CanEquipCharacter(const CharacterInfo* characterInfo) const {
    auto character = FindInventoryCharacter(characterInfo);
    return character && character->isUnlocked;
}
void InventoryCharacterList::CheckEquipped() {
    if (!CanEquipCharacter(_equipment.characterInfo)) _equipment.characterInfo = _equipment.defaultCharacterInfo();
}

void InventoryCharacterList::CreateCharacters() {
    _characters.clear();
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    if (!balance) return;
    for (auto& row : balance->GetCharacters()) {
        if (!row.isAvailable) continue;
        auto* stored = FindStoredCharacter(row.characterId);
        auto character = Make<InventoryCharacter>(row.characterId, _equipment);
        character->isUnlocked = row.isDefault || (stored && stored->isUnlocked);
        character->bonusInfo = row.bonusInfo;
        character->shopItem = Make<Shop::CharacterShopItem>(row.characterId, row.price);
        character->SetLevel(Clamp(stored ? stored->level : 0, row.GetMinLevel(), row.GetMaxLevel()), row);
        character->UpdateCharacter();
        _characters.push_back(std::move(character));
    }
}
void InventoryCharacterList::UpdateCharacters() {
    for (auto& character : std::vector(_characters)) character->UpdateCharacter();
}

StoredCharacter* InventoryCharacterList::FindStoredCharacter(const std::string& characterId) {
    auto at =
        std::find_if(_storedCharacters.begin(), _storedCharacters.end(), [&](auto& stored) { return stored.characterId == characterId; });
    return at == _storedCharacters.end() ? nullptr : &*at;
}
StoredCharacter& InventoryCharacterList::GetStoredCharacter(const std::string& characterId) {
    auto* stored = FindStoredCharacter(characterId);
    return stored ? *stored : _storedCharacters.emplace_back(StoredCharacter{characterId});
}

bool InventoryCharacterList::UnlockCharacter(const CharacterInfo& characterInfo) {
    if (auto character = FindInventoryCharacter(&characterInfo)) character->isUnlocked = true;
    return !std::exchange(GetStoredCharacter(characterInfo.name()).isUnlocked, true);
}
bool InventoryCharacterList::UpgradeCharacter(const CharacterInfo& characterInfo) {
    auto* balance = AppComponentRegistry::Get<InventoryBalanceContainer>();
    auto* row = balance ? balance->GetCharacter(characterInfo.name()) : nullptr;
    if (!row) return false;
    auto& stored = GetStoredCharacter(characterInfo.name());
    int32_t level = Clamp(stored.level, row->GetMinLevel(), row->GetMaxLevel()) + 1;
    if (level > row->GetMaxLevel()) return false;
    stored.level = level;
    if (auto character = FindInventoryCharacter(&characterInfo)) character->SetLevel(level, *row);
    return true;
}
void InventoryCharacterList::AnnounceUpgrade(const CharacterInfo& characterInfo) {
    auto character = FindInventoryCharacter(&characterInfo);
    if (!character) return;
    character->UpdateCharacter();
    character->levelUp();
}

void InventoryCharacterList::Clear() {
    _storedCharacters.clear();
    _characters.clear();
}
void InventoryCharacterList::Reload(const HashPtr& section) {
    Factory::Json::JsonForm<std::vector<StoredCharacter>>::Read(_storedCharacters, section, "characters", {});
}
void InventoryCharacterList::Write(const HashPtr& section) const {
    if (_storedCharacters.empty())
        section->Remove("characters");
    else
        Factory::Json::JsonForm<std::vector<StoredCharacter>>::Write(_storedCharacters, section, "characters");
}

} // namespace Korvastel::KX::Inventory
