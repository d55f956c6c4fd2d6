/*
 * Opens the plans of raids, friend battles and duels and the list of raid results, each made by
 * its factory, and ends when that screen has been unloaded. Whatever blocks touches is held in a
 * scope of its own, which closes before the wait for the player begins.
 */
#include "screens/duel/BattlePlanRoutes.h"

#include "platform/container/Factory.h"
#include "screens/duel/WorldMapRaidResult.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "usecases/battles/BattleEndUseCases.h"

namespace game::screens {

Task<> BattlePlanRoutes::ToRaidSurveyPlan(Parent parent, WorldMapSurveyPlanParam param) {
    const auto plan = _raidPlanFactory->Create({std::move(param), parent});
    {
        // Blocks taps just while the plan opens. Held through WaitForUnload, it would keep the
        // player from using the plan he is to leave.
        const auto taps = _tapGuard->CanvasTapGuard();
        co_await _windows.Show(parent, plan);
    }
    co_await WaitForUnload(plan);
}

Task<> BattlePlanRoutes::ToFriendBattlePlan(Parent parent, FriendBattlePlanViewController::Args args) {
    return _windows.ShowAndWait(std::move(parent), _friendBattlePlanFactory->Create(std::move(args)));
}

Task<> BattlePlanRoutes::ToDuelBattlePlan(Parent parent, DuelBattlePlanViewController::Args args,
                                          bool isSwitchWindow) {
    return _windows.ShowAndWait(std::move(parent), _duelPlanFactory->Create(std::move(args)),
                                WindowPlace::Post, isSwitchWindow);
}

Task<> BattlePlanRoutes::ToRaidResult(Parent parent) {
    // Declared outside the scope, so the answer outlives the loading display, which is gone before
    // the result screen opens.
    std::optional<remote::WorldMapRaidResultDefaultModel> results;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        results = co_await _raidResultUseCase->RequestRaidResultList();
    }
    if (!results || results->UserDungeons.empty()) co_return;
    co_await _windows.ShowAndWait(parent, _raidResultFactory->Create({std::move(*results)}));
}

}  // namespace game::screens
