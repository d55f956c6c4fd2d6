/*
 * Drives MissionTapShower against a faked map and guide provider, and checks where the guide of
 * the current mission points, what a tap on it selects and when it goes away. One Surroundings
 * object plays the map, the mission, the guide provider and the canvases, so a test sets the
 * mission there, asks for a guide and reads back what was recorded. Its count of shown guides
 * rises when a guide is made and falls when the handler lets it go, so zero means that nothing was
 * left on screen. The last test stands apart: it plays a tutorial story and counts the holds on
 * the ships.
 */
#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "platform/container/Container.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "tests/ui/UIStage.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/UserShipPosition.h"

namespace game::screens {
namespace {

// The map, the mission and the guides, as the test wants them.
struct Surroundings final
    : Object,
      Implements<IMissionGuideMap, ICurrentGuideMission, ui::IGuideIconProvider, ui::ICanvasProvider> {
    std::optional<Vector3> GetDungeonPosition(const data::UserDungeon&) const override { return {}; }
    // Only one landmark has a place. Any other id gives nothing, which is how the mission "lost"
    // ends up without a guide.
    std::optional<Vector3> GetLandmarkPosition(const std::string& id) const override {
        return id == "lighthouse" ? std::optional(Vector3{7, 0, 0}) : std::nullopt;
    }
    bool IsValidCloud(const Vector3&) const override { return false; }
    // The zero screen point returned here is never compared. The tests look at the world position
    // that was asked for.
    Vector2 WorldToScreenPointFromWorldMapCamera(const Vector3& position) const override {
        seen.push_back(position);
        return {};
    }
    void SelectAt(const Vector3& position) override { selected = position; }
    std::string GetCurrentMissionId() const override { return mission; }
    std::optional<bool> IsAchieved() const override { return isAchieved; }
    bool IsCompleteFreeCloud() const override { return false; }
    Ptr<Canvas> UI_Canvas() const override { return canvas; }
    Ptr<Canvas> Post_Canvas() const override { return canvas; }

    Task<ui::TutorialGuideHandlerRef> Appear(std::string, ui::GuideAim, CancellationToken) override {
        return {};
    }
    Task<std::shared_ptr<ui::VirtualPadTutorialGuideHandler>> AppearVirtualPadIcon(
        std::string, ui::GuideAim, CancellationToken) override {
        return {};
    }
    Task<std::shared_ptr<ui::TutorialMessageAndTapGuidHandler>> AppearAfterMessage(
        std::string, ui::GuideAim, std::string, CancellationToken) override {
        return {};
    }
    // Keeps the click action before the first suspension, so a test can call it later as if the
    // guide had been tapped.
    Task<ui::TutorialGuideHandlerRef> AppearWithMessage(std::string, std::string, ui::GuideAim aim,
                                                        CancellationToken token) override {
        tap = aim.OnClick;
        // One turn of the loop passes before the guide exists. This is the gap in which the tests
        // cancel or dispose.
        co_await wait::Yield(LoopTiming::Update, token);
        // Thrown after the wait, so the failure comes late, and before the count, so a guide that
        // failed is not counted as shown.
        if (isBroken) throw InvalidOperationException("No guide today");
        ++shown;
        // The callback takes back the count raised just above. It holds a bare this, so the
        // surroundings must outlive the handler.
        co_return std::make_shared<ui::TutorialGuideHandler>([this] { --shown; }, nullptr);
    }

    Ptr<Canvas> canvas;
    std::string mission = "sail";
    // False stands for a mission still under way. The last step of the failure test sets it to
    // true to see the guide removed.
    std::optional<bool> isAchieved = false;
    bool isBroken = false;
    int shown = 0;
    // Mutable because the camera query that fills it is const.
    mutable std::vector<Vector3> seen;
    std::function<void()> tap;
    std::optional<Vector3> selected;
};

class MissionGuide : public ui::UIStage {
protected:
    MissionGuide() {
        using namespace data;
        using Kind = EnumMissionWorldDisplayGuideType;
        // Each row tries another form of guide value: a plain array, an array wrapped in quotes
        // that still carry their backslashes, an array with too few numbers, plain text, a
        // landmark that has a place, one that has none, and a mission that wants no guide.
        Master<MissionMasterData>().SetAll(
            {{.WorldDisplayGuideType = Kind::Position, .Id = "sail", .WorldDisplayGuideValue = "[1.5,0,-20]"},
             {.WorldDisplayGuideType = Kind::Position,
              .Id = "quoted",
              .WorldDisplayGuideValue = "\\\"[1,2,3]\\\""},
             {.WorldDisplayGuideType = Kind::Position, .Id = "short", .WorldDisplayGuideValue = "[1,2]"},
             {.WorldDisplayGuideType = Kind::Position, .Id = "odd", .WorldDisplayGuideValue = "north"},
             {.WorldDisplayGuideType = Kind::Landmark, .Id = "light", .WorldDisplayGuideValue = "lighthouse"},
             {.WorldDisplayGuideType = Kind::Landmark, .Id = "lost", .WorldDisplayGuideValue = "nowhere"},
             {.WorldDisplayGuideType = Kind::NotDisplay, .Id = "silent"}});
        surroundings = New<Surroundings>();
        surroundings->canvas = canvas->GetComponent<Canvas>();
        layers = New<ui::StageLayers>(canvas);
        const Ptr<Surroundings> all = surroundings;
        // The interfaces share one object, so what the shower does through one of them can be
        // compared with what it asked through another.
        container->Bind<IMissionGuideMap>().Instance(all);
        container->Bind<ICurrentGuideMission>().Instance(all);
        container->Bind<ui::IGuideIconProvider>().Instance(all);
        container->Bind<ui::ICanvasProvider>().Instance(all);
        container->Bind<ui::IUILayerRoot>().Instance(Ptr<ui::StageLayers>(layers));
        Bind<UserDungeons, UserMissionGroups, MstMissions, MstFixedLocationQuests, MstConst,
             MissionTapShower>();
        shower = container->Resolve<MissionTapShower>();
    }
    ~MissionGuide() override {
        // Both managers are global. They are destroyed here so that the missions of one test do
        // not reach the next. The members, the container among them, go only after this body has
        // run.
        data::UserManager::Destroy();
        data::MasterDataManager::Destroy();
    }
    template <class... T>
    void Bind() {
        (container->Bind<T>().Cached(), ...);
    }
    // Runs the request to its end, so the guide has already been counted when this returns. Tests
    // that need a half-made guide call the shower directly.
    void Show(CancellationToken token = {}) { test::Await(shower->ShowTapUIIfNecessary(token)); }

