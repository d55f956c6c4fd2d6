/*
 * Loads the settings once, when the control is made, and writes the whole set back on a save.
 */
#include "data/user/GameSettings.h"

#include "platform/record/Records.h"

namespace game::data {

using GameSetting = GameSettingData::GameSetting;
RECORDS(GameSetting, GameSettingData)

GameSettingControl::GameSettingControl(Ptr<GameSettingLocal> gameSettingLocal)
    : GameSettingData(gameSettingLocal->Load()),
      IsAutoTmp(GameSettingData.GameSettingContent.InitialAutoMode),
      _gameSettingLocal(std::move(gameSettingLocal)) {}

void GameSettingControl::Save(data::GameSettingData gameSettingData) {
    // IsAutoTmp is left alone, so the running battle keeps its mode.
    GameSettingData = std::move(gameSettingData);
    _gameSettingLocal->Save(GameSettingData);
}

void GameSettingControl::SaveAutoMode() {
    auto& isAuto = GameSettingData.GameSettingContent.InitialAutoMode;
    // An unchanged mode costs no write.
    if (isAuto == IsAutoTmp) return;
    isAuto = IsAutoTmp;
    _gameSettingLocal->Save(GameSettingData);
}

}  // namespace game::data
