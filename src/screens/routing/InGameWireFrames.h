#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/task/Task.h"
#include "usecases/battles/BattleResult.h"

namespace game {
struct ISceneTransition;
}
namespace game::battle {
class BattleCameraController;
class InGameLogger;
struct IAutoModeOptionControl;
struct IInGameTimer;
struct InGamePvPResultParam;
struct InGameRaidResultParam;
struct SceneCustom_InGameResultParam;
}  // namespace game::battle
namespace game::data {
class GameSettingControl;
struct IDetailEntryModel;
struct UserDungeon;
}  // namespace game::data
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct SceneParam_InGameStart;
struct StatusDetailSceneResultParam;
}  // namespace game::usecases

// The moves of a battle's screens. Those without a task begin at once and nobody waits for them.
namespace game::screens {

struct InGamePvPPauseArgs;

struct InGameMenuArgs {
    std::shared_ptr<data::UserDungeon> UserDungeon;
    Ptr<battle::BattleCameraController> BattleCameraController;
    Ptr<battle::InGameLogger> InGameLogger;
    Ptr<data::GameSettingControl> GameSettingControl;
    Ptr<battle::IInGameTimer> Timer;
    Ptr<battle::IAutoModeOptionControl> AutoModeOptionControl;
};

struct IInGameWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IInGameWireFrame() = default;
    virtual void ShowInGameStart(usecases::SceneParam_InGameStart inGameStartParam) = 0;
    virtual void ShowInGameResult(battle::SceneCustom_InGameResultParam inGameResultParam) = 0;
    virtual void ShowRaidResult(battle::InGameRaidResultParam inGameResultParam) = 0;
    virtual void ShowPvPResult(battle::InGamePvPResultParam inGameResultParam) = 0;
    virtual void ShowInGameMenu(Parent modalParentController, InGameMenuArgs args,
                                bool isLockRetireButton) = 0;
    // The parameter that the pause ends the battle with when the player gives up.
    virtual void ShowInGamePause(Parent modalParentController, battle::InGamePvPResultParam param) = 0;
    virtual void EndInGameMenu(bool isRetire, const usecases::InGameResultInfo* info = nullptr) = 0;
    virtual void ToGlobalMenu(usecases::BattleResult result) = 0;
    virtual Task<> ToShop() = 0;
    virtual Task<> ToIntroductionTutorial_BattleStart() = 0;
    virtual Task<> ToIntroductionTutorial_BattleEnd() = 0;
};

struct IInGameStartWireFrame {
    virtual ~IInGameStartWireFrame() = default;
    virtual void EndStart() = 0;
};

struct IInGameResultWireFrame {
    virtual ~IInGameResultWireFrame() = default;
    virtual void EndResult(usecases::BattleResult result) = 0;
    virtual void ToContinue() = 0;
    // True: it goes on.
    virtual Task<bool> ShowContinueDialog(std::shared_ptr<data::UserDungeon> userDungeon) = 0;
    virtual Task<bool> ShowRetireDialog(std::shared_ptr<data::UserDungeon> userDungeon,
                                        Ptr<battle::InGameLogger> inGameLogger) = 0;  // true: it is given up
};

struct IInGamePvPResultWireFrame {
    virtual ~IInGamePvPResultWireFrame() = default;
    virtual void EndResult(usecases::BattleResult result) = 0;
};

// Out of a result: a transition that has begun and covers the screen; none when there is none.
struct IInGameResultSceneTransitionWireFrame {
    virtual ~IInGameResultSceneTransitionWireFrame() = default;
    virtual Task<Ptr<ISceneTransition>> CreateResultTransition(float delayTime) = 0;
    virtual Task<Ptr<ISceneTransition>> CreateFailedTransition() = 0;
    virtual Task<> RemoveResultTransition(Ptr<ISceneTransition> transition) = 0;
};

// Opens the detail of a character or an ornament over any screen.
struct IStatusDetailPlayer {
    using Parent = Ptr<ui::RZUIViewController>;
    using Result = std::optional<usecases::StatusDetailSceneResultParam>;

    virtual ~IStatusDetailPlayer() = default;
    virtual Task<Result> PlayFromUserData(Parent parent, DioramaPlacementType dioramaPlacementType,
                                          std::string uniqueId, bool isDiscovery, bool isDisableFavorite) = 0;
    virtual Task<Result> Play(Parent parent, std::shared_ptr<data::IDetailEntryModel> entryParam,
                              bool isDiscovery, bool isDisableFavorite) = 0;
};

}  // namespace game::screens
