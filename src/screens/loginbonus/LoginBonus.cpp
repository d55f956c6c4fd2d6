/*
 * Collects the login bonuses due to the player and shows them one after another in a single
 * window. Loading receives them all at once and queues them as view models; each tap on back then
 * replaces the content, until the queue is empty and the window closes. Stamp effects run beside
 * this and stop when their bonus is no longer the one shown. The number of added presents travels
 * through the close callback to the opener, which sets the badge on the map.
 */
#include "screens/loginbonus/LoginBonus.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/IHomeWireFrame.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/home/HomeNotices.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {

// Also true for a bonus without days.
bool UILoginBonusViewModel::IsComplete() const {
    return std::ranges::all_of(LoginBonusCellModels, [](const auto& day) { return day->Received; });
}

// ---- what is seen

class UILayoutLoginBonus final : public CancellationComponent {
public:
    void SetLoginBonus(const UILoginBonusViewModel& bonus) {
        _termText->SetText(bonus.TermText);
        banner->Setup(bonus.BannerPath);
        loginBonusCollectionList->SetData(bonus.LoginBonusCellModels);
        // The layout is reused for the next bonus, so the effect of a completed one must be
        // switched off again.
        _completeObject->SetActive(false);
    }
    Task<> Show() { return ui::TimelineHelper::PlayTimeline(_windowAppear, GetCancellationToken()); }
    Task<> Hide() { return ui::TimelineHelper::PlayTimeline(_windowDisappear, GetCancellationToken()); }
    Task<> PlayCompleteEffect() {
        _completeObject->SetActive(true);
        return ui::TimelineHelper::PlayTimeline(_completeEffect, GetCancellationToken());
    }

    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<UIPartsLoginBonusCollectionList> loginBonusCollectionList{"loginBonusCollectionList"};
    Serialized<ui::UIPartsCommonBanner> banner{"banner"};

private:
    Serialized<Label> _termText{"termText"};
    Serialized<Timeline> _windowAppear{"windowAppear"}, _windowDisappear{"windowDisappear"};
    Serialized<Timeline> _completeEffect{"completeEffect"};
    Serialized<SceneObject> _completeObject{"completeObject"};
};
static const Template<UILayoutLoginBonus> s_loginBonus{"Prefabs/UI/OutGame/LoginBonus/UI_Layout_LoginBonus"};

// ---- the window

