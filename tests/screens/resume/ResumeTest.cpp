#include "data/master/EventAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "screens/resume/ResumeDuelBattleSequencer.h"
#include "screens/resume/ResumeInGameSequencer.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "tests/screens/resume/AnsweredDialogs.h"
#include "tests/ui/resources/SilentBattleResources.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/CloudGetter.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {
namespace {

// Where the player goes, and what waits for him.
struct Ways final : Object,
                    Implements<IDownloadWireFrame, world::IInitializeWaiter, ui::SilentBattleResources> {
    std::string told;

    bool FromTitle() const override { return true; }
    Task<> ToInGame(data::UserDungeon, services::DungeonEndAnalyzeModel, int64_t, SurveyPointComboRates,
                    data::MapBgmPath, std::vector<data::UserCloud>) override {
        told += "survey ";
        return {};
    }
    Task<> ToRaid(data::UserDungeon, SurveyPointComboRates, data::MapBgmPath, RaidBattle battle) override {
        told += Format("raid {0}/{1} in {2} s ", battle.BossHp, battle.BossMaxHp, battle.TimeLimit);
        return {};
    }
    Task<> ToDuelBattle(data::UserDungeon, data::UserFriendFormation, DuelBattle battle) override {
        told += "duel with " + battle.OpponentUserName + " ";
        return {};
    }
    void SwitchRetireEntry(std::string userDungeonId, data::UserDungeon) override {
        told += "retired from " + userDungeonId + " ";
    }
};

class Resumes : public usecases::UseCaseStage {
protected:
    Resumes() {
        _container->BindWithInterfaces<Ways, AnsweredDialogs, data::GameSessionStore>().Cached();
        Bind<usecases::ResumeInGameUseCase, usecases::ResumeDuelBattleUseCase, usecases::RankingUseCase,
             usecases::GrantReceiver, usecases::ExplorerGetEffectModelCreator, remote::DungeonRemoteLogic,
             remote::DuelBattleRemoteLogic, remote::EventRemoteLogic, data::MstMapBgms,
             data::MstEventSummaries, data::MstEventLeague, ResumeInGameSequencer,
             ResumeDuelBattleSequencer>();
        _container->Bind<world::CloudGetter>().Instance(Ptr<world::CloudGetter>());
        _container->Bind<world::WorldMapInfoRequester>().Instance(Ptr<world::WorldMapInfoRequester>());
    }

    data::SessionResumeDungeon Raid() const {
        data::SessionResumeDungeon session{.PlayToken = "token"};
        session.UserDungeon.UserDungeonId = "raid";
        return session;
    }
    // What the player was told, and where he went.
    std::string Play(std::deque<bool> answers, bool isEnableRetire = true) {
        Get<AnsweredDialogs>()->answers = std::move(answers);
        Get<AnsweredDialogs>()->messages.clear();
        Get<Ways>()->IsFinishBattleResume = false;
        const bool isResumed =
            test::Await(Get<ResumeInGameSequencer>()->DoSequence(nullptr, {}, isEnableRetire));
        EXPECT_TRUE(Get<Ways>()->IsFinishBattleResume);
        return std::to_string(Get<AnsweredDialogs>()->messages.size()) + " dialogs, " +
               std::exchange(Get<Ways>()->told, {}) + (isResumed ? "on" : "to the map");
    }
};

TEST_F(Resumes, NothingIsAskedWithoutABattle) {
    EXPECT_EQ(Play({}), "0 dialogs, to the map");
    Get<data::GameSessionStore>()->SetSession(data::SessionResumeDungeon{.PlayToken = "token"});
    EXPECT_EQ(Play({}), "0 dialogs, to the map") << "whose dungeon is missing";
}

TEST_F(Resumes, TheQuestionComesAgainUntilThePlayerWantsOneOrTheOther) {
    _server->answers["/api/dungeon/resume"] =
        R"({"PlayToken":"token","FormationId":"b","UserParameter":{"Money":1},"PlayStatus":{"MaxHp":900,"RemainingHp":20},
            "StartDungeon":{"UserDungeonId":"raid","DungeonType":9}})";
    Get<data::GameSessionStore>()->SetSession(Raid());
    EXPECT_EQ(Play({false, false, false, false, true}), "5 dialogs, raid 20/900 in 120 s on");
    EXPECT_EQ(data::UserFormations().GetCurrentFormation()->Id, "b");
    EXPECT_TRUE(Get<data::GameSessionStore>()->HasInGame());
}

TEST_F(Resumes, ABattleThatIsOverLeadsToTheMap) {
    auto session = Raid();
    Get<data::GameSessionStore>()->SetSession(session);
    _server->failures["/api/dungeon/resume"] =
        std::make_exception_ptr(net::EventRaidQuestTimeOutException("over"));
    EXPECT_EQ(Play({true}), "2 dialogs, to the map");
    session.ResumeType = data::EnumDungeonResumeType::NotResumable;
    Get<data::GameSessionStore>()->SetSession(session);
    EXPECT_EQ(Play({true}), "1 dialogs, to the map");
}

class Duels : public Resumes {
protected:
    Duels() {
        data::EventSummary season;
        season.Id = "season";
        season.LeagueGroupId = "leagues";
        season.Type = "rotation-pvp";
        data::Master<data::EventSummaryMasterData>().SetAll({season});
        data::EventLeague league;
        league.Id = "bronze";
        league.GroupId = "leagues";
        data::Master<data::EventLeagueMasterData>().SetAll({league});
        _server->answers["/api/event/rotation-pvp-retire"] =
            R"({"Opponent":{"Name":"Ada","Formation":{}},"BeforeScore":9,"AfterScore":4})";
    }
    std::string PlayDuel(int resumeCount, std::deque<bool> answers) {
        Get<data::GameSessionStore>()->SetSession(data::SessionResumeDuelBattle{
            .AutoNumberingEventId = "1", .Name = "Ada", .ResumeCount = resumeCount});
        Get<AnsweredDialogs>()->answers = std::move(answers);
        Get<AnsweredDialogs>()->messages.clear();
        const bool isResumed = test::Await(Get<ResumeDuelBattleSequencer>()->DoSequence(nullptr, {}));
        const auto result = Get<data::GameSessionStore>()->SessionDuelBattleResult();
        return std::to_string(Get<AnsweredDialogs>()->messages.size()) + " dialogs, " +
               std::exchange(Get<Ways>()->told, {}) + (isResumed ? "on" : "to the map") +
               (result ? Format(", lost {0}", result->BeforeScore - result->AfterScore) : "");
    }
};

TEST_F(Duels, CanBeResumedAFewTimesAndThenCountAsLost) {
    _server->answers["/api/event/rotation-pvp-resume"] =
        R"({"Opponent":{"Name":"Ada","Formation":{}},"FormationId":"a","UserParameter":{},"DuelBattleParam":{"MapGenerateParam":{}}})";
    EXPECT_EQ(PlayDuel(2, {true}), "1 dialogs, duel with Ada on");
    EXPECT_EQ(PlayDuel(2, {false, true}), "2 dialogs, to the map, lost 5");
    Get<data::GameSessionStore>()->Remove();
    EXPECT_EQ(PlayDuel(3, {true}), "1 dialogs, to the map, lost 5");
}

TEST_F(Duels, WhoseOpponentHasGoneLeadToTheMap) {
    _server->failures["/api/event/rotation-pvp-resume"] =
        std::make_exception_ptr(net::EventOpponentDeleteException("gone"));
    EXPECT_EQ(PlayDuel(0, {true}), "2 dialogs, to the map");
}

}  // namespace
}  // namespace game::screens
