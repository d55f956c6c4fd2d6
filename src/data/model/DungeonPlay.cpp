/*
 * Applies the RECORDS macro to ten record types of dungeon play and holds no logic.
 */
#include "data/model/DungeonPlay.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(UserClue, UserRaidDungeon, AutoShareableDungeon, ShareableDungeonInfo, UnfinishedPlayDungeon,
        UnfinishedSelectClue, SetDungeonInfo, SetMainDungeonInfo, DisplayObtainInfo, FriendBattleParam)

}  // namespace game::data
