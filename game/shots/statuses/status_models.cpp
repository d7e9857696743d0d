#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/shots/statuses/status_manager.h"

// How screens read what a character is under.
namespace Korvastel::KX::Battle {

class ItemModelCharacterStatusManagerComponent : public Forms::Binding::ItemModelIChangeable {
public:
    CharacterStatusManagerComponent* component() const { return GetItem<CharacterStatusManagerComponent>(); }
    std::vector<std::shared_ptr<ICharacterStatus>> statuses() const {
        if (auto* manager = component()) return manager->statuses();
        return {};
    }
};

class ItemModelICharacterStatus : public Binding::ItemModel {
public:
    ICharacterStatus* status() const { return GetItem<ICharacterStatus>(); }
    StatusInfo* iconInfo() const { return status() ? status()->statusInfo() : nullptr; }
    bool positive() const { return status() && status()->positive(); }
    float duration() const { return status() ? status()->duration() : 0; }
    bool timeLimited() const { return duration() > 0; }
    float timeLeft() const { return status() ? status()->timeLeft() : 0; }
    float leftPercent() const { return timeLimited() ? timeLeft() / duration() : 0; }
    float elapsedPercent() const { return 1 - leftPercent(); }
};

KORVASTEL_TYPE(ItemModelCharacterStatusManagerComponent, "Korvastel.KX") {
    type.Property("component", &ItemModelCharacterStatusManagerComponent::component);
    type.Property("statuses", &ItemModelCharacterStatusManagerComponent::statuses);
}
KORVASTEL_TYPE(ItemModelICharacterStatus, "Korvastel.KX") {
    type.Property("status", &ItemModelICharacterStatus::status);
    type.Property("iconInfo", &ItemModelICharacterStatus::iconInfo);
    type.Property("positive", &ItemModelICharacterStatus::positive);
    type.Property("duration", &ItemModelICharacterStatus::duration);
    type.Property("timeLimited", &ItemModelICharacterStatus::timeLimited);
    type.Property("timeLeft", &ItemModelICharacterStatus::timeLeft);
    type.Property("leftPercent", &ItemModelICharacterStatus::leftPercent);
    type.Property("elapsedPercent", &ItemModelICharacterStatus::elapsedPercent);
}

} // namespace Korvastel::KX::Battle
