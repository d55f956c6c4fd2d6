#pragma once

#include <functional>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector2Int.h"
#include "platform/scene/SceneObject.h"
#include "world/map/CloudCalculator.h"

namespace game::world {

struct IWorldMapDungeonPresenter;
struct IWorldMapQuestGrid;

struct SearchPositionResult {
    bool IsValid = false;
    Vector3 Position;
};
// Whether a marker that is in the way may be ignored.
using IgnoreDungeonFilterFunc =
    std::function<bool(const Ptr<IWorldMapDungeonPresenter>& marker, bool allowOverlapQuest)>;

// One cell near a place, in which a position can be drawn.
class SearchCloudSubset {
public:
    using SearchFunc = std::function<SearchPositionResult(
        const Vector3& position, bool containCloud, bool allowOverlapQuest, const IgnoreDungeonFilterFunc&)>;

    SearchCloudSubset(const Vector3& searchRootPosition, const world::CloudGrid& cloudGrid,
                      std::vector<Bounds> limitBounds, Vector2Int relativeIndex, bool isValidCloud,
                      SearchFunc searchFunc);

    world::CloudGrid CloudGrid;
    Vector2Int RelativeIndex;  // its cell, from that of the place
    float SqrDistanceFromSearchRoot;
    std::vector<Bounds> LimitBounds;  // the parts of the cell that are allowed

    SearchPositionResult LotteryPosition(bool allowOverlapQuest,
                                         const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc) const;

private:
    bool _isValidCloud;
    SearchFunc _searchFunc;
};

// Finds places for quests where ships can go and nothing else stands.
struct IWorldMapPositionSearcher {
    using BoundsGenerator = std::function<std::vector<Bounds>(const Bounds& cell)>;

    virtual ~IWorldMapPositionSearcher() = default;
    virtual SearchPositionResult SearchMovablePosition(const Vector3& searchCenterPosition,
                                                       float minSearchLength, float maxSearchLength,
                                                       bool containCloud, const Ptr<SceneObject>& modelUse,
                                                       bool useLimit, const Vector3& limitMin,
                                                       const Vector3& limitMax) const = 0;
    // Near where the marker stands; where it stands, but on the ground.
    virtual Vector3 ReSetMovablePosition(const IWorldMapDungeonPresenter& dungeonPresenter,
                                         const IWorldMapQuestGrid& worldMapQuestGrid) const = 0;
    virtual Vector3 ReSetFloorPosition(const IWorldMapDungeonPresenter& dungeonPresenter) const = 0;
    virtual Vector3 ReSetMovablePosition(const Vector3& targetPos, const Vector3& size, bool useLimit,
                                         const Vector3& limitMin, const Vector3& limitMax) const = 0;
    virtual Vector3 ReSetMovablePosition(const Vector3& targetPos, int navMeshAgentTypeIndex,
                                         float distance) const = 0;
    virtual std::vector<SearchCloudSubset> SearchSurroundCloudGrid(const Vector3& basePosition, int gridNumW,
                                                                   int gridNumH,
                                                                   const Ptr<SceneObject>& modelUse,
                                                                   const BoundsGenerator& boundsGenerator,
                                                                   bool isValidCloud) const = 0;
};

}  // namespace game::world
