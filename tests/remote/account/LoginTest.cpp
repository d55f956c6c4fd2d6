/*
 * Tests logins and dungeon plays from the remote logic through real web requests to a GameServer
 * that the fixture runs itself. The fixture points the network at that server, binds the stores a
 * login fills, and signs the account in, so a test begins signed in but not yet logged in. Some
 * tests put their own JSON in place of the login's answer and then read the stores, while others
 * let the server's player data answer and follow an account or a play over several calls. The
 * account manager is a singleton, so the destructor ends with a reset of the singletons.
 */
#include <gtest/gtest.h>

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserMissions.h"
#include "data/user/UserQuickDigs.h"
#include "data/user/UserRouletteList.h"
#include "data/view/SessionRecords.h"
#include "net/api/NetworkManager.h"
#include "net/http/EngineWebRequest.h"
#include "net/serialize/TimeProvider.h"
#include "net/storage/UserDataRepository.h"
#include "platform/container/Container.h"
#include "platform/record/Json.h"
#include "remote/account/AccountManager.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/LoginStores.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/account/VersionNoticeData.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "server/game/GameServer.h"
#include "server/game/PlayerData.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::remote {
namespace {

using server::ApiAnswer;
using test::Await;

// The features above that a login tells something.
class Features final : public Object,
                       public Implements<INotifyWorldMapFlags, INotifyWorldMapIds, IWorldMapBannerHolder,
                                         IRotationDuelBattleHeldInfoSetupper, ITutorialStatusSetter> {
public:
    // Three states can be told apart: empty when no login has reported yet, "none" when it
    // reported no status, otherwise the progress itself.
    std::string tutorial;
    bool existsLoginBonus = false;

    void SetExistsLoginBonus(bool exists) override { existsLoginBonus = exists; }
    // Nothing here looks at what this and the next three setters are told; they are there to
    // complete the interfaces.
    void SetIsEndRaidQuest(bool) override {}
    void SetExistsEventSeasonRewardId(std::string) override {}
    void SetBanners(std::vector<data::Banner>) override {}
    void Setup(const std::optional<data::RotationPvpScheduleParameter>&) override {}
    void UpdateTutorialStatus(const std::optional<data::TutorialStatus>& status) override {
        tutorial = status ? status->TutorialProgress : "none";
    }
};

// Writes down as text which kind of session a login sets. The setters append instead of replacing,
// so two sessions in one login, or a missing Remove before one, would show: "oldplay t" instead of
// "play t".
class Sessions final : public Object, public Implements<data::IGameSessionStore> {
public:
    // Not empty at the start, so an empty string later proves that Remove was called.
    std::string stored = "old";

