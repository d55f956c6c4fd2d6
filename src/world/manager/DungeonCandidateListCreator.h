#pragma once

#include <span>

#include "data/records/DungeonPlay.h"
#include "platform/container/Inject.h"
#include "world/manager/DungeonCandidateList.h"

namespace game::world {

class CloudManager;
class DungeonCluePrepareInfo;
class WorldMapAreaList;
class WorldMapManager;
struct IWorldMapCaptureController;

// Takes the pictures for the result of a survey. Only the places themselves are in them: markers, the tap pin
// or the clouds are out of sight for that moment.
class DungeonCandidateListCreator final : public Object {
public:
    using Clues = std::vector<data::UserClue>;  // each learns the index of its place

    DungeonCandidateListRef CreateDungeonCandidates(
        const data::UserDungeon& userDungeon, const DungeonCluePrepareInfo& dungeonCluePrepareInfo) const;
    // For a result without the list that was made before its survey.
    DungeonCandidateListRef CreateResumeDungeonCandidates(const data::UserDungeon& userDungeon,
                                                          Clues& availableClues,
                                                          std::span<const Vector3> cloudPositions) const;
    DungeonCandidateListRef CreateDungeonCandidatesForResultPage2(
        Clues& userClues, std::span<const Vector3> cloudPositions) const {
        return CreateReloadDungeonCandidates(userClues, cloudPositions);
    }
    DungeonCandidateListRef CreateReloadDungeonCandidates(Clues& availableClues,
                                                          std::span<const Vector3> cloudPositions) const;
    void SetShowCloud(bool isShown) const;

private:
    Ref<Texture> Capture(const Vector3& position) const;  // none without a camera
    void CaptureClouds(DungeonCandidateList& list, std::span<const Vector3> positions) const;
    void CaptureDungeons(DungeonCandidateList& list, std::vector<data::UserDungeon> dungeons) const;
    void CaptureClues(DungeonCandidateList& list, Clues& clues) const;
    void CaptureResult(DungeonCandidateList& list, const data::UserDungeon& userDungeon) const;

    Inject<WorldMapManager> _worldMapManager;
    Inject<world::CloudManager> CloudManager;
    Inject<world::WorldMapAreaList> WorldMapAreaList;
    Inject<IWorldMapCaptureController> WorldMapCaptureController{Optional};
};

}  // namespace game::world
