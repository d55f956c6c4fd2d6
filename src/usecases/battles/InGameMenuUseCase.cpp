#include "usecases/battles/InGameMenuUseCase.h"

#include "battle/flow/BattleCameraController.h"
#include "battle/flow/InGameLogger.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/GameSettings.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "framework/text/StringExtension.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "world/common/GameUtility.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::usecases {

using Option = battle::AutoModeOptionFlag;

Task<bool> InGameContinueUseCase::PostContinue(std::shared_ptr<data::UserDungeon> userDungeon,
                                               CancellationToken token) {
    const auto response =
        userDungeon->IsMainDungeon()
            ? co_await _continueRemoteLogic->DungeonMainContinuePost(userDungeon->PlayToken, token)
            : co_await _continueRemoteLogic->DungeonQuestContinuePost(userDungeon->PlayToken, token);
    if (!response.PlayStatus || !response.UserParameter) co_return false;
    userDungeon->PlayStatus = response.PlayStatus;
    const auto before = std::exchange(data::UserManager::GetInstance()->Parameter, response.UserParameter);
    _commonUserPropertiesSetter->UpdateAssetsInfo(*response.UserParameter);
    if (before) {
        _ecosystemAnalyzer->SendUserPropertyItemChangeLog(*before, *response.UserParameter,
                                                          services::EcosystemChangeReason::InGame);
    }
    co_return true;
}

// ---- The menu

InGameMenuUseCase::InGameMenuUseCase(Ptr<battle::BattleCameraController> battleCameraController,
                                     Ptr<data::GameSettingControl> gameSettingControl,
                                     Ptr<ui::IAudioVolumeControl> audioVolumeControl,
                                     Ptr<battle::IAutoModeOptionControl> autoModeOptionControl,
                                     Ptr<data::UserDungeons> userDungeons)
    : _battleCameraController(std::move(battleCameraController)),
      _gameSettingControl(std::move(gameSettingControl)),
      _audioVolumeControl(std::move(audioVolumeControl)),
      _autoModeOptionControl(std::move(autoModeOptionControl)),
      _userDungeons(std::move(userDungeons)),
      _dungeonRemoteLogic(New<remote::DungeonRemoteLogic>()),
      _isAutoModeContinue(_gameSettingControl->GameSettingData.GameSettingContent.InitialAutoModeContinue) {}
InGameMenuUseCase::~InGameMenuUseCase() = default;

Task<bool> InGameMenuUseCase::PostRetire(std::shared_ptr<const data::UserDungeon> userDungeon,
                                         CancellationToken token) {
    if (userDungeon) {
        const auto response =
            userDungeon->IsMainDungeon()
                ? co_await _dungeonRemoteLogic->DungeonMainRetirePost(userDungeon->PlayToken, token)
                : co_await _dungeonRemoteLogic->DungeonQuestRetirePost(userDungeon->PlayToken, token);
        if (response.UserDungeon) _userDungeons->UpdateUserDungeon(*response.UserDungeon);
    }
    if (WorldMapCaptureController) WorldMapCaptureController->DisposeWorldMapCaptureTexture();
    co_return true;
}

InGameMenuSettingParam InGameMenuUseCase::SetupMenuSettingParam() const {
    const auto isOn = [this](Option option) { return _autoModeOptionControl->IsOptionFlag(option); };
    return {.InitialCameraShakeFlag = _battleCameraController->IsShakeSettingEnable(),
            .InitialAutoModeContinue = _isAutoModeContinue,
            .InitialAutoModeEnemy = isOn(Option::TargetEnemy),
            .InitialAutoModeItem = isOn(Option::PickUpItems),
            .InitialAutoModeSkill = isOn(Option::UseSkill),
            .InitialAutoModeBreakable = isOn(Option::SmashBO),
            .InitialVoiceVolume = _audioVolumeControl->VoiceVolume(),
            .InitialBgmVolume = _audioVolumeControl->BgmVolume(),
            .InitialSeVolume = _audioVolumeControl->SeVolume()};
}

void InGameMenuUseCase::UpdateGameSettingLocal() {
    auto data = _gameSettingControl->GameSettingData;
    auto& content = data.GameSettingContent;
    const auto now = SetupMenuSettingParam();
    content.VoiceVolume = now.InitialVoiceVolume;
    content.BgmVolume = now.InitialBgmVolume;
    content.SeVolume = now.InitialSeVolume;
    content.InitialCameraShakeFlag = now.InitialCameraShakeFlag;
    content.InitialAutoModeContinue = now.InitialAutoModeContinue;
    content.InitialAutoModeEnemy = now.InitialAutoModeEnemy;
    content.InitialAutoModeItem = now.InitialAutoModeItem;
    content.InitialAutoModeSkill = now.InitialAutoModeSkill;
    content.InitialAutoModeBreakable = now.InitialAutoModeBreakable;
    _gameSettingControl->Save(std::move(data));
}

bool InGameMenuUseCase::OnChangeCameraShake() {
    const bool isEnabled = !_battleCameraController->IsShakeSettingEnable();
    _battleCameraController->SetShakeSettingEnable(isEnabled);
    return isEnabled;
}
bool InGameMenuUseCase::Toggle(Option option) {
    const bool isOn = !_autoModeOptionControl->IsOptionFlag(option);
    _autoModeOptionControl->SetOptionFlag(option, isOn);
    return isOn;
}

MenuStatusViewModel MenuStatusViewModel::SetupMenuStatusViewModel(const battle::InGameLogger& logger,
                                                                  bool useRemainTime, float time,
                                                                  const data::Item* item) {
    const auto& counts = logger.Log();
    const auto number = [](int count) { return ToNumberFixedCultureString(count); };
    MenuStatusViewModel status;
    status.UseRemainTime = useRemainTime;
    status.TimeText = world::GameUtility::FloatToFormatTime(time, !useRemainTime);
    status.ItemText = number(counts.Coin);
    status.SurveryPointText = number(counts.SurveyPoint);
    status.CubeCCountText = number(counts.CubeC);
    status.CubeUCCountText = number(counts.CubeUC);
    status.CubeRCountText = number(counts.CubeR);
    status.CubeSRCountText = number(counts.CubeSR);
    if (item && !item->IsEmpty()) {
        status.ItemName = item->LocalizeName();
        status.ItemIconName = item->IconId;
    }
    return status;
}

}  // namespace game::usecases
