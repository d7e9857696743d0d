#include "framework/ui/binding_forms/binding/item_model.h"

namespace Korvastel::Binding {

void ItemModel::setItem(const Value& item) {
    _item = item;
    if (_item.isNone()) OnClear();
    else OnUpdateItem();
    OnDataChanged();
    itemChanged();
}

KORVASTEL_TYPE(IItemModel, "Korvastel.Binding") { type.Property("item", &IItemModel::item, &IItemModel::setItem); }
KORVASTEL_TYPE(ItemModel, "Korvastel.Binding") {
    type.Method("SetItem", &ItemModel::SetItem);
    type.Method("ClearItem", &ItemModel::ClearItem);
    type.Event("itemChanged", &ItemModel::itemChanged);
}

} // namespace Korvastel::Binding

namespace Korvastel::Forms::Binding {

void ItemModelSubscriber::Subscribe(Object* item) {
    for (auto& subscriber : _subscribers) subscriber->Subscribe(item);
}
void ItemModelSubscriber::Unsubscribe(Object* item) {
    for (auto& subscriber : _subscribers) subscriber->Unsubscribe(item);
}
void ItemModelSubscriber::OnSwitchOn() {
    if (!std::exchange(_isSubscribersInitialized, true)) InitializeSubscribers(_subscribers);
    _subscription.Enable(*this);
}

void ItemModelIChangeable::InitializeSubscribers(Subscribers& subscribers) {
    subscribers.push_back(Make<Subscriptions::SubscriberProxy<IChangeable>>(*this));
}
void ItemModelIChangeable::OnItemChanged() {
    itemStateChanged();
    OnDataChanged();
}

KORVASTEL_TYPE(ItemModelSubscriber, "Korvastel.Forms") {}
KORVASTEL_TYPE(ItemModelIChangeable, "Korvastel.Forms") { type.Event("itemStateChanged", &ItemModelIChangeable::itemStateChanged); }

} // namespace Korvastel::Forms::Binding
