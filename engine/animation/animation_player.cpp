#include "engine/animation/animation_player.h"

namespace Korvastel {

AnimationPlayer::State& AnimationPlayer::StateOf(AnimationClip& wanted) {
    for (auto& state : _states)
        if (state.clip == &wanted) return state;
    return _states.emplace_back(State{&wanted});
}
AnimationPlayer::State* AnimationPlayer::FindState(std::string_view clipName) {
    if (clip && clip->name() == clipName) return &StateOf(*clip);
    for (auto& known : clips)
        if (known && known->name() == clipName) return &StateOf(*known);
    return nullptr;
}

bool AnimationPlayer::Play() { return Play(clip ? &StateOf(*clip) : nullptr); }
bool AnimationPlayer::Play(std::string_view clipName) { return Play(FindState(clipName)); }
bool AnimationPlayer::Play(State* state) {
    if (!state) return false;
    if (_playing != state) Stop();
    _playing = state;
    return true;
}
void AnimationPlayer::Stop() {
    if (_playing) _playing->time = 0;
    _playing = nullptr;
}
void AnimationPlayer::Sample() {
    if (_playing) _rig.Pose(sceneObject(), _playing->clip, _playing->clip->Shown(_playing->time));
}

void AnimationPlayer::Update(float seconds) {
    if (!_playing) return;
    State& state = *_playing;
    double from = state.time, to = state.clip->After(from, seconds * state.speed);
    state.time = state.clip->Shown(to);
    Sample();
    bool ended = !state.clip->loop && (state.speed > 0 ? to >= state.length() : state.speed < 0 && to <= 0);
    if (ended) Stop();
    state.clip->CallEvents(sceneObject(), from, to);
}

void AnimationPlayer::OnSwitchOn() {
    Animated::OnSwitchOn();
    if (playOnEnable) Play();
}
void AnimationPlayer::OnSwitchOff() {
    Animated::OnSwitchOff();
    Stop();
}

KORVASTEL_TYPE(AnimationPlayer, "Korvastel.Engine") {
    type.Field("clip", &AnimationPlayer::clip);
    type.Field("clips", &AnimationPlayer::clips);
    type.Field("playOnEnable", &AnimationPlayer::playOnEnable);
    type.Property("isPlaying", &AnimationPlayer::isPlaying);
    type.Overload<bool()>("Play", &AnimationPlayer::Play);
    type.Overload<bool(std::string_view)>("Play", &AnimationPlayer::Play);
    type.Method("Stop", &AnimationPlayer::Stop);
}

} // namespace Korvastel
