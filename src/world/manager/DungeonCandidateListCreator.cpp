/*
 * Fills a candidate list with pictures, taken after whatever would cover the places has been
 * hidden. A new survey gets its places from the prepared proposals, while a resumed or reloaded
 * one gets them from the clues, which are changed on the way. Places and clouds go into separate
 * lists, each in input order, because clues refer to them by index. The picture of the surveyed
 * dungeon is added last, and a reload leaves it out.
 */
#include "world/manager/DungeonCandidateListCreator.h"

#include "platform/log/Log.h"
#include "platform/text/Format.h"
#include "world/manager/CloudManager.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapAreaController.h"

namespace game::world {

DungeonCandidateListRef DungeonCandidateListCreator::CreateDungeonCandidates(
    const data::UserDungeon& userDungeon, const DungeonCluePrepareInfo& dungeonCluePrepareInfo) const {
    auto list = std::make_shared<DungeonCandidateList>();
    CaptureClouds(*list, dungeonCluePrepareInfo.OriginCloudPositionList());
    CaptureDungeons(*list, dungeonCluePrepareInfo.OriginSampleDungeons());
    CaptureResult(*list, userDungeon);
    return list;
}
DungeonCandidateListRef DungeonCandidateListCreator::CreateResumeDungeonCandidates(
    const data::UserDungeon& userDungeon, Clues& availableClues,
    std::span<const Vector3> cloudPositions) const {
    auto list = CreateReloadDungeonCandidates(availableClues, cloudPositions);
    CaptureResult(*list, userDungeon);
    return list;
}
DungeonCandidateListRef DungeonCandidateListCreator::CreateReloadDungeonCandidates(
    Clues& availableClues, std::span<const Vector3> cloudPositions) const {
    auto list = std::make_shared<DungeonCandidateList>();
    CaptureClues(*list, availableClues);
    CaptureClouds(*list, cloudPositions);
    return list;
}

void DungeonCandidateListCreator::SetShowCloud(bool isShown) const { CloudManager->SetShowCloud(isShown); }

Ref<Texture> DungeonCandidateListCreator::Capture(const Vector3& position) const {
    return WorldMapCaptureController
               ? WorldMapCaptureController->GetCaptureTexture2D(position, CaptureType::Normal)
               : nullptr;
}

void DungeonCandidateListCreator::CaptureClouds(DungeonCandidateList& list,
                                                std::span<const Vector3> positions) const {
    list.ExistsCloud = !positions.empty();
    if (positions.empty()) return;
    SetShowCloud(false);
    // The guard brings the clouds back on every way out of the function, an exception included.
    const auto shown = OnRelease([this] { SetShowCloud(true); });
    for (const auto& position : positions) {
        // A cloud is added even when its picture is null, so that the indices still match the
        // positions passed in.
        list.AddCloud(position, Capture(position));
        Log::Info(Format("DungeonCandidateListCreator:({0:F2}, {1:F2}, {2:F2})", position.x, position.y,
                         position.z));
    }
}

void DungeonCandidateListCreator::CaptureDungeons(DungeonCandidateList& list,
                                                  std::vector<data::UserDungeon> dungeons) const {
    // Both handles are held until the function ends, which spans all the pictures of the loop.
    const auto markers = _worldMapManager->HideDungeonsForCapture(nullptr);
    const auto pin = _worldMapManager->HideTapPin();
    for (auto& dungeon : dungeons) {
        // The picture must be taken before the dungeon is moved into the list, as its position is
        // read here.
        auto capture = Capture(dungeon.VPosition());
        list.Add(std::move(dungeon), std::move(capture));
    }
}

void DungeonCandidateListCreator::CaptureClues(DungeonCandidateList& list, Clues& clues) const {
    std::vector<data::UserDungeon> dungeons;
    for (auto& clue : clues) {
        // The id is the index that the dungeon is about to get in the list. This holds because the
        // list has no dungeons yet and CaptureDungeons adds them in this order: the third clue
        // gets "2".
        clue.PositionCaptureId = std::to_string(dungeons.size());
        // A clue without a dungeon is given a default one, so that it still takes up an index.
        auto& dungeon = clue.UserDungeon ? *clue.UserDungeon : clue.UserDungeon.emplace();
        const Vector3 position = dungeon.VPosition();
        const auto area = WorldMapAreaList->UpdateCurrentWorldMapArea(position);
        dungeon.WorldMapAreaId = area ? area->WorldMapAreaId() : "";
        dungeon.WorldMapSectionId = SectionController::GetID(position);
        dungeons.push_back(dungeon);
    }
    CaptureDungeons(list, std::move(dungeons));
}

void DungeonCandidateListCreator::CaptureResult(DungeonCandidateList& list,
                                                const data::UserDungeon& userDungeon) const {
    const auto markers =
        _worldMapManager->HideDungeonsForCapture(_worldMapManager->GetDungeonPresenter(userDungeon));
    // A free quest has its tap pin shown for the picture; the handle has to outlive SetResult.
    const auto pin = userDungeon.IsFreeQuest()
                         ? _worldMapManager->ShowTapPin(userDungeon.VPosition(), userDungeon.Element())
                         : nullptr;
    auto [plain, forShare] = _worldMapManager->SetResult(userDungeon);
    list.AddResultCapture(std::move(plain), std::move(forShare));
}

}  // namespace game::world
