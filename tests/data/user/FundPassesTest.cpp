#include <gtest/gtest.h>

#include "data/master/ProgressionAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/UserFundPasses.h"
#include "platform/container/Container.h"
#include "tests/support/StandingClock.h"

namespace game::data {
namespace {

class FundPassesTest : public testing::Test {
protected:
    FundPassesTest() {
        const DateTime begin(2025, 6, 1), end(2025, 6, 30, 12);
        Master<FundPassMasterData>().SetAll(
            {{.PassType = EnumFundPassType::DailyReward, .Id = "daily", .StartAt = begin, .EndAt = end},
             {.PassType = EnumFundPassType::Season,
              .Id = "june",
              .FundPassLevelGroupId = "levels",
              .StartAt = begin,
              .EndAt = end}});
        Master<FundPassLevelMasterData>().SetAll({{.Id = "1", .GroupId = "levels", .Level = 1, .Point = 10},
                                                  {.Id = "2", .GroupId = "levels", .Level = 2, .Point = 20}});
        _container->BindWithInterfaces<test::StandingClock>().Cached();
        _container->Resolve<test::StandingClock>()->now = DateTime(2025, 6, 30, 12, 0, 0, DateKind::Utc);
        Bind<UserFundPasses, SeasonFundPassManager, MstFundPasses, MstFundPassLevels>();
        _passes = _container->Resolve<UserFundPasses>();
        _season = _container->Resolve<SeasonFundPassManager>();
        _passes->Subscribe([this] { ++_told; });
    }
    ~FundPassesTest() override { MasterDataManager::Destroy(); }
    template <class... T>
    void Bind() {
        (_container->Bind<T>().Cached(), ...);
    }

    Ref<Container> _container = New<Container>("Test");
    Ptr<UserFundPasses> _passes;
    Ptr<SeasonFundPassManager> _season;
    int _told = 0;
};

TEST_F(FundPassesTest, WithoutRecordsNothingIsBought) {
    EXPECT_EQ(_season->GetCurrentSeasonFundPass()->Id, "june");  // also in the last moment
    EXPECT_FALSE(_season->GetCurrentSeasonUserFundPass());
    EXPECT_TRUE(_passes->IsFirstPurchase());
    EXPECT_EQ(_passes->GetCurrentDigMileageLevel(), 0);
    EXPECT_TRUE(_passes->GetDigMileageActiveGrades().empty());
}

TEST_F(FundPassesTest, TheRecordThatStandsInForAPassCountsAndKeepsItOpen) {
    _passes->Set({{.UserId = "me",
                   .FundPassId = "mine",
                   .Point = 9,
                   .IsNormalPricePurchased = true,
                   .IsExtraPricePurchased = true,
                   .PassEndAt = DateTime(2025, 7, 31),
                   .BaseFundPassId = "june"}});
    _container->Resolve<test::StandingClock>()->now = DateTime(2025, 7, 15, 0, 0, 0, DateKind::Utc);
    ASSERT_TRUE(_season->GetCurrentSeasonUserFundPass());
    EXPECT_EQ(_season->GetCurrentSeasonUserFundPassCalculatedStartAt(), Utc(DateTime(2025, 6, 30)));
    EXPECT_EQ(_passes->GetDigMileageActiveGrades(), (std::vector<std::string>{"gold", "silver"}));
    EXPECT_EQ(_passes->GetPassPaymentNum(), 2);
    EXPECT_EQ(_passes->GetCurrentDigMileageLevel(), 0);

    _passes->Update(
        UserFundPass{.UserId = "me", .FundPassId = "mine", .Point = 20, .BaseFundPassId = "june"});
    EXPECT_EQ(_passes->GetCurrentFundPass("mine"), nullptr);
    EXPECT_EQ(_passes->GetCurrentFundPass("june")->Point, 20);
}

TEST_F(FundPassesTest, AnEmptyAnswerTakesNothingAway) {
    _passes->Set({{.UserId = "me", .FundPassId = "june"}});
    EXPECT_EQ(_told, 1);
    _passes->Set({});
    _passes->Update(std::vector<UserFundPass>{});
    _passes->Update(UserFundPass{.UserId = "me", .FundPassId = "unknown"});
    EXPECT_EQ(_told, 1);
    _passes->Update(std::vector<UserFundPass>{{.UserId = "me", .FundPassId = "unknown"}});
    EXPECT_EQ(_told, 2);
    EXPECT_EQ(_passes->GetAll().size(), 1u);

    _passes->PauseNotification();
    _passes->Set({{.UserId = "me", .FundPassId = "july"}});
    EXPECT_EQ(_told, 2);
    _passes->ResumeAndNotify();
    EXPECT_EQ(_told, 3);
}

}  // namespace
}  // namespace game::data
