#include "battle/flow/SceneNotice.h"
#include "net/api/ServerErrors.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "screens/battle/InGameRaidResultViewController.h"
#include "screens/battle/InGameResultViewController.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/common/Items.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapInfoRequester.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {
namespace {

// Nobody has come with the player.
struct EmptyBattle final : Object, Implements<battle::IInGameMediator, battle::IBattleCameraMediator> {
    AutoReleaseHandle AutoReleaseIgnoreSkillExecution() override { return nullptr; }
    AutoReleaseHandle AutoReleaseBattleDirecting(battle::InGameMediatorBattleDirectingType) override {
        return nullptr;
    }
    void SetAutoModeBossMode(bool) override {}
    void KillAllNormalEnemy() override {}
    Ptr<battle::PartyBaseController> GetPlayerParty() const override { return nullptr; }
    Ptr<battle::IPartyCollection> GetPartyCollection() const override { return nullptr; }
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return nullptr; }
};

// The server's word on the battle, when the test lets it come.
struct SlowReport final : Object, Implements<usecases::IInGameResultUseCase> {
    CompletionSource<remote::InGameResultModel> answer;
    std::optional<data::InGameLog> log;
    int retreats = 0;

    Task<remote::InGameResultModel> RequestGameClear(data::UserDungeon, int, data::SurveyPoint,
                                                     std::vector<std::string>, data::InGameLog inGameLog,
                                                     std::string, std::vector<data::UserCloud>,
                                                     data::BattleLog, std::vector<std::string>) override {
        log = std::move(inGameLog);
        return answer.Task();
    }
    Task<> RequestGameOver(std::shared_ptr<const data::UserDungeon>) override {
        ++retreats;
        co_return;
    }
};

class BattleResult : public BattleScreenStage {
protected:
    BattleResult() {
        using namespace data;
        Bind<UserCharacters, UserOrnaments, UserFormations, UserDungeons, GameResultHolder,
             InGameNoticeDataCache, HomeContentMissionDataCache, remote::UserRemoteLogic,
             remote::EventRemoteLogic, remote::FormationRemoteLogic, remote::WorldMapRemoteLogic,
             remote::WorldInfoGetRemoteLogic, remote::WorldMapUpdateQuestInfoRemoteLogic,
             world::OtherShipsGetter, world::NotifyWorldMapInfo, world::WorldMapQuestFlagsUpdater,
             world::WorldMapInfoRequester, usecases::RankingUseCase, usecases::FormationUseCase,
             usecases::ItemIconNameGetter, usecases::InGameResultRequestInfoTranslator>();
        container
            ->BindWithInterfaces<SlowReport, EmptyBattle, GameSessionStore, remote::ShipDataRepository,
                                 world::WorldSecretAreaInfoRequester>()
            .Cached();
        container->Bind<services::IProcessMeasurementModule>()
            .Instance(New<services::ProcessMeasurementModule>("Battle_Home", ObserverDisplayProperty::Normal))
            .WithId("Battle_Home");
        container->BindInterfaces<ui::ScreenInteractionControl>().Cached();
        container->BindInterfaces<ui::TapInterrupter>().Cached();
        report = container->Resolve<SlowReport>();
        dungeon->UserDungeonId = "here";
        dungeon->DungeonType = EnumDungeonType::Main;
    }
    void Open(GameOverType type, bool resetTimeLimit = false) {
        battle::SceneCustom_InGameResultParam param;
        param.Type = type;
        param.UserDungeon = dungeon;
        param.InGameLogger = logger;
        param.ResetTimeLimit = resetTimeLimit;
        BattleScreenStage::Open<InGameResultViewController, InGameResultPresenter>({param, "id"});
    }

    Ref<battle::InGameLogger> logger = New<battle::InGameLogger>();
    Ptr<SlowReport> report;
    std::shared_ptr<data::UserDungeon> dungeon = std::make_shared<data::UserDungeon>();
};

TEST_F(BattleResult, AVictoryIsReportedWhileItIsCelebratedAndWaitsForTheServer) {
    Open(GameOverType::Win);
    ASSERT_TRUE(report->log);
    EXPECT_EQ(report->log->ClearTime, 83) << "the battle had only paused its clock";
    player.WaitFor("the end of the announcement", [&] { return witness->told == "cover "; });
    player.Wait(1);
    EXPECT_FALSE(witness->result);

    remote::InGameResultModel result;
    result.AddUserCharacters = {{.Id = "1", .CharacterId = "wolf"}};
    report->answer.TrySetResult(result);
    player.WaitFor("the result", [&] { return witness->result.has_value(); });
    EXPECT_EQ(witness->result->UserDungeonId, "id");
    EXPECT_FLOAT_EQ(witness->result->BattleEndTime, 83.7f);
    EXPECT_TRUE(witness->result->EffectModel.AcquiredNewCharacterIds().contains("wolf"));
    EXPECT_EQ(container->Resolve<data::GameResultHolder>()->CurrentClearedUserDungeonId(), "here");
}

TEST_F(BattleResult, AQuestThatHasClosedMeanwhileLeadsBackToTheTitle) {
    Open(GameOverType::Win);
    report->answer.TrySetException(std::make_exception_ptr(net::QuestNotOpenException("closed")));
    player.WaitFor("the title", [&] { return witness->told.ends_with("reboot "); });
    player.Wait(3);
    EXPECT_EQ(witness->told, "'" + Localization::Get("dlg_mes_already_invalid_quest") + "' uncover reboot ")
        << "nothing covers the screen afterwards";
    EXPECT_FALSE(witness->result);
}

TEST_F(BattleResult, AfterADefeatThePlayerGoesOnOrGivesUp) {
    dungeon->MaxContinueCount = 1;
    const struct {
        bool canContinue, isContinued, isGivenUp, resetTimeLimit;
        const char* told;
    } cases[] = {{true, true, true, true, "jingle continue? retry resume continue "},
                 {true, true, true, false, "jingle continue? resume continue "},
                 {true, false, false, false, "jingle continue? retire? resume continue "},
                 {true, false, true, false, "jingle continue? retire? end "},
                 {false, true, false, false, "jingle end "}};
    witness->advice = ui::GlobalUICategory::Training;
    for (const auto& each : cases) {
        dungeon->PlayStatus = data::DungeonPlayStatus{.CurrentContinueCount = each.canContinue ? 0 : 1};
        witness->isContinued = each.isContinued;
        witness->isGivenUp = each.isGivenUp;
        Open(GameOverType::Lose, each.resetTimeLimit);
        player.WaitFor("the end", [&] { return witness->told.size() >= std::string_view(each.told).size(); });
        EXPECT_EQ(witness->Take(), each.told);
    }
    EXPECT_EQ(report->retreats, 2);
    EXPECT_EQ(witness->result->ResultType, usecases::InGameResultType::Retire);
    EXPECT_EQ(witness->result->MoveGlobalUICategory, ui::GlobalUICategory::Training);
}

}  // namespace
}  // namespace game::screens
