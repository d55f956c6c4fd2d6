#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "screens/tutorial/MissionGuideSurroundings.h"

namespace game::data {
class MstConst;
class UserDungeons;
class UserMissionGroups;
}  // namespace game::data
namespace game::remote {
class MissionRemoteLogic;
}

namespace game::screens {

class HomeContentMissionDataCache;
class HomeViewController;
class MissionTapShower;

// Keeps the home screen's mission up to date. Missions begin with the first dungeon.
class CommonMissionPresenter final : public Object {
public:
    // Asks for the list ahead of time.
    void UpdateMissionList(CancellationToken token);
    Task<> UpdateHomeContentsMission(CancellationToken token);  // never fails
    void SetupMissionUpdateNotification();                      // follows what happens on the map
    Task<> HandleMissionDisplay(CancellationToken token);       // after another screen may have changed it
    void ShowNext(CancellationToken token);  // the mission that comes after this one, if any
    bool HasReceivableLimitedMission() const;

private:
    bool IsFirstDungeonCleared() const;

    Inject<HomeViewController> _viewController;
    Inject<HomeContentMissionDataCache> _cache;
    Inject<MissionTapShower> _missionTapShower;
    Inject<remote::MissionRemoteLogic> _missionRemoteLogic;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
