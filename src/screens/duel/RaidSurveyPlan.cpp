#include "screens/duel/RaidSurveyPlan.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/DungeonStartErrors.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/CluePanels.h"
#include "screens/survey/Shown.h"
#include "screens/survey/UIPartsPhoto.h"
#include "screens/survey/UIPartsSurveyPlanChangeTeam.h"
#include "screens/worldmap/QuestParts.h"
#include "services/IAppService.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/layouts/RankGauge.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/BattleEndUseCases.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/common/CharacterUtility.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

using data::UIUtility;
using Cost = WorldMapRaidSurveyPlanViewController::DungeonCostParameter;

// Hidden until the raid is known.
class UILayoutRaidSurveyPlan final : public UILayoutBattlePlan {
public:
    static Task<Ptr<UILayoutRaidSurveyPlan>> Create(Ptr<SceneObject> parent);

    void SetUp(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid,
               const std::string& removeAt, Ref<Texture> capture);
    void SetCostQuantity(const Cost& cost, bool isTicket);
    void SetClueHistories(const std::vector<ClueIconViewModel>& clues);
    void SetEventItem(const data::Item* item);  // none hides it
    void SetEventItemBonus(const std::string& iconName, double rate);
    Task<> PlayDisappear() { return Leave(_disappearTimeline); }

private:
    void SelectClue(size_t index);

    Serialized<Timeline> _disappearTimeline{"disappearTimeline"};
    Serialized<SceneObject> _discovererFriendNameObj{"discovererFriendNameObj"};
    Serialized<SceneObject> _discovererNameObj{"discovererNameObj"};
    Serialized<Label> _discovererFriendName{"discovererFriendName"}, _discovererName{"discovererName"};
    Serialized<Label> _questTitle{"questTitle"};
    Serialized<UIPartsPhoto> _photSet{"photSet"};
    Serialized<ui::UISlicedBar> _hpGauge{"hpGauge"};
    Serialized<Label> _date{"date"}, _participantsNumber{"participantsNumber"};
    Serialized<ui::UIPartsCmnBtnItemDisplay> _startButton{"startButton"};
    Serialized<SceneObject> _staminaSign{"staminaSign"}, _ticketSign{"ticketSign"};
    Serialized<UIPartsSurveyPlanHarvestFestivalItem> _eventItemPhoto{"eventItemPhoto", Optional};
    Serialized<SceneObject> _eventBonus{"eventBonus"};
    Serialized<Label> _eventBonusRate{"eventBonusRate"};
    Serialized<ui::UIPartsIcon> _eventBonusIcon{"eventBonusIcon"};
    Serialized<SceneObject> _historyClueArea{"historyClueArea"};
    Serialized<std::vector<UIPartsClueSurvey>> _historyClues{"historyClues"};
    Serialized<ui::UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon"};
};
static const Template<UILayoutRaidSurveyPlan> s_raidSurveyPlan{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_RaidSurveyPlan"};

Task<Ptr<UILayoutRaidSurveyPlan>> UILayoutRaidSurveyPlan::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutRaidSurveyPlan>(s_raidSurveyPlan.Address(), std::move(parent));
    if (!layout) throw InvalidOperationException("The plan of a raid has no layout");
    co_await layout->SetupPlan(layout->_startButton, layout->GetSceneObject());
    layout->_startButton->SetText(Localization::Get("survey_start_btn_txt"));
    layout->GetSceneObject()->SetActive(false);
    co_return layout;
}

void UILayoutRaidSurveyPlan::SetUp(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid,
                                   const std::string& removeAt, Ref<Texture> capture) {
    GetSceneObject()->SetActive(true);
    _questTitle->SetText(dungeon.GetLocalizeText());
    _photSet->Setup({.Capture = std::move(capture),
                     .DungeonType = data::EnumDungeonType::RaidQuest,
                     .Element = dungeon.Element(),
                     .Level = dungeon.Level,
                     .Rank = dungeon.Rank});
    const auto discoverer = Localization::Get("worldmap_raid_discovery_user", raid.DiscoveryUserName);
    SetShown(_discovererFriendNameObj, dungeon.IsShareFriend);
    SetShown(_discovererNameObj, !dungeon.IsShareFriend);
    _discovererFriendName->SetText(discoverer);
    _discovererName->SetText(discoverer);
    _hpGauge->Setup(raid.MaxHp > 0 ? static_cast<float>(raid.RemainingHp) / static_cast<float>(raid.MaxHp)
                                   : 0);
    _participantsNumber->SetText(std::to_string(raid.UserCount));
    _date->SetText(removeAt);
    _seaDangerLevelIcon->SetDifficultyLevelIcon(dungeon.DifficultyLevel, true);
    ShowBackButton("RaidSurveyPlan");
}

