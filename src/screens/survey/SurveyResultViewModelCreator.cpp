#include "screens/survey/SurveyResultViewModelCreator.h"

#include <algorithm>
#include <numeric>

#include "data/master/EnemyAccessors.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "net/serialize/TimeProvider.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/HarvestFestivalItemTranslator.h"
#include "screens/survey/WorldMapInGameResultParam.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::screens {

using data::EnumDungeonType;
using data::UserDungeon;
using IconHelper = UIResources::IconHelper;

static constexpr int c_firstRoundSeaDifficultyLevel = 1;
static constexpr const char* c_eventItemTitle = "clue_title_lot_event_item";

SurveyResultViewModel SurveyResultViewModelCreator::CreateViewModel(const WorldMapInGameResultParam& param,
                                                                    const UserDungeon& dungeon) const {
    const auto& clues = *param.DungeonClueResult;
    const auto coin = _harvestFestivalItemTranslator->Create(param.CoinItemId, param.BaseCoinCount(),
                                                             param.TotalCoinCount());
    // The record tells of the next floor already.
    const UserDungeon& surveyed = param.TutorialDungeon ? *param.TutorialDungeon : dungeon;
    SurveyResultViewModel model{
        .IsOnlyPage2 = param.IsInterrupted,
        .NextButtonText = Localization::Get("cmn_mes_forward"),
        .ResultDungeonType = ConvertResultDungeonType(dungeon, !clues.DungeonClueResultInfos().empty(),
                                                      clues.IsUnexploredLandOnly()),
        .DungeonTitle =
            _harvestFestivalGetter->GetEventDungeonTitle(surveyed, param.CoinItemId, c_eventItemTitle),
        .DungeonLevel = surveyed.Level,
        .DungeonElement = surveyed.Element(),
        .DungeonType = dungeon.DungeonType,
        .DungeonRank = surveyed.Rank,
        .ShowGlassesCount = dungeon.ShowGlassesCount,
        .ClearTime = param.BattleEndTime,
        .CoinIconName = coin.ModelName,
        .CoinItemName = coin.Name,
        .CoinCount = coin.BaseNum,
        .CoinBonusCount = coin.BonusNum,
        .CoinBonusRateTxt = coin.BonusRate,
        .ObtainSurveyMedal = param.ObtainSurveyMedal,
        .Capture = clues.DungeonCandidateList ? clues.DungeonCandidateList->ResultCaptureTexture2D : nullptr,
        .SurveyPointEvaluationStampType = GetSurveyPointEvaluationStampType(param.TotalSurveyPoint),
        .SurveyPoint = std::accumulate(param.SurveyLogs.begin(), param.SurveyLogs.end(), 0,
                                       [](int sum, const auto& log) { return sum + log.Point; }),
        .DropRewards = param.DropRewards,
        .RewardQuestPastClueIconViewModels = RewardQuestPastClueIconViewModelCreator::Create(
            CreateLastIconViewModel(dungeon), clues.ResultClueHistories, _worldMapCaptureController),
        .RewardQuestClearText = GetRewardQuestClearText(dungeon),
        .ShareUserName = dungeon.DiscoveryUserName,
        .IsShareUserFriend = dungeon.IsShareFriend,
        .DifficultyLevel = dungeon.DifficultyLevel,
        .IsEnabledDifficultySelection = data::UserManager::GetInstance()->Parameter.value().DifficultyLevel >
                                        c_firstRoundSeaDifficultyLevel};
    *model.ClueList = GetClueIconViewModels(clues.DungeonClueResultInfos());
    if (model.IsOpenCloud() && model.ClueList->size() == 1) model.ClueList->front().IsSelect = true;
    for (const auto& grade : _mstSurveyPointGrade->GetAll())
        model.SurveyPointGrade.push_back(grade.SurveyPoint);
    std::ranges::sort(model.SurveyPointGrade);
    return model;
}

SurveyPointEvaluationStampType SurveyResultViewModelCreator::GetSurveyPointEvaluationStampType(
    int totalSurveyPoint) const {
    const auto points = [&](const char* id) {
        const auto* grade = _mstSurveyPointGrade->Get(id);
        return grade && !grade->IsEmpty() ? grade->SurveyPoint : std::numeric_limits<int>::max();
    };
    if (totalSurveyPoint > points("excellent")) return SurveyPointEvaluationStampType::Excellent;
    if (totalSurveyPoint >= points("great")) return SurveyPointEvaluationStampType::Great;
    return SurveyPointEvaluationStampType::Good;
}

