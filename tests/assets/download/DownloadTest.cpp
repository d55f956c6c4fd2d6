/*
 * Runs the loader and the downloader against a local web server, a virtual address scheme and
 * files in a temporary folder. The fixture's helpers start a request and run frames until it
 * reports its end; the tests then compare text, status, error message and what lies in the target
 * file. The last tests turn to the certificate manager, a shared instance that decides by keys for
 * host names, first by direct questions and then through a real secure host.
 */
#include <gtest/gtest.h>

#include "assets/download/CertificateValidationManager.h"
#include "assets/download/WebDownload.h"
#include "platform/crypto/Deflate.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Waits.h"
#include "server/host/HttpHost.h"
#include "server/host/SecureHost.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::assets {
namespace {

using ::test::RunFramesUntil;

class Loading : public testing::Test {
protected:
    void SetUp() override {
        Directory::Create(_folder / "builtin");
        File::WriteAllBytes(_folder / "builtin/title.txt", BytesOf("Title"));
    }
    void TearDown() override {
        // The callback is static and would otherwise go on to answer virtual addresses in the next
        // test.
        WWWResources::SetVirtualSchemeProcess(nullptr);
        FrameLoop::EndAllWaits();
    }
    static Ref<WWWResources> Load(WebRequestData request) {
        const auto loader = New<WWWResources>(std::move(request));
        RunFramesUntil([&] { return loader->IsDone(); });
        return loader;
    }
    Ref<WebDownload> Download(const std::string& url, WebDownload::Option option = {},
                              std::string method = {}) {
        const auto download =
            New<WebDownload>(WebRequestData{url, std::move(method)}, _folder / "target", option);
        RunFramesUntil([&] { return download->IsCompleted(); });
        return download;
    }
    std::string Target() {
        // "none" tells a missing file from an empty one.
        return File::Exists(_folder / "target") ? File::ReadAllText(_folder / "target") : "none";
    }

