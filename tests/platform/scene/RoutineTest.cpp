#include "platform/scene/Routine.h"

#include <gtest/gtest.h>

#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"

namespace platform {
namespace {

class Ticker final : public Component {
public:
    int ticks = 0;
    Routine StartTicking() {
        return Routine::Start(this, [this](CancellationToken token) -> Task<> {
            for (; ticks < 100; co_await wait::Yield(LoopTiming::UpdateEnd, token)) ++ticks;
        });
    }
};

TEST(Routine, StopsWithItsObjectButNotWithItsDisabledComponent) {
    const std::pair<const char*, std::function<void(Ptr<Ticker>)>> ends[] = {
        {"deactivated", [](Ptr<Ticker> ticker) { ticker->GetSceneObject()->SetActive(false); }},
        {"component destroyed", [](Ptr<Ticker> ticker) { DestroyNow(ticker); }},
        {"object destroyed", [](Ptr<Ticker> ticker) { DestroyNow(ticker->GetSceneObject()); }},
    };
    for (const auto& [name, end] : ends) {
        const auto ticker = SceneObject::Create("ticker")->AddComponent<Ticker>();
        auto routine = ticker->StartTicking();
        auto other = ticker->StartTicking();
        EXPECT_EQ(ticker->ticks, 2) << "the first step runs at once";
        other.Stop();
        ticker->SetEnabled(false);
        FrameLoop::RunFrame(0.1f);
        EXPECT_EQ(ticker->ticks, 3);
        EXPECT_TRUE(routine.IsRunning());

        const auto kept = Ref<Ticker>::Share(ticker);
        end(ticker);
        EXPECT_FALSE(routine.IsRunning()) << name;
        FrameLoop::RunFrames(2);
        EXPECT_EQ(kept->ticks, 3) << name;
    }

    const auto inactive = SceneObject::CreateInactive("inactive")->AddComponent<Ticker>();
    EXPECT_FALSE(inactive->StartTicking().IsRunning());
    EXPECT_EQ(inactive->ticks, 0);
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
}

}  // namespace
}  // namespace platform
