/*
 * Names the device link requests and answers to RECORDS, which sees just the names given here. A
 * type renamed in the header has to be renamed in this list as well.
 */
#include "data/requests/DeviceLinkRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// In the header's order: the eleven requests first, then the four answers.
RECORDS(DeviceLinkLineAuthorizationPostRequest, DeviceLinkLineTokenCheckPostRequest,
        DeviceLinkPasswordLinkConfirmPostRequest, DeviceLinkPasswordLinkPostRequest,
        DeviceLinkPasswordRegisterPostRequest, DeviceLinkSocialLinkConfirmPostRequest,
        DeviceLinkSocialLinkPostRequest, DeviceLinkSocialRegisterConfirmPostRequest,
        DeviceLinkSocialRegisterPostRequest, DeviceLinkSocialRevokeOtherPostRequest,
        DeviceLinkSocialRevokePostRequest, DeviceLinkPasswordLinkConfirmPostDefaultResponse,
        DeviceLinkPasswordLinkPostDefaultResponse, DeviceLinkPasswordRegisterPostDefaultResponse,
        DeviceLinkSocialRegisterConfirmPostDefaultResponse)

}  // namespace game::data
