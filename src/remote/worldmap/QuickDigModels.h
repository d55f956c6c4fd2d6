/*
 * Results of a manual share, a quick dig and the raid results call, as filled by the mappers of
 * QuickDigRemoteLogic. The latter two derive from IPictureBookResponseModel, whose part is added
 * by WithPictureBook.
 */
#pragma once

#include "data/requests/DungeonRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Quick digs, quests shared by hand, and the results of raids.
namespace game::remote {

struct DungeonManualSharePostDefaultModel {
    std::optional<data::EnumQuestShareResultStatus> EnumQuestShareResultStatus;
    std::optional<data::UserDungeon> UserDungeon;
    std::string ShareableId;
    std::vector<data::UserDungeon> RemoveUserDungeons;
};

struct QuickDigExecutePostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserQuickDig> UserQuickDig;
    std::vector<data::UserCharacter> AddUserCharacters;
    std::vector<data::UserOrnament> AddUserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    int DisplayObtainCoin = 0;
};

struct WorldMapRaidResultDefaultModel : IPictureBookResponseModel {
    std::vector<data::UserDungeon> UserDungeons;
    std::vector<data::UserRaidDungeon> UserRaidDungeons;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    // A score missing from the response is stored as 0, so 0 alone does not show that there was a
    // score.
    int BeforeEventRaidScore = 0;
    int AfterEventRaidScore = 0;
    int NextGoalScore = 0;
    // Check this before using the score helpers: without both scores their difference compares a
    // stored 0 with something real or with another 0.
    bool HasRanking = false;  // both scores are the server's

    // The change in score: 1200 before and 1500 after gives 300, which is progress up. Exactly one
    // of the three tests below holds for a given pair.
    int ReceiveScore() const { return AfterEventRaidScore - BeforeEventRaidScore; }
    bool IsProgressUp() const { return ReceiveScore() > 0; }
    bool IsProgressNone() const { return ReceiveScore() == 0; }
    bool IsProgressDown() const { return ReceiveScore() < 0; }
};

}  // namespace game::remote
