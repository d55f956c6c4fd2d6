/*
 * Copies what a friend record or a general detail record tells into the ship's Detail. Each
 * overload replaces Detail as a whole, so nothing from an earlier call lingers, and fields that
 * the source lacks go back to zero or empty.
 */
#include "data/records/OtherShip.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(OtherShipDetail, UserFriendDetail, OtherShip)

void OtherShip::UpdateDetailInfo(const UserFriendDetail& detail) {
    // The named initialisers must follow the order of declaration in OtherShipDetailInfo. A friend
    // record has no player code or request id, so both are cleared; the ship's UserId and Name
    // stay as they were.
    Detail = {.FriendshipPoint = detail.FriendshipPoint,
              .Formation = detail.Formation,
              .LastDungeonScreenshot = detail.LastDungeonScreenshot,
              .ReceiveExplorerPowerFundPassLevel = detail.LastReceiveExplorerPowerFundPassLevel,
              .ExplorerPower = detail.ExplorerPower,
              .FriendshipRank = detail.FriendshipRank,
              .BeforeFriendshipRank = detail.BeforeFriendshipRank,
              .UserPictureBookProgress = detail.UserPictureBookProgress,
              .PlayerCode = {},
              .FriendRequestId = {},
              .DifficultyLevel = detail.DifficultyLevel};
}

void OtherShip::UpdateDetailInfo(const OtherShipDetail& detail) {
    // This overload takes over the identity too, even where the ship held another id or name
    // before.
    UserId = detail.UserId;
    Name = detail.Name;
    // There is no friendship data in this source: a ship that had rank 5 from a friend record ends
    // up with rank 0.
    Detail = {.FriendshipPoint = 0,
              .Formation = detail.Formation,
              .LastDungeonScreenshot = detail.LastDungeonScreenshot,
              .ReceiveExplorerPowerFundPassLevel = detail.LastReceiveExplorerPowerFundPassLevel,
              .ExplorerPower = detail.ExplorerPower,
              .FriendshipRank = 0,
              .BeforeFriendshipRank = 0,
              .UserPictureBookProgress = detail.UserPictureBookProgress,
              .PlayerCode = detail.PlayerCode,
              .FriendRequestId = detail.FriendRequestId,
              .DifficultyLevel = detail.DifficultyLevel};
}

}  // namespace game::data
