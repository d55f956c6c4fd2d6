#pragma once

#include "screens/events/EventRewardListViewController.h"
#include "screens/events/RankingViewController.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::screens {

// Leads from each portal to what all of them share. A move ends when its screen has gone.
class EventPortalWireFrame final : public Object {
public:
    Task<> ToRanking(Parent parent, RankingViewController::Args args);
    Task<> ToEventRewardList(Parent parent, EventRewardListViewController::Args args);

private:
    Inject<IFactory<RankingViewController>> _rankingFactory;
    Inject<IFactory<EventRewardListViewController>> _rewardListFactory;
};

}  // namespace game::screens
