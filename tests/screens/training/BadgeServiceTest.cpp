/*
 * Checks when the training screen shows its badges: one for a possible level-up, and one for a
 * reward of a fund pass that is running today. The service is built once from the real tables and
 * user data, with the level-up check, the clock and the reward check replaced. The conditions are
 * then met one after another, and each answer shows what was still lacking.
 */
#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserFundPasses.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "screens/training/TrainingExplorerBadgeService.h"
#include "ui/common/ILevelUpChecker.h"

namespace game::screens {
namespace {

// Stands in for everything the service asks about its surroundings. Today is 10 March 2026, and
// only the pass "spring" has a reward to receive, so the dates and the player's own passes decide
// the rest.
struct Surroundings final
    : Object,
      Implements<ui::ILevelUpChecker, net::ITimeProvider, ISearchBonusViewModelCreator> {
    void UpdateTotalExp() override {}
    bool IsShowBadge() override { return canLevelUp; }
    bool IsShowLevelBadgeUpAnyCharacter() override { return false; }
    bool IsShowLevelBadgeUpAnyOrnament() override { return false; }
    bool IsShowCharacterLevelUpBadge(const std::string&) override { return false; }
    bool IsShowOrnamentLevelUpBadge(const std::string&) override { return false; }
    bool IsValid() const override { return true; }
    DateTime Time() const override { return {}; }
    DateTimeOffset TimeOffset() const override { return data::Utc(DateTime(2026, 3, 10)); }
    bool CanReceive(const data::UserFundPass& pass) const override { return pass.FundPassId == "spring"; }
    bool canLevelUp = false;
};

struct TrainingBadges : testing::Test {
    ~TrainingBadges() override {
        // The master rows and the user's data are held in singletons and would otherwise carry
        // over into later tests.
        data::UserDataManager::Destroy();
        data::MasterDataManager::Destroy();
    }
};

}  // namespace

TEST_F(TrainingBadges, ARewardNeedsAPassOfToday) {
    const auto surroundings = New<Surroundings>();
    const auto container = New<Container>("Test");
    container->BindWithInterfaces<Surroundings>().Instance(Ptr<Surroundings>(surroundings));
    container->Bind<data::UserCharacters>().Single();
    container->Bind<data::UserOrnaments>().Single();
    container->Bind<data::MstFundPasses>().Single();
    container->Bind<data::MstFundPassLevels>().Single();
    container->Bind<data::SeasonFundPassManager>().Single();
    container->Bind<data::UserFundPasses>().Single();
    const auto service = container->Make<TrainingExplorerBadgeService>();
    EXPECT_EQ(service->GetTrainingBadgeType(), ui::TrainingBadgeType::None);
    // The service isn't made again, so it has to ask the checker at each call instead of keeping
    // the first answer.
    surroundings->canLevelUp = true;
    EXPECT_EQ(service->GetTrainingBadgeType(), ui::TrainingBadgeType::LevelUp);

    const auto own = container->Resolve<data::UserFundPasses>();
    // Replaces the whole table with one pass that runs from 1 March to the given day of the same
    // month.
    const auto setPass = [&](const char* id, int endDay) {
        data::FundPass pass;
        pass.PassType = data::EnumFundPassType::RankUp;
        pass.Id = id;
        pass.StartAt = DateTime(2026, 3, 1);
        pass.EndAt = DateTime(2026, 3, endDay);
        data::Master<data::FundPassMasterData>().SetAll({pass});
    };
    EXPECT_FALSE(service->CanReceiveExplorerTraining()) << "there is no pass";
    // With the 31st as its end the pass covers 10 March, so only the player's own pass is missing.
    setPass("spring", 31);
    EXPECT_FALSE(service->CanReceiveExplorerTraining()) << "the player has none";
    data::UserFundPass mine;
    mine.FundPassId = "spring";
    own->Set({mine});
    EXPECT_TRUE(service->CanReceiveExplorerTraining());
    // The player still has the pass, but it now ended on 2 March, eight days before today. This
    // shows that owning it isn't enough.
    setPass("spring", 2);
    EXPECT_FALSE(service->CanReceiveExplorerTraining()) << "it is over";
}

}  // namespace game::screens
