/*
 * Records which places on the world map are taken and finds free ones. Whatever takes a place is
 * registered in the grid as one or more boxes with its object as the value, and removing that
 * value frees them together. Queries for a presenter turn it into a box with GetDungeonsBounds and
 * use its own value or dungeon id to tell it from the others. Searches for a near position also
 * ask the cloud checker, so clouds block a place without being registered.
 */
#include "world/manager/WorldMapQuestGridModule.h"

#include <algorithm>

#include "platform/text/Text.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/DungeonController.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/LandmarkController.h"
#include "world/map/WorldMapAreaController.h"

namespace game::world {

// ---- Who is where

namespace {

using Except = IWorldMapQuestGrid::Except;
using Markers = std::vector<Ptr<DungeonController>>;

// Casts across from the interface to Object, the type the grid works with; the result is null for
// a presenter that isn't an Object. The const is dropped because the value type refers to objects
// that aren't const.
QuestGridValue ValueOf(const IWorldMapDungeonPresenter& marker) {
    return const_cast<Object*>(dynamic_cast<const Object*>(&marker));
}
template <class T>
QuestGridValue ValueOf(const Ptr<T>& value) {
    return Ptr<Object>::FromLife(value.GetLife());
}

// A null function means that nothing is ignored; otherwise quest markers don't count as obstacles,
// while areas and other values still do.
GridModule::IsIgnored Ignoring(Except exceptType) {
    if (exceptType == Except::None) return nullptr;
    return [](const QuestGridValue& value) { return static_cast<bool>(Cast<DungeonController>(value)); };
}

// Skips null values and objects of other kinds. With isOnce a marker is listed once however many
// values name it, otherwise once for each of them.
void AddMarkers(Markers& markers, const std::vector<QuestGridValue>& values, bool isOnce) {
    for (const auto& value : values) {
        const auto marker = value ? Cast<DungeonController>(value) : nullptr;
        if (marker && !(isOnce && std::ranges::count(markers, marker))) markers.push_back(marker);
    }
}

// Both parts must be zero: a box without size at (3, 0, 3) still counts as a point, while one at
// the origin counts as nothing.
bool IsEmptyBox(const Bounds& box) { return box.center == Vector3::Zero && box.extents == Vector3::Zero; }
// Leaves out empty boxes, since they would stretch the result to the origin: a box from 9 to 11 on
// x would then reach from 0 to 11.
void Enclose(Bounds& all, const Bounds& box) {
    if (IsEmptyBox(box)) return;
    if (IsEmptyBox(all)) {
        all = box;
    } else {
        all.Encapsulate(box);
    }
}
bool IsPlacement(const SceneObject& object) {
    return ToLower(object.Name()).find("placement") != std::string::npos;
}

}  // namespace

bool WorldMapQuestGridModule::CanSet(const Bounds& bounds, const QuestGridValue& value,
                                     Except exceptType) const {
    return _gridModule.CanSet(bounds, value, Ignoring(exceptType));
}
bool WorldMapQuestGridModule::CanSet(const IWorldMapDungeonPresenter& dungeonPresenter) const {
    return CanSet(GetDungeonsBounds(dungeonPresenter), ValueOf(dungeonPresenter));
}

Markers WorldMapQuestGridModule::GetOverlappedDungeonControllers(const Bounds& bounds) const {
    Markers markers;
    // GetDungeonsBounds applies the same rate, so a presenter's box gets it twice; at 1 neither
    // step changes the box.
    AddMarkers(markers, _gridModule.Get({bounds.center, bounds.extents * DUNGEON_SIZE_INFILTRATION_RATE}),
               true);
    return markers;
}
Markers WorldMapQuestGridModule::GetOverlappedDungeonControllers(
    const IWorldMapDungeonPresenter& dungeonPresenter) const {
    auto markers = GetOverlappedDungeonControllers(GetDungeonsBounds(dungeonPresenter));
    // Compares dungeon ids rather than objects, so another marker of the same dungeon is left out
    // as well.
    std::erase_if(markers, [&](const auto& marker) {
        return marker->UserDungeon()->ID() == dungeonPresenter.UserDungeon()->ID();
    });
    return markers;
}
Markers WorldMapQuestGridModule::GetAllDungeonController() const {
    Markers markers;
    // The list isn't made unique: a marker named in four cells appears four times.
    for (const auto& cell : _gridModule.Cells()) AddMarkers(markers, cell.Values, false);
    return markers;
}
Markers WorldMapQuestGridModule::GetDuplicateDungeonController() const {
    Markers markers;
    AddMarkers(markers, _gridModule.GetElementsInMultiElementCells(), false);
    return markers;
}
std::vector<QuestGridValue> WorldMapQuestGridModule::GetOverlapped(const DungeonController& dungeon) const {
    auto values = GetOverlapped(GetDungeonsBounds(dungeon));
    // The dungeon's own registration overlaps its box, so it is taken out of the answer.
    std::erase(values, ValueOf(dungeon));
    return values;
}

// ---- Free places

Vector3 WorldMapQuestGridModule::GetNearPosition(const IWorldMapDungeonPresenter& dungeonPresenter) const {
    return GetNearPosition(GetDungeonsBounds(dungeonPresenter), ValueOf(dungeonPresenter));
}
Vector3 WorldMapQuestGridModule::GetNearPosition(const Bounds& bounds, const QuestGridValue& value) const {
    return FindNear(bounds, value, Except::None);
}
Vector3 WorldMapQuestGridModule::GetNearPositionWithoutDungeonController(const Bounds& bounds,
                                                                         const QuestGridValue& value) const {
    return FindNear(bounds, value, Except::DungeonController);
}

// Out of the clouds, and not close behind one.
Vector3 WorldMapQuestGridModule::FindNear(const Bounds& bounds, const QuestGridValue& value,
                                          Except exceptType) const {
    constexpr int c_searchLimit = 100;
    // With a cloud scale of 8 along z, this point lies 2 in front of the centre. A place is
    // refused if either point is in a cloud; the rest of the box isn't tested.
    const Vector3 inFront{0, 0, -0.25f * _cloudCalculator->CloudDefaultScale().z};
    const auto isOpen = [&](const Bounds& box) {
        return !_cloudChecker->IsValidCloud(box.center) && !_cloudChecker->IsValidCloud(box.center + inFront);
    };
    return _gridModule.GetNearBounds(bounds, isOpen, value, c_searchLimit, Ignoring(exceptType)).center;
}

// ---- Registration

void WorldMapQuestGridModule::RegisterArea(const Ptr<WorldMapAreaController>& area) {
    // Removing first keeps repeated calls from piling up boxes for the same area.
    RemoveArea(area);
    RegisterChildPlacementSceneObject(area->GetSceneObject(), ValueOf(area));
}
void WorldMapQuestGridModule::RemoveArea(const Ptr<WorldMapAreaController>& area) {
    _gridModule.RemoveValue(ValueOf(area));
}
void WorldMapQuestGridModule::RemoveQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) {
    _gridModule.RemoveValue(ValueOf(dungeonPresenter));
}
void WorldMapQuestGridModule::RemoveLandmark(const Ptr<LandmarkController>& landmark) {
    // Finds only what was registered with this landmark as its value.
    _gridModule.RemoveValue(ValueOf(landmark));
}

