/*
 * Passes the story and tutorial structs to RECORDS.
 */
#include "data/requests/ScenarioRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// The story pair comes first, then the tutorial requests, then the tutorial replies. Each struct
// of the header is named once, so a new one has to be added to this list.
RECORDS(ScenarioReadPostRequest, ScenarioReadPostDefaultResponse, TutorialAddFormationCharactersGetRequest,
        TutorialAddFormationOrnamentsGetRequest, TutorialAddLevelUpCharactersGetRequest,
        TutorialAddRankupCharactersGetRequest, TutorialEndInGameTutorialQuestPostRequest,
        TutorialGetProgressGetRequest, TutorialSetProgressFreePostRequest, TutorialSetProgressPostRequest,
        TutorialAddFormationOrnamentsGetDefaultResponse, TutorialAddLevelUpCharactersGetDefaultResponse,
        TutorialEndInGameTutorialQuestPostDefaultResponse, TutorialGetProgressGetDefaultResponse,
        TutorialSetProgressPostDefaultResponse)

}  // namespace game::data
