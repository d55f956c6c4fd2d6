/*
 * Asks a local HTTPS server for a page and checks which certificates a request accepts.
 * AskSecurely runs frames until the answer is there and gives back its text or the error, so one
 * comparison covers both outcomes. A request's own check decides first, and the common one steps
 * in for requests that have none.
 */
#include <gtest/gtest.h>

#include <thread>

#include "platform/task/FrameLoop.h"
#include "platform/web/WebRequest.h"
#include "server/host/SecureHost.h"

namespace platform {
namespace {

// The answer's text, or the error.
std::string AskSecurely(const std::string& url, CertificateCheck check) {
    const auto request = New<WebRequest>(url);
    if (check) request->SetCertificateCheck(std::move(check));
    request->Start();
    while (!request->IsDone()) {
        FrameLoop::RunFrame(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return request->Result() == WebResult::Success ? std::string(request->Text()) : request->Error();
}

constexpr const char* c_refused = "Destination host has an erroneous SSL certificate";

TEST(CertificateCheck, DecidesAfterSeeingWhatTheServerShows) {
    const auto greet = [](httplib::Server& http) {
        http.Get("/", [](const auto&, auto& response) { response.set_content("hello", "text/plain"); });
    };
    // The second server's certificate is made out to another name, so isForHost becomes false when
    // it is asked.
    const server::SecureHost host(greet), other(greet, "other.example");
    EXPECT_EQ(AskSecurely(host.Url(), nullptr), c_refused) << "nobody knows the authority";

    ServerCertificate shown;
    // Accepts whatever it is shown and keeps a copy for the checks below.
    const auto look = [&](const ServerCertificate& certificate) {
        shown = certificate;
        return true;
    };
    EXPECT_EQ(AskSecurely(host.Url(), look), "hello");
    EXPECT_EQ(shown.host, "127.0.0.1");
    EXPECT_EQ(shown.trust, CertificateTrust::UnknownAuthority);
    EXPECT_TRUE(shown.isForHost);
    EXPECT_EQ(shown.thumbprints, std::vector{host.Thumbprint()});
    EXPECT_EQ(AskSecurely(other.Url(), look), "hello");
    EXPECT_FALSE(shown.isForHost);

    EXPECT_EQ(AskSecurely(host.Url(), [](const auto&) { return false; }), c_refused);
    // A check that throws counts as a refusal.
    EXPECT_EQ(AskSecurely(host.Url(), [](const auto&) -> bool { throw 1; }), c_refused);
    EXPECT_EQ(AskSecurely(host.Url(), nullptr), c_refused) << "no connection of a laxer request is used";
    WebRequest::SetCommonCertificateCheck(look);
    EXPECT_EQ(AskSecurely(host.Url(), nullptr), "hello");
    // The common check is shared by later requests, so it is taken away again.
    WebRequest::SetCommonCertificateCheck(nullptr);
}

}  // namespace
}  // namespace platform
