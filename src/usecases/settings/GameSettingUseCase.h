#pragma once

#include "data/user/GameSettings.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector2Int.h"

namespace game::ui {
struct IAudioVolumeControl;
}

namespace game::usecases {

using GraphicsQuality = GameSettingsConstants::GraphicsQuality;

// What the settings screen shows.
struct GameSettingModel {
    float VoiceVolume = 0;
    float BgmVolume = 0;
    float SeVolume = 0;
    bool IsAutoModeContinue = false;
    usecases::GraphicsQuality GraphicsQuality{};
    int Fps = 0;
    bool IsCheckedLowSpec = false;
};

// How large the picture is that the game draws. The window keeps its size.
struct DeviceResolutionControl {
    static constexpr Vector2Int HD_Reduced_Portrait{576, 1024};
    static constexpr Vector2Int HD_Portrait{720, 1280};
    static constexpr Vector2Int FWXGA_Portrait{768, 1366};
    static constexpr Vector2Int Full_HD_Reduced_Portrait{900, 1600};
    static constexpr Vector2Int Full_HD_Portrait{1080, 1920};

    static void LimitDeviceResolution(Vector2Int largest);
};

// Changes hold at once, and are kept with UpdateGameSettingLocal.
class GameSettingUseCase final : public Object {
public:
    void UpdateGameSettingLocal();
    GameSettingModel CreateGameSettingModel() const;
    void ChangeGraphicsSetting(GraphicsQuality quality) {
        Chosen().GraphicsQuality = static_cast<int>(quality);
    }
    void ChangeFpsSetting(int fps) { Chosen().Fps = fps; }
    bool ChangeAutoModeContinue() {
        return Chosen().InitialAutoModeContinue = !Chosen().InitialAutoModeContinue;
    }
    void ApplyGameSetting(const std::string& sceneName);
    void FinishLowSpecCheck() { Chosen().IsCheckLowSpec = true; }
    Ptr<data::GameSettingControl> GetGameSettingControl() const { return _gameSettingControl; }

    bool IsPrioritizeFPSSettings() const { return Quality() >= GraphicsQuality::High; }
    void ApplyGraphicSetting();
    void ApplyFPS(const std::string& sceneName);  // menus are calmer at lower qualities

protected:
    void OnInjected() override;

private:
    // The battle's menu changes the same ones.
    data::GameSettingData::GameSetting& Chosen() const {
        return _gameSettingControl->GameSettingData.GameSettingContent;
    }
    GraphicsQuality Quality() const { return static_cast<GraphicsQuality>(Chosen().GraphicsQuality); }
    void SetupPostProcessingQuality(bool isDof, bool isUIBlur);

    Inject<ui::IAudioVolumeControl> _audioVolumeControl;
    Inject<data::GameSettingLocal> _gameSettingLocal;
    Ref<data::GameSettingControl> _gameSettingControl;
};

}  // namespace game::usecases