Task<> LoginBonusViewController::ViewDidLoad() {
    {
        // The block ends the loading display and touch guard before the layout is built.
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        const auto received = co_await _useCase->ReceiveLoginBonus(ViewToken());
        _addPresentNum = received.AddPresentNum;
        for (const auto& bonus : received.ReceivedLoginBonuses) {
            _left.push_back(CreateLoginBonusViewModel(bonus));
            _menuAnalyzer->SendLoginBonus(bonus);
        }
        // No layout is made in this case, which is how ViewDidAppear knows that it must leave.
        if (!received.ExistsLoginBonus()) co_return;
    }
    _layout = co_await ui::CreateWidget<UILayoutLoginBonus>(s_loginBonus.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The login bonus has no layout");
    _layout->backButton->SetButtonEventWithCancel({this, Tapped([this] { return OnBack(); })},
                                                  "onBackLoginBonus");
    _layout->banner->Init(_bannerSource);
    _layout->loginBonusCollectionList->Setup();
    _layout->loginBonusCollectionList->OnCellIconClick =
        [self = Ptr<LoginBonusViewController>(this)](const std::string& loginBonusItemId) {
            // The list may call back after the controller is gone, hence the check of the
            // weak-style pointer.
            if (self) self->RunBlocking(self->ShowReward(loginBonusItemId));
        };
    // Filled before the window appears, so it never shows up empty.
    ShowNext();
}

Task<> LoginBonusViewController::ViewDidAppear() {
    // Neither branch is awaited, so the appearance of the view is not held up by effects or by
    // leaving.
    _layout ? AsyncFlow::Run(PlayEffect()) : RunBlocking(Leave());
    return {};
}

// Needs at least one bonus in _left, as front() on an empty queue is undefined. OnBack checks this
// before calling.
void LoginBonusViewController::ShowNext() {
    _current = std::move(_left.front());
    _left.pop_front();
    _layout->SetLoginBonus(_current);
}

Task<> LoginBonusViewController::PlayEffect() {
    const auto token = ViewToken();
    // The queue's length identifies the bonus. Of three, the first is shown with 2 left; going on
    // makes it 1, so the first one's effects stop. The last has 0 left, and there the token tells
    // that the view is gone.
    const auto isSeen = [this, token, left = _left.size()] {  // the player may have gone on meanwhile
        return !token.IsCancellationRequested() && _left.size() == left;
    };
    co_await wait::Yield(LoopTiming::Update, token);  // until the days have their places
    co_await _layout->loginBonusCollectionList->PlayTodayItemEffect(token);
    if (isSeen()) co_await _layout->loginBonusCollectionList->PlayStampEffect(token);
    if (isSeen() && _current.IsComplete()) co_await _layout->PlayCompleteEffect();
}

// The content is swapped between Hide and Show, while the window is out of sight. The effects
// start only when it is back, and aren't awaited.
Task<> LoginBonusViewController::OnBack() {
    if (_left.empty()) co_return co_await Leave();
    co_await _layout->Hide();
    ShowNext();
    co_await _layout->Show();
    AsyncFlow::Run(PlayEffect());
}

Task<> LoginBonusViewController::Leave() {
    // Reported before the dismissal, because the opener reads the number as soon as its call to
    // ToLoginBonus is over.
    if (_args.OnClose) _args.OnClose(_addPresentNum);
    co_await Dismiss();
}

Task<> LoginBonusViewController::ShowReward(const std::string& loginBonusItemId) {
    const auto* item = _mstLoginBonusItems->Get(loginBonusItemId);
    // A missing item type counts as free diamonds, just as in the cell's icon, so that both show
    // the same reward.
    return _rewardWindows.ShowDetail(this, item->ItemType.value_or(data::EnumItemType::FreeDiamond),
                                     item->ItemId, item->VignetteDeliveryParameterId);
}

// ---- what it shows

std::string LoginBonusViewController::TermOf(const data::LoginBonus& bonus) const {
    const auto start = bonus.StartAtOffset().ToLocalTime(), end = bonus.EndAtOffset().ToLocalTime();
    // A bonus without a real end gets a text with its start alone.
    if (TimeUtility::IsIndefinitely(start, end))
        return LocalizeUtility::FormatDateToStringWithPlaceholder(
            Localization::Get("gacha_confirm_limit_indefinitely"), start);
    return LocalizeUtility::FormatDateToStringWithPlaceholder(Localization::Get("cmn_term_start_to_end"),
                                                              start, end);
}

UILoginBonusViewModel LoginBonusViewController::CreateLoginBonusViewModel(
    const data::UserLoginBonus& bonus) const {
    const auto* row = _mstLoginBonuses->Get(bonus.Id);
    UILoginBonusViewModel model{.BannerPath = row->LogoUrl, .TermText = TermOf(*row)};
    std::shared_ptr<UIPartsLoginBonusCellModel> today;
    for (const auto& day : bonus.UserLoginBonusItems) {
        const auto* item = _mstLoginBonusItems->Get(day.Id);
        const auto type = item->ItemType.value_or(data::EnumItemType::FreeDiamond);
        // Shared, so that marking today after the loop also changes the cell already in the list.
        const auto cell = std::make_shared<UIPartsLoginBonusCellModel>(UIPartsLoginBonusCellModel{
            .LoginBonusRewardId = item->Id,
            .DayText = Localization::Get("loginbonus_day_count", day.Days),
            .Received = day.IsReceived,
            .IsPickUp = item->IsPickup,
            .Icon = _describer.DescribeReward(type, item->ItemId, item->VignetteDeliveryParameterId),
            .Amount = item->ItemNum});
        model.LoginBonusCellModels.push_back(cell);
        // Overwritten by each received day: with days 1 to 3 received out of 7, day 3 remains. If
        // none is received, no cell is marked.
        if (cell->Received) today = cell;  // the last one
    }
    if (today) today->IsToday = true;
    return model;
}

// ---- when the player comes home

Task<> LoginBonusOpener::Open(Ptr<ui::RZUIViewController> parent, CancellationToken token) {
    if (!_notices->ExistsLoginBonus) co_return;
    // Shared with the callback, which may be kept longer than this coroutine lives. It stays 0 if
    // the window never reports.
    const auto addPresentNum = std::make_shared<int>(0);
    co_await _homeWireFrame->ToLoginBonus(parent, [addPresentNum](int count) { *addPresentNum = count; });
    // After a cancellation the badge is left alone.
    token.ThrowIfCancellationRequested();
    if (*addPresentNum > 0) _badges->PresentBadge = true;  // the window has told of them
}

}  // namespace game::screens
