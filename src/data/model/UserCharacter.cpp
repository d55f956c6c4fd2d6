#include "data/model/UserCharacter.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(Talent, UserCharacter, UserOrnament, UserFriendCharacter, UserFriendOrnament)

const UserCharacter UserCharacter::Empty;
const UserOrnament UserOrnament::Empty;

}  // namespace game::data
