#pragma once

#include "data/requests/ScenarioRequests.h"
#include "server/game/Visit.h"

// How lessons follow each other. What the player learns in one is remembered for good.
namespace server {

void Confirm(Visit& visit, game::data::EnumTutorialFree lesson);
bool IsConfirmed(const Visit& visit, game::data::EnumTutorialFree lesson);
// As the client hears of it: between two surveys the player learns one thing, and the rest waits.
game::data::TutorialStatus ToldLessons(const Visit& visit);

// Whoever the player has caught up with in one of the first quests joins him.
game::data::TutorialEndInGameTutorialQuestPostDefaultResponse EndFirstQuest(
    Visit& visit, const game::data::TutorialEndInGameTutorialQuestPostRequest& request);
// The main lessons have got there. Who passes over the first quests isn't left alone for it.
void GoOnTo(Visit& visit, const std::string& progress);

// The lesson about clouds is next. Until it has begun, every plan promises a free survey.
bool IsCloudLessonNext(const Visit& visit);

// The way goes on after a won survey, maybe with a lesson. The ornaments are for it.
std::vector<game::data::UserOrnament> GoOnAfter(Visit& visit, const game::data::UserDungeon& dungeon);

// An ornament for the lesson about teams, which comes once.
game::data::TutorialAddFormationOrnamentsGetDefaultResponse AddOrnamentToPlace(
    Visit& visit, const game::data::TutorialAddFormationOrnamentsGetRequest& request);

}  // namespace server
