/*
 * Ties the buttons and sliders of the story menu to the runner, the message window and the
 * volumes. Auto and fast are switched at the runner, whose mode event then sets the lights, so
 * these also follow changes made elsewhere. The skip question and the log both put the runner in
 * manual mode with its time at 0; cancelling or closing the log sets the time to 1 again. Slider
 * changes take effect at once, but saving the letter speed and telling of changed volumes wait
 * until the component is disabled.
 */
#include "screens/story/MenuPresenter.h"

#include <cmath>

#include "platform/file/Preferences.h"
#include "platform/template/Template.h"
#include "platform/text/Number.h"
#include "platform/ui/Label.h"
#include "platform/widget/Slider.h"
#include "screens/story/AdvWorldMessagePresenter.h"
#include "screens/story/MessageLogPresenter.h"
#include "script/story/StoryRunner.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/viewkit/BackKeyButton.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

using script::StoryRunnerMode;

static const ComponentType<AudioSettingsView> s_audioSettingsView;
static const ComponentType<MenuPresenter> s_menuPresenter;

static constexpr std::string_view c_letterSpeed = "storyLetterSpeed";  // as the player likes it

// How loud it is

void AudioSettingsView::Setup(Ptr<ui::IAudioVolumeControl> volumes, std::function<void()> onChanged) {
    _volumes = std::move(volumes);
    _onChanged = std::move(onChanged);
    // Binds one slider to its label and its volume; set is the member function of the volume
    // control that takes the value. Without a volume control the label still follows the slider.
    const auto follow = [this](const Ptr<Slider>& slider, const Ptr<Label>& text, auto set) {
        slider->Changed().Subscribe(this, [this, text, set](float value) {
            text->SetText(FloatToIntString(value));
            _isChanged = true;
            if (_volumes) (_volumes.Get()->*set)(value);
        });
    };
    follow(_bgmSlider, _bgmText, &ui::IAudioVolumeControl::SetBgmVolume);
    follow(_seSlider, _seText, &ui::IAudioVolumeControl::SetSeVolume);
    _closeButton->SetButtonEvent({this, [this] { GetSceneObject()->SetActive(false); }});
    ui::BackKeyButton::AddTo(_closeButton->Button());
}
void AudioSettingsView::OnDisabled() {
    // The flag is cleared as it is read, so closing again without a change tells nothing.
    if (std::exchange(_isChanged, false) && _onChanged) _onChanged();
}
void AudioSettingsView::Show() {
    GetSceneObject()->SetActive(true);
    if (!_volumes) return;
    // Filled in silently, so that opening the view doesn't count as a change by the player. The
    // labels hang on the change event and so have to be set by hand below.
    _bgmSlider->SetValueSilently(_volumes->BgmVolume());
    _seSlider->SetValueSilently(_volumes->SeVolume());
    _bgmText->SetText(FloatToIntString(_volumes->BgmVolume()));
    _seText->SetText(FloatToIntString(_volumes->SeVolume()));
}
std::string AudioSettingsView::FloatToIntString(float value) {
    // Rounds to the nearest whole number: 0.756 gives 76, where the cast alone would give 75.
    return ToText(static_cast<int>(std::nearbyint(value * 100)));
}

// The menu

void MenuPresenter::Inject(Ptr<script::StoryRunner> runner, Ptr<AdvWorldMessagePresenter> message,
                           Ptr<MessageLogPresenter> log) {
    _runner = std::move(runner);
    _log = std::move(log);
    _runner->OnChangeRunnerMode().Subscribe(this, [this](StoryRunnerMode mode) { SetMode(mode); });
    // The event tells only of later changes, so the present mode is shown once by hand.
    SetMode(_runner->Mode());

    _skipButton->SetButtonEvent({this, [this] { OnSkipButton(); }});
    _autoButton->SetButtonEvent({this, [this] { Switch(StoryRunnerMode::Auto); }});
    _fastButton->SetButtonEvent({this, [this] { Switch(StoryRunnerMode::Fast); }});
    _logButton->SetButtonEvent({this, [this] { OnLogButton(); }});
    _audioButton->SetButtonEvent({this, [this] { _audioSettingsView->Show(); }});
    _okButton->SetButtonEvent({this, [this] { _runner->Skip(); }});
    _cancelButton->SetButtonEvent({this, [this] {
                                       _skipConfirmView->SetActive(false);
                                       Resume();
                                   }});
    ui::BackKeyButton::AddTo(_cancelButton->Button());

    const Ptr<Slider> speed = _messageSpeedSlider;
    speed->Changed().Subscribe(message, [this, message](float value) {
        _likedSpeed = value;
        message->SetUserSettingSpeed(value);
    });
    // Silent, so that the stored speed isn't taken for a new choice and written back. The message
    // is therefore told in the next line. If no number can be read, the slider keeps the value it
    // has.
    if (const auto liked = TryParse<float>(Preferences::Get(c_letterSpeed))) speed->SetValueSilently(*liked);
    message->SetUserSettingSpeed(speed->Value());
    // These two set the value with its event, unlike the line above, so the choice reaches the
    // message and is saved later.
    _slowestButton->SetButtonEvent({this, [speed] { speed->SetValue(speed->Min()); }});
    _fastestButton->SetButtonEvent({this, [speed] { speed->SetValue(speed->Max()); }});
}
void MenuPresenter::OnDisabled() {
    // Written only after a change; the exchange leaves the optional empty for the next time.
    if (const auto liked = std::exchange(_likedSpeed, {})) Preferences::Set(c_letterSpeed, ToText(*liked));
}
void MenuPresenter::SetVolumes(Ptr<ui::IAudioVolumeControl> volumes, std::function<void()> onChanged) {
    _audioSettingsView->Setup(std::move(volumes), std::move(onChanged));
}

void MenuPresenter::Switch(StoryRunnerMode mode) {
    // With auto on, pressing auto gives manual, while pressing fast goes straight to fast.
    _runner->SetMode(_runner->Mode() == mode ? StoryRunnerMode::Manual : mode);
}
void MenuPresenter::SetMode(StoryRunnerMode mode) {
    _autoModeActiveImage->SetActive(mode == StoryRunnerMode::Auto);
    _fastModeActiveImage->SetActive(mode == StoryRunnerMode::Fast);
}

// A change of the mode sets the clock, so it comes first.
void MenuPresenter::Pause() {
    _runner->SetMode(StoryRunnerMode::Manual);
    _runner->Time()->SetTime(0);
}
void MenuPresenter::Resume() {
    // Only the clock is set going again; the mode stays manual as Pause left it.
    if (_runner) _runner->Time()->SetTime(1);
}
void MenuPresenter::OnSkipButton() {
    Pause();
    _skipConfirmView->SetActive(true);
}
void MenuPresenter::OnLogButton() {
    Pause();
    _log->ShowMessageLogs([this] { Resume(); });
}

}  // namespace game::screens
