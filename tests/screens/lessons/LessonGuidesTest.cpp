#include "screens/lessons/LessonGuides.h"

#include <set>

#include "platform/container/Container.h"
#include "platform/task/CompletionSource.h"
#include "tests/battle/flow/SilentPad.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {
namespace {

// Each guide takes a moment to load, as on a busy machine. Nobody touches the pad.
struct SlowGuides final : Object, Implements<ui::IGuideIconProvider, battle::SilentPad> {
    std::set<std::string> shown;

    Task<ui::TutorialGuideHandlerRef> Appear(std::string address, ui::GuideAim, CancellationToken) override {
        co_await wait::Seconds(0.3f, false, LoopTiming::Update, {});
        const auto name = address.substr(address.rfind('_') + 1);
        shown.insert(name);
        co_return std::make_shared<ui::TutorialGuideHandler>([this, name] { shown.erase(name); }, nullptr);
    }
    Task<std::shared_ptr<ui::VirtualPadTutorialGuideHandler>> AppearVirtualPadIcon(
        std::string, ui::GuideAim, CancellationToken) override {
        co_return nullptr;
    }
    Task<std::shared_ptr<ui::TutorialMessageAndTapGuidHandler>> AppearAfterMessage(
        std::string, ui::GuideAim, std::string, CancellationToken) override {
        return {};
    }
    Task<ui::TutorialGuideHandlerRef> AppearWithMessage(std::string, std::string, ui::GuideAim,
                                                        CancellationToken) override {
        return {};
    }
};

class LessonGuidesTest : public ui::UIStage {
protected:
    LessonGuidesTest() {
        const auto system = Canvas::Create("System")->GetSceneObject()->AddComponent<ui::RZUICanvas>();
        container->Bind<ui::RZUICanvas>().Instance(system).WithId("SystemCanvas");
        container->Bind<ui::IGuideIconProvider>().Instance(Ptr<SlowGuides>(provider));
        container->Bind<battle::IVirtualPad>().Instance(Ptr<SlowGuides>(provider));
        container->Bind<LessonGuides>().Single();
        guides = container->Resolve<LessonGuides>();
    }

    Ref<SlowGuides> provider = New<SlowGuides>();
    Ref<Container> container = New<Container>("Test");
    Ptr<LessonGuides> guides;
};

}  // namespace

// Something is explained at any moment of another hint's coming.
TEST_F(LessonGuidesTest, WhoeverExplainsIsTheOnlyOneOnTheScreen) {
    const auto here = []() -> std::optional<Vector3> { return Vector3(); };
    for (const float moment : {0.0f, 0.1f, 0.5f, 3.0f}) {
        const CancellationTokenSource end;
        const auto following = guides->ShowWindowWhile("Following", here, end.Token());
        player.Wait(moment);
        auto attention = guides->TakeAttention();
        const auto late = guides->ShowWindowWhile("Late", here, end.Token());
        const auto swipe = guides->WaitForSwipe("Swipe", {}, {}, end.Token());
        const auto window = test::Await(guides->ShowWindow("Explanation", {}, end.Token()));
        player.Wait(1);
        EXPECT_EQ(provider->shown, std::set<std::string>{"Explanation"}) << "after " << moment;
        window->Dispose();
        attention = nullptr;
        player.Wait(1);
        EXPECT_EQ(provider->shown, std::set<std::string>{"Swipe"}) << "its turn has come";
        CancellationTokenSource(end).Cancel();
        player.Wait(3);
        EXPECT_TRUE(provider->shown.empty());
    }
}

}  // namespace game::screens
