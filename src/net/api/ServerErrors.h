/*
 * Defines the exceptions for the server's error codes and the reader that throws them. Two macro
 * lists pair a type with its code; each is expanded here into classes and again in Translate into
 * switch cases, so one new row gives both. Types from the first list derive from
 * DefaultApplicationErrorException and can be caught together through it. Those from the second
 * derive from Exception directly and slip past such a handler. Types with a fixed message or more
 * data are written by hand and need their own case in Translate.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/object/Exception.h"

namespace game::net {

// The server refused a request for a reason of the game. Codes without a type of their own come as this one.
class DefaultApplicationErrorException : public Exception {
public:
    // Takes the code as given, without checking it against the lists. Code 8 has no row, so
    // Translate's default branch throws this type itself and ErrorCode() gives 8.
    DefaultApplicationErrorException(int errorCode, std::string message)
        : Exception(std::move(message)), _errorCode(errorCode) {}
    // Each derived class overrides this, so a handler that catches by reference to the base still
    // gets the name of the actual type. A new hand-written class that leaves the override out
    // would report this name.
    std::string_view TypeName() const override { return "DefaultApplicationErrorException"; }
    // For derived types this equals their Code unless the constructor was given another one.
    int ErrorCode() const { return _errorCode; }

private:
    int _errorCode;
};

// Each refusal that somebody tells apart, with the code by which the server names it.
#define APPLICATION_ERRORS(ERROR)                                \
    ERROR(DeviceLinkAuthFailedException, 5)                      \
    ERROR(DeviceLinkPasswordInvalidException, 6)                 \
    ERROR(DeviceLinkTargetIsSameAccountException, 7)             \
    ERROR(ShopInvalidReceiptException, 10)                       \
    ERROR(ShopInvalidAllowanceException, 14)                     \
    ERROR(ShopDuplicateReceiptUniqueIdException, 15)             \
    ERROR(UserStatusDeletedException, 2002)                      \
    ERROR(MaintenanceAllErrorException, 2003)                    \
    ERROR(AccountBanException, 2005)                             \
    ERROR(DeviceLinkNotLineAccountException, 2006)               \
    ERROR(DeviceLinkNotMatchLineTokenException, 2007)            \
    ERROR(FriendSelfCountLimitedException, 3000)                 \
    ERROR(FriendTargetCountLimitedException, 3001)               \
    ERROR(FriendSelfRequestCountLimitedException, 3002)          \
    ERROR(FriendTargetPendingCountLimitedException, 3003)        \
    ERROR(FriendFailedAlreadyRequestedException, 3004)           \
    ERROR(FriendFailedAlreadyFriendException, 3005)              \
    ERROR(FriendRequestNotFoundException, 3006)                  \
    ERROR(FriendRequestFoundSelfException, 3007)                 \
    ERROR(FriendReleaseFailedTargetNotFriendException, 3008)     \
    ERROR(FriendStaminaSendLimitException, 3009)                 \
    ERROR(FriendStaminaAlreadySendException, 3010)               \
    ERROR(FriendInviteMasterNotFoundException, 3011)             \
    ERROR(FriendInviteDuplicateInviteCodeException, 3012)        \
    ERROR(FriendUserInviteStatusNotFoundException, 3013)         \
    ERROR(FriendInviteUnexpectedUserInviteStatusException, 3014) \
    ERROR(FriendNotFoundException, 3015)                         \
    ERROR(FriendInviteCodeIsMineException, 3016)                 \
    ERROR(FriendInviteDuplicateInviteeUserException, 3017)       \
    ERROR(QuestShareNotFriendUserException, 3101)                \
    ERROR(QuestShareOutOfTimeException, 3102)                    \
    ERROR(QuestShareNotAutoShareException, 3103)                 \
    ERROR(QuestShareAlreadyDidException, 3104)                   \
    ERROR(QuestShareShareableNotFoundException, 3105)            \
    ERROR(QuestShareCloudPositionException, 3106)                \
    ERROR(QuestShareBanUserException, 3110)                      \
    ERROR(QuestStaminaUseNumIsInvalid, 3200)                     \
    ERROR(QuestNotEnoughStamina, 3300)                           \
    ERROR(StaminaFreeRecoveryDateOverdueException, 3301)         \
    ERROR(StaminaNotRecoveryByStaminaMaxException, 3302)         \
    ERROR(StaminaMaxRecoverCountException, 3303)                 \
    ERROR(MissionReceiveOutOfTermException, 3402)                \
    ERROR(PresentReceiveOutOfTermException, 3500)                \
    ERROR(ItemNotReceiveByOverLimitException, 3501)              \
    ERROR(ShareTicketNotReceivedByOverLimitException, 3502)      \
    ERROR(TicketNotReceivedByOverLimitException, 3800)           \
    ERROR(QuestNotOpenException, 4000)                           \
    ERROR(EventQuestNotOpenException, 4006)                      \
    ERROR(QuestAlreadyRemovedException, 4007)                    \
    ERROR(QuestNotRemovableException, 4008)                      \
    ERROR(QuestDungeonTypeNonMatchException, 4009)               \
    ERROR(QuestDungeonIdNotMatchException, 4010)                 \
    ERROR(QuestDungeonStatusNotPlayableException, 4011)          \
    ERROR(QuickDigTargetAreaNotFoundException, 4102)             \
    ERROR(QuestShareAlreadyRaidQuestClearException, 5003)        \
    ERROR(EventRaidQuestTimeOutException, 5004)                  \
    ERROR(PlayerCodeCountRangeLimitException, 6000)              \
    ERROR(PlayerCodeInvalidCharacterException, 6001)             \
    ERROR(PlayerNotFoundException, 6003)                         \
    ERROR(GachaNotOpenException, 20003)                          \
    ERROR(GachaCantNotDrawException, 20004)                      \
    ERROR(GachaNotEnoughCostException, 20005)                    \
    ERROR(GachaLimitPlayException, 20010)                        \
    ERROR(ShopProductNotFoundException, 21000)                   \
    ERROR(ShopProductOutOfTermException, 21001)                  \
    ERROR(ShopMonthlyAgeLimitOverException, 21002)               \
    ERROR(ShotTutorialProductOutOfTermException, 21003)          \
    ERROR(ShopPurchaseCountLimitOverException, 21004)            \
    ERROR(FundPassRewardOutOfTermException, 23000)               \
    ERROR(FundPassRewardAlreadyReceivedException, 23001)         \
    ERROR(FundPassPurchaseExpiredException, 23004)               \
    ERROR(EventNotFoundException, 31000)                         \
    ERROR(EventTypeNotMatchException, 31001)                     \
    ERROR(EventNotOpenException, 31002)                          \
    ERROR(EventDuelReloadLimitException, 31003)                  \
    ERROR(EventTicketReloadLimitException, 31004)                \
    ERROR(EventOpponentDeleteException, 31005)                   \
    ERROR(EventOpponentMismatchException, 31006)                 \
    ERROR(EventNotRankingRewardException, 31007)                 \
    ERROR(IAAOutOfTermException, 40001)                          \
    ERROR(IAADailyLimitOverException, 40002)                     \
    ERROR(IAAIntervalException, 40003)                           \
    ERROR(AdSkipOutOfTermException, 40004)                       \
    ERROR(AdSkipPurchaseOutOfTermException, 40005)               \
    ERROR(TutorialUserNameLengthException, 99010)                \
    ERROR(TutorialUserNameSpaceOnlyException, 99011)             \
    ERROR(TutorialUserNameSpecialCharacterException, 99012)      \
    ERROR(TutorialUserNameNgWordException, 99013)                \
    ERROR(TutorialUserNameSystemWordException, 99014)

// Makes one class for a row. The message comes first and the code second, the reverse of the base
// constructor, because Translate passes only the message and lets the code default to the row's.
// So ShopInvalidReceiptException(text) has ErrorCode() 10. Both arguments may be left out, which
// lets the client throw one without any text. The constructor is explicit, so a string doesn't
// turn into an exception by accident, and #name makes the type name from the class name itself.
#define APPLICATION_ERROR(name, code)                                            \
    class name : public DefaultApplicationErrorException {                       \
    public:                                                                      \
        static constexpr int Code = code;                                        \
        explicit name(std::string message = {}, int errorCode = Code)            \
            : DefaultApplicationErrorException(errorCode, std::move(message)) {} \
        std::string_view TypeName() const override { return #name; }             \
    };
// The list stays defined after this because Translate expands it again with a macro of its own.
// The two client refusals below use the same class macro but stay out of the list: both have code
// 0, and as cases in one switch they would clash. A code 0 from the server therefore comes as
// DefaultApplicationErrorException.
APPLICATION_ERRORS(APPLICATION_ERROR)

// Refusals that the client gives itself.
APPLICATION_ERROR(MissionReceiveOverLimitException, 0)
APPLICATION_ERROR(MissionReceiveOverStaminaLimitException, 0)
#undef APPLICATION_ERROR

// A part of the game is closed for maintenance. The times are the server's texts.
class MaintenancePartErrorException : public DefaultApplicationErrorException {
public:
    // Has to be a compile-time constant, since Translate uses it as a case label. The code must
    // not be added to APPLICATION_ERRORS as well, or the switch would have two cases for 2004.
    static constexpr int Code = 2004;
    // Has no defaults, unlike the listed types: whoever throws it must supply the code and both
    // times. The strings are taken by value and moved into place. Neither time is parsed or
    // checked here, so a reader has to be ready for an empty or odd text.
    MaintenancePartErrorException(int errorCode, std::string message, std::string startAt, std::string endAt)
        : DefaultApplicationErrorException(errorCode, std::move(message)),
          _startAt(std::move(startAt)),
          _endAt(std::move(endAt)) {}
    std::string_view TypeName() const override { return "MaintenancePartErrorException"; }
    // Refers into the exception, as EndAt does, so a text needed after the handler has to be
    // copied.
    const std::string& StartAt() const { return _startAt; }
    const std::string& EndAt() const { return _endAt; }

private:
    std::string _startAt;
    std::string _endAt;
};

// Carries a fixed message. Translate throws it without arguments, so the server's own text for
// code 99001 is dropped. A handler that wants to show something must not expect the server's words
// in it.
class ResourceReDownloadException : public DefaultApplicationErrorException {
public:
    static constexpr int Code = 99001;
    // The only argument is the code, whereas the listed types take the message first.
    explicit ResourceReDownloadException(int errorCode = Code)
        : DefaultApplicationErrorException(errorCode, "Download Resource Failed") {}
    std::string_view TypeName() const override { return "ResourceReDownloadException"; }
};

// Like ResourceReDownloadException it has a fixed message: code 99017 gives "Request Duplicated",
// whatever text the server sent. As a DefaultApplicationErrorException it is also caught by
// handlers of that base, so a handler for this type has to stand before one for the base.
class RequestDuplicateErrorException : public DefaultApplicationErrorException {
public:
    static constexpr int Code = 99017;
    explicit RequestDuplicateErrorException(int errorCode = Code)
        : DefaultApplicationErrorException(errorCode, "Request Duplicated") {}
    std::string_view TypeName() const override { return "RequestDuplicateErrorException"; }
};

// These carry a code, but are no application errors: they end more than the request.
#define STANDALONE_SERVER_ERRORS(ERROR)           \
    ERROR(UserNotFoundErrorException, 9)          \
    ERROR(ChangeDateErrorException, 1000)         \
    ERROR(RequireAppVersionUpdateException, 2000) \
    ERROR(OtherDeviceLoginErrorException, 2001)

// Has the same constructor as the listed application errors, but holds the code itself because
// Exception is its direct base. There is no common type with ErrorCode() for these, so a handler
// that needs the code has to name the class. For example, code 2000 throws
// RequireAppVersionUpdateException, which a catch of DefaultApplicationErrorException lets
// through.
#define STANDALONE_SERVER_ERROR(name, code)                           \
    class name : public Exception {                                   \
    public:                                                           \
        static constexpr int Code = code;                             \
        explicit name(std::string message = {}, int errorCode = Code) \
            : Exception(std::move(message)), _errorCode(errorCode) {} \
        std::string_view TypeName() const override { return #name; }  \
        int ErrorCode() const { return _errorCode; }                  \
                                                                      \
    private:                                                          \
        int _errorCode;                                               \
    };
// Only the class macro is dropped afterwards; the list is still needed by Translate. Its codes
// share one switch with the application errors, so they must differ from those too.
STANDALONE_SERVER_ERRORS(STANDALONE_SERVER_ERROR)
#undef STANDALONE_SERVER_ERROR

EXCEPTION(MasterNotFoundException, Exception);

// A failure that names an HTTP client library's own connection handler; its inner error is that failure.
EXCEPTION(HTTP1HandlerException, Exception);
// Being inline, it is one object for all sources that include this header.
inline constexpr std::string_view c_http1HandlerName = "HTTP1Handler";

// Turns the server's error codes into the types above.
class ApplicationErrorReader {
public:
    // Never returns: listed codes throw their type and the rest fall to the default branch.
    // Callers therefore need no return after it. A new case has to throw as well, since returning
    // from a noreturn function is undefined behaviour. The times matter only for code 2004 and are
    // ignored for others.
    [[noreturn]] static void Translate(int errorCode, const std::string& errorMessage,
                                       const std::string& startAt, const std::string& endAt);
    static std::string GetErrorTitle(int errorCode) { return "error_title"; }
};

}  // namespace game::net
