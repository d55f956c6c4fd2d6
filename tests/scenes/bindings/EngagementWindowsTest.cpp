#include "data/user/UserRouletteList.h"
#include "scenes/bindings/EngagementInstallers.h"
#include "screens/engagement/RouletteTotalRewardDetail.h"
#include "tests/scenes/bindings/MenuStage.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/Items.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "world/map/EngagementUseCase.h"

namespace game::scenes {
namespace {

using namespace data;

struct Nowhere final : Object, Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

class RouletteWindows : public MenuStage {
protected:
    RouletteWindows() {
        const DateTime begin(2026, 6, 1), end(2026, 7, 1);
        Master<EngagementMasterData>().SetAll({{.EngagementType = EnumEngagementType::Roulette,
                                                .Id = "e",
                                                .GroupId = "g",
                                                .StartAt = begin,
                                                .EndAt = end}});
        Master<RouletteMasterData>().SetAll({{.Id = "wheel", .EngagementGroupId = "g"}});
        Master<ItemMasterData>().SetAll(
            {{.ItemType = EnumItemType::Coin, .Id = "coin", .IconId = "item_coin"}});
        std::vector<RouletteCumulativeReward> rewards;
        for (const int count : {10, 20, 30, 40, 50, 60, 70, 80}) {
            rewards.push_back({.RewardItemType = EnumItemType::Coin,
                               .Id = std::to_string(count),
                               .EngagementGroupId = "g",
                               .Count = count,
                               .RewardItemId = "coin",
                               .RewardItemNum = count + 1});
        }
        Master<RouletteCumulativeRewardMasterData>().SetAll(rewards);
        container
            ->BindWithInterfaces<UserRouletteList, UserCharacters, UserOrnaments, UserItems,
                                 world::EngagementUseCase, Nowhere, usecases::ItemNumGetter,
                                 usecases::ItemIconNameGetter, usecases::DetailEntryModelCreator,
                                 usecases::DisplayObtainInfoTranslator>()
            .Cached();
        container->Install<EngagementInstaller>();
        container->Resolve<UserRouletteList>()->AddAndUpdate(
            {{.Id = "1",
              .RoulettetId = "wheel",
              .DrawCount = 55,
              .ReceivedCumulativeRewardIds = {"10", "20", "30", "40"},
              .RecurringEndDate = end}});
    }
};

TEST_F(RouletteWindows, TheNextRewardIsSeenFirst) {
    shown = container->Resolve<screens::RouletteTotalRewardDetailViewOpener>()->Open(home);
    player.WaitToSee("55");
    player.Wait(0.5f);
    Picture("roulette_rewards");
    EXPECT_TRUE(player.Sees("51"));
    EXPECT_FALSE(player.Sees("11"));
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

}  // namespace
}  // namespace game::scenes
