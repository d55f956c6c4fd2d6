/*
 * Runs web requests against small servers on this machine and checks what is sent, how answers and
 * failures are reported and where bodies end up. Requests advance with the frame loop, so a test
 * cannot simply block: Finish and RunFramesUntil run frames until the request is done.
 * WebRequestTest holds an HTTP server whose paths each provoke one behaviour, FileReceiverTest
 * adds a folder for downloads, and RawHost sends fixed bytes where a proper server would not
 * misbehave. Failures arrive as a result and an error text, while wrong use throws.
 */
#include "platform/web/WebRequest.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "platform/task/FrameLoop.h"
#include "platform/web/Reachability.h"
#include "platform/web/WebForm.h"
#include "server/host/HttpHost.h"
#include "server/host/RawHost.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

// Runs frames, with a short sleep between them, until the condition holds, and returns false once
// the time is over. The condition is tested first, so one that already holds costs no frame.
template <class Condition>
bool RunFramesUntil(Condition isMet, std::chrono::seconds longest = 20s) {
    const auto end = std::chrono::steady_clock::now() + longest;
    while (!isMet()) {
        if (std::chrono::steady_clock::now() > end) return false;
        FrameLoop::RunFrame(0.001f);
        std::this_thread::sleep_for(1ms);
    }
    return true;
}

void Finish(WebRequest& request) {
    const auto task = request.Send();
    // A failed assertion leaves only this helper, and the calling test goes on.
    ASSERT_TRUE(RunFramesUntil([&] { return task.IsCompleted(); }));
    task.GetResult();
}

class WebRequestTest : public testing::Test {
protected:
    // The request as it arrived, without what the libraries add.
    static std::string Describe(const httplib::Request& request) {
        static const std::set<std::string> s_added = {"Host",        "Accept",     "REMOTE_ADDR",
                                                      "REMOTE_PORT", "LOCAL_ADDR", "LOCAL_PORT"};
        std::string text = request.method + " " + request.target + "\n";
        for (const auto& [name, value] : request.headers) {
            if (!s_added.contains(name)) text += name + ": " + value + "\n";
        }
        return text + request.body;
    }

