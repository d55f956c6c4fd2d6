/*
 * Draws the page of a harvest festival and passes its taps on through actions that the owner
 * assigns. Create loads the prefab and wires the buttons; the owner then fills in the event, the
 * helpers and the items, and plays the timelines. The setters for characters and items pick one of
 * two sets of places by whether there is a ranking and leave the other set untouched. The back
 * button is a widget of its own, wired only when the page opens.
 */
#include "screens/events/HarvestFestivalPortalLayout.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/events/EventPortalTranslator.h"
#include "ui/layouts/StatusParts.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

static const Template<UILayoutHarvestFestivalPortal> s_harvestPortal{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_HarvestFestivalPortal"};

// Gives null when the widget could not be made, so the caller has to check. Otherwise the buttons
// are wired by the time the task ends.
Task<Ptr<UILayoutHarvestFestivalPortal>> UILayoutHarvestFestivalPortal::Create(Ptr<SceneObject> parent,
                                                                               CancellationToken ct) {
    const auto layout = co_await ui::CreateWidget<UILayoutHarvestFestivalPortal>(s_harvestPortal.Address(),
                                                                                 std::move(parent), ct);
    if (layout) co_await layout->SetupAll();
    co_return layout;
}

Task<> UILayoutHarvestFestivalPortal::SetupAll() {
    SetupButtons();
    _eventAggregate->SetActive(false);
    for (const Ptr<ui::ExButton>& button : {_rankingBonusInfo.Get(), _defaultBonusInfo.Get()}) {
        // Both info buttons lead to the same action. It is read at the tap and not now, so the
        // owner can assign it after Create has returned; until then a tap does nothing.
        ui::GameUIManager::GetInstance()->SetButtonEvent(button, {this, [this] {
                                                                      if (OnBonusInfo) OnBonusInfo();
                                                                  }});
    }
    ui::GameUIManager::GetInstance()->SetButtonEvent(_gather, {this, [this] {
                                                                   if (OnGather) OnGather();
                                                               }});
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(GetSceneObject());
    if (_backUI) _backUI->SetSePlayerEnable(false);
}

// Comes before SetUpEventPortal, whose header part asks the banner to show an address.
void UILayoutHarvestFestivalPortal::SetBannerSource(Ptr<assets::IBannerSource> bannerSource) {
    _banner->Init(std::move(bannerSource));
}

// What is known of the event

void UILayoutHarvestFestivalPortal::SetUpEventPortal(const EventPortalViewModel& event) {
    SetUpHeader(event);
    SetUpMain(event);
    SetUpFooter(event);
}
void UILayoutHarvestFestivalPortal::SetUpHeader(const EventPortalViewModel& event) {
    _banner->Setup(event.BannerUrl, true);
    InfoURL = event.RuleUrl;
    UIUtility::SetText(_title, event.Title);
    // Once only the trade is left, a fixed text takes the place of the dates.
    UIUtility::SetText(_eventDates,
                       event.IsTradeDate ? Localization::Get("event_mes_is_end") : event.EventDates);
}
// One string decides both text and visibility: when it is empty, the gather button and the labels
// about where to gather are hidden together.
void UILayoutHarvestFestivalPortal::SetGatheringEnd(const std::string& end) {
    _gather->GetSceneObject()->SetActive(!end.empty());
    UIUtility::SetText(_gatherEnd, end);
    for (const auto& text : _whereToGather) text->GetSceneObject()->SetActive(!end.empty());
}
void UILayoutHarvestFestivalPortal::SetUpMain(const EventPortalViewModel& event) {
    // Without a league there is nothing to count, so the contents stay even if the aggregate date
    // is reached. Exactly one of the two objects is active afterwards.
    const bool isCounting = event.HasLeague && event.IsAggregateDate;
    _eventAggregate->SetActive(isCounting);
    _eventContents->SetActive(!isCounting);
    if (isCounting) UIUtility::SetText(_aggregateDates, event.AggregateDates);
}
// Ranking and reward vanish without a league, while exchange and mission stay in place and are
// only disabled. In a league event that is being counted, for example, ranking is visible but
// can't be tapped, and reward is left as it was.
void UILayoutHarvestFestivalPortal::SetUpFooter(const EventPortalViewModel& event) {
    // Pointers, because a braced list would copy the serialized fields themselves.
    for (const auto& button : {&_ranking, &_reward}) (*button)->GetSceneObject()->SetActive(event.HasLeague);
    _exchange->SetIsActiveDisable(!event.HasTrade);
    _exchange->SetEnabled(event.HasTrade);
    _mission->SetIsActiveDisable(event.IsTradeDate);
    _mission->SetEnabled(!event.IsTradeDate);
    _ranking->SetIsActiveDisable(event.IsAggregateDate);
    _ranking->SetInteractable(!event.IsAggregateDate);
}

// Who and what helps. Only as many as there are places are seen.

void UILayoutHarvestFestivalPortal::SetBonusCharacters(
    const std::vector<HarvestFestivalEventCharacterViewModel>& characters, bool hasRanking) {
    const auto& slots = hasRanking ? _rankingBonusCharacterArray : _defaultBonusCharacterArray;
    // Runs over the places and not the characters: with 5 places and 3 characters, places 0 to 2
    // are filled and 3 and 4 stay hidden; with 7 characters the last 2 are left out.
    for (size_t i = 0; i < slots.size(); ++i) {
        const auto& slot = slots[i];
        // Hidden first, also when it will be used: ShowWithIcon turns the place on again once its
        // icon is there, so no place appears with an old or missing picture.
        slot->GetSceneObject()->SetActive(false);
        if (i >= characters.size()) continue;
        slot->Setup(false, false);
        slot->SetButtonEnable(false);
        slot->SetElementColor(EnumElementType::Unknown, true);
        slot->SetRank(characters[i].Rank);
        // Not awaited, so one slow icon doesn't hold up the others.
        AsyncFlow::Run(ShowWithIcon(slot, characters[i].IconName));
    }
}
Task<> UILayoutHarvestFestivalPortal::ShowWithIcon(Ptr<ui::UIPlacementIcon> slot, std::string iconName) {
    co_await slot->SetIconAsync(UIIconType::Character, std::move(iconName));
    // The page may have been destroyed while the icon was loading, hence the second look at the
    // place.
    if (slot) slot->GetSceneObject()->SetActive(true);
}

void UILayoutHarvestFestivalPortal::SetBonusItems(const std::vector<HarvestFestivalEventItemViewModel>& items,
                                                  bool hasRanking) {
    const auto& slots = hasRanking ? _rankingBonusItemArray : _defaultBonusItemArray;
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->GetSceneObject()->SetActive(i < items.size());
        if (i >= items.size()) continue;
        // The limit comes from the prefab, with 9999 as the default, and is applied to the text
        // only; the model keeps the full amount.
        slots[i]->SetAmount(UIUtility::NumToString(items[i].Amount, _displayItemAmountLimit));
        slots[i]->SetIcon(items[i].IconName);
    }
}

// Coming and going

Task<> UILayoutHarvestFestivalPortal::Play(Ptr<Timeline> timeline, CancellationToken token) {
    return ui::TimelineHelper::PlayTimeline(std::move(timeline), std::move(token));
}
Task<> UILayoutHarvestFestivalPortal::PlayOpenAppear(CancellationToken token) {
    // The back button gets its action here and not in SetupAll, so the page can't be left by it
    // before the opening starts. Without the widget the timeline still plays.
    if (_backUI) {
        _backUI->Show();
        _backUI->SetButtonEvent({this,
                                 [this] {
                                     if (OnBack) OnBack();
                                 }},
                                "onBackHarvestFestivalPortal");
    }
    return Play(_openTimeline, std::move(token));
}
void UILayoutHarvestFestivalPortal::Hide() {
    if (_backUI) _backUI->Hide();
}

}  // namespace game::screens
