#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::data {
class UserFundPasses;
class UserOrnaments;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::remote {
class TutorialRemoteLogic;
}

namespace game::usecases {

// The ornaments that the tutorial of the team menu gives to be placed.
class FreeTeamMenuTutorialOrnamentRequest final : public Object {
public:
    Task<> RequestGetTutorialOrnament(CancellationToken token);

private:
    Inject<remote::TutorialRemoteLogic> _tutorialRemoteLogic;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserFundPasses> _userFundPasses;
};

}  // namespace game::usecases
