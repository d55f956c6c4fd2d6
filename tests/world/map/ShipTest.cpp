/*
 * Sails ships over a flat navigation mesh, frame by frame, and checks where they are and what they
 * tell their surroundings. The fixture builds the floor and AddShip puts a controller on it, with
 * a record if the ship belongs to another player. Follow then connects such a ship to the logs,
 * the player and the dungeons it steers by. Small fakes supply the view, the player's place and
 * the dungeon positions, and keep what the ship reports. Nothing moves until Run lets frames pass,
 * because ShipDriver steps the controller from its own update callbacks.
 */
#include "platform/navigation/NavMeshObstacle.h"
#include "tests/world/buffs/SomeEffect.h"
#include "tests/world/map/SeaStage.h"
#include "tests/world/movement/MoverFixture.h"
#include "ui/effects/EffectManager.h"
#include "world/map/DungeonPositionTracker.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/ShipController.h"
#include "world/map/SmoothRotation.h"
#include "world/map/UserShipPosition.h"

namespace game::world {
namespace {

// Serves as both cloud mediator and validator, so one object can decide what is in view and what
// is covered. The default view reaches from -20 to 20 in x and z, which the distances in the tests
// are chosen for.
struct ViewClouds final : Object, Implements<IWorldMapCloudMediator, ICloudValidator> {
    Bounds view{{0, 0, 0}, {20, 10, 20}};  // centre and half
    std::function<bool(const Vector3&)> isCovered;

    std::vector<Vector3> GetCloudCentersInRect(const Vector3&, float, float, bool) const override {
        return {};
    }
    std::vector<Vector3> LotteryCloudPositionList(const Vector3&, float, float, bool) const override {
        return {};
    }
    std::optional<Vector3> LotteryCloudPosition(const Vector3&, float, float, bool) const override {
        return {};
    }
    void SetShowCloud(bool) override {}
    Task<CloudList> CollectCloud(Vector3, Vector3, std::vector<Vector3>, bool, CancellationToken) override {
        co_return CloudList();
    }
    Bounds GetShowArea() const override { return view; }
    const CloudCells& CloudMap() const override { return _cells; }
    Sequence<Ptr<CloudController>> GetCloudEnumerator() const override { return {}; }
    // Calling an empty std::function throws, so it is tested first. Without a rule the answer is
    // false, which means no cloud lies there.
    bool IsValidCloudView(const Vector3& position) const override { return isCovered && isCovered(position); }

private:
    CloudCells _cells;
};

// Keeps the last balloon and the last visibility it was given, and drops the rest.
struct ShipPanel final : Object, Implements<IWorldMapArkInformationUIPresenter> {
    FriendBalloonType balloon = FriendBalloonType::None;
    bool isVisible = true;
    void LateUpdateScene() override {}
    void SetShipInfo(Ptr<SceneObject>) override {}
    Ptr<SceneObject> GetShipInfo() const override { return nullptr; }
    void ShowPlayerInfo() override {}
    void HidePlayerInfo() override {}
    void UpdateFriendBalloonInfo(FriendBalloonType type) override { balloon = type; }
    void ShowName(const std::string&, ui::EnumRankIconType, bool) override {}
    void HideName() override {}
    void SetVisible(bool visible) override { isVisible = visible; }
    void SetOnTouchShip(std::function<void()>) override {}
    void Dispose() override {}
};

// Starts far outside the default view. Tests change the place directly, and ships that hold this
// getter see the new one when they next ask.
struct PlayerAt final : Object, Implements<IUserShipPositionGetter> {
    Vector3 place{-100, 0, -100};
    Vector3 Position() const override { return place; }
};
struct DungeonAt final : Object, Implements<IDungeonPositionGetter> {
    std::optional<Vector3> GetAreaFirstMainDungeonPos(const std::string& areaId) const override {
        // Other areas get no position, so a log that names one of them has no dungeon to sail to.
        return areaId == "Area_1" ? std::optional(Vector3{100, 0, 100}) : std::nullopt;
    }
};

// Without a position the vector stays empty, which is how the tests describe a log that isn't
// bound to a place.
data::UserActionLog Log(std::string id, std::vector<float> position = {}) {
    data::UserActionLog log;
    log.ActionId = std::move(id);
    log.Position = std::move(position);
    return log;
}

// Steps the ship as the map does.
class ShipDriver final : public Component {
protected:
    void OnUpdate() override { GetComponent<ShipController>()->UpdateProcess(); }
    void OnLateUpdate() override { GetComponent<ShipController>()->LateUpdateScene(); }
};

class ShipTest : public MoverFixture {
protected:
    ShipTest() {
        // Agent types are global to the navigation mesh. They are saved before being replaced by
        // eight default ones, and the destructor puts them back, so tests outside this fixture
        // find their own settings again.
        for (int i = 0; i < NavMesh::AgentTypeCount(); ++i)
            _agentTypes.push_back(NavMesh::SettingsByIndex(i));
        NavMesh::SetAgentTypes(std::vector<NavMeshBuildSettings>(8));
        // Has to be set before Build, which reads the settings.
        settings.voxelSize = 1;
        Build({platform::test::Floor(300, 300)}, {{0, 0, 0}, {200, 100, 200}});
    }
    ~ShipTest() override { NavMesh::SetAgentTypes(_agentTypes); }

