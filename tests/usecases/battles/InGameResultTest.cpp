#include "usecases/battles/InGameResultUseCase.h"

#include <gmock/gmock.h>

#include "battle/flow/InGameLogger.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/InGameNoticeDataCache.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/battles/InGameMenuUseCase.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/map/LatestMainDungeon.h"
#include "world/map/DungeonImageUploader.h"

namespace game::usecases {
namespace {

struct Tutorial final : Object, Implements<remote::ITutorialStatusSetter, ITutorialQuestGetter> {
    data::InGameTutorialQuest quest{.Id = "first", .VignetteDeliveryParameterId = "lamp"};

    void UpdateTutorialStatus(const std::optional<data::TutorialStatus>&) override {}
    const data::InGameTutorialQuest* FindInGameTutorialQuest(const data::UserDungeon&) const override {
        return &quest;
    }
};

data::UserStageDrop Points(data::EnumSurveyKind kind, int points) {
    data::UserStageDropParam_SurveyPoint param;
    param.SourceType = SurveyPointSourceType::Enemy;
    param.Kind = kind;
    param.Detail.Point = points;
    return data::UserStageDrop::Create_SurveyPoint(param);
}

class InGameResultTest : public UseCaseStage {
protected:
    InGameResultTest() {
        _container->BindWithInterfaces<Tutorial, InGameResultUseCase_TutorialMain01_01_01>().Cached();
        Bind<remote::DungeonRemoteLogic, remote::ContinueRemoteLogic, remote::TutorialRemoteLogic,
             ExplorerGetEffectModelCreator, GrantReceiver, data::UserFixedLocationQuestses,
             data::InGameNoticeDataCache, world::DungeonImageUploader, ReachLatestMainDungeonFlag,
             InGameResultUseCase, InGameContinueUseCase, InGameResultRequestInfoTranslator>();
        _container->BindWithInterfaces<data::GameSessionStore>().Cached();
    }
    static data::UserDungeon Dungeon(data::EnumDungeonType type, int clearCount = 0) {
        data::UserDungeon dungeon;
        dungeon.UserDungeonId = "d";
        dungeon.DungeonType = type;
        dungeon.ClearCount = clearCount;
        dungeon.PlayToken = "play";
        return dungeon;
    }
    remote::InGameResultModel Clear(const data::UserDungeon& dungeon) {
        return test::Await(Get<InGameResultUseCase>()->RequestGameClear(dungeon, 7, {}, {"cube"}, {}, "log",
                                                                        {data::UserCloud()}, {}, {"skill"}));
    }
};

TEST_F(InGameResultTest, AClearGivesThePlayerWhatItBringsEvenWithoutItsPicture) {
    _server->answers["/api/dungeon/main-end"] =
        R"({"UserParameter":{"Money":80,"DifficultyLevel":2},"ScreenshotUploadUrl":"there",
            "AddUserCharacters":[{"Id":"c9","CharacterId":"wolf"}],
            "HiddenAddUserCharacters":[{"Id":"c10","CharacterId":"wolf"}],
            "UserItems":[{"ItemType":"SurveyMedal","Id":"2","ItemId":"medal","ItemNum":1}],
            "UserPictureBookCharacters":[{"Id":"p","CharacterId":"wolf","CaptureMaxRank":3}]})";
    const auto result = Clear(Dungeon(data::EnumDungeonType::Main));
    EXPECT_THAT(_server->TakeRequests(), testing::HasSubstr(R"("userClouds":[)"));
    EXPECT_TRUE(result.ObtainSurveyMedal);
    EXPECT_TRUE(result.IsUpperSeaDifficultyLevel);
    EXPECT_EQ(result.RankUpCharacterUserIds, (std::map<std::string, int>{{"wolf", 0}}));
    EXPECT_EQ(result.AddUserCharacters.size(), 1u) << "the hidden one isn't shown";
    EXPECT_TRUE(data::UserCharacters().Get("c10")) << "but he is there";
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 80);
    EXPECT_TRUE(Get<ReachLatestMainDungeonFlag>()->GetReachLatestMainDungeonFlag());
    EXPECT_THAT(Get<Analytics>()->told, testing::HasSubstr("dungeon ")) << Get<Analytics>()->told;

    Get<Analytics>()->told.clear();
    const auto second = Clear(Dungeon(data::EnumDungeonType::Main, 1));
    EXPECT_TRUE(second.RankUpCharacterUserIds.empty());
    EXPECT_FALSE(second.IsUpperSeaDifficultyLevel);
    EXPECT_THAT(Get<Analytics>()->told, testing::Not(testing::HasSubstr("dungeon ")));
}

TEST_F(InGameResultTest, AGameThatStartsAgainLeavesTheReportOfTheOneBefore) {
    _server->answers["/api/dungeon/main-end"] =
        R"({"UserParameter":{"Money":80},"ScreenshotUploadUrl":"there"})";
    const auto report = Get<InGameResultUseCase>()->RequestGameClear(
        Dungeon(data::EnumDungeonType::Main), 7, {}, {"cube"}, {}, "log", {}, {}, {"skill"});
    ASSERT_TRUE(test::RunFramesUntil([] {
        const auto& player = data::UserManager::GetInstance()->Parameter;
        return player && player->Money == 80;
    }));
    GlobalTask::CancelTask();
    GlobalTask::ResetTask();
    EXPECT_THROW(test::Await(report), OperationCanceledException);
}

