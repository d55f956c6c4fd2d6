#pragma once

#include <functional>
#include <string>

#include "battle/parties/CharacterGroup.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IBattleResourceSource;
struct IBgmPlayer;
struct IGlobalBattleResourceSource;
struct IUIBlur;
}  // namespace game::ui

namespace game::battle {

class EnemyController;
class EnemyGroupController;
class FieldObjectController;
struct IBattlePresentationMediator;
struct IInGameUIBossStatusPresenter;
struct IInGameUIUnderWindowPresenter;
struct IInGameUIUpperWindowPresenter;

// What stagings take part in. A battle without a display has none of it but the mediator.
struct BattleDirectionParam {
    Ptr<IInGameUIUnderWindowPresenter> UnderWindowPresenter;
    Ptr<IInGameUIUpperWindowPresenter> UpperWindowPresenter;
    Ptr<IInGameUIBossStatusPresenter> BossStatusPresenter;
    Ptr<IBattlePresentationMediator> BattlePresentationMediator;
    Ptr<ui::IGlobalBattleResourceSource> GlobalBattleResourceSource;
    Ptr<ui::IBattleResourceSource> BattleResourceSource;
    Ptr<ui::IBgmPlayer> BgmPlayer;
    Ptr<ui::IUIBlur> UIBlur;
};

// Stages what interrupts a fight. Each task ends with its staging.
struct IBattleDirectionPresenter {
    using UserCharacterGroup = ICharacterControllerGroup<UserCharacterController>;

    virtual ~IBattleDirectionPresenter() = default;
    virtual Task<> PostInitialize(BattleDirectionParam param) = 0;
    virtual bool IsAlreadyAppeared(const Ptr<EnemyGroupController>& group) const = 0;
    virtual Task<> BossAppearance(Ptr<BaseCharacterController> enemy, Ptr<EnemyGroupController> group,
                                  std::string bossBgm) = 0;
    // The action may be called before the staging has ended.
    virtual Task<> BossDeadStart(Ptr<BaseCharacterController> enemy, Ptr<EnemyGroupController> group,
                                 std::function<void()> endAction, CancellationToken token) = 0;
    virtual Task<> GameClearStart(Ptr<FieldObjectController> gameClearItem, CancellationToken token) = 0;
    virtual Task<> ShowSpecialSkillCutIn(CharacterGroupFlag flag, std::function<Task<>()> execute) = 0;
    virtual void StartContinueSequence() = 0;  // the player has lost, and may go on
    virtual void EndContinueSequence() = 0;
    // After a duel: the last one falls, and a group gathers round a place. The one in front may be none.
    virtual Task<> PlayLastStandCharacterDeadStart(Ptr<UserCharacterController> character) = 0;
    virtual Task<> ArrangeGroup(Ptr<UserCharacterGroup> group,
                                Ptr<UserCharacterController> lastAttackCharacter, Vector3 basePosition,
                                CancellationToken token) = 0;
};

// Each side's manager hears of the boss and of the battle's end.
struct IBattleManagerNotification {
    virtual ~IBattleManagerNotification() = default;
    virtual void OnStartBossBattleDemo(const Ptr<BaseCharacterController>& enemy,
                                       const Ptr<EnemyGroupController>& group) = 0;
    virtual void OnEndBossBattleDemo(const Ptr<BaseCharacterController>& enemy) = 0;
    virtual void OnInGameEnd() = 0;
};

// What scenes are told of a battle.
struct IntroductionTutorial_BattleStartEnd {};
struct BattleNearEndAreaEvent {
    bool IsEnter = false;
};
struct IntroductionTutorial_BattleEndInfo {};
struct IntroductionTutorial_BossBattleStart {};
struct IntroductionTutorial_BossBattleEnd {};

}  // namespace game::battle
