#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::world {
struct IWorldMapDungeonPresenter;
}

namespace game::screens {

struct IWorldMapWireFrame;

// What the plan of a survey is opened with.
struct WorldMapSurveyPlanParam {
    Ptr<world::IWorldMapDungeonPresenter> WorldMapDungeonPresenter;  // that the player has tapped
    Ptr<IWorldMapWireFrame> WorldMapWireFrame;
    std::function<void()> OnBack;         // the player leaves without a start
    std::function<void()> OnBattleStart;  // all checks are passed
};

}  // namespace game::screens
