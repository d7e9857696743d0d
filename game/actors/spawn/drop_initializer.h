#pragma once
#include "game/actors/spawn/spawn_request.h"
#include "game/run/drops/drop_item.h"

namespace Korvastel::KX::Battle {

// In the request of one character: what falls when it dies.
class CharacterDropInitializer : public Object, public virtual IBattleCharacterInitializer {
public:
    std::vector<DropItemParams> dropItems;
    void Init(CharacterSpawnProcess& process) override;
};

} // namespace Korvastel::KX::Battle
