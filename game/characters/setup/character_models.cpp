// How screens read characters and what they wear.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/setup/character_part.h"
#include "game/characters/setup/character_setup.h"

namespace Korvastel::KX::Characters {

using Forms::Binding::ItemModelIChangeable;
using Inventory::BaseCharacterPart;
using Inventory::CharacterPart;

class ItemModelBaseCharacterPart : public ItemModelIChangeable {
public:
    BaseCharacterPart* baseCharacterPart() const { return GetItem<BaseCharacterPart>(); }
    CharacterPartInfo* basePartInfo() const { return baseCharacterPart() ? baseCharacterPart()->basePartInfo : nullptr; }
    Inventory::RarityInfo* rarityInfo() const { return baseCharacterPart() ? baseCharacterPart()->rarityInfo() : nullptr; }
};
class ItemModelCharacterPart : public ItemModelBaseCharacterPart {
public:
    CharacterPart* characterPart() const { return GetItem<CharacterPart>(); }
    CharacterPartInfo* partInfo() const { return characterPart() ? characterPart()->basePartInfo : nullptr; }
};

class ItemModelICharacterSetup : public ItemModelIChangeable {
public:
    ICharacterSetup* characterSetup() const { return GetItem<ICharacterSetup>(); }
    CharacterInfo* characterInfo() const { return characterSetup() ? characterSetup()->characterInfo() : nullptr; }
    std::vector<std::shared_ptr<Inventory::IInventoryItem>> items() const {
        return characterSetup() ? characterSetup()->items() : std::vector<std::shared_ptr<Inventory::IInventoryItem>>();
    }
    Stats::IStatContainer* statContainer() const { return characterSetup() ? &characterSetup()->statContainer() : nullptr; }
    std::vector<std::shared_ptr<Stats::IBaseStat>> stats() const {
        return statContainer() ? statContainer()->GetAllStats() : std::vector<std::shared_ptr<Stats::IBaseStat>>();
    }
};

class ItemModelIVisualCharacterRender : public ItemModelIChangeable {
public:
    IVisualCharacter* visualCharacter() const { return GetItem<IVisualCharacter>(); }
    CharacterInfo* characterInfo() const { return visualCharacter() ? visualCharacter()->characterInfo() : nullptr; }
};

KORVASTEL_TYPE(ItemModelBaseCharacterPart, "Korvastel.KX") {
    type.Property("baseCharacterPart", &ItemModelBaseCharacterPart::baseCharacterPart);
    type.Property("basePartInfo", &ItemModelBaseCharacterPart::basePartInfo);
    type.Property("rarityInfo", &ItemModelBaseCharacterPart::rarityInfo);
}
KORVASTEL_TYPE(ItemModelCharacterPart, "Korvastel.KX") {
    type.Property("characterPart", &ItemModelCharacterPart::characterPart);
    type.Property("partInfo", &ItemModelCharacterPart::partInfo);
}
KORVASTEL_TYPE(ItemModelICharacterSetup, "Korvastel.KX") {
    type.Property("characterSetup", &ItemModelICharacterSetup::characterSetup);
    type.Property("characterInfo", &ItemModelICharacterSetup::characterInfo);
    type.Property("items", &ItemModelICharacterSetup::items);
    type.Property("statContainer", &ItemModelICharacterSetup::statContainer);
    type.Property("stats", &ItemModelICharacterSetup::stats);
}
KORVASTEL_TYPE(ItemModelIVisualCharacterRender, "Korvastel.KX") {
    type.Property("visualCharacter", &ItemModelIVisualCharacterRender::visualCharacter);
    type.Property("characterInfo", &ItemModelIVisualCharacterRender::characterInfo);
}

} // namespace Korvastel::KX::Characters
