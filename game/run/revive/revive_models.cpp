#include "engine/math/rounding.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/logging/debug_utils.h"
#include "game/run/revive/revive_request.h"

// What the screen of the second chance reads, and what its buttons call.
namespace Korvastel::KX::Battle {

using PurchaseItem = std::shared_ptr<RevivePurchaseItem>;

class ItemModelReviveRequest : public Forms::Binding::ItemModelIChangeable, public virtual Subscriptions::ISubscriber<ReviveRequest> {
public:
    Event<> expire;
    ReviveRequest* request() const { return GetItem<ReviveRequest>(); }
    float timeLeft() const { return request() ? request()->timeLeft : 0; }
    float secondsLeft() const { return static_cast<float>(RoundToInt(timeLeft())); }
    std::vector<PurchaseItem> purchaseItems() const { return request() ? request()->revivePurchaseItems : std::vector<PurchaseItem>(); }
    void Purchase(PurchaseItem purchaseItem) {
        if (!request() || !purchaseItem) return;
        DebugUtils::LogFormat(DebugLevel::Debug, "Purchase revive by {0}", purchaseItem->id);
        request()->Purchase(*purchaseItem);
    }
    void Discard() {
        if (request()) request()->Discard();
    }

    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(ReviveRequest* source) override { source->expire.Add({this, &ItemModelReviveRequest::OnExpire}); }
    void Unsubscribe(ReviveRequest* source) override { source->expire.Remove({this, &ItemModelReviveRequest::OnExpire}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<ReviveRequest>>(*this));
    }
private:
    void OnExpire() { expire(); }
};

class ItemModelRevivePurchaseItem : public Korvastel::Binding::ItemModel {
public:
    RevivePurchaseItem* purchaseItem() const { return GetItem<RevivePurchaseItem>(); }
    std::shared_ptr<Economy::IPrice> price() const { return purchaseItem() ? purchaseItem()->price : nullptr; }
};

KORVASTEL_TYPE(ItemModelReviveRequest, "Korvastel.KX") {
    type.Property("request", &ItemModelReviveRequest::request);
    type.Property("timeLeft", &ItemModelReviveRequest::timeLeft);
    type.Property("secondsLeft", &ItemModelReviveRequest::secondsLeft);
    type.Property("purchaseItems", &ItemModelReviveRequest::purchaseItems);
    type.Method("Purchase", &ItemModelReviveRequest::Purchase);
    type.Method("Discard", &ItemModelReviveRequest::Discard);
    type.Event("expire", &ItemModelReviveRequest::expire);
}
KORVASTEL_TYPE(ItemModelRevivePurchaseItem, "Korvastel.KX") {
    type.Property("purchaseItem", &ItemModelRevivePurchaseItem::purchaseItem);
    type.Property("price", &ItemModelRevivePurchaseItem::price);
}

} // namespace Korvastel::KX::Battle