ResultDungeonType SurveyResultViewModelCreator::ConvertResultDungeonType(const UserDungeon& dungeon,
                                                                         bool hasClue, bool cloudClueOnly) {
    if (dungeon.InCloud || (cloudClueOnly && dungeon.IsEmpty())) return ResultDungeonType::OpenCloud;
    if (hasClue) return ResultDungeonType::SelectClue;
    return dungeon.IsRewardQuest() ? ResultDungeonType::ShowHistory : ResultDungeonType::ObtainMainMap;
}

// Clues

std::vector<ClueIconViewModel> SurveyResultViewModelCreator::GetClueIconViewModels(const Clues& clues) const {
    std::vector<ClueIconViewModel> icons;
    for (const auto& clue : clues) icons.push_back(GetClueIconViewModel(clue));
    return icons;
}

ClueIconViewModel SurveyResultViewModelCreator::GetClueIconViewModel(
    const world::DungeonClueResultInfo& clue) const {
    const auto& dungeon = clue.UserDungeon();
    ClueIconViewModel icon{
        .Category = clue.Category(),
        .Clue = &clue.Clue(),
        .Quality = clue.Quality(),
        .Capture = clue.Capture,
        .BiomeName = dungeon.BiomeName,
        .Title = clue.Title(),
        .SubTitleQuality = ClueIconHelper::CreateSubTitleQuality(clue.Clue(), clue.Quality()),
        .Description = clue.Description()};
    icon.SubTitle = ClueIconHelper::CreateSubTitle(icon.Title);
    const auto* item = clue.IsCoinClue() ? GetEventItem(dungeon) : nullptr;
    if (!item) {
        const auto picture = ClueIconHelper::GetIconPath(dungeon);
        icon.IconPath = picture.Path;
        icon.IsRequiredIconScaling = picture.IsRequiredScale;
        icon.IsSilhouette = clue.IsSilhouette();
        return icon;
    }
    icon.IconPath = IconHelper::GetItemIconPath(item->IconId);
    icon.IsGrayOut = icon.IsUseOriginalClueQualityIcon = clue.IsCoinSearchClue();
    if (clue.IsCoinRewardClue()) {
        icon.Title = icon.SubTitle = _harvestFestivalGetter->GetReplaceText(item->Id, c_eventItemTitle);
        icon.Description =
            _harvestFestivalGetter->GetReplaceText(item->Id, "clue_description_lot_event_item");
    } else {
        icon.Description = FormatLeniently(icon.Description, item->LocalizeName());
    }
    return icon;
}

const data::Item* SurveyResultViewModelCreator::GetEventItem(const UserDungeon& dungeon) const {
    return _harvestFestivalGetter->GetEventItem(_timeProvider->TimeOffset(), dungeon.WorldMapAreaId,
                                                dungeon.WorldMapSectionId);
}

// Reward quests

std::optional<RewardQuestPastClueIconViewModel> SurveyResultViewModelCreator::CreateLastIconViewModel(
    const UserDungeon& dungeon) const {
    using Icon = RewardQuestPastClueIconViewModel;
    switch (dungeon.Type()) {
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotEnemyQuest:
        case EnumDungeonType::RaidQuest:
            return Icon(UIIconType::Character, dungeon.GetModelIconName());
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::TreasureQuest:
            return Icon(UIIconType::Ornament, dungeon.ModelOrnament().ModelName);
        case EnumDungeonType::LotCoinQuest: {
            const auto* item = GetEventItem(dungeon);
            return Icon(item ? IconHelper::GetItemIconPath(item->IconId)
                             : IconHelper::GetClueIconPath("UI_CoinRush"));
        }
        default:
            return std::nullopt;
    }
}

std::string SurveyResultViewModelCreator::GetRewardQuestClearText(const UserDungeon& dungeon) const {
    const auto text = [](std::string_view kind) {
        return Localization::Get("reward_quest_clear_text_" + std::string(kind));
    };
    switch (dungeon.Type()) {
        case EnumDungeonType::BossQuest:
            return text("boss");
        case EnumDungeonType::LotBreakableQuest:
            return text("lot_breakable");
        case EnumDungeonType::LotEnemyQuest:
            return text("lot_enemy");
        case EnumDungeonType::TreasureQuest:
            return text("treasure");
        case EnumDungeonType::LotCoinQuest: {
            const auto* item = GetEventItem(dungeon);
            if (!item) return text("lot_coin");
            return FormatLeniently(
                _harvestFestivalGetter->GetReplaceText(item->Id, "reward_quest_clear_text"),
                _harvestFestivalGetter->GetReplaceText(item->Id, c_eventItemTitle));
        }
        default:
            return {};
    }
}

}  // namespace game::screens
