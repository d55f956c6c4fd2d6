/*
 * Shows a story's text in one of several windows and turns taps into progress. AppendMessage only
 * parses and buffers; OnLateUpdate later passes the whole buffer to the current window, opens it
 * if needed and starts the typing. Calls go to the current window alone, so ChangeContext has to
 * carry the speed over. At least one window must exist, because index 0 is the start and the
 * fallback.
 */
#include "screens/story/AdvWorldMessagePresenter.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "screens/story/MessageView.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryRunner.h"

namespace game::screens {

static const ComponentType<AdvWorldMessagePresenter> s_messagePresenter;

void AdvWorldMessagePresenter::Inject(Ptr<script::StoryRunner> runner) {
    _runner = std::move(runner);
    for (const auto& view : _messageViews) {
        view->SetTime(_runner->Time());
        // The callback holds this presenter by a plain pointer, so it must not be called after the
        // presenter is gone.
        view->SetVoiceButton([this] { PlayCurrentVoices(); });
    }
}

void AdvWorldMessagePresenter::SetTokenName(const std::string& tokenName) {
    CurrentView().SetTokenName(tokenName);
}
script::MessageChunks AdvWorldMessagePresenter::AppendMessage(const std::string& message) {
    // The parser applies the font set at this moment; a later SetFont doesn't touch text that is
    // already buffered.
    auto chunks = _parser.Parse(message);
    _bufferedChunks.insert(_bufferedChunks.end(), chunks.begin(), chunks.end());
    return chunks;
}
void AdvWorldMessagePresenter::ClearMessage() {
    _bufferedChunks.clear();
    CurrentView().Clear();
}
bool AdvWorldMessagePresenter::IsTyping() const {
    // Buffered text counts as typing too. Otherwise the story would see a finished message between
    // AppendMessage and the next late update.
    return !_bufferedChunks.empty() || CurrentView().IsPlaying();
}

void AdvWorldMessagePresenter::OnLateUpdate() {
    const bool hasVoice = _runner && !_runner->Story().MessageLog.CurrentVoices().empty();
    CurrentView().EnableVoiceButton(hasVoice);
    if (_bufferedChunks.empty()) return;
    if (!CurrentView().IsShown()) AsyncFlow::Run(ShowMessage(.2f));
    CurrentView().AppendMessageChunks(std::exchange(_bufferedChunks, {}));
    CurrentView().AnimateMessage();
}

void AdvWorldMessagePresenter::SetMessageSpeedRate(float rate) {
    _speedRate = rate;
    // The two speeds multiply: a user setting of 1.5 and a story rate of 2 give 3.
    CurrentView().SetRenderingSpeed(_userSettingSpeed * _speedRate);
}
void AdvWorldMessagePresenter::SetUserSettingSpeed(float speed) {
    _userSettingSpeed = speed;
    CurrentView().SetRenderingSpeed(_userSettingSpeed * _speedRate);
}

Task<> AdvWorldMessagePresenter::ShowMessage(float duration) { return CurrentView().Show(duration); }
Task<> AdvWorldMessagePresenter::HideMessage(float duration) { return CurrentView().Hide(duration); }
bool AdvWorldMessagePresenter::ChangeContext(int viewNumber) {
    const bool isKnown = viewNumber >= 0 && viewNumber < static_cast<int>(_messageViews.size());
    // With three windows, 2 is taken as it is, while 3 or -1 lead to window 0.
    const size_t index = isKnown ? viewNumber : 0;
    if (index == _viewContextIndex) return false;
    // Clearing and hiding must come before the index changes, since both act on the current
    // window. Text still in the buffer is dropped with the old one.
    ClearMessage();
    AsyncFlow::Run(HideMessage(.2f));
    _viewContextIndex = index;
    CurrentView().SetRenderingSpeed(_userSettingSpeed * _speedRate);
    return true;
}

void AdvWorldMessagePresenter::AwaitClick(std::function<void()> clicked) {
    _clicked = std::move(clicked);
    // An empty function takes the indicator away again.
    CurrentView().SetClickIndicator(_clicked != nullptr);
}
void AdvWorldMessagePresenter::OnPointerClick(PointerEvent&) {
    if (_runner) _runner->SetMode(script::StoryRunnerMode::Manual);
    // A tap during typing only completes the text and keeps the callback, so going on takes
    // another tap.
    if (CurrentView().IsPlaying())
        CurrentView().CompleteMessageAnimation();
    else if (_clicked)
        std::exchange(_clicked, nullptr)();
}
void AdvWorldMessagePresenter::PlayCurrentVoices() {
    const auto audio = _runner->Context().Resolve<script::IAudioPlayer>();
    if (!audio) return;
    // The voices are started one after another without waiting, so several of them sound together.
    for (const auto& voice : _runner->Story().MessageLog.CurrentVoices())
        audio->Play(script::StorySound::Voice, voice.id).Forget();
}

// A window that isn't shown offers no animator, so the animation calls get null then.
Ptr<Animator> AdvWorldMessagePresenter::Motions() const {
    return CurrentView().IsShown() ? CurrentView().Motions() : nullptr;
}
Task<> AdvWorldMessagePresenter::PlayAnimation(std::string name, bool oneshot) {
    return script::PlayStoryMotion(Motions(), std::move(name), oneshot);
}
Task<> AdvWorldMessagePresenter::StopAnimation() { return script::StopStoryMotion(Motions()); }

}  // namespace game::screens
