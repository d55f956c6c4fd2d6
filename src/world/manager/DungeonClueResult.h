#pragma once

#include "data/records/DungeonPlay.h"
#include "data/rows/DungeonObjectRows.h"
#include "world/manager/DungeonCandidateList.h"

namespace game::world {

// A clue that the player may choose, with a picture of where it leads.
struct DungeonClueResultInfo {
    data::UserClue UserClue;
    Ref<Texture> Capture;

    const data::Clue& Clue() const { return UserClue.ClueMasterData(); }
    int Quality() const { return static_cast<int>(Clue().Quality); }
    std::string Title() const { return UserClue.Title(); }
    std::string Description() const { return UserClue.Description(); }
    const std::string& UserClueId() const { return UserClue.Id; }
    const std::string& MstClueId() const { return UserClue.ClueId; }
    data::EnumClueCategory Category() const { return Clue().Category(); }
    const data::UserDungeon& UserDungeon() const;  // the empty one without one
    const std::string& PositionCaptureId() const { return UserClue.PositionCaptureId; }
    bool IsSilhouette() const;  // of an enemy that the player hasn't met
    bool IsCoinRewardClue() const;
    bool IsCoinSearchClue() const;
    bool IsCoinClue() const { return IsCoinRewardClue() || IsCoinSearchClue(); }
};

// The clues that a survey has brought, joined to the pictures of the places that they have chosen.
class DungeonClueResult {
public:
    DungeonClueResult(std::vector<data::UserClue> resultAvailableClues,
                      std::vector<data::UserClue> resultClueHistories,
                      DungeonCandidateListRef dungeonCandidateList, bool isReDraw)
        : ResultAvailableClues(std::move(resultAvailableClues)),
          ResultClueHistories(std::move(resultClueHistories)),
          DungeonCandidateList(std::move(dungeonCandidateList)),
          IsReDraw(isReDraw) {}

    std::vector<data::UserClue> ResultAvailableClues, ResultClueHistories;
    DungeonCandidateListRef DungeonCandidateList;
    bool IsReDraw = false;

    void SetUpDungeonClueResultInfo();  // leaves out clues without a picture
    const std::vector<DungeonClueResultInfo>& DungeonClueResultInfos() const {
        return _dungeonClueResultInfos;
    }
    bool IsUnexploredLandOnly() const;

    // Clues into unexplored land show the cloud of this index. After the set-up they know it themselves.
    Ref<Texture> GetCapture(const data::UserClue& userClue, int cloudIndex) const;
    Ref<Texture> GetCapture(const data::UserClue& userClue) const;
    const data::UserDungeon* GetSamplingDungeon(const data::UserClue& userClue) const;  // or none
    Ref<Texture> GetCloudClueCapture(int index) const;
    std::optional<Vector3> GetCloudPosition(int index) const;  // of an entry that leads into a cloud

    void DestroyCapture();  // of the entries

private:
    std::vector<DungeonClueResultInfo> _dungeonClueResultInfos;
};

}  // namespace game::world
