/*
 * Passes the sign-in and user data structs of the header to RECORDS, from this single source file.
 */
#include "data/requests/UserRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// The shared structs and the hello pair come first, then the user requests, then their replies.
// Each of the header's structs appears once, so a struct added there should be added here, and one
// removed there must go, or its name no longer compiles.
RECORDS(QuestShareResult, Message, HelloRequest, Hello200Response, UserChangeAgeLimitTypePostRequest,
        UserConfirmTermsPostRequest, UserDataAllGetRequest, UserDataGetRequest, UserDeletePostRequest,
        UserFavoriteVignetteItemsPostRequest, UserGetVignetteItemsGetRequest, UserInfoGetRequest,
        UserLoginPostRequest, UserOtherShipInfoPostRequest, UserReceiveReactionPostRequest,
        UserRecoveryStaminaAdPostRequest, UserRecoveryStaminaPostRequest, UserSaleVignetteItemsPostRequest,
        UserSetNamePostRequest, UserStoreProductHistoriesGetRequest,
        UserChangeAgeLimitTypePostDefaultResponse, UserDataAllGetDefaultResponse, UserDataGetDefaultResponse,
        UserGetVignetteItemsGetDefaultResponse, UserInfoGetDefaultResponse, UserLoginPostDefaultResponse,
        UserOtherShipInfoPostDefaultResponse, UserReceiveReactionPostDefaultResponse,
        UserRecoveryStaminaPostDefaultResponse, UserSaleVignetteItemsPostDefaultResponse,
        UserSetNamePostDefaultResponse, UserStoreProductHistoriesGetDefaultResponse)

}  // namespace game::data
