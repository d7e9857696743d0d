#include "game/shots/projectiles/hit_manager.h"
#include "framework/content/factory/json_table.h"
#include "game/actors/actors/actor_utils.h"
#include "game/actors/actors/character_manager.h"

namespace Korvastel::KX::Battle {

void HitCooldownTable::StartCooldown(int32_t hitId, float length) {
    auto hit = std::ranges::find(_hits, hitId, &HitCooldown::hitId);
    if (hit == _hits.end()) hit = _hits.insert(hit, {hitId, {}});
    hit->time.Restart(length);
}
bool HitCooldownTable::HasCooldown(int32_t hitId) const {
    auto known = std::ranges::find(_hits, hitId, &HitCooldown::hitId);
    return known != _hits.end() && known->time.isActive();
}
void HitCooldownTable::Update() {
    std::erase_if(_hits, [](auto& hit) { return !hit.time.isActive(); });
}

void HitManager::OnHit(IBattleActor& actor, const IncomingDamageData& damage) {
    float length = GetCooldown(damage);
    if (damage.hitId == 0 || length <= 0) return;
    if (auto* cooldown = ActorUtils::GetRuntimeComponent<HitCooldownComponent>(actor))
        cooldown->hitTable.StartCooldown(damage.hitId, length);
}
bool HitManager::HasCooldown(IBattleActor& actor, int32_t hitId) const {
    auto* cooldown = ActorUtils::GetRuntimeComponent<HitCooldownComponent>(actor);
    return cooldown && cooldown->hitTable.HasCooldown(hitId);
}
void HitManager::ClearRoom(BattleRoom&) {
    auto* manager = AppComponentRegistry::Get<CharacterManager>();
    if (!manager) return;
    for (auto* character : manager->characters())
        if (auto* cooldown = ActorUtils::GetRuntimeComponent<HitCooldownComponent>(*character)) cooldown->hitTable.Clear();
}

bool CooldownTableHitFilter::IgnoreHit(const HitFilterData& hit) {
    auto* manager = hit.hitId != 0 && hit.hitActor ? AppComponentRegistry::Get<HitManager>() : nullptr;
    return manager && manager->HasCooldown(*hit.hitActor, hit.hitId);
}

void HitHandlerCooldown::HandleHit(HitData& hit) {
    auto* character = Cast<BattleCharacterController>(hit.targetActor.get());
    if (auto* manager = character ? AppComponentRegistry::Get<HitManager>() : nullptr) manager->OnHit(*character, hit.damage);
}

KORVASTEL_TYPE(HitManager, "Korvastel.KX") {}
KORVASTEL_JSON(CooldownTableHitFilter) {}

} // namespace Korvastel::KX::Battle