    server::HttpHost _host{[this](httplib::Server& server) {
        const auto echo = [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(Describe(request), "text/plain");
        };
        server.Get("/echo", echo).Post("/echo", echo).Put("/echo", echo).Delete("/echo", echo);
        server.Get("/status/(\\d+)", [](const auto& request, auto& response) {
            response.status = std::stoi(request.matches[1]);
            // A 304 response carries no body in HTTP.
            if (response.status != 304)
                response.set_content("body of " + std::string(request.matches[1]), "text/plain");
        });
        server.Get("/hop/(\\d+)", [](const auto& request, auto& response) {
            // Counts down to 0 and then leads to /echo, so /hop/n takes n + 1 redirections.
            const int left = std::stoi(request.matches[1]);
            response.set_header("X-Hop", std::to_string(left));
            response.set_redirect(left > 0 ? "/hop/" + std::to_string(left - 1) : "/echo");
        });
        server.Get("/long", [](const auto&, auto& response) {
            // Goes out packed when the client takes that.
            response.set_content(std::string(300'000, 'x'), "text/plain");
        });
        server.Get("/halves", [this](const auto&, auto& response) {
            response.set_content_provider(20, "text/plain", [this](size_t offset, size_t, auto& sink) {
                // The first ten bytes go out at once, and the second call, at offset 10, holds
                // back the rest. That gives a test time to see a half-finished body.
                if (offset == 10 && !_host.Pause(_isReleased ? 0ms : 5000ms) && !_isReleased) return false;
                return sink.write("0123456789", 10);
            });
        });
        // Holds the answer for 30 seconds, longer than the 20 that RunFramesUntil waits by
        // default, so the request itself has to end the exchange.
        server.Get("/silent", [this](const auto&, auto&) { _host.Pause(30s); });
    }};
    std::atomic<bool> _isReleased = false;
};

TEST_F(WebRequestTest, SendsWhatItWasGiven) {
    struct {
        const char* method;
        const char* body;
        std::string expected;
    } const cases[] = {
        {"GET", nullptr, "GET /echo?a=%20b\nAccept-Encoding: gzip, deflate\nX-Name: value\n"},
        {"POST", "a\0b",
         "POST /echo?a=%20b\nAccept-Encoding: gzip, deflate\nContent-Length: 1\nX-Name: value\na"},
        {"PUT", "text",
         "PUT /echo?a=%20b\nAccept-Encoding: gzip, deflate\nContent-Length: 4\nX-Name: value\ntext"},
        {"POST", nullptr,
         "POST /echo?a=%20b\nAccept-Encoding: gzip, deflate\nContent-Length: 0\nX-Name: value\n"},
        {"DELETE", nullptr, "DELETE /echo?a=%20b\nAccept-Encoding: gzip, deflate\nX-Name: value\n"},
    };
    for (const auto& [method, body, expected] : cases) {
        // The space in the address is sent as %20, as the expected texts show.
        auto request = New<WebRequest>(_host.Url("/echo?a= b"), method);
        request->SetHeader("X-Name", "value");
        // Copying from a plain pointer stops at the first zero byte, so "a\0b" becomes a body of
        // one letter with a Content-Length of 1.
        if (body) request->SetBody(std::string(body));
        Finish(*request);
        EXPECT_EQ(request->Text(), expected);
    }
}

TEST_F(WebRequestTest, SendsFormsEscaped) {
    WebForm form;
    form.AddField("name", "a&b = c");
    form.AddField("count", 3);
    auto request = WebRequest::Post(_host.Url("/echo"), form);
    Finish(*request);
    // The echo contains the request's headers as well, so the content type can be searched for in
    // the body.
    EXPECT_NE(request->Text().find("application/x-www-form-urlencoded"), std::string::npos);
    EXPECT_TRUE(request->Text().ends_with("name=a%26b%20%3D%20c&count=3"));
}

TEST_F(WebRequestTest, TellsResponsesApartByTheirStatus) {
    // The whole 2xx range counts as success, and so does 304, which is no redirection to follow.
    // Codes from 400 on are protocol errors but still deliver their body.
    struct {
        int status;
        WebResult result;
    } const cases[] = {{200, WebResult::Success},       {298, WebResult::Success},
                       {299, WebResult::Success},       {304, WebResult::Success},
                       {404, WebResult::ProtocolError}, {502, WebResult::ProtocolError},
                       {503, WebResult::ProtocolError}};
    for (const auto& [status, result] : cases) {
        auto request = New<WebRequest>(_host.Url("/status/" + std::to_string(status)));
        Finish(*request);
        EXPECT_EQ(request->Result(), result) << status;
        EXPECT_EQ(request->ResponseCode(), status);
        EXPECT_EQ(request->Error().empty(), result == WebResult::Success);
        if (status == 304) continue;
        EXPECT_EQ(request->Text(), "body of " + std::to_string(status));
        // Header names are found whatever their case.
        EXPECT_EQ(request->ResponseHeader("content-TYPE"), "text/plain");
    }
}

TEST_F(WebRequestTest, FollowsRedirectionsUpToTheLimit) {
    // This takes 31 redirections and is still allowed; /hop/32 takes 33 and is not.
    auto request = New<WebRequest>(_host.Url("/hop/30"));
    Finish(*request);
    EXPECT_EQ(request->Result(), WebResult::Success);
    EXPECT_TRUE(request->Text().starts_with("GET /echo"));
    // Headers of the redirections on the way are dropped, and only those of the last response
    // remain.
    EXPECT_EQ(request->ResponseHeader("X-Hop"), "");

    request = New<WebRequest>(_host.Url("/hop/32"));
    Finish(*request);
    EXPECT_EQ(request->Error(), "Redirect limit exceeded");

    request = New<WebRequest>(_host.Url("/hop/1"));
    // A limit of 0 means that redirections are not followed: the redirecting answer itself is the
    // result, and it counts as a success.
    request->SetRedirectLimit(0);
    Finish(*request);
    EXPECT_EQ(request->Result(), WebResult::Success);
    EXPECT_EQ(request->ResponseHeader("Location"), "/hop/0");
}

TEST_F(WebRequestTest, StaysWithItsHostWhenAsked) {
    // Atomic because the server's handler counts on a thread of its own.
    std::atomic<int> strangers = 0;
    const server::HttpHost other(
        [&](httplib::Server& server) { server.Post("/", [&](const auto&, auto&) { ++strangers; }); });
    const server::HttpHost own([&](httplib::Server& server) {
        // Status 307 keeps the method and the body, so following it would hand the posted text to
        // the other server.
        server.Post("/away", [&](const auto&, auto& response) { response.set_redirect(other.Url(), 307); });
        server.Post("/near", [&](const auto&, auto& response) { response.set_redirect("/here", 307); });
        server.Post("/here",
                    [&](const auto&, auto& response) { response.set_content("here", "text/plain"); });
    });
    const auto answer = [&](const char* path) {
        auto request = New<WebRequest>(own.Url(path), "POST");
        request->SetBody(std::string("secret"));
        request->KeepToHost();
        Finish(*request);
        // One of the two is empty in these cases, so the sum shows either the error or the answer.
        return request->Error() + std::string(request->Text());
    };
    EXPECT_EQ(answer("/near"), "here");
    EXPECT_EQ(answer("/away"), "Encountered invalid redirect (missing Location header?)");
    // The error alone would not prove that nothing was sent; the other server's count does.
    EXPECT_EQ(strangers, 0);
}

TEST_F(WebRequestTest, UnpacksCompressedBodies) {
    auto request = New<WebRequest>(_host.Url("/long"));
    Finish(*request);
    EXPECT_EQ(request->ResponseHeader("Content-Encoding"), "gzip");
    EXPECT_EQ(request->Text(), std::string(300'000, 'x'));
    // Counts bytes after unpacking, not those that travelled.
    EXPECT_EQ(request->DownloadedBytes(), 300'000);
}

TEST_F(WebRequestTest, RefusesBodiesOverTheLimitAlsoWhenPacked) {
    // Packed, 300,000 equal letters are far smaller than the limit of 100,000. The gzip round
    // therefore passes only if the limit goes by the unpacked size.
    for (const char* encoding : {"gzip", "identity"}) {
        auto request = New<WebRequest>(_host.Url("/long"));
        request->SetHeader("Accept-Encoding", encoding);
        request->SetSizeLimit(100'000);
        Finish(*request);
        EXPECT_EQ(request->Result(), WebResult::DataProcessingError);
        EXPECT_EQ(request->Error(), "Data Processing Error");
        EXPECT_TRUE(request->Data().empty());
    }
}

TEST_F(WebRequestTest, ShowsProgressWhileTheBodyArrives) {
    auto request = New<WebRequest>(_host.Url("/halves"));
    // A request that has not been started already reports InProgress.
    EXPECT_EQ(request->Result(), WebResult::InProgress);
    EXPECT_EQ(request->DownloadProgress(), 0);
    request->Start();
    ASSERT_TRUE(RunFramesUntil([&] { return request->DownloadProgress() > 0; }));
    // Ten of the twenty announced bytes have arrived.
    EXPECT_EQ(request->DownloadProgress(), 0.5f);
    EXPECT_EQ(request->ContentLength(), 20);
    EXPECT_FALSE(request->IsDone());
    request->Abort();
    // Abort takes effect at once, with no frame in between, and the half body is thrown away.
    EXPECT_TRUE(request->IsDone());
    EXPECT_EQ(request->Error(), "Request aborted");
    EXPECT_TRUE(request->Data().empty());
}

TEST_F(WebRequestTest, GivesUpOnASilentServerAfterItsTime) {
    auto request = New<WebRequest>(_host.Url("/silent"));
    // The server stays silent for longer than Finish waits, so nothing but this timeout can let
    // the test pass.
    request->SetTimeout(1);
    Finish(*request);
    EXPECT_EQ(request->Result(), WebResult::ConnectionError);
    EXPECT_EQ(request->Error(), "Request timeout");
}

TEST_F(WebRequestTest, ACancelledTokenAbortsAndEndsTheWait) {
    auto request = New<WebRequest>(_host.Url("/silent"));
    CancellationTokenSource source;
    const auto task = request->Send(source.Token());
    // One frame lets the request get under way before it is cancelled.
    FrameLoop::RunFrame(0.01f);
    source.Cancel();
    // The short limit shows that the cancellation ends the wait, not the server's answer after 30
    // seconds.
    ASSERT_TRUE(RunFramesUntil([&] { return task.IsCompleted(); }, 2s));
    EXPECT_TRUE(task.IsCanceled());
    EXPECT_EQ(request->Error(), "Request aborted");
}

TEST_F(WebRequestTest, RefusesWhatWouldBreakTheExchange) {
    auto request = New<WebRequest>(_host.Url("/echo"));
    // A line break in a value would start a second header, and a space in a method would change
    // the request line. The length header is refused for another reason, since the request sets it
    // itself, so the exception differs too.
    EXPECT_THROW(request->SetHeader("X-A", "1\r\nX-B: 2"), ArgumentException);
    EXPECT_THROW(request->SetHeader("X A", "1"), ArgumentException);
    EXPECT_THROW(request->SetHeader("content-length", "1"), InvalidOperationException);
    EXPECT_THROW(request->SetMethod("GET /other"), ArgumentException);
    request->Start();
    // Once started, a request can be neither changed nor started again.
    EXPECT_THROW(request->SetHeader("X-A", "1"), InvalidOperationException);
    EXPECT_THROW(request->Start(), InvalidOperationException);
}

TEST_F(WebRequestTest, RunsManyAtOnce) {
    std::vector<Ref<WebRequest>> requests;
    // Start all requests before waiting for the first, so that they really overlap.
    for (int i = 0; i < 100; ++i) {
        requests.push_back(New<WebRequest>(_host.Url("/echo?" + std::to_string(i))));
        requests.back()->Start();
    }
    for (int i = 0; i < 100; ++i) {
        ASSERT_TRUE(RunFramesUntil([&] { return requests[i]->IsDone(); }));
        // The line break after the number matters: without it the answer to 10 would also pass for
        // 1.
        EXPECT_TRUE(requests[i]->Text().starts_with("GET /echo?" + std::to_string(i) + "\n"));
    }
}

// Dialogs and retries go by these texts.
TEST(WebRequestFailures, HaveTheirFixedTexts) {
    const std::string head = "HTTP/1.1 200 OK\r\n";
    // Answers that are cut short or contradict themselves. The chunk announces ff, which is 255
    // bytes, and five follow; the gzip answer holds plain letters. Three headers of 90,000 letters
    // make 270,000, which is refused like the oversized Content-Length. The two redirections fail
    // for a missing target and for a scheme that may not be followed.
    struct {
        std::string answer;
        const char* error;
    } const answers[] = {
        {"", "Received no data in response"},
        {"SSH-2.0 hello\r\n\r\n", "Generic/unknown HTTP error"},
        {head + "Content-Length: 100\r\n\r\nshort", "Failed to receive data"},
        {head + "Transfer-Encoding: chunked\r\n\r\nff\r\nshort", "Failed to receive data"},
        {head + "Content-Encoding: gzip\r\nContent-Length: 5\r\n\r\nplain", "Unrecognized content-encoding"},
        {head + "Content-Length: 99999999999999\r\n\r\nx", "Data Processing Error"},
        {head + "X: " + std::string(90'000, 'a') + "\r\nX: " + std::string(90'000, 'a') +
             "\r\nX: " + std::string(90'000, 'a') + "\r\n\r\n",
         "Data Processing Error"},
        {"HTTP/1.1 302 Found\r\nContent-Length: 0\r\n\r\n",
         "Encountered invalid redirect (missing Location header?)"},
        {"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n",
         "Unsupported Protocol"},
    };
    for (const auto& [answer, error] : answers) {
        server::RawHost host(answer);
        auto request = New<WebRequest>(host.Url());
        request->SetTimeout(10);
        Finish(*request);
        EXPECT_EQ(request->Error(), error) << answer.substr(0, 100);
        // The part that did arrive, such as "short", is not handed out.
        EXPECT_TRUE(request->Data().empty());
    }

    // Names under .invalid are reserved and do not resolve. A malformed address does not throw in
    // the constructor but becomes an error like the others, so callers have one place to look.
    const std::pair<const char*, const char*> addresses[] = {
        {"http://host.invalid/", "Cannot resolve destination host"},
        {"http://127.0.0.1:1/", "Cannot connect to destination host"},
        {"ftp://127.0.0.1/", "Unsupported Protocol"},
        {"no address", "Malformed URL"},
    };
    for (const auto& [address, error] : addresses) {
        auto request = New<WebRequest>(address);
        Finish(*request);
        EXPECT_EQ(request->Result(), WebResult::ConnectionError);
        EXPECT_EQ(request->Error(), error) << address;
    }
}

TEST(WebRequestFailures, CutTheNetworkWhenATestAsks) {
    // With the network up, this address gives "Cannot connect to destination host", as the table
    // above shows. The other text proves that the forced state was looked at first.
    ForceNetworkReachability(NetworkReachability::NotReachable);
    auto request = New<WebRequest>("http://127.0.0.1:1/");
    Finish(*request);
    EXPECT_EQ(request->Error(), "No Internet Connection");
    EXPECT_EQ(GetNetworkReachability(), NetworkReachability::NotReachable);
    // The forced state holds for the whole process, so it must be lifted or later requests would
    // fail too.
    ForceNetworkReachability(std::nullopt);
}

// Gives each test a folder that is removed with its contents afterwards.
class FileReceiverTest : public WebRequestTest {
protected:
    FileReceiverTest() { std::filesystem::create_directories(_folder); }
    ~FileReceiverTest() override { std::filesystem::remove_all(_folder); }

    // A file that cannot be opened reads as an empty string.
    static std::string Read(const std::string& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    Ref<WebRequest> Download(const std::string& url, const std::string& path) {
        auto request = New<WebRequest>(url);
        request->SetReceiver(std::make_shared<FileReceiver>(path));
        Finish(*request);
        return request;
    }

    // The process number keeps test processes that run side by side apart. The path below is built
    // from this member, so the order of the two matters.
    std::string _folder = testing::TempDir() + "web_" + std::to_string(getpid());
    std::string _path = _folder + "/file";
};

TEST_F(FileReceiverTest, ReplacesTheFileOnlyWithAWholeBody) {
    EXPECT_EQ(Download(_host.Url("/long"), _path)->Result(), WebResult::Success);
    EXPECT_EQ(Read(_path).size(), 300'000u);

    // Announces 100 bytes and sends five, so the download breaks off after it has begun.
    const server::RawHost liar("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nshort");
    EXPECT_EQ(Download(liar.Url(), _path)->Error(), "Failed to receive data");
    EXPECT_EQ(Download(_host.Url("/status/404"), _path)->Result(), WebResult::ProtocolError);
    // Neither the broken download nor the 404 page has touched the file from the first one.
    EXPECT_EQ(Read(_path).size(), 300'000u);
    // A single entry means that no partial file was left beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(_folder), {}), 1);
}

TEST_F(FileReceiverTest, SaysWhenItCannotWrite) {
    // The receiver writes to a file with this ending first. The link leads those writes to a Linux
    // device that answers each one with "no space left".
    std::filesystem::create_symlink("/dev/full", _path + ".part");  // the disk is full
    // The first path fails because its folder does not exist, the second only when data is
    // written.
    for (const auto& path : {_folder + "/missing/file", _path}) {
        const auto request = Download(_host.Url("/long"), path);
        EXPECT_EQ(request->Result(), WebResult::DataProcessingError);
        EXPECT_EQ(request->Error(), "Unable to write data");
    }
}

TEST_F(WebRequestTest, AReceiverThatThrowsEndsTheRequest) {
    // Refuses the first piece of the body and counts how often it is told to give up.
    struct Picky final : WebReceiver {
        void Receive(std::span<const uint8_t>) override { throw FormatException("not this"); }
        void Cancel() override { ++cancelCount; }
        std::atomic<int> cancelCount = 0;
    };
    const auto receiver = std::make_shared<Picky>();
    auto request = New<WebRequest>(_host.Url("/long"));
    request->SetReceiver(receiver);
    Finish(*request);
    EXPECT_EQ(request->Result(), WebResult::DataProcessingError);
    // The exception's own text becomes the request's error.
    EXPECT_EQ(request->Error(), "not this");
    // The receiver is cancelled exactly once, even though the failure was its own, so cleaning up
    // belongs in Cancel.
    EXPECT_EQ(receiver->cancelCount, 1);
}

}  // namespace
}  // namespace platform
