/*
 * Declares the asynchronous calls that read or change the player's account, plus one call for
 * friend reaction rewards in a class of its own. Each call returns a Task that yields a model, a
 * bool or nothing when it completes. All of them are virtual, so a derived class can replace any
 * of them while callers keep using the base type.
 */
#pragma once

#include "remote/account/UserModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// The player's account and data.
class UserRemoteLogic : public Object {
public:
    virtual Task<UserChangeNamePostDefaultModel> UserChangeNamePost(std::string name,
                                                                    CancellationToken token = {});
    // Sets and resets favorites in one call, for a single vignetteItemType. Both id lists have the
    // same type, so swapping them still compiles and reverses the request.
    virtual Task<UserGetVignetteItemsGetDefaultModel> UserFavoriteVignetteItemsPost(
        data::EnumVignetteItemType vignetteItemType, std::vector<std::string> setUserItemIds,
        std::vector<std::string> resetUserItemIds, CancellationToken token = {});
    virtual Task<UserInfoGetDefaultModel> UserInfoGet(CancellationToken token = {});
    virtual Task<UserLoginPostDefaultModel> UserLoginPost(CancellationToken token = {});
    virtual Task<> UserDeletePost(CancellationToken token = {});
    virtual Task<bool> SigninPost(CancellationToken token = {});
    // Takes no CancellationToken, unlike the other calls of this class, so a caller can't pass one
    // on to it.
    virtual Task<> DeleteAuthenticationData();
    virtual Task<> UpdateIdToken(std::string idToken, CancellationToken token = {});
    virtual Task<UserDataAllGetDefaultModel> UserDataAllGet(CancellationToken token = {});
    virtual Task<UserDataGetDefaultModel> UserDataGet(CancellationToken token = {});
    virtual Task<AgeLimitTypePostDefaultModel> ChangeAgeLimitTypePost(data::EnumAgeLimitType ageLimitType,
                                                                      CancellationToken token = {});
    virtual Task<UserRecoveryStaminaPostDefaultModel> UserRecoveryStaminaPost(
        data::EnumRecoveryType recoveryType, CancellationToken token = {});
    virtual Task<UserOtherShipInfoPostDefaultModel> OtherShipInfoPost(std::string userId,
                                                                      CancellationToken token = {});
    virtual Task<> UserConfirmTermsPost(CancellationToken token = {});
    virtual Task<UserStoreProductHistoriesGetDefaultModel> UserStoreProductHistoriesGet(
        CancellationToken token = {});
};

class ReceiveFriendReactionRewardRemoteLogic : public Object {
public:
    // Three strings in a row: the compiler can't catch a wrong order of friendUserId,
    // reactFriendId and reactionId.
    virtual Task<UserReceiveReactionPostDefaultModel> ReceiveFriendReactionRewardPost(
        std::string friendUserId, std::string reactFriendId, std::string reactionId,
        CancellationToken token = {});
};

}  // namespace game::remote
