/*
 * Holds the answers about read scenarios, login bonuses and the present box. The present list
 * comes in parts, and receiving presents also brings the shared picture book changes.
 */
#pragma once

#include "data/requests/NoticeRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Scenarios, login bonuses and the present box.
namespace game::remote {

struct ScenarioReadPostDefaultModel {
    std::vector<data::DisplayObtainInfo> ReceivedScenarioBonuses;
    std::optional<data::UserDungeon> UserDungeon;
};

struct LoginBonusReceivePostDefaultModel {
    std::vector<data::UserLoginBonus> ReceivedLoginBonuses;
    int AddPresentNum = 0;

    // Needs both a bonus and an added present: two bonuses with an AddPresentNum of 0 give false.
    bool ExistsLoginBonus() const { return !ReceivedLoginBonuses.empty() && AddPresentNum > 0; }
};

struct PresentListPostDefaultModel {
    std::vector<data::UserPresent> UserPresents;
    bool IsLast = false;
    // Can be passed to RequestPresentList as prevLastPresentId to ask for the part that follows,
    // as long as IsLast is false.
    std::string LastPresentId;
};

struct PresentReceivePostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> AddUserCharacters;
    std::vector<data::UserOrnament> AddUserOrnaments;
    std::vector<data::UserItem> AddUserItems;
    std::vector<std::string> ReceivedPresentIds;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
};

}  // namespace game::remote
