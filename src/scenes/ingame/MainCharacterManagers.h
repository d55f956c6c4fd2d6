#pragma once

#include "battle/enemies/EnemyManager.h"
#include "battle/parties/PlayerManager.h"
#include "battle/parties/PvpCharacterManager.h"

namespace game::battle {
struct ICoinGatCalculator;
struct ITargetRelationCheckerFactory;
}  // namespace game::battle
namespace game::ui {
struct IGlobalBattleResourceSource;
struct ISystemSePlayer;
}  // namespace game::ui

// The managers of a battle's characters as its scene has them: they equip each character with what shows it
// and makes it heard, and pass the game's speed on to all.
namespace game::scenes {

class MainPlayerManager final : public Implements<battle::PlayerManager, battle::IPlayerInitializer> {
public:
    MainPlayerManager();
    Ptr<battle::UserCharacterController> CreateController(const Ptr<SceneObject>& member) override;
    Task<> PlayerInitialize(battle::PlayerInitializerNotificationParam param) override;
    Task<> PlayerPostInitialize(Ptr<battle::UserCharacterController> player) override;
    void OnUpdateGameSpeed() override;
    // Coins and drops are collected, and who touches the game's goal has won.
    void OnHitFieldItem(const Ptr<battle::FieldObjectController>& item,
                        const Ptr<battle::UserCharacterController>& player) override;

protected:
    Ptr<battle::IPlayerInitializer> QueryPlayerInitializer() override { return this; }

private:
    Inject<battle::BattleManager> _battleManager;
    Inject<battle::ITargetRelationCheckerFactory> _targetRelationCheckerFactory;
    Inject<battle::ICoinGatCalculator> _coinGetCalculator;
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    const Ref<world::IBuffVFXCollectionFactory> _buffVisuals;
};

class MainPvpCharacterManager final
    : public Implements<battle::PvpCharacterManager, battle::IPlayerInitializer> {
public:
    MainPvpCharacterManager();
    Ptr<battle::UserCharacterController> CreateController(const Ptr<SceneObject>& member) override;
    Task<> PlayerInitialize(battle::PlayerInitializerNotificationParam param) override;
    Task<> PlayerPostInitialize(Ptr<battle::UserCharacterController> player) override;
    void OnUpdateGameSpeed() override;

protected:
    Ptr<battle::IPlayerInitializer> QueryPlayerInitializer() override { return this; }

private:
    Inject<battle::ITargetRelationCheckerFactory> _targetRelationCheckerFactory;
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    const Ref<world::IBuffVFXCollectionFactory> _buffVisuals;
};

class MainEnemyManager final : public Implements<battle::EnemyManager, battle::IEnemyInitializer> {
public:
    MainEnemyManager();
    Task<> EnemyGroupInitialize(battle::EnemyGroupInitializerNotificationParam param) override;
    Task<> EnemyInitialize(battle::EnemyInitializerNotificationParam param) override;
    void OnGamePause() override;
    void OnGameResume() override { _pauses.clear(); }
    void OnUpdateGameSpeed() override;

protected:
    Ptr<battle::IEnemyInitializer> QueryEnemyInitializer() override { return this; }

private:
    void AddGauge(battle::EnemyController& enemy) const;

    Inject<battle::ITargetRelationCheckerFactory> _targetRelationCheckerFactory;
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    const Ref<world::IBuffVFXCollectionFactory> _buffVisuals;
    std::vector<AutoReleaseHandle> _pauses;  // of all enemies
    Inject<ui::ISystemSePlayer> _sePlayer;
};

}  // namespace game::scenes
