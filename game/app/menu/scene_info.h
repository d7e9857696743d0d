#pragma once
#include "framework/content/database/db_item.h"

namespace Korvastel::KX::Menu {

// A scene of the content, which has this item's name.
class SceneInfo : public DB::DBItem {};
// One where battles are fought.
class BattleSceneInfo : public SceneInfo {};

} // namespace Korvastel::KX::Menu
