/*
 * Types out a message by raising the text's render length over time, and fades its window in and
 * out. Appending only hands the chunks to the text; AnimateMessage then reveals from the present
 * length up to the full one, and CompleteMessageAnimation jumps to the end. Typing and fading are
 * tweens of different names on one tweener, so they can run side by side, on the story's time once
 * SetTime has been called.
 */
#include "screens/story/MessageView.h"

#include "framework/async/AsyncFlow.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "screens/story/StoryText.h"
#include "script/story/StoryMotions.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

using script::Tweener;

static const ComponentType<MessageView> s_messageView;

void MessageView::SetTime(Ptr<script::StoryTime> time) {
    // Comes first because the next line moves the pointer away.
    script::BindTo(Motions(), time);
    Tweener::Of(*this)->SetContextTime(std::move(time));
}
Ptr<Animator> MessageView::Motions() const { return GetComponent<Animator>(); }
void MessageView::SetVoiceButton(std::function<void()> onSelected) {
    // The button may be absent from a template, as may the name, its plate and the indicator, so
    // each is tested before use.
    if (_voiceButton) _voiceButton->SetButtonEvent({this, std::move(onSelected)});
    EnableVoiceButton(false);
}
void MessageView::EnableVoiceButton(bool isEnabled) {
    if (_voiceButton) _voiceButton->GetSceneObject()->SetActive(isEnabled);
}

void MessageView::SetTokenName(const std::string& name) {
    if (_tokenNameText) _tokenNameText->SetText(name);
    if (_namePlate) _namePlate->SetActive(!name.empty());
}
void MessageView::SetClickIndicator(bool isShown) {
    if (_pagingIndicator) _pagingIndicator->SetActive(isShown);
}

// The text

void MessageView::AppendMessageChunks(const script::MessageChunks& chunks) {
    _chunks.insert(_chunks.end(), chunks.begin(), chunks.end());
    _storyText->SetMessageChunk(_chunks);
}
void MessageView::Clear() {
    _chunks.clear();
    _storyText->SetMessageChunk({});
    // Ends typing that still heads for the old length and sets the render length to that of the
    // empty text.
    CompleteMessageAnimation();
}
void MessageView::SetRenderingSpeed(float speed) {
    _speed = speed;
    // A running tween keeps the duration it began with, so typing starts anew from the letters
    // already shown.
    if (_isPlaying) AnimateMessage();
}

void MessageView::AnimateMessage() { AsyncFlow::Run(Type()); }
Task<> MessageView::Type() {
    constexpr float slowest = .1f;  // letters a second
    const float from = _storyText->RenderLength();
    const auto to = static_cast<float>(_storyText->Length());
    // With 50 letters left, speed 1 takes 50 / 20 = 2.5 seconds and speed 2 takes 1.25. The lower
    // limit keeps a speed of 0 from dividing by zero.
    const float duration = (to - from) / std::max(DefaultCharacterPerSeconds * _speed, slowest);
    _isPlaying = true;
    // When a later call takes over the tween, this one doesn't clear the flag, as the text is
    // still being typed.
    if (co_await Tweener::Of(*this)->Tween("message", from, to, duration,
                                           [this](float length) { Reveal(length); }))
        _isPlaying = false;
}
// Also of a story that runs fast, only so many letters are heard that they don't hum.
void MessageView::Reveal(float length) {
    constexpr double c_betweenSounds = 0.06;
    const double now = Time::SinceStart();
    // Only a new whole letter counts: 3.2 to 3.9 is silent, 3.9 to 4.1 may sound. The old length
    // is needed for this, so the new one is set last.
    if (static_cast<int>(length) > static_cast<int>(_storyText->RenderLength()) && now >= _nextSound) {
        ui::PlaySystemSe("story_letter");
        _nextSound = now + c_betweenSounds;
    }
    _storyText->SetRenderLength(length);
}
void MessageView::CompleteMessageAnimation() {
    // Stopped first, or the tween could set a shorter length again.
    Tweener::Of(*this)->StopTween("message");
    _storyText->SetRenderLength(static_cast<float>(_storyText->Length()));
    _isPlaying = false;
}

// The window

Task<> MessageView::Show(float duration) {
    _isShown = true;
    GetSceneObject()->SetActive(true);
    co_await ChangeAlpha(1, duration);
}
Task<> MessageView::Hide(float duration) {
    _isShown = false;
    if (!GetSceneObject()->IsActiveSelf()) co_return;
    // If the window is shown again during the fade, this change is overtaken and the window has to
    // stay active.
    if (!co_await ChangeAlpha(0, duration)) co_return;
    GetSceneObject()->SetActive(false);
    CompleteMessageAnimation();  // nobody types where it isn't seen
}
Task<bool> MessageView::ChangeAlpha(float alpha, float duration) {
    const auto group = GetSceneObject()->GetComponent<CanvasGroup>();
    return Tweener::Of(*this)->Change("alpha", group->Alpha(), alpha, duration,
                                      [group](float value) { group->SetAlpha(value); });
}

}  // namespace game::screens
