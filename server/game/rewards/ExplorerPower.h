#pragma once

#include "data/requests/MarketplaceRequests.h"
#include "server/game/rewards/FundPasses.h"

// The player grows with each survey and with the stars of everybody in his picture book, and a pass has
// something for each step.
namespace server {

void GrowExplorerPass(Visit& visit, game::data::UserFundPass& record);
game::data::ShopFundRankUpPassReceivePostDefaultResponse ReceiveExplorerPass(
    Visit& visit, const game::data::ShopFundRankUpPassReceivePostRequest& request);

// The player's pass as it is now; none when there isn't any.
std::optional<game::data::UserFundPass> ExplorerPassFor(Visit& visit);

// Every answer that may have brought somebody new tells how the pass has grown.
template <class Response>
void TellExplorerPower(Visit& visit, Response& response) {
    if constexpr (requires { response.UserPictureBookCharacters; }) {
        if constexpr (requires { response.UserFundPasses; }) response.UserFundPasses = FundPassesFor(visit);
        if constexpr (requires { response.UserFundPass; }) response.UserFundPass = ExplorerPassFor(visit);
    }
    if constexpr (requires { response.ExplorerPowerFundPass; })
        response.ExplorerPowerFundPass = ExplorerPassFor(visit);
    if constexpr (requires { response.UserParameter->ExplorerPower; })
        if (response.UserParameter) response.UserParameter->ExplorerPower = visit.player.Wallet.ExplorerPower;
}

}  // namespace server
