/*
 * Builds the two portal pages, for duels and for raids, and fills them. Buttons are first wired to
 * the callbacks of EventPortalTaps. A "before" model then picks the phase, which is running,
 * counting the results or open for exchange only, and an "after" model adds the player's standing
 * and badges. The shared steps are in UILayoutEventPortal and UILayoutBattlePortal, and each page
 * adds its own buttons. The duel page needs the before model first, because the after model
 * respects what it closed.
 */
#include "screens/events/EventPortals.h"

#include "assets/image/BannerLoader.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

static const Template<UILayoutDuelBattlePortal> s_duelPortal{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_DuelBattlePotal"};
static const Template<UILayoutRaidPortal> s_raidPortal{"Prefabs/UI/OutGame/WorldMap/UI_Layout_RaidPortal"};

// Greyed out, a button still answers a tap; closed, it doesn't.
static void Close(ui::ExButton& button) {
    button.SetIsActiveDisable(true);
    button.SetInteractable(false);
}

void ShowStanding(ui::UIPartsRankGauge& gauge, const EventPortalLeagueProgressViewModel& standing) {
    gauge.SetGaugeRate(standing.GaugeRate);
    gauge.SetTotalPoint(standing.Point);
    gauge.SetRankIcon(standing.RankIconType);
    gauge.SetCurrentRankName(standing.RankName);
    gauge.SetActiveNextPoint(standing.NextPoint.has_value());
    if (standing.NextPoint) gauge.SetNextPoint(*standing.NextPoint);
}

// ---- All

void UILayoutEventPortal::SetupButtons() {
    // Hidden until a before model has chosen what to show.
    _eventContents->SetActive(false);
    // InfoURL is read at the tap, so a before model can set it after the wiring.
    _infoButton->SetButtonEvent({this, [this] {
                                     if (OnInfo) OnInfo(InfoURL);
                                 }});
    // Binds to the member rather than to the function it holds now, so callbacks assigned after
    // this call still work and an unset one does nothing.
    const auto bind = [this](const Ptr<ui::ExButton>& button, Action EventPortalTaps::*action) {
        ui::GameUIManager::GetInstance()->SetButtonEvent(button, {this, [this, action] {
                                                                      if (this->*action) (this->*action)();
                                                                  }});
    };
    bind(_ranking, &EventPortalTaps::OnRanking);
    bind(_exchange, &EventPortalTaps::OnExchange);
    bind(_mission, &EventPortalTaps::OnMission);
    bind(_reward, &EventPortalTaps::OnReward);
}

void UILayoutBattlePortal::ShowEvent(const std::string& title, const std::string& dates,
                                     const std::string& text, bool hasTrade) {
    UIUtility::SetText(_title, title);
    UIUtility::SetText(_eventDates, dates);
    UIUtility::SetText(_eventText, text);
    // Greyed out but not closed, so that a tap can still be answered with a message.
    _exchange->SetIsActiveDisable(!hasTrade);
}

// The two parts are switched separately; false for both leaves the page without either, as for a
// raid without a ranking.
void UILayoutBattlePortal::ShowContents(bool isRunning, bool isCounting) {
    _eventContents->SetActive(isRunning);
    _eventContentsOthers->SetActive(isCounting);
}

void UILayoutBattlePortal::ShowCounting(const std::string& aggregateDates) {
    UIUtility::SetText(_aggregateDates, aggregateDates);
    ShowContents(false, true);
    // The ranking can't be opened from here while its results are being counted.
    Close(*_ranking);
}

void UILayoutBattlePortal::ShowOnlyExchange() {
    // Replaces the dates that ShowEvent has written, so it must run after it.
    UIUtility::SetText(_eventDates, Localization::Get("event_mes_is_end"));
    _mission->SetIsActiveDisable(true);
    _mission->SetEnabled(false);
    ShowContents(true, false);
}

// ---- Duels

Task<Ptr<UILayoutDuelBattlePortal>> UILayoutDuelBattlePortal::Create(Ptr<SceneObject> parent,
                                                                     CancellationToken ct) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDuelBattlePortal>(s_duelPortal.Address(), std::move(parent), ct);
    // The caller gets the layout only once its buttons are wired and the back button has been
    // awaited, or null if no widget came.
    if (layout) co_await layout->SetupAll();
    co_return layout;
}

Task<> UILayoutDuelBattlePortal::SetupAll() {
    SetupButtons();
    _eventContentsOthers->SetActive(false);
    ui::GameUIManager::GetInstance()->SetButtonEvent(_researchPlan, {this, [this] {
                                                                         if (OnResearchPlan) OnResearchPlan();
                                                                     }});
    // The other buttons are wired before this wait, so they answer even if no back button comes;
    // Hide tests for that case too.
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    if (!_backUI) co_return;
    _backUI->SetSePlayerEnable(false);
    _backUI->Show();
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnBack) OnBack();
                             }},
                            "onBackDuelBattlePortal");
    _backUI->SetButtonPositionY(60);
}

