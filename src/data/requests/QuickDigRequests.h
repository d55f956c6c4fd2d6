/*
 * Defines the request that runs a quick dig and the reply with what it yielded. One request type
 * serves both the plain and the advertisement run, and IsAdExecute tells them apart.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// Quick digs.
namespace game::data {

struct QuickDigExecutePostRequest {
    // Nothing here ties this flag to the verification strings. A caller that sets it has to fill
    // them in itself.
    bool IsAdExecute = false;
    std::string VerificationId;
    std::string VerificationDigest;
    // Unset, false and true are three different states, and only has_value() separates the first
    // two.
    std::optional<bool> AdSkipped;
    FIELDS(QuickDigExecutePostRequest, IsAdExecute, VerificationId, VerificationDigest, AdSkipped)
};

struct QuickDigExecutePostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserQuickDig> UserQuickDig;
    // Named with Add, unlike UserItems below, so do not treat the two kinds of list alike without
    // checking what each holds.
    std::vector<UserCharacter> AddUserCharacters;
    std::vector<UserOrnament> AddUserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    int DisplayObtainCoin = 0;
    // A list of passes, separate from the single ExplorerPowerFundPass above, so both have to be
    // handled.
    std::vector<UserFundPass> SeasonFundPasses;
    FIELDS(QuickDigExecutePostDefaultResponse, UserParameter, UserQuickDig, AddUserCharacters,
           AddUserOrnaments, UserItems, DisplayObtainInfos, UserPictureBooks, UserPictureBookCharacters,
           UserPictureBookOrnaments, ExplorerPowerFundPass, DisplayObtainCoin, SeasonFundPasses)
};

}  // namespace game::data
