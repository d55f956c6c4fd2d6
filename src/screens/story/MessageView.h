#pragma once

#include "platform/scene/Component.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"
#include "script/story/MessageMarkup.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform
namespace game::script {
class StoryTime;
}
namespace game::ui {
class UIButton;
}

namespace game::screens {

class StoryText;

// A window that shows what is said in a story, letter by letter.
class MessageView final : public Component {
public:
    static constexpr float DefaultCharacterPerSeconds = 20;

    void SetTime(Ptr<script::StoryTime> time);
    void SetVoiceButton(std::function<void()> onSelected);
    void EnableVoiceButton(bool isEnabled);

    void SetTokenName(const std::string& name);  // who speaks
    void AppendMessageChunks(const script::MessageChunks& chunks);
    void Clear();
    void SetRenderingSpeed(float speed);
    void AnimateMessage();            // begins to show what hasn't been seen yet
    void CompleteMessageAnimation();  // shows all of it
    bool IsPlaying() const { return _isPlaying; }
    void SetClickIndicator(bool isShown);  // that the player is waited for

    bool IsShown() const { return _isShown; }  // or about to be
    Task<> Show(float duration);
    Task<> Hide(float duration);
    Ptr<Animator> Motions() const;

private:
    Task<> Type();
    Task<bool> ChangeAlpha(float alpha, float duration);
    void Reveal(float length);

    Serialized<StoryText> _storyText{"message"};
    Serialized<Label> _tokenNameText{"speaker", Optional};
    Serialized<SceneObject> _namePlate{"speakerPlate", Optional};
    Serialized<SceneObject> _pagingIndicator{"next", Optional};
    Serialized<ui::UIButton> _voiceButton{"voiceButton", Optional};
    script::MessageChunks _chunks;
    float _speed = 1;
    double _nextSound = 0;  // real time
    bool _isPlaying = false, _isShown = false;
};

}  // namespace game::screens
