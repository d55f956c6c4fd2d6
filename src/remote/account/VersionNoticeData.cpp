/*
 * Applies the RECORDS macro to VersionNoticeData, outside the header.
 */
#include "remote/account/VersionNoticeData.h"

#include "platform/record/Records.h"

namespace game::remote {

RECORDS(VersionNoticeData)

}  // namespace game::remote
