#include "framework/content/delegates/property_delegate.h"
#include "framework/ui/binding_forms/binding/data_receiver.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/gui/following.h"
#include "game/battle/result/damage_counters.h"
#include "game/economy/ads/ads_bridge.h"
#include "game/economy/prices/claim_options.h"

// How the result screen reads a battle's result.
namespace Korvastel::KX::Battle::Result {

using Forms::Binding::ItemModelIChangeable;
using Forms::Binding::ItemModelSubscriber;
using ClaimOption = std::shared_ptr<BattleResultClaimOption>;

template<class T> static int32_t TotalOf(const std::vector<std::shared_ptr<T>>& damages) {
    int32_t total = 0;
    for (auto& damage : damages) total += damage->totalDamage;
    return total;
}

class ItemModelBattleSessionResult : public ItemModelIChangeable {
public:
    BattleSessionResult* result() const { return GetItem<BattleSessionResult>(); }
    bool isGiveUp() const { return result() && result()->isGiveUp; }
    bool isVictory() const { return result() && !result()->isPlayerDead && !result()->isGiveUp; }
    Components::ComponentStorage* componentStorage() const { return result() ? &result()->componentStorage : nullptr; }
    template<class T> T* GetResultComponent() const { return result() ? result()->componentStorage.Get<T>() : nullptr; }
    float sessionLength() const {
        auto* time = GetResultComponent<BattleTimeComponent>();
        return time ? time->length() : 0;
    }
    int32_t completedRoomCount() const {
        auto* rooms = GetResultComponent<BattleRoomCounterComponent>();
        return rooms ? rooms->completedRooms : 0;
    }
    int32_t enemyCount() const {
        auto* enemies = GetResultComponent<BattleEnemyCounterComponent>();
        return enemies ? enemies->enemyCount : 0;
    }
    int32_t bossCount() const {
        auto* enemies = GetResultComponent<BattleEnemyCounterComponent>();
        return enemies ? enemies->bossCount : 0;
    }
    std::vector<std::shared_ptr<CollectedCurrencyResult>> collectedCurrencies() const {
        auto* currencies = GetResultComponent<BattleCollectedCurrencyComponent>();
        return currencies ? currencies->collectedCurrencies : std::vector<std::shared_ptr<CollectedCurrencyResult>>();
    }
    std::vector<std::shared_ptr<ReceivedDamageResult>> receivedDamages() const {
        auto* damages = GetResultComponent<BattleReceivedDamageComponent>();
        return damages ? damages->receivedDamages : std::vector<std::shared_ptr<ReceivedDamageResult>>();
    }
    int32_t totalReceivedDamage() const { return TotalOf(receivedDamages()); }
    BattleDoneDamageComponent* doneDamageComponent() const { return GetResultComponent<BattleDoneDamageComponent>(); }
};

class ItemModelReceivedDamageResult : public ItemModelIChangeable {
public:
    ReceivedDamageResult* damageResult() const { return GetItem<ReceivedDamageResult>(); }
    DamageTypeInfo* damageType() const { return damageResult() ? damageResult()->damageType : nullptr; }
    int32_t damageValue() const { return damageResult() ? damageResult()->totalDamage : 0; }
};

// What the player's own blows and those of his pets have done.
class ItemModelBattleDoneDamageComponent : public ItemModelIChangeable {
public:
    BattleDoneDamageComponent* component() const { return GetItem<BattleDoneDamageComponent>(); }
    std::vector<std::shared_ptr<DoneDamageResult>> doneDamages() const {
        return component() ? component()->doneDamages : std::vector<std::shared_ptr<DoneDamageResult>>();
    }
    int32_t totalDoneDamage() const { return TotalOf(doneDamages()); }
    float petDoneDamagePercent() const {
        for (auto& damage : doneDamages())
            if (damage->characterCategory == CharacterCategory::Pet) return damage->percent;
        return 0;
    }
    float playerDoneDamagePercent() const { return 1 - petDoneDamagePercent(); }
    bool hasPetDamage() const { return petDoneDamagePercent() > 0; }
};

class ItemModelCollectedCurrencyResult : public ItemModelIChangeable {
public:
    CollectedCurrencyResult* currencyResult() const { return GetItem<CollectedCurrencyResult>(); }
    Economy::CurrencyInfo* currencyInfo() const { return currencyResult() ? currencyResult()->currencyInfo : nullptr; }
    int32_t amount() const { return currencyResult() ? currencyResult()->amount : 0; }
    int32_t appliedAmount() const { return currencyResult() ? currencyResult()->appliedAmount : 0; }
    bool appliedAll() const { return amount() == appliedAmount(); }
};

// Picks the entry of one currency out of a result.
class DataTranslatorCollectedCurrency : public Korvastel::Binding::DataTranslator {
public:
    Delegates::PropertyDelegate currencyProperty, resultProperty;
    std::shared_ptr<CollectedCurrencyResult> currency() const { return _currency; }
    static std::shared_ptr<CollectedCurrencyResult> GetCollectedCurrency(BattleSessionResult* result,
                                                                         const Economy::CurrencyInfo* currency) {
        auto* collected = result ? result->componentStorage.Get<BattleCollectedCurrencyComponent>() : nullptr;
        if (!collected) return nullptr;
        auto found = std::ranges::find_if(collected->collectedCurrencies, [&](auto& entry) { return entry->currencyInfo == currency; });
        return found == collected->collectedCurrencies.end() ? nullptr : *found;
    }
protected:
    bool Init() override {
        return currencyProperty.Initialize<Economy::CurrencyInfo*>() && resultProperty.Initialize<BattleSessionResult*>();
    }
    void GetDataSources(Korvastel::Binding::DataSourceList& sources) override {
        sources.Add(currencyProperty.target.get());
        sources.Add(resultProperty.target.get());
    }
    bool PrepareData() override {
        return Replace(_currency, GetCollectedCurrency(resultProperty.GetValue<BattleSessionResult*>(),
                                                       currencyProperty.GetValue<Economy::CurrencyInfo*>()));
    }
private:
    std::shared_ptr<CollectedCurrencyResult> _currency;
};

class BattleResultClaimOptionModel : public Korvastel::Binding::ItemModel {
public:
    BattleResultClaimOption* claimOption() const { return GetItem<BattleResultClaimOption>(); }
    std::shared_ptr<Economy::IPrice> price() const { return claimOption() ? claimOption()->price : nullptr; }
    std::shared_ptr<Economy::CurrencyPrice> currencyPrice() const { return CastShared<Economy::CurrencyPrice>(price()); } // none for others
    bool hasCurrencyPrice() const { return currencyPrice() != nullptr; }
    float percent() const { return claimOption() ? claimOption()->percent : 0; }
    std::string percentFormatted() const { return Format("{0}%", FloorToInt(percent() * 100)); }
};

// Its buttons call Apply with one of the options.
class BattleResultTransferModel : public GUI::Following<ItemModelSubscriber, Ads::IAdsBridge>, public virtual Subscriptions::ISubscriber<BattleResultTransfer> {
public:
    Event<> claimed;
    BattleResultTransfer* transfer() const { return GetItem<BattleResultTransfer>(); }
    BattleSessionResult* result() const { return transfer() ? transfer()->result.get() : nullptr; }
    std::vector<ClaimOption> claimOptions() const { return transfer() ? transfer()->claimOptions : std::vector<ClaimOption>(); }
    ClaimOption freeClaimOption() const { return Economy::ClaimOptions::FindFree(claimOptions()); }
    ClaimOption bonusClaimOption() const { return Economy::ClaimOptions::FindBonus(claimOptions()); }
    bool hasBonusClaimOption() const { return bonusClaimOption() != nullptr; }
    void Apply(ClaimOption claimOption) {
        if (transfer() && claimOption) transfer()->Claim(claimOption);
    }
    bool IsFreeClaim(ClaimOption claimOption) const { return claimOption && Cast<Economy::FreePrice>(claimOption->price.get()); }