    std::shared_ptr<data::SessionResult> SessionResultInfo() const override { return nullptr; }
    std::shared_ptr<const data::SessionInGame> SessionInGame() const override { return nullptr; }
    std::shared_ptr<const data::SessionResumeDungeon> SessionResumeDungeon() const override {
        return nullptr;
    }
    std::shared_ptr<const data::SessionResumeDuelBattle> SessionResumeDuelBattle() const override {
        return nullptr;
    }
    std::shared_ptr<const data::SessionDuelBattleResult> SessionDuelBattleResult() const override {
        return nullptr;
    }
    std::shared_ptr<const data::SessionRewardScenario> SessionRewardScenario() const override {
        return nullptr;
    }
    void SetSession(data::SessionResult session) override { stored += "clue of " + session.UserDungeonId; }
    void SetSession(data::SessionInGame) override { stored += "game"; }
    void SetSession(data::SessionResumeDungeon session) override { stored += "play " + session.PlayToken; }
    void SetSession(data::SessionResumeDuelBattle session) override { stored += "duel with " + session.Name; }
    void SetSession(data::SessionDuelBattleResult) override { stored += "duel's result"; }
    void SetSession(data::SessionRewardScenario session) override { stored += "scene " + session.ScenarioId; }
    void Remove() override { stored.clear(); }
};

// The game's way to a server on this machine.
class LoginTest : public testing::Test {
protected:
    LoginTest() {
        server::ServePlayerData(_server, "content");
        // One resolver fills all the host arguments below, so a request goes to the local server
        // whichever host it is meant for.
        const auto host = New<net::HostResolver>(Uri(_server.Url()));
        net::ExternalHostHolder::SetExternalHostInfo(
            std::make_shared<net::ExternalHostInfo>("test", host, host, host, host, host, host, host, false));
        net::ExternalHostHolder::Initialized = true;
        _network->Initialize(New<net::EngineWebRequestFactory>(), nullptr);
        // Drives the network's frame counter from the loop. The step holds this, so it must be
        // removed before the fixture goes.
        _meter = FrameLoop::AddStep(LoopTiming::Update, 0, [this] { _network->UpdateFrameCounter(); });
        _files->SetEnv("test");
        _files->Register<VersionNoticeData>("test");

        auto& bindings = *_container;
        // Cached keeps one object per container: the login reaches it through the interfaces, and
        // a test that resolves Features gets that same object with what it was told.
        bindings.BindWithInterfaces<Features>().Cached();
        bindings.Bind<net::ITimeProvider>().Instance(net::TimeProvider::DefaultProvider());
        bindings.BindWithInterfaces<Sessions>().Cached();
        bindings.BindWithInterfaces<ShipDataRepository>().Cached();
        // std::cref passes the file manager itself, not a copy. _files is declared before
        // _container and therefore outlives it.
        bindings.Bind<VersionNoticeDataLocal>().WithArguments(std::cref(*_files)).Cached();
        BindStores<UserRemoteLogic, data::UserStoreInfoStore, data::LotLandmarkInfo, data::NotifyInviteFriend,
                   data::UserFixedLocationQuestses, data::UserFixedScheduleContents,
                   data::SevenDaysMissionParameterStore, data::UserRouletteList, data::UserQuickDigs,
                   data::LastChallengedAreaHolder, data::UserFundPasses, data::SeasonFundPassManager,
                   data::MstFundPasses, data::MstFundPassLevels>();
        // Comes after the bindings, since the account is given its dependencies out of this
        // container.
        bindings.InjectNow(_account);
        _account->SetInterface(New<net::UserDataRepository<data::UserItemData, data::UserItem>>());
        Await(_account->SigninAccount({}));
        // Drops the requests of the sign-in, so that tests count from zero.
        _server.ForgetRequests();
    }
    // The step goes first because it calls into _network, then the network is shut down, and the
    // singletons are reset last.
    ~LoginTest() override {
        FrameLoop::RemoveStep(_meter);
        _network->OnDestroyed();
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    }
    // The fold binds the listed types one after another, each as a single cached object.
    template <class... Stores>
    void BindStores() {
        (_container->Bind<Stores>().Cached(), ...);
    }
    // The next logins answer so.
    void PrepareLogin(const std::string& json) {
        // Holds for all later logins until the next call replaces it. The text is captured by
        // value, because the handler runs long after a caller's temporary string is gone.
        _server.Handle("POST", "/api/user/login", [json](const auto&) {
            // The empty map only yields a well-formed answer to start from; its body is then
            // replaced by the raw text, so a test can leave out whatever fields it likes.
            auto answer = ApiAnswer::Json(PropertyMap());
            answer.body = json;
            return answer;
        });
    }

