#include "data/requests/MarketplaceRequests.h"
#include "net/http/HttpErrors.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/text/ShiftedClock.h"
#include "tests/server/game/ServerStage.h"
#include "tests/support/FullDisk.h"

namespace server {
namespace {

using platform::TimeSpan;

// A player whose clock goes ahead for a while.
class FalseDays : public PlayerServerTest {
protected:
    ~FalseDays() override { platform::ShiftClock({}); }

    void ComeAfter(int days) {
        platform::ShiftClock(TimeSpan::FromDays(days));
        Login();
    }
    size_t PresentsShown() {
        return Post(_api, "/api/present/list", "{}")["userPresents"].As<Value::List>()->size();
    }
    void LookAround() {
        PresentsShown();
        Post(_api, "/api/event/rotation-pvp-info", "{}");
        Get(_api, "/api/user/data-all");
    }
};

TEST_F(FalseDays, WhoHasOnlyLookedAroundHasNotBeenThere) {
    Change([](Player& player) {
        player.Duels.Score = 777;
        player.Duels.HasFought = true;
    });
    Post(_api, "/api/login-bonus/receive", "{}");
    LookAround();
    const auto before = Remembered();
    const size_t presents = PresentsShown();
    ASSERT_GT(presents, 0u);
    for (const int days : {8, 40, 400}) {
        ComeAfter(days);
        LookAround();
    }
    EXPECT_EQ(PresentsShown(), 1u) << "of a mission; the others have expired, as far as anybody knows";
    ComeAfter(0);
    const auto now = Remembered();
    EXPECT_EQ(PresentsShown(), presents);
    EXPECT_EQ(now.Duels.Score, 777);
    EXPECT_EQ(now.Contests, before.Contests);
    EXPECT_EQ(now.FundPasses, before.FundPasses);
    EXPECT_EQ(now.Wallet.Money, before.Wallet.Money);
}

TEST_F(FalseDays, WhoHasWonSomethingKeepsItAndLosesNothingElse) {
    Change([](Player& player) { player.Duels.Score = 777; });
    Post(_api, "/api/login-bonus/receive", "{}");
    const size_t presents = PresentsShown();
    ComeAfter(40);
    LookAround();
    Survey(_api, "MD_001_001");
    const auto ahead = Remembered();
    ComeAfter(0);
    EXPECT_EQ(Remembered().Characters, ahead.Characters);
    EXPECT_EQ(Remembered().Surveys, ahead.Surveys);
    EXPECT_EQ(Remembered().Duels.Score, 777);
    EXPECT_GE(PresentsShown(), presents);
}

TEST_F(FalseDays, APassThatWasBoughtThereBringsItsDaysFromNowOn) {
    const auto prepare = [this] {
        Post(_api, "/api/shop/prepare-purchase", R"({"OprProductId":"shop_pass"})");
    };
    ComeAfter(40);
    prepare();
    const std::string product = "com.pellmoor.captainspass";
    const auto receipt = WriteJson(Value(PropertyMap{{"TransactionId", "1"}, {"ProductId", product}}));
    Post(_api, "/api/shop/purchase", data::ShopPurchasePostRequest{.Receipt = receipt, .ProductId = product});
    ComeAfter(0);
    const size_t presents = PresentsShown();
    EXPECT_ANY_THROW(prepare()) << "another one would end it";
    ComeAfter(1);
    EXPECT_EQ(PresentsShown(), presents + 1);
}

// What stands on the disk decides, so each of these is a server of its own.
TEST_F(GameServerTest, ADamagedFileCostsADayAndThePlayerHearsOfIt) {
    struct Case {
        const char* damage;
        bool hasFormerDay;
    };
    for (const auto& [damage, hasFormerDay] :
         {Case{"", true}, {"{\"User\": {\"Na", true}, {"{\"User\": 7}", true}, {"", false}}) {
        const test::TemporaryFolder folder;
        const GameServer::Setup setup{.stateFolder = folder / "state"};
        Value account;
        {
            GameServer server(setup);
            ServePlayerData(server, "content");
            auto api = MakeApi(server);
            account = Post(api, "/auth/sign_up", "");
            const auto token = Post(api, "/auth/sign_in", WriteJson(account))["access_token"].ToText();
            api->SessionStore = New<AuthenticateSessionStore>(ApiSession{token});
            Post(api, "/api/user/login", "{}");
            Post(api, "/api/user/set-name", R"({"Name":"Ann"})");
            if (hasFormerDay) platform::ShiftClock(TimeSpan::FromDays(1));
            Post(api, "/api/user/login", "{}");
            Post(api, "/api/user/set-name", R"({"Name":"Bea"})");
        }
        File::WriteAllBytes(Directory::GetFiles(setup.stateFolder, "*.json").at(0), BytesOf(damage));
        {
            const test::FullDisk disk(1000);
            EXPECT_THROW(GameServer{setup}, platform::IOException) << "there is no room to mend it";
        }

        GameServer server(setup);
        ServePlayerData(server, "content");
        auto api = MakeApi(server);
        const auto token = Post(api, "/auth/sign_in", WriteJson(account))["access_token"].ToText();
        api->SessionStore = New<AuthenticateSessionStore>(ApiSession{token});
        try {
            Post(api, "/api/user/login", "{}");
            ADD_FAILURE() << "Nobody tells that this was damaged: " << damage;
        } catch (const ServerErrorException& news) {
            EXPECT_NE(news.Message().find("logbook"), std::string::npos) << news.Message();
        }
        EXPECT_EQ(Post(api, "/api/user/login", "{}")["user"]["name"].ToText(),
                  hasFormerDay ? "Ann" : "Newcomer");
        const auto aside = Directory::GetFiles(setup.stateFolder, "*.damaged-*");
        ASSERT_EQ(aside.size(), 1u);
        EXPECT_EQ(File::ReadAllText(aside[0]), damage);
        platform::ShiftClock({});
    }
}

TEST_F(GameServerTest, AFullDiskIsToldAndChangesNothing) {
    const test::TemporaryFolder folder;
    GameServer server({.stateFolder = folder / "state"});
    ServePlayerData(server, "content");
    const auto api = SignIn(server);
    const auto name = Post(api, "/api/user/login", "{}")["user"]["name"];
    {
        const test::FullDisk disk(1000);
        try {
            Post(api, "/api/user/set-name", R"({"Name":"Bea"})");
            ADD_FAILURE() << "a name that can't be saved was taken";
        } catch (const ServerErrorException& news) {
            EXPECT_NE(news.Message().find("no room left"), std::string::npos) << news.Message();
        }
    }
    EXPECT_EQ(Post(api, "/api/user/login", "{}")["user"]["name"], name);
}

TEST_F(PlayerServerTest, APasswordIsNotFoundByTrying) {
    const auto link = Post(_api, "/api/device-link/password-register", R"({"Password":"lantern7"})");
    const auto other = SignIn(_server);
    const auto isOpenedBy = [&](const std::string& password) {
        try {
            Post(other, "/api/device-link/password-link-confirm",
                 R"({"Id":")" + link["id"].ToText() + R"(","Password":")" + password + R"("})");
            return true;
        } catch (const ServerErrorException&) {
            return false;
        }
    };
    EXPECT_FALSE(isOpenedBy("lantern1"));
    EXPECT_TRUE(isOpenedBy("lantern7")) << "one mistake is forgiven";
    for (int i = 0; i < 5; ++i) EXPECT_FALSE(isOpenedBy("lantern" + std::to_string(i)));
    EXPECT_FALSE(isOpenedBy("lantern7")) << "not before a minute";
}

}  // namespace
}  // namespace server
