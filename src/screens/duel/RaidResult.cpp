#include "screens/duel/RaidResult.h"

#include "data/master/EventAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/collection/Sort.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/HarvestFestivalItemTranslator.h"
#include "screens/survey/Shown.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/ResultParams.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "world/common/GameUtility.h"

namespace game::screens {

using data::UIUtility;

class UILayoutRaidResult final : public UILayoutBattleRewards {
public:
    static Task<Ptr<UILayoutRaidResult>> Create(Ptr<SceneObject> parent);

    void PlayLayout(bool hasRanking) {
        AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(
            hasRanking ? _rankingLayoutTimeline : _defaultLayoutTimeline, GetCancellationToken()));
    }
    void SetUpRaid(const data::UserDungeon& dungeon, bool isBeaten);
    void SetUpInGameLog(float seconds, int64_t damage) {
        _time->SetText(world::GameUtility::FloatToFormatTime(seconds));
        _damage->SetText(UIUtility::NumToString(damage));
    }
    void SetUpCoinItem(const HarvestFestivalItemBonusViewModel& model);
    Task<> PlayCoinBonus() {
        return ui::TimelineHelper::PlayTimeline(_coinBonusTimeline, GetCancellationToken());
    }
    Ptr<ui::UIPartsRankGauge> RankGauge() const { return _rankGauge; }

private:
    void ShowBoss(const data::UserDungeon& dungeon);
    Task<> ShowCoin(std::string iconName);

    Serialized<Timeline> _defaultLayoutTimeline{"defaultLayoutTimeline"};
    Serialized<Timeline> _rankingLayoutTimeline{"rankingLayoutTimeline"};
    Serialized<ui::UIPlacementIcon> _raidBossIcon{"raidBossIcon"};
    Serialized<ui::UIStatusRankDungeon> _raidRank{"raidRank"};
    Serialized<Label> _raidName{"raidName"}, _raidLevel{"raidLevel"};
    Serialized<SceneObject> _beaten{"beaten"};
    Serialized<SceneObject> _discovererFriendNameObj{"discovererFriendNameObj"};
    Serialized<SceneObject> _discovererNameObj{"discovererNameObj"};
    Serialized<Label> _discovererFriendName{"discovererFriendName"}, _discovererName{"discovererName"};
    Serialized<Label> _time{"time"}, _damage{"damage"};
    Serialized<Timeline> _coinBonusTimeline{"coinBonusTimeline"};
    Serialized<ui::UIPartsIcon> _coinImage{"coinImage"};
    Serialized<Label> _coinName{"coinName"}, _coinNum{"coinNum"};
    Serialized<Label> _coinBonusText{"coinBonusText"}, _coinBonusRateText{"coinBonusRateText"};
    Serialized<float> _coinItemIconScale{"coinItemIconScale", 1.4f};
    Serialized<ui::UIPartsRankGauge> _rankGauge{"rankGauge"};
};
static const Template<UILayoutRaidResult> s_raidResult{
    "Prefabs/UI/OutGame/Result/UI_Layout_InGameRaidResult"};

Task<Ptr<UILayoutRaidResult>> UILayoutRaidResult::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutRaidResult>(s_raidResult.Address(), std::move(parent));
    if (!layout) throw InvalidOperationException("The result of a raid has no layout");
    layout->SetupRewards("onBackRaidResult");
    layout->_raidBossIcon->Setup(false, true);
    layout->_rankGauge->SetActiveCurrentRank(false);
    co_return layout;
}

void UILayoutRaidResult::SetUpRaid(const data::UserDungeon& dungeon, bool isBeaten) {
    ShowBoss(dungeon);
    SetShown(_beaten, isBeaten);
    const auto discoverer = Localization::Get("worldmap_raid_discovery_user", dungeon.DiscoveryUserName);
    SetShown(_discovererFriendNameObj, dungeon.IsShareFriend);
    SetShown(_discovererNameObj, dungeon.IsShareQuest && !dungeon.IsShareFriend);
    _discovererFriendName->SetText(discoverer);
    _discovererName->SetText(discoverer);
}

// A boss that nobody knows leaves the place as it is.
void UILayoutRaidResult::ShowBoss(const data::UserDungeon& dungeon) {
    const auto& enemy = dungeon.ModelEnemy();
    const auto* character = data::Master<data::CharacterMasterData>().Get(enemy.CharacterId);
    const auto* ornament = data::Master<data::OrnamentMasterData>().Get(enemy.OrnamentId);
    if (character && !character->IsEmpty()) {
        _raidBossIcon->SetIcon(UIIconType::Character, character->ModelName);
        _raidBossIcon->SetElementColor(dungeon.Element(), true);
    } else if (ornament && !ornament->IsEmpty()) {
        _raidBossIcon->SetIcon(UIIconType::Ornament, ornament->ModelName);
        _raidBossIcon->SetElementColor(ornament->Element(), true);
    } else {
        return;
    }
    _raidBossIcon->SetRarity(0);
    _raidName->SetText(dungeon.GetLocalizeText());
    _raidLevel->SetText(UIUtility::NumToString(dungeon.Level));
    _raidRank->Setup(dungeon.Rank);
}

