/*
 * Passes each message type of the formation and training header to RECORDS, from one source file.
 */
#include "data/requests/FormationRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Stands inside game::data so that the unqualified type names resolve; a new struct has to be
// added by hand.
RECORDS(FormationGetAllGetRequest, FormationSetPostRequest, FormationFavoritePostDefaultResponse,
        FormationSetPostDefaultResponse, TrainingBulkRankUpPostRequest, TrainingLevelUpPostRequest,
        TrainingRankUpPostRequest, TrainingSuperBulkRankUpPostRequest, TrainingUpdateSkillPostRequest,
        TrainingLevelUpPostDefaultResponse, TrainingRankUpPostDefaultResponse,
        TrainingSuperBulkRankUpPostDefaultResponse, TrainingUpdateSkillPostDefaultResponse)

}  // namespace game::data
