/*
 * Checks the parts of a download without real content: the counting of bundles and bytes,
 * cancelling, failures, the speed measure, the checks on catalogs, the request queue and the log
 * of names. The bundle tests put a slow provider in the place of the real one; it hands out
 * progress frame by frame under virtual time, so the counts come out the same in each run. The
 * queue test runs against a small local server instead.
 */
#include <gtest/gtest.h>

#include "assets/catalog/BundleDownload.h"
#include "assets/catalog/ContentCatalog.h"
#include "assets/catalog/CustomAssetBundleProvider.h"
#include "assets/catalog/CustomCaching.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "assets/catalog/WebRequestQueue.h"
#include "platform/crypto/Deflate.h"
#include "platform/task/Waits.h"
#include "tests/assets/catalog/ContentHost.h"

namespace game::assets::test {
namespace {

// Bundles that arrive in steps when the test says so.
class SlowProvider final : public Object, public Implements<IContentProvider> {
public:
    Task<Ref<Object>> Provide(ContentLocationRef location, const Type&, std::vector<Ref<Object>>,
                              std::function<void(float)> progress) override {
        // Counted before the first wait, so that all bundles under way at the same time are seen
        // and the highest number is kept.
        most = std::max(most, ++running);
        // The fraction falls from a half to a quarter on purpose, as when a download starts again.
        // Each step takes a frame.
        for (const float fraction : {0.5f, 0.25f, 1.0f}) {
            co_await wait::Yield();
            if (location->primaryKey == broken) throw IOException("broken");
            if (progress) progress(fraction);
        }
        --running;
        ++provided;
        co_return New<Object>();
    }
    int running = 0, most = 0, provided = 0;
    std::string broken;
};

class Downloading : public testing::Test {
protected:
    void SetUp() override {
        Time::UseVirtualTime(true);
        CustomCaching::Init();
        _provider = New<SlowProvider>();
        // Registered under the real provider's name, so that loading a bundle ends up here and no
        // request goes out.
        Catalogs::SetProvider(CustomAssetBundleProvider::EncryptedName, _provider);
        Catalogs::SetProperty(PropertyNameRuntimeHostAndPath, "http://127.0.0.1:1");
        // 30 texts with a bundle of their own, of 100 bytes, and one that all need, of 1000.
        ContentCatalog catalog{{{"shared", "shared.bundle", "1", 1000}}, {}};
        for (int i = 0; i < 30; ++i) {
            const auto name = std::to_string(i);
            catalog.Bundles.push_back({name, name, "1", 100});
            // The index is i + 1 because the shared bundle has index 0. The text "7.txt" thus
            // needs bundle 8, which is called "7", and bundle 0.
            catalog.Files.push_back({name + ".txt", {i + 1, 0}});
            _keys.push_back(name);
        }
        _locator = New<ContentCatalogLocator>("test", "1", catalog);
        Catalogs::Add(_locator);
    }
    void TearDown() override {
        Catalogs::Remove(*_locator);
        FrameLoop::EndAllWaits();
        Time::UseVirtualTime(false);
    }
    Task<> Download(BundleDownload::Report report = nullptr) {
        return BundleDownload::Run(BundleDownload::GetDownloadRequiredBundleInfos(_keys),
                                   std::make_shared<DownloadVelocity>(), std::move(report), {});
    }

