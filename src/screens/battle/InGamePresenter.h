/*
 * Declares two ways to handle the events of a battle screen: directly by InGamePresenter, or
 * through InvincibleInGamePresenter, which holds an InGamePresenter and forwards to it. Both
 * implement IInGameViewDelegate, so the view can work with either. The small final classes at the
 * end differ just in the moment from which retiring is locked.
 */
#pragma once

#include "screens/battle/InGameViewController.h"

namespace game::data {
class GameResultHolder;
}
namespace game::ui {
struct IBgmPlayer;
struct IUILockUpdater;
}  // namespace game::ui

namespace game::screens {

class InGamePresenter final : public Object, public Implements<IInGameViewDelegate> {
public:
    // The observer comes by reference, so the caller must keep it alive until the task has
    // finished.
    Task<InitializedResult> OnInitialize(CodeBlockObserver& codeBlockObserver,
                                         battle::InGameModeParam inGameModeParam,
                                         battle::InGameRuleParam inGameRuleParam,
                                         CancellationToken cancellationToken) override;
    void OnEndInGameStart() override;
    void OnUpdateByFrame() override;
    void OnLateUpdateByFrame() override;
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;
    void OnContinued() override;

private:
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<data::GameResultHolder> _gameResultHolder;
    Inject<usecases::InGameUseCase> _inGameUseCase;
};

// For battles of the tutorial, in which nobody can lose.
class InvincibleInGamePresenter : public Object, public Implements<IInGameViewDelegate> {
public:
    Task<InitializedResult> OnInitialize(CodeBlockObserver& codeBlockObserver,
                                         battle::InGameModeParam inGameModeParam,
                                         battle::InGameRuleParam inGameRuleParam,
                                         CancellationToken cancellationToken) override;
    void OnEndInGameStart() override { _base->OnEndInGameStart(); }
    void OnUpdateByFrame() override { _base->OnUpdateByFrame(); }
    void OnLateUpdateByFrame() override { _base->OnLateUpdateByFrame(); }
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;
    void OnContinued() override { _base->OnContinued(); }

protected:
    // When the player can no longer give up; he can again once the battle has a result.
    enum class RetireLock { None, BeforeInitialize, AfterInitialize };
    // Protected, so a battle gets this behaviour through a subclass that names its moment.
    explicit InvincibleInGamePresenter(RetireLock retireLock) : _retireLock(retireLock) {}

private:
    void LockRetire(RetireLock moment);

    // Held, not inherited from: forwarding through it is what brings the clearing of the old
    // result and the music reset to tutorial battles too.
    Inject<InGamePresenter> _base;
    Inject<ui::IUILockUpdater> _uiLockUpdater{Optional};
    // Compared with the moment given to LockRetire; const, so it can't change between the two
    // calls.
    const RetireLock _retireLock;
    // Holds the lock on giving up while it is set; OnNotification lets go of it by assigning
    // nullptr.
    AutoReleaseHandle _battleRetireLock;
};

class InGamePresenter_FreeClue_01 final : public InvincibleInGamePresenter {
public:
    // None matches neither LockRetire call, so this class doesn't stop the player from giving up.
    InGamePresenter_FreeClue_01() : InvincibleInGamePresenter(RetireLock::None) {}
};
class InGamePresenter_FreeClue_02 final : public InvincibleInGamePresenter {
public:
    // Locked before the base starts, so retiring is already off while the battle is being set up.
    InGamePresenter_FreeClue_02() : InvincibleInGamePresenter(RetireLock::BeforeInitialize) {}
};
class InGamePresenter_TutorialFreeOpenCloudSurvey final : public InvincibleInGamePresenter {
public:
    // Retiring isn't locked from here until the base has finished initializing.
    InGamePresenter_TutorialFreeOpenCloudSurvey() : InvincibleInGamePresenter(RetireLock::AfterInitialize) {}
};

}  // namespace game::screens
