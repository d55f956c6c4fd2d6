#pragma once

#include "data/requests/NoticeRequests.h"
#include "remote/frame/PictureBookResponse.h"

// The roulette of engagement events.
namespace game::remote {

struct RouletteDrawPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserRoulette> UserRoulette;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::vector<std::string> ReceivedRouletteRewardIds;
};
using IRouletteDrawPostDefaultModel = RouletteDrawPostDefaultModel;

struct RouletteReadRewardPostDefaultModel {
    std::optional<data::UserRoulette> UserRoulette;
};
using IRouletteReadRewardPostDefaultModel = RouletteReadRewardPostDefaultModel;

struct RouletteReceivedCumulativeRewardPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserRoulette> UserRoulette;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};
using IRouletteReceivedCumulativeRewardPostDefaultModel = RouletteReceivedCumulativeRewardPostDefaultModel;

}  // namespace game::remote
