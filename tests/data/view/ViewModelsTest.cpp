#include <gtest/gtest.h>

#include "data/definition/OrganizationCondition.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/DungeonPlay.h"
#include "data/rows/AllRows.h"
#include "data/view/DialogModels.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/MarketplaceModels.h"
#include "data/view/PlayerPanel.h"
#include "data/view/StatusModels.h"
#include "data/view/SurveyLog.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/Text.h"
#include "platform/ui/Image.h"

namespace game::data {
namespace {

class ViewModels : public testing::Test {
protected:
    ~ViewModels() override { MasterDataManager::Destroy(); }
};

TEST(UIUtility, WritesNumbersAsThePlayerReadsThem) {
    EXPECT_EQ(UIUtility::NumToString(1234567), "1,234,567");
    EXPECT_EQ(UIUtility::NumToString(999, 999), "999");
    EXPECT_EQ(UIUtility::NumToString(1000, 999), "999+");
    EXPECT_EQ(UIUtility::GetSignedNumberString(-5), "-5");
    EXPECT_EQ(UIUtility::GetSignedNumberString(0), "0");
    EXPECT_EQ(UIUtility::GetBuffText({.EffectType = "Status_Attack", .EffectValues = {5, 25}}, 2), "+25");
    EXPECT_EQ(
        UIUtility::GetBuffText({.EffectType = "Param_SkillCoolTimeDownSpeed", .EffectValues = {0.96}}, 1),
        "4");
    EXPECT_EQ(UIUtility::GetParamText(1200, 0), "1,200");
    EXPECT_EQ(UIUtility::GetParamText(1200, 35), "1200(<color=#54D460>+35</color>)");
    EXPECT_EQ(UIUtility::GetParamText(1200, -3), "1200(<color=#F54646>-3</color>)");
    EXPECT_FLOAT_EQ(UIUtility::CalcDownloadSize(1 << 20), 1);
    EXPECT_FLOAT_EQ(UIUtility::CalcDownloadSize(1), 0.01f);
}

TEST(UIUtility, DropsSpritesThatWereCopied) {
    const auto object = New<SceneObject>("icon");
    const auto image = object->AddComponent<Image>();
    EXPECT_FALSE(UIUtility::DestroyCloneImageOverrideSprite(nullptr));
    image->SetOverrideSprite(New<Sprite>(nullptr, "wolf", Rect()));
    EXPECT_FALSE(UIUtility::DestroyCloneImageOverrideSprite(image));
    image->SetOverrideSprite(New<Sprite>(nullptr, "wolf(Clone)", Rect()));
    EXPECT_TRUE(UIUtility::DestroyCloneImageOverrideSprite(image));
    EXPECT_FALSE(image->OverrideSprite());
}

TEST(MarketplaceItemModel, WhatComesBackStaysInSight) {
    struct Case {
        EnumLimitSaleType limit;
        bool canObtain, isVisible, isSoldOut, isFree;
        int rest;
    };
    for (const Case& c : {Case{EnumLimitSaleType::Once, true, true, false, true, 0},
                          Case{EnumLimitSaleType::Once, false, false, false, true, 0},
                          Case{EnumLimitSaleType::Day, false, true, true, false, 2}}) {
        MarketplaceItemModel product;
        product.LimitSaleType = c.limit;
        product.LimitSaleAmountValue = 3;
        product.PurchasableAmount = product.PurchaseCount = 1;
        const UserMarketplaceItemModel shown{product, c.canObtain};
        EXPECT_EQ(product.RestPurchasableAmount(), c.rest);
        EXPECT_EQ(shown.IsVisible(), c.isVisible);
        EXPECT_EQ(shown.IsSoldOut(), c.isSoldOut);
        EXPECT_EQ(shown.IsFree(), c.isFree);
    }
}

TEST_F(ViewModels, EveryKindOfThingCanBeObtained) {
    Master<CharacterMasterData>().SetAll({{.CharacterId = "wolf", .Rarity = 3, .ModelName = "Wolf"}});
    const auto character = std::make_shared<CharacterDetailEntryModel>();
    character->CharacterVariant = {"wolf", EnumElementType::Red, false};
    const ObtainItemEntryModel wolf{1, character};
    EXPECT_TRUE(wolf.IsCharacter());
    EXPECT_EQ(wolf.UniqueId(), "");
    EXPECT_EQ(wolf.IconName(), "Wolf");
    EXPECT_EQ(wolf.ElementType(), EnumElementType::Red);

    const ObtainItemEntryModel diamonds{300, std::make_shared<ItemDetailEntryModel>(
                                                 "d", EnumItemType::PaidDiamond, "", "shiny", "D", nullptr)};
    EXPECT_EQ(diamonds.UniqueId(), "d");
    EXPECT_EQ(diamonds.Rarity(), 0);
    EXPECT_TRUE(diamonds.IsPaidDiamond());
    EXPECT_EQ(diamonds.Description(), "shiny");
}

TEST_F(ViewModels, AnOrnamentsIconAndStatusShowWhatItsBuffsAdd) {
    Master<BuffMasterData>().SetAll({{.BuffId = "attack",
                                      .EffectType = "Status_Attack",
                                      .MinOrnamentEffectValue = 10,
                                      .MaxOrnamentEffectValue = 20}});
    Master<MaxLevelMasterData>().SetAll(
        {{.Type = EnumVignetteItemType::Ornament, .Id = "1", .Rank = 1, .Level = 3}});
    Master<OrnamentMasterData>().SetAll({{.OrnamentId = "lamp", .ModelName = "Lamp", .BuffIds = {"attack"}}});
    const auto copy = std::make_shared<UserOrnament>();
    copy->Id = "1", copy->OrnamentId = "lamp", copy->Rank = 1, copy->Level = 1;
    UIPlacementIconModel icon(copy);
    EXPECT_EQ(icon.DioramaPlacementType(), DioramaPlacementType::Ornament);
    EXPECT_EQ(icon.Attack(), 10);
    const UIStatusModel status(*copy);
    // Two battles later a list or the shop may still show it.
    for (int battle = 0; battle < 2; ++battle) {
        Master<BuffMasterData>().RemoveDynamicAll();
        Master<BuffMasterData>().AddDynamic({.BuffId = "of_the_battle"});
    }
    Master<BuffMasterData>().RemoveDynamicAll();
    icon.Level = 3;
    EXPECT_EQ(icon.Attack(), 20);
    EXPECT_EQ(icon.Speed(), 0);
    ASSERT_EQ(status.Buffs.size(), 1u);
    EXPECT_EQ(status.Buffs.front().GetEffectValue(3), 20);
    EXPECT_EQ(UIUtility::GetPlacementIconPath(icon), "Image/PartsIcon/Lamp[Lamp]");
}

// Of a translation, for instance.
TEST_F(ViewModels, ASlipInATextIsShownAsItIsWritten) {
    struct Texts final : ITextMaster {
        std::string text = "A clue {7}";
        const std::string* FindText(std::string_view) const override { return &text; }
    } const texts;
    Localization::SetTextMaster(&texts);
    const auto forget = OnRelease([] { Localization::SetTextMaster(nullptr); });
    Master<ClueMasterData>().SetAll(
        {{.Id = "reward", .ClueCategory = int(EnumClueCategory::Reward), .DetailTextId = "text"}});
    UserClue clue;
    clue.ClueId = "reward";
    EXPECT_EQ(clue.Description(), "A clue {7}");
}

TEST(UIStatusLevelModel, IsFullAtTheHighestLevel) {
    EXPECT_TRUE((UIStatusLevelModel{0, 50, 0, 10}.IsEmpty()));
    EXPECT_EQ((UIStatusLevelModel{50, 50, 0, 10}.ExpRate()), 1);
    EXPECT_EQ((UIStatusLevelModel{5, 50, 5, 10}.ExpRate()), 0.5f);
    EXPECT_EQ((UIStatusLevelModel{5, 50, 0, 0}.ExpRate()), 1);
}

TEST(UITutorialTipsDialogModel, PagesMayHaveSeveralTips) {
    const UITutorialTipsDialogModel dialog{{{"a", 1}, {"b", 1}, {"c", 2}}};
    EXPECT_EQ(dialog.MaxPage(), 2);
    EXPECT_EQ(dialog.GetPage(1).TitleText, "a");
    EXPECT_EQ(dialog.GetPage(3).PageNo, 0);
}

TEST(PlayerPanel, ALaterAnswerKeepsTheFriendship) {
    auto model = IUserStatusUIPresenter::CreateFriendModel("Ann", 5, "shot", 3, 0.5f, 2);
    model.UpdateOtherShipInfo(9, 4, 2, "new", 3, 1);
    EXPECT_EQ(model.FriendshipRank, 3);
    EXPECT_EQ(model.StarCount, 9);
    EXPECT_EQ(IUserStatusUIPresenter::CreatePreFriendModel("Ann").DifficultyLevel,
              GameConfigParam::FirstRoundSeaDifficultyLevel);
}

TEST_F(ViewModels, EachGainIsCelebratedOnce) {
    Master<CharacterRankContentReleaseMasterData>().SetAll(
        {{.Id = "1", .Rank = 3, .Content = static_cast<int>(EnumCharacterRankContent::UnlockPopDungeon)}});
    ExplorerGetEffectModel::Ranks risen;
    risen.Set("bear", 2);
    ExplorerGetEffectModel effects({"wolf"}, {}, risen, {});
    EXPECT_TRUE(effects.IsPlayDiscoveryEffect("wolf"));
    effects.MarkAsRead("wolf", 1);
    EXPECT_FALSE(effects.IsEffectTarget("wolf", 1));
    EXPECT_TRUE(effects.IsPlayRankUpEffect("wolf", 2));
    EXPECT_EQ(effects.GetRankUpStarCount("wolf", 2), 1);

    EXPECT_EQ(effects.GetRankUpStarCount("bear", 4), 2);
    EXPECT_TRUE(effects.IsUnlockPopDungeon("bear", 4));
    EXPECT_FALSE(effects.IsUnlockPopDungeon("wolf", 2));
    EXPECT_FALSE(effects.IsEffectTarget("", 5));
}

struct Member final : OrganizationCondition::IConditionCheckCharacter {
    std::string tribe = "beast", style = "sword";
    const std::string& TribeId() const override { return tribe; }
    const std::string& StyleId() const override { return style; }
    int Rank() const override { return 3; }
    int Rarity() const override { return 2; }
    int64_t CalcMaxHP() const override { return 12000; }
    int CalcAttack() const override { return 100; }
    int CalcDefense() const override { return 100; }
    int CalcWisdom() const override { return 100; }
    int CalcLuck() const override { return 100; }
    int CalcSpeed() const override { return 100; }
};

TEST(OrganizationCondition, LimitsIncludeTheirValue) {
    using enum OrganizationCondition::ConditionType;
    const auto holds = [](OrganizationCondition::ConditionType type, const char* value,
                          bool isLeader = false) {
        return OrganizationCondition::CheckOrganizationCondition(type, value, Member(), isLeader, 10);
    };
    EXPECT_TRUE(holds(None, ""));
    EXPECT_TRUE(holds(Tribe, "beast"));
    EXPECT_FALSE(holds(Style, "beast"));
    EXPECT_TRUE(holds(RankOver, "3"));
    EXPECT_TRUE(holds(RankLess, "3"));
    EXPECT_FALSE(holds(RankOver, "4"));
    EXPECT_TRUE(holds(MaxHpOver, "12000"));
    EXPECT_FALSE(holds(TotalRankLess, "9"));
    EXPECT_FALSE(holds(Rarity, "two"));
    EXPECT_TRUE(holds(Leader, "", true));
    EXPECT_FALSE(holds(SubMember, "", true));
    EXPECT_THROW(holds(Position, "1"), Exception);
}

TEST_F(ViewModels, SurveyPointsAreAddedUpBySource) {
    const auto points = [](EnumSurveyKind kind, int point) {
        return UserStageDrop::Create_SurveyPoint(
            {SurveyPointSourceType::Enemy, "E1", kind, EnumElementType::Red, {.Point = point}});
    };
    const auto coin = UserStageDrop::Create_Coin("coin", "");
    EXPECT_EQ(coin.UniqueId.size(), 32u);
    EXPECT_FALSE(coin.IsEmpty());
    EXPECT_EQ(coin.DropEffectName(), "Drop_Base");
    const std::vector drops{points(EnumSurveyKind::ClawMark, 5), coin, points(EnumSurveyKind::Sign, 12),
                            points(EnumSurveyKind::ClawMark, 10)};
    EXPECT_TRUE(drops[0].IsEmpty());
    const auto log = SurveyLogModelCreator::CreateSurveyLogModels(drops);
    ASSERT_EQ(log.size(), 2u);
    EXPECT_EQ(log[0].Point, 15);

    const std::string text = SurveyLogModelSerializer::Serialize(log, {{1, 2, 3}});
    EXPECT_EQ(text,
              R"({"surveyLogModels":[{"Type":2,"Point":15,"SourceType":1,"SourceId":"E1"},)"
              R"({"Type":2,"Point":12,"SourceType":1,"SourceId":"E1"}],"cloudPosition":[[1.0,2.0,3.0]]})");
    for (const auto& sent : {text, "\"" + Replace(text, "\"", "\\\"") + "\""}) {
        const auto read = SurveyLogModelSerializer::Deserialize(sent);
        ASSERT_EQ(read.surveyLogModels.size(), 2u) << sent;
        EXPECT_EQ(read.cloudPosition, (std::vector<std::vector<float>>{{1, 2, 3}}));
    }
    const std::vector<SurveyLogModel> odd{{.SourceId = "a\"b"}};
    EXPECT_EQ(SurveyLogModelSerializer::Deserialize(SurveyLogModelSerializer::Serialize(odd))
                  .surveyLogModels[0]
                  .SourceId,
              "a\"b");
    EXPECT_TRUE(SurveyLogModelSerializer::Deserialize("").surveyLogModels.empty());
    EXPECT_TRUE(SurveyLogModelSerializer::Deserialize("[1").cloudPosition.empty());
}

TEST_F(ViewModels, WhatAFloorDropsBecomesAProvisionalRecord) {
    Master<EnemyMasterData>().SetAll({{.EnemyId = "e1", .CharacterId = "wolf"}});
    Master<CharacterMasterData>().SetAll({{.CharacterId = "wolf"}});
    const auto drop = UserStageDrop::Create("1", EnumDropItemType::Character, "e1", 3, 1, nullptr);
    ASSERT_TRUE(drop);
    EXPECT_EQ(drop->UserCharacter()->CharacterId, "wolf");
    EXPECT_EQ(drop->GetRank(), 3);
    EXPECT_EQ(drop->EffectCubeModelName(), "Cube_Gold");
    EXPECT_FALSE(UserStageDrop::Create("1", EnumDropItemType::Unknown, "e1", 3, 1, nullptr));
    EXPECT_FALSE(UserStageDrop::Create("", EnumDropItemType::Coin, "e1", 3, 1, nullptr));
}

}  // namespace
}  // namespace game::data
