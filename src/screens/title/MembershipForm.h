/*
 * Declares the parts of the screen on which a new player leafs through a picture book and then
 * types a name: the book, its arrows and gauge, the way on, the form and the animations.
 * MembershipFormViewController joins the parts of the scene and forwards what it is asked to the
 * one concerned; the player's actions go out through IMembershipFormViewDelegate. A page changes
 * from within an animation: an action is subscribed first, then the timeline is played, and the
 * action runs at the flip.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/animation/Callable.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"

namespace platform {
class Image;
class InputField;
class Label;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
struct IBgmPlayer;
}  // namespace game::ui

// What a new player sees first: a picture book while the game is downloaded, then a form for his name.
namespace game::screens {

class TitleBGMStrategyController;

// The pages lie on top of each other; one of them is seen.
class UILayoutResourcesDLBookContents final : public CancellationComponent {
public:
    // _page counts from 0, hence the + 1: in a book of three pages this holds for 0 and 1 and
    // fails for 2. An empty book has no next page either, since 1 < 0 is false.
    bool CanNext() const { return _page + 1 < PageCount(); }
    bool CanPrev() const { return _page > 0; }
    // With three pages this holds at _page 2, as 2 + 1 == 3. For an empty book it is false, as 1
    // == 0 fails.
    bool IsLastPage() const { return _page + 1 == PageCount(); }
    // Neither Next nor Prev asks CanNext or CanPrev first, so they lean on SetImageAndText to turn
    // down a page of -1 or PageCount().
    void Next() { SetImageAndText(_page + 1); }
    void Prev() { SetImageAndText(_page - 1); }
    void SetImageAndText(int page);  // nothing for one outside the book

private:
    // The cast keeps the comparisons with _page signed; against the unsigned size they would mix
    // the two kinds.
    int PageCount() const { return static_cast<int>(_imageAndTexts.size()); }

    Serialized<std::vector<SceneObject>> _imageAndTexts{"imageAndTexts"};
    Serialized<Label> _pageNumberText{"pageNumberText"};
    int _page = 0;
};

// The arrows beside the book, and how far the download is.
class UILayoutResourcesDLBookChange final : public CancellationComponent {
public:
    void Initialize(std::function<void()> onNext, std::function<void()> onPrev);
    void SetNextButtonActive(bool active);
    void SetPrevButtonActive(bool active);
    void SetGaugeActive(bool active);
    void SetSliderAndLabel(float rate, std::string_view text);

private:
    Serialized<ui::UIButton> _nextButton{"nextButton"}, _prevButton{"prevButton"};
    Serialized<Image> _fillImage{"fillImage"};
    Serialized<Label> _label{"label"};
    Serialized<SceneObject> _gaugeRoot{"gaugeRoot"};
};

class UILayoutResourcesDLNext final : public CancellationComponent {
public:
    void SetButtonAction(std::function<void()> action);

private:
    Serialized<ui::UIButton> _button{"button"};
};

// The button can be pressed with an empty name too, and the answer says what is wrong.
class UILayoutResourcesDLMembership final : public CancellationComponent {
public:
    void Initialize();  // from now on blanks before the name, and emoji in it, go as they are typed
    void SetButtonAction(std::function<void()> action);
    void SetButtonActive(bool active);  // only the look
    void SetButtonInteractiveAndActive(bool active);
    bool IsInputFieldTextEmpty() const;
    // Hands out a reference and not a copy, so whoever needs the name across a co_await, or after
    // the text may have changed, has to copy it first.
    const std::string& GetInputFieldText() const;
    void SetInputFieldText(std::string text);
    void SelectInputField();

private:
    void OnInputChanged(const std::string& newText);

    Serialized<InputField> _inputField{"inputField"};
    Serialized<ui::UIButton> _button{"button"};
    Serialized<SceneObject> _buttonEffect{"buttonEffect"};
    Serialized<SceneObject> _tapGuide{"tapGuide"};
};

// Each ends with its animation.
struct IMembershipTimelinePlayer {
    virtual ~IMembershipTimelinePlayer() = default;
    virtual Task<> StartEffect(CancellationToken token) = 0;           // with the book
    virtual Task<> StartWithoutDownload(CancellationToken token) = 0;  // with the form
    virtual Task<> NextPage(CancellationToken token) = 0;
    virtual Task<> PrevPage(CancellationToken token) = 0;
    virtual Task<> HideDownloadGauge(CancellationToken token) = 0;
    virtual Task<> ShowMembershipFormButton(CancellationToken token) = 0;  // the way on from the book
    virtual Task<> MoveToMembershipForm(CancellationToken token) = 0;
    virtual Task<> Finish(CancellationToken token) = 0;
};

// Does what was asked for last at the moment when a page turns in the animation.
struct IMembershipFormPageFlipNotifier {
    virtual ~IMembershipFormPageFlipNotifier() = default;
    virtual void Subscribe(std::function<void()> action) = 0;
};

// One object serves both interfaces, as it plays the timelines and also owns the callback for the
// flip. Each task method hands its own Timeline and the caller's token to Play; which page is
// shown afterwards is decided by the subscribed action, not by the direction of the animation.
class MembershipTimelinePlayer final
    : public Implements<CancellationComponent, IMembershipTimelinePlayer, IMembershipFormPageFlipNotifier> {
public:
    Task<> StartEffect(CancellationToken token) override { return Play(_startDirector, token); }
    Task<> StartWithoutDownload(CancellationToken token) override {
        return Play(_startWithoutDownloadDirector, token);
    }
    Task<> NextPage(CancellationToken token) override { return Play(_nextPageDirector, token); }
    Task<> PrevPage(CancellationToken token) override { return Play(_prevPageDirector, token); }
    Task<> HideDownloadGauge(CancellationToken token) override {
        return Play(_hideDownloadGaugeDirector, token);
    }
    Task<> ShowMembershipFormButton(CancellationToken token) override {
        return Play(_membershipFormButtonDirector, token);
    }
    Task<> MoveToMembershipForm(CancellationToken token) override {
        return Play(_membershipFormDirector, token);
    }
    Task<> Finish(CancellationToken token) override { return Play(_finishDirector, token); }
    // Replaces the action subscribed before: there is one slot and not a list, and a flip doesn't
    // empty it.
    void Subscribe(std::function<void()> action) override { _onFlip = std::move(action); }

private:
    static Task<> Play(const Ptr<Timeline>& director, const CancellationToken& token);

    Serialized<Timeline> _startDirector{"startDirector"};
    Serialized<Timeline> _startWithoutDownloadDirector{"startWithoutDownloadDirector"};
    Serialized<Timeline> _nextPageDirector{"nextPageDirector"}, _prevPageDirector{"prevPageDirector"};
    Serialized<Timeline> _hideDownloadGaugeDirector{"hideDownloadGaugeDirector"};
    Serialized<Timeline> _membershipFormButtonDirector{"membershipFormButtonDirector"};
    Serialized<Timeline> _membershipFormDirector{"membershipFormDirector"};
    Serialized<Timeline> _finishDirector{"finishDirector"};
    // Empty until the first Subscribe, which is why _flip tests it: calling an empty std::function
    // throws std::bad_function_call.
    std::function<void()> _onFlip;
    // Declared after _onFlip and therefore destroyed before it, so the callback is gone before the
    // function that it calls.
    Callable _flip{"OnFlipChangeFromTimeline", [this] {
                       if (_onFlip) _onFlip();
                   }};
};

// What the view has to tell. MembershipFormPresenter implements it and starts its whole sequence
// in OnInitialize, so the parts injected into the view controller have to be usable by then.
struct IMembershipFormViewDelegate {
    virtual ~IMembershipFormViewDelegate() = default;
    virtual void OnInitialize() = 0;
    virtual void OnNextButtonAction() = 0;
    virtual void OnPrevButtonAction() = 0;
    virtual void OnFinishDownloadAction() = 0;
    virtual void OnFinishMembershipAction() = 0;
};

class MembershipFormView final : public ui::RZUIView {};

// Its parts lie in the scene.
class MembershipFormViewController final : public ui::RZUIViewControllerOf<MembershipFormView> {
public:
    void UpdateByFrame() override;

    void SetMembershipButtonInteractive(bool active);  // without it, the button also looks so
    const std::string& GetInputFieldText() const { return _form->GetInputFieldText(); }
    void SetInputFieldText(std::string text) { _form->SetInputFieldText(std::move(text)); }
    void SelectInputField() { _form->SelectInputField(); }
    bool IsInputFieldTextEmpty() const { return _form->IsInputFieldTextEmpty(); }
    void SetGaugeActive(bool active) { _bookChange->SetGaugeActive(active); }
    void SetSliderAndLabel(float rate, std::string_view text) { _bookChange->SetSliderAndLabel(rate, text); }
    // The presenter calls this from the flip action and not from the button press, so the picture
    // changes in the middle of the animation.
    void ChangeNextPage();
    void ChangePrevPage();
    // Answers for the page shown now. While a flip is playing and its action hasn't run yet, that
    // is still the old page.
    bool CanChangeNextPage() const { return _book->CanNext(); }
    bool CanChangePrevPage() const { return _book->CanPrev(); }
    bool IsLastPage() const { return _book->IsLastPage(); }

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    void UpdateButtonActive();

    Inject<IMembershipFormViewDelegate> _viewDelegate;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<TitleBGMStrategyController> _titleBGMStrategyController;
    Inject<UILayoutResourcesDLBookChange> _bookChange;
    Inject<UILayoutResourcesDLBookContents> _book;
    Inject<UILayoutResourcesDLNext> _next;
    Inject<UILayoutResourcesDLMembership> _form;
    bool _isForceDisableMembershipButton = false;
};

}  // namespace game::screens
