#include "game/basics/hooks/battle_layers.h"
#include "engine/app/process_state.h"
#include <optional>

namespace Korvastel::KX::Battle::BattleLayers {

namespace {

struct Table {
    int obstacle = Layers::IndexOf("Obstacle"), levelBorder = Layers::IndexOf("LevelBorder"), character = Layers::IndexOf("Character"),
        halfObstacle = Layers::IndexOf("HalfObstacle"), ethereal = Layers::IndexOf("Ethereal");
    uint32_t hitMask = Layers::Mask({"Obstacle", "LevelBorder", "Character", "Ethereal"});
};
std::optional<Table> table;
const ProcessReset resetBattleLayers([] { table.reset(); });
const Table& Get() { return table ? *table : table.emplace(); }

} // namespace

int Obstacle() { return Get().obstacle; }
int LevelBorder() { return Get().levelBorder; }
int Character() { return Get().character; }
int HalfObstacle() { return Get().halfObstacle; }
int Ethereal() { return Get().ethereal; }
uint32_t HitMask() { return Get().hitMask; }

} // namespace Korvastel::KX::Battle::BattleLayers
