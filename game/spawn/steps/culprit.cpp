#include "engine/physics/collider.h"
#include "framework/content/components/base_app_component.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/health.h"
#include "game/actors/actors/passport.h"
#include "game/actors/attachments/battle_attachments.h"
#include "game/basics/hooks/battle_pooling_manager.h"
#include "game/battle/result/damage_counters.h"
#include "game/battle/session/battle_session.h"
#include "game/battle/spawn/spawn_request.h"
#include "game/run/traps/trap.h"

namespace Korvastel::KX::Battle {

using Result::BattleCulpritComponent;

// Shows what the player fell to: with a ring around it, if it is still there, and in the result of the battle.
class PlayerCulpritInitializer : public BaseAppComponent, public virtual IBattleInitializer, public virtual IBattleCharacterInitializer {
public:
    Ref<SceneObject> ringTemplate; // one unit wide
    void InitializeBattle(BattleSession& session) override;
    void Init(CharacterSpawnProcess& process) override;
    void PointOut(const IncomingDamageData& blow);
private:
    void ShowRing(IBattleActor& actor);
    std::shared_ptr<BattleCulpritComponent> _culprit;
};

namespace {

// Health calls Death inside the last blow, so this part hears of it before.
class LastBlowComponent final : public ActorComponent,
                                public virtual IDamageReceiver,
                                public virtual IDeathHandler,
                                public virtual IDestroyable {
public:
    static constexpr int32_t Priority = HealthRuntimeComponent::Priority - 1;
    Ref<PlayerCulpritInitializer> owner;
    void HandleDamage(IncomingDamageData& damage) override {
        if (damage.ignore()) return;
        _blow = damage;
        if (_blow.owner.last() == actor()) _blow.owner = nullptr; // its own light, thrown back by a mirror
    }
    void Death() override {
        if (auto blow = std::exchange(_blow, {}); owner && blow.attackType) owner->PointOut(blow);
    }
    void OnDestroy() override { _blow = {}; } // it may be its own shot, which would keep the character in memory
private:
    IncomingDamageData _blow;
};

} // namespace

void PlayerCulpritInitializer::InitializeBattle(BattleSession& session) {
    _culprit = Make<BattleCulpritComponent>();
    session.result->AddComponent(_culprit, 0);
}
void PlayerCulpritInitializer::Init(CharacterSpawnProcess& process) {
    if (!process.isPlayer()) return;
    ActorUtils::AddRuntimeComponent<LastBlowComponent>(*process.characterController, LastBlowComponent::Priority).owner = this;
}

void PlayerCulpritInitializer::PointOut(const IncomingDamageData& blow) {
    auto* actor = blow.owner.last(); // readable even when it is gone
    auto* passport = actor ? actor->componentStorage().Get<CharacterPassportComponent>() : nullptr;
    auto* trap = Cast<TrapBaseDamageComponent>(actor);
    _culprit->damageType = blow.damageType;
    _culprit->character = passport ? Make<Characters::CompleteCharacter>(passport->characterInfo) : nullptr;
    _culprit->item = blow.damageType;
    if (passport) _culprit->item = passport->characterInfo;
    if (trap) _culprit->item = trap->trapInfo;
    _culprit->MarkAsChanged();
    if (ActorUtils::IsAliveActor(blow.owner)) ShowRing(*blow.owner);
}

void PlayerCulpritInitializer::ShowRing(IBattleActor& actor) {
    auto* pools = AppComponentRegistry::Get<BattlePoolingManager>();
    auto* attachments = AppComponentRegistry::Get<BattleAttachments>();
    auto* body = actor.sceneObject().GetBelow<Collider>();
    if (!pools || !attachments || !ringTemplate || !body) return;
    auto& ring = pools->SpawnTemplate(*ringTemplate, nullptr);
    Vector3 size = body->bounds().size();
    float width = std::max(size.x, size.y);
    ring.transform().setLocalScale({width, width, 1});
    BattleAttachmentsUtils::Attach(*attachments, actor, ring.transform());
}

KORVASTEL_TYPE(PlayerCulpritInitializer, "Korvastel.KX") { type.Field("ringTemplate", &PlayerCulpritInitializer::ringTemplate).NotNull(); }

} // namespace Korvastel::KX::Battle
