#pragma once

#include "battle/ai/AutoMode.h"
#include "data/records/UserDungeon.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::battle {
class BattleCameraController;
class InGameLogger;
}  // namespace game::battle
namespace game::data {
class GameSettingControl;
class UserDungeons;
struct Item;
}  // namespace game::data
namespace game::remote {
class ContinueRemoteLogic;
class DungeonRemoteLogic;
}  // namespace game::remote
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
}  // namespace game::services
namespace game::ui {
struct IAudioVolumeControl;
}
namespace game::world {
struct IWorldMapCaptureController;
}

// What the player can do in the middle of a battle, or after a defeat.
namespace game::usecases {

// Buys the right to go on. The caller has made sure that the player can pay.
class InGameContinueUseCase final : public Object {
public:
    // The dungeon then knows what the next time costs. False, with nothing changed, when the server gives
    // nothing.
    Task<bool> PostContinue(std::shared_ptr<data::UserDungeon> userDungeon, CancellationToken token);

private:
    Inject<remote::ContinueRemoteLogic> _continueRemoteLogic;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
};
using InGameRetireUseCase = InGameContinueUseCase;  // the screen for giving up offers the same

class InGameUIUseCase final : public Object {};

struct InGameMenuSettingParam {
    bool InitialCameraShakeFlag = false;
    bool InitialAutoModeContinue = false;
    bool InitialAutoModeEnemy = false;
    bool InitialAutoModeItem = false;
    bool InitialAutoModeSkill = false;
    bool InitialAutoModeBreakable = false;
    float InitialVoiceVolume = 0;
    float InitialBgmVolume = 0;
    float InitialSeVolume = 0;
};

// Changes hold at once, and are kept with UpdateGameSettingLocal. Each toggle gives the new state.
class InGameMenuUseCase final : public Object {
public:
    InGameMenuUseCase(Ptr<battle::BattleCameraController> battleCameraController,
                      Ptr<data::GameSettingControl> gameSettingControl,
                      Ptr<ui::IAudioVolumeControl> audioVolumeControl,
                      Ptr<battle::IAutoModeOptionControl> autoModeOptionControl,
                      Ptr<data::UserDungeons> userDungeons);
    ~InGameMenuUseCase() override;

    Task<bool> PostRetire(std::shared_ptr<const data::UserDungeon> userDungeon,  // may be none
                          CancellationToken token);
    InGameMenuSettingParam SetupMenuSettingParam() const;
    void UpdateGameSettingLocal();

    bool OnChangeCameraShake();
    bool OnChangeAutoModeContinue() { return _isAutoModeContinue = !_isAutoModeContinue; }
    bool OnChangeAutoModeEnemy() { return Toggle(battle::AutoModeOptionFlag::TargetEnemy); }
    bool OnChangeAutoModeItem() { return Toggle(battle::AutoModeOptionFlag::PickUpItems); }
    bool OnChangeAutoModeSkill() { return Toggle(battle::AutoModeOptionFlag::UseSkill); }
    bool OnchangeAutoModeBreakable() { return Toggle(battle::AutoModeOptionFlag::SmashBO); }

    Ptr<world::IWorldMapCaptureController> WorldMapCaptureController;  // may be none

private:
    bool Toggle(battle::AutoModeOptionFlag option);

    Ptr<battle::BattleCameraController> _battleCameraController;
    Ptr<data::GameSettingControl> _gameSettingControl;
    Ptr<ui::IAudioVolumeControl> _audioVolumeControl;
    Ptr<battle::IAutoModeOptionControl> _autoModeOptionControl;
    Ptr<data::UserDungeons> _userDungeons;
    Ref<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    bool _isAutoModeContinue;
};

// The battle so far, as the menu shows it.
struct MenuStatusViewModel {
    bool UseRemainTime = false;
    std::string TimeText;
    std::string ItemIconName;  // this and the name: of what counts as coins here; empty for coins
    std::string ItemText;
    std::string ItemName;
    std::string SurveryPointText;
    std::string CubeCCountText;
    std::string CubeUCCountText;
    std::string CubeRCountText;
    std::string CubeSRCountText;

    // The time is what is left, or what has passed, in seconds.
    static MenuStatusViewModel SetupMenuStatusViewModel(const battle::InGameLogger& logger,
                                                        bool useRemainTime, float time,
                                                        const data::Item* item);
};

}  // namespace game::usecases
