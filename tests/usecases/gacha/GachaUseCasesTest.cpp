#include "remote/economy/GachaRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/Grants.h"
#include "usecases/gacha/DioramaFormationModule.h"
#include "usecases/gacha/GachaDrawChecker.h"
#include "usecases/gacha/GachaPickUpTimes.h"
#include "usecases/gacha/GachaUseCases.h"

namespace game::usecases {
namespace {

using namespace data;
using enum EnumGachaCostType;

class Gachas : public UseCaseStage {
protected:
    Gachas() {
        Master<ConstMasterData>().SetAll({{"GENERAL_GACHA_TICKET_ITEM_ID", "ticket"}});
        UserManager::GetInstance()->Parameter = UserParameter{.FreeDiamond = 30, .PaidDiamond = 20};
        UserItems().AddAndUpdate(UserItem("ticket", "2", 3));
        UserItems().AddAndUpdate(UserItem("feather", "3", 1));
        _container->Bind<UserManager>().Instance(UserManager::GetInstance());
        Bind<remote::GachaRemoteLogic, ExplorerGetEffectModelCreator, GrantReceiver, GachaPlayResultUseCase,
             GachaDrawChecker>();
    }
};

TEST_F(Gachas, ADrawIsPaidWithWhatItsButtonSays) {
    const auto checker = Get<GachaDrawChecker>();
    struct Case {
        GachaButton button;
        bool isOver;
        int cost;
        EnumGachaCostType asked;
    };
    const auto button = [](EnumGachaCostType type, int cost, int draws = 1, bool isTicket = false) {
        return GachaButton{.CostType = type,
                           .DrawCount = draws,
                           .CostId = "feather",
                           .CostNum = cost,
                           .UseGeneralTicket = isTicket};
    };
    for (const Case& c :
         {Case{button(Diamond, 50), false, 50, Diamond}, Case{button(Diamond, 51), true, 51, Diamond},
          Case{button(PaidDiamondOnly, 20), false, 20, PaidDiamondOnly},
          Case{button(PaidDiamondOnly, 21), true, 21, PaidDiamondOnly},
          Case{button(Diamond, 999, 3, true), false, 3, EnumGachaCostType::Ticket},
          Case{button(Diamond, 1, 4, true), true, 4, EnumGachaCostType::Ticket},
          Case{button(EnumGachaCostType::Ticket, 1), false, 1, EnumGachaCostType::Ticket},
          Case{button(EnumGachaCostType::Ticket, 2), true, 2, EnumGachaCostType::Ticket},
          Case{button(Free, 70), false, 0, Free}, Case{button(Ad, 0), false, 0, Ad}}) {
        SCOPED_TRACE(WriteJson(c.button));
        EXPECT_EQ(checker->IsOverCost(c.button), c.isOver);
        EXPECT_EQ(GachaDrawGetter::GetCostNum(c.button), c.cost);
        EXPECT_EQ(GachaDrawGetter::GetCostTypeForConfirm(c.button), c.asked);
    }
}

TEST_F(Gachas, WhoWasDrawnIsThereAtOnceButOthersHearLater) {
    int told = 0;
    UserDataManager::GetInstance()->UserCharacterData.Initialize();
    const auto listener = Get<UserCharacters>()->Subscribe([&] { ++told; });
    _server->answers["/api/gacha/draw"] =
        R"({"drawResults":[{"itemType":7,"userCharacter":{"id":"new","characterId":"wolf","rank":1,"level":1}}],
            "userParameter":{"freeDiamond":5},"userMileagePointItem":{"itemId":"wish","id":"9","itemNum":41},
            "userTicketItem":{"itemId":"ticket","id":"2","itemNum":2}})";
    const auto draw = test::Await(Get<GachaPlayResultUseCase>()->Draw("tide", "one", false, {}));
    EXPECT_EQ(draw.DrawResults.size(), 1u);
    EXPECT_EQ(UserCharacters().Get("new")->CharacterId, "wolf");
    EXPECT_EQ(UserItems().GetByItemId("wish")->ItemNum, 41);
    EXPECT_EQ(UserItems().GetByItemId("ticket")->ItemNum, 2);
    EXPECT_EQ(UserManager::GetInstance()->Parameter->FreeDiamond, 5);
    for (int i = 0; i < 80; ++i) FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(told, 0) << "the performance shows them first";
    EXPECT_TRUE(test::RunFramesUntil([&] { return told == 1; }));
}

TEST_F(Gachas, ARefusedDrawChangesNothing) {
    const auto before = Everything();
    _server->failures["/api/gacha/draw"] = std::make_exception_ptr(InvalidOperationException("closed"));
    EXPECT_ANY_THROW(test::Await(Get<GachaPlayResultUseCase>()->Draw("tide", "one", false, {})));
    EXPECT_EQ(Everything(), before);
}

TEST_F(Gachas, AFeaturedOneIsPresentedOnceInTheGamesDay) {
    _files->Register<GachaTopPickUpTimeDataList>("times");
    Bind<GachaTopPickUpTimeStorage>();
    const auto times = Get<GachaTopPickUpTimeStorage>();
    const auto at = [](int day, int hour) {
        return DateTimeOffset(DateTime(2025, 6, day, hour, 0, 0, DateKind::Utc));
    };
    const auto isSeen = [&](const char* gacha, DateTimeOffset now) {
        return times->IsOverTargetNextDayStartTime(gacha, "04:00:00", now);
    };
    EXPECT_FALSE(isSeen("kites", at(15, 12)));
    times->Save("kites", at(15, 12));
    EXPECT_TRUE(isSeen("kites", at(16, 3))) << "the night belongs to the day before";
    EXPECT_FALSE(isSeen("kites", at(16, 5)));
    EXPECT_FALSE(isSeen("wishes", at(15, 12)));
}

TEST_F(Gachas, AChoiceThatWasTakenBackIsNoChange) {
    DioramaFormationModule holes({"fox", "", "owl"});
    holes.Set(0, "owl");
    holes.Set(2, "fox");
    EXPECT_TRUE(holes.IsDirty());
    EXPECT_EQ(holes.GetDioramaHoleId("fox"), 2);
    EXPECT_EQ(holes.GetDioramaHoleId(""), -1) << "an empty place is nobody's";
    holes.Set(7, "cat");
    holes.Set(0, "fox");
    holes.Set(2, "owl");
    EXPECT_FALSE(holes.IsDirty());
}

}  // namespace
}  // namespace game::usecases
