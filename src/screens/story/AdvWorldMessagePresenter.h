#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class Animator;
}
namespace game::script {
class StoryRunner;
}

namespace game::screens {

class MessageView;

// The windows of a story, one of which is in use. A tap anywhere completes the text first, then the story
// goes on.
class AdvWorldMessagePresenter final : public Implements<Component, script::IMessagePresenter>,
                                       public IPointerClickHandler {
public:
    void Inject(Ptr<script::StoryRunner> runner);
    void SetUserSettingSpeed(float speed);  // beside the story's own

    void SetTokenName(const std::string& tokenName) override;
    script::MessageChunks AppendMessage(const std::string& message) override;
    void ClearMessage() override;
    bool IsTyping() const override;
    void AwaitClick(std::function<void()> clicked) override;
    void SetMessageSpeedRate(float rate) override;
    void SetFont(const script::MessageChunkFontData& font) override { _parser.SetDefaultOverride(font); }
    void ResetFont() override { _parser.ResetDefaultOverride(); }
    Task<> ShowMessage(float duration) override;
    Task<> HideMessage(float duration) override;
    bool ChangeContext(int viewNumber) override;  // out of range is the first one
    Task<> PlayAnimation(std::string name, bool oneshot) override;
    Task<> StopAnimation() override;

    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnLateUpdate() override;

private:
    MessageView& CurrentView() const { return *_messageViews.at(_viewContextIndex); }
    Ptr<Animator> Motions() const;
    void PlayCurrentVoices();

    Serialized<std::vector<MessageView>> _messageViews{"windows"};
    Ptr<script::StoryRunner> _runner;
    script::MessageMarkupParser _parser;
    script::MessageChunks _bufferedChunks;  // of this frame: they are laid out together
    size_t _viewContextIndex = 0;
    float _speedRate = 1, _userSettingSpeed = 1;
    std::function<void()> _clicked;
};

}  // namespace game::screens
