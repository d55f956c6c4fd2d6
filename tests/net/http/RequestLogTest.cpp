/*
 * Checks what the HTTP layer writes down about an exchange: the request and response logs, the
 * diagnostic line and the report for the observability kit. Exchange sends a real request to a raw
 * local host that answers with bytes prepared by AnswerWith, and the finished request is then
 * handed to the formatter under test. The central rule is that no token may appear in a log, in
 * whatever form the body carries it. Smaller tests cover the text check, the content types and the
 * life cycle of a request.
 */
#include "net/http/RequestLog.h"

#include <gtest/gtest.h>

#include "framework/core/ObservabilityKit.h"
#include "net/http/AesEncryption.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/HttpLibraryObservability.h"
#include "net/http/HttpUtility.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Value.h"
#include "server/host/RawHost.h"
#include "tests/support/Frames.h"

namespace game::net {
namespace {

// Sent as the request id by Exchange, and also used to encrypt a body below. The two uses have to
// agree for the decryptor to read that body.
constexpr const char* c_requestId = "0123456789abcdef0123456789abcdef";

// An exchange with a server that gives the answer.
Ref<EngineWebRequest> Exchange(const std::string& head, ByteView requestBody = {}) {
    // The host ends with this function, so the loop below has to finish the exchange first.
    // Afterwards the tests read only what the request holds.
    const server::RawHost host(head);
    auto request = New<EngineWebRequest>(Uri(host.Url("/path")));
    request->SetMethod(HTTPMethods::Post);
    request->SetData(requestBody);
    request->SetMimeType(MimeTypes::Json);
    request->SetHeader(Header::RequestId, c_requestId);
    request->SetHeader("Access-Token", "TOKEN");
    request->Send();
    // MoveNext returns false once the request has ended, whether it succeeded or failed.
    EXPECT_TRUE(test::RunFramesUntil([&] { return !request->MoveNext(); }));
    return request;
}

std::string AnswerWith(std::string_view body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nX-Runtime: 0.0125\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + std::string(body);
}

TEST(RequestLog, DescribesBothDirections) {
    const auto request = Exchange(AnswerWith(R"({"ok":1})"), BytesOf("{}"));
    const auto url = request->FullUrl();
    // The access token is masked although its header is listed. Request headers are written with a
    // space before the colon and response headers without one.
    EXPECT_EQ(IHTTPRequestLogExtention::ToLogString(*request, nullptr),
              "-> POST " + url + "\nContent-Type : application/json\nUnique-Request-Identifier : " +
                  c_requestId + "\nAccess-Token : ***\n\n\n{}\n\n[HTTPRequestType] = EngineWebRequest\n");
    // The X-Runtime header is in seconds, so 0.0125 shows as 12ms, and the 0.25 seconds passed in
    // show as 250ms. The size is that of the body, 8 bytes.
    EXPECT_EQ(
        IHTTPRequestLogExtention::ToResponseLogString(*request, TimeSpan::FromSeconds(0.25), nullptr),
        "<- POST " + url +
            "\n200 OK  (RTT: 250ms | Server: 12ms | Size: 8 B)\n\nX-Runtime: 0.0125\nContent-Length: 8\n"
            "\n{\"ok\":1}\n\n[HTTPRequestType] = EngineWebRequest\n");
    const auto refused = Exchange(AnswerWith("", "404 Not Found"));
    EXPECT_TRUE(IHTTPRequestLogExtention::ToResponseLogString(*refused, {}, nullptr)
                    .starts_with("<color=red><- POST"));
}

TEST(RequestLog, NeverShowsATokenInWhateverForm) {
    const std::string secret = "S3CRET";
    // Gives the secret as upper-case hex, S3CRET as 533343524554, because a body that is no text
    // may be logged as a dump.
    const auto hex = [](std::string_view text) {
        std::string dump;
        for (const char c : text) dump += ToText(static_cast<uint8_t>(c), "X");
        return dump;
    };
    const auto packed = WriteMsgPack(Value(PropertyMap{{"access_token", secret}}));
    const Bytes encrypted =
        AesEncryption::Encrypt(BytesOf(R"({ "id_token" : "S3CRET", "a":1})"), "password", c_requestId);
    // Each body hides the secret in another way: under differently written keys, in an array, in a
    // form or header line, in JSON inside a JSON string, in MessagePack and in encrypted bytes. In
    // the second one an escaped quote splits the value, so a mask that ended at the first quote
    // would leave the other half readable.
    const std::string bodies[] = {
        R"({"id_token":"S3CRET"})",
        R"({"a":{"access_token" :  "S3CRET\"S3CRET"},"b":"id_token"})",
        R"([{"idToken":"S3CRET","Password":"S3CRET"}])",
        R"({"access_token":["S3CRET"]})",
        "access_token=S3CRET",
        "Access-Token: S3CRET",
        R"({"body":"{\"play_token\":\"S3CRET\"}","play_token":"S3CRET"})",
        R"(["POST /\r\nAccess-Token: S3CRET\r\n"])",
        std::string(TextOf(packed)),
        std::string(TextOf(encrypted)),
    };
    const auto decryptor = New<AesResponseDecryptor>("password");
    for (const auto& body : bodies) {
        const auto request = Exchange(AnswerWith(body), BytesOf(body));
        // Each body is logged without a decryptor and with one, so that decrypting can't bring out
        // a token either, and a body that was never encrypted is still masked.
        for (const auto& usual : {Ptr<IResponseDecryptor>(), Ptr<IResponseDecryptor>(decryptor)}) {
            const auto log = IHTTPRequestLogExtention::ToLogString(*request, usual) +
                             IHTTPRequestLogExtention::ToResponseLogString(*request, {}, usual);
            EXPECT_EQ(log.find(secret), log.npos) << log;
            EXPECT_EQ(log.find(hex(secret)), log.npos) << log;
            // Looks for the value of the Access-Token header that Exchange sends, at the end of
            // its line.
            EXPECT_EQ(log.find("TOKEN\n"), log.npos) << log;
        }
    }
}

