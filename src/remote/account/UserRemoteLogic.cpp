/*
 * Sends the requests about the player's account and data and turns the answers into models. Most
 * methods build a request, choose its flags and give Ask a UserMapper function; those without
 * content to return give none. Sign-in, the ID token and the stored authentication data take
 * another way, straight to IGameAPIService. Nothing is stored here, so callers such as
 * AccountManager must put the returned values where the game reads them. The friend reaction
 * request is the exception in its input: it reads the player's id from AccountManager.
 */
#include "remote/account/UserRemoteLogic.h"

#include "remote/account/AccountManager.h"
#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// Each mapper owns its response, so strings and lists are moved out of it. A response field may be
// moved just once; where two parts of a model need the same field, the first has to copy.
struct UserMapper {
    // Not quite one to one. UnfinishedPlayRotationPvp becomes UnfinishedPlayDuelBattle,
    // UserRoulettes becomes UserRouletteList, the server time goes through data::Utc, and ship and
    // clouds are put together as UserWorldInfo. A new login field has to be added here as well as
    // in the model, or it stays at its default.
    static UserLoginPostDefaultModel MapUserLoginPostDefaultModel(data::UserLoginPostDefaultResponse from) {
        return {.User = std::move(from.User),
                .UserItems = std::move(from.UserItems),
                .ResultStatus = from.ResultStatus,
                .UnfinishedPlayDungeon = std::move(from.UnfinishedPlayDungeon),
                .UnfinishedSelectClue = std::move(from.UnfinishedSelectClue),
                .UnfinishedPlayDuelBattle = std::move(from.UnfinishedPlayRotationPvp),
                .UserStoreInfo = std::move(from.UserStoreInfo),
                .LotLandmarks = std::move(from.LotLandmarks),
                .RecommendAppVersionUpdate = from.RecommendAppVersionUpdate,
                .ServerTime = data::Utc(from.ServerTime),
                .ExistsLoginBonus = from.ExistsLoginBonus,
                .InviteeUserNames = std::move(from.InviteeUserNames),
                .IsEndRaidQuest = from.IsEndRaidQuest,
                .TutorialStatus = std::move(from.TutorialStatus),
                .IsUpdatableTermsVersion = from.IsUpdatableTermsVersion,
                .ExistsEventSeasonReward = from.ExistsEventSeasonReward,
                .SeasonRewardRotationPvPAutoNumberingEventId =
                    std::move(from.SeasonRewardRotationPvPAutoNumberingEventId),
                .IsInputInviteCode = from.IsInputInviteCode,
                .UserFixedLocationQuests = std::move(from.UserFixedLocationQuests),
                .Banners = std::move(from.Banners),
                .IsReceiveFundPass = from.IsReceiveFundPass,
                .UnreadRewardScenarioId = std::move(from.UnreadRewardScenarioId),
                .UnreadRewardScenarioDungeonId = std::move(from.UnreadRewardScenarioDungeonId),
                .UnreadRewardScenarioDungeonType = from.UnreadRewardScenarioDungeonType,
                .FixedScheduleContents = std::move(from.FixedScheduleContents),
                .SevenDaysMissionParameter = std::move(from.SevenDaysMissionParameter),
                .RotationPvpScheduleParameter = std::move(from.RotationPvpScheduleParameter),
                .UserRouletteList = std::move(from.UserRoulettes),
                .UserQuickDig = std::move(from.UserQuickDig),
                .LastPlayAreaId = std::move(from.LastPlayAreaId),
                .ReceivePresentCumulativeRewardCount = from.ReceivePresentCumulativeRewardCount,
                .UserWorldInfo = {std::move(from.UserShip), std::move(from.UserClouds)}};
    }
    static UserInfoGetDefaultModel MapUserInfoGetDefaultModel(data::UserInfoGetDefaultResponse from) {
        return {.User = std::move(from.User),
                .UserParameter = std::move(from.UserParameter),
                .UserPictureBookProgress = std::move(from.UserPictureBookProgress)};
    }
    // Sets two of the model's four fields. Trades and UserFundPass stay empty, so a caller must
    // not overwrite stored trades or passes with this model.
    static UserDataGetDefaultModel MapUserDataGetDefaultModel(data::UserDataGetDefaultResponse from) {
        return {.Shops = std::move(from.Shops), .InGameNotices = std::move(from.InGameNotices)};
    }
    // Serves the favorite request too, which answers with the same response type.
    static UserGetVignetteItemsGetDefaultModel MapUserGetVignetteItemsGetDefaultModel(
        data::UserGetVignetteItemsGetDefaultResponse from) {
        return {.UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .AcquiredCharacterIds = std::move(from.AcquiredCharacterIds),
                .AcquiredOrnamentIds = std::move(from.AcquiredOrnamentIds)};
    }
    static UserChangeNamePostDefaultModel MapUserChangeNamePostDefaultModel(
        data::UserSetNamePostDefaultResponse from) {
        return {.User = std::move(from.User)};
    }
    static UserRecoveryStaminaPostDefaultModel MapUserRecoveryStaminaPostDefaultModel(
        data::UserRecoveryStaminaPostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter)};
    }
    static UserOtherShipInfoPostDefaultModel MapUserOtherShipDetailInfoPostDefaultModel(
        data::UserOtherShipInfoPostDefaultResponse from) {
        return {.OtherShipDetail = std::move(from.OtherShipDetail)};
    }
    static UserStoreProductHistoriesGetDefaultModel MapUserStoreProductHistoriesGetDefaultModel(
        data::UserStoreProductHistoriesGetDefaultResponse from) {
        return {.ProductHistories = std::move(from.UserStoreProductHistories)};
    }
    // Builds the partial models in place instead of calling their mappers, since the whole
    // response is a single object here. The inner models given without names are filled by
    // position: AcquiredCharacterIds and AcquiredOrnamentIds are both lists of strings, so
    // swapping them in the model or here would still compile and mix up characters and ornaments.
    // InGameNotices is copied into the first place and moved into the second, which works because
    // initializers in braces run from left to right.
    static UserDataAllGetDefaultModel MapUserDataAllGetDefaultModel(
        data::UserDataAllGetDefaultResponse from) {
        return {.UserInfoGetDefaultModel = {std::move(from.User), std::move(from.UserParameter),
                                            std::move(from.UserPictureBookProgress)},
                .UserDataGetDefaultModel = {.Shops = std::move(from.Shops),
                                            .InGameNotices = from.InGameNotices,
                                            .Trades = std::move(from.Trades),
                                            .UserFundPass = std::move(from.UserFundPasses)},
                .FormationGetDefaultModel = {std::move(from.UserFormations)},
                .UserGetVignetteItemsGetDefaultModel = {std::move(from.UserCharacters),
                                                        std::move(from.UserOrnaments),
                                                        std::move(from.AcquiredCharacterIds),
                                                        std::move(from.AcquiredOrnamentIds)},
                .InGameNoticeListGetDefaultModel = {std::move(from.InGameNotices)},
                .UserPictureBookCharacters = std::move(from.UserPictureBookCharacters),
                .UserPictureBookOrnaments = std::move(from.UserPictureBookOrnaments),
                .UserPictureBooks = std::move(from.UserPictureBooks)};
    }
};

