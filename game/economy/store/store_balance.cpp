#include "game/economy/store/store_balance.h"
#include "framework/content/components/app_component_registry.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::KX::Store {

KORVASTEL_JSON(StoreBalanceContainer::StoreProduct) {
    using StoreProduct = StoreBalanceContainer::StoreProduct;
    json.Key("productId", &StoreProduct::productId).Needed();
    json.Key("consumable", &StoreProduct::consumable);
    json.Key("usd", &StoreProduct::usd);
}

KORVASTEL_JSON(StoreBalanceContainer) { json.Key("products", &StoreBalanceContainer::_products); }
static const DB::TextCheck section("Data", &Factory::Json::CheckText<StoreBalanceContainer>, "storeProducts");

void StoreBalanceContainer::Reload(const HashPtr& data) {
    Factory::Json::JsonTables::Read(*this, data);
    MarkAsChanged();
}

void CompositeStoreBalanceContainer::AddContainer(IStoreBalanceContainer& container) {
    _containers.emplace_back(&container);
    container.changed().Add({this, &CompositeStoreBalanceContainer::OnContainerChanged});
    Refresh();
}
void CompositeStoreBalanceContainer::RemoveContainer(IStoreBalanceContainer& container) {
    if (!std::erase_if(_containers, [&](auto& known) { return known.last() == &container; })) return;
    container.changed().Remove({this, &CompositeStoreBalanceContainer::OnContainerChanged});
    Refresh();
}
void CompositeStoreBalanceContainer::Clear() {
    for (auto& container : _containers)
        if (container) container->changed().Remove({this, &CompositeStoreBalanceContainer::OnContainerChanged});
    _containers.clear();
    _products.clear();
}
void CompositeStoreBalanceContainer::OnContainerChanged() {
    Refresh();
    MarkAsChanged();
}
void CompositeStoreBalanceContainer::Refresh() {
    _products.clear();
    for (auto& container : _containers)
        if (container) std::ranges::move(container->GetProducts(), std::back_inserter(_products));
}

std::shared_ptr<IStoreProductBalance> StoreUtils::FindProductBalance(const std::string& productId) {
    for (auto* container : AppComponents::AppComponentRegistry::GetAll<IStoreBalanceContainer>())
        for (auto& product : container->GetProducts())
            if (product->id() == productId) return product;
    return nullptr;
}

KORVASTEL_TYPE(StoreBalanceContainer, "Korvastel.KX") {}

} // namespace Korvastel::KX::Store