    Ptr<ShipController> AddShip(const Vector3& position, std::optional<data::OtherShip> record = {}) {
        const auto object = SceneObject::Create("Ship");
        object->GetTransform()->SetPosition(position);
        const auto ship = object->AddComponent<ShipController>();
        ship->SetInterface(ShipController::MotionPresenterGetterType(Ptr<IMotionPresenter>()), nullptr,
                           clouds);
        // It doesn't matter which argument is evaluated first: a moved-from optional still counts
        // as holding a value, so a ship with a record gets 2 either way.
        ship->Setup(record ? 2 : 1, std::move(record));
        ship->SetArkInformationPresenter(panel);
        object->AddComponent<ShipDriver>();
        return ship;
    }
    // One holder fills both holder parameters. The player and the dungeons are shared by reference
    // with the fixture, so a test can move the player after this call.
    void Follow(const Ptr<ShipController>& ship) {
        ship->SetupActionLogWithPosition(holder, holder, player, dungeons);
    }
    static Vector3 PlaceOf(const Ptr<ShipController>& ship) { return ship->GetTransform()->Position(); }

    Ref<ViewClouds> clouds = New<ViewClouds>();
    Ref<ShipPanel> panel = New<ShipPanel>();
    Ref<PlayerAt> player = New<PlayerAt>();
    Ref<DungeonAt> dungeons = New<DungeonAt>();
    Ref<ActionLogHolder> holder = New<ActionLogHolder>();

private:
    std::vector<NavMeshBuildSettings> _agentTypes;
};

TEST_F(ShipTest, ComesOutAtTheEdgeOfTheViewAndSailsTheRest) {
    const auto ship = AddShip({-140, 0, 0});
    ship->GoToTargetPositionAndNearWarp({0, 0, 0});
    Run(0.2f);
    // The view begins at x = -20, so a ship coming from -140 skips the stretch nobody sees and
    // appears about 31.5 before the edge. The tolerance of 4 leaves room for what it has sailed in
    // the first 0.2 seconds.
    EXPECT_NEAR(PlaceOf(ship).x, -51.5f, 4);
    Run(20);
    EXPECT_LE(Apart(PlaceOf(ship), {0, 0, 0}), 1.5f);

    // Start and target both lie within 20 of the centre, so there is no hidden stretch to skip. A
    // warp would put it at 15 right away.
    ship->GoToTargetPositionAndNearWarp({15, 0, 0});
    Run(0.1f);
    EXPECT_LT(PlaceOf(ship).x, 5) << "in view it sails all the way";
    // At x = 100 the whole way lies outside the view. One hundred units in 0.1 seconds can only be
    // a warp.
    ship->SetPosition({100, 0, 0});
    ship->GoToTargetPositionAndNearWarp({100, 0, 100});
    Run(0.1f);
    EXPECT_LE(Apart(PlaceOf(ship), {100, 0, 100}), 1) << "nobody sees it on the way";
}

TEST_F(ShipTest, OfThePlayerTellsOnceASecondThatItIsOutOfView) {
    const auto ship = AddShip({100, 0, 0});
    int calls = 0;
    ship->PlayerOffScreenAction = [&] { ++calls; };
    // The extra 0.1 seconds keep the third call from depending on how the frame times add up.
    Run(3.1f);
    EXPECT_EQ(calls, 3);
    // Back at the centre of the view the count must stand still, even though two more seconds
    // pass.
    ship->SetPosition({0, 0, 0});
    Run(2);
    EXPECT_EQ(calls, 3);
}

TEST_F(ShipTest, StandsUntilTheLastSequenceLetsItGo) {
    const auto ship = AddShip({0, 0, 0});
    // As long as nothing stops the ship, the request for an obstacle is refused. The same request
    // succeeds below, once the stop handles are held.
    ship->SetNavMeshObstacle(true).Forget();
    EXPECT_FALSE(ship->GetComponent<NavMeshObstacle>()) << "it would block itself";
    // Each handle is one claim on the ship. Letting go of the first must not free it while the
    // second is still held, so the order to sail has no effect yet.
    auto first = ship->StopBySequenceOperation(), second = ship->StopBySequenceOperation();
    auto fixed = ship->FixPosition();
    ship->SetNavMeshObstacle(true).Forget();
    EXPECT_TRUE(ship->GetComponent<NavMeshObstacle>());
    first = nullptr;
    ship->GoToTargetPosition({10, 0, 0});
    // The handle from FixPosition is what brings it back to zero. Stopping alone would only keep
    // it from sailing, not from being pushed.
    ship->GetTransform()->SetPosition({3, 0, 0});  // somebody pushes it
    Run(1);
    EXPECT_EQ(PlaceOf(ship), Vector3::Zero);

    // The obstacle goes first and then the remaining handles. A few frames pass before the next
    // order, so that it is given to a ship that is free again.
    ship->SetNavMeshObstacle(false).Forget();
    fixed = nullptr;
    second = nullptr;
    Run(0.2f);
    ship->GoToTargetPosition({10, 0, 0});
    Run(5);
    EXPECT_LE(Apart(PlaceOf(ship), {10, 0, 0}), 1.5f);
}

TEST_F(ShipTest, OfAnotherPlayerFollowsItsLog) {
    data::OtherShip record{.UserId = "other", .Position = {0, 0, 0}};
    // Its own position is deliberately close to the start. The ship is expected at (100, 0, 100)
    // instead, which shows that for a discovered area the dungeon of that area decides and not the
    // position in the log.
    auto discovery = Log("discovery", {1, 0, 1});
    discovery.LogType = data::EnumActionLogType::DiscoverArea;
    discovery.WorldMapAreaId = "Area_1";
    record.UserActionLogs = {Log("first", {50, 0, 0}), discovery, Log("around the player")};
    const auto ship = AddShip({0, 0, 0}, record);
    Follow(ship);
    // No frame has run since the ship was added at the origin, so Follow itself must have placed
    // it near the first log.
    EXPECT_LE(Apart(PlaceOf(ship), {50, 0, 0}), 15);

    // Checks both where the ship is and which centre it steers by. With a distance as large as 400
    // the first half hardly matters, and the check is about the centre alone.
    const auto isNear = [&](const Vector3& place, float distance) {
        return Apart(PlaceOf(ship), place) <= distance && Apart(ship->AutoMoveCenterPos(), place) < 0.1f;
    };
    ship->StartMoveToNextActionLog();
    // The log becomes current when the ship sets out, but it can't be played before the ship has
    // arrived.
    EXPECT_TRUE(ship->IsMoveToAutoMoveNextPos());
    EXPECT_FALSE(ship->IsPlayableActionLog());
    // The way from around (50, 0, 0) to (100, 0, 100) is some 112 units, so 25 seconds demand
    // about 4.5 units a second.
    Run(25);
    EXPECT_TRUE(isNear({100, 0, 100}, 15)) << "the area's first dungeon";
    EXPECT_EQ(ship->CurrentUserActionLog()->ActionId, "discovery");
    EXPECT_TRUE(ship->IsPlayableActionLog());
    Run(31);
    EXPECT_EQ(ship->CurrentUserActionLog()->ActionId, "around the player") << "it goes on by itself";
    EXPECT_EQ(ship->AutoMoveTargetDistance, 60);

    // This is the last log in the list. Removing it while it is current makes the ship begin again
    // with the first.
    ship->RemoveActionLog("around the player");
    EXPECT_EQ(ship->CurrentUserActionLog()->ActionId, "first");
    // A copy is changed and handed in through UpdateInfo, as a refresh would do it. The ship then
    // notices the log at the front that it didn't have before.
    auto newer = *ship->OtherShip();
    newer.UserActionLogs.insert(newer.UserActionLogs.begin(), Log("new", {-50, 0, 0}));
    ship->UpdateInfo(newer);
    EXPECT_EQ(ship->CurrentUserActionLog()->ActionId, "new");
    EXPECT_TRUE(isNear({-50, 0, 0}, 400)) << "under way, it turns there at once";
}

TEST_F(ShipTest, OfAnotherPlayerBringsWhatItHasToOffer) {
    data::OtherShip record{.UserId = "other", .Position = {0, 0, 0}};
    record.UserActionLogs = {Log("first", {50, 0, 0})};
    data::AutoShareableDungeon quest{.AutoShareType = data::EnumAutoShareType::Quest,
                                     .Position = {30, 0, 30}};
    data::AutoShareableDungeon raid{.AutoShareType = data::EnumAutoShareType::RaidQuest};
    const auto ship = AddShip({0, 0, 0}, record);
    Follow(ship);
    data::OtherShip remembered;
    // Keeps the latest record the ship reports, for the check at the end.
    ship->OnRecordChanged = [&](const data::OtherShip& changed) { remembered = changed; };

    struct Case {
        std::optional<data::AutoShareableDungeon> share;
        bool hasReward;
        FriendBalloonType balloon;
        Vector3 center;
    };
    // Without an offer the ship stays with its log at (50, 0, 0). The quest brings its own
    // position, the raid has none and so draws the ship to the player, and a reward outranks the
    // raid although both are there.
    const Case cases[] = {{{}, false, FriendBalloonType::None, {50, 0, 0}},
                          {quest, false, FriendBalloonType::ShareQuest, {30, 0, 30}},
                          {raid, false, FriendBalloonType::ShareRaidQuest, player->place},
                          {raid, true, FriendBalloonType::Reward, player->place}};
    for (const auto& [share, hasReward, balloon, center] : cases) {
        record.AutoShareableDungeon = share;
        // The same record is used for all cases, so the reward of one must not leak into the next.
        record.UserRewardReactions.clear();
        if (hasReward) record.UserRewardReactions.push_back({.Id = "reward"});
        ship->UpdateInfo(record);
        Run(0.1f);
        EXPECT_EQ(panel->balloon, balloon);
        EXPECT_LE(Apart(ship->AutoMoveCenterPos(), center), 0.1f) << int(balloon);
    }
    // Hiding covers the balloon but doesn't forget it: the reward comes back without another
    // UpdateInfo.
    ship->SetForceHideBalloon(true);
    EXPECT_EQ(panel->balloon, FriendBalloonType::None);
    ship->SetForceHideBalloon(false);
    EXPECT_EQ(panel->balloon, FriendBalloonType::Reward);

    // Relies on the last case having left both a reward and a raid. Taking away the reward
    // uncovers the raid, and ending the share leaves nothing, so the balloons show the order of
    // rank from the top down.
    ship->RemoveRewardReaction(*ship->CurrentUserRewardReaction());
    EXPECT_EQ(panel->balloon, FriendBalloonType::ShareRaidQuest) << "the reward was taken";
    ship->StopAutoShare();
    EXPECT_EQ(panel->balloon, FriendBalloonType::None);
    EXPECT_TRUE(remembered.UserRewardReactions.empty() && !remembered.AutoShareableDungeon)
        << "a refresh must not bring it back";
}

TEST_F(ShipTest, OfAnotherPlayerKeepsOffIslandsAndShips) {
    // The assignment inside the argument places the player and its ship on the same spot.
    const auto own = AddShip(player->place = {0, 0, 0});
    own->GetSceneObject()->SetLayer(Layers::Ship);
    const auto island = SceneObject::Create("Island");
    island->SetTag("EventObject");
    island->GetTransform()->SetPosition({8, 0, 0});
    // Centred on x = 8 with a width of 6, the island covers x from 5 to 11 and z from -3 to 3.
    island->AddComponent<BoxCollider>()->SetSize({6, 6, 6});

    data::OtherShip record{.UserId = "other", .Position = {0, 0, 0}};
    record.UserRewardReactions.push_back({.Id = "reward"});
    const auto ship = AddShip({0, 0, 0}, record);
    ship->GetSceneObject()->SetLayer(Layers::Ship);
    // Asked fifty times, as one good answer could be luck. Since the player is at the origin,
    // Magnitude() is the distance from the player: a place is accepted if it lies clearly to the
    // left or farther out than the default distance.
    for (int i = 0; i < 50; ++i) {
        const auto place = ship->GetNearTargetPos(player->place, ShipController::DefaultMoveDistance);
        EXPECT_TRUE(place.x < -2 || place.Magnitude() > ShipController::DefaultMoveDistance)
            << "neither on the island nor before or behind the other ship";
    }

    Follow(ship);
    // Two units away is too close to the player. The ship has to set out within 1.5 seconds
    // instead of waiting for its usual turn.
    ship->Warp({-2, 0, 0});  // the player has sailed up to it
    Run(1.5f);
    EXPECT_TRUE(ship->IsMoving()) << "it makes way at once";
}

TEST_F(ShipTest, OfAnotherPlayerPassesOthersByAtADistance) {
    constexpr float c_hull = 3.5f;  // with two sides
    struct Voyage {
        Vector3 from, to;
        Ptr<ShipController> ship;
        // The closest it has come to its goal so far. The minimum is kept because a ship may move
        // on after it has arrived.
        float left = Maths::Infinity;
    };
    const auto own = AddShip({0, 0, 0});
    // The first course passes the player's ship with only 0.5 to the side, the second runs the
    // other way at z = 25, and the third crosses both. Left alone on straight lines, the first and
    // third would run through the hull at the origin.
    std::vector<Voyage> voyages{
        {{-40, 0, 0.5f}, {40, 0, 0}}, {{40, 0, 25}, {-40, 0, 25}}, {{1, 0, -20}, {0, 0, 60}}};
    for (auto& [from, to, ship, left] : voyages) ship = AddShip(from, data::OtherShip{.UserId = "other"});
    Run(0.1f);
    for (auto& [from, to, ship, left] : voyages) ship->GoToTargetPosition(to);
    float nearest = Maths::Infinity;
    // Fifteen seconds in steps of 0.1, so that a short brush between two ships isn't missed. The
    // first two have 80 units to go and may end 3 short, which takes a little over 5 units a
    // second.
    for (int i = 0; i < 150; ++i) {
        Run(0.1f);
        for (auto& [from, to, ship, left] : voyages) {
            left = std::min(left, Apart(PlaceOf(ship), to));
            nearest = std::min(nearest, Apart(PlaceOf(ship), PlaceOf(own)));
            for (const auto& other : voyages) {
                if (other.ship != ship)
                    nearest = std::min(nearest, Apart(PlaceOf(ship), PlaceOf(other.ship)));
            }
        }
    }
    EXPECT_GT(nearest, c_hull);
    for (const auto& voyage : voyages) EXPECT_LT(voyage.left, 3) << "it gets there";
}

// The forbidden zone is an ellipse around the player, 5 to each side in x and 15 in z. At (0, 0,
// -10) the formula gives 10 / 3 = 3.3, and anywhere on the way to z = 10 it gives no more. The
// first check comes right after Follow with no frame between, so Follow has to move the ship out
// at once.
TEST_F(ShipTest, OfAnotherPlayerNeverCoversTheOneThatIsLaunchedLast) {
    player->place = {0, 0, 0};
    data::OtherShip record{.UserId = "other", .Position = {100, 0, 0}};
    record.UserRewardReactions.push_back({.Id = "reward"});
    for (int i = 0; i < 10; ++i) {
        const auto ship = AddShip({0, 0, -10}, record);
        ship->GoToTargetPosition({0, 0, 10});
        Run(0.5f);
        Follow(ship);
        for (int second = 0; second < 12; ++second) {
            const Vector3 place = PlaceOf(ship);
            EXPECT_GT(std::hypot(place.x, place.z / 3), 5) << "its name would lie on the player's ship";
            Run(1);
        }
        // Otherwise the ships of earlier rounds would stay around and influence where the next one
        // goes.
        platform::Destroy(ship->GetSceneObject());
    }
}

// Makes the effects that ships ask for.
class Wakes final : public ui::EffectManager {
public:
    // Static, so the test can look at the effects without holding the manager. It outlives the
    // manager and must be emptied by the test.
    static inline std::vector<std::pair<std::string, Ref<SomeEffect>>> made;
    using EffectManager::PlayAttach;
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
    Task<ui::EffectInfoRef> PlayAttach(ui::EffectType type, std::string name, ui::EffectTarget,
                                       SetupParam setup, CancellationToken) override {
        // Joins the effect name with its first path parameter, such as "WorldMap_Ship_Move_000
        // BLU", so one string shows both the kind of wake and its variant. The setup must be
        // present and have at least one parameter.
        made.emplace_back(name + " " + setup->PathFormatParams[0], New<SomeEffect>());
        co_return std::make_shared<ui::EffectInfo>("wake", type, made.back().second, name);
    }
};
const ComponentType<Wakes> s_wakesType;

TEST_F(ShipTest, LeavesAWakeThatFadesWhenItStopsAtSeaAndIsCutOnLand) {
    SingletonHelper::SetupDerivedGO<Wakes, ui::EffectManager>();
    const auto sea = SceneObject::Create("ground");
    sea->SetLayer(Layers::Navigation);
    sea->SetTag("Sea");
    // The ground is recognised by its collider, layer and tag. Changing only the tag below turns
    // the same box from sea into land.
    sea->AddComponent<BoxCollider>()->SetSize({300, 0.1f, 300});
    const auto ship = AddShip({0, 0, 0});
    const auto& made = Wakes::made;
    const auto sail = [&](float x) {
        ship->GoToTargetPosition({x, 0, 0});
        Run(6);
    };
    Run(0.1f);
    sail(20);
    // The first effect belongs to the ship at rest before it sails, then come one for moving and
    // one for resting again. The assertion stops the test before it reads past the end of a
    // shorter list.
    ASSERT_EQ(made.size(), 3u);
    EXPECT_EQ(made[1].first, "WorldMap_Ship_Move_000 BLU");
    // Neither playing nor cut means it was told to stop and may fade out.
    EXPECT_TRUE(!made[1].second->isPlaying && !made[1].second->isCut);
    EXPECT_EQ(made[2].first, "WorldMap_Ship_Idle_000 BLU");
    EXPECT_TRUE(made[2].second->isPlaying);

    sea->SetTag("");
    Run(0.2f);
    EXPECT_TRUE(made[2].second->isCut) << "nothing ripples on land";
    sail(0);
    // On land only the wake for moving is added. A fifth entry would mean that the ship ripples
    // while it rests there.
    ASSERT_EQ(made.size(), 4u);
    EXPECT_EQ(made[3].first, "WorldMap_Ship_Move_000 CMN");
    EXPECT_TRUE(made[3].second->isCut);

    // The ship goes while the manager still exists, since its end may touch its effects. List,
    // manager and creator are static and would reach into later tests.
    DestroyNow(ship->GetSceneObject());
    Wakes::made.clear();
    ui::EffectManager::Destroy();
    ui::EffectManager::SetCreator(nullptr);
}

TEST_F(ShipTest, TellsWhoListensWhenItEnds) {
    struct Listener final : Object, Implements<IShipDestroyListener> {
        IShip* ended = nullptr;
        void OnShipDestroy(IShip& ship) override { ended = &ship; }
    };
    const auto listener = New<Listener>();
    const auto ship = AddShip({0, 0, 0});
    // Taken beforehand, because the smart pointer can't be relied on for the address once the
    // object is gone. It is compared and not dereferenced.
    IShip* const address = ship.Get();
    ship->AddDestroyListener(listener);
    DestroyNow(ship->GetSceneObject());
    EXPECT_EQ(listener->ended, address);
}

TEST_F(ShipTest, OfThePlayerIsKnownWithoutItsObject) {
    auto& saved = data::UserDataManager::GetInstance()->UserShip;
    saved.SetVPosition({5, 0, 5});
    const auto container = New<Container>("Ships");
    container->BindWithInterfaces<ViewClouds, UserShipPosition>().Cached();
    const auto position = container->Resolve<UserShipPosition>();
    // The rule covers x above 50: (60, 0) is refused and leaves the ship where it was, (20, 0) is
    // accepted.
    container->Resolve<ViewClouds>()->isCovered = [](const Vector3& place) { return place.x > 50; };
    EXPECT_EQ(position->Position(), Vector3(5, 0, 5));
    // The two numbers are x and z, and the height becomes 0. With no ship set, the position goes
    // straight into the saved data.
    EXPECT_TRUE(position->SetPosition({7, 7}));
    EXPECT_EQ(saved.VPosition(), Vector3(7, 0, 7));

    const auto ship = AddShip({0, 0, 0});
    position->SetUserShip(ship);
    EXPECT_FALSE(position->SetPosition({60, 0})) << "a cloud lies there";
    EXPECT_EQ(PlaceOf(ship), Vector3::Zero);
    EXPECT_TRUE(position->SetPosition({20, 0}));
    EXPECT_EQ(position->Position(), Vector3(20, 0, 0));
    // From here on the answer can't come from the ship, so the last position must have been saved
    // as well.
    DestroyNow(ship->GetSceneObject());
    EXPECT_EQ(position->Position(), Vector3(20, 0, 0));
    EXPECT_TRUE(position->StopUserShip()) << "nothing to stop, but something to release";
    // Comes last because the saved ship referred to above lives in one of these singletons.
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
}

TEST(SmoothRotation, IsCompleteOnceItLooksAtItsTarget) {
    SmoothRotation rotation(10, Quaternion::Identity);
    EXPECT_TRUE(rotation.IsRotationCompleted());
    rotation.SetTargetRotation(Quaternion::Euler(0, 90, 0));
    // With a speed of 10, a frame of 0.05 seconds covers 10 * 0.05 = 0.5 of the way, so 90 degrees
    // become 45. The next frame of 0.1 seconds gives a full 1 and completes the turn.
    FrameLoop::RunFrame(0.05f);
    rotation.UpdateByFrame();
    EXPECT_FALSE(rotation.IsRotationCompleted());
    EXPECT_NEAR(rotation.GetCurrentRotation().EulerAngles().y, 45, 1);
    FrameLoop::RunFrame(0.1f);
    rotation.UpdateByFrame();
    EXPECT_TRUE(rotation.IsRotationCompleted());
}

}  // namespace
}  // namespace game::world
