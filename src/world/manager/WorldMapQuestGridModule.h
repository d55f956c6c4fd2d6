/*
 * Declares the record of taken places on the world map, offered through two interfaces: one for
 * asking what is free or overlaps, the other for registering and removing. Both work on the same
 * _gridModule, so a registration counts in later queries. An object must be removed with the same
 * value it was registered with.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/physics/Collider.h"
#include "world/manager/GridModule.h"

namespace game::world {

class CloudCalculator;
class CloudChecker;

class WorldMapQuestGridModule final : public Object,
                                      public Implements<IWorldMapQuestGrid, IWorldMapQuestGridRegister> {
public:
    // Cells are 3 by 3 in the units of the boxes, so a box 6 wide spans at least two of them.
    static constexpr float CELL_WIDTH = 3, CELL_HEIGHT = 3;
    // The share of its box that something takes.
    static constexpr float DUNGEON_SIZE_INFILTRATION_RATE = 1, PLACEMENT_SIZE_INFILTRATION_RATE = 0.6f;

    std::vector<Cell> Cells() const override { return _gridModule.Cells(); }
    // The value tells for whom the box is tested, null if for nobody in particular. With
    // Except::DungeonController, quest markers are ignored.
    bool CanSet(const Bounds& bounds, const QuestGridValue& value = nullptr,
                Except exceptType = Except::None) const override;
    bool CanSet(const IWorldMapDungeonPresenter& dungeonPresenter) const override;
    Vector3 GetNearPosition(const IWorldMapDungeonPresenter& dungeonPresenter) const override;
    std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(const Bounds& bounds) const override;
    std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(
        const IWorldMapDungeonPresenter& dungeonPresenter) const override;
    std::vector<Ptr<DungeonController>> GetAllDungeonController() const override;
    Vector3 GetNearPosition(const Bounds& bounds, const QuestGridValue& value = nullptr) const override;
    Vector3 GetNearPositionWithoutDungeonController(const Bounds& bounds,
                                                    const QuestGridValue& value = nullptr) const override;
    // Takes the box as it is, without a rate, and returns values of any kind, not just quest
    // markers.
    std::vector<QuestGridValue> GetOverlapped(const Bounds& bounds) const override {
        return _gridModule.Get(bounds);
    }
    std::vector<QuestGridValue> GetOverlapped(const DungeonController& dungeon) const override;
    // Belongs to neither interface, so it needs the module itself. A marker can be listed more
    // than once.
    std::vector<Ptr<DungeonController>> GetDuplicateDungeonController() const;

    void RegisterArea(const Ptr<WorldMapAreaController>& area) override;
    void RemoveArea(const Ptr<WorldMapAreaController>& area) override;
    void RemoveQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) override;
    void RemoveLandmark(const Ptr<LandmarkController>& landmark) override;
    void RegisterQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) override;
    // Public, so a caller can register placements under a value of its own. Earlier boxes of that
    // value aren't removed first.
    Bounds RegisterChildPlacementSceneObject(const Ptr<SceneObject>& sceneObject,
                                             const QuestGridValue& value) override;
    void RegisterDependentPopupItemQuestDiscoverer(const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer,
                                                   const Ptr<SceneObject>& baseModel) override;
    void RemoveDependentPopupItemQuestDiscoverer(
        const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer) override;

private:
    // Boxes; empty ones for what takes no place.
    static Bounds GetDungeonsBounds(const IWorldMapDungeonPresenter& dungeonPresenter);
    static Bounds GetChildBounds(const Ptr<SceneObject>& sceneObject);
    static Bounds GetPlacementBounds(const Ptr<SceneObject>& sceneObject);
    static Bounds GetDiscovererBounds(const Vector3& position, const Ptr<SceneObject>& baseModel);
    // The search shared by the near-position methods, which differ in the box they pass and in
    // exceptType.
    Vector3 FindNear(const Bounds& bounds, const QuestGridValue& value, Except exceptType) const;

    Inject<CloudChecker> _cloudChecker;
    Inject<CloudCalculator> _cloudCalculator;
    // Holds the registrations themselves; the module keeps no second list that would have to match
    // it.
    GridModule _gridModule{CELL_WIDTH, CELL_HEIGHT};
};

}  // namespace game::world
