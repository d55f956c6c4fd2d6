#pragma once

#include "data/requests/FormationRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "server/game/Visit.h"

// Levels and ranks rise as the tables have it. What the tables don't allow is refused.
namespace server {

game::data::TrainingLevelUpPostDefaultResponse LevelUp(Visit& visit,
                                                       const game::data::TrainingLevelUpPostRequest& request);
game::data::TrainingRankUpPostDefaultResponse RankUp(Visit& visit,
                                                     const game::data::TrainingRankUpPostRequest& request);
game::data::TrainingRankUpPostDefaultResponse BulkRankUp(
    Visit& visit, const game::data::TrainingBulkRankUpPostRequest& request);
game::data::TrainingSuperBulkRankUpPostDefaultResponse SuperBulkRankUp(
    Visit& visit, const game::data::TrainingSuperBulkRankUpPostRequest& request);

// What the lessons about both need comes once.
game::data::TutorialAddLevelUpCharactersGetDefaultResponse AddCharactersToTrain(
    Visit& visit, const game::data::TutorialAddLevelUpCharactersGetRequest& request);
game::data::TutorialAddLevelUpCharactersGetDefaultResponse AddCharactersToRankUp(
    Visit& visit, const game::data::TutorialAddRankupCharactersGetRequest& request);

// The companion grows, as far as his rank lets him.
void RaiseLevel(const Visit& visit, game::data::UserCharacter& companion, int levels);

}  // namespace server
