#pragma once
#include "framework/content/components/base_app_component.h"
#include "framework/ui/binding_forms/forms/gui_default_layer.h"
#include "game/app/sound/sfx_player.h"

namespace Korvastel {
class Button;
}

namespace Korvastel::KX::Sound {

// The sounds of the screens: gives every button of every form that is shown its click. It knows the layers that stand when it is
// switched on, so it comes after them.
class GUISound : public BaseAppComponent {
public:
    SfxScheme* scheme = nullptr;
    void PlaySfx(const std::string& trigger);
    void InitForm(SceneObject& formRoot);
    void SubscribeClick(Button& button);
    void OnSwitchOn() override;
    void OnSwitchOff() override;
private:
    struct LayerHandler : Object {
        LayerHandler(Forms::GUIDefaultLayer& l, GUISound& c) : layer(&l), controller(c) {}
        void InitForm(Forms::IGUIFormInfo* formInfo);
        Ref<Forms::GUIDefaultLayer> layer;
        GUISound& controller; // it owns this
    };
    std::vector<std::shared_ptr<LayerHandler>> _layerHandlers;
    Ref<SfxPlayer> _sfxPlayer;
};

// The sound of the button on its object.
class SfxButtonClick : public Component {
public:
    std::string trigger;
    void Play();
    void OnSwitchOn() override;
    void OnSwitchOff() override;
};

} // namespace Korvastel::KX::Sound
