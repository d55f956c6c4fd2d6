/*
 * Turns the hits of a tap into a choice on the map: each kind of target looks through them, and
 * when it recognises something it tells the delegate and claims the tap. Returning None leaves the
 * tap to the next kind. Quests, landmarks, symbols and free places also send the ship off before
 * the delegate hears of them. Landmarks, symbols, free places and people don't count under a shown
 * cloud, while quests and ships are found without asking the clouds.
 */
#include "world/manager/InputFlaggers.h"

#include <algorithm>

#include "platform/math/Plane.h"
#include "platform/physics/Collider.h"
#include "world/common/GameUtility.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/IShip.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/LandmarkController.h"
#include "world/map/WorldMapNpcController.h"

namespace game::world {

using Hits = InputFlagger::Hits;

static constexpr float c_landingDistance = 6;  // how far off its target the ship stops

static bool IsOnShipLayer(const RaycastHit& hit) { return hit.GetSceneObject()->Layer() == Layers::Ship; }
static bool IsNpcObject(const RaycastHit& hit) { return hit.GetSceneObject()->Tag() == "EventObject"; }

// Clouds hide a little of what lies behind them, too.
static bool IsUnderShownCloud(const ICloudValidator& clouds, const Vector3& point) {
    // A point at z = 12 is also hidden when a cloud shows at z = 7.
    return clouds.IsValidCloudView(point) || clouds.IsValidCloudView(point + Vector3{0, 0, -5});
}

// The first hit that counts: people hide all that is behind them, and a ship takes the whole tap.
template <class Counts>
static const RaycastHit* FindBelowClouds(Hits hits, const ICloudValidator& clouds, const Counts& counts) {
    // A ship anywhere among the hits is enough, whatever its place in the list.
    if (std::ranges::any_of(hits, IsOnShipLayer)) return nullptr;
    for (const auto& hit : hits) {
        // Comes before the check for people, so that somebody under a cloud doesn't block what
        // else was hit.
        if (IsUnderShownCloud(clouds, hit.point)) continue;
        if (IsNpcObject(hit)) return nullptr;
        if (counts(hit)) return &hit;
    }
    return nullptr;
}
template <class Sight>
static Ptr<Sight> FindSight(Hits hits, const ICloudValidator& clouds) {
    // Looks at the hit object itself and not at its parents, so the component has to sit beside
    // the collider.
    const RaycastHit* found = FindBelowClouds(hits, clouds, [](const RaycastHit& hit) {
        return static_cast<bool>(hit.GetSceneObject()->GetComponent<Sight>());
    });
    return found ? found->GetSceneObject()->GetComponent<Sight>() : nullptr;
}

// A quest, or whoever shows one, is larger to a thumb than to the eye: of two that stand close together, the
// one whose middle is nearer to the finger is meant. An island is touched where it is seen.
static const RaycastHit* FindDungeon(Hits hits, const Ray& ray) {
    const RaycastHit* found = nullptr;
    float nearest = 0;
    for (const auto& hit : hits) {
        const auto object = hit.GetSceneObject();
        const auto dungeon = object->GetComponentInParent<IWorldMapDungeonPresenter>();
        const bool isIsland = dungeon && dungeon->IsMainDungeon();
        if (!dungeon && !object->GetComponentInParent<IWorldMapQuestDiscovererPresenter>()) continue;
        // The order of the hits decides between an island and a quest: an island that comes first
        // wins at once, one that comes after a quest is passed over.
        if (isIsland && found) continue;
        if (isIsland) return &hit;
        // The length of the cross product grows with the distance of the middle from the ray. With
        // a ray from the origin along z, a middle at (3, 4, 10) gives (4, -3, 0), so 5. On a tie
        // the earlier hit stays.
        const float distance =
            Vector3::Cross(hit.collider->WorldBounds().center - ray.origin, ray.direction).Magnitude();
        if (found && distance >= nearest) continue;
        found = &hit;
        nearest = distance;
    }
    return found;
}

TapState DungeonInputFlagger::Select(Hits hits, const Ray& ray) {
    constexpr int c_questMesh = 3;
    const auto* hit = FindDungeon(hits, ray);
    if (!hit) return TapState::None;
    const auto object = hit->GetSceneObject();
    if (const auto dungeon = object->GetComponentInParent<IWorldMapDungeonPresenter>()) {
        // Without a point of the mesh near the hit the ship stays where it is, but the dungeon is
        // selected all the same.
        if (const auto shore = GameUtility::GetNavMeshSamplePosition_Index(c_questMesh, hit->point))
            _worldMapManager->StartMoveTo(*shore);
        ObjectDelegate->OnSelectDungeon(dungeon);
    }
    if (const auto discoverer = object->GetComponentInParent<IWorldMapQuestDiscovererPresenter>())
        ObjectDelegate->OnSelectQuestDiscoverer(discoverer);
    return TapState::SelectTap;
}

TapState LandmarkInputFlagger::Select(Hits hits, const Ray&) {
    const auto landmark = FindSight<LandmarkController>(hits, *_cloudValidator);
    if (!landmark) return TapState::None;
    const Vector3 center = landmark->CenterPosition();
    _worldMapManager->StartMoveTo(center, c_landingDistance);
    ObjectDelegate->OnSelectLandmark(landmark->IsFixed(), landmark->AssetKey(), center);
    return TapState::SelectTap;
}

TapState EventSymbolInputFlagger::Select(Hits hits, const Ray&) {
    const auto symbol = FindSight<EventSymbolController>(hits, *_cloudValidator);
    if (!symbol) return TapState::None;
    const Vector3 center = symbol->CenterPosition();
    _worldMapManager->StartMoveTo(center, c_landingDistance);
    ObjectDelegate->OnSelectEventSymbol(symbol->Id(), center);
    return TapState::SelectTap;
}

TapState FreeQuestInputFlagger::Select(Hits hits, const Ray&) {
    constexpr int c_freeQuestMesh = 7;
    // Only the first uncovered hit off the default layer is tried. When the mesh has no place near
    // it, the tap goes on to the next kind.
    const auto* sea = FindBelowClouds(hits, *_cloudValidator, [](const RaycastHit& hit) {
        return hit.GetSceneObject()->Layer() != Layers::Default;
    });
    const auto place =
        sea ? GameUtility::GetNavMeshSamplePosition_Index(c_freeQuestMesh, sea->point) : std::nullopt;
    if (!place) return TapState::None;
    _worldMapManager->StartMoveTo(*place, c_landingDistance);
    ObjectDelegate->OnSelectFreeQuest(*place);
    return TapState::SelectTap;
}

TapState NpcInputFlagger::Select(Hits hits, const Ray&) {
    auto state = TapState::None;
    // Doesn't stop at the first person: the delegate hears of each uncovered one that has a
    // controller. Those without one still claim the tap, so that it doesn't reach what lies behind
    // them.
    for (const auto& hit : hits) {
        if (!IsNpcObject(hit) || IsUnderShownCloud(*_cloudValidator, hit.point)) continue;
        state = TapState::SelectTap;
        if (const auto npc = hit.GetSceneObject()->GetComponent<INpcController>())
            ObjectDelegate->OnSelectNpc(npc);
    }
    return state;
}

TapState ShipInputFlagger::Select(Hits hits, const Ray&) {
    const auto hit = std::ranges::find_if(hits, IsOnShipLayer);
    if (hit == hits.end()) return TapState::None;
    // The tap is claimed even when the object has no ship component.
    if (const auto ship = hit->GetSceneObject()->GetComponent<IShip>()) ObjectDelegate->OnSelectShip(ship);
    return TapState::SelectTap;
}

TapState CloudInputFlagger::Select(Hits hits, const Ray& ray) {
    // The clouds lie on a level plane, so the position of one cell is enough to set it up. The
    // cell is taken where the ray crosses this plane, because on a slanting ray a hit further down
    // has another x and z.
    const auto clouds = Plane::Through(CloudCalculator->ToCloudPos(0, 0), Vector3::Up);
    float distance = 0;
    if (hits.empty() || !clouds.Raycast(ray, distance)) return TapState::None;
    const Vector3 point = ray.GetPoint(distance);
    const CloudTouchResult cell{CloudCalculator->ToWideHeightValue(point.x),
                                CloudCalculator->ToWideHeightValue(point.z)};
    if (!CloudChecker->IsValidCloud(cell.W, cell.H)) return TapState::None;
    ObjectDelegate->OnSelectCloud(cell);
    return TapState::SelectTap;
}

}  // namespace game::world