    const ::test::TemporaryFolder _data;
    const ::test::Environment _dataFolder{"GAME_DATA_FOLDER", _data.Path()};
    Ref<SlowProvider> _provider;
    Ref<ContentCatalogLocator> _locator;
    std::vector<std::string> _keys;
};

TEST_F(Downloading, CountsEveryBundleOnceAndLoadsTwentyAddressesAtATime) {
    std::vector<ProgressData> reports;
    Await(Download([&](const auto& progress) { reports.push_back(progress); }));
    // 30 bundles of 100 bytes and the shared one of 1000 make 4000. The shared one counts once
    // although 30 texts need it, which also gives 31 loads and not 60.
    EXPECT_EQ(reports.front().Total, 4000);
    EXPECT_EQ(reports.back().Downloaded, 4000);
    EXPECT_EQ(_provider->provided, 31);
    EXPECT_EQ(_provider->most, 21) << "the first address has two";
    int64_t most = 0;
    // A bundle of 100 bytes reports 50, then 25, then 100. If the step back were not taken off the
    // sum, the total would rise above 4000.
    for (const auto& report : reports) most = std::max(most, report.Downloaded);
    EXPECT_EQ(most, 4000) << "a download that starts again is counted back";
}

TEST_F(Downloading, AReportMayCancelIt) {
    const CancellationTokenSource source;
    const auto count = std::make_shared<int>(0);
    const auto download = BundleDownload::Run(
        BundleDownload::GetDownloadRequiredBundleInfos(_keys), std::make_shared<DownloadVelocity>(),
        [source, count](const auto& progress) {
            if (progress.Downloaded > 0) source.Cancel();
            ++*count;
        },
        source.Token());
    FrameLoop::RunFrames(10);
    EXPECT_TRUE(download.IsCanceled());
    // One report has no bytes yet, and the next one cancels. No further report may follow,
    // although ten frames are run.
    EXPECT_EQ(*count, 2);
}

TEST_F(Downloading, AListenerThatFailsDisturbsNobodyElse) {
    // Both loads ask for the same bundle, and the first one's listener throws at its first
    // progress. Both must still get the same object.
    const auto bundle = BundleDownload::GetDownloadRequiredBundleInfos({"1"}).front().assetBundleLocation;
    const auto first = Catalogs::LoadDependency(
        bundle, [](float) { throw InvalidOperationException("The screen is gone"); });
    const auto second = Catalogs::LoadDependency(bundle);
    EXPECT_EQ(Await(first), Await(second));
}

TEST_F(Downloading, EndsWithTheFirstFailureAndRefusesDoubledKeys) {
    _provider->broken = "7";
    EXPECT_THROW(Await(Download()), IOException);
    // An unknown key just gives no bundles, while a key given twice is an error of the caller and
    // throws.
    EXPECT_TRUE(BundleDownload::GetDownloadRequiredBundleInfos({"unknown"}).empty());
    EXPECT_THROW(BundleDownload::GetDownloadRequiredBundleInfos({"1", "1"}), ArgumentException);
}

TEST(DownloadVelocity, CountsTheLastThirtyFramesInWhichBytesCame) {
    Time::UseVirtualTime(true);
    DownloadVelocity velocity;
    velocity.Begin();
    EXPECT_EQ(velocity.Add(0), 0);
    FrameLoop::RunFrame(0.5f);
    velocity.Add(1000);
    FrameLoop::RunFrame(0.5f);
    velocity.Add(2000);
    FrameLoop::RunFrame(0.5f);
    // 3000 bytes came in 1.5 seconds, which makes 2000 a second; the last half second counts
    // although it brought nothing.
    EXPECT_FLOAT_EQ(velocity.Add(0), 2000);
    // 31 frames are enough to push out the large amounts from before. The last 30 hold 1500 bytes
    // in 15 seconds, so 100 a second remain.
    for (int i = 0; i < 31; ++i) {
        FrameLoop::RunFrame(0.5f);
        velocity.Add(50);
    }
    EXPECT_FLOAT_EQ(velocity.Add(0), 100);
    Time::UseVirtualTime(false);
}

TEST(ContentCatalogLocator, RefusesCatalogsThatLeadOutOfTheCache) {
    // A bundle's name becomes a file name in the cache, so separators, the parent folder and an
    // empty name are refused when the locator is made.
    for (const char* name : {"../x", "a/b", "a\\b", "..", ""}) {
        EXPECT_THROW((void)New<ContentCatalogLocator>("c", "1", ContentCatalog{{{name, "f", "1", 1}}, {}}),
                     InvalidDataException)
            << name;
    }
    // The file refers to bundle 0 of an empty list, and such an index must be refused as well.
    EXPECT_THROW((void)New<ContentCatalogLocator>("c", "1", ContentCatalog{{}, {{"a.txt", {0}}}}),
                 InvalidDataException);
}

TEST(WebRequestQueue, SendsInOrderAndNeverMoreThanAllowed) {
    std::atomic<int> running = 0, most = 0;
    std::vector<std::string> order;
    server::HttpHost host([&](httplib::Server& http) {
        http.Get("/(.*)", [&](const auto& request, auto&) {
            most = std::max(most.load(), ++running);
            order.push_back(request.matches[1]);
            // Keeps each request open for a while, so that a second one sent too early would
            // overlap and raise the highest count.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            --running;
        });
    });
    EXPECT_THROW(WebRequestQueue::SetMaxConcurrentRequests(0), ArgumentException);
    WebRequestQueue::SetMaxConcurrentRequests(1);
    std::vector<Task<>> sent;
    for (const char* name : {"/a", "/b", "/c"})
        sent.push_back(WebRequestQueue::Send(New<WebRequest>(host.Url(name))));
    Await(wait::All(sent));
    // The limit holds for the whole process and would otherwise slow down the tests that follow.
    WebRequestQueue::SetMaxConcurrentRequests(WebRequestQueue::DefaultMaxRequest);
    EXPECT_EQ(most, 1);
    EXPECT_EQ(order, (std::vector<std::string>{"a", "b", "c"}));
}

TEST(ReleasedAssetNameLogger, KeepsTheLastFive) {
    // Six names go into a log of five, so "a" drops out. The empty name is kept as "Unknown".
    for (const char* name : {"a", "b", "c", "d", "e", ""}) ReleasedAssetNameLogger::Log(name);
    std::string names;
    // An entry is the name, " : " and something that begins with a 2; cutting there leaves the
    // name alone.
    for (const auto& entry : ReleasedAssetNameLogger::GetLog()) names += entry.substr(0, entry.find(" : 2"));
    // The log may begin at any of its five places, so the names are written twice in a row.
    // "deUnknownbc", for example, holds "bcdeUnknown" only when it is doubled.
    EXPECT_NE((names + names).find("bcdeUnknown"), std::string::npos) << names;
}

}  // namespace
}  // namespace game::assets::test