    // Members are made in this order: the folder, then the setting that names it, then the server
    // and managers that come after. They go in reverse, so the folder is removed last.
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    server::GameServer _server;
    Ref<net::MainNetworkManager> _network = New<net::MainNetworkManager>();
    Ref<net::LocalFileManager> _files = New<net::LocalFileManager>();
    Ref<Container> _container = New<Container>("Test");
    Ptr<AccountManager> _account = AccountManager::GetInstance();
    // The loop's handle for the step added in the constructor, needed to remove it again.
    int _meter;
};

TEST_F(LoginTest, ANewAccountLogsInTwice) {
    EXPECT_FALSE(_account->IsLoggedIn());
    Await(_account->LoginAccount());
    // The first login takes two requests and the second just one. The list is not cleared in
    // between, hence the three further down.
    EXPECT_EQ(_server.Requests().size(), 2u);
    EXPECT_TRUE(_account->IsLoggedIn() && _account->IsCheckAutoDataLink());
    EXPECT_EQ(_account->UserAccount().UserName, "Newcomer");

    // Takes the flag back, and the second login must not raise it again.
    _account->CheckedAutoDataLink();
    Await(_account->LoginAccount());
    EXPECT_EQ(_server.Requests().size(), 3u);
    EXPECT_FALSE(_account->IsCheckAutoDataLink());
}

TEST_F(LoginTest, TheStoresHoldTheAnswer) {
    PrepareLogin(R"({"resultStatus": 1, "existsLoginBonus": true, "user": {"userId": "1", "name": "Ann"},
        "userShip": {"position": [1, 2, 3]}, "userClouds": [{"gridX": 4, "gridY": 5}],
        "tutorialStatus": {"tutorialProgress": "End"}, "inviteeUserNames": ["Bob"], "lastPlayAreaId": "sea",
        "userQuickDig": {"adQuickDigMaxCount": 3}, "receivePresentCumulativeRewardCount": 2})");
    Await(_account->LoginAccount());
    const auto user = data::UserDataManager::GetInstance();
    // The answer gives z as 3, but VPosition returns 2.9, so it is not the bare number from the
    // server.
    EXPECT_FLOAT_EQ(user->UserShip.VPosition().z, 2.9f);
    // A cell named in userClouds is one where IsValidCloud answers false.
    EXPECT_FALSE(user->UserCloudSheetData.IsValidCloud(4, 5));
    const auto features = _container->Resolve<Features>();
    EXPECT_TRUE(features->existsLoginBonus);
    EXPECT_EQ(features->tutorial, "End");
    EXPECT_EQ(_container->Resolve<data::UserQuickDigs>()->GetAdQuickDigMaxCount(), 3);
    EXPECT_EQ(_container->Resolve<data::UserRouletteList>()->ReceivePresentCumulativeRewardCount(), 2);
    const auto invited = _container->Resolve<data::NotifyInviteFriend>();
    // Raised by the names in the answer, here Bob alone.
    EXPECT_TRUE(invited->IsInviteFriendClears);

    PrepareLogin(R"({"user": {"userId": "1"}})");  // what it leaves out stays, apart from flags
    Await(_account->LoginAccount());
    // Both were true after the first answer, so the second login must have written them although
    // its JSON mentions neither.
    EXPECT_FALSE(invited->IsInviteFriendClears || features->existsLoginBonus);
    // The name outlives its flag, so a filled list alone does not mean that this login brought
    // news.
    EXPECT_EQ(invited->InviteFriendClearNames, std::vector<std::string>{"Bob"});
    EXPECT_EQ(_container->Resolve<data::LastChallengedAreaHolder>()->LastAreaId(), "sea");
}

TEST_F(LoginTest, OnlyTheFirstInterruptedThingIsTakenUp) {
    const std::string play = R"("unfinishedPlayDungeon": {"playToken": "t"})";
    const std::string clue = R"("unfinishedSelectClue": {"userDungeonId": "d", "surveyLog": "broken"})";
    const std::string duel = R"("unfinishedPlayRotationPvp": {"name": "Eve"})";
    const std::string scene = R"("unreadRewardScenarioId": "s")";
    // Each row drops the winner of the row before, which shows the order: play, clue, duel, scene.
    // The winner stands last in its JSON, so the place in the text does not decide. The last row
    // holds a kind of duel that is not taken up, and nothing is stored.
    const std::pair<std::string, const char*> cases[] = {
        {scene + "," + duel + "," + clue + "," + play, "play t"},
        {scene + "," + duel + "," + clue, "clue of d"},
        {scene + "," + duel, "duel with Eve"},
        {scene, "scene s"},
        {R"("unfinishedPlayDuelBattle": {"name": "Old"})", ""}};
    // All rows run on one account, so each login also has to clear what the one before it stored;
    // the last row would otherwise still read "scene s".
    for (const auto& [answer, session] : cases) {
        PrepareLogin("{" + answer + "}");
        Await(_account->LoginAccount());
        EXPECT_EQ(_container->Resolve<Sessions>()->stored, session);
    }
}

