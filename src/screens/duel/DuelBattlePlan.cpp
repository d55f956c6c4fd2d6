/*
 * Lets the player choose an opponent for a duel, exchange the opponents, buy tickets and start the
 * battle. ViewDidLoad builds the layout, binds its taps and then loads the opponents;
 * ShowOpponents fills the icons and selects the first, and each selection fills in the details and
 * builds a new diorama for the photo. The last answer's _ranking and _opponents decide which
 * buttons work, so they are stored before the buttons are refreshed. Start checks team, tickets
 * and selection, asks the server and leaves for the battle.
 */
#include "screens/duel/DuelBattlePlan.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/objects/ComponentExtension.h"
#include "net/api/ServerErrors.h"
#include "platform/animation/Timeline.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "screens/diorama/IHomeDioramaController.h"
#include "screens/duel/DuelBattleRecoveryWindow.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "screens/survey/Shown.h"
#include "services/IAppService.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/DuelBattlePlanUseCase.h"
#include "usecases/map/WorldMapUseCase.h"

namespace game::screens {

using data::UIUtility;

static constexpr int c_photoLayer = 10;  // what the camera of photos sees

// An opponent, and how many points it is worth to beat him.
class UIPartsDuelBattlePlanIconSet final : public CancellationComponent {
public:
    void SetPlacementIcon(const data::UserFriendCharacter& leader) {
        const auto& character = leader.MasterData();
        _placementIcon->Setup(false, true);
        // An opponent without a known element gets the Unknown colour.
        _placementIcon->SetElementColor(leader.ElementType.value_or(EnumElementType::Unknown), true);
        _placementIcon->SetIcon(UIIconType::Character, character.ModelName);
        _placementIcon->SetRank(leader.Rank);
        _placementIcon->SetColorDiff(leader.ColorFlag);
    }
    void SetScoreText(std::string text) { _addScore->SetText(std::move(text)); }
    void ShowDetail(bool isShown) { _placementIcon->ChangeSelected(false, isShown); }
    void OnClickUp(std::function<void()> action) { _placementIcon->OnClickUp = std::move(action); }

private:
    Serialized<ui::UIPlacementIcon> _placementIcon{"placementIcon"};
    Serialized<Label> _addScore{"addScore"};
};
static const ComponentType<UIPartsDuelBattlePlanIconSet> s_iconSet;

class UILayoutDuelBattlePlan final : public UILayoutPlayerBattlePlan {
public:
    static Task<Ptr<UILayoutDuelBattlePlan>> Create(Ptr<SceneObject> parent);

    Action OnReload;
    std::function<void(size_t index)> OnPlacementIcon;

    // The object is activated before its timeline plays. Needs a finished Create, which fetches
    // the back button that is shown here.
    void PlayShow() {
        GetSceneObject()->SetActive(true);
        _appearTimeline->Play();
        ShowBackButton("OnBackDuelBattlePlan");
    }
    Task<> Hide() { return Leave(_disappearTimeline); }

    void SetOpponents(const std::vector<remote::DuelBattleOpponentModel>& opponents);
    void SetActivePlacementIcon(bool active);
    Task<> CharaIconIn() { return ui::TimelineHelper::PlayTimeline(_appear, GetCancellationToken()); }
    Task<> CharaIconOut() { return ui::TimelineHelper::PlayTimeline(_disappear, GetCancellationToken()); }
    void Selected(size_t index);
    void SetData(const remote::DuelBattleOpponentModel& opponent, EnumElementType elementType);
    void SetClassRank(ui::EnumRankIconType rank, const std::string& name);
    void SetActiveOpponentData(bool active);

