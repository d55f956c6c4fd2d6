#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IHomeViewWireFrame.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class EngagementDailyRewardViewOpener;
class HomeContentMissionDataCache;
class HomeViewController;
class InGameNoticeViewController;
class MissionViewController;
}  // namespace game::screens
namespace game::world {
class EngagementUseCase;
}

namespace game::scenes {

class HomeViewWireFrame final : public Object, public Implements<screens::IHomeViewWireFrame> {
public:
    Task<> ToDuelBattlePortal(Parent parent) override;
    Task<> ToEngagement() override;
    Task<> ToMission(Parent parent, screens::EnumMissionTabType tabType) override;
    Task<> ToSevenDayMission(Parent parent, CancellationToken token) override;
    Task<> ToQuickDigRoot(Parent parent) override;
    Task<> ToInGameNotice(Parent parent) override;

private:
    Inject<IFactory<screens::InGameNoticeViewController>> _inGameNoticeFactory;
    Inject<IFactory<screens::MissionViewController>> _missionFactory;
    Inject<screens::HomeContentMissionDataCache> _missions;
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<screens::EngagementDailyRewardViewOpener> _dailyRewardOpener;
    Inject<screens::HomeViewController> _home;
};

}  // namespace game::scenes
