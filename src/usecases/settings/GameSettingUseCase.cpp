#include "usecases/settings/GameSettingUseCase.h"

#include "platform/card/Card.h"
#include "platform/task/Time.h"
#include "platform/window/Window.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/effects/PostEffectFeatures.h"

namespace game::usecases {

void DeviceResolutionControl::LimitDeviceResolution(Vector2Int largest) { Window::LimitPicture(largest); }

void GameSettingUseCase::OnInjected() {
    _gameSettingControl = New<data::GameSettingControl>(Ptr<data::GameSettingLocal>(_gameSettingLocal));
}

void GameSettingUseCase::UpdateGameSettingLocal() {
    auto data = _gameSettingControl->GameSettingData;
    auto& content = data.GameSettingContent;
    content.VoiceVolume = _audioVolumeControl->VoiceVolume();
    content.BgmVolume = _audioVolumeControl->BgmVolume();
    content.SeVolume = _audioVolumeControl->SeVolume();
    _gameSettingControl->Save(std::move(data));
}

GameSettingModel GameSettingUseCase::CreateGameSettingModel() const {
    return {_audioVolumeControl->VoiceVolume(),
            _audioVolumeControl->BgmVolume(),
            _audioVolumeControl->SeVolume(),
            Chosen().InitialAutoModeContinue,
            Quality(),
            Chosen().Fps,
            Chosen().IsCheckLowSpec};
}

void GameSettingUseCase::ApplyGameSetting(const std::string& sceneName) {
    ApplyGraphicSetting();
    ApplyFPS(sceneName);
}

void GameSettingUseCase::ApplyGraphicSetting() {
    using Control = DeviceResolutionControl;
    static constexpr struct {
        Vector2Int resolution;
        bool hasEffects;
    } c_qualities[] = {{Control::HD_Reduced_Portrait, false},
                       {Control::FWXGA_Portrait, true},
                       {Control::Full_HD_Reduced_Portrait, true},
                       {Control::Full_HD_Portrait, true}};
    const auto index = static_cast<size_t>(Quality());
    if (index >= std::size(c_qualities)) return;
    const auto& quality = c_qualities[index];
    Control::LimitDeviceResolution(quality.resolution);
    SetupPostProcessingQuality(quality.hasEffects, quality.hasEffects);
}

void GameSettingUseCase::ApplyFPS(const std::string& sceneName) {
    const bool isMenu = sceneName == "Scenes/OutGame/Home" || sceneName == "Scenes/Title/Title";
    Time::SetTargetFrameRate(isMenu && !IsPrioritizeFPSSettings() ? 30 : Chosen().Fps);
}

// Drawn in memory, a soft distance would cost as much as the rest of a fight, and a close-up drawn out
// towards its borders three times as much.
void GameSettingUseCase::SetupPostProcessingQuality(bool isDof, bool isUIBlur) {
    const bool isOnCard = platform::Card::Current() != nullptr;
    ui::PostEffectFeature::SetQuality(isDof && isOnCard, isUIBlur, isOnCard);
}

}  // namespace game::usecases
