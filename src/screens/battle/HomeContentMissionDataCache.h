#pragma once

#include <functional>
#include <memory>
#include <set>

#include "data/records/Enumerations.h"
#include "data/rows/ProgressionRows.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "remote/home/MissionRemoteLogic.h"
#include "screens/battle/ILandmarkMission.h"

namespace game::data {
class MstCharacters;
class MstClientPaths;
class MstMissionGroups;
class MstMissions;
class MstOrnaments;
class MstVignetteDeliveryParameters;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITutorialFreeTrigger;
}
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

// What a mission counts. The server knows more of them.
ENUM(EnumMissionTriggerType, ReachLevelByCharacter = 21, ReachLevelByVignette, ReachRankByCharacter,
     ReachRankByVignette, CheckSns = 39, CharacterLevel = 44, CharacterRank, VignetteLevel, VignetteRank,
     TrainingCount = 53, RankUpCharacterCount = 60, RankUpOrnamentCount, TrainingCharacterCount,
     TrainingOrnamentCount, DailyMissionClearCount = 70, IaaShopReadCount, IaaReadCount, ReadLandmark = 74,
     LoginCount = 76);
ENUM(EnumMissionTabType, Normal, Limited);

// A mission as lists and the home screen show it.
struct UIMissionViewModel {
    std::string Id;
    std::string IconName;  // of the reward, as all of these
    std::string TitleText;
    EnumMissionTriggerType TriggerType{};
    std::string TriggerCondition1, TriggerCondition2;
    data::EnumItemType RewardItemType{};
    int RewardItemNum = 0;
    std::optional<int> RewardItemRarity;  // of characters and ornaments
    int RewardItemRank = 1;
    EnumElementType RewardElementType = EnumElementType::Unknown;
    bool IsReceived = false;
    float ProgressValue = 0;  // 1 and more: achieved
    std::string ProgressText;
    std::string RemainTime;
    std::optional<data::EnumMissionTagType> MissionTagType;
    EnumMissionTabType MissionTabType{};
    bool IsReceivable = false;
    int WorldDisplayPriority = 0;  // 0: never on the home screen
    bool IsColorDiff = false;
    bool ChallengeButtonEnable = false;

    bool IsAchieved() const { return ProgressValue >= 1; }
};

// The mission that the home screen shows, and when it needs to be asked for anew. It lives as long as the
// game runs.
class HomeContentMissionDataCache final : public Object, public Implements<ILandmarkMission> {
public:
    using Mission = std::shared_ptr<const UIMissionViewModel>;
    using MissionList = std::optional<remote::MissionListGetDefaultModel>;

    bool NeedUpdateMissionList = false;
    bool NeedHideMission = false;  // another one is to be shown
    std::function<void(Mission)> OnHomeMissionUpdateNotify;

    // A request that the home and the mission screen share.
    Ref<remote::IMissionListHandler> DequeueMissionListHandler() { return std::move(_missionListHandler); }
    void EnqueueMissionListHandler(Ref<remote::IMissionListHandler> handler) {
        _missionListHandler = std::move(handler);
    }
    Task<MissionList> GetQueueMissionList(CancellationToken token);  // none without a request

    void PutUserMissionGroups(const std::vector<data::UserMissionGroup>& userMissionGroups);
    Mission GetUIMissionViewModel() const { return _currentMission; }  // may be none
    bool HasReceivableMission() const;
    bool HasReceivableLimitedMission() const;

    // What the player has done may have changed the mission that is shown.
    void UpdateIfMissionTriggerIsTraining();
    void UpdateIfMissionTriggerIsIaa();
    void UpdateIfMissionTriggerIsBattle();

    bool IsTargetLandmarkMission(const std::string& landmarkId) const override;
    bool IsClearedLandmarkMission(const std::string& landmarkId) const override;
    void ClearLandmarkMission(const std::string& landmarkId) override;

private:
    using EditableMission = std::shared_ptr<UIMissionViewModel>;

    std::vector<EditableMission> CreateMissions(const std::vector<data::UserMissionGroup>& groups) const;
    UIMissionViewModel CreateMission(const data::UserMission& userMission,
                                     const data::Mission& mission) const;
    bool IsChallengeEnabled(const data::Mission& mission) const;
    std::string GetRemainTimeString(DateTimeOffset reset) const;
    EditableMission GetLandmarkMission(const std::string& landmarkId) const;
    void UpdateNeedUpdateMissionList();

    Inject<data::MstMissionGroups> _mstMissionGroups;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstClientPaths> _mstClientPaths;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;

    Ref<remote::IMissionListHandler> _missionListHandler;
    std::set<std::string> _clearedLandmarks;  // before the server has said so
    std::vector<EditableMission> _missions;   // the first one is shown
    EditableMission _currentMission;
};
using IHomeContentMissionDataCache = HomeContentMissionDataCache;

}  // namespace game::screens
