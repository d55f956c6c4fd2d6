/*
 * Checks where client paths and friend dialogs lead the player, with recorders in place of real
 * screens. The routing classes are resolved from a container in which one Ways object takes the
 * menu, ship position, dialog and tap roles. HomeWays and Pages pass the calls they override on to
 * it, so moves and dialogs end up in order in one string, Ways::told. Tests compare that string as
 * a whole, so it must be empty or cleared before the part being checked.
 */
#include "data/rows/GeneralRows.h"
#include "data/view/MarketplaceModels.h"
#include "net/api/ServerErrors.h"
#include "platform/scene/SceneObject.h"
#include "scenes/bindings/EngagementInstallers.h"
#include "scenes/bindings/SettingInstallers.h"
#include "scenes/routing/ClientPathWireFrame.h"
#include "scenes/routing/FriendRecordWireFrames.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/support/FakeBrowser.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/social/FriendModels.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/UserShipPosition.h"

namespace game::scenes {
namespace {

// Notes where the player is led, and whether taps were held off meanwhile.
struct Ways final : Object,
                    Implements<screens::IGlobalMenuWireFrame, world::IUserShipPositionSetter,
                               ui::ICommonConfirmDialogPlayer, ui::ITapInterrupter> {
    std::string told;
    bool isUnderCloud = false;
    bool answer = true;
    int holds = 0;

    // An exclamation mark is added when no interruption is held: home is noted as "home " with
    // holds at 1 and as "home! " with holds at 0.
    Task<> Go(const std::string& place) {
        told += place + (holds ? "" : "!") + " ";
        return {};
    }
    Task<> ToHome(Ptr<ISceneTransition>) override { return Go("home"); }
    Task<> ToGacha(std::string gachaId) override { return Go("gacha:" + gachaId); }
    Task<> ToTraining() override { return Go("training"); }
    Task<> ToFormation() override { return Go("formation"); }
    Task<> ToExplorerTraining() override { return Go("power"); }
    Task<> ToShop(std::optional<data::MarketplaceModel>) override { return Go("shop"); }
    Task<> ToShopItem(std::optional<data::UserMarketplaceItemModel> item) override {
        return Go("shop:" + (item ? item->MarketplaceItem.MarketplaceItemId : "nothing"));
    }
    Task<> ToLimitedShop() override { return Go("limited"); }
    Task<> ToPictureBook() override { return Go("book"); }
    Task<> ToPictureBookAreaList() override { return Go("areas"); }
    Task<> ToHistory() override { return Go("logbook"); }

    // Notes x cut down to a whole number, so 120.5 becomes ship:120; y is left out. Under a cloud
    // nothing is noted and the caller gets false.
    bool SetPosition(const Vector2& position) override {
        if (!isUnderCloud) told += "ship:" + std::to_string(static_cast<int>(position.x)) + " ";
        return !isUnderCloud;
    }

    Task<> PlayConfirmDialogAsync(Parent, data::UIDialogModel model, Options) override {
        told += "[" + model.Message + "] ";
        return {};
    }
    Task<bool> PlayConfirmYesNoDialogAsync(Parent, data::UIDialogModel model, Options) override {
        told += "[" + model.Message + (model.Type == data::DialogButtonType::YesNo ? "?] " : "] ");
        co_return answer;
    }
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
        co_return YesYesNoResultType::No;
    }

