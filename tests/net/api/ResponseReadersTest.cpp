/*
 * Pins down how response bodies become records or exceptions, how failed web requests are
 * classified, how an APIResult converts and which numbers the server's enums carry. The reader
 * tests share one path: text or raw bytes go through a fresh reader, and FailureOfReading folds
 * the outcome into one string, so that a refusal and a success can be compared in the same way.
 * The tests share no state and need no order.
 */
#include "net/api/ResponseReaders.h"

#include <gtest/gtest.h>

#include "net/api/APIResult.h"
#include "net/api/ServerEnums.h"
#include "net/api/WebRequestErrors.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Records.h"
#include "platform/record/Value.h"

namespace game::net {
namespace {

struct Reply {
    std::string UserId;
    int ErrorCode = 0;
    FIELDS(Reply, UserId, ErrorCode)
};
RECORDS(Reply)

template <class Reader>
std::string FailureOfReading(const Bytes& body) {
    // Only a JsonParseException becomes text. Another kind of exception escapes from here and
    // fails the calling test.
    try {
        New<Reader>()->template Deserialize<Reply>(body);
    } catch (const JsonParseException& error) {
        return "JsonParseException: " + error.Message();
    }
    return "read";
}
Bytes BodyOf(std::string_view text) { return {text.begin(), text.end()}; }

TEST(ResponseReaders, RefuseBodiesThatTellOfAnError) {
    // Only an errorCode key at the top level counts as an error. In nested the word stands once
    // inside a string value and once as a key one level down, so a plain text search would refuse
    // a good body.
    const std::string error = R"({"errorCode":5})",
                      nested = R"({"userId":"\"errorCode\"","x":{"errorCode":1}})";
    EXPECT_EQ(FailureOfReading<RZJsonSerializer>(BodyOf(error)),
              R"(JsonParseException: {"errorCode":5,"message":"","startAt":"","endAt":""})");
    EXPECT_EQ(FailureOfReading<RZJsonSerializer>(BodyOf(nested)), "read");
    // The refusal tells the size and not the content: "[]" gives 2 bytes, while null and the
    // quoted "{}" give 4 each.
    for (const std::string body : {"[]", "null", R"("{}")"}) {
        EXPECT_EQ(
            FailureOfReading<RZJsonSerializer>(BodyOf(body)),
            "JsonParseException: A response of " + std::to_string(body.size()) + " bytes can't be read.");
    }
    // The mapper reads the same error body as an ordinary record, and a caller that asks for a
    // string gets the raw text, so neither of these paths refuses it.
    EXPECT_EQ(New<MapperJsonSerializer>()->Deserialize<Reply>(BodyOf(error)).ErrorCode, 5);
    EXPECT_EQ(New<RZJsonSerializer>()->Deserialize<std::string>(BodyOf(error)), error);
}

TEST(ResponseReaders, HalfACharacterDoesNotSpoilABody) {
    // E3 81 are the first two bytes of a three-byte UTF-8 character, and together they become one
    // U+FFFD. In the MessagePack body 81 opens a map of one entry, and A3 announces three bytes:
    // the letter a and the two stray ones. The literal is split after A3 because the a would
    // otherwise count as another hex digit.
    const Bytes json = BodyOf("{\"userId\":\"a\xE3\x81\"}"), msgPack = BodyOf(
                                                                 "\x81\xA6userId\xA3"
                                                                 "a\xE3\x81");
    EXPECT_EQ(New<RZJsonSerializer>()->Deserialize<Reply>(json).UserId, "a\uFFFD");
    EXPECT_EQ(New<MsgPackSerializer>()->Deserialize<Reply>(msgPack).UserId, "a\uFFFD");
}

