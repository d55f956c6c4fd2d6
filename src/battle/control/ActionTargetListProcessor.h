#pragma once

#include "battle/parties/PartyInput.h"
#include "platform/object/Implements.h"

namespace game::battle {

// The targets around the flag to which a party was sent, also sorted by their kind.
class ActionTargetListProcessor final : public Object, public Implements<IActionTargetListProcessor> {
public:
    void SetActionTargetList(const TargetCollection& targets, const Vector3& searchPosition,
                             float searchLength) override;
    void DisposeActionTargetList() override;
    void ValidateActionTargetList(bool checkSearchRange) override;
    const TargetCollection& ActionTargetList() const override { return _targets; }
    bool IsActive() const override { return _isActive; }
    const TargetCollection& ValidObjects() const override { return _objects; }
    const TargetCollection& ValidEnemies() const override { return _enemies; }
    const TargetCollection& ValidDestroyableTargets() const override { return _destroyableTargets; }

private:
    bool _isActive = false;  // also with an empty list, until it is looked through
    TargetCollection _targets, _objects, _enemies, _destroyableTargets;
    Vector3 _searchPosition;
    float _searchLength = 0;
};

}  // namespace game::battle
