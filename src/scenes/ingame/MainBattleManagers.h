#pragma once

#include "battle/field/FieldObjectManager.h"
#include "battle/field/PhysicsManager.h"
#include "battle/flow/InGameManager.h"
#include "battle/units/BattleManager.h"
#include "platform/physics/Physics.h"
#include "ui/common/UILayers.h"

// The battle's managers as its scene has them: they bring what shows the battle, and follow the game's speed.
namespace game::scenes {

class MainInGameManager final : public battle::InGameManager {
public:
    void SetupInterface() override;

private:
    Ref<world::ICameraAnimationPresenter> _cameraAnimation;
};

class MainBattleManager final : public battle::BattleManager {
public:
    void SetTapGuard(Ptr<ui::ITapGuard> tapGuard) { _tapGuard = std::move(tapGuard); }
    void SetupInterface(Ptr<battle::IInGameMediator> inGameMediator,
                        Ptr<battle::ISkillMediator> skillMediator,
                        Ptr<battle::InGameLogger> inGameLogger) override;

private:
    Inject<battle::IBattleManagerNotification> _notification{"Player"};
    Ptr<ui::ITapGuard> _tapGuard;
};

class MainFieldObjectManager final
    : public Implements<battle::FieldObjectManager, battle::IFieldObjectInitializer> {
public:
    Task<> FieldObjectInitialize(battle::FieldObjectInitializerNotificationParam param) override;
    void OnGamePause() override;
    void OnGameResume() override { _pauses.clear(); }
    void OnUpdateGameSpeed() override;

protected:
    Ptr<battle::IFieldObjectInitializer> QueryFieldObjectInitializer() override { return this; }

private:
    Inject<battle::ITargetRelationCheckerFactory> _targetRelationCheckerFactory;
    Inject<ui::ISystemSePlayer> _sePlayer;
    std::vector<AutoReleaseHandle> _pauses;  // of all objects
};

class MainMapManager final : public Implements<battle::MapManager, battle::IMapInitializer> {
public:
    Task<> MapInitialize(Ptr<battle::MapController> mapController, CancellationToken) override;
    Task<> MapPostInitialize(Ptr<battle::MapController> mapController, CancellationToken) override;
    void OnGamePause() override { SetGameSpeed(0); }
    void OnGameResume() override { OnUpdateGameSpeed(); }
    void OnUpdateGameSpeed() override;

protected:
    Ptr<battle::IMapInitializer> QueryMapInitializer() override { return this; }
};

// Physics takes whole steps of the game's clock, and stands still with it.
class MainPhysicsManager final : public battle::PhysicsManager {
public:
    MainPhysicsManager();
    void UpdateScene() override;

protected:
    void OnDestroyed() override;

private:
    const bool _wasAutoSimulating = Physics::IsAutoSimulating();
    float _time = 0;  // that no step has taken yet
};

// Of the managers that exist once, a battle has these. They are made when somebody asks for them, and go when
// the event "ExitInGame" is raised.
void SetUpBattleSingletons(const Ptr<Container>& container);

}  // namespace game::scenes
