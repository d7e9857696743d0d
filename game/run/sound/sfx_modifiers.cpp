#include "engine/sound/audio_clip.h"
#include "framework/content/database/db_utils.h"
#include "game/app/sound/sfx_scheme.h"
#include "game/basics/events/battle_event_controller.h"
#include "game/combat/hits/handlers/hit_modifier.h"
#include "game/run/sound/battle_audio.h"
#include "game/shots/attack/attack_launch.h"

// Items that give attacks and hits a sound: an AudioClipReference beside them, as "Sfx".
namespace Korvastel::KX::Battle::Audio {

static const Sound::AudioClipReference* SfxOf(const DB::IDBItem& item) {
    auto* sfx = DB::DBUtils::Load<Sound::AudioClipReference>(&item, "Sfx");
    return sfx && sfx->clip ? sfx : nullptr;
}

class AttackSfxModifier final : public Object, public virtual IAttackLaunchHandler {
public:
    explicit AttackSfxModifier(const Sound::AudioClipReference& sfx) : _sfx(sfx) {}
    void HandleLaunch(AttackLaunchData& attack) override {
        Vector3 position = attack.elements.empty() ? Vector3() : attack.elements.front().launchData->position;
        if (auto* audio = AppComponentRegistry::Get<BattleAudio>()) audio->PlaySfx(position, _sfx.clip, _sfx.volume);
    }
private:
    const Sound::AudioClipReference& _sfx;
};

class AttackSfxModifierInfo : public DB::DBItem, public virtual IAttackLaunchModifier {
public:
    void Apply(AttackLaunchData& attack) override {
        if (auto* sfx = SfxOf(*this)) attack.AddComponent(Make<AttackSfxModifier>(*sfx), 0);
    }
};

class HitSfxModifier final : public Object, public virtual IHitHandler {
public:
    HitSfxModifier(const Sound::AudioClipReference& sfx, bool requireTarget) : _sfx(sfx), _requireTarget(requireTarget) {}
    int32_t priority() const override { return 0; }
    void HandleHit(HitData& hit) override {
        if (hit.target || !_requireTarget) BattleEventController::Queue(Make<SfxBattleEvent>(hit.point, _sfx.clip, _sfx.volume));
    }
private:
    const Sound::AudioClipReference& _sfx;
    bool _requireTarget;
};

class HitSfxModifierInfo : public HitModifierInfo {
public:
    bool requireTarget = true;
    std::shared_ptr<IHitHandler> CreateHandler(IBattleActor*) override {
        auto* sfx = SfxOf(*this);
        return sfx ? Make<HitSfxModifier>(*sfx, requireTarget) : nullptr;
    }
};

KORVASTEL_TYPE(AttackSfxModifierInfo, "Korvastel.KX") { type.SubAsset<Sound::AudioClipReference>("Sfx"); }
KORVASTEL_TYPE(HitSfxModifierInfo, "Korvastel.KX") {
    type.Field("requireTarget", &HitSfxModifierInfo::requireTarget);
    type.SubAsset<Sound::AudioClipReference>("Sfx");
}

} // namespace Korvastel::KX::Battle::Audio
