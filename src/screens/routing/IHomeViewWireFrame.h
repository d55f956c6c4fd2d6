#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

enum class EnumMissionTabType;

// What opens over the home screen and the portals of events. Each move ends when its window has gone.
struct IHomeViewWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IHomeViewWireFrame() = default;
    virtual Task<> ToDuelBattlePortal(Parent parent) = 0;  // of this season
    virtual Task<> ToRaidPortal(Parent parent, std::string eventSummaryId) = 0;
    virtual Task<> ToHarvestFestivalPortal(Parent parent, std::string eventSummaryId, bool hasLeague) = 0;
    virtual Task<> ToEngagement() = 0;  // the first that runs; fails without any
    // The parent may want to leave as well when a mission leads the player to a place on the map.
    virtual Task<> ToMission(Parent parent, EnumMissionTabType tabType,
                             std::function<void()> onTransitWorldMap = {}) = 0;
    virtual Task<> ToSevenDayMission(Parent parent, CancellationToken token) = 0;
    virtual Task<> ToQuickDigRoot(Parent parent) = 0;
    virtual Task<> ToInGameNotice(Parent parent) = 0;
};

}  // namespace game::screens
