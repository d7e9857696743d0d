#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/actors/components/health.h"

// How the screens of a battle read its parts.
namespace Korvastel::KX::Battle {

class ItemModelHealthComponent : public Forms::Binding::ItemModelIChangeable {
public:
    HealthRuntimeComponent* healthComponent() const { return GetItem<HealthRuntimeComponent>(); }
    int32_t maxHealth() const { return healthComponent() ? healthComponent()->maxHealth() : 0; }
    int32_t currentHealth() const { return healthComponent() ? healthComponent()->currentHealth : 0; }
    float fillAmount() const { return healthComponent() ? healthComponent()->currentHealthPercent() : 0; }
    bool isHurt() const { return currentHealth() < maxHealth(); }
};

KORVASTEL_TYPE(ItemModelHealthComponent, "Korvastel.KX") {
    type.Property("healthComponent", &ItemModelHealthComponent::healthComponent);
    type.Property("maxHealth", &ItemModelHealthComponent::maxHealth);
    type.Property("currentHealth", &ItemModelHealthComponent::currentHealth);
    type.Property("fillAmount", &ItemModelHealthComponent::fillAmount);
    type.Property("isHurt", &ItemModelHealthComponent::isHurt);
}

} // namespace Korvastel::KX::Battle
