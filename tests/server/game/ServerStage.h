#pragma once

#include <gtest/gtest.h>

#include "data/requests/DungeonRequests.h"
#include "framework/settings/Credentials.h"
#include "net/api/ResponseReaders.h"
#include "net/http/ServerApi.h"
#include "platform/crypto/Hash.h"
#include "platform/record/Json.h"
#include "server/game/GameServer.h"
#include "server/game/Player.h"
#include "server/game/PlayerData.h"
#include "tests/server/game/OwnRequests.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace server {

using namespace game;
using namespace game::net;

// Asks a server as the game does.
class GameServerTest : public testing::Test {
protected:
    ~GameServerTest() override { FrameLoop::EndAllWaits(); }

    Ref<ServerApi> MakeApi(const GameServer& server, const std::string& fixedId = {}) {
        auto api = New<ServerApi>();
        api->HostUri = Uri(server.Url());
        api->EncryptionSettings = New<RZEncryptionSettings>();
        api->DeserializerRegistry->Register(MimeTypes::Octet, New<JsonSerializer>());
        if (!fixedId.empty()) api->RequestIdFactory = New<FixedRequestIdFactory>(fixedId);
        return api;
    }
    template <class T = Value>
    T Get(const Ref<ServerApi>& api, const std::string& path) {
        return test::Await(api->Request<T>({}, path, HTTPMethods::Get));
    }
    Value Post(const Ref<ServerApi>& api, const std::string& path, const std::string& json) {
        return test::Await(api->Request<Value>({}, path, HTTPMethods::Post,
                                               Payload{MimeTypes::Json, {json.begin(), json.end()}}));
    }
    // As the game writes it.
    template <class Request>
    requires requires { Request::DescribeRecord(); }
    Value Post(const Ref<ServerApi>& api, const std::string& path, const Request& request) {
        return Post(api, path, WriteRequestJson(ValueTypeOf<Request>(), &request));
    }
    Ref<ServerApi> SignIn(const GameServer& server) {
        auto api = MakeApi(server);
        const auto idToken = Post(api, "/auth/sign_up", "")["id_token"].ToText();
        const auto token =
            Post(api, "/auth/sign_in", WriteJson(Value(PropertyMap{{"id_token", idToken}})))["access_token"];
        api->SessionStore = New<AuthenticateSessionStore>(ApiSession{token.ToText()});
        return api;
    }
    // The first three of a crew are there then.
    void PassOverFirstQuests(const Ref<ServerApi>& api) {
        Post(api, "/api/tutorial/set-progress", R"({"Progress":"MAIN03_END_TUTORIAL_VERSION_2"})");
    }
    // The player sets out and wins.
    Value Survey(const Ref<ServerApi>& api, const std::string& dungeon,
                 const std::vector<data::UserCloud>& openClouds = {}) {
        const auto start = Post(api, "/api/dungeon/start",
                                data::DungeonStartPostRequest{.Id = dungeon, .UserFormationId = "1"});
        const data::DungeonMainEndPostRequest island{
            .PlayToken = start["playToken"].ToText(), .Coin = 12, .UserClouds = openClouds};
        const data::DungeonQuestEndPostRequest quest{.PlayToken = island.PlayToken, .Coin = 12};
        return dungeon.starts_with("MD") ? Post(api, "/api/dungeon/main-end", island)
                                         : Post(api, "/api/dungeon/quest-end", quest);
    }
    static data::DungeonFreeStartPostRequest AtSea() {
        return {.AreaId = "Area_000_001",
                .Position = {60, 0, 20},
                .BiomeName = "Meadow",
                .UserFormationId = "1",
                .UseStamina = 5,
                .DifficultyLevel = 1};
    }
    // Where there is no island. The player's map proposes a place for what comes next.
    Value SurveyAtSea(const Ref<ServerApi>& api) {
        auto request = AtSea();
        request.PositionSamplingResults = {{.SampledPositions = {{"0", {66, 0, 21}}}}};
        const auto start = Post(api, "/api/dungeon/free-start", request);
        return Post(api, "/api/dungeon/quest-end",
                    data::DungeonQuestEndPostRequest{.PlayToken = start["playToken"].ToText()});
    }

    test::TemporaryFolder _folder;
};

// With a player who has just logged in, and whatever the server shall remember of him.
class PlayerServerTest : public GameServerTest {
protected:
    PlayerServerTest() {
        ServePlayerData(_server, "content");
        _api = SignIn(_server);
        _requests = New<OwnRequests>(_server, _api->SessionStore->GetApiSession()->AccessToken);
        _id = Login()["user"]["userId"].ToText();
        PassOverFirstQuests(_api);
    }
    Value Login() { return Post(_api, "/api/user/login", "{}"); }
    Player Remembered() const { return ReadJson<Player>(_server.Memory(_id)); }
    void Change(const std::function<void(Player&)>& change) {
        auto player = Remembered();
        change(player);
        _server.Remember(_id, WriteJson(player));
    }

    GameServer _server;
    Ref<ServerApi> _api;
    Ref<OwnRequests> _requests;  // of the game's remote logics
    std::string _id;
};

}  // namespace server
