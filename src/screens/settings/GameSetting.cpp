/*
 * Loads the current settings into sliders, toggles and a button, then passes each change on as it
 * is made: volumes to the audio control, the rest to the use case. The back button has the use
 * case store and apply them before the window goes, while the end of the program only stores them.
 * Start values are set before the handlers are attached, so filling in the screen doesn't count as
 * a change by the player.
 */
#include "screens/settings/GameSetting.h"

#include "platform/template/Template.h"
#include "platform/widget/Slider.h"
#include "platform/widget/Toggle.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::screens {

// A toggle's name says what it stands for.
struct UILayoutGameSetting final : CancellationComponent {
    Serialized<Slider> bgmVolume{"bgmVolume"}, seVolume{"seVolume"};
    Serialized<ui::TabButton> automodeContinueButton{"automodeContinueButton"};
    Serialized<ToggleGroup> graphicsSettingToggleGroup{"graphicsSettingToggleGroup"};
    Serialized<ToggleGroup> inGameFpsSettingToggleGroup{"inGameFpsSettingToggleGroup"};
    Serialized<ui::UIButton> backButton{"backButton"};
    // Empty until ViewDidLoad has filled it in, so a quit before that stores nothing.
    std::function<void()> keep;

protected:
    void OnApplicationQuit() override {
        if (keep) keep();
    }
};
static const Template<UILayoutGameSetting> s_gameSetting{"Prefabs/UI/OutGame/Menu/UI_Layout_GameSetting"};

// Ties each toggle under the group to one value of a setting, with the name of its scene object as
// the key. If no name equals "current", none is switched on here.
static void Choose(const Ptr<ToggleGroup>& group, const std::string& current, const Ptr<Object>& owner,
                   const std::function<void(const std::string&)>& onChange) {
    for (const auto& toggle : group->GetSceneObject()->GetComponentsInChildren<Toggle>(true)) {
        const std::string name = toggle->GetSceneObject()->Name();
        toggle->SetGroup(group);
        if (name == current) toggle->SetOnSilently(true);
        toggle->Changed().Subscribe(owner, [name, onChange](bool isOn) {
            // A switch within a group can raise two changes, off for the old toggle and on for the
            // new. Only the second is passed on, so one choice gives one call.
            if (isOn) onChange(name);
        });
    }
}

Task<> GameSettingViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutGameSetting>(s_gameSetting.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    // Captures the use case and not the screen, so the quit handler doesn't depend on the screen
    // being alive.
    layout->keep = [useCase = Ptr<usecases::GameSettingUseCase>(_useCase)] {
        useCase->UpdateGameSettingLocal();
    };
    const auto model = _useCase->CreateGameSettingModel();
    layout->bgmVolume->SetValueSilently(model.BgmVolume);
    layout->seVolume->SetValueSilently(model.SeVolume);
    layout->bgmVolume->Changed().Subscribe(this,
                                           [this](float value) { _audioVolumeControl->SetBgmVolume(value); });
    layout->seVolume->Changed().Subscribe(this,
                                          [this](float value) { _audioVolumeControl->SetSeVolume(value); });

    using Constants = GameSettingsConstants;
    Choose(layout->graphicsSettingToggleGroup, Constants::GraphicsQualityToToggleName(model.GraphicsQuality),
           this, [this](const std::string& name) {
               _useCase->ChangeGraphicsSetting(Constants::ToggleNameToGraphicsQuality(name));
           });
    Choose(layout->inGameFpsSettingToggleGroup, Constants::FpsToToggleName(model.Fps), this,
           [this](const std::string& name) { _useCase->ChangeFpsSetting(Constants::ToggleNameToFps(name)); });

    const Ptr<ui::TabButton> goesOn = layout->automodeContinueButton;
    goesOn->InitializeState(model.IsAutoModeContinue);
    // The button takes its state from what the use case returns instead of flipping its own.
    ui::GameUIManager::GetInstance()->SetButtonEvent(
        goesOn, {this, [this, goesOn] { goesOn->ChangeState(_useCase->ChangeAutoModeContinue()); }});
    layout->backButton->SetButtonEventWithCancel({this, Tapped([this] { return KeepAndClose(); })},
                                                 "onCloseGameSetting");
}

// Storing and applying are done by the time Dismiss is called. Its task is handed back, so the tap
// lasts until the window has gone.
Task<> GameSettingViewController::KeepAndClose() {
    _useCase->UpdateGameSettingLocal();
    _useCase->ApplyGameSetting("Scenes/OutGame/Home");
    return Dismiss();
}

}  // namespace game::screens