TEST(RequestLog, DiagnosticsLeaveOutWhatIsNoNumber) {
    // The runtime "soon" is no number, so the server time is left out instead of shown as zero.
    // The size counts in steps of 1024: 1536 bytes are 1.5 KB.
    const HTTPResponseData response({{"x-runtime", "soon"}}, 298, Bytes(1536));
    EXPECT_EQ(response.StatusDescription, "RetryableError");
    EXPECT_EQ(IHTTPRequestLogExtention::DiagnosticDataAsString(response, {}), "RTT: 0ms | Size: 1.5 KB");
    // A status without a name is described by its number.
    EXPECT_EQ(HTTPResponseData({}, 209, {}).StatusDescription, "209");
}

TEST(RequestLog, TellsTextByItsFirstBytes) {
    // A lone E3 passes because the rest of its character may have been cut off, but 80 can't begin
    // a character and C3 can't be followed by a bracket. In the last case the broken sequence
    // starts at the 100th byte and still passes, as only the beginning is looked at.
    const std::pair<std::string, bool> cases[] = {{"", false},
                                                  {"plain", true},
                                                  {"あ", true},
                                                  {"\xE3", true},
                                                  {"\x80", false},
                                                  {"\xC3(", false},
                                                  {std::string(99, 'a') + "\xE3(", true}};
    for (const auto& [text, isText] : cases)
        EXPECT_EQ(IHTTPRequestLogExtention::SimplifiedCheckUTF8(BytesOf(text)), isText);
}

TEST(MimeTypeUtility, MapsExactTextsOnly) {
    // Neither a leading space nor other capitals are forgiven; both give Undefined.
    const std::pair<const char*, MimeTypes> cases[] = {{"application/json; charset=utf-8", MimeTypes::Json},
                                                       {"application/msgpack", MimeTypes::MsgPack},
                                                       {" application/json", MimeTypes::Undefined},
                                                       {"Application/JSON", MimeTypes::Undefined},
                                                       {"", MimeTypes::Undefined}};
    for (const auto& [text, type] : cases)
        EXPECT_EQ(MimeTypeUtility::ContentTypeToMimeType(text), type) << text;
}

TEST(EngineWebRequest, GoesOneWayAndEscapesHeaders) {
    // Nothing is expected to listen on port 1, so the connection fails without any server.
    const auto request = New<EngineWebRequest>(Uri("http://127.0.0.1:1/"));
    request->SetHeader("Agent", "Linux (6.1)");
    // The space is escaped while the brackets and the dot stay. Setting the same header a second
    // time throws instead of replacing it.
    EXPECT_EQ(*request->Headers().Find("Agent"), "Linux%20(6.1)");
    EXPECT_THROW(request->SetHeader("Agent", "again"), ArgumentException);
    // Aborting before Send changes nothing, and the request can still be sent, but only once.
    request->Abort();
    EXPECT_EQ(request->StatusCode(), HTTPRequestStatusCodes::Initial);
    request->Send();
    EXPECT_THROW(request->Send(), Exception);
    ASSERT_TRUE(test::RunFramesUntil([&] { return !request->MoveNext(); }));
    EXPECT_EQ(request->StatusCode(), HTTPRequestStatusCodes::RequestError);
    EXPECT_EQ(MessageOf(request->Exception()), "Cannot connect to destination host");
    request->Dispose();
    EXPECT_EQ(request->StatusCode(), HTTPRequestStatusCodes::Disposed);
}

TEST(HttpLibraryObservability, ReportsAFinishedExchange) {
    class Reporter final : public Object, public Implements<IReporter> {
    public:
        void ReportLogger(const std::string&, const PropertyMap&) override {}
        void RecordHttpTransaction(const HttpTransaction& transaction) override { last = transaction; }
        HttpTransaction last;
    };
    class Handler final : public Object, public Implements<IRequestTaskHandler> {
    public:
        Ptr<IHTTPRequest> Request() const override { return request; }
        const platform::Uri& Uri() const override { return request->Uri(); }
        void Abort() override {}
        // The exchange runs while the handler is being built, so the request is already finished
        // when the watcher hears of its start.
        Ref<EngineWebRequest> request = Exchange(AnswerWith(R"({"あ":1,"id_token":"S"})"), BytesOf("{}"));
    };
    const auto reporter = New<Reporter>();
    ObservabilityKit::SetReporter(reporter);
    ObservabilityKit::Begin();
    const auto handler = New<Handler>();
    const auto watcher = New<HttpLibraryObservability>();
    // An end without a start has no entry to look up. This has to come before OnRequestTaskStart
    // below, which makes that entry.
    EXPECT_THROW(watcher->OnRequestTaskEnd(handler), KeyNotFoundException);
    watcher->OnRequestTaskStart(handler);
    watcher->OnRequestTaskEnd(handler);
    ObservabilityKit::End();

    const auto& report = reporter->last;
    EXPECT_EQ(report.method + report.responseData, R"(POST{"あ":1,"id_token":"***"})");
    EXPECT_EQ(report.statusCode, 200);
    EXPECT_EQ(report.bytesSent, 2);
    // Counts the body before masking, with あ as one character: 22, where its UTF-8 form has 24
    // bytes.
    EXPECT_EQ(report.bytesReceived, 22);
    EXPECT_GE(report.endMilliSecs, report.startMilliSecs);
}

}  // namespace
}  // namespace game::net
