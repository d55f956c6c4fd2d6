/*
 * Plain values that the tutorial mappers fill with designated initialisers, which C++20 wants in
 * declaration order, so moving a field here means moving it in its mapper too.
 */
#pragma once

#include "data/requests/ScenarioRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Progress of the tutorials, and what they give.
namespace game::remote {

struct TutorialGetProgressGetDefaultModel {
    std::string TutorialProgress;
    std::vector<data::EnumTutorialFree> ConfirmedFreeTutorials;
    std::string TutorialGachaMasterCharacterId;
};

// Without invite data in the answer, these are the strings of a default InviteData.
struct TutorialSetProgressPostDefaultModel {
    std::string InviteeUserId;
    std::string InviterUserId;
    std::string InviteCode;
};

struct TutorialAddLevelUpCharactersGetDefaultModel : IPictureBookResponseModel {
    std::vector<data::UserCharacter> UserCharacters;
};

}  // namespace game::remote
