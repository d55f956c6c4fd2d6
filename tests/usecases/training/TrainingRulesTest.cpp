#include "data/user/UserPlacements.h"
#include "framework/localization/Localization.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/common/ILevelUpChecker.h"
#include "usecases/common/FormationCheckers.h"
#include "usecases/common/TrainingMaterialReinforceExpCalculator.h"
#include "usecases/training/BatchMaterialSelection.h"
#include "usecases/training/BulkRankUpPlanner.h"
#include "usecases/training/MaterialWarnings.h"
#include "usecases/training/TrainingIconsEntity.h"
#include "usecases/training/TrainingSelectMaterialSort.h"

namespace game::usecases {
namespace {

using data::TrainingType, data::UserCharacter;
constexpr auto c_character = DioramaPlacementType::Character;

struct ChosenBase final : Object, Implements<ITrainingSelectMaterialCurrentBaseIdGetter> {
    std::string id;
    std::string GetCurrentBaseUniqueId() const override { return id; }
    std::string GetCurrentBaseMasterId() const override {
        return id.empty() ? "" : data::UserCharacters().Get(id)->CharacterId;
    }
    int GetCurrentBaseRank() const override { return id.empty() ? 1 : data::UserCharacters().Get(id)->Rank; }
    bool IsSetBase() const override { return !id.empty(); }
};
struct NoLevelUps final : Object, Implements<ui::ILevelUpChecker> {
    void UpdateTotalExp() override {}
    bool IsShowBadge() override { return false; }
    bool IsShowLevelBadgeUpAnyCharacter() override { return false; }
    bool IsShowLevelBadgeUpAnyOrnament() override { return false; }
    bool IsShowCharacterLevelUpBadge(const std::string&) override { return false; }
    bool IsShowOrnamentLevelUpBadge(const std::string&) override { return false; }
};

// Wolves and foxes of several ranks, straw to train with and clay that stands in for a copy.
class TrainingRules : public UseCaseStage {
protected:
    TrainingRules() {
        using namespace data;
        Master<CharacterMasterData>().SetAll(
            {{.CharacterId = "wolf", .ElementType = 1, .LibraryNo = 1},
             {.CharacterId = "fox", .ElementType = 4, .LibraryNo = 2},
             {.TrainingType = EnumTrainingType::LevelUp, .CharacterId = "straw", .TrainingExpAmount = 50},
             {.TrainingType = EnumTrainingType::RankUp, .CharacterId = "clay", .NameTextId = "clay"}});
        Master<TrainingExpMasterData>().SetAll(
            {{.Type = EnumTrainingExpType::Character, .Id = "1", .Rank = 1, .TrainingExpAmount = 100},
             {.Type = EnumTrainingExpType::Character, .Id = "2", .Rank = 2, .TrainingExpAmount = 300}});
        std::vector<LevelGroup> levels;
        for (int level = 1; level <= 10; ++level)
            levels.push_back({.GroupId = "character", .Level = level, .Exp = (level - 1) * 100});
        Master<LevelGroupMasterData>().SetAll(levels);
        std::vector<MaxLevel> maxLevels;
        for (int rank = 1; rank <= 7; ++rank)
            maxLevels.push_back({EnumVignetteItemType::Character, std::to_string(rank), 0, rank, 3 + rank});
        Master<MaxLevelMasterData>().SetAll(maxLevels);
        Master<ConstMasterData>().SetAll({{"TRAINING_ELEMENT_MATCH_BONUS", "1.5"},
                                          {"RANKUP_EXP_RATE", "{\"1\":1.0,\"2\":1.5}"},
                                          {"DISPLAY_LIMIT_COIN", "999"}});
        Bind<MstLevelGroups, UserPlacementGetter, FormationMemberChecker, TrainingRankUpMaterialChecker,
             TrainingMaterialReinforceExpCalculator, TrainingMaterialExp, TrainingPickupInfoGetter,
             UIStatusLevelModelCalculator, UIStatusLevelUpNeedCoinCalculator, TrainingSetMaterialValidator,
             BatchSelectionFilter, BatchSelectionPrioritySort, BatchSelectionExecutor,
             BulkRankUpCandidateCollection, FormationContainTeamListGetter, PlacementNameGetter,
             ContainUnnecessaryExpMaterialChecker, TrainingMaterialWarnMessageCreator>();
        _container
            ->BindWithInterfaces<ChosenBase, NoLevelUps, TrainingSelectMaterialSort, TrainingIconsEntity>()
            .Cached();
        _container->Bind<TrainingSelectMaterialCurrentTrainingType>()
            .WithArguments(TrainingType::Rank)
            .Cached();
    }

