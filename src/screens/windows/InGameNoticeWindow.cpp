/*
 * Shows the waiting notices one by one, each in a layout chosen by its banner size. ViewDidLoad
 * copies them into a queue, and ShowNext takes the first, builds its layout and starts the banner
 * load. OnBack moves on to the next notice or closes the window after the last; OnTransition
 * leaves the queue early and follows the notice's path. Ids whose banner loaded gather in
 * _postedIgnIds, which is reported once at either exit.
 */
#include "screens/windows/InGameNoticeWindow.h"

#include "data/master/CharacterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/InGameNoticeDataCache.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ClientPaths.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/InformationUseCases.h"

namespace game::screens {

// The layout

class UILayoutInGameNotice final : public CancellationComponent {
public:
    void SetUp(const data::InGameNotice& notice, const std::string& clientPath);
    Task<> Show() { return ui::TimelineHelper::PlayTimeline(_windowAppear, GetCancellationToken()); }
    Task<> Hide() { return ui::TimelineHelper::PlayTimeline(_windowDisappear, GetCancellationToken()); }
    void ShowBanner() {
        Banner->ShowBanner();
        Start(_bannerAppear);
    }
    void ShowButton();
    void SetButtonEnable(bool enable);
    void SetButtonActive(bool active) { _buttonRoot->SetActive(active); }
    Task<> WaitShowTimeOutCloseButton();

    Serialized<ui::UIButton> BackButton{"backButton"}, TransitionButton{"transitionButton"};
    Serialized<ui::UIPartsCommonBanner> Banner{"banner"};

private:
    void SetTransitionText(const std::string& clientPath);
    // Runs the animation unawaited; the layout's own token ends it together with the layout.
    void Start(const Ptr<Timeline>& animation) {
        AsyncFlow::Run(ui::TimelineHelper::PlayTimeline(animation, GetCancellationToken()));
    }