    Ref<Container> container = New<Container>("Test");
    Ref<Surroundings> surroundings;
    Ref<ui::StageLayers> layers;
    Ptr<MissionTapShower> shower;
};

}  // namespace

TEST_F(MissionGuide, PointsWhereTheMissionLeads) {
    // The expected place is the world position behind the guide. "short" and "odd" cannot be read
    // as three numbers, yet their guide still appears, at the origin. A landmark without a place,
    // a mission that hides its guide and an id missing from the table show nothing.
    const std::tuple<const char*, bool, Vector3> missions[]{{"sail", true, {1.5f, 0, -20}},
                                                            {"quoted", true, {1, 2, 3}},
                                                            {"short", true, {}},
                                                            {"odd", true, {}},
                                                            {"light", true, {7, 0, 0}},
                                                            {"lost", false, {}},
                                                            {"silent", false, {}},
                                                            {"unknown", false, {}}};
    for (const auto& [mission, isShown, place] : missions) {
        surroundings->mission = mission;
        Show();
        // The flag compares as 0 or 1, so this also proves that there is no second guide.
        EXPECT_EQ(surroundings->shown, isShown) << mission;
        if (isShown) {
            // Read only when a guide is shown, because otherwise the last entry could belong to
            // the mission before.
            EXPECT_EQ(surroundings->seen.back(), place) << mission;
            surroundings->tap();
            EXPECT_EQ(surroundings->selected, place) << mission;
        }
        // Disposing removes the guide but does not finish the shower: the next turn of the loop
        // uses the same one.
        shower->Dispose();
        EXPECT_EQ(surroundings->shown, 0) << mission;
    }
}

TEST_F(MissionGuide, AGuideThatDidNotComeStandsInNobodysWay) {
    surroundings->isBroken = true;
    // The provider's failure reaches the caller. The requests further down show that it does not
    // block later ones.
    EXPECT_TRUE(test::FailureOf(shower->ShowTapUIIfNecessary({})));
    surroundings->isBroken = false;

    CancellationTokenSource source;
    auto cancelled = shower->ShowTapUIIfNecessary(source.Token());
    source.Cancel();
    EXPECT_TRUE(test::FailureOf(std::move(cancelled)));

    // The dispose falls into the provider's wait. The request must still end without a failure,
    // and no guide may stay behind.
    auto late = shower->ShowTapUIIfNecessary({});
    shower->Dispose();
    test::Await(std::move(late));
    EXPECT_EQ(surroundings->shown, 0) << "disposed while it was being made";

    CancellationTokenSource screen;
    // The first guide belongs to the screen's token. The second request carries another token,
    // finds a guide already there and adds none.
    Show(screen.Token());
    Show();
    EXPECT_EQ(surroundings->shown, 1) << "one guide at a time";
    // The request itself ended long ago, so the token governs how long the guide lives and not
    // just its making.
    screen.Cancel();
    EXPECT_EQ(surroundings->shown, 0);

    Show();
    surroundings->isAchieved = true;
    // The achievement is noticed in the update, so without this call the guide would still stand.
    shower->OnUpdate();
    EXPECT_EQ(surroundings->shown, 0);
}

// A scene that fails lets the ships go.
TEST(TutorialStory, AllShipsWaitAndThePlayerIsNamed) {
    struct Map final
        : Object,
          Implements<IWorldStoryPlayer, IUserShipStopper, IOtherShipActionOperator, data::IAccountGetter> {
        Task<> PlayAsync(std::string, StoryVariables variables, StoryInterruption, bool,
                         CancellationToken) override {
            // Writes down how many holds exist at the moment of playing. "Ann 2" therefore says
            // that the player's ship and the other ships were both stopped before the story began.
            told = variables[TutorialStoryKeyword::UserName] + " " + std::to_string(held);
            // Thrown after the text is written, so the name and the holds can be checked for the
            // failing story too.
            if (variables.contains("Storm")) throw InvalidOperationException("A storm");
            return {};
        }
        // Both kinds of stop use the same counter, and each handle takes back its own share when
        // it is released.
        AutoReleaseHandle Hold() {
            ++held;
            return OnRelease([this] { --held; });
        }
        AutoReleaseHandle StopUserShip() override { return Hold(); }
        AutoReleaseHandle FixedOtherShipPositionAll() override { return Hold(); }
        const data::UserAccount& GetUserAccount() const override { return account; }
        data::UserAccount account{.UserName = "Ann"};
        int held = 0;
        std::string told;
    };
    const auto map = New<Map>();
    const auto player = New<TutorialStoryPlayer>();
    player->WorldStoryPlayer = Ptr<IWorldStoryPlayer>(map);
    player->UserShipStopper = Ptr<IUserShipStopper>(map);
    player->OtherShipActionOperator = Ptr<IOtherShipActionOperator>(map);
    player->Account = Ptr<data::IAccountGetter>(map);
    // No variables are given, so the name has to come from the account.
    test::Await(player->PlayAsync("", {}, {}));
    EXPECT_EQ(map->told, "Ann 2");
    // A name given by the caller wins over the account's "Ann". The second variable makes the
    // player fail.
    EXPECT_TRUE(test::FailureOf(player->PlayAsync("", {{"UserName", "Bo"}, {"Storm", ""}}, {})));
    EXPECT_EQ(map->told, "Bo 2");
    // Covers both runs: neither the story that ended well nor the one that threw may keep a hold.
    EXPECT_EQ(map->held, 0);
}

}  // namespace game::screens
