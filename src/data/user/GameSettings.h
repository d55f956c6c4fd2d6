#pragma once

#include "framework/settings/GameConstants.h"
#include "net/storage/LocalDataSaveAndLoader.h"

// The player's own settings, on this device.
namespace game::data {

struct GameSettingData {
    struct GameSetting {
        float VoiceVolume = 1;
        float BgmVolume = 0.5f;
        float SeVolume = 0.5f;
        bool InitialCameraShakeFlag = true;
        bool InitialAutoModeContinue = true;  // from one battle to the next
        bool InitialAutoModeEnemy = true;     // what the auto mode goes for
        bool InitialAutoModeItem = true;
        bool InitialAutoModeSkill = true;
        bool InitialAutoModeBreakable = true;
        bool InitialAutoMode = false;  // at the start of a battle
        int GraphicsQuality = static_cast<int>(GameSettingsConstants::GraphicsQuality::High);
        int Fps = 60;
        bool IsCheckLowSpec = false;  // the device's power was estimated

        FIELDS(GameSetting, VoiceVolume, BgmVolume, SeVolume, InitialCameraShakeFlag, InitialAutoModeContinue,
               InitialAutoModeEnemy, InitialAutoModeItem, InitialAutoModeSkill, InitialAutoModeBreakable,
               InitialAutoMode, GraphicsQuality, Fps, IsCheckLowSpec)
    };

    GameSetting GameSettingContent;
    FIELDS(GameSettingData, GameSettingContent)
};

using GameSettingLocal = net::LocalDataSaveAndLoader<GameSettingData>;

// The settings in use. The battle switches its auto mode here.
class GameSettingControl final : public Object {
public:
    explicit GameSettingControl(Ptr<GameSettingLocal> gameSettingLocal);

    data::GameSettingData GameSettingData;
    bool IsAutoTmp = false;  // of the battle that runs

    void Save(data::GameSettingData gameSettingData);
    void SaveAutoMode();  // for the next battle

private:
    Ptr<GameSettingLocal> _gameSettingLocal;
};

}  // namespace game::data
