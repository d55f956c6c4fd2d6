/*
 * Shows the log of a story as rows that are cloned anew from a template at each opening. Opening
 * removes the old rows, makes one for each entry, scrolls and fades the view in. Closing fades it
 * out, stops the voices, hides it and last calls the action given at opening. Inject has to come
 * first, because the entries and the audio player are reached through the runner.
 */
#include "screens/story/MessageLogPresenter.h"

#include "framework/async/AsyncFlow.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/widget/ScrollArea.h"
#include "screens/story/StoryText.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryPresenters.h"
#include "script/story/StoryRunner.h"
#include "ui/viewkit/BackKeyButton.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const ComponentType<MessageLogElement> s_messageLogElement;
static const ComponentType<MessageLogPresenter> s_messageLogPresenter;

static Task<bool> FadeTo(Ptr<SceneObject> view, float alpha) {
    // No story time is set on the tweener here: the menu sets that clock to 0 before it opens the
    // log, and a fade bound to it would stand still.
    const auto group = view->GetOrAddComponent<CanvasGroup>();
    return view->GetOrAddComponent<script::Tweener>()->Tween(
        "alpha", group->Alpha(), alpha, .2f, [group](float value) { group->SetAlpha(value); });
}

void MessageLogElement::Show(const script::MessageLogEntry& entry, std::function<void()> onPlayVoice) {
    // A copy, so that dropping the sizes leaves the log's own entry as it is.
    auto chunks = entry.messageChunks;
    for (auto& chunk : chunks) chunk.fontData.isSizeOverride = false;
    _speakerText->SetText(entry.speaker);
    _speakerText->GetSceneObject()->SetActive(!entry.speaker.empty());
    _storyText->SetMessageChunk(std::move(chunks));
    // The full length at once, as nothing is typed out letter by letter in the log.
    _storyText->SetRenderLength(static_cast<float>(_storyText->Length()));
    _voiceButton->GetSceneObject()->SetActive(!entry.voiceInfos.empty());
    _voiceButton->SetButtonEvent({this, std::move(onPlayVoice)});
}

void MessageLogPresenter::Inject(Ptr<script::StoryRunner> runner) {
    _runner = std::move(runner);
    _closeButton->SetButtonEvent({this, [this] { AsyncFlow::Run(Close()); }});
    ui::BackKeyButton::AddTo(_closeButton->Button());
}

void MessageLogPresenter::ShowMessageLogs(std::function<void()> onClose) {
    _onClose = std::move(onClose);
    _view->SetActive(true);
    const auto original = _elementViewTemplate->GetSceneObject();
    // Walks a copy of the children, since destroying a row changes the list itself. The template
    // is spared because the new rows are cloned from it.
    for (const auto& row : std::vector(_scrollRect->Content()->GetSceneObject()->Children())) {
        if (row != original) DestroyNow(row);
    }
    for (const auto& entry : _runner->Story().MessageLog.GetLogs()) CreateNewEntry(entry);
    Canvas::ForceUpdateAll();  // the newest one is known when all have their sizes
    _scrollRect->SetVerticalPosition(0);
    _view->GetOrAddComponent<CanvasGroup>()->SetAlpha(0);
    AsyncFlow::Run(FadeTo(_view, 1));
}
void MessageLogPresenter::CreateNewEntry(const script::MessageLogEntry& entry) {
    const auto row = Clone(*_elementViewTemplate->GetSceneObject(), _scrollRect->Content()->GetSceneObject());
    row->SetActive(true);
    // The button's action holds its own copy of the voices and doesn't depend on the entry staying
    // in the log.
    row->GetComponent<MessageLogElement>()->Show(entry,
                                                 [this, voices = entry.voiceInfos] { PlayVoices(voices); });
}
void MessageLogPresenter::PlayVoices(const std::vector<script::VoiceInfo>& voices) {
    const auto audio = _runner ? _runner->Context().Resolve<script::IAudioPlayer>() : nullptr;
    for (const auto& voice : voices) {
        if (audio) audio->Play(script::StorySound::Voice, voice.id).Forget();
    }
}

Task<> MessageLogPresenter::Close() {
    // Taken out before the wait, so that a second close during the fade has nothing to call and
    // the action runs only once.
    const auto onClose = std::exchange(_onClose, nullptr);
    co_await FadeTo(_view, 0);
    // The component may have been destroyed during the fade, so its members mustn't be touched
    // before this test.
    if (!IsAlive()) co_return;
    if (const auto audio = _runner ? _runner->Context().Resolve<script::IAudioPlayer>() : nullptr)
        audio->Stop(script::StorySound::Voice);
    _view->SetActive(false);
    if (onClose) onClose();
}

}  // namespace game::screens
