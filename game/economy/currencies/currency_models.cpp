// What screens show of the player's currencies.
#include "engine/math/rounding.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/economy/currencies/currency_components.h"

namespace Korvastel::KX::Economy {

class ItemModelICurrencyComponent : public Forms::Binding::ItemModelIChangeable {
public:
    ICurrencyComponent* currency() const { return GetItem<ICurrencyComponent>(); }
    int32_t minValue() const { return currency() ? currency()->minValue() : 0; }
    int32_t currentValue() const { return currency() ? currency()->currentValue() : 0; }
    int32_t maxValue() const { return currency() ? currency()->maxValue() : 0; }
    float fillAmount() const {
        float range = static_cast<float>(maxValue()) - static_cast<float>(minValue());
        return range == 0 ? 0 : Clamp01((static_cast<float>(currentValue()) - static_cast<float>(minValue())) / range);
    }
    bool isFull() const { return currentValue() >= maxValue(); }
};

class ItemModelIReplenishableCurrencyComponent : public ItemModelICurrencyComponent {
public:
    IReplenishableCurrencyComponent* replenishableCurrency() const { return GetItem<IReplenishableCurrencyComponent>(); }
    // By the device's clock. Negative when nothing is on its way.
    float timeBeforeNextTick() const {
        return replenishableCurrency() ? static_cast<float>((replenishableCurrency()->nextTickAt() - DateTime::UtcNow()).totalSeconds())
                                       : 0;
    }
};

KORVASTEL_TYPE(ItemModelICurrencyComponent, "Korvastel.KX") {
    type.Property("currency", &ItemModelICurrencyComponent::currency);
    type.Property("minValue", &ItemModelICurrencyComponent::minValue);
    type.Property("currentValue", &ItemModelICurrencyComponent::currentValue);
    type.Property("maxValue", &ItemModelICurrencyComponent::maxValue);
    type.Property("fillAmount", &ItemModelICurrencyComponent::fillAmount);
    type.Property("isFull", &ItemModelICurrencyComponent::isFull);
}
KORVASTEL_TYPE(ItemModelIReplenishableCurrencyComponent, "Korvastel.KX") {
    type.Property("replenishableCurrency", &ItemModelIReplenishableCurrencyComponent::replenishableCurrency);
    type.Property("timeBeforeNextTick", &ItemModelIReplenishableCurrencyComponent::timeBeforeNextTick);
}

} // namespace Korvastel::KX::Economy
