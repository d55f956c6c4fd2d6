#include "screens/missions/MissionViewModels.h"

#include <algorithm>

namespace game::screens {

std::vector<UIMissionViewModel> UIMissionGroupViewModel::SelectMissionByTabType(int tabType) const {
    std::vector<UIMissionViewModel> missions;
    std::ranges::copy_if(Missions, std::back_inserter(missions), [tabType](const auto& mission) {
        return static_cast<int>(mission.MissionTabType) == tabType;
    });
    return missions;
}
bool UIMissionGroupViewModel::HasReceivableMission() const {
    return std::ranges::any_of(Missions, &UIMissionViewModel::IsReceivable);
}
bool UIMissionGroupViewModel::HasReceivableMissionByTabType(int tabType) const {
    return std::ranges::any_of(Missions, [tabType](const auto& mission) {
        return mission.IsReceivable && static_cast<int>(mission.MissionTabType) == tabType;
    });
}

}  // namespace game::screens
