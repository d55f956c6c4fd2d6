/*
 * Drives a screen with a book to page through, a text form and a button to go on. The view
 * controller passes button presses to its delegate and decides nothing about them itself;
 * ChangeNextPage, ChangePrevPage and SetMembershipButtonInteractive are there to change the screen
 * in return. The look of the form's button is worked out again on every frame from the text and a
 * lock, so whatever else sets it holds only until the next frame.
 */
#include "screens/title/MembershipForm.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/InputField.h"
#include "screens/title/CollaborationTitleController.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/input/EmojiUtility.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const ComponentType<UILayoutResourcesDLBookContents> s_bookContents;
static const ComponentType<UILayoutResourcesDLBookChange> s_bookChange;
static const ComponentType<UILayoutResourcesDLNext> s_next;
static const ComponentType<UILayoutResourcesDLMembership> s_membership;
static const ComponentType<MembershipTimelinePlayer> s_membershipTimelinePlayer;

// The book

void UILayoutResourcesDLBookContents::SetImageAndText(int page) {
    // A page out of range is ignored, and the book stays as it was. This also covers a book
    // without pages.
    if (page < 0 || page >= PageCount()) return;
    _page = page;
    for (int i = 0; i < PageCount(); ++i) _imageAndTexts[i]->SetActive(i == page);
    // Pages count from 0 but are shown from 1: page 0 of 5 reads "1/5".
    data::UIUtility::SetText(_pageNumberText, Format("{0}/{1}", page + 1, PageCount()));
}

void UILayoutResourcesDLBookChange::Initialize(std::function<void()> onNext, std::function<void()> onPrev) {
    _nextButton->SetButtonEvent({this, std::move(onNext)});
    _prevButton->SetButtonEvent({this, std::move(onPrev)});
}
void UILayoutResourcesDLBookChange::SetNextButtonActive(bool active) {
    _nextButton->GetSceneObject()->SetActive(active);
}
void UILayoutResourcesDLBookChange::SetPrevButtonActive(bool active) {
    _prevButton->GetSceneObject()->SetActive(active);
}
void UILayoutResourcesDLBookChange::SetGaugeActive(bool active) { _gaugeRoot->SetActive(active); }
void UILayoutResourcesDLBookChange::SetSliderAndLabel(float rate, std::string_view text) {
    _fillImage->SetFillAmount(rate);
    data::UIUtility::SetText(_label, text);
}

void UILayoutResourcesDLNext::SetButtonAction(std::function<void()> action) {
    _button->SetButtonEvent({this, std::move(action)});
}

// The form

void UILayoutResourcesDLMembership::Initialize() {
    // The guide has done its work once the field is focused, and losing the focus doesn't bring it
    // back here.
    _inputField->FocusGained().Subscribe(this, [this](const std::string&) { _tapGuide->SetActive(false); });
    _inputField->Changed().Subscribe(this, [this](const std::string& newText) { OnInputChanged(newText); });
}

// Drops leading blanks and converts emoji while the player types: "  abc" becomes "abc". Blanks at
// the end stay, as otherwise no space between two words could be typed.
void UILayoutResourcesDLMembership::OnInputChanged(const std::string& newText) {
    const auto cleaned = ui::EmojiUtility::ConvertEmoji(TrimStart(newText));
    // Written back only when something was cleaned, so that text which is already fine doesn't set
    // the field again from within its own change event.
    if (cleaned != newText) _inputField->SetText(cleaned);
}

void UILayoutResourcesDLMembership::SetButtonAction(std::function<void()> action) {
    _button->SetButtonEvent({this, std::move(action)});
}
// Changes only the look, grey or with the effect. Whether the button can be pressed is left to
// SetButtonInteractiveAndActive.
void UILayoutResourcesDLMembership::SetButtonActive(bool active) {
    _button->SetGrayOut(!active);
    _buttonEffect->SetActive(active);
}
void UILayoutResourcesDLMembership::SetButtonInteractiveAndActive(bool active) {
    _button->SetInteractable(active);
    SetButtonActive(active);
}
// Text made of blanks alone counts as empty too.
bool UILayoutResourcesDLMembership::IsInputFieldTextEmpty() const { return IsBlank(_inputField->Text()); }
const std::string& UILayoutResourcesDLMembership::GetInputFieldText() const { return _inputField->Text(); }
void UILayoutResourcesDLMembership::SetInputFieldText(std::string text) {
    _inputField->SetText(std::move(text));
}
void UILayoutResourcesDLMembership::SelectInputField() { _inputField->Focus(); }

Task<> MembershipTimelinePlayer::Play(const Ptr<Timeline>& director, const CancellationToken& token) {
    return ui::TimelineHelper::PlayTimeline(director, token);
}

// The screen

Task<> MembershipFormViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    // Makes a button handler from a method of the delegate. The handler holds its own pointer to
    // the delegate and a copy of the method pointer, so it needs nothing from this function after
    // it returns.
    const auto call = [viewDelegate = Ptr<IMembershipFormViewDelegate>(_viewDelegate)](auto operation) {
        return [viewDelegate, operation] { (viewDelegate.Get()->*operation)(); };
    };
    _bookChange->Initialize(call(&IMembershipFormViewDelegate::OnNextButtonAction),
                            call(&IMembershipFormViewDelegate::OnPrevButtonAction));
    _book->SetImageAndText(0);
    _form->Initialize();
    _next->SetButtonAction(call(&IMembershipFormViewDelegate::OnFinishDownloadAction));
    _form->SetButtonAction(call(&IMembershipFormViewDelegate::OnFinishMembershipAction));
    // This creates the music strategy if no title music has been asked for yet.
    _titleBGMStrategyController->PlayTutorialBGM();
    _viewDelegate->OnInitialize();
    // Comes after the first page is set and the delegate is initialized, so that the arrows fit
    // the page the book is then on.
    UpdateButtonActive();
}

void MembershipFormViewController::UpdateByFrame() {
    RZUIViewController::UpdateByFrame();
    // The button lights up only when it isn't locked and the field has text. Asking on every frame
    // also catches text that was set by code rather than typed.
    _form->SetButtonActive(!_isForceDisableMembershipButton && !_form->IsInputFieldTextEmpty());
}

Task<> MembershipFormViewController::ViewWillDisappear(bool animated) {
    // Stopped as soon as the screen begins to go, before the base class handles the disappearing.
    _bgmPlayer->StopBgm();
    return RZUIViewController::ViewWillDisappear(animated);
}

void MembershipFormViewController::SetMembershipButtonInteractive(bool active) {
    // Remembered because UpdateByFrame would otherwise light a locked button again as soon as the
    // field has text. Unlocking lights it at once, but with a blank field the next frame turns it
    // grey.
    _isForceDisableMembershipButton = !active;
    _form->SetButtonInteractiveAndActive(active);
}

void MembershipFormViewController::ChangeNextPage() {
    _book->Next();
    UpdateButtonActive();
}
void MembershipFormViewController::ChangePrevPage() {
    _book->Prev();
    UpdateButtonActive();
}
// Has to follow each change of the page, as the arrows don't watch the book themselves.
void MembershipFormViewController::UpdateButtonActive() {
    _bookChange->SetNextButtonActive(_book->CanNext());
    _bookChange->SetPrevButtonActive(_book->CanPrev());
}

}  // namespace game::screens
