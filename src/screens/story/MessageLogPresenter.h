#pragma once

#include "platform/scene/Component.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"
#include "script/story/MessageLog.h"

namespace platform {
class Label;
class ScrollArea;
}  // namespace platform
namespace game::script {
class StoryRunner;
}
namespace game::ui {
class UIButton;
}

namespace game::screens {

class StoryText;

// One message of the log, all in letters of one size.
class MessageLogElement final : public Component {
public:
    void Show(const script::MessageLogEntry& entry, std::function<void()> onPlayVoice);

private:
    Serialized<Label> _speakerText{"speakerText"};
    Serialized<StoryText> _storyText{"storyText"};
    Serialized<ui::UIButton> _voiceButton{"voiceButton"};  // where somebody was heard
};

// What was said in a story so far.
class MessageLogPresenter final : public Component {
public:
    void Inject(Ptr<script::StoryRunner> runner);
    void ShowMessageLogs(std::function<void()> onClose);

private:
    void CreateNewEntry(const script::MessageLogEntry& entry);
    Task<> Close();
    void PlayVoices(const std::vector<script::VoiceInfo>& voices);

    Serialized<SceneObject> _view{"view"};
    Serialized<ui::UIButton> _closeButton{"closeButton"};
    Serialized<ScrollArea> _scrollRect{"scrollRect"};
    Serialized<MessageLogElement> _elementViewTemplate{"elementViewTemplate"};
    Ptr<script::StoryRunner> _runner;
    std::function<void()> _onClose;
};

}  // namespace game::screens