void UILayoutRaidSurveyPlan::SetCostQuantity(const Cost& cost, bool isTicket) {
    SetShown(_staminaSign, !isTicket);
    SetShown(_ticketSign, isTicket);
    _startButton->SetLeftText(
        cost.IsFirstTimeZeroCost
            ? Localization::Get(cost.UseCostLabel, Localization::Get("cmn_dungeon_cost_first_time_zero"))
            : Localization::Get(cost.UseCostLabel, cost.UseQuantity));
    _startButton->SetRightText(Localization::Get("cmn_dungeon_stamina_capacity", cost.CurrentQuantity));
    _startButton->SetGrayOut(!cost.IsEnough());  // a tap tells why
}

void UILayoutRaidSurveyPlan::SetClueHistories(const std::vector<ClueIconViewModel>& clues) {
    SetShown(_historyClueArea, !clues.empty());
    for (size_t i = 0; i < _historyClues.size(); ++i) {
        SetShown(_historyClues[i], i < clues.size());
        if (i >= clues.size()) continue;
        _historyClues[i]->Setup(clues[i]);
        _historyClues[i]->Card()->OnClick = [this, i] { SelectClue(i); };
    }
}
void UILayoutRaidSurveyPlan::SelectClue(size_t index) {
    for (size_t i = 0; i < _historyClues.size(); ++i) {
        const auto card = _historyClues[i]->Card();
        if (i == index || card->IsSelected()) card->SetSelected(!card->IsSelected());
    }
}

void UILayoutRaidSurveyPlan::SetEventItem(const data::Item* item) {
    SetShown(_eventItemPhoto, item != nullptr);
    SetShown(_eventBonus, false);
    if (!_eventItemPhoto || !item) return;
    _eventItemPhoto->SetHarvestFestivalItemIcon(item->IconId);
    _eventItemPhoto->Show();
}
void UILayoutRaidSurveyPlan::SetEventItemBonus(const std::string& iconName, double rate) {
    const auto text = world::CharacterUtility::ConvertBonusRateToString(rate);
    if (_eventItemPhoto) _eventItemPhoto->SetHarvestFestivalItemRate(text);
    _eventBonusRate->SetText(text);
    _eventBonusIcon->SetIcon(UIIconType::Item, iconName);
    SetShown(_eventBonus, rate > 1);
    if (rate > 1) ChangeTeamPanel()->PlayEventBonusAnimation();
}

// ---- The screen

const data::UserDungeon& WorldMapRaidSurveyPlanViewController::UserDungeon() const {
    return *_args.WorldMapSurveyPlanParam.WorldMapDungeonPresenter->UserDungeon();
}
Ptr<ui::RZUIViewController> WorldMapRaidSurveyPlanViewController::Screen() const {
    return _isClosing ? _args.Below
                      : Ptr<ui::RZUIViewController>(const_cast<WorldMapRaidSurveyPlanViewController*>(this));
}

Cost WorldMapRaidSurveyPlanViewController::GetDungeonCostParameter() const {
    if (!UserDungeon().IsShareQuest)
        return {_useCase->GetCurrentStamina(), UserDungeon().UseStamina, "cmn_dungeon_stamina_const"};
    if (!_userRaidDungeon.IsJoinRaidQuest)
        return {_useCase->GetCurrentShareTicket(), 0, "cmn_dungeon_ticket_first_time_zero", true};
    return {_useCase->GetCurrentShareTicket(), _mstConst->GetValue("USE_SHARE_TICKET_NUM"),
            "cmn_dungeon_share_ticket_const"};
}

// None for a failure that has another reason.
static const char* ReasonOfEnd(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::QuestShareAlreadyRaidQuestClearException&) {
        return "dlg_raid_quest_clear";
    } catch (const net::EventRaidQuestTimeOutException&) {
        return "dlg_raid_quest_timeout";
    } catch (const net::QuestNotOpenException&) {
        return "dlg_raid_quest_timeout";
    } catch (const DungeonExpiredException&) {
        return "dlg_raid_quest_timeout";
    } catch (...) {
        return nullptr;
    }
}

