#pragma once

#include "data/requests/GameRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "data/requests/UserRequests.h"
#include "net/api/Endpoints.h"
#include "server/game/Visit.h"

// Who the player is, and what he owns.
namespace server {

void Welcome(Visit& visit, const std::string& id);  // a newcomer with his first companions

game::data::GameMaintenanceInfoGetDefaultResponse GetMaintenance(
    Visit& visit, const game::data::GameMaintenanceInfoGetRequest& request);
game::data::GameProvisionGetDefaultResponse GetProvision(Visit& visit,
                                                         const game::data::GameProvisionGetRequest& request);
game::data::UserLoginPostDefaultResponse Login(Visit& visit, const game::data::UserLoginPostRequest& request);
game::data::EmptyResponse ConfirmTerms(Visit& visit, const game::data::UserConfirmTermsPostRequest& request);
game::data::UserInfoGetDefaultResponse GetInfo(Visit& visit, const game::data::UserInfoGetRequest& request);
game::data::UserDataGetDefaultResponse GetData(Visit& visit, const game::data::UserDataGetRequest& request);
game::data::UserDataAllGetDefaultResponse GetAll(Visit& visit,
                                                 const game::data::UserDataAllGetRequest& request);
game::data::UserSetNamePostDefaultResponse SetName(Visit& visit,
                                                   const game::data::UserSetNamePostRequest& request);
game::data::UserChangeAgeLimitTypePostDefaultResponse SetAge(
    Visit& visit, const game::data::UserChangeAgeLimitTypePostRequest& request);
game::data::EmptyResponse Delete(Visit& visit, const game::data::UserDeletePostRequest& request);

game::data::UserGetVignetteItemsGetDefaultResponse GetCopies(
    Visit& visit, const game::data::UserGetVignetteItemsGetRequest& request);
game::data::UserGetVignetteItemsGetDefaultResponse SetFavorites(
    Visit& visit, const game::data::UserFavoriteVignetteItemsPostRequest& request);
// Once a day for nothing, then each time for more diamonds.
game::data::UserRecoveryStaminaPostDefaultResponse RecoverStamina(
    Visit& visit, const game::data::UserRecoveryStaminaPostRequest& request);

game::data::TutorialGetProgressGetDefaultResponse GetTutorial(
    Visit& visit, const game::data::TutorialGetProgressGetRequest& request);
game::data::TutorialSetProgressPostDefaultResponse SetTutorial(
    Visit& visit, const game::data::TutorialSetProgressPostRequest& request);
game::data::EmptyResponse ConfirmFreeTutorial(Visit& visit,
                                              const game::data::TutorialSetProgressFreePostRequest& request);

}  // namespace server
