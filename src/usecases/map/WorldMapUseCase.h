#pragma once

#include "data/records/OtherShip.h"
#include "platform/container/Inject.h"
#include "remote/dungeon/DungeonModels.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/FriendBattleModels.h"
#include "remote/worldmap/WorldMapModels.h"
#include "services/analyzers/DungeonAnalyzer.h"

namespace game::data {
class LastChallengedAreaHolder;
class MstCampaign;
class UserDungeons;
class UserFundPasses;
class UserItems;
class UserPictureBooks;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class DungeonRemoteLogic;
class FriendBattleRemoteLogic;
class MissionRemoteLogic;
class ScenarioRemoteLogic;
class WorldInfoGetRemoteLogic;
struct INotifyWorldMapFlags;
struct IShipRepository;
struct ITutorialStatusSetter;
}  // namespace game::remote
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
}  // namespace game::services
namespace game::ui {
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::world {
class DungeonCluePrepareInfo;
class WorldMapInfoRequester;
class WorldMapManager;
struct IPopUpDungeonSearchSetter;
struct IUserShipPositionGetter;
struct IWorldMapDungeonPresenter;
struct IWorldMapVisualizer;
struct IWorldSecretAreaInfoRequester;
}  // namespace game::world

namespace game::usecases {

// How the server takes a start. Unless it is valid, the dungeon is the one that was asked for.
struct StartDungeonModel {
    enum class Result {
        Valid = 0,
        InValidByOverDueDate = 1,  // the quest isn't there any more
        InValidByNotEnoughStamina = 2,
    };
    Result ResultType = Result::Valid;
    data::UserDungeon UserDungeon;
    std::optional<services::DungeonEndAnalyzeModel> DungeonEndAnalyzeModel;
};
using FriendBattleStartInfoModel = remote::FriendBattleInfoPostDefaultModel;
using StartFriendBattleModel = remote::FriendBattleStartPostDefaultModel;

// Seconds that a battle lasts when the tables don't say so.
struct InGameTimeLimitDefine {
    static constexpr float FriendBattleDefaultTimeLimit = 120;
    static constexpr float RaidDefaultTimeLimit = 120;
    static constexpr float DuelBattleDefaultTimeLimit = 120;
};

// Removes dungeons of the player from the map.
class WorldMapUserDungeonRemover final : public Object {
public:
    void Remove(const std::vector<data::UserDungeon>& dungeons) const;

private:
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::IWorldMapVisualizer> _worldMapVisualizer;
};

// What the screens over the map ask of the server: its news, and the starts of battles.
class WorldMapUseCase final : public Object {
public:
    // With the answers that were fetched ahead, if any.
    Task<> Initialize(CancellationToken token);
    Task<> PostWorldInfoAndUpdateData(CancellationToken token);
    Task<> PostWorldSecretAreaInfoAndUpdateData(CancellationToken token);
    void UpdateData(const std::optional<remote::WorldInfoPostDefaultModel>& info);
    void UpdateDungeons(const std::vector<data::UserDungeon>& dungeons,
                        const std::vector<std::string>& removeDungeonIds);

    // Takes the quest that another player's ship offers.
    Task<std::optional<remote::DungeonAutoSharePostDefaultModel>> DiscoveryDungeonAutoShare(
        data::OtherShip info, CancellationToken token);
    // Gives what the player gets for the story.
    Task<std::vector<data::DisplayObtainInfo>> ReadDungeonScenario(
        std::string scenarioId, std::string dungeonId, data::EnumDungeonType dungeonType,
        Ptr<world::IWorldMapDungeonPresenter> presenter, CancellationToken token);
    Task<> CompleteLandmarkMission(std::string landmarkId);
    void StopWorldInfoPolling() {}  // for screens that go; nothing polls

    // The starts give none when the server has no answer.
    using StartTask = Task<std::optional<StartDungeonModel>>;
    using Samples = std::vector<data::PositionSamplingResult>;
    StartTask StartSurvey(data::UserDungeon userDungeon, world::DungeonCluePrepareInfo dungeonCluePrepareInfo,
                          int selectedDifficultyLevel, CancellationToken token);
    StartTask StartDungeon(data::UserDungeon userDungeon, bool isExistCloud, Samples positionSamplingResults,
                           std::string surveyLog, CancellationToken token);
    StartTask StartFreeQuest(data::UserDungeon userDungeon, std::string worldMapAreaId, bool isExistCloud,
                             Samples positionSamplingResults, std::string surveyLog,
                             int selectedDifficultyLevel, CancellationToken token);
    // None for failures that aren't the quest's.
    static std::optional<StartDungeonModel> CreateExceptionResultData(const std::exception& exception,
                                                                      const data::UserDungeon& userDungeon);

    Task<FriendBattleStartInfoModel> GetFriendBattleStartInfo(std::string friendUserId,
                                                              CancellationToken token);
    Task<StartFriendBattleModel> StartFriendBattle(std::string friendUserId, Vector3 friendPos,
                                                   std::string worldMapAreaId, std::string biomeName,
                                                   std::string sectionId, CancellationToken token);

private:
    int StaminaCost(const data::UserDungeon& userDungeon) const;
    template <class Response>
    data::UserDungeon TakeStart(const Response& response, const data::UserDungeon& asked);
    void HideMarker(const data::UserDungeon& userDungeon) const;

    Inject<world::WorldMapManager> _worldMapManager{Optional};
    Inject<world::IWorldMapVisualizer> _worldMapVisualizer;
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<remote::FriendBattleRemoteLogic> _friendBattleRemoteLogic;
    Inject<remote::WorldInfoGetRemoteLogic> _worldInfoGetRemoteLogic;
    Inject<remote::ScenarioRemoteLogic> _scenarioRemoteLogic;
    Inject<remote::MissionRemoteLogic> _missionRemoteLogic;
    Inject<remote::IShipRepository> _shipRepository;
    Inject<remote::INotifyWorldMapFlags> _notifyWorldMapFlags;
    Inject<remote::ITutorialStatusSetter> _tutorialSetter;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserItems> _userItems;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::LastChallengedAreaHolder> _lastChallengedAreaHolder;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<WorldMapUserDungeonRemover> _userDungeonRemover;
    Inject<world::IUserShipPositionGetter> _userShipPositionGetter;
    Inject<world::IPopUpDungeonSearchSetter> _popUpDungeonSearchSetter;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<world::IWorldSecretAreaInfoRequester> _worldSecretAreaInfoRequester;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<services::IDungeonAnalyzer> _dungeonAnalyzer;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

}  // namespace game::usecases