TEST_F(LoginTest, ARecommendedVersionIsNoticedEverySixthTime) {
    const auto notices = _container->Resolve<VersionNoticeDataLocal>();
    const auto login = [&](bool isRecommended) {
        // Leaving the field out counts as no recommendation.
        PrepareLogin(isRecommended ? R"({"recommendAppVersionUpdate": true})" : "{}");
        Await(_account->LoginAccount());
        return notices->Load().IsNotice() ? "N" : "-";
    };
    std::string shown;
    for (int i = 0; i < 8; ++i) shown += login(true);
    for (const bool isRecommended : {false, true, true}) shown += login(isRecommended);
    // Of the eight recommended logins, the first and the seventh give notice, with five silent
    // ones between. The ninth recommends nothing and starts the count afresh, so the tenth gives
    // notice at once and the eleventh is silent again.
    EXPECT_EQ(shown, "N-----N--N-");
}

TEST_F(LoginTest, AnotherDeviceTakesTheGameOverWithIdAndPassword) {
    const auto links = New<DeviceLinkRemoteLogic>();
    // Signs in before logging in, so the user it returns depends on the authentication data held
    // at that moment.
    const auto login = [this] {
        Await(_account->SigninAccount({}));
        Await(_account->LoginAccount());
        return _account->UserAccount().UserId;
    };
    const auto first = login();
    const auto link = Await(links->DeviceLinkPasswordRegisterPost("open sesame"));
    // Makes this machine stand for another device: with the data gone, the next login gets a new
    // user.
    Await(_container->Resolve<UserRemoteLogic>()->DeleteAuthenticationData());
    const auto second = login();
    EXPECT_NE(second, first);

    const auto android = data::EnumPlatformType::Android;
    // A wrong password has to fail and leave the device with its own second user.
    test::FailureOf(links->DeviceLinkPasswordLinkPost(link.Id, "guess", android));
    EXPECT_EQ(login(), second);

    EXPECT_EQ(Await(links->DeviceLinkPasswordLinkConfirmPost(link.Id, "open sesame")).AccountInfo->UserId,
              first);
    const auto taken = Await(links->DeviceLinkPasswordLinkPost(link.Id, "open sesame", android));
    // The switch happens through this token. The login after it signs in once more and comes back
    // as the first user.
    Await(_account->UpdateIdToken(taken.IdToken, {}));
    EXPECT_EQ(login(), first);
}