TEST(ResponseReaders, ABrokenMessagePackBodyIsNoEmptySuccess) {
    auto body = WriteMsgPack(Value(PropertyMap{{"unknown", 1}, {"userId", "u1"}}));
    EXPECT_EQ(New<MsgPackSerializer>()->Deserialize<Reply>(body).UserId, "u1");
    // One byte less than the map announces must be an error, not a record with an empty UserId.
    body.pop_back();
    EXPECT_TRUE(FailureOfReading<MsgPackSerializer>(body).starts_with("JsonParseException"));
    // DF announces 4,294,967,295 map entries and none follow, so the count can't be trusted as a
    // size to reserve.
    EXPECT_TRUE(FailureOfReading<MsgPackSerializer>({0xDF, 0xFF, 0xFF, 0xFF, 0xFF})
                    .starts_with("JsonParseException"));
    // Each 91 opens an array of one element, which makes 100,000 nested levels. A reader that
    // recursed without a limit would run out of stack.
    EXPECT_TRUE(FailureOfReading<MsgPackSerializer>(Bytes(100'000, 0x91)).starts_with("JsonParseException"));
}

TEST(WebRequestErrors, AreFoundInAMessageOrInsideAnError) {
    const auto make = [](const char* message, std::exception_ptr inner = nullptr) {
        return std::make_exception_ptr(Exception(message, inner));
    };
    // An empty type means that nothing matched. The texts are found anywhere in a message or in an
    // inner error, with exact capitals; where two match, Unknown Error wins over No Internet
    // Connection. A timeout is recognised but not retried.
    struct {
        std::exception_ptr error;
        const char* type;
        const char* message;
        bool isRetried;
    } const cases[] = {
        {make("a Cannot resolve destination host b"), "CannotResolveDestinationHostException",
         "a Cannot resolve destination host b", true},
        {make("outer", make("No Internet Connection")), "NoInternetConnectionException",
         "No Internet Connection", true},
        {make("No Internet Connection, Unknown Error"), "UnknownErrorException",
         "No Internet Connection, Unknown Error", true},
        {make("Request timeout"), "RequestTimeoutException", "Request timeout", false},
        {make("unknown error"), "", "", false},
    };
    for (const auto& [error, type, message, isRetried] : cases) {
        const auto mapped = WebRequestExceptionHandler::MapSpecificException(error);
        EXPECT_EQ(mapped ? TypeNameOf(mapped) : "", type);
        EXPECT_EQ(mapped ? MessageOf(mapped) : "", message);
        EXPECT_EQ(WebRequestExceptionHandler::ShouldRetry(error), isRetried);
    }
    EXPECT_EQ(WebRequestExceptionHandler::GetErrorCode("x Data Processing Error"), 6037);
    EXPECT_EQ(WebRequestExceptionHandler::GetErrorCode("x"), -1);
}

TEST(APIResult, ConvertsOnlyWhatCame) {
    int calls = 0;
    // Counts its calls and returns a double, so the conversion also changes the result type: 3
    // becomes 7.5.
    const auto twice = [&](int value) { return ++calls, value * 2.5; };
    EXPECT_EQ(APIResult<int>::CreateSucceeded(3).Convert(twice).ResultData, 7.5);
    // A cancelled result passes through as neither success nor error, while an error throws. The
    // converter runs for neither, so calls stays at 1.
    const auto cancelled = APIResult<int>::CreateCancel().Convert(twice);
    EXPECT_FALSE(cancelled.IsSucceeded() || cancelled.IsError());
    EXPECT_THROW(APIResult<int>::CreateError(APIErrorType::RequestFailed).Convert(twice),
                 NotImplementedException);
    EXPECT_EQ(calls, 1);
}

TEST(ServerEnums, KeepTheServersNumbers) {
    // These numbers are shared with the server, so inserting or reordering enumerators would
    // change their meaning.
    EXPECT_EQ(static_cast<int>(EnumActionLogType::DuelBattlePlayed), 23);
    EXPECT_EQ(static_cast<int>(EnumItemType::EventItem), 12);
    EXPECT_TRUE(IsShareQuestLog(EnumActionLogType::ClearRaidQuest));
    EXPECT_FALSE(IsShareQuestLog(EnumActionLogType::ManualQuestShared));
    EXPECT_EQ(ItemGroup(static_cast<EnumItemType>(13)), EnumItemGroupType::Item);
}

}  // namespace
}  // namespace game::net
