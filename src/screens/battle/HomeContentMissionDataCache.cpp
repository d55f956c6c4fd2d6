/*
 * Keeps the missions from the server as a sorted list and picks the first one for the home screen.
 * PutUserMissionGroups rebuilds the list and decides whether the shown mission has to change.
 * Deeds of the player drop the queued request and may ask for a new list. Landmark missions can be
 * marked as cleared locally, and that mark outlasts a rebuilt list.
 */
#include "screens/battle/HomeContentMissionDataCache.h"

#include <algorithm>
#include <limits>

#include "data/master/ProgressionAccessors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"

namespace game::screens {

using Trigger = EnumMissionTriggerType;

// The list

Task<HomeContentMissionDataCache::MissionList> HomeContentMissionDataCache::GetQueueMissionList(
    CancellationToken token) {
    // Held in a local, so the wait stays with this request even if the member is taken or replaced
    // meanwhile.
    const Ptr<remote::IMissionListHandler> handler = _missionListHandler;
    if (!handler) co_return std::nullopt;
    co_return co_await handler->Get(std::move(token));
}

void HomeContentMissionDataCache::PutUserMissionGroups(
    const std::vector<data::UserMissionGroup>& userMissionGroups) {
    _missions = CreateMissions(userMissionGroups);
    auto next = _missions.empty() ? nullptr : _missions.front();
    // Looking at the front is enough because of the order: if it is received, all are, and if its
    // priority is 0, no open mission has a higher one.
    if (next && (next->WorldDisplayPriority == 0 || next->IsReceived)) next = nullptr;

    const auto& shown = _currentMission;
    // A missing mission on either side counts as a change, and so does progress from 2 to 3 in the
    // same mission. Without a change the old object stays in place.
    NeedHideMission = !shown || !next || shown->Id != next->Id ||
                      shown->ProgressValue != next->ProgressValue ||
                      shown->IsReceivable != next->IsReceivable;
    if (NeedHideMission) _currentMission = std::move(next);
}

// Those that can still bring something come first.
static auto OrderOf(const UIMissionViewModel& mission) {
    const auto tagOrder = [&] {
        using Tag = data::EnumMissionTagType;
        constexpr int last = std::numeric_limits<int>::max();
        if (!mission.MissionTagType) return last;
        // Checked before the tag, so a limited mission with the Beginner tag ranks 2, not 0. One
        // without a tag ranks last even if it is limited.
        if (mission.MissionTabType == EnumMissionTabType::Limited) return 2;
        switch (*mission.MissionTagType) {
            case Tag::Beginner:
                return 0;
            case Tag::Daily:
                return 1;
            case Tag::TermEvent:
                return 2;
            default:
                return last;
        }
    };
    // Compared from left to right: unreceived before received, then the higher priority, which is
    // why it is negated, then the tag. So (false, -5, 1) comes before (false, -3, 0), and both
    // before (true, -9, 0).
    return std::tuple(mission.IsReceived, -mission.WorldDisplayPriority, tagOrder());
}

std::vector<HomeContentMissionDataCache::EditableMission> HomeContentMissionDataCache::CreateMissions(
    const std::vector<data::UserMissionGroup>& groups) const {
    std::vector<EditableMission> missions;
    for (const auto& userGroup : groups) {
        const auto* group = _mstMissionGroups->GetByDate(userGroup.Id, _timeProvider->TimeOffset());
        // Groups that the master data doesn't give for the current time offset are left out with
        // all their missions.
        if (!group) continue;
        for (const auto& userMission : userGroup.MissionList) {
            const auto* row = _mstMissions->Get(userMission.MissionId);
            if (!row || row->IsEmpty()) continue;
            auto mission = _describer.Describe(userMission, *row);
            mission.WorldDisplayPriority = row->WorldDisplayPriority;
            // The time left belongs to the group, so all its missions share the same reset.
            mission.RemainTime = _describer.RemainTimeUntil(userGroup.ResetAtOffset());
            mission.MissionTagType = group->TagType;
            mission.MissionTabType = static_cast<EnumMissionTabType>(group->MissionListType);
            missions.push_back(std::make_shared<UIMissionViewModel>(std::move(mission)));
        }
    }
    // Stable, so missions of equal rank keep the order in which they arrived.
    StableSort(missions, [](const auto& a, const auto& b) { return OrderOf(*a) < OrderOf(*b); });
    return missions;
}

bool HomeContentMissionDataCache::HasReceivableMission() const {
    return std::ranges::any_of(_missions, [](const auto& mission) { return mission->IsReceivable; });
}
bool HomeContentMissionDataCache::HasReceivableLimitedMission() const {
    return std::ranges::any_of(_missions, [](const auto& mission) {
        return mission->IsReceivable && mission->MissionTabType == EnumMissionTabType::Limited;
    });
}

// What the player does

static bool IsTraining(Trigger trigger) {
    // Built once, at the first call.
    static const std::set s_training{
        Trigger::ReachLevelByCharacter, Trigger::ReachLevelByVignette, Trigger::ReachRankByCharacter,
        Trigger::ReachRankByVignette,   Trigger::CharacterLevel,       Trigger::VignetteLevel,
        Trigger::CharacterRank,         Trigger::VignetteRank,         Trigger::TrainingCount,
        Trigger::RankUpCharacterCount,  Trigger::RankUpOrnamentCount,  Trigger::TrainingCharacterCount,
        Trigger::TrainingOrnamentCount};
    return s_training.contains(trigger);
}
static bool IsAdvertisement(Trigger trigger) {
    return trigger == Trigger::IaaShopReadCount || trigger == Trigger::IaaReadCount;
}
static bool IsBattle(Trigger trigger) {
    // Defined by what it is not: a trigger that is new to the enum counts as battle until it is
    // excluded here or in one of the two checks above.
    return !IsTraining(trigger) && !IsAdvertisement(trigger) && trigger != Trigger::DailyMissionClearCount &&
           trigger != Trigger::ReadLandmark && trigger != Trigger::LoginCount && trigger != Trigger::CheckSns;
}

void HomeContentMissionDataCache::UpdateIfMissionTriggerIsTraining() { NoteDeed(IsTraining); }
void HomeContentMissionDataCache::UpdateIfMissionTriggerIsIaa() { NoteDeed(IsAdvertisement); }
void HomeContentMissionDataCache::UpdateIfMissionTriggerIsBattle() { NoteDeed(IsBattle); }

void HomeContentMissionDataCache::NoteDeed(bool (*isCounted)(Trigger)) {
    _missionListHandler = nullptr;  // its list is older than the deed
    const auto& shown = _currentMission;
    // Only a mission that is still open can be moved on by the deed. The flag is only raised here,
    // never lowered.
    if (shown && isCounted(shown->TriggerType) && !shown->IsReceived && !shown->IsAchieved())
        NeedUpdateMissionList = true;
}

// Landmarks

HomeContentMissionDataCache::EditableMission HomeContentMissionDataCache::GetLandmarkMission(
    const std::string& landmarkId) const {
    // Takes the first landmark mission in the sorted order and only then compares its landmark. A
    // later one for the same landmark isn't found.
    const auto mission = std::ranges::find(_missions, Trigger::ReadLandmark,
                                           [](const auto& each) { return each->TriggerType; });
    return mission != _missions.end() && (*mission)->TriggerCondition1 == landmarkId ? *mission : nullptr;
}

bool HomeContentMissionDataCache::IsTargetLandmarkMission(const std::string& landmarkId) const {
    return GetLandmarkMission(landmarkId) != nullptr;
}

bool HomeContentMissionDataCache::IsClearedLandmarkMission(const std::string& landmarkId) const {
    const auto mission = GetLandmarkMission(landmarkId);
    // The local set answers for a rebuilt list in which the server doesn't yet count the landmark.
    // It helps only while a mission for the landmark is still found.
    return mission &&
           (mission->IsReceivable || mission->IsReceived || _clearedLandmarks.contains(landmarkId));
}

void HomeContentMissionDataCache::ClearLandmarkMission(const std::string& landmarkId) {
    const auto mission = GetLandmarkMission(landmarkId);
    if (!mission) return;
    // A mission that is already receivable or received keeps its values, so a repeated call only
    // notifies again.
    if (!mission->IsReceivable && !mission->IsReceived) {
        mission->ProgressValue = 1;
        mission->IsReceivable = true;
        _clearedLandmarks.insert(landmarkId);
    }
    if (OnHomeMissionUpdateNotify) OnHomeMissionUpdateNotify(mission);
}

}  // namespace game::screens
