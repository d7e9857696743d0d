#pragma once
#include "game/actors/actors/actor_hooks.h"
#include "game/actors/actors/damage_data.h"
#include "game/actors/components/level.h"
#include "game/app/sound/sfx_player.h"
#include "game/basics/hooks/room_hooks.h"
#include "game/basics/tools/behaviour_duration.h"

namespace Korvastel::KX::Battle {

// The sounds of a character.
class CharacterSfxComponent : public ActorComponent,
                              public virtual IDamageReceiver,
                              public virtual IDeathHandler,
                              public virtual IRoomFinishHandler,
                              public virtual IReviveHandler,
                              public virtual ILevelUpHandler {
public:
    void Initialize() { _sfxPlayer = actor()->sceneObject().GetBelow<Sound::SfxPlayer>(); }
    void HandleDamage(IncomingDamageData& damage) override {
        if (!damage.ignore()) Play("Hit");
    }
    void Attack() { // some throw six times a second; a row of shots is heard as a slow beat
        if (_quiet.isActive()) return;
        _quiet.Restart(0.5f);
        Play("Attack");
    }
    void Death() override { Play("Death"); }
    void LevelUp() { Play("LevelUp"); }
    void HandleLevelUp(int32_t) override { LevelUp(); }
    void Finish(BattleRoom&) override { Play("RoomComplete"); }
    void DropCollected() { Play("CollectDrop"); }
    void Revive() override { Play("Revive"); }
private:
    void Play(const char* trigger) {
        if (_sfxPlayer) _sfxPlayer->SetTrigger(trigger);
    }
    Ref<Sound::SfxPlayer> _sfxPlayer;
    BehaviourDuration _quiet;
};

} // namespace Korvastel::KX::Battle
