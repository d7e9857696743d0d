#pragma once
#include "game/characters/setup/character_setup.h"
#include "game/characters/stats/stat.h"

// What a character's stats come from. Sources that read stats are applied after those that they read.
namespace Korvastel::KX::Stats {

// What his kind has by nature.
class CharacterStatSource : public Object, public virtual IStatSource {
public:
    explicit CharacterStatSource(Characters::CompleteCharacter& character) : _character(character) {}
    void Apply(IAdvancedStatContainer& statContainer) override;
private:
    Characters::CompleteCharacter& _character;
};

// What he is better at with weapons of the type that he holds.
class WeaponStatSource : public Object, public virtual IStatSource {
public:
    explicit WeaponStatSource(Characters::CompleteCharacter& character) : _character(character) {}
    void Apply(IAdvancedStatContainer& statContainer) override;
private:
    Characters::CompleteCharacter& _character;
};

class DamagePerSecondStatSource : public Object, public virtual IStatSource {
public:
    void Apply(IAdvancedStatContainer& statContainer) override;
};

} // namespace Korvastel::KX::Stats
