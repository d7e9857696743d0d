#include "game/app/sound/gui_sound.h"
#include "engine/ui/selectable.h"
#include "framework/ui/binding_forms/forms/gui_form_manager.h"

namespace Korvastel::KX::Sound {

void GUISound::OnSwitchOn() {
    BaseAppComponent::OnSwitchOn();
    _sfxPlayer = &sceneObject().GetOrAdd<SfxPlayer>();
    _sfxPlayer->setScheme(scheme);
    sceneObject().GetOrAdd<SfxPlayerMute>();
    for (auto* known : Forms::GUIFormManager::layers())
        if (auto* layer = Cast<Forms::GUIDefaultLayer>(known)) {
            auto& handler = _layerHandlers.emplace_back(Make<LayerHandler>(*layer, *this));
            layer->afterFormShow.Add({handler.get(), &LayerHandler::InitForm});
        }
}
void GUISound::OnSwitchOff() {
    BaseAppComponent::OnSwitchOff();
    _layerHandlers.clear(); // which ends their subscriptions
}
void GUISound::PlaySfx(const std::string& trigger) {
    if (_sfxPlayer) _sfxPlayer->SetTrigger(trigger);
}

void GUISound::LayerHandler::InitForm(Forms::IGUIFormInfo* formInfo) {
    if (auto* form = Forms::GUIFormManagerUtils::FindFormInstance(*formInfo, layer.get())) controller.InitForm(form->sceneObject());
}
void GUISound::InitForm(SceneObject& formRoot) {
    for (auto* button : formRoot.AllBelow<Button>(Search::All)) SubscribeClick(*button);
}
void GUISound::SubscribeClick(Button& button) {
    auto& click = button.sceneObject().GetOrAdd<SfxButtonClick>();
    if (click.trigger.empty()) click.trigger = "Click";
}

// Not as a pointer handler: a button that closes its own form switches those off before they are called.
void SfxButtonClick::OnSwitchOn() {
    if (auto* button = sceneObject().Get<Button>()) button->clicked.Add({this, &SfxButtonClick::Play});
}
void SfxButtonClick::OnSwitchOff() {
    if (auto* button = sceneObject().Get<Button>()) button->clicked.Remove({this, &SfxButtonClick::Play});
}
void SfxButtonClick::Play() {
    if (auto* sound = AppComponentRegistry::Get<GUISound>()) sound->PlaySfx(trigger);
}

KORVASTEL_TYPE(GUISound, "Korvastel.KX") {
    type.Field("_scheme", &GUISound::scheme).NotNull();
    type.Method("PlaySfx", &GUISound::PlaySfx);
}
KORVASTEL_TYPE(SfxButtonClick, "Korvastel.KX") {
    type.Field("trigger", &SfxButtonClick::trigger);
    type.Method("Play", &SfxButtonClick::Play);
}

} // namespace Korvastel::KX::Sound
