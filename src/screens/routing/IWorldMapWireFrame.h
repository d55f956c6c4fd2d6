#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "usecases/battles/BattleResult.h"

namespace game::data {
struct MapBgmPath;
struct SessionDuelBattleResult;
struct UserCloud;
struct UserDungeon;
struct UserFriendFormation;
enum class EnumDuelBattleOpponentType : int32_t;
}  // namespace game::data
namespace game::services {
struct DungeonEndAnalyzeModel;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct StartDungeonModel;
}
namespace game::world {
class DungeonCluePrepareInfo;
class QuestDiscovererController;
}  // namespace game::world

namespace game::screens {

class WorldMapViewController;
struct WorldMapInGameResultParam;

using SurveyPointComboRates = std::map<int, double>;  // by the length of the combo

// What a raid, a friend battle and a duel are entered with, beside the place.
struct RaidBattle {
    int64_t ReceiveExplorerPowerFundPassLevel = 0;
    float TimeLimit = 0;  // seconds
    int BossMaxHp = 0;
    int BossHp = 0;
};
struct FriendBattle {
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t FriendReceiveExplorerPowerFundPassLevel = 0;
    std::string FriendId;
    std::string FriendName;
    std::string FriendBattleChallengerRewardId;
    std::string MapBgmPath;
    float TimeLimit = 0;
};
struct DuelBattle {
    int64_t PlayerReceiveExplorerPowerFundPassLevel = 0;
    int64_t OpponentReceiveExplorerPowerFundPassLevel = 0;
    data::EnumDuelBattleOpponentType OpponentType{};
    std::string OpponentUserId;
    std::string OpponentUserName;
    std::string BaseEventSummary;
    std::string AutoNumberingEventId;
    std::string MapBgmPath;
    float TimeLimit = 0;
    std::string GroundAssetName;  // of the arena
    std::string WallAssetName;
};

// The ways from the world map into battles, and back through their results.
struct IWorldMapWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IWorldMapWireFrame() = default;

    // Battles. The map is covered, then left; a failed start gives the map back as it was.
    // Fails with DungeonExpiredException, NotEnoughStaminaException or the request's failure.
    virtual Task<> ToInGameForAdventure(data::UserDungeon userDungeon,
                                        SurveyPointComboRates surveyPointComboRates,
                                        int selectedDifficultyLevel, CancellationToken token) = 0;
    // Only tells the server of the start.
    virtual Task<usecases::StartDungeonModel> ToInGameLogic(
        data::UserDungeon userDungeon, world::DungeonCluePrepareInfo dungeonCluePrepareInfo,
        int selectedDifficultyLevel, CancellationToken token) = 0;
    virtual Task<> ToTutorialInGame(data::UserDungeon userDungeon,
                                    SurveyPointComboRates surveyPointComboRates, CancellationToken token) = 0;
    virtual Task<> ToIntroductionTutorial() = 0;
    virtual Task<> ToRaid(data::UserDungeon userDungeon, SurveyPointComboRates surveyPointComboRates,
                          data::MapBgmPath mapBgmPath, RaidBattle battle) = 0;
    virtual Task<> ToFriendBattle(data::UserDungeon userDungeon, data::UserFriendFormation friendFormation,
                                  FriendBattle battle) = 0;
    virtual Task<> ToDuelBattle(data::UserDungeon userDungeon, data::UserFriendFormation friendFormation,
                                DuelBattle battle) = 0;

    // Results
    virtual Task<> ToResult(Ptr<WorldMapViewController> viewController, CancellationToken token) = 0;
    virtual Task<> ToWorldMapInGameResult(Parent parent,
                                          std::shared_ptr<WorldMapInGameResultParam> param) = 0;
    virtual Task<> ToDuelBattleResult(Parent parent, data::SessionDuelBattleResult session,
                                      CancellationToken token) = 0;
    // None unless the battle was won.
    virtual std::shared_ptr<WorldMapInGameResultParam> CreateWorldMapInGameResultParam(
        const usecases::SurveyResult& result, std::function<Task<>()> preloadFunc) = 0;

    // Other scenes over the map
    virtual Task<> ToTitle() = 0;
    virtual Task<> ToEnemyEvent(Ptr<world::QuestDiscovererController> questDiscovererController,
                                std::function<void()> onEndEvent) = 0;
    virtual Task<> ToGlobalUI() = 0;
    virtual Task<> ToResultResumeGlobalUI() = 0;
    virtual Task<> ToIntroductionTutorialWorldMapStart() = 0;
    virtual Task<> ToMembershipForm() = 0;
    virtual void CloseAllModal() = 0;

    // Windows
    virtual Task<> ToDataLink(Parent parent) = 0;  // ends when it is shown
    // True when the player wants to dig there.
    virtual Task<bool> ToLandmark(Parent parent, std::string title, std::string message,
                                  bool hasLandmarkEffect, std::function<void()> onAppear = {}) = 0;
    // True when the clues are to be drawn again. The player may have said so for good.
    virtual Task<bool> ShowReDrawClueWindow(Parent parent, bool isControlCancel) = 0;
    virtual Task<bool> ShowAdSkipGuideWindow(Parent parent, CancellationToken token) = 0;
};

// From the start of the game back into a battle that was interrupted.
struct IDownloadWireFrame {
    virtual ~IDownloadWireFrame() = default;
    virtual Task<> ToInGame(data::UserDungeon dungeon,
                            services::DungeonEndAnalyzeModel dungeonEndAnalyzeModel,
                            int64_t receiveExplorerPowerFundPassLevel,
                            SurveyPointComboRates surveyPointComboRates, data::MapBgmPath mapBgmPath,
                            std::vector<data::UserCloud> addOpenClouds) = 0;
    virtual Task<> ToRaid(data::UserDungeon userDungeon, SurveyPointComboRates surveyPointComboRates,
                          data::MapBgmPath mapBgmPath, RaidBattle battle) = 0;
    virtual Task<> ToDuelBattle(data::UserDungeon userDungeon, data::UserFriendFormation opponentFormation,
                                DuelBattle battle) = 0;
    // The map then begins as after a battle that was given up.
    virtual void SwitchRetireEntry(std::string userDungeonId, data::UserDungeon userDungeon) = 0;
};

}  // namespace game::screens
