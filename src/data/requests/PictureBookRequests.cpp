/*
 * Passes the three picture book request and reply structs to RECORDS.
 */
#include "data/requests/PictureBookRequests.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(PictureBookReadContentsPostRequest, PictureBookUpdateAreaPostRequest,
        PictureBookUpdateAreaPostDefaultResponse)

}  // namespace game::data
