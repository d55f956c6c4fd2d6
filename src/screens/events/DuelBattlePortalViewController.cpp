#include "screens/events/DuelBattlePortalViewController.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserItems.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "screens/duel/BattlePlanRoutes.h"
#include "screens/events/EventPortalTranslator.h"
#include "screens/home/CommonMissionPresenter.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

DuelBattlePortalViewController::DuelBattlePortalViewController(Args args)
    : EventPortalViewController(args.RankingListHandler), _args(std::move(args)) {}
DuelBattlePortalViewController::~DuelBattlePortalViewController() = default;

Task<> DuelBattlePortalViewController::ViewDidLoad() {
    _layout = co_await UILayoutDuelBattlePortal::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The portal of duels has no layout");
    const auto* event = _mstEventSummaries->GetRotationDuelBattle();
    Enter(event ? *event : data::EventSummary::Empty, _args.EndAt, *_layout);
    _layout->OnResearchPlan = Tapped([this] { return ShowPlan(); });
    _userItems
        ->Subscribe([self = Ptr<DuelBattlePortalViewController>(this)] {
            if (self) self->UpdateBadge();
        })
        .EndWith(ViewToken());
    SetBeforeData();
    AsyncFlow::Run(ShowStanding());
}

Task<> DuelBattlePortalViewController::ShowStanding() {
    const auto token = ViewToken();
    _duel = co_await _args.DuelBattlePortalHandler->Get(token);
    if (_duel->CheatBanStatus >= 1)
        co_await _dialogs->PlayConfirmDialogAsync(this,
                                                  Localization::Get("com_rotation_pvp_ban_admonition_text"));
    const auto ranking = co_await _args.RankingListHandler->Get(token);
    _opponents = remote::DuelBattlePvPOponentsHandler::CreateAndStartPost(_duel->AutoNumberingEventId, token);
    _layout->SetDuelBattleAfterData(CreateDuelBattlePortalAfterViewModel(ranking.TopScores));
    _layout->PlayOpenAnimation();
    _layout->SetMissionBadge(_missions->HasReceivableLimitedMission());
}

std::string DuelBattlePortalViewController::RestData() const {
    const auto now = _timeProvider->TimeOffset(), end = _args.EndAt.ToUniversalTime();
    const auto rest = end - now;
    if (rest.TotalDays() < 1)
        return Localization::Get("cmn_rotation_pvp_rest_time",
                                 TimeUtility::TranslateEndDateSimpleString(now, end));
    const auto hours = static_cast<int64_t>(rest.TotalHours());
    return Localization::Get("cmn_rotation_pvp_rest_day_time", hours / 24, hours % 24);
}

void DuelBattlePortalViewController::SetBeforeData() {
    _layout->SetDuelBattleBeforeData(CreateDuelBattlePortalBeforeViewModel());
}
UIDuelBattlePortalBeforeViewModel DuelBattlePortalViewController::CreateDuelBattlePortalBeforeViewModel()
    const {
    const auto event = _translator->CreateEventPortalViewModel(Event(), EndAt());
    return {.Title = event.Title,
            .EventDates = RestData(),
            .AggregateDates = EventPortalTranslator::GetAggregateDates(_args.AggregateEndAt),
            .InfoPath = event.RuleUrl,
            .IsAggregate = _args.IsAggregate,
            .HasTrade = event.HasTrade,
            .IsTradeDates = event.IsTradeDate,
            .EventText = event.Title,
            .ResearchLeftText = Localization::Get("duel_start_use_ticket",
                                                  _mstItems->Get(Event().CostSymbolItemId)->LocalizeName()),
            .ResearchRightText = Localization::Get("duel_start_possession_ticket", TicketCount())};
}

UIDuelBattlePortalAfterViewModel DuelBattlePortalViewController::CreateDuelBattlePortalAfterViewModel(
    const std::vector<data::EventScore>& topScores) const {
    return {_translator->CreateLeaguePortalGaugeViewModel(Event().Id, _duel->LeagueId, _duel->Score,
                                                          _duel->NextGoalScore, topScores),
            _duel->BannerUrl,
            _duel->MissionBadge,
            _duel->ElementType.value_or(EnumElementType::Unknown),
            _duel->Ranking ? Localization::Get("event_reward_rank", *_duel->Ranking)
                           : Localization::Get("duel_no_ranking"),
            IsTodayCanPlay(),
            TicketCount() > 0};
}

// Tickets

int64_t DuelBattlePortalViewController::TicketCount() const {
    return _userItems->GetByItemId(Event().CostSymbolItemId)->ItemNum;
}
// With a ticket, or as long as some can be bought today.
bool DuelBattlePortalViewController::IsTodayCanPlay() const {
    const int recovered = _duel ? _duel->TicketRecoverCount : 0;
    return TicketCount() > 0 || _mstConst->GetValue("DUEL_BATTLE_TICKET_COST_RECOVERY_MAX", 0) > recovered;
}
void DuelBattlePortalViewController::UpdateBadge() { _layout->SetResearchPlanBadge(TicketCount() > 0); }

// The plan knows its opponents only after the server has told of the season.
Task<> DuelBattlePortalViewController::ShowPlan() {
    if (!IsTodayCanPlay()) {
        AsyncFlow::Run(
            _dialogs->PlayConfirmDialogAsync(this, Localization::Get("dlg_duel_today_is_over_battle")));
        co_return;
    }
    if (!_opponents) co_return;
    const auto token = ViewToken();
    co_await _battlePlans->ToDuelBattlePlan(
        this,
        {Event().Id, _duel->AutoNumberingEventId, Ptr<remote::DuelBattlePvPOponentsHandler>(_opponents),
         _duel->ElementType.value_or(EnumElementType::Unknown)},
        true);
    if (!token.IsCancellationRequested()) SetBeforeData();
}

void DuelBattlePortalViewController::Leave() {
    _layout->Hide();
    AsyncFlow::Run(Dismiss());
}
Task<> DuelBattlePortalViewController::UpdateMissionBadge(CancellationToken token) {
    co_await _missions->HandleMissionDisplay(token);
    _layout->SetMissionBadge(_missions->HasReceivableLimitedMission());
}

}  // namespace game::screens
