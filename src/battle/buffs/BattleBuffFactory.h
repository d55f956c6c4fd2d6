#pragma once

#include "battle/buffs/BattleBuffs.h"
#include "battle/units/CharacterStatus.h"
#include "world/buffs/BuffFactory.h"
#include "world/buffs/BuffMonitor.h"

namespace game::battle {

// Teaches the buff factory of one battle character the kinds that act on him.
class BuffExtensionFactory_BattleCharacter final : public world::IBuffExtensionFactoryDelegateSet {
public:
    BuffExtensionFactory_BattleCharacter(Ptr<ITarget> owner, AttackMediatorGetterType attackMediatorGetter);

    std::vector<world::BuffExtensionFactoryDelegate<world::BuffId>> Delegates_Id() const override {
        return {};
    }
    std::vector<world::BuffExtensionFactoryDelegate<world::BuffCreateId>> Delegates_CreateId()
        const override {
        return _delegate_createId;
    }

private:
    std::vector<world::BuffExtensionFactoryDelegate<world::BuffCreateId>> _delegate_createId;
};

// The status outlives them.
class BuffMonitor_Enemy final : public world::BuffMonitor_Character {
public:
    explicit BuffMonitor_Enemy(const IEnemyCharacterStatus& status)
        : BuffMonitor_Character(status), EnemyCharacterStatus(status) {}
    const IEnemyCharacterStatus& EnemyCharacterStatus;
};
class BuffMonitor_Player final : public world::BuffMonitor_Character {
public:
    explicit BuffMonitor_Player(const IPlayerCharacterStatus& status)
        : BuffMonitor_Character(status), PlayerCharacterStatus(status) {}
    const IPlayerCharacterStatus& PlayerCharacterStatus;
};

}  // namespace game::battle
