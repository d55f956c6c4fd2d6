#pragma once

#include "battle/flow/InGameParams.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/battles/InGameUseCase.h"

namespace game::battle {
struct IInGameUISequenceDelegate;
struct IInGameUIUnderWindowPresenter;
struct IInGameUIUpperWindowPresenter;
}  // namespace game::battle
namespace game::ui {
struct IGlobalBattleResourceSource;
}
namespace game::services {
struct IProcessMeasurementModule;
}

namespace game::screens {

class DamageUIPresenter;
struct IInGameWireFrame;

// What the battle's screen hands on to those who run the battle.
struct IInGameViewDelegate {
    using InitializedResult = std::optional<usecases::InGameInitializedResultParam>;

    virtual ~IInGameViewDelegate() = default;
    virtual Task<InitializedResult> OnInitialize(CodeBlockObserver& codeBlockObserver,
                                                 battle::InGameModeParam inGameModeParam,
                                                 battle::InGameRuleParam inGameRuleParam,
                                                 CancellationToken cancellationToken) = 0;
    virtual void OnEndInGameStart() = 0;
    virtual void OnUpdateByFrame() = 0;
    virtual void OnLateUpdateByFrame() = 0;
    virtual void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) = 0;
    virtual void OnContinued() = 0;
};

struct InGameViewControllerParam {
    std::shared_ptr<data::UserDungeon> UserDungeon;  // may be none
    battle::InGameModeParam InGameModeParam;
    battle::InGameRuleParam RuleParam;
};

// The screen of a battle. It appears when everything stands, opens the menu, and leads from one part of the
// battle to the next.
class InGameViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        screens::InGameViewControllerParam InGameViewControllerParam;
        Ptr<battle::InGameManager> InGameManager;
    };

    void UpdateByFrame() override;
    void LateUpdateByFrame() override;
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;
    void EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                           const SceneArgument& resultParam) override;
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidDisappear() override;

private:
    Task<> PlayStartMapMotion();
    Task<> SetupDisplay();
    Task<> PostInitialize(CodeBlockObserver& observer);
    void SetupUpperWindow();
    void ShowStart();
    bool HasEnded() const;  // won or lost
    void OnMenuInfo();
    void OnPause();
    void Route(const SceneArgument& notice);

    const InGameViewControllerParam& Param() const { return _args->InGameViewControllerParam; }
    const Ptr<battle::InGameManager>& Manager() const { return _args->InGameManager; }

    Inject<Args> _args;
    Inject<IInGameWireFrame> _inGameWireFrame;
    Inject<IInGameViewDelegate> _inGameViewDelegate;
    Inject<usecases::IInGameDioramaController> _dioramaManager;
    Inject<battle::IInGameUIUnderWindowPresenter> _underWindowPresenter;
    Inject<battle::IInGameUIUpperWindowPresenter> _upperWindowPresenter;
    Inject<battle::IInGameUISequenceDelegate> _inGameUISequenceDelegate;
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<services::IProcessMeasurementModule> _homeBattleProcessMeasurementModule{"Home_Battle"};

    Ref<DamageUIPresenter> _damageUIPresenter;
    AutoReleaseHandle _autoReleasePauseScene;  // since the battle was given up
};

}  // namespace game::screens
