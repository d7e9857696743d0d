#include "game/battle/rooms/room_info.h"
#include "engine/scene/guard.h"
#include "game/battle/rooms/battle_wave.h"
#include "game/battle/rooms/room_runes.h"
#include "game/battle/spawn/rune.h"

namespace Korvastel::KX::Battle {

Vector2 BattleRoomInfo::playerPosition() const {
    auto* environment = environmentInfo();
    return environment ? Vector2(static_cast<float>(environment->width) * 0.5f - 0.5f, 0.5f) : Vector2();
}
Vector2 BattleRoomInfo::exitPosition() const {
    auto* environment = environmentInfo();
    return environment ? Vector2(static_cast<float>(environment->width) * 0.5f - 0.5f, static_cast<float>(environment->height) - 1)
                       : Vector2();
}
Vector2 BattleRoomInfo::roomSize() const {
    auto* environment = environmentInfo();
    return environment ? Vector2(static_cast<float>(environment->width), static_cast<float>(environment->height)) : Vector2(10, 10);
}

void DefaultBattleRoomInfo::Initialize(BattleRoomStartParams& roomStartParams, int32_t) {
    if (!spawnList.empty()) roomStartParams.componentStorage.Add(BattleWaveComponent::Create(spawnList, 0), 0);
    for (auto& rune : runes)
        roomStartParams.componentStorage.Add(
            Make<BattleRuneComponent>(BattleRuneStartParams{rune.runeInfo, rune.position + Vector2(0.5f, 0.5f)}), 0);
}

void CustomBattleRoomInfo::Initialize(BattleRoomStartParams& roomStartParams, int32_t seed) {
    for (auto* component : roomComponents) {
        auto* initializer = Cast<IRoomParamsInitializer>(component);
        if (!initializer) continue;
        component->roomInfo = this;
        // A broken one is skipped.
        Guard(component, "Initialize", [&] { initializer->Initialize(roomStartParams, seed); });
    }
}

std::shared_ptr<BattleRoomStartParams> BattleRoomUtils::CreateStartParams(const BattleRoomInfo& roomInfo) {
    auto params = Make<BattleRoomStartParams>();
    params->sceneInfo = roomInfo.sceneInfo();
    params->roomSize = roomInfo.roomSize();
    params->roomPivot = roomInfo.roomPivot();
    params->environmentInfo = roomInfo.environmentInfo();
    params->playerPosition = roomInfo.playerPosition() + Vector2(0.5f, 0.5f);
    params->exitPosition = roomInfo.exitPosition();
    return params;
}
void BattleRoomUtils::IncreaseStat(std::vector<Characters::CharacterBaseStat>& list, Stats::StatInfo* statInfo, float value) {
    auto known = std::ranges::find(list, statInfo, &Characters::CharacterBaseStat::statInfo);
    if (known != list.end()) {
        value *= known->value();
        list.erase(known);
    }
    list.push_back({statInfo, value});
}

KORVASTEL_TYPE(BattleEnvironmentInfo, "Korvastel.KX") {
    type.Field("width", &BattleEnvironmentInfo::width);
    type.Field("height", &BattleEnvironmentInfo::height);
    type.SubAsset<SceneObject>("Template");
}
KORVASTEL_TYPE(BattleRoomInfo, "Korvastel.KX") {
    type.Field("_sceneReference", &BattleRoomInfo::sceneReference).NotNull();
    type.Field("_environmentReference", &BattleRoomInfo::environmentReference);
}
KORVASTEL_TYPE(RoomEnemySpawnData, "Korvastel.KX") {
    type.Field("characterInfo", &RoomEnemySpawnData::characterInfo).NotNull();
    type.Field("category", &RoomEnemySpawnData::category);
    type.Field("position", &RoomEnemySpawnData::position);
}
KORVASTEL_TYPE(RoomRuneSpawnData, "Korvastel.KX") {
    type.Field("runeInfo", &RoomRuneSpawnData::runeInfo).NotNull();
    type.Field("position", &RoomRuneSpawnData::position);
}
KORVASTEL_TYPE(DefaultBattleRoomInfo, "Korvastel.KX") {
    type.Field("spawnList", &DefaultBattleRoomInfo::spawnList);
    type.Field("runes", &DefaultBattleRoomInfo::runes);
}
KORVASTEL_TYPE(BattleRoomComponentInfo, "Korvastel.KX") { type.Field("roomInfo", &BattleRoomComponentInfo::roomInfo); }
KORVASTEL_TYPE(CustomBattleRoomInfo, "Korvastel.KX") { type.Field("components", &CustomBattleRoomInfo::roomComponents); }

} // namespace Korvastel::KX::Battle
