#pragma once
#include "game/battle/arena/obstacle_map.h"

namespace Korvastel::KX::Battle {

struct PathFinderOptions {
    bool straightMovement = true, diagonalMovement = true;
    int32_t layerMask = 0;
};

class IPathFinder {
public:
    virtual ~IPathFinder() = default;
    // The cells from one to the other, in walking order. The list is emptied first.
    virtual bool FindPath(MapCell from, MapCell to, std::vector<MapCell>& result, const PathFinderOptions& options) = 0;
    // When obstacles have come or gone; a finder sees the map as it stood then.
    virtual void RefreshMap() {}
};

// How characters find through a room.
class BattleRoomPathFinding {
public:
    explicit BattleRoomPathFinding(const ObstacleMap& obstacleMap);
    explicit BattleRoomPathFinding(std::unique_ptr<IPathFinder> pathFinder) : _pathFinder(std::move(pathFinder)) {}
    IPathFinder& pathFinder() const { return *_pathFinder; }
    void RefreshMap() { _pathFinder->RefreshMap(); }
private:
    std::unique_ptr<IPathFinder> _pathFinder;
};

} // namespace Korvastel::KX::Battle