void UILayoutRaidResult::SetUpCoinItem(const HarvestFestivalItemBonusViewModel& model) {
    _coinName->SetText(model.Name);
    _coinNum->SetText(model.BaseNum);
    _coinBonusText->SetText(model.BonusNum);
    _coinBonusRateText->SetText(model.BonusRate);
    if (!model.ModelName.empty()) AsyncFlow::Run(ShowCoin(model.ModelName));
}
Task<> UILayoutRaidResult::ShowCoin(std::string iconName) {
    co_await _coinImage->SetIconAsync(UIIconType::Item, std::move(iconName));
    _coinImage->ReplaceIconSize(Vector3::One * _coinItemIconScale);
}

// ---- The screen

const std::function<void()>& RaidResultViewController::FinishSequenceAction() const {
    return _args.Param->FinishSequenceAction;
}

Task<> RaidResultViewController::ViewDidLoad() {
    _layout = co_await UILayoutRaidResult::Create(View()->GetSceneObject());
    SetUpLayout(_layout);
    const auto& param = *_args.Param;
    const auto& info = param.Info;
    if (info.GameOverJudgeType == GameOverJudgeType::TimeUpEscape ||
        info.GameOverJudgeType == GameOverJudgeType::PlayerPartyEliminated)
        _bgmPlayer->PlayBgm("Audio/BGM/stage_clear_excluding");
    _layout->PlayLayout(param.HasRanking());
    if (param.HasRanking()) ShowLeague();
    _layout->SetUpRaid(info.UserDungeon, info.GameOverJudgeType == GameOverJudgeType::DestroyBossOrItem);
    _layout->SetUpInGameLog(info.EndTime, info.Damage);
    _layout->SetUpCoinItem(
        _harvestFestivalItemTranslator->Create(info.CoinItemId, param.BaseItemCoin(), param.TotalItemCoin()));
    _rewards = CollectRewards();
    std::vector<Model> icons;
    for (const auto& reward : _rewards) icons.push_back(reward.Icon);
    _layout->SetUpReward(icons);
}

void RaidResultViewController::ShowLeague() {
    const auto& param = *_args.Param;
    const data::EventRanking ranking{param.BeforeScore(), param.AfterScore(), param.NextGoalScore(),
                                     param.Info.BeforeLeagueId, param.Info.AfterLeagueId};
    _leagueGauge.emplace(_layout->RankGauge(), *_leagueRankTranslator, *_mstEventLeagues, ranking,
                         param.Info.EventScores);
    _leagueGauge->ShowBefore();
    if (ranking.BeforeLeagueId == ranking.AfterLeagueId) _leagueGauge->ShowNextGoal();
}

auto RaidResultViewController::CollectRewards() const -> std::vector<Reward> {
    using data::EnumItemType;
    std::vector<Reward> rewards;
    for (const auto& info : _args.Param->Info.DisplayObtainInfos) {
        const auto icon = _displayObtainInfoTranslator->TranslateToUIPlacementIconModel(info);
        if (!icon) continue;
        const auto rarity = [&](const auto& table) {
            const auto* row = table.Get(info.MasterId);
            return row ? row->Rarity : 0;
        };
        rewards.push_back(
            {*icon, info,
             info.ItemType == EnumItemType::Character  ? rarity(data::Master<data::CharacterMasterData>())
             : info.ItemType == EnumItemType::Ornament ? rarity(data::Master<data::OrnamentMasterData>())
                                                       : 0});
    }
    StableSort(rewards, By(&Reward::Rarity));
    return rewards;
}

Task<> RaidResultViewController::PlayResult() {
    if (_args.Param->HasItemCoinBonus()) co_await _layout->PlayCoinBonus();
    if (_leagueGauge) co_await PlayLeague(*_leagueGauge);
    co_await PlayOpenRewards();
    co_await _layout->PlayInAnimBackButton();
}

// After a skip those that are left open together, but what is new is still celebrated one by one.
Task<> RaidResultViewController::PlayOpenRewards() {
    const auto touches = _layout->SkipTouchScreen();
    std::vector<Task<>> pending;
    for (int i = 0; i < static_cast<int>(_rewards.size()); ++i) {
        const auto opening = _layout->ShowReward(i);
        if (IsSkipped()) {
            pending.push_back(opening);
        } else {
            co_await opening;
        }
        co_await OnRewardOpened(_rewards[static_cast<size_t>(i)].Info);
    }
    co_await wait::All(std::move(pending));
}

Task<> RaidResultViewController::OnRewardOpened(data::DisplayObtainInfo info) {
    using data::EnumItemType;
    const auto& result = _args.Param->Info;
    const bool isCharacter = info.ItemType == EnumItemType::Character;
    if (!isCharacter && info.ItemType != EnumItemType::Ornament) co_return;
    if (std::ranges::find(result.NewAcquiredIds, info.UniqueId) == result.NewAcquiredIds.end()) co_return;
    if (!result.LazyDiscoveryPlayer) co_return;
    const AsyncActivity activity(Ptr<IAsyncActivityControl>(this));
    co_await result.LazyDiscoveryPlayer->PlayDiscovery(
        this, isCharacter ? DioramaPlacementType::Character : DioramaPlacementType::Ornament, info.UniqueId,
        ViewToken());
}

}  // namespace game::screens
