/*
 * Tests when the task of OpenOnSystemCanvas ends: after the back button, with the shop left open
 * or closed along with the age setting, and after the age view is destroyed. The fixture binds a
 * system canvas and a layer root in a container. Open presents a page as the shop, opens the age
 * setting over it and returns the unfinished task. Callbacks write to `told`, so its text shows
 * which ran and in what order.
 */
#include "platform/container/Container.h"
#include "screens/settings/AgeSetting.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {
namespace {

class AgeSettingOpener : public ui::PaintedStage {
protected:
    struct Page final : ui::RZUIViewControllerOf<ui::RZUIView> {};

    AgeSettingOpener() {
        layers = New<ui::StageLayers>(MakePlace("Post"));
        system = MakePlace("System")->AddComponent<ui::RZUICanvas>();
        container->Bind<ui::RZUICanvas>().Instance(system);
        container->Bind<ui::IUILayerRoot>().Instance(Ptr<ui::StageLayers>(layers));
        container->BindFactory<AgeSettingViewController>();
        container->BindFactory<AgeConfirmViewController>();
        opener = container->Make<AgeSettingViewOpener>();
    }
    // Over a shop's screen.
    Task<> Open(bool isParentDissWhenBack) {
        const auto shopPage = New<Page>();
        shop = shopPage;
        test::Await(system->RootViewController()->PresentModally(shopPage));
        auto opened = opener->OpenOnSystemCanvas(
            shop, [this] { told += "back "; }, isParentDissWhenBack);
        player.Wait(1);
        EXPECT_FALSE(opened.IsCompleted());
        return opened;
    }

    Ref<Container> container = New<Container>("Test");
    Ref<ui::StageLayers> layers;
    Ptr<ui::RZUICanvas> system;
    Ref<AgeSettingViewOpener> opener;
    Ptr<ui::RZUIViewController> shop;
    std::string told;
};

TEST_F(AgeSettingOpener, TheBackButtonCanCloseTheShopToo) {
    for (const bool isShopClosed : {false, true}) {
        const auto opened = Open(isShopClosed);
        // Writes behind "back " in told, so "back closed" also proves that the shop goes after the
        // back callback has run.
        shop->OnUnLoad([this] { told += "closed"; });
        player.PressBack();
        player.WaitFor("the end", [&] { return opened.IsCompleted(); });
        player.Wait(1);
        EXPECT_EQ(told, isShopClosed ? "back closed" : "back ");
        if (!isShopClosed) test::Await(shop->Dismiss());
        player.Wait(1);
        // Cleared after the shop is gone, because its unload callback may still write "closed".
        told.clear();
    }
}

TEST_F(AgeSettingOpener, AScreenThatIsDestroyedEndsItToo) {
    const auto opened = Open(false);
    DestroyNow(system->GetSceneObject()->FindDeep("AgeSettingViewController"));
    player.WaitFor("the end", [&] { return opened.IsCompleted(); });
    // Nobody pressed back, so the task has to end without running the back callback.
    EXPECT_EQ(told, "");
}

}  // namespace
}  // namespace game::screens
