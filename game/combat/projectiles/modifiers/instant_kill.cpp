#include "game/combat/hits/handlers/instant_kill.h"
#include "game/combat/hits/handlers/hit_modifier.h"

namespace Korvastel::KX::Battle {

class HitInstantKillModifierInfo : public HitModifierInfo {
public:
    float chance = 0;
    bool character = false, obstacle = false; // whom it may kill
    std::shared_ptr<IHitHandler> CreateHandler(IBattleActor*) override {
        auto handler = Make<HitHandlerInstantKill>();
        handler->chance = chance;
        handler->character = character;
        handler->obstacle = obstacle;
        return handler;
    }
};

KORVASTEL_TYPE(HitInstantKillModifierInfo, "Korvastel.KX") {
    type.Field("chance", &HitInstantKillModifierInfo::chance);
    type.Field("character", &HitInstantKillModifierInfo::character);
    type.Field("obstacle", &HitInstantKillModifierInfo::obstacle);
}

} // namespace Korvastel::KX::Battle