// Stands apart from UserMapper, though its request goes through UserApi as well.
struct AgeLimitMapper {
    static AgeLimitTypePostDefaultModel MapAgeLimitTypePostDefaultModel(
        data::UserChangeAgeLimitTypePostDefaultResponse from) {
        return {.UserStoreInfo = std::move(from.UserStoreInfo)};
    }
};

}  // namespace

// Returns the user as the server now has it. The name in AccountManager isn't changed here;
// SetUserName is the way to do that.
Task<UserChangeNamePostDefaultModel> UserRemoteLogic::UserChangeNamePost(std::string name,
                                                                         CancellationToken token) {
    return Ask(net::UserApi().UserSetNamePost({.Name = std::move(name)}, {}, token),
               UserMapper::MapUserChangeNamePostDefaultModel);
}
// Marks and unmarks in one request, and the one item type covers both lists, so characters and
// ornaments need separate calls. The answer comes in the full vignette model, with items and
// acquired ids.
Task<UserGetVignetteItemsGetDefaultModel> UserRemoteLogic::UserFavoriteVignetteItemsPost(
    data::EnumVignetteItemType vignetteItemType, std::vector<std::string> setUserItemIds,
    std::vector<std::string> resetUserItemIds, CancellationToken token) {
    return Ask(net::UserApi().UserFavoriteVignetteItemsPost({.Type = vignetteItemType,
                                                             .SetUserItemIds = std::move(setUserItemIds),
                                                             .ResetUserItemIds = std::move(resetUserItemIds)},
                                                            APIRequestFlag::IgnoreQueueing, token),
               UserMapper::MapUserGetVignetteItemsGetDefaultModel);
}
// A lighter way to the user, parameters and picture book progress that UserDataAllGet also
// returns.
Task<UserInfoGetDefaultModel> UserRemoteLogic::UserInfoGet(CancellationToken token) {
    return Ask(net::UserApi().UserInfoGet({}, APIRequestFlag::IgnoreQueueing, token),
               UserMapper::MapUserInfoGetDefaultModel);
}
// Sends an empty request and only returns the answer. Call it through
// AccountManager::LoginAccount, which repeats it for a new account and fills the stores; calling
// it directly leaves them as they were.
Task<UserLoginPostDefaultModel> UserRemoteLogic::UserLoginPost(CancellationToken token) {
    return Ask(net::UserApi().UserLoginPost({}, APIRequestFlag::IgnoreQueueing, token),
               UserMapper::MapUserLoginPostDefaultModel);
}
// Just tells the server. The account in AccountManager and the stored authentication data are left
// alone here; DeleteAuthenticationData is a separate call.
Task<> UserRemoteLogic::UserDeletePost(CancellationToken token) {
    return Ask(net::UserApi().UserDeletePost({}, {}, token));
}
// One request in place of several: its answer covers user info, shops and notices, formations,
// vignette items and picture books.
Task<UserDataAllGetDefaultModel> UserRemoteLogic::UserDataAllGet(CancellationToken token) {
    return Ask(net::UserApi().UserDataAllGet({}, APIRequestFlag::IgnoreQueueing, token),
               UserMapper::MapUserDataAllGetDefaultModel);
}
Task<UserDataGetDefaultModel> UserRemoteLogic::UserDataGet(CancellationToken token) {
    return Ask(net::UserApi().UserDataGet({}, APIRequestFlag::IgnoreQueueing, token),
               UserMapper::MapUserDataGetDefaultModel);
}
// The answer brings new store info, which is returned but not written to the store that the login
// filled.
Task<AgeLimitTypePostDefaultModel> UserRemoteLogic::ChangeAgeLimitTypePost(
    data::EnumAgeLimitType ageLimitType, CancellationToken token) {
    return Ask(net::UserApi().UserChangeAgeLimitTypePost({.AgeLimitType = ageLimitType}, {}, token),
               AgeLimitMapper::MapAgeLimitTypePostDefaultModel);
}
// The recovery type is the sole input; the new values come from the server in the returned
// parameters, so nothing is computed here.
Task<UserRecoveryStaminaPostDefaultModel> UserRemoteLogic::UserRecoveryStaminaPost(
    data::EnumRecoveryType recoveryType, CancellationToken token) {
    return Ask(net::UserApi().UserRecoveryStaminaPost({.RecoveryType = recoveryType}, {}, token),
               UserMapper::MapUserRecoveryStaminaPostDefaultModel);
}
// Takes the id of the other player, not of the one logged in. The detail in the model may be empty
// and has to be tested.
Task<UserOtherShipInfoPostDefaultModel> UserRemoteLogic::OtherShipInfoPost(std::string userId,
                                                                           CancellationToken token) {
    return Ask(net::UserApi().UserOtherShipInfoPost({.TargetUserId = std::move(userId)}, {}, token),
               UserMapper::MapUserOtherShipDetailInfoPostDefaultModel);
}
// The answer has no content, so the login model's IsUpdatableTermsVersion keeps the value it had
// when the player logged in.
Task<> UserRemoteLogic::UserConfirmTermsPost(CancellationToken token) {
    return Ask(net::UserApi().UserConfirmTermsPost({}, {}, token));
}
// The response calls the list UserStoreProductHistories, the model ProductHistories.
Task<UserStoreProductHistoriesGetDefaultModel> UserRemoteLogic::UserStoreProductHistoriesGet(
    CancellationToken token) {
    return Ask(net::UserApi().UserStoreProductHistoriesGet({}, {}, token),
               UserMapper::MapUserStoreProductHistoriesGetDefaultModel);
}
// The player's own id isn't a parameter: it is read from AccountManager at the moment of the call,
// so the login has to be done first, or the id is sent as it stands there. The other three name
// the friend, the one reacted to and the reaction.
Task<UserReceiveReactionPostDefaultModel>
ReceiveFriendReactionRewardRemoteLogic::ReceiveFriendReactionRewardPost(std::string friendUserId,
                                                                        std::string reactFriendId,
                                                                        std::string reactionId,
                                                                        CancellationToken token) {
    return Ask(
        net::UserApi().UserReceiveReactionPost({.UserId = AccountManager::GetInstance()->UserAccount().UserId,
                                                .FriendUserId = std::move(friendUserId),
                                                .ReactFriendId = std::move(reactFriendId),
                                                .Id = std::move(reactionId)},
                                               {}, token),
        +[](data::UserReceiveReactionPostDefaultResponse from) {
            return UserReceiveReactionPostDefaultModel{std::move(from.Id)};
        });
}

// Passes straight to the API service without Ask or a mapper, so the bool is the service's own
// result.
Task<bool> UserRemoteLogic::SigninPost(CancellationToken token) {
    return ServiceLocator<net::IGameAPIService>::Instance()->SigninPost(std::move(token));
}
// Acts through the service and takes no cancellation token, so a caller can't call it off once
// started.
Task<> UserRemoteLogic::DeleteAuthenticationData() {
    return ServiceLocator<net::IGameAPIService>::Instance()->DeleteAuthenticationData();
}
// Hands the new token to the service; no copy is kept here or in AccountManager, which forwards
// its own UpdateIdToken to this method.
Task<> UserRemoteLogic::UpdateIdToken(std::string idToken, CancellationToken token) {
    return ServiceLocator<net::IGameAPIService>::Instance()->UpdateIdToken(std::move(idToken),
                                                                           std::move(token));
}

}  // namespace game::remote
