#pragma once

#include "platform/container/Inject.h"
#include "screens/missions/MissionViewModels.h"

namespace game::data {
class MstCharacters;
class MstClientPaths;
class MstOrnaments;
class MstVignetteDeliveryParameters;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITutorialFreeTrigger;
}
namespace game::usecases {
class ItemIconNameGetter;
}

namespace game::screens {

// Describes missions of any kind for their lists. A member of whatever a container makes.
struct MissionDescriber {
    // For data::UserMission with its row, and for the missions of seven days. Tab, tag and remaining time
    // are the group's.
    template <class UserMission, class Mission>
    UIMissionViewModel Describe(const UserMission& userMission, const Mission& mission) const;
    RewardIcon DescribeReward(data::EnumItemType type, const std::string& itemId,
                              const std::string& vignetteDeliveryParameterId) const;
    bool CheckChallengeButtonEnable(const std::string& clientPathId) const;  // whether it leads anywhere
    std::string RemainTimeUntil(DateTimeOffset end) const;                   // "0 min left" when it is over

private:
    Inject<data::MstClientPaths> _mstClientPaths;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::screens
