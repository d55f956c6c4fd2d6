/*
 * Types a story's text into its windows and passes the player's taps on to the story. Appended
 * text goes into the current window, OnUpdate reveals more of it in each frame, and a tap either
 * completes it or calls the stored callback. The runner's mode decides between typing and showing
 * all at once. Fades run beside this, and a window's target alpha settles which of two overlapping
 * fades goes on.
 */
#include "screens/worldmap/StoryWindow.h"

#include "framework/async/AsyncFlow.h"
#include "platform/animation/Animator.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Unicode.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "script/story/StoryRunner.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

using script::StoryRunnerMode;

static const ComponentType<StoryWindow> s_storyWindow;

namespace {

// The tag or letter at the front.
std::string_view TakeFront(std::string_view& text) {
    const auto all = text;
    // A '<' that is never closed counts as an ordinary letter. "<b>Hi" comes apart into "<b>", "H"
    // and "i".
    const auto tagEnd = text.starts_with('<') ? text.find('>') : std::string_view::npos;
    if (tagEnd != std::string_view::npos)
        text.remove_prefix(tagEnd + 1);
    else
        NextCharacter(text);
    return all.substr(0, all.size() - text.size());
}
// The size test keeps a lone '<' from passing as a tag.
bool IsTag(std::string_view piece) { return piece.size() > 1 && piece.front() == '<'; }

// Tags count nothing: "<b>Hi</b>" has 2 letters.
size_t LetterCount(std::string_view text) {
    size_t count = 0;
    while (!text.empty()) count += !IsTag(TakeFront(text));
    return count;
}

// The rest has its place already, but nobody sees it.
std::string WithHiddenEnd(std::string_view text, size_t shown) {
    // "Hello" with 2 shown becomes "He<color=#00000000>llo</color>". As the whole text is laid out
    // from the start, lines don't break anew while it is typed.
    std::string written;
    while (!text.empty() && shown > 0) {
        const auto piece = TakeFront(text);
        shown -= !IsTag(piece);
        written += piece;
    }
    if (text.empty()) return written;
    written += "<color=#00000000>";
    while (!text.empty()) {
        const auto piece = TakeFront(text);
        // Colour tags are left out of the hidden part, since they would make its letters visible
        // again.
        if (!piece.starts_with("<color") && !piece.starts_with("</color")) written += piece;
    }
    return written + "</color>";
}

}  // namespace

void StoryWindow::SetSpeaker(const std::string& name) {
    if (_speaker) _speaker->SetText(name);
    if (_speakerPlate) _speakerPlate->SetActive(!name.empty());
}
void StoryWindow::Append(const std::string& text) {
    _text += text;
    // What is shown stays as it is, so typing goes on from there: after "Hi" in full, appending
    // "you" gives 2 of 5 letters.
    _length = LetterCount(_text);
    Write();
}
void StoryWindow::Clear() {
    _text.clear();
    _length = 0;
    _shown = 0;
    Write();
}
void StoryWindow::Type(float speed) {
    if (!IsTyping()) return;
    // Counts whole groups of three letters. Going from 2 to 3 letters changes 0 to 1 and sounds
    // once, and a frame that passes several groups still sounds once.
    const auto before = static_cast<int>(_shown) / LettersPerSound;
    // At speed 1 a frame of 0.05 seconds adds one letter. The limit lands exactly on the length,
    // which is what ends IsTyping.
    _shown = std::min(_shown + Time::Delta() * LettersPerSecond * speed, static_cast<float>(_length));
    if (before != static_cast<int>(_shown) / LettersPerSound) ui::PlaySystemSe("story_letter");
    Write();
}
void StoryWindow::TypeAll() {
    if (!IsTyping()) return;
    _shown = static_cast<float>(_length);
    Write();
}
// Fractions are cut off, so 4.9 shows 4 letters.
void StoryWindow::Write() { _message->SetText(WithHiddenEnd(_text, static_cast<size_t>(_shown))); }
void StoryWindow::ShowNext(bool isShown) {
    if (_next) _next->SetActive(isShown);
}

