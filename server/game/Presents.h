#pragma once

#include "data/requests/NoticeRequests.h"
#include "server/game/Visit.h"

// The present box, and what comes into it every day.
namespace server {

game::data::PresentListPostDefaultResponse GetPresents(Visit& visit,
                                                       const game::data::PresentListPostRequest& request);
// What finds no room stays; it is refused when nothing else was asked for.
game::data::PresentReceivePostDefaultResponse ReceivePresents(
    Visit& visit, const game::data::PresentReceivePostRequest& request);

bool HasLoginBonus(const Visit& visit);  // that the player hasn't had today
game::data::LoginBonusReceivePostDefaultResponse ReceiveLoginBonus(
    Visit& visit, const game::data::LoginBonusReceivePostRequest& request);

}  // namespace server