void WorldMapQuestGridModule::RegisterQuest(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter) {
    // Main dungeons are left out of the grid, so they don't block other quests through it.
    if (dungeonPresenter->UserDungeon()->IsMainDungeon()) return;
    RemoveQuest(dungeonPresenter);
    const auto value = ValueOf(dungeonPresenter);
    RegisterChildPlacementSceneObject(dungeonPresenter->Transform()->GetSceneObject(), value);
    // The placement boxes alone would miss the model's own collider, which this box includes.
    _gridModule.Register(GetDungeonsBounds(*dungeonPresenter), value);
}

// Registers each placement by itself, so the gaps between them stay free, and returns the box
// around them all, or an empty one if there are none.
Bounds WorldMapQuestGridModule::RegisterChildPlacementSceneObject(const Ptr<SceneObject>& sceneObject,
                                                                  const QuestGridValue& value) {
    Bounds all;
    for (const auto& part : sceneObject->GetComponentsInChildren<Transform>()) {
        const Bounds box = GetPlacementBounds(part->GetSceneObject());
        if (!IsEmptyBox(box)) _gridModule.Register(box, value);
        Enclose(all, box);
    }
    return all;
}

void WorldMapQuestGridModule::RegisterDependentPopupItemQuestDiscoverer(
    const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer, const Ptr<SceneObject>& baseModel) {
    const auto& dungeon = discoverer->UserDungeon();
    // Only dependent popup quests take a place here, and wandering characters among them don't.
    if (!dungeon->IsDependentPopupQuest() || dungeon->IsWanderingCharacter()) return;
    const Bounds box = GetDiscovererBounds(discoverer->Transform()->Position(), baseModel);
    if (!IsEmptyBox(box)) _gridModule.Register(box, ValueOf(discoverer));
}
void WorldMapQuestGridModule::RemoveDependentPopupItemQuestDiscoverer(
    const Ptr<IWorldMapQuestDiscovererPresenter>& discoverer) {
    _gridModule.RemoveValue(ValueOf(discoverer));
}

