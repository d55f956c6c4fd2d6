#pragma once

#include "battle/enemies/EnemyCreation.h"
#include "battle/parties/CharacterGroup.h"
#include "platform/container/Inject.h"
#include "world/events/EventManager.h"

namespace game::battle {

class EnemyController;
class EnemyGroupController;

// An event of a battle. Its owner may be somebody whom others can aim at.
class InGameEventHandle final : public world::EventHandle {
public:
    using EventHandle::EventHandle;
    Ptr<ITarget> OwnerTarget() const { return Cast<ITarget>(Owner()); }  // none for other owners
};

struct IInGameFunctionImplimentationBridge : Implements<world::IFunctionImplimentationBridge> {};

// The characters that event scripts can reach by their labels, and how new ones come.
struct LabeledCharacters {
    Ptr<ILabeledCharacterCollection<UserCharacterController>> Players;
    Ptr<ILabeledCharacterCollection<EnemyController>> Enemies;
    Ptr<ILabeledCharacterGroupCollection<EnemyGroupController>> EnemyGroups;
    Ptr<IEnemyCreateFunction> EnemyCreateFunction;
};

// Runs the events of a battle, whose scripts also reach its characters. The battle's container makes it.
class InGameEventManager final : public Implements<world::EventManager, IInGameFunctionImplimentationBridge> {
public:
    static SingletonPolicy Declare() { return EventManager::Declare().ResetOn("ExitInGame"); }
    Task<> Initialize() override;

protected:
    Ref<world::FunctionImplimentation> CreateFunctionImplementation() override;
    void SetFunctionsFromImplimentation(Ref<world::FunctionImplimentation> implementation) override;
    Ref<world::EventHandle> CreateEventHandle(world::EventId eventId, world::EventType type,
                                              const world::EventEntryParam& entryParam,
                                              Ptr<world::IEventOwner> owner,
                                              Ptr<world::IEventAction> eventAction) override;

private:
    Inject<ILabeledCharacterCollection<UserCharacterController>> _labeledPlayerCollection{Optional};
    Inject<ILabeledCharacterCollection<EnemyController>> _labeledEnemyCollection{Optional};
    Inject<ILabeledCharacterGroupCollection<EnemyGroupController>> _labeledEnemyGroupCollection{Optional};
    Inject<IEnemyCreateFunction> _enemyCreateFunction{Optional};
};

}  // namespace game::battle
