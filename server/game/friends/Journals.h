#pragma once

#include "data/requests/ActionLogRequests.h"
#include "data/requests/DungeonRequests.h"
#include "server/game/Visit.h"

// What the player and his friends have done lately. From their logs he finds the places of quests again.
namespace server {

// A line of the player's own log, with this moment; the caller says what it is about.
game::data::UserActionLog& NoteDeed(Player& player, game::net::EnumActionLogType deed);
// Who clears the last island of a water comes to the next one.
void NoteIsland(Visit& visit, const game::data::UserDungeon& cleared);
void NoteQuest(Visit& visit, const game::data::UserDungeon& cleared);
// The player has cleared this place before, and found it again in his log.
bool IsFoundAgain(const Player& player, const game::data::UserDungeon& quest);

game::data::ActionLogGetActionLogPostDefaultResponse GetActionLog(
    Visit& visit, const game::data::ActionLogGetActionLogPostRequest& request);
game::data::ActionLogRememberShareQuestPostDefaultResponse RememberOwnQuest(
    Visit& visit, const game::data::ActionLogRememberMyQuestPostRequest& request);

// What a friend has done on a day.
game::data::UserActionLog DeedOf(const Visit& visit, const std::string& userId,
                                 const platform::DateTime& day);

// ---- Places that friends show

// The one that a friend has cleared lately; every few days it is another.
const FriendsPlace& PlaceOf(Visit& visit, const std::string& userId);
// He shows it once, at sea or in his log; it can be found again as long as it isn't cleared.
game::data::UserDungeon ShowPlace(Visit& visit, const std::string& questId);
game::data::DungeonManualSharePostDefaultResponse TakeSharedQuest(
    Visit& visit, const game::data::DungeonManualSharePostRequest& request);
game::data::ActionLogRememberShareQuestPostDefaultResponse RememberSharedQuest(
    Visit& visit, const game::data::ActionLogRememberShareQuestPostRequest& request);

}  // namespace server
