#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/run/choice/select_perk.h"

namespace Korvastel::KX::Battle::Perks {

// What the screen of a choice reads, and what its buttons call.
class PerkSelectorTransferModel : public Forms::Binding::ItemModelIChangeable,
                                  public virtual Subscriptions::ISubscriber<PerkSelectorTransfer> {
public:
    Event<> rerolled;
    PerkSelectorTransfer* transfer() const { return GetItem<PerkSelectorTransfer>(); }
    std::vector<IPerkInfo*> perks() const { return transfer() ? transfer()->perks : std::vector<IPerkInfo*>(); }
    bool isNegative() const { return transfer() && transfer()->isNegative; }
    bool canReroll() const { return transfer() && transfer()->canReroll; }
    std::shared_ptr<Economy::IPrice> rerollPrice() const { return transfer() ? transfer()->rerollPrice : nullptr; }
    int32_t maxRerollCount() const { return transfer() ? transfer()->maxRerollCount : 0; }
    int32_t usedRerollCount() const { return transfer() ? transfer()->usedRerollCount : 0; }
    int32_t leftRerollCount() const { return maxRerollCount() - usedRerollCount(); }
    bool hasMoreRerolls() const { return leftRerollCount() > 0; }
    void Reroll() {
        if (transfer()) transfer()->Reroll();
    }
    void Apply(IPerkInfo* perkInfo) {
        if (transfer()) transfer()->Apply(perkInfo);
    }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(PerkSelectorTransfer* source) override { source->rerolled.Add({this, &PerkSelectorTransferModel::OnRerolled}); }
    void Unsubscribe(PerkSelectorTransfer* source) override { source->rerolled.Remove({this, &PerkSelectorTransferModel::OnRerolled}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<PerkSelectorTransfer>>(*this));
    }
private:
    void OnRerolled() { rerolled(); }
};

KORVASTEL_TYPE(PerkSelectorTransferModel, "Korvastel.KX") {
    type.Property("transfer", &PerkSelectorTransferModel::transfer);
    type.Property("perks", &PerkSelectorTransferModel::perks);
    type.Property("isNegative", &PerkSelectorTransferModel::isNegative);
    type.Property("canReroll", &PerkSelectorTransferModel::canReroll);
    type.Property("rerollPrice", &PerkSelectorTransferModel::rerollPrice);
    type.Property("maxRerollCount", &PerkSelectorTransferModel::maxRerollCount);
    type.Property("usedRerollCount", &PerkSelectorTransferModel::usedRerollCount);
    type.Property("leftRerollCount", &PerkSelectorTransferModel::leftRerollCount);
    type.Property("hasMoreRerolls", &PerkSelectorTransferModel::hasMoreRerolls);
    type.Method("Reroll", &PerkSelectorTransferModel::Reroll);
    type.Method("Apply", &PerkSelectorTransferModel::Apply);
    type.Event("rerolled", &PerkSelectorTransferModel::rerolled);
}

} // namespace Korvastel::KX::Battle::Perks
