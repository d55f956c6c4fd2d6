/*
 * Builds the ranking and reward list screens from the caller's arguments, through injected
 * factories, and passes each to PresentAndWait, whose task goes straight back to the caller.
 */
#include "screens/events/EventPortalWireFrame.h"

#include "platform/container/Factory.h"

namespace game::screens {

Task<> EventPortalWireFrame::ToRanking(Parent parent, RankingViewController::Args args) {
    return PresentAndWait(std::move(parent), _rankingFactory->Create(std::move(args)));
}
Task<> EventPortalWireFrame::ToEventRewardList(Parent parent, EventRewardListViewController::Args args) {
    return PresentAndWait(std::move(parent), _rewardListFactory->Create(std::move(args)));
}

}  // namespace game::screens
