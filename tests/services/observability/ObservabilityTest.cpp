/*
 * Tests monitoring through ObservabilityKit and NewRelicReporter, and the frame-rate windows of
 * GameInteraction. The reporter hands its records to a telemetry double, which either keeps them
 * or throws, so a test sees what was told or why the setup failed. The interaction test runs on
 * virtual time, which makes its frame lengths exact.
 */
#include <gtest/gtest.h>

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "platform/scene/EngineScene.h"
#include "platform/sdk/Monitoring.h"
#include "platform/task/Time.h"
#include "services/observability/GameInteraction.h"
#include "services/observability/NewRelicReporter.h"
#include "tests/services/support/RecordedServices.h"

namespace game::services {
namespace {

TEST(NewRelicReporter, TellsEachUserOnceAndWhatIsRecorded) {
    const auto records = New<test::RecordingTelemetry>();
    Sdk<IMonitoring>::Set(New<LocalMonitoring>(records));
    const auto reporter = New<NewRelicReporter>();
    ObservabilityKit::Setup(reporter);
    ObservabilityKit::RecordLogger("too early");
    ObservabilityKit::Begin();
    // Four ids give two user records: the repeated "a" and the empty id add none.
    for (const char* user : {"a", "a", "b", ""}) {
        ObservabilityKit::UserMetaData().SetUserId(user);
        FrameLoop::RunFrame(0.02f);
    }
    ObservabilityKit::RecordLogger("step", {{"time", 5}});
    ObservabilityKit::RecordHttpTransaction({.url = "u", .endMilliSecs = 12.9, .statusCode = 200});
    EXPECT_EQ(records->Names(), (std::vector<std::string>{"start", "user", "user", "step", "http"}));
    // The fraction is cut off, not rounded: 12.9 becomes 12.
    EXPECT_EQ(records->Last("http")["end"], Value(12));
    reporter->Dispose();
    ObservabilityKit::RecordLogger("too late");
    // Still the five names listed above, so the call after Dispose added nothing.
    EXPECT_EQ(records->records.size(), 5u);
    ObservabilityKit::End();
    FrameLoop::RunFrame(0.02f);
    Sdk<IMonitoring>::Set(nullptr);
}

class HeardLog final : public Object, public Implements<ILogHandler> {
public:
    // Only the latest entry is kept, which is enough because each setup below is checked right
    // after it ran.
    void Handle(LogEntry entry) override { last = entry.Text(); }
    std::string last;
};

struct BrokenTelemetry final : Object, Implements<ITelemetry> {
    void Record(std::string_view, const PropertyMap&) override { throw IOException("no agent"); }
    void Flush() override {}
};

TEST(NewRelicReporter, SaysWhyItCannotBeSetUp) {
    const test::TemporaryFolder content;
    const test::Environment contentFolder("GAME_CONTENT_FOLDER", content.Path());
    Directory::Create(content / "builtin");
    const auto log = New<HeardLog>();
    Log::SetHandler(log);
    Sdk<IMonitoring>::Set(New<LocalMonitoring>(New<BrokenTelemetry>()));
    // JSON null and cut-off JSON are both reported as an invalid setting. The third text is a
    // valid object, so the setup gets as far as the telemetry, whose exception text ends the
    // message.
    for (const auto& [setting, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"null", "[NewRelicReporter] observabilitykit-setting is invalid"},
             {"{\"androidToken\"", "[NewRelicReporter] observabilitykit-setting is invalid"},
             {"{\"androidToken\": \"a\"}", "NewRelicReporter SetUp failed: no agent"}}) {
        // The setting is written anew for each case, and a new reporter reads it.
        File::WriteSafely(content / "builtin/observabilitykit-setting.json", BytesOf(setting));
        New<NewRelicReporter>()->SetUp();
        EXPECT_EQ(log->last, expected);
    }
    Sdk<IMonitoring>::Set(nullptr);
    Log::SetHandler(nullptr);
}

TEST(GameInteraction, MeasuresWindowsOfItsLength) {
    EngineScene::Create("Scenes/Test");
    Time::UseVirtualTime(true);
    const auto kernel = GameInteractionMeasurementKernel::Create();
    FrameLoop::RunFrame(0.25f);
    {
        const auto interaction = New<GameInteraction>("scroll", 0.5f, kernel);
        // 64 frames of 1/64 s fill two windows of 0.5 s at 64 frames a second; the two frames of
        // 0.25 s fill a third at 4. Hence three windows, a histogram of {4: 1, 64: 2} and a
        // minimum of 4. These lengths are exact in binary, so no rounding shifts a window's edge.
        for (int i = 0; i < 64; ++i) FrameLoop::RunFrame(1 / 64.0f);
        for (int i = 0; i < 2; ++i) FrameLoop::RunFrame(0.25f);
        EXPECT_EQ(interaction->TotalWindowCount(), 3);
        EXPECT_EQ(interaction->Histogram(), (std::map<int, int>{{4, 1}, {64, 2}}));
        EXPECT_EQ(interaction->MinFrameRate(), 4);
    }
    // One more frame for the kernel after the test has let go of its interaction.
    FrameLoop::RunFrame(0.25f);
    Time::UseVirtualTime(false);
    EngineScene::EndAll();
}

}  // namespace
}  // namespace game::services