Task<> WorldMapRaidSurveyPlanViewController::ViewDidLoad() {
    _layout = co_await UILayoutRaidSurveyPlan::Create(View()->GetSceneObject());
    _startIndex = _userFormations->GetCurrentIndex();
    RunBlocking(Initialize());
}
Task<> WorldMapRaidSurveyPlanViewController::ViewWillDisappear(bool animated) {
    if (_layout) co_await _layout->PlayDisappear();
    co_await BattlePlanViewController::ViewWillDisappear(animated);
}
void WorldMapRaidSurveyPlanViewController::ViewDidUnload() {
    _worldMapManager->DisposeCapture(_worldMapManager->SelectedDungeonCapture());
    BattlePlanViewController::ViewDidUnload();
}

Task<> WorldMapRaidSurveyPlanViewController::Initialize() {
    const auto failure = co_await wait::Outcome(LoadRaid());
    const char* reason = failure ? ReasonOfEnd(failure) : nullptr;
    if (failure && !reason) {
        if (IsViewLoaded()) co_await Close();  // it shows nothing that leads out
        std::rethrow_exception(failure);
    }
    if (!failure && _userRaidDungeon.IsDefeat) reason = "dlg_raid_quest_clear";
    co_await (reason ? QuestUpdateDialog(reason) : Show());
}

Task<> WorldMapRaidSurveyPlanViewController::LoadRaid() {
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto info = co_await _useCase->DungeonRaidInfoPost(UserDungeon());
    _userRaidDungeon = info.UserRaidDungeon.value_or(data::UserRaidDungeon{.IsDefeat = true});
}

Task<> WorldMapRaidSurveyPlanViewController::Show() {
    const auto& dungeon = UserDungeon();
    _layout->SetUp(
        dungeon, _userRaidDungeon,
        TimeUtility::TranslateEndDateString(_timeProvider->TimeOffset(), _userRaidDungeon.RemoveAtOffset()),
        _worldMapManager->SelectedDungeonCapture());
    _layout->SetClueHistories(
        _clueIconViewModelCreator->CreateClueIconViewModel(dungeon, dungeon.SelectClueHistories));
    _layout->OnBack = Tapped([this] { return Close(); });
    _layout->OnStart = [this] { Start(); };
    _useCase->SetupUpdateSurveyButton(View(), [this] { ShowCost(); });
    ShowEventItem();
    co_await SetUpTeams(_layout, dungeon.Element(), "team_select");
    ShowEventItemBonus();
}
void WorldMapRaidSurveyPlanViewController::ShowCost() {
    _layout->SetCostQuantity(GetDungeonCostParameter(), UserDungeon().IsShareQuest);
}

// What drops here during a harvest festival; none without one.
const data::Item* WorldMapRaidSurveyPlanViewController::FindEventItem() const {
    const auto now = _timeProvider->TimeOffset();
    if (!_mstEventSummaries->Get(now, data::EnumEventSummaryType::Harvest)) return nullptr;
    const auto& dungeon = UserDungeon();
    return _harvestFestivalGetter->GetEventItem(dungeon,
                                                dungeon.IsValidCreatedAt() ? dungeon.CreatedAt() : now);
}
void WorldMapRaidSurveyPlanViewController::ShowEventItem() { _layout->SetEventItem(FindEventItem()); }

void WorldMapRaidSurveyPlanViewController::ShowEventItemBonus() {
    const auto* item = FindEventItem();
    const auto team = _userFormations->GetCurrentFormation();
    if (!item || !team) return;
    const auto* event =
        _mstEventSummaries->Get(_timeProvider->TimeOffset(), data::EnumEventSummaryType::Harvest);
    _layout->SetEventItemBonus(item->IconId,
                               _harvestFestivalGetter->GetTotalEventItemBonusRate(event->Id, *team));
}

// The end

