#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/characters/stats/stat_utils.h"
#include "game/run/bonuses/select_bonus.h"

// What the screen of session bonuses reads, and what its buttons call.
namespace Korvastel::KX::Battle {

using Slot = std::shared_ptr<SessionBonusSelectorSlotTransfer>;
using BonusItem = std::shared_ptr<ISessionBonusItem>;

class SessionBonusSelectorTransferModel : public Forms::Binding::ItemModelIChangeable,
                                          public virtual Subscriptions::ISubscriber<SessionBonusSelectorTransfer> {
public:
    Event<> purchaed;
    SessionBonusSelectorTransfer* selector() const { return GetItem<SessionBonusSelectorTransfer>(); }
    std::vector<Slot> slots() const { return selector() ? selector()->slots : std::vector<Slot>(); }
    std::shared_ptr<Economy::IPrice> price() const { return selector() ? selector()->price : nullptr; }
    bool isPurchased() const { return selector() && selector()->isPurchased; }
    bool isApplied() const { return selector() && selector()->isApplied; }
    void Apply(Slot slotTransfer) {
        if (selector() && slotTransfer) selector()->Apply(*slotTransfer);
    }
    void Purchase() {
        if (selector()) selector()->Purchase();
    }
    void Discard() {
        if (selector()) selector()->Discard();
    }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(SessionBonusSelectorTransfer* source) override {
        source->purchased.Add({this, &SessionBonusSelectorTransferModel::OnPurchased});
    }
    void Unsubscribe(SessionBonusSelectorTransfer* source) override {
        source->purchased.Remove({this, &SessionBonusSelectorTransferModel::OnPurchased});
    }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<SessionBonusSelectorTransfer>>(*this));
    }
private:
    void OnPurchased() { purchaed(); }
};

class SessionBonusSelectorSlotTransferModel : public Korvastel::Binding::ItemModel {
public:
    SessionBonusSelectorSlotTransfer* slotTransfer() const { return GetItem<SessionBonusSelectorSlotTransfer>(); }
    BonusItem resultItem() const { return slotTransfer() ? slotTransfer()->resultItem : nullptr; }
    std::vector<BonusItem> rollItems() const { return slotTransfer() ? slotTransfer()->rollItems : std::vector<BonusItem>(); }
};

class CurrencySessionBonusItemModel : public Korvastel::Binding::ItemModel {
public:
    CurrencySessionBonusItem* bonusItem() const { return GetItem<CurrencySessionBonusItem>(); }
    Economy::CurrencyInfo* currencyInfo() const { return bonusItem() ? bonusItem()->currencyInfo : nullptr; }
    int32_t amount() const { return bonusItem() ? bonusItem()->amount : 0; }
};
class StatSessionBonusItemModel : public Korvastel::Binding::ItemModel {
public:
    StatSessionBonusItem* bonusItem() const { return GetItem<StatSessionBonusItem>(); }
    Stats::StatInfo* statInfo() const { return bonusItem() ? bonusItem()->statInfo : nullptr; }
    float amount() const { return bonusItem() ? bonusItem()->amount : 0; }
    bool isPercent() const { return bonusItem() && bonusItem()->isPercent; }
    std::string formattedValue() const {
        return statInfo() ? Stats::StatUtils::GetFormattedValue(*statInfo(), amount(), isPercent()) : std::string();
    }
};

// Screens choose a face by the class of the bonus.
KORVASTEL_TYPE(CurrencySessionBonusItem, "Korvastel.KX") {}
KORVASTEL_TYPE(StatSessionBonusItem, "Korvastel.KX") {}
KORVASTEL_TYPE(PerkSessionBonusItem, "Korvastel.KX") {}

KORVASTEL_TYPE(SessionBonusSelectorTransferModel, "Korvastel.KX") {
    type.Property("selector", &SessionBonusSelectorTransferModel::selector);
    type.Property("slots", &SessionBonusSelectorTransferModel::slots);
    type.Property("price", &SessionBonusSelectorTransferModel::price);
    type.Property("isPurchased", &SessionBonusSelectorTransferModel::isPurchased);
    type.Property("isApplied", &SessionBonusSelectorTransferModel::isApplied);
    type.Method("Apply", &SessionBonusSelectorTransferModel::Apply);
    type.Method("Purchase", &SessionBonusSelectorTransferModel::Purchase);
    type.Method("Discard", &SessionBonusSelectorTransferModel::Discard);
    type.Event("purchaed", &SessionBonusSelectorTransferModel::purchaed);
}
KORVASTEL_TYPE(SessionBonusSelectorSlotTransferModel, "Korvastel.KX") {
    type.Property("slotTransfer", &SessionBonusSelectorSlotTransferModel::slotTransfer);
    type.Property("resultItem", &SessionBonusSelectorSlotTransferModel::resultItem);
    type.Property("rollItems", &SessionBonusSelectorSlotTransferModel::rollItems);
}
KORVASTEL_TYPE(CurrencySessionBonusItemModel, "Korvastel.KX") {
    type.Property("bonusItem", &CurrencySessionBonusItemModel::bonusItem);
    type.Property("currencyInfo", &CurrencySessionBonusItemModel::currencyInfo);
    type.Property("amount", &CurrencySessionBonusItemModel::amount);
}
KORVASTEL_TYPE(StatSessionBonusItemModel, "Korvastel.KX") {
    type.Property("bonusItem", &StatSessionBonusItemModel::bonusItem);
    type.Property("statInfo", &StatSessionBonusItemModel::statInfo);
    type.Property("amount", &StatSessionBonusItemModel::amount);
    type.Property("isPercent", &StatSessionBonusItemModel::isPercent);
    type.Property("formattedValue", &StatSessionBonusItemModel::formattedValue);
}

} // namespace Korvastel::KX::Battle
