/*
 * Joins the clues of a survey with the pictures in the candidate list. SetUpDungeonClueResultInfo
 * has to run first: it builds the entries that the later queries read, leaves out clues without a
 * picture, and renumbers clues into unexplored land so that their id counts clouds.
 */
#include "world/manager/DungeonClueResult.h"

#include "platform/text/Number.h"

namespace game::world {

static int CaptureIndex(const data::UserClue& userClue) {
    // Text that is no number becomes -1, an index for which the candidate list returns null.
    return TryParse<int>(userClue.PositionCaptureId).value_or(-1);
}
static bool IsIntoUnexploredLand(const data::UserClue& userClue) {
    return userClue.ClueMasterData().IsContainsUnexploredLandType();
}

const data::UserDungeon& DungeonClueResultInfo::UserDungeon() const {
    // The shared empty record lets callers read fields without asking whether the clue has a
    // dungeon.
    return UserClue.UserDungeon ? *UserClue.UserDungeon : data::UserDungeon::Empty;
}
bool DungeonClueResultInfo::IsSilhouette() const {
    return UserDungeon().IsUnregisteredEnemy && !UserDungeon().GetModelIconName().empty();
}
bool DungeonClueResultInfo::IsCoinRewardClue() const {
    return Category() == data::EnumClueCategory::Reward &&
           UserDungeon().Type() == data::EnumDungeonType::LotCoinQuest;
}
bool DungeonClueResultInfo::IsCoinSearchClue() const {
    return Category() == data::EnumClueCategory::Search && Clue().IsCoinSearchClueIcon();
}

void DungeonClueResult::SetUpDungeonClueResultInfo() {
    _dungeonClueResultInfos.clear();
    int cloudIndex = 0;
    for (auto& clue : ResultAvailableClues) {
        auto capture = GetCapture(clue, cloudIndex);
        if (!capture) continue;
        // The sample is looked up by the id the clue came with, so this must precede the
        // renumbering below.
        if (const auto* sample = GetSamplingDungeon(clue); sample && clue.UserDungeon) {
            clue.UserDungeon->WorldMapAreaId = sample->WorldMapAreaId;
            clue.UserDungeon->WorldMapSectionId = sample->WorldMapSectionId;
        }
        // With three samples, a cloud clue can arrive with id 3, counted after them; the first one
        // becomes "0" here, its index among the clouds. The entry is copied afterwards and so
        // carries the new id.
        if (IsIntoUnexploredLand(clue)) clue.PositionCaptureId = std::to_string(cloudIndex++);
        _dungeonClueResultInfos.push_back({clue, std::move(capture)});
    }
}

bool DungeonClueResult::IsUnexploredLandOnly() const {
    // Clues dropped for want of a picture do not count here.
    return _dungeonClueResultInfos.size() == 1 &&
           IsIntoUnexploredLand(_dungeonClueResultInfos.front().UserClue);
}

Ref<Texture> DungeonClueResult::GetCapture(const data::UserClue& userClue, int cloudIndex) const {
    if (IsIntoUnexploredLand(userClue)) return GetCloudClueCapture(cloudIndex);
    const auto* place = DungeonCandidateList->Item(CaptureIndex(userClue));
    return place ? place->Capture : nullptr;
}
Ref<Texture> DungeonClueResult::GetCapture(const data::UserClue& userClue) const {
    return GetCapture(userClue, CaptureIndex(userClue));
}
const data::UserDungeon* DungeonClueResult::GetSamplingDungeon(const data::UserClue& userClue) const {
    const auto* place = DungeonCandidateList->Item(CaptureIndex(userClue));
    return place ? &place->UserDungeon : nullptr;
}
Ref<Texture> DungeonClueResult::GetCloudClueCapture(int index) const {
    const auto* cloud = DungeonCandidateList->GetCloudPosition(index);
    return cloud ? cloud->Capture : nullptr;
}
std::optional<Vector3> DungeonClueResult::GetCloudPosition(int index) const {
    // The index counts the entries; the id of the clue found there then serves as the index of the
    // cloud.
    if (index < 0 || index >= static_cast<int>(_dungeonClueResultInfos.size())) return std::nullopt;
    const auto& clue = _dungeonClueResultInfos[static_cast<size_t>(index)].UserClue;
    const auto* cloud = DungeonCandidateList->GetCloudPosition(CaptureIndex(clue));
    return cloud ? std::optional(cloud->Position) : std::nullopt;
}

void DungeonClueResult::DestroyCapture() {
    // The entries stay, and the candidate list keeps its own references to the pictures.
    for (auto& info : _dungeonClueResultInfos) info.Capture = nullptr;
}

}  // namespace game::world
