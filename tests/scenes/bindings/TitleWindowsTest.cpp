#include "framework/scenes/BackButton.h"
#include "remote/account/UserRemoteLogic.h"
#include "screens/account/TitleMenu.h"
#include "screens/routing/ICommonWireFrame.h"
#include "tests/scenes/bindings/MenuStage.h"

namespace game::scenes {
namespace {

// What the start of the game may ask.
class TitleWindows : public MenuStage {};

TEST_F(TitleWindows, NewTermsAreAcceptedOrTheGameStartsAnew) {
    const auto routes = container->Resolve<screens::ICommonWireFrame>();
    const BackButtonHold title, login;
    const auto accepted = routes->ShowRules(home);
    player.WaitToSee("I agree");
    player.Wait(0.5f);
    Picture("rules");
    Back();
    EXPECT_EQ(Notes::Take(), "reboot ");
    EXPECT_FALSE(accepted.IsCompleted());
    Tap("I agree");
    EXPECT_EQ(Notes::Take(), "terms ");
    EXPECT_TRUE(accepted.IsCompleted());
}

TEST_F(TitleWindows, OnlyAYesLeadsToANewVersion) {
    const auto dialog = container->Make<screens::VersionNoticeDialog>();
    for (const char* button : {"Yes", "No", ""}) {
        const auto answer = dialog->ShowVersionNoticeDialog(home);
        player.WaitToSee("New version");
        player.Wait(0.5f);
        Picture("version");
        *button ? Tap(button) : Back();
        EXPECT_EQ(answer.GetResult(), std::string_view(button) == "Yes") << button;
    }
}

}  // namespace
}  // namespace game::scenes