    void SetReload(const std::string& text, bool isGrayOut);
    void SetStartButton(bool isEnable, const std::string& useText, const std::string& ticketText);

private:
    Serialized<Timeline> _appearTimeline{"appearTimeline"}, _disappearTimeline{"disappearTimeline"};
    Serialized<ui::UIPartsCmnBtnItemDisplay> _startDuelBattleButton{"startDuelBattleButton"};
    Serialized<SceneObject> _rankLayoutGroup{"rankLayoutGroup"};
    Serialized<ui::UIPartsRankIcon> _rankIcon{"rankIcon"};
    Serialized<Label> _rankName{"rankName"}, _classPoint{"classPoint"};
    Serialized<SceneObject> _groupRankingLayoutGroup{"groupRankingLayoutGroup"};
    Serialized<Label> _groupRankingPoint{"groupRankingPoint"};
    Serialized<Label> _starCount{"starCount"};  // of the explorer's power
    Serialized<ui::UIPartsSeaDangerLevelIcon> _dangerLevelIcon{"dangerLevelIcon"};
    Serialized<std::vector<UIPartsDuelBattlePlanIconSet>> _placementIconSets{"placementIconSets"};
    Serialized<ui::UIButton> _reloadButton{"reloadButton"};
    Serialized<Label> _reloadDiamondText{"reloadDiamondText"};
    Serialized<Timeline> _appear{"appear"}, _disappear{"disappear"};  // of the opponents
};
static const Template<UILayoutDuelBattlePlan> s_duelBattlePlan{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_DuelBattlePlan"};

// Binds the buttons once, to callbacks that the screen may set later. Opponent icons and details
// stay hidden until there is something to show in them.
Task<Ptr<UILayoutDuelBattlePlan>> UILayoutDuelBattlePlan::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDuelBattlePlan>(s_duelBattlePlan.Address(), std::move(parent));
    if (!layout) throw InvalidOperationException("The plan of a duel has no layout");
    co_await layout->SetupPlan(layout->_startDuelBattleButton, layout->_backButtonRoot, false);
    layout->_dungeonElementType->SetUp();
    // The layout is passed as the event's owner, so the handler itself works with a plain pointer.
    layout->_reloadButton->SetButtonEvent({layout, [self = layout.Get()] {
                                               if (self->OnReload) self->OnReload();
                                           }});
    for (size_t i = 0; i < layout->_placementIconSets.size(); ++i) {
        // No owner is passed here, so the handler checks for itself that the layout still exists.
        // The copied i is the index of the icon and of its opponent alike.
        layout->_placementIconSets[i]->OnClickUp([self = layout, i] {
            if (self && self->OnPlacementIcon) self->OnPlacementIcon(i);
        });
    }
    layout->SetActivePlacementIcon(false);
    layout->SetActiveOpponentData(false);
    co_return layout;
}

void UILayoutDuelBattlePlan::SetOpponents(const std::vector<remote::DuelBattleOpponentModel>& opponents) {
    // Goes by the icons, not the opponents: with 3 icons and 2 opponents the third icon is hidden,
    // and a fourth opponent would get none. One without a formation or leader is hidden as well,
    // but the others keep their places, so that an icon's index still fits the opponent list.
    for (size_t i = 0; i < _placementIconSets.size(); ++i) {
        const auto* leader =
            i < opponents.size() && opponents[i].Formation ? opponents[i].Formation->Leader() : nullptr;
        SetShown(_placementIconSets[i], leader != nullptr);
        if (!leader) continue;
        _placementIconSets[i]->SetPlacementIcon(*leader);
        _placementIconSets[i]->SetScoreText(
            Localization::Get("duel_battle_plan_add_score", opponents[i].AddScore));
    }
}
void UILayoutDuelBattlePlan::SetActivePlacementIcon(bool active) {
    for (const auto& icons : _placementIconSets) SetShown(icons, active);
}
void UILayoutDuelBattlePlan::Selected(size_t index) {
    // Clears the mark on all others in the same pass, so no old selection needs to be remembered.
    for (size_t i = 0; i < _placementIconSets.size(); ++i) _placementIconSets[i]->ShowDetail(i == index);
}

void UILayoutDuelBattlePlan::SetData(const remote::DuelBattleOpponentModel& opponent,
                                     EnumElementType elementType) {
    SetPlayer(opponent.PlayerName, opponent.TeamLv, opponent.LeaderElementType, elementType);
    _starCount->SetText(UIUtility::NumToString(opponent.ExplorerPowerRank));
    _dangerLevelIcon->SetDifficultyLevelIcon(opponent.DifficultyLevel, true);
    _classPoint->SetText(LeagueRankTranslator::GetTotalPointTxt(opponent.Score));
    _groupRankingPoint->SetText(
        opponent.Ranking < 1
            ? Localization::Get("duel_no_ranking")
            : Localization::Get("event_reward_rank", UIUtility::NumToString(opponent.Ranking)));
}
void UILayoutDuelBattlePlan::SetClassRank(ui::EnumRankIconType rank, const std::string& name) {
    _rankIcon->SetIcon(rank);
    _rankName->SetText(name);
}
void UILayoutDuelBattlePlan::SetActiveOpponentData(bool active) {
    // What would be blank or left over from the prefab before the first answer. The opponents'
    // icons are switched separately, by SetActivePlacementIcon and SetOpponents.
    for (const Ptr<Component>& part :
         {Ptr<Component>(_playerName), Ptr<Component>(_teamLv), Ptr<Component>(_rankIcon),
          Ptr<Component>(_rankName), Ptr<Component>(_reloadDiamondText), Ptr<Component>(_dioramaPhoto),
          Ptr<Component>(_starCount)})
        SetShown(part, active);
    SetShown(_rankLayoutGroup, active);
    SetShown(_groupRankingLayoutGroup, active);
}

void UILayoutDuelBattlePlan::SetReload(const std::string& text, bool isGrayOut) {
    _reloadButton->SetGrayOut(isGrayOut);
    // Unlike the start button, a grey reload button takes no taps.
    _reloadButton->SetInteractable(!isGrayOut);
    _reloadDiamondText->SetText(text);
}
void UILayoutDuelBattlePlan::SetStartButton(bool isEnable, const std::string& useText,
                                            const std::string& ticketText) {
    _startDuelBattleButton->SetGrayOut(!isEnable);  // a tap tells why
    _startDuelBattleButton->SetLeftText(useText);
    _startDuelBattleButton->SetRightText(ticketText);
}

// ---- The screen

Task<> DuelBattlePlanViewController::ViewDidLoad() {
    _layout = co_await UILayoutDuelBattlePlan::Create(View()->GetSceneObject());
    const auto* event = _mstEventSummaries->GetRotationDuelBattle();
    // Falls back to the empty summary, so the ticket methods can read _eventSummary without a null
    // check.
    _eventSummary = event ? event : &data::EventSummary::Empty;
    _layout->OnBack = Tapped([this] { return Back(); });
    _layout->OnStart = Tapped([this] { return Start(); });
    _layout->OnReload = Tapped([this] { return Reload(); });
    _layout->OnPlacementIcon = [this](size_t index) { SelectDuelUser(index); };
    // Waits until the teams are set up, so the layout appears with the current team already in
    // place.
    co_await SetUpTeams(_layout, _args.ElementType, "event_swipe");
    _layout->PlayShow();
    RunBlocking(LoadOpponents());
}

// The player reads the message first; the app restarts once he has closed it.
Task<> DuelBattlePlanViewController::LeaveEndedEvent() {
    co_await Tell("dlg_duel_mes_error_event_not_found");
    _appService->Reboot();
}

// Opponents

Task<> DuelBattlePlanViewController::LoadOpponents() {
    // A catch block can't contain co_await, so the handler just notes that the event is over and
    // the message follows after it.
    bool isOver = false;
    try {
        auto model = co_await _useCase->EventDuelBattleOpponentsPost(_args.DuelBattlePvPOponentsHandler, {});
        // Copied out before the model is moved away below. SetStartButton reads the recovery count
        // from it, so it has to come first.
        _ranking = model.RankingViewModel;
        SetStartButton();
        co_await ShowOpponents(std::move(model));
        // Follows ShowOpponents, which has filled the details for the first opponent by then. When
        // the event is over, they stay hidden.
        _layout->SetActiveOpponentData(true);
    } catch (const net::EventNotOpenException&) {
        isOver = true;
    }
    if (isOver) co_await LeaveEndedEvent();
}

// Stores the answer first, because SetReload and SelectDuelUser read _opponents. The first
// opponent is selected once the icons have come in.
Task<> DuelBattlePlanViewController::ShowOpponents(Opponents model) {
    _opponents = std::move(model);
    SetReload();
    _layout->SetOpponents(_opponents.OpponentModels);
    co_await _layout->CharaIconIn();
    SelectDuelUser(0);
}

// The old diorama goes first, since the photo shows one opponent at a time. An index beyond the
// list ends there and leaves the details as they are.
void DuelBattlePlanViewController::SelectDuelUser(size_t index) {
    DeleteDiorama();
    if (index >= _opponents.OpponentModels.size()) return;
    _selected = _opponents.OpponentModels[index];
    const auto* league = _mstEventLeague->Get(_selected->LeagueId);
    _layout->SetClassRank(LeagueRankTranslator::ConvertRankIconType(league),
                          league->IsEmpty() ? ""
                                            : Localization::Get(league->NameTextId,
                                                                LeagueRankTranslator::ConvertRank(*league)));
    _layout->SetData(*_selected, _args.ElementType);
    _layout->Selected(index);
    // Not awaited: the details appear at once and the photo follows when the diorama is ready.
    if (_selected->Formation) AsyncFlow::Run(SetUpDioramaSequence(*_selected->Formation));
}

Task<> DuelBattlePlanViewController::SetUpDioramaSequence(data::UserFriendFormation formation) {
    if (!_dioramaManager) co_return;
    // Taken before the wait, so that the check afterwards asks about the view that began the work.
    const auto token = ViewToken();
    _dioramaManager->Setup();
    const auto diorama = co_await _dioramaManager->CreateFriendDiorama(std::move(formation));
    // Puts the whole diorama on the layer that the photo camera sees. There may be none, for a
    // team without a leader or after another selection has deleted it.
    if (diorama) SetLayerRecursively(diorama, c_photoLayer);
    // The screen may have closed while the diorama was built; the layout is then left alone.
    if (token.IsCancellationRequested()) co_return;
    if (const auto menu = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) menu->ToLastSibling();
    ShowDiorama(_layout, _dioramaManager->GetLotPosition());
}
void DuelBattlePlanViewController::DeleteDiorama() {
    if (_dioramaManager) _dioramaManager->DeleteDiorama();
}

// Other opponents: the first time free, then twice for diamonds

static const char* const c_reloadTexts[] = {"duel_battle_plan_reload_1", "duel_battle_plan_reload_2",
                                            "duel_battle_plan_reload_3", "duel_battle_plan_reload_4"};

void DuelBattlePlanViewController::SetReload() {
    const int count = _opponents.OpponentUpdateCount;
    const bool isOver = count < 0 || count > 2;
    // Counts 0, 1 and 2 pick the first three texts and all others the fourth, which keeps the
    // index inside the array. After the third exchange, with a count of 3, the button turns grey.
    _layout->SetReload(Localization::Get(c_reloadTexts[isOver ? 3 : count]), count > 2);
}

Task<> DuelBattlePlanViewController::Reload() {
    // New opponents are of no use to someone who can't fight any more, so this comes before any
    // question about diamonds.
    if (!IsTodayCanPlay()) {
        AsyncFlow::Run(Tell("dlg_duel_today_is_over_battle"));
        co_return;
    }
    if (!co_await ConfirmReload()) co_return;
    // Remembers which error came, because the messages are awaited and that can't be done inside a
    // catch block. Other errors pass on to the caller.
    enum class Refusal { None, Limit, Over } refusal = Refusal::None;
    try {
        co_await ReplaceOpponents();
    } catch (const net::EventDuelReloadLimitException&) {
        refusal = Refusal::Limit;
    } catch (const net::EventNotOpenException&) {
        refusal = Refusal::Over;
    }
    if (refusal == Refusal::Limit) co_await Tell("dlg_duel_reload_overflow_msg");
    if (refusal == Refusal::Over) co_await LeaveEndedEvent();
}

Task<bool> DuelBattlePlanViewController::ConfirmReload() {
    const int count = _opponents.OpponentUpdateCount;
    // The first exchange just asks yes or no. After that the constant's number is the exchange to
    // come: a count of 1 reads the cost ending in 2, and a count of 2 the one ending in 3.
    if (count >= 1) {
        const int cost =
            count > 2
                ? 0
                : _mstConst->GetValue(Format("DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_{0}", count + 1));
        return _commonWireFrame->ToDiamondUseWindow(this, cost,
                                                    Localization::Get("dlg_duel_battle_plan_reload", cost));
    }
    return _commonConfirmDialogPlayer->PlayConfirmYesNoDialogAsync(
        this, Localization::Get("dlg_title_confirm"), Localization::Get("dlg_duel_battle_plan_free_reload"),
        Localization::Get("cmn_mes_yes"), {.flag = ui::CreateDialogFlag::Topmost});
}

Task<> DuelBattlePlanViewController::ReplaceOpponents() {
    // Asks the server before anything on the screen changes. If it refuses, the exception leaves
    // the old opponents, their icons and the diorama in place.
    auto model = co_await _useCase->EventDuelBattleUpdateOpponentsPost(_args.AutoNumberingEventId, {});
    DeleteDiorama();
    // Takes over the user's parameters from the answer, so that the rest of the app sees them as
    // the server left them.
    data::UserManager::GetInstance()->Parameter = model.UserParameter;
    // The old icons leave before ShowOpponents fills the same ones with new opponents.
    co_await _layout->CharaIconOut();
    co_await ShowOpponents(std::move(model));
}

// The duel

int64_t DuelBattlePlanViewController::TicketCount() const {
    return _userItems->GetByItemId(_eventSummary->CostSymbolItemId)->ItemNum;
}
// True while a recovery is left or a ticket is held. With a maximum of 3, two used recoveries are
// enough even without a ticket; after three it takes at least one ticket.
bool DuelBattlePlanViewController::IsTodayCanPlay() const {
    return _mstConst->GetValue("DUEL_BATTLE_TICKET_COST_RECOVERY_MAX") > _ranking.TicketRecoverCount ||
           TicketCount() > 0;
}
// To be called again whenever the ranking or the number of tickets may have changed, as the button
// doesn't follow them by itself.
void DuelBattlePlanViewController::SetStartButton() {
    _layout->SetStartButton(IsTodayCanPlay(),
                            Localization::Get("duel_start_use_ticket_num", _eventSummary->CostSymbolItemNum),
                            Localization::Get("duel_start_possession_ticket", TicketCount()));
}

// The checks go from what the player can't make up for here to what he can: no team, nothing left
// today, too few tickets. Each ends the tap with its own message or window.
Task<> DuelBattlePlanViewController::Start() {
    if (!HasTeam()) {
        AsyncFlow::Run(Tell("cmn_dungeon_formation_empty"));
        co_return;
    }
    if (!IsTodayCanPlay()) {
        AsyncFlow::Run(Tell("dlg_duel_today_is_over"));
        co_return;
    }
    // Having bought tickets, the player has to tap again; the duel doesn't start by itself after
    // the window.
    if (TicketCount() < _eventSummary->CostSymbolItemNum) {
        co_await OfferTickets();
        co_return;
    }
    // Nothing is selected until the opponents have arrived.
    if (!_selected) co_return;
    // Holds the message for an opponent who is gone or no longer matches, since it can't be
    // awaited in the handlers. Any other error leaves this method.
    const char* refusal = nullptr;
    try {
        co_await StartDuelBattle();
    } catch (const net::EventOpponentDeleteException&) {
        refusal = "dlg_duel_player_notfound";
    } catch (const net::EventOpponentMismatchException&) {
        refusal = "dlg_duel_player_mismatch";
    }
    if (refusal) co_await Tell(refusal);
}

Task<> DuelBattlePlanViewController::OfferTickets() {
    const int count = _mstConst->GetValue("DUEL_BATTLE_TICKET_RECOVERY_NUM");
    const int most = _mstConst->GetValue("DUEL_BATTLE_TICKET_COST_RECOVERY_MAX");
    const int used = _ranking.TicketRecoverCount;
    // The constant's number is the recovery to come. With 1 of 3 used, it reads the cost ending in
    // 2, and the window says that 2 of 3 remain.
    const int cost = _mstConst->GetValue(Format("DUEL_BATTLE_TICKET_COST_DIA_NUM_{0}", used + 1));
    const auto window = _recoveryWindowFactory->Create(
        {.EventSummaryId = _eventSummary->Id,
         .AutoNumberingEventId = _args.AutoNumberingEventId,
         .Cost = cost,
         .Text = Localization::Get("dlg_duel_battle_ticket_recovery", cost, count),
         .AddTicket = count,
         .TicketRecoverText = Localization::Get("ticket_recover_paid_remaining_count", most - used, most)});
    co_await _windows.ShowAndWait(this, window, WindowPlace::Post);
    // The window may have added tickets or ended without a purchase; either way the button shows
    // the present number.
    SetStartButton();
}

Task<> DuelBattlePlanViewController::StartDuelBattle() {
    // Held until the method ends, so that neither a second start nor another selection can be
    // tapped while the server answers and the screen leaves.
    const auto touch = _tapGuard->PostCanvasTapGuard();
    // A copy, so the request and the battle speak of the same opponent even if the selection
    // changes during a wait.
    const auto opponent = *_selected;
    ui::PlaySystemSe("start_survey");
    // Saved before the request, so the choice of team is kept even when the server refuses the
    // duel.
    KeepTeam();
    // Sends the player's own score and ranking from the last opponent list, not the opponent's. It
    // is cancelled with the view.
    const auto start = co_await _useCase->StartDuelBattlePost(
        "Dummy", opponent.OpponentType, opponent.UserId, _args.AutoNumberingEventId,
        _userFormations->GetCurrentFormation()->Id, "Dummy", _ranking.Score, Vector3(), _ranking.Ranking,
        ViewToken());
    ui::PlaySystemSe("whiteout");
    const auto dungeon =
        data::UserDungeon::ConvertFromFriendBattleParam(usecases::Needed(start.DuelBattleParam));
    // Brings together what the battle needs: the answer's fund levels and asset names, the chosen
    // opponent, the event from the arguments, and music and time limit from the master data.
    DuelBattle battle{
        .PlayerReceiveExplorerPowerFundPassLevel = start.PlayerReceiveExplorerPowerFundPassLevel,
        .OpponentReceiveExplorerPowerFundPassLevel = start.OpponentReceiveExplorerPowerFundPassLevel,
        .OpponentType = opponent.OpponentType,
        .OpponentUserId = opponent.UserId,
        .OpponentUserName = opponent.PlayerName,
        .BaseEventSummary = _args.BaseEventSummary,
        .AutoNumberingEventId = _args.AutoNumberingEventId,
        .MapBgmPath = _mstMapBgms->GetBgmPathByUserDungeon(&dungeon).Bgm,
        .TimeLimit = _mstConst->GetValueFloat("DUEL_BATTLE_TIME_LIMIT",
                                              usecases::InGameTimeLimitDefine::DuelBattleDefaultTimeLimit),
        .GroundAssetName = start.FloorAssetName,
        .WallAssetName = start.WallAssetName};
    // The plan goes only after the server has agreed and the battle is put together. A refusal
    // before this line leaves the screen open for another try.
    co_await _layout->Hide();
    _homeWireFrame->CloseAllModal();
    const auto ticket = _userItems->GetByItemId(_eventSummary->CostSymbolItemId);
    // Reports the number of tickets before and after: with 5 held and a cost of 2, it sends 5 and
    // 3. The second is worked out here, not read back.
    _ecosystemAnalyzer->SendItemConsume(*ticket, ticket->ItemNum,
                                        ticket->ItemNum - _eventSummary->CostSymbolItemNum,
                                        services::EcosystemChangeReason::Duel);
    co_await _worldMapWireFrame->ToDuelBattle(dungeon, usecases::Needed(opponent.Formation),
                                              std::move(battle));
}

// The team chosen here is kept even without a duel. The screen is dismissed once the layout's
// timeline has ended.
Task<> DuelBattlePlanViewController::Back() {
    KeepTeam();
    _args.DuelBattlePvPOponentsHandler->RePost({});  // the next visit finds others
    co_await _layout->Hide();
    co_await Dismiss();
}

}  // namespace game::screens
