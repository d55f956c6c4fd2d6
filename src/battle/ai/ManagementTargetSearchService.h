#pragma once

#include "battle/ai/TargetSearch.h"
#include "battle/parties/CharacterGroup.h"
#include "platform/container/Inject.h"

namespace game::battle {

// The search of a running battle: it asks the parties, the enemies and the floor's objects.
class ManagementTargetSearchService final : public TargetSearchService {
protected:
    std::vector<ServiceInfo> CreateSearchServices() override;

private:
    Inject<ITargetSearchServiceMediator> _playerSearchServiceMediator{CharacterGroupFlag::Player};
    Inject<ITargetSearchServiceMediator> _enemySearchServiceMediator{CharacterGroupFlag::Enemy};
    Inject<ITargetSearchServiceMediator> _friendSearchServiceMediator{CharacterGroupFlag::Friend, Optional};
};

}  // namespace game::battle
