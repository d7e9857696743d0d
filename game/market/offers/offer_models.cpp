// What the screens of offers show.
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/market/offers/special_offers.h"

namespace Korvastel::KX::Shop::SpecialOffer {

using Forms::Binding::ItemModelIChangeable;


class ItemModelSpecialOfferController : public ItemModelIChangeable {};
KORVASTEL_TYPE(ItemModelSpecialOfferController, "Korvastel.KX") {
    using Controller = SpecialOfferController;
    type.OfItem<Controller>("controller");
    type.OfItem("menuOffers", [](Controller& controller) { return ShopUtils::Offered(controller.menuOffers()); });
    type.OfItem("shopOffers", [](Controller& controller) { return ShopUtils::Offered(controller.shopOffers()); });
    type.OfItem("ShowInfo", [](Controller& controller, const std::shared_ptr<IShopItem>& shopItem) {
        if (shopItem) controller.ShowInfo(shopItem, {});
    });
}

// In the language of the moment.
class SpecialOfferWithPictureModel : public ItemModelIChangeable {
public:
    void OnSwitchOn() override {
        ItemModelIChangeable::OnSwitchOn();
        WhileOn(DB::DBText::textChanged(), &SpecialOfferWithPictureModel::OnDataChanged);
        MarkAsChanged();
    }
};
KORVASTEL_TYPE(SpecialOfferWithPictureModel, "Korvastel.KX") {
    using Offer = ISpecialOfferWithPicture;
    type.OfItem<Offer>("specialOffer");
    type.OfItem("title", [](Offer& offer) { return DB::DBTextUtils::Localize(offer.title()); });
    type.OfItem("description", [](Offer& offer) { return DB::DBTextUtils::Localize(offer.description()); });
    type.OfItem("mainPicture", &Offer::mainPicture);
    type.OfItem("previewPicture", &Offer::previewPicture);
    type.OfItem("mainColor", &Offer::mainColor);
    type.OfItem("rewardId", [](Offer& offer) {
        auto* pack = Cast<ISpecialOfferShopItem>(&offer);
        return pack ? pack->rewardId() : std::string();
    });
    type.OfItem("ShowInfo", [](Offer& offer) {
        if (auto* offers = AppComponentRegistry::Get<SpecialOfferController>()) offers->ShowInfo(CastShared<IShopItem>(offer.object().Share()), {});
    });
}

} // namespace Korvastel::KX::Shop::SpecialOffer
