#pragma once

#include "screens/duel/DuelBattlePlan.h"
#include "screens/duel/FriendBattlePlan.h"
#include "screens/duel/RaidSurveyPlan.h"

namespace game::usecases {
class WorldMapRaidResultUseCase;
}

namespace game::screens {

class WorldMapRaidResultViewController;

// The ways from the map to battles against others, and to what raids have brought meanwhile. Each ends when
// its screen has gone.
class BattlePlanRoutes final : public Object {
public:
    Task<> ToRaidSurveyPlan(Parent parent, WorldMapSurveyPlanParam param);
    Task<> ToFriendBattlePlan(Parent parent, FriendBattlePlanViewController::Args args);
    Task<> ToDuelBattlePlan(Parent parent, DuelBattlePlanViewController::Args args, bool isSwitchWindow);
    Task<> ToRaidResult(Parent parent);  // at once without results

private:
    Inject<IFactory<WorldMapRaidSurveyPlanViewController>> _raidPlanFactory;
    Inject<IFactory<FriendBattlePlanViewController>> _friendBattlePlanFactory;
    Inject<IFactory<DuelBattlePlanViewController>> _duelPlanFactory;
    Inject<IFactory<WorldMapRaidResultViewController>> _raidResultFactory;
    Inject<usecases::WorldMapRaidResultUseCase> _raidResultUseCase;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ITapGuard> _tapGuard;
    Windows _windows;
};

}  // namespace game::screens