Task<> StoryWindow::Show(float seconds) {
    GetSceneObject()->SetActive(true);
    co_await Fade(1, seconds);
}
Task<> StoryWindow::Hide(float seconds) {
    const Ptr<StoryWindow> self = this;
    co_await Fade(0, seconds);
    // A Show during the fade has set the target above 0 again, and the object must then stay
    // active.
    if (self && !IsShown()) GetSceneObject()->SetActive(false);
}
Task<> StoryWindow::Fade(float alpha, float seconds) {
    const Ptr<StoryWindow> self = this;
    const auto group = GetSceneObject()->GetComponent<CanvasGroup>();
    const float start = group->Alpha();
    // Set before the first wait: IsShown answers for the target at once, and a running fade to
    // another target sees the change and stops.
    _alpha = alpha;
    for (float time = 0; self && _alpha == alpha && time < seconds; time += Time::Delta()) {
        group->SetAlpha(Maths::Lerp(start, alpha, time / seconds));
        co_await wait::Yield();
    }
    // The loop ends short of the target, so the exact value is set here. With zero seconds the
    // loop is skipped, and so is its division.
    if (self && _alpha == alpha) group->SetAlpha(alpha);
}

void AdvWorldMessagePresenter::SetRunner(Ptr<script::StoryRunner> runner) {
    _runner = std::move(runner);
    _autoButton->SetButtonEvent({this, [this] { Switch(StoryRunnerMode::Auto); }});
    _fastButton->SetButtonEvent({this, [this] { Switch(StoryRunnerMode::Fast); }});
}
void AdvWorldMessagePresenter::Switch(StoryRunnerMode mode) {
    // Pressing the button of the current mode returns to Manual, and pressing the other one
    // switches over directly.
    if (_runner) _runner->Mode = _runner->Mode == mode ? StoryRunnerMode::Manual : mode;
}
void AdvWorldMessagePresenter::OnUpdate() {
    // Read in each frame, because the mode also changes by taps, not just by these buttons.
    const auto mode = _runner ? _runner->Mode : StoryRunnerMode::Manual;
    _autoLight->SetActive(mode == StoryRunnerMode::Auto);
    _fastLight->SetActive(mode == StoryRunnerMode::Fast);
    if (mode == StoryRunnerMode::Fast)
        Current().TypeAll();
    else
        Current().Type(_speedRate);
}

void AdvWorldMessagePresenter::AppendMessage(const std::string& message) {
    // Not awaited, so typing begins during the fade. IsShown is true from the start of Show, which
    // keeps the next message from starting a second fade.
    if (!Current().IsShown()) AsyncFlow::Run(Current().Show(0.2f));
    Current().Append(message);
}
void AdvWorldMessagePresenter::AwaitClick(std::function<void()> clicked) {
    _clicked = std::move(clicked);
    Current().ShowNext(_clicked != nullptr);
}
void AdvWorldMessagePresenter::ChangeContext(int viewNumber) {
    // With two windows, both -1 and 2 select window 0.
    const size_t index = viewNumber >= 0 && viewNumber < static_cast<int>(_windows.size()) ? viewNumber : 0;
    if (index == _index) return;
    // Clearing and hiding must precede the new index, since Current follows it. The new window
    // appears with its first message.
    Current().Clear();
    AsyncFlow::Run(Current().Hide(0.2f));
    _index = index;
}
void AdvWorldMessagePresenter::OnPointerClick(PointerEvent&) {
    if (_runner) _runner->Mode = StoryRunnerMode::Manual;
    if (IsTyping())
        Current().TypeAll();
    else if (_clicked)
        std::exchange(_clicked, nullptr)();
}

Task<> AdvWorldMessagePresenter::PlayAnimation(std::string name, bool oneshot) {
    // A hidden window passes no animator, and the task then ends at once.
    return PlayStoryMotion(Current().IsShown() ? Current().Motions() : nullptr, std::move(name), oneshot);
}
Task<> AdvWorldMessagePresenter::StopAnimation() {
    return PlayToTag(Current().IsShown() ? Current().Motions() : nullptr, "stop", "default");
}

Task<> PlayToTag(Ptr<Animator> animator, std::string trigger, std::string tag) {
    if (!animator) co_return;
    animator->SetTrigger(trigger);
    // Yields before the first test, because the animator needs a frame to act on the trigger.
    // Until then it would still report the old state.
    do {
        co_await wait::Yield();
    } while (animator && (animator->IsInTransition() || !animator->CurrentState().IsTag(tag)));
}
Task<> PlayStoryMotion(Ptr<Animator> animator, std::string name, bool oneshot) {
    if (animator && oneshot) animator->SetTrigger("stop");
    return PlayToTag(std::move(animator), std::move(name), oneshot ? "default" : "play");
}

}  // namespace game::screens
