/*
 * Turns the server's friend and request records into the one model that screens show, and its
 * exceptions into error types. Friends and requests have separate translations because each record
 * lacks fields that the other has. The full list is put together from three groups, each sorted by
 * itself before it is appended. Nothing here keeps state, so calls can come in any order.
 */
#include "usecases/social/FriendModels.h"

#include "net/api/ServerErrors.h"
#include "platform/collection/Sort.h"

namespace game::usecases {
namespace {

using ErrorType = HistoryFriendRecordApplicationErrorType;

// RequestId isn't set and stays empty. Designated initializers have to follow the order of the
// fields in UserFriendModel, so moving a field there means moving it here.
UserFriendModel ModelOf(const data::UserFriend& record) {
    return {.FriendId = record.FriendId,
            .UserId = record.UserId,
            .Name = record.Name,
            .PlayerCode = record.PlayerCode,
            .CharacterVariant = record.CharacterVariant(),
            .LeaderCharacterRank = record.LeaderCharacterRank,
            .ExplorerPower = record.ExplorerPower,
            .FriendshipRank = record.FriendshipRank,
            .FriendshipPoint = record.FriendshipPoint,
            .ReachedArea = record.ReachedArea,
            .LoginAt = record.LoginAtOffset(),
            .UserFriendType = UserFriendType::Friend,
            .BeforeFriendshipRank = record.BeforeFriendshipRank,
            .LineUserKey = record.LineUserKey,
            .CanSendStamina = record.CanSendStamina,
            .DifficultyLevel = record.DifficultyLevel};
}

// Sorts only the new group, never what is already in the list. Friends with logins at 9:00, 11:00
// and 9:00 come out as 11:00 and then the two of 9:00 in their given order; a request from 12:00
// added afterwards still stands behind them.
template <class Records, class Translate>
void AddLatestFirst(std::vector<UserFriendModel>& all, const Records& records, Translate&& translate) {
    std::vector<UserFriendModel> models;
    for (const auto& record : records) models.push_back(translate(record));
    StableSort(models, [](const auto& a, const auto& b) { return a.LoginAt > b.LoginAt; });
    all.insert(all.end(), std::make_move_iterator(models.begin()), std::make_move_iterator(models.end()));
}

// An exception_ptr doesn't tell its type, so it is thrown again and caught. Types derived from
// Error match too.
template <class Error>
bool Is(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const Error&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace

ErrorType HistoryFriendRecordApplicationErrorTranslator::Translate(const std::exception_ptr& exception) {
    // Rethrowing a null pointer is undefined, so it has to be sorted out before the tests.
    if (!exception) return ErrorType::Default;
    using namespace net;
    // The position in this table is the value of the error type, so the order must be that of the
    // enumeration, with Default right behind the last entry. A new error goes into both at the
    // same place.
    static constexpr bool (*c_errors[])(const std::exception_ptr&) = {
        &Is<FriendSelfCountLimitedException>,
        &Is<FriendTargetCountLimitedException>,
        &Is<FriendSelfRequestCountLimitedException>,
        &Is<FriendTargetPendingCountLimitedException>,
        &Is<FriendFailedAlreadyRequestedException>,
        &Is<FriendFailedAlreadyFriendException>,
        &Is<FriendRequestNotFoundException>,
        &Is<FriendRequestFoundSelfException>,
        &Is<FriendReleaseFailedTargetNotFriendException>,
        &Is<FriendStaminaSendLimitException>,
        &Is<FriendStaminaAlreadySendException>,
        &Is<PlayerCodeCountRangeLimitException>,
        &Is<PlayerCodeInvalidCharacterException>,
        &Is<PlayerNotFoundException>,
    };
    // Counts up to the first test that matches. For FriendRequestNotFoundException the tests 0 to
    // 5 fail and 6 matches, which is FriendRequestNotFound. An unknown exception ends at 14, which
    // is Default; the bound is checked first, so the table isn't read past its 14 entries.
    int type = 0;
    while (type < static_cast<int>(ErrorType::Default) && !c_errors[type](exception)) ++type;
    return static_cast<ErrorType>(type);
}

// Requests carry no friendship, so FriendId, rank, points, LineUserKey and CanSendStamina keep
// their defaults.
UserFriendModel HistoryFriendRecordModelTranslator::TranslateUserFriendModel(
    const data::UserFriendRequest& record, UserFriendType type) {
    return {.UserId = record.UserId,
            .RequestId = record.RequestId,
            .Name = record.Name,
            .PlayerCode = record.PlayerCode,
            .CharacterVariant = record.CharacterVariant(),
            .LeaderCharacterRank = record.LeaderCharacterRank,
            .ExplorerPower = record.ExplorerPower,
            .ReachedArea = record.ReachedArea,
            .LoginAt = record.LoginAtOffset(),
            .UserFriendType = type,
            .DifficultyLevel = record.DifficultyLevel};
}

UserFriendListModel HistoryFriendRecordModelTranslator::TranslateUserFriendListData(
    const std::vector<data::UserFriend>& userFriends,
    const std::vector<data::UserFriendRequest>& userFriendRequests,
    const std::vector<data::UserFriendRequest>& userFriendPendings,
    const std::optional<data::UserFriendParameter>& userFriendParameter) {
    // Without a parameter record the counts are those of a default one; the lists are filled all
    // the same.
    const auto counts = userFriendParameter.value_or(data::UserFriendParameter());
    UserFriendListModel list{.FriendAmount = counts.FriendCount,
                             .FriendLimitAmount = counts.FriendLimitCount};
    // The order of these three calls is the order of the groups on screen.
    AddLatestFirst(list.UserFriends, userFriends, ModelOf);
    // Wrapped in a lambda because a function passed by its name loses its default argument, here
    // the type Request.
    AddLatestFirst(list.UserFriends, userFriendRequests,
                   [](const auto& record) { return TranslateUserFriendModel(record); });
    AddLatestFirst(list.UserFriends, userFriendPendings, [](const auto& record) {
        return TranslateUserFriendModel(record, UserFriendType::Pending);
    });
    return list;
}

// The list stays empty and the amounts 0, so HasError has to be looked at before the list is shown
// as having no friends.
UserFriendListModel HistoryFriendRecordModelTranslator::ListWithError(ErrorType errorType) {
    return {.HasError = true, .ErrorType = errorType};
}

SearchFriendModel HistoryFriendRecordModelTranslator::TranslateSearchFriendModel(
    const std::optional<data::UserFriendRequest>& record, std::optional<ErrorType> errorType) {
    // Whether there is an error depends on errorType alone. With neither record nor error the
    // result is empty but not failed.
    SearchFriendModel model{.HasError = errorType.has_value(),
                            .ErrorType = errorType.value_or(ErrorType::Default)};
    if (record) model.UserFriendModel = TranslateUserFriendModel(*record);
    return model;
}

}  // namespace game::usecases
