#pragma once

#include "battle/flow/InGameParams.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "data/records/UserDungeon.h"
#include "framework/scenes/SceneTypes.h"
#include "platform/container/Inject.h"

namespace game {
class CodeBlockObserver;
}
namespace game::battle {
class BattleManager;
class InGameManager;
struct IInGameTimer;
}  // namespace game::battle
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct IBattleResourceSource;
struct IUICameraProvider;
}  // namespace game::ui

namespace game::usecases {

class GameSettingUseCase;

// Where the player's characters stand before they leap into the field.
struct IInGameDioramaController {
    virtual ~IInGameDioramaController() = default;
    virtual void Setup(const Ptr<Transform>& mapRoot) = 0;
    virtual Task<> CreateDioramaBase(Vector3 pos, Ptr<ui::IBattleResourceSource> battleResourceSource) = 0;
    virtual Task<> CallMotion_StartIngame() = 0;
    virtual Ptr<Transform> GetDioramaAnchor(int index) const = 0;  // of the formation's place; may be none
};

struct InGameInitializedResultParam {
    battle::GenerateMapType GenerateMapType = battle::GenerateMapType::None;
};

// Runs a battle for its screen: makes the floor and everybody on it, and steps them through each frame.
class InGameUseCase final : public Object {
public:
    // None when there can be no floor; the game then starts anew.
    Task<std::optional<InGameInitializedResultParam>> Initialize(CodeBlockObserver& codeBlockObserver,
                                                                 battle::InGameModeParam inGameModeParam,
                                                                 battle::InGameRuleParam inGameRuleParam,
                                                                 CancellationToken cancellationToken);
    void UpdateByFrame();
    void LateUpdateByFrame();
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params);
    void OnEndInGameStart();
    void OnContinued();

    Ptr<battle::InGameManager> InGameManager() const { return _inGameManager; }
    Ptr<battle::IInGameTimer> Timer() const { return _timer; }
    Ptr<usecases::GameSettingUseCase> GameSettingUseCase() const { return _gameSettingUseCase; }

private:
    void CheckFormation() const;
    void WireManagers() const;
    Task<std::optional<battle::GeneratedInfo>> GenerateFloor(battle::InGameModeParam mode,
                                                             CancellationToken token);

    Inject<battle::InGameManager> _inGameManager;
    Inject<battle::BattleManager> _battleManager;
    Inject<services::IAppService> _appService;
    Inject<data::UserDungeon> _userDungeon;
    Inject<IInGameDioramaController> _dioramaController;
    Inject<battle::IInGameTimer> _timer;
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    Inject<usecases::GameSettingUseCase> _gameSettingUseCase;

    std::shared_ptr<data::UserDungeon> _playedDungeon;  // the battle's own, which also its result knows
};

}  // namespace game::usecases
