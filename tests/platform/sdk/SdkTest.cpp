#include <gtest/gtest.h>

#include <sstream>
#include <thread>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/sdk/EventAnalytics.h"
#include "platform/sdk/GameServices.h"
#include "platform/sdk/Telemetry.h"
#include "tests/support/TemporaryFolder.h"

namespace platform {
namespace {

struct SdkFolders {
    test::TemporaryFolder folder;
    test::Environment cache{"GAME_CACHE_FOLDER", folder.Path()}, data{"GAME_DATA_FOLDER", folder.Path()};
};

TEST(LocalTelemetry, KeepsTheNewestRecordsInBoundedFiles) {
    SdkFolders folders;
    const auto telemetry = New<LocalTelemetry>("crash");
    const std::string text(100'000, 'x');
    for (int i = 0; i < 50; ++i) telemetry->Record("breadcrumb", {{"number", i}, {"text", text}});
    const auto kept = File::ReadAllText(folders.folder / "telemetry/crash.log");
    EXPECT_NE(kept.find(R"({"record":"breadcrumb","properties":{"number":49,)"), std::string::npos);
    int64_t size = 0;
    for (const auto& file : Directory::GetFiles(folders.folder / "telemetry")) size += File::Size(file);
    EXPECT_LE(size, 2 << 20);
}

TEST(LocalTelemetry, GoesOnWhenTheCacheWasEmptied) {
    SdkFolders folders;
    const auto telemetry = New<LocalTelemetry>("crash");
    telemetry->Record("breadcrumb", {{"number", 1}});
    Directory::Delete(folders.folder / "telemetry");
    telemetry->Record("breadcrumb", {{"text", std::string(2 << 20, 'x')}});
    EXPECT_TRUE(File::Exists(folders.folder / "telemetry/crash.log"));
}

TEST(LocalTelemetry, NeverFailsItsCaller) {
    SdkFolders folders;
    File::WriteAllBytes(folders.folder / "telemetry", {});  // where the folder should be
    const auto telemetry = New<LocalTelemetry>("crash");
    EXPECT_NO_THROW(telemetry->Record("breadcrumb", {}));
}

TEST(LocalTelemetry, TakesRecordsOfSeveralThreads) {
    SdkFolders folders;
    const auto telemetry = New<LocalTelemetry>("crash");
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            for (int k = 0; k < 100; ++k)
                telemetry->Record("breadcrumb", {{"text", std::string(10'000, 'x')}});
        });
    }
    for (auto& thread : threads) thread.join();
    int lines = 0;
    for (const auto& file : Directory::GetFiles(folders.folder / "telemetry")) {
        std::istringstream records(File::ReadAllText(file));
        for (std::string line; std::getline(records, line); ++lines) EXPECT_NO_THROW(ReadJson<Value>(line));
    }
    EXPECT_GT(lines, 100);
}

class RecordingTelemetry final : public Object, public Implements<ITelemetry> {
public:
    void Record(std::string_view what, const PropertyMap& properties) override { records[what] = properties; }
    void Flush() override {}
    PropertyMap records;
};

TEST(LocalEventAnalytics, AddsSuperPropertiesAndSetsUserPropertiesOnce) {
    SdkFolders folders;
    const auto sink = New<RecordingTelemetry>();
    const auto analytics = New<LocalEventAnalytics>(sink);
    analytics->SetSuperProperties({{"environment", "test"}, {"level", 1}});
    analytics->Track("battle", {{"level", 2}});
    EXPECT_EQ(sink->records["battle"], Value(PropertyMap{{"environment", "test"}, {"level", 2}}));
    analytics->SetUserPropertiesOnce({{"first", 1}});
    analytics->SetUserPropertiesOnce({{"first", 2}, {"second", 2}});
    EXPECT_EQ(sink->records["user"], Value(PropertyMap{{"second", 2}}));
    EXPECT_EQ(analytics->DistinctId(), New<LocalEventAnalytics>(sink)->DistinctId());
    EXPECT_EQ(analytics->PresetProperties().At("#distinct_id"), Value(analytics->DistinctId()));
}

TEST(LocalGameServices, SignNobodyInUnlessASettingSaysSo) {
    SdkFolders folders;
    const auto signIn = [&](const char* name, std::string_view settings) {
        File::WriteAllBytes(folders.folder / name, BytesOf(settings));
        const test::Environment file("GAME_SETTINGS", folders.folder / name);
        return New<LocalGameServices>()->SignIn().GetResult();
    };
    EXPECT_EQ(signIn("off.json", R"({"services": {}})"), SignInStatus::Canceled);
    EXPECT_EQ(signIn("on.json", R"({"services": {"platformSignIn": "on"}})"), SignInStatus::Success);
    const auto services = New<LocalGameServices>();
    EXPECT_GT(services->LocalUserId().size(), 32u);
    EXPECT_EQ(services->LocalUserId(), New<LocalGameServices>()->LocalUserId());
}

}  // namespace
}  // namespace platform