TEST_F(InGameResultTest, AFailedOrEmptyReportChangesNothing) {
    const auto before = Everything();
    EXPECT_THROW(Clear(Dungeon(data::EnumDungeonType::SearchQuest)), Exception);
    EXPECT_TRUE(_server->TakeRequests().starts_with("/api/dungeon/quest-end"));
    _server->failures["/api/dungeon/quest-end"] = std::make_exception_ptr(SocketException("No connection"));
    EXPECT_THROW(Clear(Dungeon(data::EnumDungeonType::SearchQuest)), SocketException);
    EXPECT_EQ(Everything(), before);
}

TEST_F(InGameResultTest, TheFirstQuestGivesItsCharacterWhateverHappened) {
    const auto useCase = Get<InGameResultUseCase_TutorialMain01_01_01>();
    const auto clear = [&] {
        return test::Await(
            useCase->RequestGameClear(Dungeon(data::EnumDungeonType::Main), 99, {}, {}, {}, {}, {}, {}, {}));
    };
    EXPECT_THROW(clear(), NotImplementedException) << "there is no character";
    _server->answers["/api/tutorial/end-in-game-tutorial-quest"] =
        R"({"UserParameter":{"Money":1},"AddUserCharacters":[{"Id":"a","CharacterId":"wolf"},{"Id":"b"}]})";
    const auto result = clear();
    ASSERT_EQ(result.DisplayObtainInfos.size(), 1u);
    EXPECT_EQ(result.DisplayObtainInfos[0].UniqueId, "a");
    EXPECT_EQ(result.DisplayObtainInfos[0].VignetteDeliveryParameterId, "lamp");
}

TEST_F(InGameResultTest, WhoPaysGoesOnAndKnowsTheNextPrice) {
    const auto dungeon = std::make_shared<data::UserDungeon>(Dungeon(data::EnumDungeonType::Main));
    const auto useCase = Get<InGameContinueUseCase>();
    EXPECT_FALSE(test::Await(useCase->PostContinue(dungeon, {})));
    EXPECT_FALSE(dungeon->PlayStatus);
    _server->answers["/api/dungeon/main-continue"] =
        R"({"PlayStatus":{"CurrentContinueCount":1,"NextContinueCost":20},"UserParameter":{"Money":3}})";
    EXPECT_TRUE(test::Await(useCase->PostContinue(dungeon, {})));
    EXPECT_EQ(dungeon->PlayStatus->NextContinueCost, 20);
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 3);
}

TEST_F(InGameResultTest, TheReportNamesCubesAndSumsPointsByKind) {
    data::UserStageDrop cube;
    cube.UniqueId = "cube";
    cube.ItemType = data::DropItemType::Ornament;
    const std::vector drops{cube, Points(data::EnumSurveyKind::ClawMark, 3),
                            Points(data::EnumSurveyKind::Sign, 4), Points(data::EnumSurveyKind::Unknown, 5),
                            Points(data::EnumSurveyKind::Sign, 0)};
    using Translator = InGameResultRequestInfoTranslator;
    EXPECT_EQ(Translator::FindDropItemIds(drops), std::vector<std::string>{"cube"});
    const auto points = Translator::CreateSurveyPoint(drops);
    EXPECT_EQ(points.ClawMark, 3);
    EXPECT_EQ(points.Sign, 4);
    EXPECT_EQ(points.Details.size(), 3u);

    const auto translator = Get<Translator>();
    EXPECT_EQ(translator->LoadSurveyLog({}, nullptr), R"({"surveyLogModels":[],"cloudPosition":[]})");
    const world::DungeonCandidateList candidates;
    EXPECT_THAT(translator->LoadSurveyLog({}, &candidates), testing::HasSubstr("[[0"));
    data::SessionInGame session;
    session.CloudPosition = {{7, 0, 0}};
    Get<data::GameSessionStore>()->SetSession(session);
    EXPECT_THAT(translator->LoadSurveyLog({}, nullptr), testing::HasSubstr("[[7"));
}

TEST(InGameMenuStatus, ShowsTheTimeAsItCounts) {
    const auto logger = New<battle::InGameLogger>();
    logger->AddCoin(1234);
    using Status = MenuStatusViewModel;
    const auto elapsed = Status::SetupMenuStatusViewModel(*logger, false, 125.5f, nullptr);
    EXPECT_EQ(elapsed.TimeText, "02:05:50");
    EXPECT_EQ(elapsed.ItemText, "1,234");
    EXPECT_EQ(elapsed.ItemName, "");
    EXPECT_EQ(Status::SetupMenuStatusViewModel(*logger, true, 65, nullptr).TimeText, "01:05");
    EXPECT_EQ(Status::SetupMenuStatusViewModel(*logger, true, 9999, nullptr).TimeText, "99:59");
}

}  // namespace
}  // namespace game::usecases
