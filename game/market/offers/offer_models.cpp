// What the screens of offers show.
#include "framework/content/localisation/db_text.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/market/offers/special_offers.h"

namespace Korvastel::KX::Shop::SpecialOffer {

using Forms::Binding::ItemModelIChangeable;

static ShopItems Offered(ShopItems items) {
    std::erase_if(items, [](auto& item) { return !IsOffered(*item); });
    return items;
}

class ItemModelSpecialOfferController : public ItemModelIChangeable {
public:
    SpecialOfferController* controller() const { return GetItem<SpecialOfferController>(); }
    ShopItems menuOffers() const { return controller() ? Offered(controller()->menuOffers()) : ShopItems(); }
    ShopItems shopOffers() const { return controller() ? Offered(controller()->shopOffers()) : ShopItems(); }
    void ShowInfo(const std::shared_ptr<IShopItem>& shopItem) {
        if (controller() && shopItem) controller()->ShowInfo(shopItem, {});
    }
};
KORVASTEL_TYPE(ItemModelSpecialOfferController, "Korvastel.KX") {
    type.Property("controller", &ItemModelSpecialOfferController::controller);
    type.Property("menuOffers", &ItemModelSpecialOfferController::menuOffers);
    type.Property("shopOffers", &ItemModelSpecialOfferController::shopOffers);
    type.Method("ShowInfo", &ItemModelSpecialOfferController::ShowInfo);
}

// In the language of the moment.
class SpecialOfferWithPictureModel : public ItemModelIChangeable {
public:
    ISpecialOfferWithPicture* specialOffer() const { return GetItem<ISpecialOfferWithPicture>(); }
    std::string title() const { return specialOffer() ? DB::DBTextUtils::Localize(specialOffer()->title()) : std::string(); }
    std::string description() const { return specialOffer() ? DB::DBTextUtils::Localize(specialOffer()->description()) : std::string(); }
    std::shared_ptr<Pictures::IPictureSource> mainPicture() const { return specialOffer() ? specialOffer()->mainPicture() : nullptr; }
    std::shared_ptr<Pictures::IPictureSource> previewPicture() const { return specialOffer() ? specialOffer()->previewPicture() : nullptr; }
    Color mainColor() const { return specialOffer() ? specialOffer()->mainColor() : Color(0, 0, 0, 0); }
    std::string rewardId() const {
        auto* offer = Cast<ISpecialOfferShopItem>(specialOffer());
        return offer ? offer->rewardId() : std::string();
    }
    void ShowInfo() {
        auto* offers = AppComponentRegistry::Get<SpecialOfferController>();
        if (offers && specialOffer()) offers->ShowInfo(CastShared<IShopItem>(specialOffer()->object().Share()), {});
    }
    void OnSwitchOn() override {
        ItemModelIChangeable::OnSwitchOn();
        DB::DBText::textChanged().Add({this, &SpecialOfferWithPictureModel::OnDataChanged});
        MarkAsChanged();
    }
    void OnSwitchOff() override {
        ItemModelIChangeable::OnSwitchOff();
        DB::DBText::textChanged().Remove({this, &SpecialOfferWithPictureModel::OnDataChanged});
    }
};
KORVASTEL_TYPE(SpecialOfferWithPictureModel, "Korvastel.KX") {
    type.Property("specialOffer", &SpecialOfferWithPictureModel::specialOffer);
    type.Property("title", &SpecialOfferWithPictureModel::title);
    type.Property("description", &SpecialOfferWithPictureModel::description);
    type.Property("mainPicture", &SpecialOfferWithPictureModel::mainPicture);
    type.Property("previewPicture", &SpecialOfferWithPictureModel::previewPicture);
    type.Property("mainColor", &SpecialOfferWithPictureModel::mainColor);
    type.Property("rewardId", &SpecialOfferWithPictureModel::rewardId);
    type.Method("ShowInfo", &SpecialOfferWithPictureModel::ShowInfo);
}

} // namespace Korvastel::KX::Shop::SpecialOffer