    static void Add(const std::string& id, const char* kind, int rank = 1, int64_t exp = 0) {
        data::UserCharacters().Add(
            {.ElementType = kind == std::string("wolf") ? EnumElementType::Green : EnumElementType::Red,
             .Id = id,
             .CharacterId = kind,
             .Rank = rank,
             .Level = 1,
             .Exp = exp});
    }
    std::string Listed(TrainingType type, const std::string& base) {
        Get<ChosenBase>()->id = base;
        const auto entity = Get<TrainingIconsEntity>();
        entity->UpdateCurrentIconState(c_character, type, base, 0);
        return IdsOf(entity->GetCurrentDisplayIconModelList(base));
    }
    static std::string IdsOf(const ui::PlacementIcons& icons) {
        std::string ids;
        for (const auto& icon : icons) ids += icon->UniqueId + " ";
        return ids;
    }
};

TEST_F(TrainingRules, ARankIsRaisedByCopiesAndBeyondTheFifthByAnybody) {
    Add("base", "wolf", 2);
    Add("twin", "wolf", 2);
    Add("young", "wolf", 1);
    Add("clay2", "clay", 2);
    Add("clay1", "clay", 1);
    Add("fox2", "fox", 2);
    Add("high", "wolf", 5);
    Add("highTwin", "wolf", 5);
    Add("highFox", "fox", 5);
    using Result = TrainingSetMaterialValidatorResultType;
    struct Case {
        const char *base, *material;
        int place;
        Result result;
    };
    for (const auto& c :
         {Case{"base", "twin", 0, Result::Valid}, Case{"base", "clay2", 1, Result::Valid},
          Case{"base", "young", 0, Result::InvalidByRankUpMaterialRank},
          Case{"base", "clay1", 0, Result::InvalidByRankUpMaterialRare},
          Case{"base", "fox2", 0, Result::InvalidByRankUpMaterialTribe},
          Case{"base", "base", 0, Result::InvalidByRankUpMaterialTribe},
          Case{"high", "highFox", 0, Result::InvalidByRankUpMaterialTribe},
          Case{"high", "highTwin", 0, Result::Valid}, Case{"high", "highFox", 1, Result::Valid}}) {
        Get<ChosenBase>()->id = c.base;
        const data::UIPlacementIconModel icon(data::UserCharacters().Get(c.material));
        EXPECT_EQ(Get<TrainingSetMaterialValidator>()->Validate(icon, c.place), c.result)
            << c.base << " " << c.material << " " << c.place;
    }
}

TEST_F(TrainingRules, TheListBeginsWithWhatFitsTheBase) {
    Add("other", "fox", 1);
    Add("twin", "wolf", 1);
    Add("straw", "straw", 1);
    Add("clay", "clay", 1);
    Add("base", "wolf", 1);
    EXPECT_EQ(Listed(TrainingType::Rank, "base"), "base twin clay ") << "the others can't raise it";
    EXPECT_EQ(Listed(TrainingType::Level, "base").substr(0, 6), "straw ");
    EXPECT_TRUE(Listed(TrainingType::Rank, "").starts_with("twin base ")) << "who can rise comes first";
}

TEST_F(TrainingRules, ExperienceBecomesLevelsAndCoins) {
    Add("base", "wolf", 1, 120);
    Add("twin", "wolf", 1, 1000);
    Add("fox", "fox", 2);
    const auto exp = Get<TrainingMaterialExp>();
    EXPECT_EQ(exp->CalcMaterialExp(c_character, "twin", "base"), 20 + 150) << "of the same element";
    EXPECT_EQ(exp->CalcMaterialExp(c_character, "fox", "base"), 450) << "of rank 2";
    const auto level = Get<UIStatusLevelModelCalculator>();
    const auto after = level->CalculateStatusLevelModel("base", c_character, 170);
    EXPECT_EQ(std::tuple(after.Level, after.Exp, after.LevelUpExp), std::tuple(3, 90, 100));
    const auto most = level->CalculateStatusLevelModel("base", c_character, 5000);
    EXPECT_TRUE(most.Level == 4 && most.IsMax() && most.Exp == 0) << "as far as rank 1 goes";
    const auto coins = Get<UIStatusLevelUpNeedCoinCalculator>();
    EXPECT_EQ(coins->CalculateNeedLevelUpCoin("base", c_character, 2, 2, 5), 5);
    EXPECT_EQ(coins->CalculateNeedLevelUpCoin("base", c_character, 2, 9, 5), 6) << "no further than level 4";
}

TEST_F(TrainingRules, AWarningTellsOfTeamsAndOfWhatWouldBeWasted) {
    struct Names final : ITextMaster {
        std::string name = "Somebody", teams = "{1}";
        const std::string* FindText(std::string_view id) const override {
            return id == "dlg_mes_warn_training_placed" ? &teams : &name;
        }
    } names;
    Localization::SetTextMaster(&names);
    const auto forget = OnRelease([] { Localization::SetTextMaster(nullptr); });
    Add("base", "wolf", 1);
    Add("1", "fox", 4);
    for (const auto& team : {Team("a", 1), Team("b", 2)})  // with 1 in them
        data::UserDataManager::GetInstance()->UserFormationData.Set(team);
    Add("2", "fox", 2);
    const auto warn = [&](std::vector<const char*> ids, bool isTraining) {
        ui::PlacementIcons icons;
        for (const auto* id : ids)
            icons.push_back(std::make_shared<data::UIPlacementIconModel>(data::UserCharacters().Get(id)));
        return Get<TrainingMaterialWarnMessageCreator>()->CreateTrainingMaterialWarnMessage(icons, "base",
                                                                                            isTraining);
    };
    EXPECT_EQ(warn({"1"}, false), std::vector<std::string>{"1,2"}) << "his teams";
    EXPECT_EQ(warn({"1"}, true).size(), 2u) << "its high rank, too";
    EXPECT_EQ(warn({"2"}, true).size(), 0u);
    Add("3", "fox", 2);
    EXPECT_EQ(warn({"2", "3"}, true).size(), 1u) << "one of them is enough";
    Add("4", "clay");
    EXPECT_EQ(warn({"4"}, true).size(), 1u) << "there is no other";
    EXPECT_EQ(warn({"4"}, false).size(), 0u);
}

TEST_F(TrainingRules, ManyMaterialsAreChosenWithoutThoseThatCouldRaiseTheRank) {
    Add("base", "wolf");
    Add("twin", "wolf");
    Add("fox", "fox");
    Add("trained", "fox", 1, 5);
    Add("strong", "fox", 4);
    Add("straw", "straw");
    Add("clay", "clay");
    Get<ChosenBase>()->id = "base";
    Get<TrainingSelectMaterialCurrentTrainingType>()->SetCurrentTrainingType(TrainingType::Level);
    const auto choose = [&](BatchSelectionModel model) {
        return IdsOf(Get<BatchSelectionExecutor>()->GetBatchSelection(c_character, model));
    };
    EXPECT_EQ(choose({}), "straw ");
    EXPECT_EQ(choose({.IsOnlyReinforceMaterial = false}), "straw fox twin ");
    EXPECT_EQ(choose({.IsContainRank1 = false, .IsOnlyReinforceMaterial = false}), "");
}

TEST_F(TrainingRules, SeveralRanksAtOnceTakeTheWeakestCopies) {
    const auto plan = [&](int baseRank, std::vector<int> copies, const char* dear = "base") {
        data::UserCharacters().Put({});
        Add("base", "wolf", baseRank);
        int number = 0;
        for (const int rank : copies)
            Add("w" + std::to_string(++number) + "r" + std::to_string(rank), "wolf", rank);
        data::UserCharacters().Get(dear)->SetFavorite(true);
        Get<TrainingIconsEntity>()->UpdateCurrentIconState(c_character, TrainingType::Rank, "", 0);
        return BulkRankUpExecutor::RankUp(
            BulkRankUpVignetteItemModel(data::UIPlacementIconModel(data::UserCharacters().Get("base"))),
            BulkRankUpExecutor::MaxRank, *Get<BulkRankUpCandidateCollection>());
    };
    using Counts = std::vector<int>;
    const auto five = plan(1, {1, 1, 1, 1, 1});
    EXPECT_EQ(five.TargetRank, 3);
    EXPECT_EQ(five.RankUpCounts, (Counts{3, 1}));
    EXPECT_EQ(five.MaterialIds.size(), 5u);
    const auto mixed = plan(1, {1, 2, 2});
    EXPECT_EQ(mixed.TargetRank, 3);
    EXPECT_EQ(mixed.MaterialIds, (std::vector<std::string>{"w2r2", "w3r2", "w1r1"}));
    EXPECT_EQ(plan(1, {1, 2}).TargetRank, 2) << "one is missing for rank 3";
    EXPECT_EQ(plan(4, {4, 4, 4, 4, 4}).RankUpCounts, (Counts{0, 0, 0, 1}));
    EXPECT_FALSE(plan(1, {}).IsValid());
    EXPECT_EQ(plan(1, {1, 1}, "w1r1").MaterialIds, (std::vector<std::string>{"w2r1"})) << "favourites stay";
}

}  // namespace
}  // namespace game::usecases
