#pragma once
#include "engine/value/time.h"
#include "game/app/storage/storage_sections.h"
#include "game/economy/prices/shop_item.h"

namespace Korvastel::KX::Shop::SpecialOffer::Activation {

// Which offers were started and finished, and when. Whoever owns one saves it in a section of his own.
class SpecialOfferActivationController : public Object, public virtual Storage::IStorageObserver, public virtual Storage::IStorageWriter {
public:
    struct SpecialOfferData {
        std::string id; // of the shop item
        DateTime startedAt{0, DateTime::Kind::Utc};
        bool finished = false;
        DateTime finishedAt{0, DateTime::Kind::Utc};
        std::shared_ptr<IShopItem> shopItem; // none while the shop lacks it
    };
    const std::vector<SpecialOfferData>& storedOffers() const { return _storedOffers; } // as they were started
    std::vector<std::shared_ptr<IShopItem>> activeOffers() const;
    const SpecialOfferData* FindStoredOffer(const std::string& id) const;
    bool IsFinished(const IShopItem& shopItem) const;

    // False when it ran before and may not do so again.
    bool Start(const std::shared_ptr<IShopItem>& shopItem, bool canRestart);
    // False when it never began.
    bool Finish(const std::string& id);
    void RefreshShopItems(); // the shop makes new ones whenever its balance is read

    void Clear() override { _storedOffers.clear(); }
    void Reload(const HashPtr& data) override;
    void Write(const HashPtr& data) override;
private:
    std::vector<SpecialOfferData> _storedOffers;
};

} // namespace Korvastel::KX::Shop::SpecialOffer::Activation
