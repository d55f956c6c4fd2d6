/*
 * Describes friends, open requests and search results in one shape, so that screens needn't know
 * which server record an entry came from. The translators are static and stateless: one maps
 * exceptions to error types, the other builds the models, and a failed call becomes a model with
 * HasError set. Which fields of an entry are filled depends on its UserFriendType.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/rows/CharacterRows.h"
#include "platform/object/Object.h"
#include "remote/social/FriendModels.h"

// Friends and requests, as all screens show them.
namespace game::usecases {

ENUM(UserFriendType, Friend, Request, Pending);
// What the server refuses about friends. The first names are those of its errors.
ENUM(HistoryFriendRecordApplicationErrorType, FriendSelfCountLimited, FriendTargetCountLimited,
     FriendSelfRequestCountLimited, FriendTargetPendingCountLimited, FriendFailedAlreadyRequested,
     FriendFailedAlreadyFriend, FriendRequestNotFound, FriendRequestFoundSelf,
     FriendReleaseFailedTargetNotFriend, FriendStaminaSendLimit, FriendStaminaAlreadySend,
     PlayerCodeCountRangeLimit, PlayerCodeInvalidCharacter, PlayerNotFound, Default);

// The initializers in the translators name these fields in this order, so the order is part of the
// contract.
struct UserFriendModel {
    // Filled for friends only; a request has RequestId instead. UserId is set for both.
    std::string FriendId;
    std::string UserId;
    std::string RequestId;
    std::string Name;
    std::string PlayerCode;
    data::CharacterVariant CharacterVariant;  // the leader
    int LeaderCharacterRank = 0;
    int64_t ExplorerPower = 0;
    int FriendshipRank = 0;
    int64_t FriendshipPoint = 0;
    std::string ReachedArea;
    DateTimeOffset LoginAt;
    // The type is qualified because the member takes its name. The braces give it a defined value
    // when nobody sets it.
    usecases::UserFriendType UserFriendType{};
    int BeforeFriendshipRank = 0;
    std::string LineUserKey;
    bool CanSendStamina = false;
    int DifficultyLevel = 0;
};

// Friends, then requests, then those that wait for an answer; each with the latest login first.
struct UserFriendListModel {
    std::vector<UserFriendModel> UserFriends;
    // The server's own count, not the size of UserFriends, which also holds requests.
    int FriendAmount = 0;
    int FriendLimitAmount = 0;
    bool HasError = false;
    // Default stands both for no error and for one that isn't known, so HasError must tell them
    // apart.
    HistoryFriendRecordApplicationErrorType ErrorType = HistoryFriendRecordApplicationErrorType::Default;
};

// The model is empty when no record was given, with or without an error.
struct SearchFriendModel {
    std::optional<usecases::UserFriendModel> UserFriendModel;
    bool HasError = false;
    HistoryFriendRecordApplicationErrorType ErrorType = HistoryFriendRecordApplicationErrorType::Default;
};

struct HistoryFriendRecordApplicationErrorTranslator {
    // Takes what a handler got from std::current_exception. Null gives Default and doesn't throw.
    static HistoryFriendRecordApplicationErrorType Translate(const std::exception_ptr& exception);
};

struct HistoryFriendRecordModelTranslator {
    using ErrorType = HistoryFriendRecordApplicationErrorType;

    static UserFriendListModel TranslateUserFriendListData(
        const std::vector<data::UserFriend>& userFriends,
        const std::vector<data::UserFriendRequest>& userFriendRequests,
        const std::vector<data::UserFriendRequest>& userFriendPendings,
        const std::optional<data::UserFriendParameter>& userFriendParameter);
    static UserFriendListModel ListWithError(ErrorType errorType);
    // Leaving out errorType means success. A record that is given is shown as a Request, even next
    // to an error.
    static SearchFriendModel TranslateSearchFriendModel(
        const std::optional<data::UserFriendRequest>& userFriendRequest,
        std::optional<ErrorType> errorType = std::nullopt);
    // The type isn't in the record, so the caller has to say when an entry is Pending.
    static UserFriendModel TranslateUserFriendModel(const data::UserFriendRequest& userFriendRequest,
                                                    UserFriendType type = UserFriendType::Request);
};

}  // namespace game::usecases
