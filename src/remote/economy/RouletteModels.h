/*
 * Holds the results of the roulette requests, which the mapper in RouletteRemoteLogic.cpp fills
 * from the server's responses. That mapper names the fields in declaration order, as C++ requires,
 * so reordering them here means reordering them there.
 */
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

// Has no picture-book base, so its mapper can return it directly, without WithPictureBook.
struct RouletteReadRewardPostDefaultModel {
    std::optional<data::UserRoulette> UserRoulette;
};

struct RouletteReceivedCumulativeRewardPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::optional<data::UserRoulette> UserRoulette;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};

}  // namespace game::remote
