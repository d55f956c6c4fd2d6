/*
 * Passes the quick dig request and reply to RECORDS.
 */
#include "data/requests/QuickDigRequests.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(QuickDigExecutePostRequest, QuickDigExecutePostDefaultResponse)

}  // namespace game::data
