#pragma once

namespace Korvastel {
class AudioClip;
}

namespace Korvastel::KX::Sound {

// When a blast strikes ten enemies, or ten coins come at once, their equal sounds would only be one that is far too loud.
namespace EqualSounds {
// Whether the sound didn't begin just now. One that has several clips counts by its first.
bool MayBegin(const AudioClip* clip);
} // namespace EqualSounds

} // namespace Korvastel::KX::Sound
