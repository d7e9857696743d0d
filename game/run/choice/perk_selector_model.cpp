#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/run/choice/select_perk.h"

namespace Korvastel::KX::Battle::Perks {

// What the screen of a choice reads, and what its buttons call.
class PerkSelectorTransferModel : public Forms::Binding::ItemModelIChangeable {};

static int32_t LeftRerolls(PerkSelectorTransfer& transfer) { return transfer.maxRerollCount - transfer.usedRerollCount; }

KORVASTEL_TYPE(PerkSelectorTransferModel, "Korvastel.KX") {
    type.OfItem<PerkSelectorTransfer>("transfer");
    type.OfItem("perks", &PerkSelectorTransfer::perks);
    type.OfItem("isNegative", &PerkSelectorTransfer::isNegative);
    type.OfItem("canReroll", &PerkSelectorTransfer::canReroll);
    type.OfItem("rerollPrice", &PerkSelectorTransfer::rerollPrice);
    type.OfItem("maxRerollCount", &PerkSelectorTransfer::maxRerollCount);
    type.OfItem("usedRerollCount", &PerkSelectorTransfer::usedRerollCount);
    type.OfItem("leftRerollCount", &LeftRerolls);
    type.OfItem("hasMoreRerolls", [](PerkSelectorTransfer& transfer) { return LeftRerolls(transfer) > 0; });
    type.OfItem("Reroll", &PerkSelectorTransfer::Reroll);
    type.OfItem("Apply", &PerkSelectorTransfer::Apply);
    type.OfItem("rerolled", &PerkSelectorTransfer::rerolled);
}

} // namespace Korvastel::KX::Battle::Perks
