#include "platform/container/Factory.h"
#include "platform/widget/InputField.h"
#include "screens/account/DataLink.h"
#include "screens/account/PlatformLogin.h"
#include "tests/scenes/bindings/MenuStage.h"

namespace game::scenes {
namespace {

class DataLink : public MenuStage {
protected:
    DataLink() {
        using Args = screens::EmptyTopViewController::Args;
        container->Bind<Args>().Instance(Args{});
        container->Install<DataLinkPageInstaller>();
    }
    void OpenList() {
        flow = container->Resolve<screens::EmptyTopViewController>();
        test::Await(flow->ToDataLinkList(home));
        player.Wait(0.5f);
    }
    void Fill(const char* field, const char* text) {
        player.Find(field)->GetComponent<InputField>()->SetText({});
        player.Type(field, text);
    }

    Ref<screens::EmptyTopViewController> flow;
};

TEST_F(DataLink, APasswordIsKeptAndShownWithItsEndOnly) {
    OpenList();
    Picture("link_ways");
    Tap("Choose a password");
    const struct {
        const char *password, *seen;
    } c_refused[] = {{"", "8 to 16 letters"}, {"1234567", "8 to 16 letters"}};
    for (const auto& each : c_refused) {
        Fill("passwordInputField", each.password);
        Tap("Keep it");
        EXPECT_TRUE(player.Sees("This password can't be used")) << each.password;
        Tap("OK");
    }
    Fill("passwordInputField", "lovelace");
    player.Wait(0.3f);
    Picture("link_password");
    Tap("Keep it");
    EXPECT_TRUE(player.Sees("abc123"));
    EXPECT_TRUE(player.Sees("●●●●●●ce"));
    Picture("link_password_kept");
    Back();
    EXPECT_TRUE(player.CanTap("Choose a password"));

    Tap("Choose a password");
    Fill("passwordInputField", "12345678");
    Tap("Keep it");
    EXPECT_TRUE(player.Sees("Error: 6"));
    Picture("link_failed");
    Back();
    EXPECT_EQ(Notes::Take(), "reboot ");
}

TEST_F(DataLink, AGameIsFoundByItsIdAndPasswordAndTakenOver) {
    OpenList();
    Tap("I have an ID and a password");
    const struct {
        const char *id, *password, *told;
    } c_wrong[] = {{"", "lovelace", ""},
                   {"ada", "babbage1", "[Search Failed For Id/Password Input] "},
                   {"me", "lovelace", "[Search Failed For Same Account] "}};
    for (const auto& each : c_wrong) {
        Fill("idInputField", each.id);
        Fill("passwordInputField", each.password);
        Tap("Search");
        if (std::string_view(each.id) == "me") Tap("OK");
        EXPECT_TRUE(player.Sees("No game opens with these")) << each.id;
        EXPECT_EQ(Notes::Take(), each.told);
    }
    Fill("idInputField", "ada");
    Picture("link_id");
    Tap("Search");
    EXPECT_TRUE(player.Sees("Ada"));
    Picture("link_found");
    Tap("No");
    EXPECT_FALSE(player.Sees("No game opens with these"));
    Tap("Search");
    Tap("Yes");
    EXPECT_EQ(Notes::Take(), "link:ada/lovelace token:new linked ");
    Picture("link_done");
    Tap("OK");
    EXPECT_EQ(Notes::Take(), "reboot ");
}

TEST_F(DataLink, APlatformAccountCanStayWithThisDevicesGame) {
    const auto routes = container->Resolve<screens::IPlatformLoginWireFrame>();
    test::Await(routes->ToSearchResult(home, {.AutoDataLink = true,
                                              .PlayerName = "Ada",
                                              .AuthType = data::EnumDeviceLinkAuthType::GooglePlayGames,
                                              .AuthToken = "g1"}));
    player.Wait(0.5f);
    Tap("No");
    Picture("link_release");
    Tap("Yes");
    EXPECT_EQ(Notes::Take(), "untie:g1 tie:g1 ");
    player.WaitFor("the end", [&] { return !player.Sees("Ada"); });
}

}  // namespace
}  // namespace game::scenes