    // The members are built in this order: the folder first, then the variable that takes its
    // path, then the host. They go in reverse, so the host ends before the folder does.
    const ::test::TemporaryFolder _folder;
    const ::test::Environment _content{"GAME_CONTENT_FOLDER", _folder.Path()};
    server::HttpHost _host{[this](httplib::Server& http) {
        http.Get("/long", [](const auto&, auto& response) {
            response.set_content(std::string(300'000, 'x'), "application/octet-stream");
        });
        http.Get("/packed", [](const auto&, auto& response) {
            const auto packed = Deflate(Bytes(300'000, 'x'), DeflateFormat::Gzip);
            response.set_header("Content-Encoding", "gzip");
            response.set_content(std::string(packed.begin(), packed.end()), "application/octet-stream");
        });
        http.Get("/empty", [](const auto&, auto& response) { response.set_content("", "text/plain"); });
        http.Get("/moved", [](const auto&, auto& response) { response.set_redirect("/late"); });
        http.Get("/late", [this](const auto&, auto& response) {
            _host.Pause(std::chrono::milliseconds(50));
            response.set_content("late", "text/plain");
        });
        http.Get("/same", [](const auto&, auto& response) { response.status = 304; });
        http.Get("/other", [](const auto&, auto& response) { response.status = 204; });
        http.Get("/stall", [this](const auto&, auto& response) {
            // Announces 20 bytes, sends 10 and then stalls for 5 seconds: enough for a progress of
            // one half, a copy timeout and a cancel.
            response.set_content_provider(20, "text/plain", [this](size_t offset, size_t, auto& sink) {
                return offset == 0 ? sink.write("0123456789", 10) : _host.Pause(std::chrono::seconds(5));
            });
        });
        http.Post("/echo", [](const auto& request, auto& response) {
            response.set_content(request.get_header_value("Content-Type") + " " + request.body, "text/plain");
        });
    }};
};

TEST_F(Loading, OneLoaderReadsEveryKindOfAddress) {
    WWWResources::SetVirtualSchemeProcess([](const Uri& uri, const auto&) -> std::optional<Bytes> {
        // A throw in the callback must not leave the loader waiting: the case with ?fail below
        // expects it to end.
        if (uri.Query() == "?fail") throw std::out_of_range("failed");
        const auto text = uri.Path();
        return Bytes(text.begin(), text.end());
    });
    const auto file = _folder / "builtin/title.txt";
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {"resources://title?v=3", "Title", ""},
        {"resources_async://title", "Title", ""},
        {"resources://missing", "", "TextAsset is null"},
        {"virtual://a/b", "/b", ""},
        {"virtual://a/b?fail", "", ""},
        {"file://" + file + "?x=1", "Title", ""},
        {file, "Title", ""},
        {_host.Url("/missing"), "", "HTTP/1.1 404 Not Found"},
        {_host.Url("/long"), std::string(300'000, 'x'), ""},
    };
    for (const auto& [url, text, error] : cases) {
        const auto loader = Load({url});
        EXPECT_EQ(loader->Text(), text) << url;
        EXPECT_EQ(loader->Error(), error) << url;
        EXPECT_EQ(loader->GetSize(), static_cast<int64_t>(text.size())) << url;
    }
    EXPECT_TRUE(New<WWWResources>("resources://title")->IsDone()) << "at once";
    EXPECT_NE(Load({.Url = _host.Url(), .RequestHeaders = {{"Host", "other"}}})->Error(), "");
    const auto posted = Load({.Url = _host.Url("/echo"), .PostData = Bytes{'a', '=', '1'}});
    EXPECT_EQ(posted->Text(), "application/x-www-form-urlencoded a=1");
    EXPECT_EQ(posted->GetResponseStatusCode(), 200);
}

TEST_F(Loading, ADownloadIsWholeOrLeavesNothing) {
    EXPECT_FALSE(Download(_host.Url("/long"))->IsError());
    EXPECT_EQ(Target(), std::string(300'000, 'x'));
    EXPECT_EQ(Download(_host.Url("/moved"))->ErrorMessage(), "");
    EXPECT_EQ(Target(), "late") << "the answer that counts is the last one";
    EXPECT_FALSE(Download(_host.Url("/empty"))->IsError());
    EXPECT_EQ(Target(), "");
    EXPECT_EQ(Download("virtual://nobody")->ErrorMessage(), "WWWResources bytes is null");
    EXPECT_EQ(Download(_host.Url("/missing"))->ErrorMessage(), "HTTP/1.1 404 Not Found");
    // 204 is a success in HTTP, but without a body to store it counts as a failure here.
    EXPECT_EQ(Download(_host.Url("/other"))->ErrorMessage(), "WebResponseProxy Status:NoContent");
    EXPECT_EQ(Download(_host.Url("/stall"), {.CopyTimeout = 100})->ErrorMessage(), "Copy Timeout");
    EXPECT_EQ(Download(_folder / "missing")->ErrorMessage(), "File not found");
    EXPECT_EQ(Target(), "") << "as it was before the failures";
    EXPECT_FALSE(Download(_folder / "builtin/title.txt")->IsError());
    EXPECT_EQ(Target(), "Title");

    const auto same = Download(_host.Url("/same"));
    EXPECT_EQ(same->ResponseStatusCode(), 304);
    // 304 is no error, yet it brings no body; the target keeps "Title", as it does for the HEAD
    // requests below.
    EXPECT_FALSE(same->IsError());
    const auto head = Download(_host.Url("/long"), {.GetResponseHeader = true}, "HEAD");
    EXPECT_TRUE(head->ResponseHeader().Contains("Content-Type"));
    EXPECT_FALSE(head->IsError());
    EXPECT_EQ(Download(_host.Url("/missing"), {}, "HEAD")->ErrorMessage(), "HTTP/1.1 404 Not Found");
    EXPECT_TRUE(Download("http://127.0.0.1:1/", {}, "HEAD")->IsError()) << "nobody answers there";
    EXPECT_EQ(Target(), "Title");
    // The search does not go into builtin, so the 1 is the target alone and no partial file is
    // left over from the failures.
    EXPECT_EQ(Directory::GetFiles(_folder.Path()).size(), 1u);
}

TEST_F(Loading, ADownloadIntoAMissingFolderEndsAsWell) {
    for (const auto& url : {_host.Url("/long"), _folder / "builtin/title.txt"}) {
        // The folder is not created for the caller. Both the web and the file route must end with
        // an error, else whoever waits for IsCompleted waits for ever.
        const auto download = New<WebDownload>(WebRequestData{url}, _folder / "missing/target");
        RunFramesUntil([&] { return download->IsCompleted(); });
        EXPECT_TRUE(download->IsCompleted() && download->IsError()) << url;
    }
}

TEST_F(Loading, APackedBodyCountsAsWhatItHolds) {
    const auto download = Download(_host.Url("/packed"));
    EXPECT_EQ(Target(), std::string(300'000, 'x'));
    // The total is that of the unpacked bytes, so received and total are in the same measure and
    // Progress reaches 1.
    EXPECT_EQ(download->ProgressTotalBytes(), 300'000);
    EXPECT_FLOAT_EQ(download->Progress(), 1);
    EXPECT_EQ(Load({_host.Url("/packed")})->GetSize(), 300'000);
}

TEST_F(Loading, ACancelledDownloadCountsAsEndedAtOnce) {
    const auto download = New<WebDownload>(WebRequestData{_host.Url("/stall")}, _folder / "target");
    RunFramesUntil([&] { return download->ProgressReceivedBytes() == 10; });
    EXPECT_FLOAT_EQ(download->Progress(), 0.5f);
    download->Cancel();
    EXPECT_TRUE(download->IsCompleted() && download->IsCancelled());
    // Cancel reports the end at once, but the partial file goes later, so frames have to run
    // before the folder is empty.
    RunFramesUntil([&] { return Directory::GetFiles(_folder.Path()).empty(); });
    EXPECT_EQ(Target(), "none");
}

TEST_F(Loading, CertificatesAreJudgedByTheKeysOfTheirHosts) {
    using enum CertificateTrust;
    const auto manager = CertificateValidationManager::GetInstance();
    const auto check = [&](const char* host, CertificateTrust trust, bool isForHost = true) {
        return manager->CheckCertificateValidation({host, trust, isForHost, {"LEAF", "ROOT"}});
    };
    // Without a key for the host, a trusted certificate and a matching host name are both needed.
    EXPECT_TRUE(check("a.b.c", Trusted));
    EXPECT_FALSE(check("a.b.c", Trusted, false));
    EXPECT_FALSE(check("a.b.c", UnknownAuthority));

    manager->AddKey("*.c", "*", false);
    EXPECT_TRUE(check("a.b.c", Invalid, false)) << "any, even for another host";
    // *.b.c is nearer to a.b.c than *.c, so the "*" of *.c no longer helps, and OTHER is neither
    // LEAF nor ROOT.
    manager->AddKeys("*.b.c", {"OTHER"});
    EXPECT_FALSE(check("a.b.c", Trusted)) << "the nearest name decides alone";
    // A second key for the same name joins OTHER. ROOT is in the chain, which makes up for an
    // unknown authority but not for an invalid certificate or a wrong host.
    manager->AddKey("*.b.c", "ROOT", false);
    EXPECT_TRUE(check("a.b.c", UnknownAuthority));
    EXPECT_FALSE(check("a.b.c", Invalid)) << "it need not have signed";
    EXPECT_FALSE(check("a.b.c", Trusted, false));
    // The exact name comes before *.b.c, and its single key, leaf, does not admit the chain of
    // LEAF and ROOT. Once it is removed, *.b.c decides again.
    manager->AddKey("a.b.c", "leaf");
    EXPECT_FALSE(check("a.b.c", Trusted));
    EXPECT_TRUE(manager->RemoveKey("a.b.c", "leaf"));
    EXPECT_EQ(manager->RemoveKeys("a.b.c", {"leaf"}), 0);
    EXPECT_TRUE(check("a.b.c", Trusted));

    // From here decisions may be reused for 30 seconds; the next calls check that a different
    // chain and a cleared key list are judged anew.
    manager->SetValidCacheTimeSec(30);
    EXPECT_TRUE(check("a.b.c", Trusted));
    EXPECT_FALSE(manager->CheckCertificateValidation({"a.b.c", Trusted, true, {"NEW"}}))
        << "another certificate";
    manager->ClearKey();
    EXPECT_FALSE(check("a.b.c", Invalid)) << "what was decided by other keys is forgotten";
    // The manager is shared, so the time is set back for the tests after this one.
    manager->SetValidCacheTimeSec(0);
}

TEST_F(Loading, DownloadsFromHostsWhoseCertificateIsAKey) {
    const server::SecureHost host([](httplib::Server& http) {
        http.Get("/", [](const auto&, auto& response) { response.set_content("secret", "text/plain"); });
    });
    // Without a key the host's certificate is refused; its thumbprint, added as a key, is enough
    // to let the same address through.
    EXPECT_TRUE(Download(host.Url())->IsError());
    CertificateValidationManager::GetInstance()->AddKey("127.0.0.1", host.Thumbprint(), false);
    EXPECT_FALSE(Download(host.Url())->IsError());
    EXPECT_EQ(Target(), "secret");
    CertificateValidationManager::GetInstance()->ClearKey();
}

}  // namespace
}  // namespace game::assets
