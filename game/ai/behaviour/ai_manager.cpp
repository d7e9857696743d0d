#include "game/actors/actors/character_manager.h"
#include "game/ai/behaviour/behaviour_machine.h"
#include "game/basics/hooks/room_hooks.h"
#include "game/basics/tools/dispatch.h"

namespace Korvastel::KX::Battle::AI {

// Starts all characters when the room has started, after everything else, and stops them when it is finished.
class BattleAIManager : public BaseAppComponent,
                        public virtual IRoomStartHandler,
                        public virtual IRoomFinishHandler,
                        public virtual IPriority {
public:
    int32_t priority() const override { return 10000; }
    void RoomStart(BattleRoom&) override { ForEachMachine(&BehaviourMachine::Start); }
    void Finish(BattleRoom&) override { ForEachMachine(&BehaviourMachine::Stop); }
private:
    static void ForEachMachine(void (BehaviourMachine::*method)()) {
        auto* manager = AppComponentRegistry::Get<CharacterManager>();
        if (!manager) return;
        WalkLive(manager->characters(), "BattleAIManager", [method](BattleCharacterController& character) {
            if (auto* machine = character.componentStorage().Get<BehaviourMachine>()) (machine->*method)();
        });
    }
};

KORVASTEL_TYPE(BattleAIManager, "Korvastel.KX") {}

} // namespace Korvastel::KX::Battle::AI
