#pragma once
#include "engine/object/object.h"
#include "framework/core/random/seeded_random.h"
#include <optional>

namespace Korvastel::KX {

// Gives the seeds for a battle's random draws, one after another.
class IRandomSource : public virtual Interface {
public:
    virtual int32_t GetNextSeed() = 0; // 0 to 2147483646
};

// The same seed gives the same series. Without one every answer is 0.
class DefaultRandomSource : public Object, public virtual IRandomSource {
public:
    DefaultRandomSource() = default;
    explicit DefaultRandomSource(int32_t seed) : _random(seed) {}
    void SetSeed(int32_t seed) { _random.emplace(seed); }
    int32_t GetNextSeed() override { return _random ? _random->Next() : 0; }
private:
    std::optional<SeededRandom> _random;
};

} // namespace Korvastel::KX