    // Holds are counted, so they may overlap. The handle's function keeps a bare pointer to this
    // object, which therefore has to outlive the handle.
    AutoReleaseHandle Interrupt() override {
        ++holds;
        return OnRelease([this] { --holds; });
    }
    AutoReleaseHandle InterruptPostCanvas() override { return Interrupt(); }
};

struct HomeWays final : screens::SilentHomeRoutes {
    Task<> ToInviteFriend(Parent) override { return ways->Go("invite"); }
    Inject<Ways> ways;
};

struct Pages final : screens::SilentCommonRoutes {
    // Keeps what follows the last slash, so "pages/help_en" is noted as help_en. Without a slash,
    // rfind gives npos, adding 1 wraps to 0, and the whole text is kept.
    Task<> ToCommonWebViewWindow(Parent, std::string, std::string url, WebViewOptions) override {
        return ways->Go(url.substr(url.rfind('/') + 1));
    }
    Inject<Ways> ways;
};

// Answers a lookup with the key itself, so dialogs can be checked by key. The next lookup
// overwrites the same member, so an answer has to be used before then.
struct RouteTexts final : ITextMaster {
    mutable std::string text;
    const std::string* FindText(std::string_view key) const override { return &(text = key); }
};

class RoutesTest : public usecases::UseCaseStage {
protected:
    // The global text master points into this fixture, so it is taken back here, before the member
    // texts is destroyed.
    ~RoutesTest() override { Localization::SetTextMaster(nullptr); }
    RoutesTest() {
        Localization::SetTextMaster(&texts);
        _container->BindWithInterfaces<Ways>().Cached();
        _container->BindInterfaces<HomeWays>().Cached();
        _container->BindInterfaces<Pages>().Cached();
        _container->Bind<screens::IHomeViewWireFrame>().Instance(Ptr<screens::IHomeViewWireFrame>());
        _container->Install<FriendWindowInstaller>();
        _container->Install<EngagementInstaller>();
        Bind<world::EngagementUseCase, ClientPathWireFrame>();
        ways = _container->Resolve<Ways>();
    }
    RouteTexts texts;
    Ptr<Ways> ways;
};

TEST_F(RoutesTest, AClientPathLeadsToItsTargetWhileTapsWait) {
    const auto routes = _container->Resolve<ClientPathWireFrame>();
    data::UserMarketplaceItemModel lamp;
    lamp.MarketplaceItem.MarketplaceItemId = "lamp";
    _container->Resolve<usecases::Surroundings>()->products = {lamp};

    // No expected text has an exclamation mark, so each move must happen while taps are held.
    // "lamp" is found among the products, while "unknown" and the empty value give an empty item.
    // A value the path has no use for, such as x for Formation, changes nothing.
    const struct {
        const char *path, *value, *told;
    } cases[] = {
        {"WorldMap", "", "home "},
        {"WorldMap", "(120.5, -30)", "ship:120 home "},
        {"Gacha", "spring", "gacha:spring "},
        {"Shop", "lamp", "shop:lamp "},
        {"Shop", "unknown", "shop:nothing "},
        {"Shop", "", "shop:nothing "},
        {"Formation", "x", "formation "},
        {"ExplorePower", "", "power "},
        {"Invite", "", "invite "},
        {"NUMBER_10", "", ""},
        {"10", "", ""},
    };
    for (const auto& [path, value, told] : cases) {
        ways->told.clear();
        test::Await(routes->OnTransition({"id", path, value}, nullptr));
        EXPECT_EQ(ways->told, told) << path << " " << value;
        EXPECT_EQ(ways->holds, 0);
    }
}

TEST_F(RoutesTest, APageOfTheGameOpensInThePlayersLanguage) {
    const auto routes = _container->Resolve<ClientPathWireFrame>();
    const auto language =
        LocalizeUtility::GetValidFilenameSuffixFromLocaleCode(Localization::GetCurrentLocaleCode());
    // A bare page name gets the language suffix, a full address stays as it is. The closing bar is
    // compared too, so nothing may follow the expected end.
    for (const auto& [value, end] : {std::pair<std::string, std::string>("help", "/help_" + language + "|"),
                                     {"https://other.example/a", "https://other.example/a|"}}) {
        test::FakeBrowser browser;
        test::Await(routes->OnTransition({"id", "Web", value}, nullptr));
        EXPECT_TRUE(browser.Opened().ends_with(end)) << browser.Opened();
    }
    EXPECT_EQ(ways->told, "");

    // Without a browser the page opens in the game.
    test::Environment nowhere("PATH", "/nowhere");
    // The exclamation marks expected below mean that no taps are held when the page opens in the
    // game. Calling ToWeb directly has to give the same result as the path.
    test::Await(routes->OnTransition({"id", "Web", "help"}, nullptr));
    test::Await(routes->ToWeb("help"));
    EXPECT_EQ(ways->told, "help_" + language + "! help_" + language + "! ");
}

TEST_F(RoutesTest, NothingMovesForAnUnknownPathABrokenPositionOrAnEventThatIsOver) {
    const auto routes = _container->Resolve<ClientPathWireFrame>();
    // Names are matched by case, so worldmap is unknown, and north cannot be read as a position.
    // The failure has to come before the first move: told stays empty and no hold is left.
    for (const auto& [path, value] : {std::pair{"worldmap", ""}, {"WorldMap", "north"}, {"Roulette", ""}}) {
        EXPECT_TRUE(test::FailureOf(routes->OnTransition({"id", path, value}, nullptr))) << path;
    }
    EXPECT_EQ(ways->told, "");
    EXPECT_EQ(ways->holds, 0);

    ways->isUnderCloud = true;
    test::Await(routes->OnTransition({"id", "WorldMap", "1,2"}, nullptr));
    EXPECT_EQ(ways->told, "[dlg_mes_cloud_position_not_open] ");
}

TEST_F(RoutesTest, FriendsAreAskedForOnceAndErrorsAreToldWhereTheyCanHappen) {
    const auto friends = _container->Resolve<HistoryFriendRecordWireFrame>();
    int agreed = 0;
    const auto agree = [&] { ++agreed; };
    // Ways answers yes by default, so the first dialog runs agree; the second is answered no and
    // must not, which leaves the count at 1.
    test::Await(friends->ShowFriendApproveDialog(nullptr, "Ada", agree));
    ways->answer = false;
    test::Await(friends->ShowRemoveConfirmDialog(nullptr, "Ada", agree));
    EXPECT_EQ(agreed, 1);

    using Error = usecases::HistoryFriendRecordApplicationErrorType;
    using Api = screens::HistoryFriendRecordApiType;
    ways->told.clear();
    // Whether an error is told depends on the call it came from: an existing friendship stays
    // silent on Approve, a missing player on Search gets a dialog.
    friends->ShowErrorDialog(nullptr, Error::FriendFailedAlreadyFriend, Api::Approve, agree);
    EXPECT_EQ(ways->told, "");
    friends->ShowErrorDialog(nullptr, Error::PlayerNotFound, Api::Search, agree);
    EXPECT_EQ(ways->told, "[dlg_mes_friend_notfound] ");
    EXPECT_EQ(agreed, 1);  // the back key has closed it
    // The callback runs here although answer is still false, so this dialog does not depend on a
    // yes.
    test::Await(friends->ShowFriendRequestCompleteDialog(nullptr, "Ada", agree));
    EXPECT_EQ(agreed, 2);
    ways->answer = true;
    test::Await(friends->ShowNotFoundDialog(nullptr, agree));
    EXPECT_EQ(agreed, 3);
}

}  // namespace
}  // namespace game::scenes
