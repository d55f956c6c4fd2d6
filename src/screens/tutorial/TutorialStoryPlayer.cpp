#include "screens/tutorial/TutorialStoryPlayer.h"

#include "data/user/PlayerGetters.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/UserShipPosition.h"

namespace game::screens {

Task<> TutorialStoryPlayer::PlayAsync(std::string scenarioId, StoryVariables variables,
                                      CancellationToken cancellationToken) {
    variables.try_emplace(TutorialStoryKeyword::UserName, Account->GetUserAccount().UserName);
    const auto ownShip = UserShipStopper->StopUserShip();
    const auto otherShips = OtherShipActionOperator->FixedOtherShipPositionAll();
    co_await WorldStoryPlayer->PlayAsync(scenarioId, variables, nullptr, false, cancellationToken);
}

}  // namespace game::screens
