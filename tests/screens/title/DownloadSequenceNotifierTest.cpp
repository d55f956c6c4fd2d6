/*
 * Follows the loading bar through the values that the notifier sends to its listener. The fixture
 * keeps the last ones received, and Run lets time pass in small frames, so no test waits in real
 * time. Phases and their steps are handles that end when disposed.
 */
#include "screens/title/DownloadSequenceNotifier.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/task/FrameLoop.h"
#include "tests/support/Frames.h"

namespace game::screens {
namespace {

using Definition = DownloadSequenceDefinition;

class LoadingBar : public testing::Test {
protected:
    LoadingBar() {
        listener = notifier->SetListener(
            [this](auto, float stateProgress, float progress, const std::string& displayText) {
                whole = stateProgress;
                part = progress;
                text = displayText;
            });
    }
    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) {
            // The notifier is ticked after each frame, since progress over time is only sent on
            // from there.
            FrameLoop::RunFrame(0.02f);
            notifier->Tick();
        }
    }

    Ref<DownloadSequenceNotifier> notifier = New<DownloadSequenceNotifier>();
    AutoReleaseHandle listener;
    // -1 is no possible progress, so it shows that nothing has been received yet.
    float whole = -1, part = -1;
    std::string text;
};

TEST_F(LoadingBar, RunsAfterWhatWasDoneAndNeverStandsStill) {
    const auto phase = notifier->StartSequence(Definition::LoginSequence());
    const auto signin = notifier->StartSubStep("signin");
    signin->Dispose();
    const auto login = notifier->StartSubStep("login");
    Run(0.3f);
    EXPECT_NEAR(part, 4 / 28.5f, 0.01f);
    notifier->UpdateSubStepProgress("login", 0.5f);
    notifier->UpdateSubStepProgress("userdata", 1);  // isn't running
    Run(0.5f);
    EXPECT_NEAR(part, 8 / 28.5f, 0.02f);
    Run(60);
    // Without further news the bar creeps on but stops at 0.95. Only the end of the phase makes it
    // 1.
    EXPECT_NEAR(part, 0.95f, 0.01f);
    phase->Dispose();
    EXPECT_EQ(part, 1);
}

TEST_F(LoadingBar, ShowsDownloadsAsTheyAre) {
    const auto phase = notifier->StartSequence(Definition::AssetCheckSequence());
    const auto step = notifier->StartSubStep("asset_download");
    notifier->UpdateSubStepProgress("asset_download", 0.425f);
    EXPECT_EQ(text, "42.5%");
    // The join makes sure the update has been made before the text is checked. Coming from another
    // thread, it shows only after the next ticks, whereas the one above showed at once.
    std::thread([&] { notifier->UpdateSubStepProgress("asset_download", 0.7f); }).join();
    EXPECT_EQ(text, "42.5%");
    Run(0.1f);
    EXPECT_EQ(text, "70.0%");
    phase->Dispose();
    EXPECT_EQ(text, "100.0%");
}

TEST_F(LoadingBar, TheWholeGoesOnBetweenThePhases) {
    notifier->StartSubStep("login")->Dispose();  // of no phase
    notifier->StartSequence(Definition::FileCheckSequence())->Dispose();
    Run(3);
    EXPECT_FLOAT_EQ(whole, 0.2f);
    const auto last = notifier->StartSequence(Definition::MaxSequence());
    EXPECT_FLOAT_EQ(whole, 0.2f);
    Run(3);
    EXPECT_FLOAT_EQ(whole, 1);
    // Once the listener is gone, the end of the phase no longer reaches part, which stays below 1.
    listener->Dispose();
    last->Dispose();
    EXPECT_LT(part, 1);
}

}  // namespace
}  // namespace game::screens