void UILayoutDuelBattlePortal::SetDuelBattleBeforeData(const UIDuelBattlePortalBeforeViewModel& model) {
    ShowEvent(model.Title, model.EventDates, model.EventText, model.HasTrade);
    InfoURL = model.InfoPath;
    UIUtility::SetText(_researchLeftText, model.ResearchLeftText);
    UIUtility::SetText(_researchRightText, model.ResearchRightText);
    // Counting comes before exchange: with both flags set, the page shows counting. With neither,
    // the season is running.
    if (model.IsAggregate) return ShowCounting(model.AggregateDates);
    if (!model.IsTradeDates) return ShowContents(true, false);
    ShowOnlyExchange();
    Close(*_researchPlan);
}

void UILayoutDuelBattlePortal::SetDuelBattleAfterData(const UIDuelBattlePortalAfterViewModel& model) {
    SetMissionBadge(model.MissionBadge);
    SetResearchPlanBadge(model.HasTicket);
    ShowStanding(*_rankGauge, model);
    _duelBattleElementType->Set(model.ElementType);
    UIUtility::SetText(_rankingText, model.RankingText);
    AsyncFlow::Run(SetBannerImage(model.BannerName));
    // A button closed by the before model must stay so. Without this test, a true IsTodayCanPlay
    // would take the grey off after the season's end.
    if (!_researchPlan->IsActiveDisable()) _researchPlan->SetIsActiveDisable(!model.IsTodayCanPlay);
}

// The name is taken by value because this coroutine can run on after its caller has returned, when
// a reference could dangle.
Task<> UILayoutDuelBattlePortal::SetBannerImage(std::string bannerName) {
    // Hidden during the load and shown again only on success, so no stale or blank picture is
    // seen.
    _banner->GetSceneObject()->SetActive(false);
    const bool isThere = co_await _bannerPicture.Load(_banner, "Image/BattleArenaBanner/" + bannerName,
                                                      GetCancellationToken());
    _banner->GetSceneObject()->SetActive(isThere);
}

void UILayoutDuelBattlePortal::PlayOpenAnimation() {
    AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(_openTimeline, GetCancellationToken()));
}
void UILayoutDuelBattlePortal::Hide() {
    if (_backUI) _backUI->Hide();
}

// ---- Raids

Task<Ptr<UILayoutRaidPortal>> UILayoutRaidPortal::Create(Ptr<SceneObject> parent, CancellationToken ct) {
    // Unlike the duel page, this one comes back unwired: its buttons don't reach the callbacks
    // until Setup has run.
    return ui::CreateWidget<UILayoutRaidPortal>(s_raidPortal.Address(), std::move(parent), std::move(ct));
}

void UILayoutRaidPortal::Setup() {
    SetupButtons();
    _backButton->SetButtonEventWithCancel({this,
                                           [this] {
                                               if (OnBack) OnBack();
                                           }},
                                          "onBackEventPortal");
    _goButton->SetButtonEvent({this, [this] {
                                   if (OnGo) OnGo();
                               }});
}

// Takes the button away altogether rather than greying it out.
void UILayoutRaidPortal::SetWayToRaid(bool isOpen) { _goButton->GetSceneObject()->SetActive(isOpen); }

void UILayoutRaidPortal::SetBannerSource(Ptr<assets::IBannerSource> bannerSource) {
    _banner->Init(std::move(bannerSource));
}

void UILayoutRaidPortal::SetRaidBeforeData(const UIRaidPortalBeforeViewModel& model) {
    ShowEvent(model.Title, model.EventDates, model.EventText, model.HasTrade);
    _banner->Setup(model.BannerPath, true);
    InfoURL = model.InfoPath;
    for (const auto& button : {&_exchange, &_mission}) (*button)->GetSceneObject()->SetActive(true);
    // Without a ranking the phase flags are ignored and both content parts are hidden; the ranking
    // and reward buttons aren't switched on here.
    if (!model.HasRanking) return ShowContents(false, false);

    for (const auto& button : {&_ranking, &_reward}) (*button)->GetSceneObject()->SetActive(true);
    // Undoes what ShowCounting and ShowOnlyExchange may have done to these two buttons on an
    // earlier call; otherwise a page filled again in a new phase would keep them closed.
    _ranking->SetIsActiveDisable(false);
    _ranking->SetInteractable(true);
    _mission->SetIsActiveDisable(false);
    _mission->SetEnabled(true);
    // The same order as for duels: counting wins over exchange, and neither means running.
    if (model.IsAggregate) return ShowCounting(model.AggregateDates);
    model.IsTradeDates ? ShowOnlyExchange() : ShowContents(true, false);
}

void UILayoutRaidPortal::SetRaidAfterData(const UIRaidPortalAfterViewModel& model) {
    SetMissionBadge(model.MissionBadge);
    ShowStanding(*_rankGauge, model);
}

}  // namespace game::screens
