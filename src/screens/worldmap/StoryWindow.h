#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform
namespace game::script {
class StoryRunner;
enum class StoryRunnerMode;
}  // namespace game::script
namespace game::ui {
class UIButton;
}

namespace game::screens {

// Shows what is said in a story, letter by letter.
class StoryWindow final : public Component {
public:
    static constexpr float LettersPerSecond = 20;
    static constexpr int LettersPerSound = 3;

    void SetSpeaker(const std::string& name);
    void Append(const std::string& text);
    void Clear();
    void Type(float speed);  // a frame's letters
    void TypeAll();
    bool IsTyping() const { return _shown < static_cast<float>(_length); }
    void ShowNext(bool isShown);  // that the player is waited for

    bool IsShown() const { return _alpha > 0; }
    Task<> Show(float seconds);
    Task<> Hide(float seconds);
    Ptr<Animator> Motions() const { return _animator; }

private:
    Task<> Fade(float alpha, float seconds);
    void Write();

    Serialized<Label> _message{"message"};
    Serialized<Label> _speaker{"speaker", Optional};
    Serialized<SceneObject> _speakerPlate{"speakerPlate", Optional};
    Serialized<SceneObject> _next{"next", Optional};
    Serialized<Animator> _animator{"animator", Optional};
    std::string _text;
    size_t _length = 0;  // in letters
    float _shown = 0;
    float _alpha = 0;  // that it has, or comes to
};

// The windows of a story, one of which is in use. A tap completes the text first, then the story goes on.
class AdvWorldMessagePresenter final : public Component,
                                       public Implements<script::IMessagePresenter>,
                                       public IPointerClickHandler {
public:
    void SetRunner(Ptr<script::StoryRunner> runner);

    void SetTokenName(const std::string& tokenName) override { Current().SetSpeaker(tokenName); }
    void AppendMessage(const std::string& message) override;
    void ClearMessage() override { Current().Clear(); }
    bool IsTyping() const override { return Current().IsTyping(); }
    void AwaitClick(std::function<void()> clicked) override;
    void SetMessageSpeedRate(float rate) override { _speedRate = rate; }
    Task<> ShowMessage(float duration) override { return Current().Show(duration); }
    Task<> HideMessage(float duration) override { return Current().Hide(duration); }
    void ChangeContext(int viewNumber) override;  // out of range is the first one
    Task<> PlayAnimation(std::string name, bool oneshot) override;
    Task<> StopAnimation() override;

    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnUpdate() override;

private:
    StoryWindow& Current() const { return *_windows.at(_index); }
    void Switch(script::StoryRunnerMode mode);  // on, or off again

    Serialized<std::vector<StoryWindow>> _windows{"windows"};
    Serialized<ui::UIButton> _autoButton{"autoButton"}, _fastButton{"fastButton"};
    Serialized<SceneObject> _autoLight{"autoLight"}, _fastLight{"fastLight"};
    Ptr<script::StoryRunner> _runner;
    size_t _index = 0;
    float _speedRate = 1;
    std::function<void()> _clicked;
};

// Begins a motion of the animator's, and ends when it has come to a state with that tag.
Task<> PlayToTag(Ptr<Animator> animator, std::string trigger, std::string tag);
// The motions of a window or a camera: one that is played once ends with it, others when they have begun.
Task<> PlayStoryMotion(Ptr<Animator> animator, std::string name, bool oneshot);

}  // namespace game::screens