Task<> WorldMapRaidSurveyPlanViewController::QuestUpdateDialog(const char* messageId) {
    if (std::exchange(_isErrorView, true)) co_return;
    AsyncFlow::Run(_worldMapManager->PlayDisappearDungeon(UserDungeon()));
    co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(Screen(), "", Localization::Get(messageId),
                                                                Localization::Get("cmn_mes_ok"));
    co_await _homeWireFrame->ToRaidResult(Screen());
    RunBlocking(Close());
}

Task<> WorldMapRaidSurveyPlanViewController::Close() {
    if (_args.WorldMapSurveyPlanParam.OnBack) _args.WorldMapSurveyPlanParam.OnBack();
    return CloseSurveyPlan();
}

// A team without anybody isn't kept.
Task<> WorldMapRaidSurveyPlanViewController::CloseSurveyPlan() {
    if (std::exchange(_isClosing, true)) co_return;
    if (!HasTeam()) _userFormations->GetUserFormationData().CurrentIndex = _startIndex;
    KeepTeam();
    co_await RebuildShip();
    co_await Dismiss();
}

// The start

void WorldMapRaidSurveyPlanViewController::Start() {
    if (_isStarted) return;
    if (!GetDungeonCostParameter().IsEnough()) {
        AsyncFlow::Run(ShowStaminaNonEnoughDialog());
    } else if (!HasTeam()) {
        AsyncFlow::Run(Tell("cmn_dungeon_formation_empty"));
    } else if (!_inventoryRoom.IsThere()) {
        AsyncFlow::Run(_inventoryRoom.Offer(this));
    } else {
        ui::PlaySystemSe("start_survey");
        _isStarted = true;
        RunBlocking(StartInGame());
    }
}

Task<> WorldMapRaidSurveyPlanViewController::ShowStaminaNonEnoughDialog() {
    if (UserDungeon().IsShareQuest) {
        return _staminaNotEnoughDialogPlayer->PlayDialogAsync(Screen(), "cmn_dungeon_non_enough_share_ticket",
                                                              nullptr);
    }
    RunBlocking(_homeWireFrame->ToStaminaRecover(Screen(), {}, true));
    return {};
}

// The plan goes meanwhile. A refusal is told when it has gone, or would go with it.
Task<> WorldMapRaidSurveyPlanViewController::StartInGame() {
    _worldMapManager->MoveDungeonCaptureToBattle();
    const auto closing = CloseSurveyPlan();
    const auto failure = co_await wait::Outcome(EnterRaid());
    co_await closing;
    if (!failure) co_return;
    co_await wait::Until([this] { return !IsViewLoaded(); });
    co_await OnRefused(failure);
}

Task<> WorldMapRaidSurveyPlanViewController::OnRefused(std::exception_ptr failure) {
    if (const char* reason = ReasonOfEnd(failure)) {
        co_await QuestUpdateDialog(reason);
        co_return;
    }
    try {
        std::rethrow_exception(failure);
    } catch (const NotEnoughStaminaException&) {
    }
    co_await ShowStaminaNonEnoughDialog();
    co_await CloseSurveyPlan();
    _appInterface->Reboot();  // the server's numbers differ from the player's
}

Task<> WorldMapRaidSurveyPlanViewController::EnterRaid() {
    const auto touch = _tapGuard->PostCanvasTapGuard();
    const auto dungeon = UserDungeon();
    const auto start = co_await _worldMapWireFrame->ToInGameLogic(dungeon, {}, dungeon.DifficultyLevel, {});
    _dungeonAnalyzer->StartRaid(start.UserDungeon, _userRaidDungeon, *_userFormations->GetCurrentFormation());
    ui::PlaySystemSe("whiteout");
    co_await _worldMapWireFrame->ToRaid(
        start.UserDungeon, _mstConst->GetValueConvertedJson<SurveyPointComboRates>("SURVEY_POINT_COMBO_RATE"),
        _mstMapBgms->GetBgmPathByUserDungeon(&dungeon),
        {.ReceiveExplorerPowerFundPassLevel =
             data::UserManager::GetInstance()->Parameter.value().LastReceiveExplorerPowerFundPassLevel,
         .TimeLimit = _mstConst->GetValueFloat("RAID_BATTLE_TIME_LIMIT",
                                               usecases::InGameTimeLimitDefine::RaidDefaultTimeLimit),
         .BossMaxHp = _userRaidDungeon.MaxHp,
         .BossHp = _userRaidDungeon.RemainingHp});
}

}  // namespace game::screens
