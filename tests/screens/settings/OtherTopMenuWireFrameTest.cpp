/*
 * Checks that each route of OtherTopMenuWireFrame gives a task that lasts until the screen it
 * opened is gone. MenuScreens stands in for the real screens: it hands out an empty page and notes
 * in `made` what was asked for and in `screen` which page it was. The test takes one route after
 * another from the canvas's root controller, compares the note, ends the page and waits for the
 * task. The data link opens no page, so it is checked apart.
 */
#include "screens/settings/OtherTopMenuWireFrame.h"

#include "data/records/User.h"
#include "platform/container/Container.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {
namespace {

class MenuPage final : public ui::RZUIViewControllerOf<ui::RZUIView> {};

// One object plays both roles, so the container binds it twice, once for the screens and once for
// the data link.
class MenuScreens final : public Object, public Implements<IOtherTopMenuScreens, IDataLinkRoute> {
public:
    Screen Make(std::string name) {
        const auto page = New<MenuPage>();
        // Both notes hold just the latest request, so a screen has to be ended before the next
        // route is taken.
        made = name;
        screen = page;
        return page;
    }
    Screen GameSetting() override { return Make("game"); }
    Screen LanguageSetting() override { return Make("languages"); }
    Screen LanguageConfirm(EnumLanguage language, const std::string& text) override {
        // The arguments go into the note, which shows that they arrive unchanged: Thai with the
        // text "Thai" gives "language Thai 5".
        return Make("language " + text + " " + std::to_string(static_cast<int>(language)));
    }
    Screen Others() override { return Make("others"); }
    Screen AgeDialog(data::EnumAgeLimitType type) override {
        return Make("age dialog " + std::to_string(static_cast<int>(type)));
    }
    Screen AgeSetting() override { return Make("age"); }
    Screen PossessDiamond() override { return Make("diamonds"); }
    Screen PaidProduct(StoreHistories histories) override {
        return Make("paid " + std::to_string(histories.size()));
    }
    Task<> ToDataLink(Ptr<ui::RZUIViewController>) override {
        made = "link";
        return {};
    }

    std::string made;
    Ptr<ui::RZUIViewController> screen;
};

class OtherTopMenu : public ui::PaintedStage {
protected:
    OtherTopMenu() {
        layers = New<ui::StageLayers>(MakePlace("Post"));
        canvas = MakePlace("Menu")->AddComponent<ui::RZUICanvas>();
        container->Bind<ui::IUILayerRoot>().Instance(Ptr<ui::StageLayers>(layers));
        container->Bind<IOtherTopMenuScreens>().Instance(Ptr<MenuScreens>(screens));
        container->Bind<IDataLinkRoute>().Instance(Ptr<MenuScreens>(screens));
        routes = container->Make<OtherTopMenuWireFrame>();
        parent = canvas->RootViewController();
    }

    Ref<Container> container = New<Container>("Test");
    Ref<ui::StageLayers> layers;
    Ref<MenuScreens> screens = New<MenuScreens>();
    Ptr<ui::RZUICanvas> canvas;
    Ref<OtherTopMenuWireFrame> routes;
    Ptr<ui::RZUIViewController> parent;
};

TEST_F(OtherTopMenu, EveryWayLastsAsLongAsItsScreen) {
    // Each row pairs the expected note with a route. Three histories, for instance, must arrive as
    // "paid 3".
    const struct {
        const char* made;
        std::function<Task<>()> go;
    } c_ways[] = {
        {"game", [&] { return routes->ToGameSetting(parent); }},
        {"languages", [&] { return routes->ToLanguageSetting(parent); }},
        {"language Thai 5", [&] { return routes->ToLanguageConfirm(parent, EnumLanguage::Thai, "Thai"); }},
        {"others", [&] { return routes->ToOtherMenu(parent); }},
        {"age dialog 2", [&] { return routes->ToAgeDialog(parent, static_cast<data::EnumAgeLimitType>(2)); }},
        {"age", [&] { return routes->ToAgeSetting(parent); }},
        {"diamonds", [&] { return routes->ToPossessDiamond(parent); }},
        {"paid 3", [&] { return routes->ToPaidProductHistory(StoreHistories(3), parent); }},
    };
    for (const auto& way : c_ways) {
        const auto gone = way.go();
        player.Wait(1);
        EXPECT_EQ(screens->made, way.made);
        // Checked while the page is still open; a task that ended on presenting would fail here.
        EXPECT_FALSE(gone.IsCompleted()) << way.made;
        // This page is destroyed instead of dismissed, so the task must also end when a screen
        // vanishes without a regular dismissal.
        if (screens->made == "age") {
            DestroyNow(screens->screen->View()->GetSceneObject());
        } else {
            test::Await(screens->screen->Dismiss());
        }
        player.WaitFor("the end", [&] { return gone.IsCompleted(); });
    }
    // No page has to be closed here, so the task can be awaited directly.
    test::Await(routes->ToDataLink(parent));
    EXPECT_EQ(screens->made, "link");
}

}  // namespace
}  // namespace game::screens
