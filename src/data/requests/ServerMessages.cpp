/*
 * Passes the message, maintenance and error structs to RECORDS.
 */
#include "data/requests/ServerMessages.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(MessageWithLocale, MessagesWithLocale, Maintenance, MaintenanceInfo, Error, ErrorText)

}  // namespace game::data