    using ItemModelSubscriber::Subscribe;
    using ItemModelSubscriber::Unsubscribe;
    void Subscribe(BattleResultTransfer* source) override { source->claimed.Add({this, &BattleResultTransferModel::OnClaimed}); }
    void Unsubscribe(BattleResultTransfer* source) override { source->claimed.Remove({this, &BattleResultTransferModel::OnClaimed}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelSubscriber::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<BattleResultTransfer>>(*this));
    }
private:
    void OnClaimed() { claimed(); }
};

KORVASTEL_TYPE(ItemModelBattleSessionResult, "Korvastel.KX") {
    type.Property("result", &ItemModelBattleSessionResult::result);
    type.Property("isGiveUp", &ItemModelBattleSessionResult::isGiveUp);
    type.Property("isVictory", &ItemModelBattleSessionResult::isVictory);
    type.Property("componentStorage", &ItemModelBattleSessionResult::componentStorage);
    type.Property("sessionLength", &ItemModelBattleSessionResult::sessionLength);
    type.Property("completedRoomCount", &ItemModelBattleSessionResult::completedRoomCount);
    type.Property("enemyCount", &ItemModelBattleSessionResult::enemyCount);
    type.Property("bossCount", &ItemModelBattleSessionResult::bossCount);
    type.Property("collectedCurrencies", &ItemModelBattleSessionResult::collectedCurrencies);
    type.Property("receivedDamages", &ItemModelBattleSessionResult::receivedDamages);
    type.Property("totalReceivedDamage", &ItemModelBattleSessionResult::totalReceivedDamage);
    type.Property("doneDamageComponent", &ItemModelBattleSessionResult::doneDamageComponent);
}
KORVASTEL_TYPE(ItemModelReceivedDamageResult, "Korvastel.KX") {
    type.Property("damageResult", &ItemModelReceivedDamageResult::damageResult);
    type.Property("damageType", &ItemModelReceivedDamageResult::damageType);
    type.Property("damageValue", &ItemModelReceivedDamageResult::damageValue);
}
KORVASTEL_TYPE(ItemModelBattleDoneDamageComponent, "Korvastel.KX") {
    type.Property("component", &ItemModelBattleDoneDamageComponent::component);
    type.Property("doneDamages", &ItemModelBattleDoneDamageComponent::doneDamages);
    type.Property("totalDoneDamage", &ItemModelBattleDoneDamageComponent::totalDoneDamage);
    type.Property("petDoneDamagePercent", &ItemModelBattleDoneDamageComponent::petDoneDamagePercent);
    type.Property("playerDoneDamagePercent", &ItemModelBattleDoneDamageComponent::playerDoneDamagePercent);
    type.Property("hasPetDamage", &ItemModelBattleDoneDamageComponent::hasPetDamage);
}
KORVASTEL_TYPE(ItemModelCollectedCurrencyResult, "Korvastel.KX") {
    type.Property("currencyResult", &ItemModelCollectedCurrencyResult::currencyResult);
    type.Property("currencyInfo", &ItemModelCollectedCurrencyResult::currencyInfo);
    type.Property("amount", &ItemModelCollectedCurrencyResult::amount);
    type.Property("appliedAmount", &ItemModelCollectedCurrencyResult::appliedAmount);
    type.Property("appliedAll", &ItemModelCollectedCurrencyResult::appliedAll);
}
KORVASTEL_TYPE(DataTranslatorCollectedCurrency, "Korvastel.KX") {
    type.Field("_currencyProperty", &DataTranslatorCollectedCurrency::currencyProperty).NotNull();
    type.Field("_resultProperty", &DataTranslatorCollectedCurrency::resultProperty).NotNull();
    type.Property("currency", &DataTranslatorCollectedCurrency::currency);
}
KORVASTEL_TYPE(BattleResultClaimOptionModel, "Korvastel.KX") {
    type.Property("claimOption", &BattleResultClaimOptionModel::claimOption);
    type.Property("price", &BattleResultClaimOptionModel::price);
    type.Property("currencyPrice", &BattleResultClaimOptionModel::currencyPrice);
    type.Property("hasCurrencyPrice", &BattleResultClaimOptionModel::hasCurrencyPrice);
    type.Property("percent", &BattleResultClaimOptionModel::percent);
    type.Property("percentFormatted", &BattleResultClaimOptionModel::percentFormatted);
}
KORVASTEL_TYPE(BattleResultTransferModel, "Korvastel.KX") {
    type.Property("transfer", &BattleResultTransferModel::transfer);
    type.Property("result", &BattleResultTransferModel::result);
    type.Property("claimOptions", &BattleResultTransferModel::claimOptions);
    type.Property("freeClaimOption", &BattleResultTransferModel::freeClaimOption);
    type.Property("bonusClaimOption", &BattleResultTransferModel::bonusClaimOption);
    type.Property("hasBonusClaimOption", &BattleResultTransferModel::hasBonusClaimOption);
    type.Method("Apply", &BattleResultTransferModel::Apply);
    type.Method("IsFreeClaim", &BattleResultTransferModel::IsFreeClaim);
    type.Event("claimed", &BattleResultTransferModel::claimed);
}

} // namespace Korvastel::KX::Battle::Result
