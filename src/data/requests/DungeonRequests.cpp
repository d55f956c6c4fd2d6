/*
 * Names each dungeon request and answer of the header once to RECORDS. A new struct needs three
 * things kept in step: its members, its FIELDS line in the header and its name in this list.
 */
#include "data/requests/DungeonRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// The 25 requests come first, then the 16 answers. The two groups don't pair up by name: the
// continue and set-info answers have names without Main, Quest or Pop, so look an answer up by
// what it holds rather than by the request's name.
RECORDS(DungeonAutoSharePostRequest, DungeonClueReDrawAdPostRequest, DungeonDisapperEndPostRequest,
        DungeonFreeStartPostRequest, DungeonMainContinuePostRequest, DungeonMainEndPostRequest,
        DungeonMainRetirePostRequest, DungeonManualSharePostRequest, DungeonOpenPopupQuestPostRequest,
        DungeonQuestContinuePostRequest, DungeonQuestEndPostRequest, DungeonQuestRetirePostRequest,
        DungeonRaidEndPostRequest, DungeonRaidInfoPostRequest, DungeonRaidResultsPostRequest,
        DungeonRemovePostRequest, DungeonResumePostRequest, DungeonSelectCluePostRequest,
        DungeonSetDungeonPositionPostRequest, DungeonSetMainDungeonInfoPostRequest,
        DungeonSetMainDungeonInfosPostRequest, DungeonSetPopQuestInfoPostRequest,
        DungeonSetQuestDungeonInfoPostRequest, DungeonSetQuestDungeonInfosPostRequest,
        DungeonStartPostRequest, DungeonAutoSharePostDefaultResponse, DungeonClueReDrawAdPostDefaultResponse,
        DungeonContinuePostDefaultResponse, DungeonFreeStartPostDefaultResponse,
        DungeonMainEndPostDefaultResponse, DungeonManualSharePostDefaultResponse,
        DungeonRaidEndPostDefaultResponse, DungeonRaidInfoPostDefaultResponse,
        DungeonRaidResultsPostDefaultResponse, DungeonRemovePostDefaultResponse,
        DungeonResumePostDefaultResponse, DungeonSelectCluePostDefaultResponse,
        DungeonSetDungeonInfoPostDefaultResponse, DungeonSetDungeonInfosPostDefaultResponse,
        DungeonSetDungeonPositionPostDefaultResponse, DungeonStartPostDefaultResponse)

}  // namespace game::data
