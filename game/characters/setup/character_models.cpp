// How screens read characters and what they wear.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/setup/character_part.h"
#include "game/characters/setup/character_setup.h"

namespace Korvastel::KX::Characters {

using Forms::Binding::ItemModelIChangeable;
using Inventory::BaseCharacterPart;
using Inventory::CharacterPart;

class ItemModelBaseCharacterPart : public ItemModelIChangeable {};
class ItemModelCharacterPart : public ItemModelBaseCharacterPart {};
class ItemModelICharacterSetup : public ItemModelIChangeable {};
class ItemModelIVisualCharacterRender : public ItemModelIChangeable {};

KORVASTEL_TYPE(ItemModelBaseCharacterPart, "Korvastel.KX") {
    type.OfItem<BaseCharacterPart>("baseCharacterPart");
    type.OfItem("basePartInfo", &BaseCharacterPart::basePartInfo);
    type.OfItem("rarityInfo", &BaseCharacterPart::rarityInfo);
}
KORVASTEL_TYPE(ItemModelCharacterPart, "Korvastel.KX") {
    type.OfItem<CharacterPart>("characterPart");
    type.OfItem("partInfo", &CharacterPart::basePartInfo);
}
KORVASTEL_TYPE(ItemModelICharacterSetup, "Korvastel.KX") {
    type.OfItem<ICharacterSetup>("characterSetup");
    type.OfItem("characterInfo", &ICharacterSetup::characterInfo);
    type.OfItem("items", &ICharacterSetup::items);
    type.OfItem("statContainer", &ICharacterSetup::statContainer);
    type.OfItem("stats", [](ICharacterSetup& setup) { return setup.statContainer().GetAllStats(); });
}
KORVASTEL_TYPE(ItemModelIVisualCharacterRender, "Korvastel.KX") {
    type.OfItem<IVisualCharacter>("visualCharacter");
    type.OfItem("characterInfo", &IVisualCharacter::characterInfo);
}

} // namespace Korvastel::KX::Characters
