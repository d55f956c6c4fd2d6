#include "screens/power/ExplorerBuffs.h"

#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/FormationCheckers.h"

namespace game::screens {
namespace {

using namespace data;

class ExplorerGains : public usecases::UseCaseStage {
protected:
    ExplorerGains() {
        Master<FundPassMasterData>().SetAll({{.PassType = EnumFundPassType::RankUp,
                                              .Id = "pass",
                                              .FundPassLevelGroupId = "steps",
                                              .StartAt = DateTime(2025, 6, 1),
                                              .EndAt = DateTime(2025, 7, 1)}});
        Master<FundPassLevelMasterData>().SetAll({{.Id = "s1", .GroupId = "steps", .Level = 1, .Point = 1},
                                                  {.Id = "s2", .GroupId = "steps", .Level = 2, .Point = 2},
                                                  {.Id = "s3", .GroupId = "steps", .Level = 3, .Point = 3}});
        const auto reward = [](const char* level, const char* buff) {
            return FundPassLevelReward{.RewardType = EnumFundPassRewardType::Free2,
                                       .Id = level,
                                       .FundPassLevelId = level,
                                       .RewardBuffId = buff};
        };
        Master<FundPassLevelRewardMasterData>().SetAll(
            {reward("s1", "healthy"), reward("s2", "healthy"), reward("s3", "lucky")});
        const auto buff = [](const char* id, const char* type, double value) {
            Buff row{.BuffId = id,
                     .EffectType = type,
                     .EffectValues = {value},
                     .EffectTimes = {-1},
                     ._EffectReflectType = "PreAdd"};
            row.Buildup();
            return row;
        };
        Master<BuffMasterData>().SetAll(
            {buff("healthy", "Status_MaxHP", 600), buff("lucky", "Status_Luck", 1)});
        Bind<usecases::ExplorerPowerBuffFactory, ExplorerTrainingDetailViewModelCreator>();
    }
    static std::string Text(const ExplorerTrainingDetailViewModelCreator::ViewModels& values) {
        std::string text;
        for (const auto& value : values) text += value.BuffIconPath.substr(8) + value.BuffValue + " ";
        return text;
    }
};

TEST_F(ExplorerGains, AddUpFromLevelToLevel) {
    const auto creator = Get<ExplorerTrainingDetailViewModelCreator>();
    EXPECT_EQ(Text(creator->CreateExplorerTrainingDetailViewModel(0)), "HP+0 ATK+0 DEF+0 LUK+0 ");
    EXPECT_EQ(Text(creator->CreateExplorerTrainingDetailViewModel(3)), "HP+1,200 ATK+0 DEF+0 LUK+1 ");
    EXPECT_EQ(Text(creator->CreateExplorerTrainingDetailViewModel(1, 3)),
              "HP<color=#54d460>+600</color> ATK+0 DEF+0 LUK<color=#54d460>+1</color> ");
    const auto ofTeam = creator->CreatePartyExplorerBuffValues(3, 4);
    ASSERT_EQ(ofTeam.size(), 4u);
    EXPECT_EQ(ofTeam[0].BuffEffectType.Raw(), "Status_MaxHP");
    EXPECT_EQ(ofTeam[0].BuffValue, 4800);
    EXPECT_EQ(ofTeam[3].BuffValue, 4);
}

}  // namespace
}  // namespace game::screens