    Serialized<Timeline> _windowAppear{"windowAppear"}, _windowDisappear{"windowDisappear"};
    Serialized<Timeline> _bannerAppear{"bannerAppear"}, _buttonAppear{"buttonAppear"};
    Serialized<Label> _titleText{"titleText"}, _descriptionText{"descriptionText"};
    Serialized<SceneObject> _buttonRoot{"buttonRoot"};
    Serialized<float> _showTimeOutCloseButton{"showTimeOutCloseButton", 3.0f};  // seconds
};
static const Template<UILayoutInGameNotice> s_noticeL{"Prefabs/UI/Common/UI_Layout_CmnIgnDialog"};
static const Template<UILayoutInGameNotice> s_noticeLL{"Prefabs/UI/Common/UI_Layout_CmnIgnDialogLL"};
static const Template<UILayoutInGameNotice> s_noticeFull{"Prefabs/UI/Common/UI_Layout_FullIgnDialog"};
static const Template<UILayoutInGameNotice> s_noticeFree{"Prefabs/UI/Common/UI_Layout_FreeIgnDialog"};

// Other sizes, such as M, have no layout here, and ShowNext then passes over the notice.
static const TemplateInfo* LayoutFor(EnumBannerSize size) {
    switch (size) {
        case EnumBannerSize::L:
            return &s_noticeL;
        case EnumBannerSize::LL:
            return &s_noticeLL;
        case EnumBannerSize::Full:
            return &s_noticeFull;
        case EnumBannerSize::Free:
            return &s_noticeFree;
        default:
            return nullptr;
    }
}

void UILayoutInGameNotice::SetUp(const data::InGameNotice& notice, const std::string& clientPath) {
    // Must come first: it may write a title derived from the path, which the notice's own title
    // then replaces if it has one.
    SetTransitionText(clientPath);
    if (!notice.Title().empty()) _titleText->SetText(notice.Title());
    _descriptionText->GetSceneObject()->SetActive(!notice.Description().empty());
    _descriptionText->SetText(notice.Description());
}

void UILayoutInGameNotice::SetTransitionText(const std::string& clientPath) {
    const auto path = TryParseEnum<EnumClientPath>(clientPath);
    // A path that doesn't parse hides the button, as there is nowhere to go.
    TransitionButton->GetSceneObject()->SetActive(path.has_value());
    // For NUMBER_10 the button stays visible but keeps the text it has in the prefab.
    if (!path || path == EnumClientPath::NUMBER_10) return;
    // The name becomes part of the text keys: Invite gives Ign_Button_InviteFriend and
    // Ign_Title_InviteFriend. Web gets only the button text, so its title comes from the notice or
    // the prefab.
    const std::string name(path == EnumClientPath::Invite ? "InviteFriend" : EnumText(*path));
    TransitionButton->SetText(Localization::Get("Ign_Button_" + name));
    if (path != EnumClientPath::Web) _titleText->SetText(Localization::Get("Ign_Title_" + name));
}

void UILayoutInGameNotice::ShowButton() {
    // Both the end of an animation and the banner load call this, and the first one wins. While
    // the buttons are up, a late call also can't enable again what OnBack has disabled.
    if (_buttonRoot->IsActiveSelf()) return;
    SetButtonEnable(true);
    SetButtonActive(true);
    Start(_buttonAppear);
}
void UILayoutInGameNotice::SetButtonEnable(bool enable) {
    BackButton->SetInteractable(enable);
    TransitionButton->SetInteractable(enable);
}
Task<> UILayoutInGameNotice::WaitShowTimeOutCloseButton() {
    co_await wait::Seconds(_showTimeOutCloseButton, false, LoopTiming::Update, GetCancellationToken());
    // Makes the buttons visible without their animation. The ShowButton that follows in
    // ShowButtonsAfterwards finds them active and does nothing.
    SetButtonActive(true);
}

// The window

Task<> InGameNoticeViewController::ViewDidLoad() {
    const auto& notices = _notices->GetAll();
    // A copy, so taking notices off the queue leaves the cache alone until OnBack or OnTransition
    // clears it.
    _stackNotices.assign(notices.begin(), notices.end());
    // ShowNext takes the front without asking, so an empty queue must go to Dismiss instead.
    RunBlocking(_stackNotices.empty() ? Dismiss() : ShowNext());
    return {};
}

static Task<> ShowButtonsAfterwards(Ptr<UILayoutInGameNotice> layout, Task<> animation) {
    co_await std::move(animation);
    // The layout may have been destroyed while the animation ran.
    if (layout) layout->ShowButton();
}

Task<> InGameNoticeViewController::ShowNext() {
    _currentNotice = std::move(_stackNotices.front());
    _stackNotices.pop_front();
    const auto size = _currentNotice.EnumBannerSize();
    const auto* look = LayoutFor(size);
    _layout = look
                  ? co_await ui::CreateWidget<UILayoutInGameNotice>(look->Address(), View()->GetSceneObject())
                  : nullptr;
    // Without a layout the notice is treated as if the player had closed it, which leads on to the
    // next one or ends the window.
    if (!_layout) co_return co_await OnBack();

    _layout->BackButton->SetButtonEventWithCancel({this, Tapped([this] { return OnBack(); })},
                                                  "onBackInGameNotice");
    _layout->TransitionButton->SetButtonEvent({this, Tapped([this] { return OnTransition(); })});
    _layout->SetUp(_currentNotice, _mstClientPaths->Get(_currentNotice.ClientPathId)->Path);
    if (size == EnumBannerSize::Full) {
        // Has to precede the calls below, because ShowButton does nothing while the buttons are
        // active. They then come with the banner or after the waiting time, 3 seconds by default,
        // whichever is first.
        _layout->SetButtonActive(false);
        AsyncFlow::Run(ShowButtonsAfterwards(_layout, _layout->WaitShowTimeOutCloseButton()));
        AsyncFlow::Run(_layout->Show());
    } else {
        // Here the buttons wait for the window's appearing animation, unless the banner is done
        // sooner.
        AsyncFlow::Run(ShowButtonsAfterwards(_layout, _layout->Show()));
    }
    const auto loaded = [self = Ptr<InGameNoticeViewController>(this)](bool isSuccess) {
        return [self, isSuccess] {
            if (self) self->OnBannerLoaded(isSuccess);
        };
    };
    _layout->Banner->Init(_bannerSource);
    // Both callbacks are in place before Setup gets the URL, so that a result that comes at once
    // isn't lost.
    _layout->Banner->OnSuccessLoad = loaded(true);
    _layout->Banner->OnFailedLoad = loaded(false);
    _layout->Banner->Setup(_currentNotice.BannerUrl, false);
}

void InGameNoticeViewController::OnBannerLoaded(bool isSuccess) {
    if (!_layout) return;
    _layout->ShowBanner();
    // A failed load brings up the buttons too, so the player needn't wait for a picture that won't
    // come.
    _layout->ShowButton();
    // Only a notice whose picture arrived counts as seen and is reported as read.
    if (isSuccess) _postedIgnIds.push_back(_currentNotice.Id);
}

void InGameNoticeViewController::ReportRead() {
    // Sent without waiting, so closing doesn't depend on the server's answer. With nothing seen,
    // no request goes out.
    if (!_postedIgnIds.empty()) AsyncFlow::Run(_useCase->PostInGameNoticeRead(_postedIgnIds));
}

Task<> InGameNoticeViewController::OnBack() {
    // Comes before anything that waits, so a second tap during Hide can't start another OnBack and
    // skip a notice.
    if (_layout) _layout->SetButtonEnable(false);
    _analyzer->RequestInGameNotice(_currentNotice.Id, _currentNotice.Title(), false);
    if (_stackNotices.empty()) {
        ReportRead();
        // After the last notice the whole cache goes, including notices whose banner failed to
        // load.
        _notices->Clear();
        co_return co_await Dismiss();
    }
    // Null if ShowNext found no layout for the notice; then there is nothing to hide or destroy.
    if (_layout) {
        co_await _layout->Hide();
        Destroy(_layout->GetSceneObject());
    }
    co_await ShowNext();
}

// The others wait for the next time.
Task<> InGameNoticeViewController::OnTransition() {
    // The flag tells the two exits apart: true for following the notice, false for closing it.
    _analyzer->RequestInGameNotice(_currentNotice.Id, _currentNotice.Title(), true);
    ReportRead();
    // Passes just the seen ids. If the second of three notices is followed and both banners
    // loaded, the third stays in the cache.
    _notices->Clear(_postedIgnIds);
    co_await _clientPathWireFrame->OnTransition(*_mstClientPaths->Get(_currentNotice.ClientPathId), this);
    co_await Dismiss();
}

}  // namespace game::screens