// ---- Boxes

Bounds WorldMapQuestGridModule::GetDungeonsBounds(const IWorldMapDungeonPresenter& dungeonPresenter) {
    // Without a collider, the box starts as a point at the presenter's position. With one, its
    // size follows the world scale: (2, 2, 2) at a scale of 1.5 gives (3, 3, 3). Either way it
    // then grows to hold the placements below.
    const auto collider = dungeonPresenter.ModelBoxCollider();
    const Vector3 position = dungeonPresenter.Transform()->Position();
    Bounds box{position, {}};
    if (collider) {  // that of a giant's island is larger
        const Vector3 scale = dungeonPresenter.Transform()->LossyScale();
        box = Bounds::FromSize(position + collider->Center(), Vector3::Scale(collider->Size(), scale));
    }
    Enclose(box, GetChildBounds(dungeonPresenter.Transform()->GetSceneObject()));
    return {box.center, box.extents * DUNGEON_SIZE_INFILTRATION_RATE};
}

Bounds WorldMapQuestGridModule::GetChildBounds(const Ptr<SceneObject>& sceneObject) {
    Bounds all;
    for (const auto& part : sceneObject->GetComponentsInChildren<Transform>())
        Enclose(all, GetPlacementBounds(part->GetSceneObject()));
    return all;
}

Bounds WorldMapQuestGridModule::GetPlacementBounds(const Ptr<SceneObject>& sceneObject) {
    // The name and a box collider are both needed; an object lacking either takes no place. A
    // collider 5 wide takes 3, the width of one cell.
    const auto collider = IsPlacement(*sceneObject) ? sceneObject->GetComponent<BoxCollider>() : nullptr;
    if (!collider) return {};
    return Bounds::FromSize(sceneObject->GetTransform()->Position() - collider->Center(),
                            collider->Size() * PLACEMENT_SIZE_INFILTRATION_RATE);
}

// The model gives only the shape, and the place comes from the position passed in, so the model's
// own position doesn't matter.
Bounds WorldMapQuestGridModule::GetDiscovererBounds(const Vector3& position,
                                                    const Ptr<SceneObject>& baseModel) {
    if (!baseModel) return {};
    for (const auto& collider : baseModel->GetComponentsInChildren<BoxCollider>(true)) {
        // The first box collider that isn't a placement decides, and later ones aren't looked at.
        if (IsPlacement(*collider->GetSceneObject())) continue;
        return Bounds::FromSize(position + collider->Center(),
                                collider->Size() * PLACEMENT_SIZE_INFILTRATION_RATE);
    }
    return {};
}

}  // namespace game::world
