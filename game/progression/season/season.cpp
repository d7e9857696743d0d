#include "game/progression/season/season.h"
#include "engine/math/saturate.h"
#include "framework/core/json/json_values_utils.h"
#include "game/app/storage/stored_count.h"
#include "game/rewards/generator/reward_generator.h"

namespace Korvastel::KX::BattlePass {

using Extended::CompressedBoolArray;
using Json::JsonValuesUtils;

static CompressedBoolArray ReadFlags(const HashPtr& data, std::string_view key) {
    std::vector<int32_t> chunks;
    for (int32_t chunk : JsonValuesUtils::GetEnumerable<int32_t>(data, key)) chunks.push_back(chunk);
    CompressedBoolArray flags;
    flags.SetChunks(std::move(chunks));
    return flags;
}
static void WriteFlags(CompressedBoolArray flags, const HashPtr& data, const std::string& key) {
    flags.Erase();
    data->Set(key, List(flags.GetChunks().begin(), flags.GetChunks().end()));
}

void BattlePassProgress::Enter(int32_t newSeason) {
    if (season != newSeason) {
        int32_t kept = nextPasses;
        Clear();
        season = newSeason;
        nextPasses = kept;
    }
    if (hasPass || nextPasses == 0) return;
    hasPass = true;
    --nextPasses;
}
void BattlePassProgress::Clear() {
    season = levelIndex = points = nextPasses = 0;
    hasPass = false;
    freeClaimedRewards.Clear();
    passClaimedRewards.Clear();
}
void BattlePassProgress::Reload(const HashPtr& data) {
    season = JsonValuesUtils::GetInt32(data, "season");
    levelIndex = Storage::ReadCount(data, "level");
    points = Storage::ReadCount(data, "points");
    hasPass = JsonValuesUtils::GetBool(data, "hasPass");
    nextPasses = Storage::ReadCount(data, "nextPasses");
    freeClaimedRewards = ReadFlags(data, "freeClaimed");
    passClaimedRewards = ReadFlags(data, "passClaimed");
}
void BattlePassProgress::Write(const HashPtr& data) {
    data->Set("season", season);
    data->Set("level", levelIndex);
    data->Set("points", points);
    data->Set("hasPass", hasPass);
    WriteFlags(freeClaimedRewards, data, "freeClaimed");
    WriteFlags(passClaimedRewards, data, "passClaimed");
    if (nextPasses > 0) data->Set("nextPasses", nextPasses);
    else data->Remove("nextPasses");
}

void BattlePassSeasonLevel::RefreshRewards() {
    _freeRewardPreview = Rewards::Generator::RewardGeneratorUtils::CreatePreview(freeRewardId());
    _passRewardPreview = Rewards::Generator::RewardGeneratorUtils::CreatePreview(passRewardId());
    MarkAsChanged();
}

BattlePassSeason::BattlePassSeason(std::shared_ptr<Security::ISyncTimer> timer, std::shared_ptr<BattlePassProgress> progress, BattlePassSeasonReceipt receipt)
    : _timer(std::move(timer)), _progress(std::move(progress)), _receipt(std::move(receipt)) {
    for (auto& level : _receipt.levels) _levels.push_back(Make<BattlePassSeasonLevel>(maxLevel(), _progress, level));
}
bool BattlePassSeason::hasReward() const {
    return std::ranges::any_of(_levels, [](auto& level) { return level->hasReward(); });
}
std::shared_ptr<BattlePassSeasonLevel> BattlePassSeason::GetLevelData(int32_t level) const {
    return level >= 1 && level <= maxLevel() ? _levels[static_cast<size_t>(level - 1)] : nullptr;
}
void BattlePassSeason::AddPoints(int32_t points) { _progress->points = Saturate(int64_t{_progress->points} + points); }
bool BattlePassSeason::HasLevelUp() const { return !isCompleted() && points() >= GetLevelData(nextLevel())->points(); }
void BattlePassSeason::LevelUp() {
    _progress->points -= std::max(0, GetLevelData(nextLevel())->points());
    ++_progress->levelIndex;
}
void BattlePassSeason::MarkAsChanged() {
    for (auto& level : _levels) level->MarkAsChanged();
    IChangeable::MarkAsChanged();
}

} // namespace Korvastel::KX::BattlePass
