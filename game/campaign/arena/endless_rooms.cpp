#include "game/campaign/arena/endless_rooms.h"
#include "framework/core/random/random_utils.h"
#include "game/battle/rooms/room_runes.h"
#include "game/characters/stats/stat_utils.h"
#include "game/spawn/steps/character_drop_initializer.h"

namespace Korvastel::KX::Campaign::ArenaBattle {

using namespace Battle;
using Stats::StatUtils::IncreaseStatValue;
using Utils::RandomUtils;

std::shared_ptr<BattleRoomStartParams> EndlessRoomProvider::GetNextRoom() {
    auto room = CreateRoom(_level);
    ++_level;
    return room;
}

std::shared_ptr<BattleRoomStartParams> ArenaRoomProvider::CreateRoom(int32_t level) {
    auto* roomInfo = _roomPool->GetRoom(level, _random.Next());
    if (!roomInfo) throw std::logic_error("The arena has no room.");
    auto room = BattleRoomUtils::CreateStartParams(*roomInfo);
    room->seed = _random.Next();
    room->componentStorage.Add(_spawnValuePool->GetGeneratorParams(level), 0);
    for (auto& stat : _statPool->GetEnemyStats(level)) IncreaseStatValue(*room->enemyStatContainer, stat->info(), stat->value());
    roomInfo->Initialize(*room, _random.Next());
    std::vector<std::shared_ptr<CharacterSpawnRequest>> enemies;
    for (auto* source : room->componentStorage.GetComponents<IEnemySource>())
        for (auto& enemy : source->enemies()) {
            BattleSpawnUtils::InitializeStats(*enemy, *room->enemyStatContainer);
            enemies.push_back(enemy);
        }
    _dropPool->FillDrop(level, _random.Next(), enemies);
    auto heal = Make<AutoSpawnHealInRoom>();
    heal->spawnEvery = 3;
    room->componentStorage.Add(heal, 0);
    return room;
}

ArenaTestRoomProvider::ArenaTestRoomProvider(int32_t seed) : EndlessRoomProvider(seed, 0) {
    for (auto* room : DB::DBList::GetItems<DefaultBattleRoomInfo>())
        if (!room->spawnList.empty() &&
            std::ranges::find(room->spawnList, CharacterCategory::Boss, &RoomEnemySpawnData::category) == room->spawnList.end())
            _rooms.push_back(room);
}

std::shared_ptr<BattleRoomStartParams> ArenaTestRoomProvider::CreateRoom(int32_t level) {
    auto& roomInfo = *RandomUtils::RandomItem(_rooms, _random.Next());
    auto room = BattleRoomUtils::CreateStartParams(roomInfo);
    room->seed = _random.Next();
    auto& stats = Stats::StatUtils::Map();
    IncreaseStatValue(*room->enemyStatContainer, stats.healthInfo, 100 + 100 * static_cast<float>(level));
    IncreaseStatValue(*room->enemyStatContainer, stats.attackDamageInfo, 10 + 10 * static_cast<float>(level));
    std::vector<CharacterInfo*> characters;
    for (auto& entry : roomInfo.spawnList)
        if (std::ranges::find(characters, entry.characterInfo) == characters.end()) characters.push_back(entry.characterInfo);

    auto waves = Make<Arena::SimpleArenaWaveProvider>();
    for (int wave = 0; wave < 5; ++wave) {
        std::vector<std::shared_ptr<CharacterSpawnRequest>> enemies;
        int32_t count = RandomUtils::RangeBySeed(1, static_cast<int32_t>(std::min<size_t>(roomInfo.spawnList.size(), 5)), _random.Next());
        for (int32_t i = 0; i < count; ++i) {
            auto enemy = Make<CharacterSpawnRequest>();
            enemy->category = CharacterCategory::Enemy;
            enemy->faction = CharacterFaction::Opponent;
            enemy->characterSetup = Make<Characters::CompleteCharacter>(RandomUtils::RandomItem(characters, _random.Next()));
            enemy->spawnPoint = roomInfo.spawnList[static_cast<size_t>(i)].position + Vector2(0.5f, 0.5f);
            BattleSpawnUtils::InitializeStats(*enemy, *room->enemyStatContainer);
            auto drop = Make<CharacterDropInitializer>();
            drop->dropItems.push_back({0, DB::DBList::GetItem<DropMap>().expInfo, Make<PerkLevelExpDropItem>(30)});
            enemy->componentStorage.Add(drop, 0);
            enemies.push_back(enemy);
        }
        waves->AddWave(enemies, _random.Next());
    }
    auto arena = Make<Arena::BattleArenaComponent>();
    arena->waveMaxDuration = 15;
    arena->waveSpawnDelay = 2;
    arena->waveProvider = waves;
    room->componentStorage.Add(arena, 0);
    return room;
}

} // namespace Korvastel::KX::Campaign::ArenaBattle
