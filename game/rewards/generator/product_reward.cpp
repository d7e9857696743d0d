#include "game/rewards/generator/product_reward.h"
#include "framework/content/factory/json_table.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/economy/prices/shop_item.h"
#include "game/economy/store/store_bridge.h"
#include "game/rewards/generator/reward_generator.h"

namespace Korvastel::KX::Rewards {

void ProductRewardItem::Apply(AppTransaction& transaction) {
    auto* shop = AppComponentRegistry::Get<Shop::IShop>();
    if (auto item = shop ? Shop::ShopUtils::FindShotItemByProduct(productId) : nullptr) shop->ApplyShopItem(item, transaction, {});
}
KORVASTEL_JSON(ProductRewardItem) {
    json.Name("product");
    json.Key("productId", &ProductRewardItem::productId).Needed();
}

class ProductGeneratorItem : public Generator::RewardGeneratorLeaf {
public:
    std::string productId;
    std::shared_ptr<IRewardItem> Create(int32_t) const override {
        auto reward = Make<ProductRewardItem>();
        reward->productId = productId;
        return reward;
    }
};
KORVASTEL_JSON(ProductGeneratorItem) {
    json.Name("product");
    json.Key("productId", &ProductGeneratorItem::productId).Needed();
}

static std::string StoreTitle(ProductRewardItem& reward) {
    auto* store = AppComponentRegistry::Get<Store::IStoreBridge>();
    return store ? store->GetProductTitle(reward.productId) : std::string();
}
class ProductRewardItemModel : public Binding::ItemModel {};

KORVASTEL_TYPE(ProductRewardItem, "Korvastel.KX") {}
KORVASTEL_TYPE(ProductGeneratorItem, "Korvastel.KX") {}
KORVASTEL_TYPE(ProductRewardItemModel, "Korvastel.KX") {
    type.OfItem<ProductRewardItem>("rewardItem");
    type.OfItem("productId", &ProductRewardItem::productId);
    type.OfItem("title", &StoreTitle);
    type.OfItem("hasTitle", [](ProductRewardItem& reward) { return !StoreTitle(reward).empty(); });
}

} // namespace Korvastel::KX::Rewards
