#include "game/app/sound/equal_sounds.h"
#include "engine/app/process_state.h"
#include "engine/time/clock.h"
#include <map>

namespace Korvastel::KX::Sound {

static std::map<const AudioClip*, double> begun;
static const ProcessReset resetBegun([] { begun.clear(); });

bool EqualSounds::MayBegin(const AudioClip* clip) {
    constexpr double pause = 0.07; // seconds
    auto [last, isNew] = begun.try_emplace(clip, Time::unscaledNow());
    if (isNew) return true;
    if (Time::unscaledNow() < last->second + pause) return false;
    last->second = Time::unscaledNow();
    return true;
}

} // namespace Korvastel::KX::Sound
