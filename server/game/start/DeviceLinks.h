#pragma once

#include "data/requests/DeviceLinkRequests.h"
#include "data/requests/GameRequests.h"
#include "server/game/Visit.h"

// A player finds his game on another device by a password, or by an account that he has elsewhere. Request is
// the one for passwords or the one for such accounts.
namespace server {

game::data::DeviceLinkPasswordRegisterPostDefaultResponse RegisterPassword(
    Visit& visit, const game::data::DeviceLinkPasswordRegisterPostRequest& request);
template <class Request>
game::data::DeviceLinkPasswordLinkConfirmPostDefaultResponse FindLinkedGame(Visit& visit,
                                                                            const Request& request);
template <class Request>
game::data::DeviceLinkPasswordLinkPostDefaultResponse TakeLinkedGame(Visit& visit, const Request& request);

game::data::GamePlayGameGetDefaultResponse IsLinkedWithPlayGames(
    Visit& visit, const game::data::GamePlayGameGetRequest& request);

using LinkStatus = game::data::DeviceLinkSocialRegisterConfirmPostDefaultResponse;
LinkStatus IsLinked(Visit& visit, const game::data::DeviceLinkSocialRegisterConfirmPostRequest& request);
LinkStatus LinkAccount(Visit& visit, const game::data::DeviceLinkSocialRegisterPostRequest& request);
LinkStatus UnlinkAccount(Visit& visit, const game::data::DeviceLinkSocialRevokePostRequest& request);
LinkStatus UnlinkFromOther(Visit& visit, const game::data::DeviceLinkSocialRevokeOtherPostRequest& request);

}  // namespace server
