#include "scenes/routing/HomeViewWireFrame.h"

#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/engagement/EngagementDailyReward.h"
#include "screens/home/HomeViewController.h"
#include "screens/missions/MissionViewController.h"
#include "screens/routing/Windows.h"
#include "screens/windows/InGameNoticeWindow.h"
#include "world/map/EngagementUseCase.h"

namespace game::scenes {

using screens::NotThereYet;

Task<> HomeViewWireFrame::ToDuelBattlePortal(Parent parent) { return NotThereYet("The portal of duels"); }
Task<> HomeViewWireFrame::ToEngagement() {
    if (_engagementUseCase->GetActiveEngagementTypes().empty())
        throw net::ChangeDateErrorException("エンゲージメントが開催されていません。");
    // The roulette will lead there. It isn't there yet.
    return _dailyRewardOpener->Open(_home);
}
Task<> HomeViewWireFrame::ToMission(Parent parent, screens::EnumMissionTabType tabType) {
    auto list = _missions->DequeueMissionListHandler();
    if (!list) list = remote::MissionListHandler::CreateAndStartGet(parent->View()->GetCancellationToken());
    return screens::PresentAndWait(std::move(parent), _missionFactory->Create({tabType, std::move(list)}));
}
Task<> HomeViewWireFrame::ToSevenDayMission(Parent parent, CancellationToken token) {
    return NotThereYet("The missions of seven days");
}
Task<> HomeViewWireFrame::ToQuickDigRoot(Parent parent) { return NotThereYet("The quick dig"); }
Task<> HomeViewWireFrame::ToInGameNotice(Parent parent) {
    return screens::PresentAndWait(std::move(parent), _inGameNoticeFactory->Create());
}

}  // namespace game::scenes
