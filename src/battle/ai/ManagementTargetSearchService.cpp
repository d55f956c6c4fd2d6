#include "battle/ai/ManagementTargetSearchService.h"

#include "battle/field/FieldObjectManager.h"

namespace game::battle {

std::vector<TargetSearchService::ServiceInfo> ManagementTargetSearchService::CreateSearchServices() {
    using Mediator = Ptr<ITargetSearchServiceMediator>;
    return {{TargetType::Player, [this] { return Mediator(_playerSearchServiceMediator); }},
            {TargetType::Enemy, [this] { return Mediator(_enemySearchServiceMediator); }},
            {TargetType::Friend, [this] { return Mediator(_friendSearchServiceMediator); }},
            {TargetType::FieldObject, []() -> Mediator {
                 const auto objects = FieldObjectManager::GetInstance();
                 return objects ? objects->QuerySearchService() : nullptr;
             }}};
}

}  // namespace game::battle
