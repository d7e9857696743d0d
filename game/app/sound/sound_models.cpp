// What screens show of the sound switches.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/app/sound/music_controller.h"
#include "game/app/sound/sound_controller.h"

namespace Korvastel::KX::Sound {

using Forms::Binding::ItemModelIChangeable;

class ItemModelSoundController : public ItemModelIChangeable {};
class ItemModelMusicController : public ItemModelIChangeable {};
class ItemModelAudioMute : public ItemModelIChangeable {};

KORVASTEL_TYPE(ItemModelSoundController, "Korvastel.KX") {
    type.OfItem<SoundController>("controller");
    type.OfItem("mute", &SoundController::mute);
}
KORVASTEL_TYPE(ItemModelMusicController, "Korvastel.KX") {
    type.OfItem<MusicController>("controller");
    type.OfItem("mute", &MusicController::mute);
}
KORVASTEL_TYPE(ItemModelAudioMute, "Korvastel.KX") {
    type.OfItem<AudioMute>("audioMute");
    type.OfItem("isMute", &AudioMute::mute);
    type.OfItem("Mute", [](AudioMute& audio) { audio.SetMute(true); });
    type.OfItem("Unmute", [](AudioMute& audio) { audio.SetMute(false); });
    type.OfItem("SwithMute", [](AudioMute& audio) { audio.SetMute(!audio.mute()); }); // content spells it so
}

} // namespace Korvastel::KX::Sound