TEST_F(LoginTest, WhoClearsADungeonFindsTheNext) {
    using Status = data::EnumDungeonStatus;
    const auto logic = New<DungeonRemoteLogic>();
    // The counter is also the number of main dungeons expected, since each cleared one brings
    // exactly one more.
    for (size_t count = 1; count <= 5; ++count) {  // as far as the first day's stamina goes
        auto world = Await(New<WorldInfoGetRemoteLogic>()->WorldInfoPost(true));
        // Entries without a main dungeon id would spoil that count.
        std::erase_if(world.UserDungeons, [](const auto& dungeon) { return dungeon.MainDungeonId.empty(); });
        ASSERT_EQ(world.UserDungeons.size(), count);
        // A copy, because its status is changed below before it is sent.
        auto dungeon = world.UserDungeons.back();
        const auto& groups = dungeon.MapGenerateParam->MapGenerateEnemyGroups;
        // The boss's group is added at the end and not counted in EnemyGroupCount: with a count of
        // 3 there are 4 groups.
        ASSERT_EQ(static_cast<int>(groups.size()), dungeon.MapGenerateParam->EnemyGroupCount + 1);
        EXPECT_FALSE(groups.front().Spawns.empty());
        EXPECT_EQ(groups.back().GroupId, "Boss");

        // Only the very first dungeon can be played from the start. Later ones arrive as
        // discovered and are made playable by the step below.
        EXPECT_EQ(dungeon.Status(), count == 1 ? Status::Playable : Status::Discovery);
        dungeon.SetStatus(Status::Playable);
        // The first number of the pair grows with each round, so no two dungeons are sent the same
        // pair. The server has to return the dungeon just as it was sent, status included.
        const auto placed = Await(New<SetDungeonInfoRemoteLogic>()->DungeonSetDungeonInfosPostSubdivision(
            {dungeon}, {{int(count), 1}}, 3));
        EXPECT_EQ(placed.UserDungeons, std::vector{dungeon});

        const auto start = Await(logic->DungeonStartPost(dungeon.UserDungeonId, data::EnumDungeonType::Main,
                                                         "1", {}, false, 0, {}, "log"));
        // Ending needs the token that this round's start gave out, and it is what lets the next
        // round find one dungeon more.
        EXPECT_TRUE(Await(logic->DungeonMainEndPost(start.PlayToken, 0, {}, {}, {}, {}, {}, {}, {}))
                        .ExistsNextMainDungeon);
    }
}

TEST_F(LoginTest, APlayGoesOnWithItsLastToken) {
    const auto logic = New<DungeonRemoteLogic>();
    const auto start = [&] {
        return Await(
            logic->DungeonStartPost("MD_001_001", data::EnumDungeonType::Main, "1", {}, false, 0, {}, "log"));
    };
    const auto first = start();
    const auto next = Await(New<ContinueRemoteLogic>()->DungeonMainContinuePost(first.PlayToken));
    EXPECT_EQ(next.PlayStatus->CurrentContinueCount, 1);
    // Going on is paid for in diamonds.
    EXPECT_LT(next.UserParameter->AllDiamond(), first.UserParameter->AllDiamond());

    Await(_account->LoginAccount());  // after a crash
    // The play was never ended, so the login hands it back, still under the token from its start
    // even though it was continued.
    EXPECT_EQ(_container->Resolve<Sessions>()->stored, "play " + first.PlayToken);
    const auto resumed = Await(logic->DungeonResumePost(first.PlayToken));
    // Log and formation were given to the start as "log" and "1", and the server returns both.
    EXPECT_EQ(resumed.SurveyLog + resumed.FormationId, "log1");
    // Resuming gave out a new token, so the old one no longer works. This failed call must not end
    // the play either, as the next one still finishes it.
    test::FailureOf(logic->DungeonMainRetirePost(first.PlayToken));
    const auto end =
        Await(logic->DungeonMainEndPost(resumed.PlayToken, 50, {}, {}, {}, {}, {{1, 2}}, {}, {}));
    EXPECT_EQ(end.EndDungeon->ClearCount, 1);
    // The 50 passed to the end is added to the money held at the start.
    EXPECT_EQ(end.UserParameter->Money, first.UserParameter->Money + 50);

    const auto second = start();
    // The one clear is already counted when the dungeon is started again.
    EXPECT_EQ(second.StartDungeon->ClearCount, 1);
    EXPECT_EQ(Await(logic->DungeonMainRetirePost(second.PlayToken)).UserDungeon->UserDungeonId, "MD_001_001");
    Await(_account->LoginAccount());
    // A retired play is over, so this login clears the earlier session and sets no other.
    EXPECT_EQ(_container->Resolve<Sessions>()->stored, "");
}

}  // namespace
}  // namespace game::remote
