/*
 * Defines the data exchanged for in-game notices, presents, login bonuses and roulettes. Presents
 * are listed in pages and received by id, and a roulette has separate calls for drawing, for
 * reading a reward and for its cumulative reward. The replies that hand out rewards share one set
 * of members: the user's parameters, characters, ornaments, items and picture book records. That
 * set is written out in each struct and not inherited, so a change to it has to be made in each
 * one. FIELDS must name the same members as the struct declares.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// Notices, presents, login bonuses and roulettes.
namespace game::data {

struct IgnListGetRequest {
    FIELDS(IgnListGetRequest)
};

struct IgnReadPostRequest {
    // A list, so several notices can be marked in one call.
    std::vector<std::string> InGameNoticeIds;
    FIELDS(IgnReadPostRequest, InGameNoticeIds)
};

struct IgnListGetDefaultResponse {
    std::vector<InGameNotice> InGameNotices;
    FIELDS(IgnListGetDefaultResponse, InGameNotices)
};

// Has no data to send, so the type itself is the whole message.
struct IaaReadStartPostRequest {
    FIELDS(IaaReadStartPostRequest)
};

struct LoginBonusReceivePostRequest {
    FIELDS(LoginBonusReceivePostRequest)
};

struct LoginBonusReceivePostDefaultResponse {
    // More than one bonus can arrive in a single reply, so handle the whole list and not just its
    // first entry.
    std::vector<UserLoginBonus> ReceivedUserLoginBonuses;
    int AddPresentNum = 0;
    FIELDS(LoginBonusReceivePostDefaultResponse, ReceivedUserLoginBonuses, AddPresentNum)
};

struct PresentListPostRequest {
    // An unset Id and an empty one are different values here. Set "" explicitly to ask for the
    // first page.
    std::optional<std::string> Id;  // "" for the first page
    FIELDS(PresentListPostRequest, Id)
};

struct PresentReceivePostRequest {
    std::vector<std::string> Ids;
    FIELDS(PresentReceivePostRequest, Ids)
};

struct PresentListPostDefaultResponse {
    std::vector<UserPresent> UserPresents;
    // False by default, so a fresh reply does not claim to be the last page. An empty UserPresents
    // list does not set it either, so a paging loop has to look at this flag.
    bool IsLast = false;
    // Has the same text type as the id in PresentListPostRequest, but it is not optional, so an
    // empty string stands for no id.
    std::string LastPresentId;
    FIELDS(PresentListPostDefaultResponse, UserPresents, IsLast, LastPresentId)
};

struct PresentReceivePostDefaultResponse {
    // These are ids only, without the present records, so a caller has to match them against the
    // presents it already holds.
    std::vector<std::string> UserPresentIds;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(PresentReceivePostDefaultResponse, UserPresentIds, UserParameter, UserCharacters, UserOrnaments,
           UserItems, DisplayObtainInfos, UserPictureBooks, UserPictureBookCharacters,
           UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct RouletteDrawPostRequest {
    std::string RouletteId;
    // A fresh request asks for zero tickets, and no range is checked here, so the caller has to
    // set a sensible count.
    int TicketCount = 0;
    FIELDS(RouletteDrawPostRequest, RouletteId, TicketCount)
};

struct RouletteReadRewardPostRequest {
    std::string RouletteId;
    FIELDS(RouletteReadRewardPostRequest, RouletteId)
};

// Has the same single member as RouletteReadRewardPostRequest, but as its own type it cannot be
// sent by mistake in place of the other.
struct RouletteReceivedCumulativeRewardPostRequest {
    std::string RouletteId;
    FIELDS(RouletteReceivedCumulativeRewardPostRequest, RouletteId)
};

struct RouletteDrawPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    // The prefix keeps the type apart from the member of the same name. Being optional, the record
    // must be tested before use.
    std::optional<data::UserRoulette> UserRoulette;
    // Only the draw reply has this list. The cumulative reward reply has the same other members
    // but no reward ids.
    std::vector<std::string> ReceivedRouletteRewardIds;
    FIELDS(RouletteDrawPostDefaultResponse, UserParameter, UserCharacters, UserOrnaments, UserItems,
           DisplayObtainInfos, UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments,
           ExplorerPowerFundPass, UserRoulette, ReceivedRouletteRewardIds)
};

struct RouletteReadRewardPostDefaultResponse {
    // Brings the roulette record alone, with no rewards or user parameters beside it.
    std::optional<data::UserRoulette> UserRoulette;
    FIELDS(RouletteReadRewardPostDefaultResponse, UserRoulette)
};

struct RouletteReceivedCumulativeRewardPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    std::optional<data::UserRoulette> UserRoulette;
    FIELDS(RouletteReceivedCumulativeRewardPostDefaultResponse, UserParameter, UserCharacters, UserOrnaments,
           UserItems, DisplayObtainInfos, UserPictureBooks, UserPictureBookCharacters,
           UserPictureBookOrnaments, ExplorerPowerFundPass, UserRoulette)
};

}  // namespace game::data
