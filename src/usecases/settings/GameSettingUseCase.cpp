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
    const auto& content = _gameSettingControl->GameSettingData.GameSettingContent;
    _isAutoModeContinue = content.InitialAutoModeContinue;
    _graphicsQuality = static_cast<GraphicsQuality>(content.GraphicsQuality);
    _fps = content.Fps;
    _isCheckedLowSpec = content.IsCheckLowSpec;
}

void GameSettingUseCase::UpdateGameSettingLocal() {
    auto data = _gameSettingControl->GameSettingData;
    auto& content = data.GameSettingContent;
    content.InitialAutoModeContinue = _isAutoModeContinue;
    content.VoiceVolume = _audioVolumeControl->VoiceVolume();
    content.BgmVolume = _audioVolumeControl->BgmVolume();
    content.SeVolume = _audioVolumeControl->SeVolume();
    content.GraphicsQuality = static_cast<int>(_graphicsQuality);
    content.Fps = _fps;
    content.IsCheckLowSpec = _isCheckedLowSpec;
    _gameSettingControl->Save(std::move(data));
}

GameSettingModel GameSettingUseCase::CreateGameSettingModel() const {
    return {_audioVolumeControl->VoiceVolume(),
            _audioVolumeControl->BgmVolume(),
            _audioVolumeControl->SeVolume(),
            _isAutoModeContinue,
            _graphicsQuality,
            _fps,
            _isCheckedLowSpec};
}

void GameSettingUseCase::ApplyGameSetting(const std::string& sceneName) {
    ApplyGraphicSetting();
    ApplyFPS(sceneName);
}

void GameSettingUseCase::ApplyGraphicSetting() {
    using Control = DeviceResolutionControl;
    static constexpr struct {
        int fps;
        Vector2Int resolution;
        bool hasEffects;
    } c_qualities[] = {{30, Control::HD_Reduced_Portrait, false},
                       {60, Control::FWXGA_Portrait, true},
                       {60, Control::Full_HD_Reduced_Portrait, true},
                       {60, Control::Full_HD_Portrait, true}};
    const auto index = static_cast<size_t>(_graphicsQuality);
    if (index >= std::size(c_qualities)) return;
    const auto& quality = c_qualities[index];
    _fps = quality.fps;
    Control::LimitDeviceResolution(quality.resolution);
    SetupPostProcessingQuality(quality.hasEffects, quality.hasEffects);
}

void GameSettingUseCase::ApplyFPS(const std::string& sceneName) {
    const bool isMenu = sceneName == "Scenes/OutGame/Home" || sceneName == "Scenes/Title/Title";
    Time::SetTargetFrameRate(isMenu && !IsPrioritizeFPSSettings() ? 30 : _fps);
}

// Drawn in memory, a soft distance would cost as much as the rest of a fight, and a close-up drawn out
// towards its borders three times as much.
void GameSettingUseCase::SetupPostProcessingQuality(bool isDof, bool isUIBlur) {
    const bool isOnCard = platform::Card::Current() != nullptr;
    ui::PostEffectFeature::SetQuality(isDof && isOnCard, isUIBlur, isOnCard);
}

}  // namespace game::usecases
