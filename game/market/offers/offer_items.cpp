#include "game/market/offers/offer_items.h"
#include "framework/content/factory/color_json.h"
#include "game/rewards/generator/reward_generator.h"
#include "game/rewards/items/reward_list_step.h"

namespace Korvastel::KX::Shop {

void SpecialOfferShopItem::Apply(AppTransaction& transaction, const Callback<bool>& callback) {
    auto rewards = Rewards::Generator::RewardGeneratorUtils::GenerateRewards(packRewardId);
    if (!rewards) return callback(false);
    Transactions::AppTransactionUtils::AddRewardSource(transaction, rewards->rewardItems());
    ActionQueue::Steps::RewardListStep::Queue(rewards->rewardItems(), transaction);
    callback(true);
}

KORVASTEL_JSON(SpecialOfferShopItem) {
    json.Name("offer");
    json.Key("id", &SpecialOfferShopItem::shopItemId).Needed();
    json.Key("custom", &SpecialOfferShopItem::custom);
    json.Key("rewardId", &SpecialOfferShopItem::packRewardId).Needed();
    json.Key("title", &SpecialOfferShopItem::titleKey);
    json.Key("description", &SpecialOfferShopItem::descriptionKey);
    json.Key("packIcon", &SpecialOfferShopItem::packIconInfo);
    json.Key("characterIcon", &SpecialOfferShopItem::characterIconInfo);
    json.Key("mainColor", &SpecialOfferShopItem::color, Color(0, 0, 0, 0));
    json.Key("priceCollection", &SpecialOfferShopItem::prices).Needed();
}
KORVASTEL_TYPE(SpecialOfferShopItem, "Korvastel.KX") {}

namespace SpecialOffer::Server {

// What the player paid for is among the server's products, which give it.
void ServerSpecialOfferShopItem::Apply(AppTransaction&, const Callback<bool>& callback) { callback(false); }

KORVASTEL_JSON(ServerSpecialOfferShopItem) {
    json.Name("serverOffer");
    json.Key("id", &ServerSpecialOfferShopItem::shopItemId).Needed();
    json.Key("price", &ServerSpecialOfferShopItem::ownPrice);
    json.Key("title", &ServerSpecialOfferShopItem::titleKey);
    json.Key("description", &ServerSpecialOfferShopItem::descriptionKey);
    json.Key("mainPictureUrl", &ServerSpecialOfferShopItem::mainPictureUrl);
    json.Key("previewPictureUrl", &ServerSpecialOfferShopItem::previewPictureUrl);
}
KORVASTEL_TYPE(ServerSpecialOfferShopItem, "Korvastel.KX") {}

} // namespace SpecialOffer::Server

} // namespace Korvastel::KX::Shop
