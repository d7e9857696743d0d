// What screens show of the sound switches.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/sound/music_controller.h"
#include "game/app/sound/sound_controller.h"

namespace Korvastel::KX::Sound {

using Forms::Binding::ItemModelIChangeable;

template<class Controller> class ItemModelMutable : public ItemModelIChangeable {
public:
    Controller* controller() const { return GetItem<Controller>(); }
    AudioMute* mute() const { return controller() ? &controller()->mute() : nullptr; }
};
class ItemModelSoundController : public ItemModelMutable<SoundController> {};
class ItemModelMusicController : public ItemModelMutable<MusicController> {};

class ItemModelAudioMute : public ItemModelIChangeable {
public:
    AudioMute* audioMute() const { return GetItem<AudioMute>(); }
    bool isMute() const { return audioMute() && audioMute()->mute(); }
    void Mute() { SetMute(true); }
    void Unmute() { SetMute(false); }
    void SwithMute() { SetMute(!isMute()); }
private:
    void SetMute(bool mute) {
        if (audioMute()) audioMute()->SetMute(mute);
    }
};

KORVASTEL_TYPE(ItemModelSoundController, "Korvastel.KX") {
    type.Property("controller", &ItemModelSoundController::controller);
    type.Property("mute", &ItemModelSoundController::mute);
}
KORVASTEL_TYPE(ItemModelMusicController, "Korvastel.KX") {
    type.Property("controller", &ItemModelMusicController::controller);
    type.Property("mute", &ItemModelMusicController::mute);
}
KORVASTEL_TYPE(ItemModelAudioMute, "Korvastel.KX") {
    type.Property("audioMute", &ItemModelAudioMute::audioMute);
    type.Property("isMute", &ItemModelAudioMute::isMute);
    type.Method("Mute", &ItemModelAudioMute::Mute);
    type.Method("Unmute", &ItemModelAudioMute::Unmute);
    type.Method("SwithMute", &ItemModelAudioMute::SwithMute); // content spells it so
}

} // namespace Korvastel::KX::Sound
