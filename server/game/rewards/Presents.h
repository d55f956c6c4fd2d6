#pragma once

#include <algorithm>
#include <iterator>

#include "data/requests/NoticeRequests.h"
#include "server/game/Belongings.h"
#include "server/game/Visit.h"

// The present box, and what comes into it every day.
namespace server {

game::data::PresentListPostDefaultResponse GetPresents(Visit& visit,
                                                       const game::data::PresentListPostRequest& request);
bool HasPresents(const Player& player);
// What finds no room stays; it is refused when nothing else was asked for.
game::data::PresentReceivePostDefaultResponse ReceivePresents(
    Visit& visit, const game::data::PresentReceivePostRequest& request);

// What would wait in the box is the player's at once, and the answer tells of all together. Only what finds
// no room stays a present.
template <class Answer>
void HandOver(Visit& visit, Gifts gifts, Answer& answer) {
    game::data::PresentReceivePostDefaultResponse opened;
    try {
        if (!gifts.PresentIds.empty()) opened = ReceivePresents(visit, {.Ids = gifts.PresentIds});
    } catch (const RuleBroken&) {
    }
    answer.UserCharacters = std::move(opened.UserCharacters);
    answer.UserOrnaments = std::move(opened.UserOrnaments);
    answer.UserItems = std::move(opened.UserItems);
    answer.UserParameter = visit.player.Wallet;
    answer.DisplayObtainInfos = std::move(gifts.Shown);
    std::ranges::move(opened.DisplayObtainInfos, std::back_inserter(answer.DisplayObtainInfos));
    answer.AddPresentNum = gifts.Presents - static_cast<int>(opened.UserPresentIds.size());
}

bool HasLoginBonus(const Visit& visit);  // that the player hasn't had today
game::data::LoginBonusReceivePostDefaultResponse ReceiveLoginBonus(
    Visit& visit, const game::data::LoginBonusReceivePostRequest& request);

}  // namespace server
