#pragma once

#include <functional>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Bounds.h"
#include "platform/scene/SceneObject.h"

namespace game::world {

class DungeonController;
class EventSymbolController;
class LandmarkController;
class WorldMapAreaController;
struct IWorldMapDungeonPresenter;
struct IWorldMapQuestDiscovererPresenter;

using QuestGridValue = Ptr<Object>;  // whoever takes a place

// Which places of the sea are taken, by markers, discoverers, areas, symbols and landmarks. Boxes count by
// their x and z.
struct IWorldMapQuestGrid {
    struct Cell {
        Bounds Box;
        std::vector<QuestGridValue> Values;
    };
    enum class Except { None, DungeonController };  // who doesn't count

    virtual ~IWorldMapQuestGrid() = default;
    virtual std::vector<Cell> Cells() const = 0;
    // Nobody but the value itself is there.
    virtual bool CanSet(const Bounds& bounds, const QuestGridValue& value = nullptr,
                        Except exceptType = Except::None) const = 0;
    virtual bool CanSet(const IWorldMapDungeonPresenter& dungeonPresenter) const = 0;
    virtual Vector3 GetNearPosition(const IWorldMapDungeonPresenter& dungeonPresenter) const = 0;
    virtual std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(
        const Bounds& bounds) const = 0;
    virtual std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(
        const IWorldMapDungeonPresenter& dungeonPresenter) const = 0;  // of other dungeons
    // Once for each cell that it takes.
    virtual std::vector<Ptr<DungeonController>> GetAllDungeonController() const = 0;
    // The nearest free place out of the clouds, or where it is when there is none.
    virtual Vector3 GetNearPosition(const Bounds& bounds, const QuestGridValue& value = nullptr) const = 0;
    virtual Vector3 GetNearPositionWithoutDungeonController(const Bounds& bounds,
                                                            const QuestGridValue& value = nullptr) const = 0;
    virtual std::vector<QuestGridValue> GetOverlapped(const Bounds& bounds) const = 0;
    virtual std::vector<QuestGridValue> GetOverlapped(const DungeonController& dungeon) const = 0;
};

struct IWorldMapQuestGridRegister {
    virtual ~IWorldMapQuestGridRegister() = default;
    virtual void RegisterArea(const Ptr<WorldMapAreaController>& area) = 0;
    virtual void RemoveArea(const Ptr<WorldMapAreaController>& area) = 0;
    virtual void RemoveQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) = 0;
    virtual void RemoveLandmark(const Ptr<LandmarkController>& landmark) = 0;
    // In place of where it was before; main dungeons take no place.
    virtual void RegisterQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) = 0;
    // Everything active below whose name contains "placement"; gives the box around it.
    virtual Bounds RegisterChildPlacementSceneObject(const Ptr<SceneObject>& sceneObject,
                                                     const QuestGridValue& value) = 0;
    virtual void RegisterDependentPopupItemQuestDiscoverer(
        const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer, const Ptr<SceneObject>& baseModel) = 0;
    virtual void RemoveDependentPopupItemQuestDiscoverer(
        const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer) = 0;
};

}  // namespace game::world
