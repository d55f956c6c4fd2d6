/*
 * Passes the events of the battle screen on to the use case that runs the battle, with the little
 * that has to happen around them. InGamePresenter clears the old result and resets the music;
 * InvincibleInGamePresenter wraps it for the tutorial, makes the characters invincible once
 * initialized, and can hold a lock on retiring until the battle's result is notified.
 */
#include "screens/battle/InGamePresenter.h"

#include "battle/flow/BattleResults.h"
#include "battle/units/UserCharacter.h"
#include "data/view/GameSessionStore.h"
#include "framework/core/CodeBlockObserver.h"
#include "platform/scene/EngineScene.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::screens {

Task<IInGameViewDelegate::InitializedResult> InGamePresenter::OnInitialize(
    CodeBlockObserver& codeBlockObserver, battle::InGameModeParam inGameModeParam,
    battle::InGameRuleParam inGameRuleParam, CancellationToken cancellationToken) {
    // Cleared before the use case starts, so that nothing left by a previous battle can pass for
    // this one's result.
    _gameResultHolder->DataClear();
    return _inGameUseCase->Initialize(codeBlockObserver, std::move(inGameModeParam),
                                      std::move(inGameRuleParam), std::move(cancellationToken));
}

void InGamePresenter::OnEndInGameStart() { _inGameUseCase->OnEndInGameStart(); }
void InGamePresenter::OnUpdateByFrame() { _inGameUseCase->UpdateByFrame(); }
void InGamePresenter::OnLateUpdateByFrame() { _inGameUseCase->LateUpdateByFrame(); }
void InGamePresenter::OnNotification(SceneNotificationType notificationType, const SceneArguments& params) {
    _inGameUseCase->OnNotification(notificationType, params);
}
void InGamePresenter::OnContinued() {
    // A defeat turns the music down through the volume scale, so going on has to bring it back.
    _bgmPlayer->ResetBgmVolumeScale();
    _inGameUseCase->OnContinued();
}

Task<IInGameViewDelegate::InitializedResult> InvincibleInGamePresenter::OnInitialize(
    CodeBlockObserver& codeBlockObserver, battle::InGameModeParam inGameModeParam,
    battle::InGameRuleParam inGameRuleParam, CancellationToken cancellationToken) {
    // At most one of the two LockRetire calls acts, as _retireLock holds a single moment.
    LockRetire(RetireLock::BeforeInitialize);
    auto result = co_await _base->OnInitialize(codeBlockObserver, std::move(inGameModeParam),
                                               std::move(inGameRuleParam), std::move(cancellationToken));
    LockRetire(RetireLock::AfterInitialize);
    // Has to follow the co_await: the characters are looked up here, so they must exist by now.
    for (const auto& character : FindAll<battle::PlayerController>())
        character->EnableInvincibleForTutorial();
    co_return result;
}

void InvincibleInGamePresenter::LockRetire(RetireLock moment) {
    // With BeforeInitialize the first call takes the lock and the second compares unequal; with
    // None neither takes it.
    if (_retireLock == moment) _battleRetireLock = _uiLockUpdater->SetLockBattleRetire();
}

void InvincibleInGamePresenter::OnNotification(SceneNotificationType notificationType,
                                               const SceneArguments& params) {
    // The pointer form of any_cast yields null for another type instead of throwing, and the check
    // for empty params keeps front() valid. The lock goes before the notification is passed on, so
    // the base handles the result with retiring no longer locked from here.
    if (notificationType == SceneNotificationType::Custom && !params.empty() &&
        std::any_cast<battle::SceneCustom_InGameResultParam>(&params.front()))
        _battleRetireLock = nullptr;
    _base->OnNotification(notificationType, params);
}

}  // namespace game::screens
