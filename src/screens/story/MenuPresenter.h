#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class Slider;
}  // namespace platform
namespace game::script {
class StoryRunner;
enum class StoryRunnerMode;
}  // namespace game::script
namespace game::ui {
struct IAudioVolumeControl;
class UIButton;
}  // namespace game::ui

namespace game::screens {

class AdvWorldMessagePresenter;
class MessageLogPresenter;

// How loud the game is. What sounds around a story is as loud as its effects, and it has no voices.
class AudioSettingsView final : public Component {
public:
    // What was changed is told when the view closes, also when it goes with its story.
    void Setup(Ptr<ui::IAudioVolumeControl> volumes, std::function<void()> onChanged);
    void Show();
    static std::string FloatToIntString(float value);  // in hundredths

protected:
    void OnDisabled() override;

private:
    Serialized<Slider> _bgmSlider{"bgmSlider"}, _seSlider{"seSlider"};
    Serialized<Label> _bgmText{"bgmText"}, _seText{"seText"};
    Serialized<ui::UIButton> _closeButton{"closeButton"};
    Ptr<ui::IAudioVolumeControl> _volumes;
    std::function<void()> _onChanged;
    bool _isChanged = false;
};

// What the player can do with a story beside reading it. The story stands still while its log is open, and
// while he is asked whether to skip it.
class MenuPresenter final : public Component {
public:
    void Inject(Ptr<script::StoryRunner> runner, Ptr<AdvWorldMessagePresenter> message,
                Ptr<MessageLogPresenter> log);
    void SetVolumes(Ptr<ui::IAudioVolumeControl> volumes, std::function<void()> onChanged);

protected:
    void OnDisabled() override;

private:
    void OnSkipButton();
    void OnLogButton();
    void Pause();
    void Resume();
    void Switch(script::StoryRunnerMode mode);  // on, or off again
    void SetMode(script::StoryRunnerMode mode);

    Serialized<ui::UIButton> _skipButton{"skipButton"}, _autoButton{"autoButton"}, _fastButton{"fastButton"};
    Serialized<ui::UIButton> _logButton{"logButton"}, _audioButton{"audioButton"};
    Serialized<SceneObject> _autoModeActiveImage{"autoLight"}, _fastModeActiveImage{"fastLight"};
    Serialized<Slider> _messageSpeedSlider{"messageSpeedSlider"};
    Serialized<ui::UIButton> _slowestButton{"slowestButton"}, _fastestButton{"fastestButton"};
    Serialized<SceneObject> _skipConfirmView{"skipConfirmView"};
    Serialized<ui::UIButton> _okButton{"okButton"}, _cancelButton{"cancelButton"};
    Serialized<AudioSettingsView> _audioSettingsView{"audioSettingsView"};
    Ptr<script::StoryRunner> _runner;
    Ptr<MessageLogPresenter> _log;
    std::optional<float> _likedSpeed;  // of the letters, since the player has changed it
};

}  // namespace game::screens
