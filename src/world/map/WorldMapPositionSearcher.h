/*
 * Declares the searcher that proposes places for quest markers and says whether they are free. It
 * keeps no results between calls; what it knows of clouds and occupied places comes from the
 * injected objects. The overrides build on the public helpers below them, which correct a place
 * first and check it afterwards, and the subsets returned for nearby cells call those same helpers
 * later.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/IWorldMapPositionSearcher.h"

namespace game::world {

class CloudChecker;
struct IWorldMapCloudMediator;

class WorldMapPositionSearcher final : public Object, public Implements<IWorldMapPositionSearcher> {
public:
    static constexpr float SearchY = 10;  // from where the ground is looked for
    // Share of the largest distance that a random place keeps from the centre at least: with a
    // maximum of 50 it is 5 or more away.
    static constexpr float MinQuestDistRate = 0.1f;
    // How far from the wanted place the mesh is looked for; with none in this reach the place is
    // used as it is.
    static constexpr float QuestSamplePositionMaxDistance = 10;

    SearchPositionResult SearchMovablePosition(const Vector3& searchCenterPosition, float minSearchLength,
                                               float maxSearchLength, bool containCloud,
                                               const Ptr<SceneObject>& modelUse, bool useLimit,
                                               const Vector3& limitMin,
                                               const Vector3& limitMax) const override;
    // Asks the grid passed in, not the injected one, and then puts the answer on the ground.
    Vector3 ReSetMovablePosition(const IWorldMapDungeonPresenter& dungeonPresenter,
                                 const IWorldMapQuestGrid& worldMapQuestGrid) const override;
    Vector3 ReSetFloorPosition(const IWorldMapDungeonPresenter& dungeonPresenter) const override;
    Vector3 ReSetMovablePosition(const Vector3& targetPos, const Vector3& size, bool useLimit,
                                 const Vector3& limitMin, const Vector3& limitMax) const override;
    Vector3 ReSetMovablePosition(const Vector3& targetPos, int navMeshAgentTypeIndex,
                                 float distance) const override;
    // One entry for each cell with room left in the bounds the generator returns; no place is
    // drawn yet.
    std::vector<SearchCloudSubset> SearchSurroundCloudGrid(const Vector3& basePosition, int gridNumW,
                                                           int gridNumH, const Ptr<SceneObject>& modelUse,
                                                           const BoundsGenerator& boundsGenerator,
                                                           bool isValidCloud) const override;

    // Without a filter, each marker that makes the grid refuse a place counts as an obstacle. The
    // filter is also told whether overlap is allowed, so it can decide by that.
    Vector3 ReSetMovablePosition(const Vector3& targetPos, const Vector3& size, bool useLimit,
                                 const Vector3& limitMin, const Vector3& limitMax, bool allowOverlapQuest,
                                 const IgnoreDungeonFilterFunc& ignoreFilterFunc) const;
    // Out of the clouds and free, unless it may lie in them.
    SearchPositionResult CreateAndValidateSearchPositionResult(
        const Vector3& targetPos, bool containCloud, const Vector3& boxColliderSize,
        bool allowOverlapQuest = false,
        const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc = nullptr) const;
    // A place the grid accepts passes without the filter being asked.
    bool GridCanSetWithIgnoreFilter(const Bounds& dungeonBounds, bool allowOverlapQuest,
                                    const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc) const;
    // Of the model's first box. One without a box gets an empty one.
    static Vector3 GetOrAddModelSize(const Ptr<SceneObject>& modelUse);
    static Vector3 SetFloorPosition(const Vector3& position);
    // Mirrors what lies outside at the limit.
    static Vector3 LimitPosition(const Vector3& pos, const Vector3& limitMin, const Vector3& limitMax);

private:
    static Vector3 RandomPlace(const Vector3& center, float maxLength);

    Inject<IWorldMapCloudMediator> _worldMapCloudMediator;
    Inject<IWorldMapQuestGrid> _worldMapQuestGrid;
    Inject<CloudChecker> _cloudChecker;
    Inject<CloudCalculator> _cloudCalculator;
};

}  // namespace game::world
