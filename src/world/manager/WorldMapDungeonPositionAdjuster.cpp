/*
 * Settles overlaps in two passes over the quest grid. In the first a marker keeps its spot, moves
 * to another, or gives up and is either put aside as a popup or destroyed. The second seeks places
 * for the popups once the others have settled. Moves go through MoveTo, which updates marker,
 * record and grid at once, so later markers are judged against the new layout, and which collects
 * what Report sends at the end.
 */
#include "world/manager/WorldMapDungeonPositionAdjuster.h"

#include <algorithm>

#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "world/manager/CloudManager.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudChecker.h"
#include "world/map/DungeonController.h"
#include "world/map/IWorldMapPositionSearcher.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"

namespace game::world {

static bool IsTinyDifference(const Vector3& a, const Vector3& b) {
    // Judged per axis: a shift of 0.0005 in x alone is tiny, one of 0.002 is not.
    constexpr float c_tiny = 0.001f;
    return std::abs(a.x - b.x) <= c_tiny && std::abs(a.y - b.y) <= c_tiny && std::abs(a.z - b.z) <= c_tiny;
}

// Giants, and quests that are always there, have no date: one of them has to yield, and always the same.
static bool IsNewer(const data::UserDungeon& a, const data::UserDungeon& b) {
    // With dates 10 and 20 the second is newer; with equal dates the higher ID wins.
    return a.CreatedAt() != b.CreatedAt() ? a.CreatedAt() > b.CreatedAt() : a.ID() > b.ID();
}

void WorldMapDungeonPositionAdjuster::DoAdjustDungeonPositions(const Markers& markers,
                                                               const CancellationToken& token) {
    Moved moved;
    Markers popups;
    for (const auto& marker : markers) {
        // Main dungeons stay put. A quest listed twice isn't handled again once its move has been
        // noted.
        if (!marker || marker->IsMainDungeon() || std::ranges::count(moved, marker->UserDungeon())) continue;
        if (CloudManager->CloudChecker()->IsValidCloud(marker->UserDungeon()->VPosition())) continue;
        Adjust(marker, moved, popups);
    }
    for (const auto& marker : popups) {
        const Vector3 place = WorldMapManager->SearchPopupQuestPosition(marker);
        // The search may give back the old place; then the popup stays where it is.
        if (place == marker->UserDungeon()->VPosition()) continue;
        MoveTo(marker, place, moved);
        if (const auto discoverer = marker->WorldMapQuestDiscovererPresenter()) discoverer->Warp(place);
    }
    Report(moved, token);
}

void WorldMapDungeonPositionAdjuster::Adjust(const Ptr<DungeonController>& marker, Moved& moved,
                                             Markers& popups) {
    // The spot is free, so only the floor position is set anew; MoveTo ignores it if nothing
    // changes.
    if (WorldMapQuestGrid->CanSet(*marker))
        return MoveTo(marker, WorldMapPositionSearcher->ReSetFloorPosition(*marker), moved);

    const auto getOut = [&] {
        MoveTo(marker, WorldMapPositionSearcher->ReSetMovablePosition(*marker, *WorldMapQuestGrid), moved);
    };
    const auto& dungeon = marker->UserDungeon();
    bool isOnMarker = false, isOnNewer = false, isOnOther = false;
    for (const auto& value : WorldMapQuestGrid->GetOverlapped(*marker)) {
        const auto other = value ? Cast<DungeonController>(value) : nullptr;
        if (!other) {
            // Whatever isn't a dungeon marker is not moved by this class, so this marker has to
            // go.
            isOnOther = true;
            continue;
        }
        isOnMarker = true;
        isOnNewer |= IsNewer(*other->UserDungeon(), *dungeon);
    }
    if (!isOnMarker) return getOut();
    if (!isOnNewer && !isOnOther) return;  // the older ones move when their turn comes
    getOut();
    // Only a marker that stood on a newer one can be given up. Say A dates from 10 and B from 20:
    // B stays, A moves, and if A still doesn't fit, it becomes a popup or is destroyed.
    if (!isOnNewer || WorldMapQuestGrid->CanSet(*marker)) return;
    if (dungeon->IsPopupActive() || dungeon->IsPopupReady()) {
        popups.push_back(marker);
    } else {
        WorldMapManager->DestroyDungeonPresenter(marker);
    }
}

void WorldMapDungeonPositionAdjuster::MoveTo(const Ptr<DungeonController>& marker, const Vector3& position,
                                             Moved& moved) {
    const auto dungeon = marker->UserDungeon();
    const Vector3 before = dungeon->VPosition();
    if (position == before) return;
    OverridePosition(marker, position);
    // A tiny move is applied all the same, but not reported to the server.
    if (!IsTinyDifference(position, before) && !std::ranges::count(moved, dungeon)) moved.push_back(dungeon);
}

void WorldMapDungeonPositionAdjuster::OverridePosition(const Ptr<DungeonController>& marker,
                                                       const Vector3& position) {
    marker->OverridePosition(position);
    marker->UserDungeon()->SetVPosition(position);
    if (const auto discoverer = marker->WorldMapQuestDiscovererPresenter())
        discoverer->OnChangeBaseDungeonPosition(position);
    // Comes last, so that the marker already has its new position when the grid takes it.
    WorldMapQuestGridRegister->RegisterQuest(marker);
}

void WorldMapDungeonPositionAdjuster::Report(const Moved& moved, const CancellationToken& token) {
    std::vector<data::DungeonPosition> positions;
    for (const auto& dungeon : moved) {
        data::DungeonPosition position{dungeon->UserDungeonId, dungeon->Position, dungeon->BiomeName};
        if (!position.InvalidPosition()) positions.push_back(std::move(position));
    }
    // Sent as one request that nobody waits for.
    if (!positions.empty())
        SetDungeonInfoRemoteLogic->DungeonSetDungeonPositionPost(positions, token).Forget();
}

}  // namespace game::world
