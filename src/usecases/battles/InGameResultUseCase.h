#pragma once

#include "data/master/WorldMapAccessors.h"
#include "data/records/BattleLog.h"
#include "remote/dungeon/DungeonModels.h"
#include "remote/dungeon/DungeonResultModels.h"
#include "usecases/common/Grants.h"

namespace game::data {
class InGameNoticeDataCache;
class SevenDaysMissionParameterStore;
class UserDungeons;
class UserFixedLocationQuestses;
struct IGameSessionStore;
struct InGameTutorialQuest;
struct SurveyLogModel;
struct UserStageDrop;
}  // namespace game::data
namespace game::remote {
class DungeonRemoteLogic;
class TutorialRemoteLogic;
struct ITutorialStatusSetter;
}  // namespace game::remote
namespace game::world {
class DungeonCandidateList;
class DungeonImageUploader;
struct IWorldMapCheckBadgeRequesterReset;
}  // namespace game::world

// Reports how a battle on the world map has ended, and gives the player what it brings.
namespace game::usecases {

class ReachLatestMainDungeonFlag;

struct IInGameResultUseCase {
    virtual ~IInGameResultUseCase() = default;
    virtual Task<remote::InGameResultModel> RequestGameClear(data::UserDungeon userDungeon, int coin,
                                                             data::SurveyPoint surveyPoint,
                                                             std::vector<std::string> dropIds,
                                                             data::InGameLog inGameLog, std::string surveyLog,
                                                             std::vector<data::UserCloud> userClouds,
                                                             data::BattleLog battleLog,
                                                             std::vector<std::string> discoverySkillIds) = 0;
    virtual Task<> RequestGameOver(std::shared_ptr<const data::UserDungeon> userDungeon) = 0;  // may be none
};

class InGameResultUseCase final : public Object, public Implements<IInGameResultUseCase> {
public:
    static constexpr float UploadTimeout = 5;  // seconds that the player waits for the dungeon's picture

    Task<remote::InGameResultModel> RequestGameClear(data::UserDungeon userDungeon, int coin,
                                                     data::SurveyPoint surveyPoint,
                                                     std::vector<std::string> dropIds,
                                                     data::InGameLog inGameLog, std::string surveyLog,
                                                     std::vector<data::UserCloud> userClouds,
                                                     data::BattleLog battleLog,
                                                     std::vector<std::string> discoverySkillIds) override;
    Task<> RequestGameOver(std::shared_ptr<const data::UserDungeon> userDungeon) override;

private:
    void FetchRankUpUserIds(const remote::DungeonEndPostDefaultModel& response,
                            remote::InGameResultModel& result) const;
    void ApplyToStores(const remote::DungeonEndPostDefaultModel& response);
    void ReceiveRewards(const remote::DungeonEndPostDefaultModel& response, bool isNewMainDungeon);
    Task<> UploadQuestImage(std::string screenshotUploadUrl);

    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<world::DungeonImageUploader> _dungeonImageUploader;
    Inject<ReachLatestMainDungeonFlag> _reachLatestMainDungeonFlagSetter;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserFixedLocationQuestses> _userFixedLocationQuests;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::SevenDaysMissionParameterStore> _sevenDaysMissionParameterStore;
    Inject<GrantReceiver> _grantReceiver;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<remote::ITutorialStatusSetter> _tutorialSetter;
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;
    Inject<data::InGameNoticeDataCache> _inGameNoticeSetter;
};

// Finds the row of a quest that belongs to the tutorial; none for others.
struct ITutorialQuestGetter {
    virtual ~ITutorialQuestGetter() = default;
    virtual const data::InGameTutorialQuest* FindInGameTutorialQuest(
        const data::UserDungeon& userDungeon) const = 0;
};

// Of the first quest of all. The server gives the same for it, however it went.
class InGameResultUseCase_TutorialMain01_01_01 final : public Object,
                                                       public Implements<IInGameResultUseCase> {
public:
    Task<remote::InGameResultModel> RequestGameClear(data::UserDungeon userDungeon, int coin,
                                                     data::SurveyPoint surveyPoint,
                                                     std::vector<std::string> dropIds,
                                                     data::InGameLog inGameLog, std::string surveyLog,
                                                     std::vector<data::UserCloud> userClouds,
                                                     data::BattleLog battleLog,
                                                     std::vector<std::string> discoverySkillIds) override;
    Task<> RequestGameOver(std::shared_ptr<const data::UserDungeon> userDungeon) override;  // not supported

private:
    static constexpr int AddTutorialItemNum = 1;

    Inject<remote::TutorialRemoteLogic> _tutorialRemoteLogic;
    Inject<ITutorialQuestGetter> _tutorialQuestGetter;
    Inject<GrantReceiver> _grantReceiver;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<remote::ITutorialStatusSetter> _tutorialSetter;
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;
};

// Turns what a battle has yielded into what its report asks for.
class InGameResultRequestInfoTranslator final : public Object {
public:
    static std::vector<std::string> FindDropItemIds(const std::vector<data::UserStageDrop>& userStageDrops);
    static data::SurveyPoint CreateSurveyPoint(const std::vector<data::UserStageDrop>& userStageDrops);
    // With the clouds of the candidates, or else those of the interrupted battle that was resumed.
    std::string LoadSurveyLog(const std::vector<data::SurveyLogModel>& surveyLogModels,
                              const world::DungeonCandidateList* dungeonCandidateList) const;

private:
    Inject<data::IGameSessionStore> _gameSessionStore;
};

}  // namespace game::usecases
