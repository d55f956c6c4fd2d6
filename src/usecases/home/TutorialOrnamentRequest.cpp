/*
 * Fetches the tutorial's ornaments and merges the answer into the player's ornaments, picture
 * books and fund passes.
 */
#include "usecases/home/TutorialOrnamentRequest.h"

#include "data/user/OwnedCopies.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserPictureBooks.h"
#include "remote/home/TutorialRemoteLogic.h"

namespace game::usecases {

Task<> FreeTeamMenuTutorialOrnamentRequest::RequestGetTutorialOrnament(CancellationToken token) {
    // Everything below waits for this answer, so a request that throws changes none of the stored
    // data.
    const auto response = co_await _tutorialRemoteLogic->TutorialAddFormationOrnamentsGet(std::move(token));
    _userOrnaments->AddAll(response.UserOrnaments);
    _userPictureBookCharacters->AddAndUpdate(response.UserPictureBookCharacters);
    _userPictureBookOrnaments->AddAndUpdate(response.UserPictureBookOrnaments);
    _userPictureBooks->AddAndUpdate(response.UserPictureBooks);
    // The pass is optional in the answer; without it the stored passes stay untouched.
    if (response.ExplorerPowerFundPass) _userFundPasses->Update(*response.ExplorerPowerFundPass);
}

}  // namespace game::usecases
