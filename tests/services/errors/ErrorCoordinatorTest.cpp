/*
 * Checks how DefaultErrorCoordinator collects log entries and offers them to its handlers, one
 * entry a frame, the latest handler first. The Handler double writes each offer into the fixture's
 * notes and says through takes whether the entry stops there. NextFrame runs one frame and hands
 * over the notes, so the tests read as a list of what each frame brought.
 */
#include "services/errors/ErrorCoordinator.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "tests/support/Frames.h"

namespace game::services {
namespace {

// Notes what it is told, and takes entries of the given kind.
class Handler final : public Object, public Implements<IErrorHandler> {
public:
    // The notes are held by reference, so the vector has to outlive the handler; the fixture
    // declares it first.
    Handler(std::string name, std::vector<std::string>& notes) : name(std::move(name)), notes(notes) {}
    bool OnLogMessage(const ILogInfo& info) override { return Note("message", info); }
    bool OnLogErrorMessage(const ILogInfo& info) override { return Note("error", info); }
    bool OnLogException(const ILogInfo& info) override { return Note("exception", info); }
    void Dispose() override { notes.push_back(name + " ends"); }

    std::string name;
    std::vector<std::string>& notes;
    bool takes = true;
    std::function<void(const ILogInfo&)> meanwhile;

private:
    bool Note(const std::string& kind, const ILogInfo& info) {
        notes.push_back(name + " " + kind + " " + info.Text());
        // Runs inside the handling, after the note is made, so a test can inspect the entry or log
        // something more from there.
        if (meanwhile) meanwhile(info);
        // False passes the entry on to the next handler, true ends its way here.
        return takes;
    }
};

class ErrorCoordinatorTest : public testing::Test {
protected:
    ErrorCoordinatorTest() { EngineScene::Create("Scenes/Test"); }
    ~ErrorCoordinatorTest() override {
        // The coordinator goes before the scenes end, since it keeps an object named
        // ErrorLogDispatcher in the scene. A test may have disposed it already; a second Dispose
        // does nothing more.
        coordinator->Dispose();
        EngineScene::EndAll();
    }
    std::vector<std::string> NextFrame() {
        FrameLoop::RunFrame(0.02f);
        // Takes the notes and leaves the list empty, so the next call returns only what was added
        // since.
        return std::exchange(notes, {});
    }
    using Notes = std::vector<std::string>;

    Notes notes;
    Ref<Handler> global = New<Handler>("global", notes);
    Ref<DefaultErrorCoordinator> coordinator = New<DefaultErrorCoordinator>(global);
};

TEST_F(ErrorCoordinatorTest, OffersOneFailureAFrameToTheLatestHandlerFirst) {
    ASSERT_TRUE(coordinator->Initialize());
    // Only one coordinator can be active, so the second is refused. The notes are cleared
    // afterwards to start the count afresh.
    EXPECT_FALSE(New<DefaultErrorCoordinator>(New<Handler>("second", notes))->Initialize());
    notes.clear();
    const auto api = New<Handler>("api", notes);
    coordinator->AddHandler(api);
    coordinator->AddHandler(global);  // stays where it is
    api->takes = false;

    // Written from another thread and joined at once; the entry still waits for the next frame on
    // the main thread.
    std::thread([] { Log::Write({LogType::Error, "{0} failed", {"Loading"}, nullptr}); }).join();
    // Brings no note: the frames below go straight from the error to the assert, which arrives as
    // a plain message.
    Log::Warning("no matter");
    Log::Write({LogType::Assert, "odd", {}, nullptr});
    Log::Exception(std::make_exception_ptr(IOException("gone")));
    global->meanwhile = [](const ILogInfo& info) {
        EXPECT_NE(info.StackTrace().find("platform::Log::Write"), std::string::npos) << info.StackTrace();
    };
    EXPECT_EQ(NextFrame(), (Notes{"api error Loading failed", "global error Loading failed"}));
    global->meanwhile = nullptr;
    EXPECT_EQ(NextFrame(), (Notes{"api message odd", "global message odd"}));
    EXPECT_EQ(NextFrame(), (Notes{"api exception IOException: gone", "global exception IOException: gone"}));
    EXPECT_EQ(NextFrame(), Notes{});

    coordinator->Dispose();
    coordinator->Dispose();
    EXPECT_EQ(NextFrame(), (Notes{"api ends", "global ends"}));
    EXPECT_EQ(Log::Handler().Get(), Log::DefaultHandler().Get());
    EXPECT_FALSE(FindSceneObject("ErrorLogDispatcher"));
}

TEST_F(ErrorCoordinatorTest, DropsAHundredMessagesAFrame) {
    ASSERT_TRUE(coordinator->Initialize());
    for (int i = 0; i < 150; ++i) Log::Info("message");
    Log::Error("late");
    EXPECT_EQ(NextFrame(), Notes{});
    // 151 entries wait. The first frame drops 100 messages, the second drops the other 50 and
    // still reaches the error.
    EXPECT_EQ(NextFrame(), Notes{"global error late"});
}

Task<> Fail() {
    // Yields first, so that the failure happens in a later frame, after Forget has let the task
    // go.
    co_await wait::Yield();
    throw IOException("background");
}
Task<> Cancel() {
    co_await wait::Yield();
    throw OperationCanceledException("unwanted");
}

TEST_F(ErrorCoordinatorTest, HearsOfBackgroundWorkThatFailsButNotOfCancelledWork) {
    ASSERT_TRUE(coordinator->Initialize());
    global->meanwhile = [](const ILogInfo& info) {
        // Only the exception triggers a new error. Without this condition the handler would log
        // another one for its own entry, and so on without end. The new entry is queued and
        // offered in a later frame, not inside this one.
        if (info.LogType == LogType::Exception && MessageOf(info.Exception) == "background")
            Log::Error("while handling");
    };
    Cancel().Forget();
    Fail().Forget();
    Notes all;
    for (int i = 0; i < 6; ++i) {
        for (auto& note : NextFrame()) all.push_back(note);
    }
    EXPECT_EQ(all, (Notes{"global exception IOException: background", "global error while handling"}));
}

}  // namespace
}  // namespace game::services
