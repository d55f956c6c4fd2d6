#include "platform/container/Container.h"
#include "scenes/bindings/WorldAndUIBlockControl.h"
#include "tests/ui/UIStage.h"

namespace game::scenes {
namespace {

class CoveredPage final : public ui::RZUIViewControllerOf<ui::RZUIView> {};
struct FreeMap final : Object, Implements<screens::IInputBlocker> {
    AutoReleaseHandle Block() override {
        return OnRelease([] {});
    }
};

class BlockedScreen : public ui::UIStage {};

TEST_F(BlockedScreen, IsFreeAgainWithTheFirstEndOfAllThatHaveBegun) {
    const auto container = New<Container>("Page");
    container->BindWithInterfaces<CoveredPage, FreeMap, WorldAndUIBlockControl<CoveredPage>>().Single();
    const auto view = container->Resolve<CoveredPage>()->View();
    const auto control = container->Resolve<ui::IScreenInteractionControl>();
    control->ActivityBegin();
    control->ActivityBegin();
    EXPECT_FALSE(view->Interactable() || view->UserInteraction());
    for (int end = 0; end < 2; ++end) {
        control->ActivityEnd();
        EXPECT_TRUE(view->Interactable() && view->UserInteraction());
    }
    control->ActivityBegin();
    EXPECT_FALSE(view->Interactable());
}

}  // namespace
}  // namespace game::scenes
