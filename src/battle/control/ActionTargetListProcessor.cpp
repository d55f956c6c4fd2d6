#include "battle/control/ActionTargetListProcessor.h"

#include <algorithm>

#include "battle/units/BattleUtility.h"

namespace game::battle {

void ActionTargetListProcessor::SetActionTargetList(const TargetCollection& targets,
                                                    const Vector3& searchPosition, float searchLength) {
    DisposeActionTargetList();
    _isActive = true;
    _targets = targets;
    _searchPosition = searchPosition;
    _searchLength = searchLength;
    std::ranges::copy_if(_targets, std::back_inserter(_objects), BattleUtility::IsValidFieldObject);
    std::ranges::copy_if(_targets, std::back_inserter(_enemies), BattleUtility::IsValidCharacter);
    std::ranges::copy_if(_targets, std::back_inserter(_destroyableTargets),
                         BattleUtility::IsValidDestroyableTarget);
}

void ActionTargetListProcessor::DisposeActionTargetList() {
    _isActive = false;
    for (auto* list : {&_targets, &_objects, &_enemies, &_destroyableTargets}) list->clear();
}

void ActionTargetListProcessor::ValidateActionTargetList(bool checkSearchRange) {
    const auto keep = [&](TargetCollection& list, bool (*isValid)(const Ptr<ITarget>&)) {
        std::erase_if(list, [&](const Ptr<ITarget>& target) {
            return !isValid(target) ||
                   (checkSearchRange && !world::RangeHelper::CheckCollision(
                                            _searchPosition, target->TargetRange(), _searchLength));
        });
    };
    keep(_objects, BattleUtility::IsValidFieldObject);
    keep(_enemies, BattleUtility::IsValidCharacter);
    keep(_destroyableTargets, BattleUtility::IsValidDestroyableTarget);
    if (_objects.empty() && _enemies.empty() && _destroyableTargets.empty()) DisposeActionTargetList();
}

}  // namespace game::battle
