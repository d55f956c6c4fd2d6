#include <gmock/gmock.h>
#include <algorithm>
#include <future>
#include <regex>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "framework/localization/Localization.h"
#include "platform/content/Asset.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "server/game/start/StartUp.h"
#include "server/game/start/WebPages.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

TEST_F(GameServerTest, OffersTheContentFolderAsItIsWhenTheGameAsks) {
    File::WriteAllBytes(_folder / "preload.json", BytesOf("[]"));
    GameServer server;
    ServeStartUp(server, _folder.Path());
    const auto api = SignIn(server);
    const auto plain = New<ServerApi>();
    plain->HostUri = Uri(server.Url());
    const auto versionAt = [&](const Value& release) {
        const auto hash = Get<Bytes>(plain, release["url"].ToText() + "/Android/catalog_1.hash");
        return std::string(TextOf(hash));
    };
    const auto first = Get(api, "/api/resource/asset");
    File::WriteAllBytes(_folder / "1.story", BytesOf("Once"));
    const auto second = Get(api, "/api/resource/asset");
    EXPECT_NE(first["hash"].ToText(), second["hash"].ToText());
    EXPECT_EQ(versionAt(first), first["hash"].ToText()) << "a download that has begun can go on";
    EXPECT_EQ(versionAt(second), second["hash"].ToText());
    {
        GameServer next;
        ServeStartUp(next, _folder.Path());
        plain->HostUri = Uri(next.Url());
        EXPECT_EQ(versionAt(second), second["hash"].ToText()) << "also when the server has started again";
    }

    const test::TemporaryFolder data;
    const test::Environment dataFolder("GAME_DATA_FOLDER", data.Path());
    const auto assets = New<assets::AddressableAssetManagerBridge>();
    test::Await(assets->Initialize());
    test::Await(assets->UpdateMainContentCatalog(server.Url(second["url"].ToText() + "/Android"),
                                                 "catalog_1.data", {}));
    const auto story = test::Await(assets->GetAsset(TypeOf<TextAsset>(), "1.story", nullptr, {}));
    EXPECT_EQ(Cast<TextAsset>(story.asset)->Text(), "Once");
    assets->Dispose();
}

TEST_F(GameServerTest, LeadsTheClientFromTheEnvironmentToItsTables) {
    Directory::Create(_folder / "master");
    File::WriteAllBytes(_folder / "master/master_characters.json", BytesOf(R"([{"id":"a"}])"));
    GameServer server;
    ServeStartUp(server, _folder.Path());

    const std::string folder = "v1.0.0_0123456789abcdef0123456789abcdef";
    const auto environments = Get(MakeApi(server, folder), folder + "/env.data");
    const auto& environment = environments.As<Value::List>()->at(0);
    EXPECT_EQ(environment["master_url"].ToText(), server.Url());

    const auto api = SignIn(server);
    const auto master = Get(api, "/api/resource/master");
    const auto manifest = Get(MakeApi(server, master["salt"].ToText()), master["url"].ToText());
    const auto& file = manifest["master_file_list"].As<Value::List>()->at(0);

    const auto plain = New<ServerApi>();
    plain->HostUri = Uri(server.Url());
    const auto release = manifest["release_key"].ToText(), hash = manifest["hash"].ToText();
    const auto content = Get<Bytes>(plain, release + "/" + hash + "/" + file["name"].ToText());
    EXPECT_EQ(ToHex(Md5(content)), file["md5"].ToText());
    const auto json = AesEncryption::Decrypt(content, server.Password(), release + "_" + hash);
    EXPECT_EQ(TextOf(json), R"({"Data":[{"id":"a"}]})");
}

TEST_F(GameServerTest, NamesTheLineOfAMistakeInATable) {
    Directory::Create(_folder / "master");
    File::WriteAllBytes(_folder / "master/master_items.json",
                        BytesOf("[\n{\"Id\": \"a\"}\n{\"Id\": \"b\"}]"));
    GameServer server;
    ServeStartUp(server, _folder.Path());
    std::string log;
    const int listener = Log::AddListener([&](const LogEntry& entry) {
        log += entry.Text();
        return false;
    });
    EXPECT_THROW(Get(SignIn(server), "/api/resource/master"), Exception);
    FrameLoop::RunFrame(0.1f);
    Log::RemoveListener(listener);
    EXPECT_NE(log.find("master_items.json: JSON, line 3"), std::string::npos) << log;
}

TEST_F(GameServerTest, HasItsPortAlone) {
    GameServer server;
    const int port = Uri(server.Url()).Port();
    EXPECT_THROW(GameServer({.port = port}), std::system_error) << "half of the requests would go astray";
}

// A game that is open asks while its server starts again, and takes an empty record for the answer.
TEST_F(GameServerTest, AnswersNobodyBeforeItsHandlersAreThere) {
    const int port = Uri(GameServer().Url()).Port();
    httplib::Client client("127.0.0.1", port);
    const GameServer server({.port = port, .prepare = [&](GameServer& own) {
                                 EXPECT_FALSE(client.Get("/news"));
                                 own.Handle("GET", "/news", [](const auto&) { return ApiAnswer(); });
                             }});
    const auto answer = client.Get("/news");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->status, 200);
}

// Whoever has waited for it is there before it has begun.
TEST_F(GameServerTest, KnowsItsAddressAtItsFirstAnswer) {
    const int port = Uri(GameServer().Url()).Port();
    for (int start = 0; start < 100; ++start) {
        auto asked = std::async(std::launch::async, [port] {
            httplib::Client client("127.0.0.1", port);
            auto answer = client.Get("/address");
            while (!answer) answer = client.Get("/address");
            return answer->body;
        });
        const GameServer server({.port = port, .prepare = [](GameServer& own) {
                                     own.Handle("GET", "/address", [&own](const auto&) {
                                         return ApiAnswer::Plain(own.Url(), "text/plain");
                                     });
                                 }});
        EXPECT_EQ(asked.get(), server.Url());
    }
}

TEST_F(GameServerTest, AnswersUnderItsOwnNameAlone) {
    const GameServer server;
    for (const auto& [host, status] :
         {std::pair("localhost", 404), {"127.0.0.1:80", 404}, {"attacker.example", 421}}) {
        httplib::Client client("127.0.0.1", Uri(server.Url()).Port());
        const auto answer = client.Get("/nothing", {{"Host", host}});
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->status, status) << host;
    }
}

// Whatever the menus link to is there, in the player's language.
TEST_F(GameServerTest, HasAPageForEachLinkOfTheMenus) {
    GameServer server;
    ServeWebPages(server, "content");
    httplib::Client client("127.0.0.1", Uri(server.Url()).Port());
    for (const auto& locale : ReadJson<Value::List>(File::ReadAllText("content/strings/locales.json"))) {
        const auto language = locale["Code"].ToText();
        const auto file = "content/strings/DebugLocalization/" + language + ".json";
        const auto texts = ReadJson<Value>(File::ReadAllText(file));
        int links = 0;
        for (const auto& [key, text] : *texts.As<PropertyMap>()) {
            if (!key.ends_with("_web_url")) continue;
            ++links;
            const auto address = text.ToText();
            const auto page = client.Get("/" + address.substr(address.rfind('/') + 1));
            ASSERT_TRUE(page);
            EXPECT_EQ(page->status, 200) << address;
            const auto name = key.substr(0, key.size() - std::string_view("_web_url").size());
            if (const auto* own = texts.As<PropertyMap>()->Find("page_" + std::string(name) + "_text"))
                EXPECT_THAT(page->body, testing::HasSubstr(own->ToText())) << address;
        }
        EXPECT_GT(links, 5);
    }
}

TEST_F(GameServerTest, AnEventsPageShowsItAndNamesItsPrizes) {
    GameServer server;
    ServeWebPages(server, "content");
    httplib::Client client("127.0.0.1", Uri(server.Url()).Port());
    const auto page = client.Get("/event/giants_fr.html");
    ASSERT_TRUE(page);
    for (const auto* part :
         {"<img src=\"/event/whale.png\">", "Ligue de Fer", "Diamant", "Casque de scaphandrier en or"})
        EXPECT_THAT(page->body, testing::HasSubstr(part));
}

// Dates, amounts and odds, in the pages that the game asks for.
TEST_F(PlayerServerTest, PagesWriteNumbersAsTheirLanguageDoes) {
    ServeWebPages(_server, "content");
    httplib::Client client("127.0.0.1", Uri(_server.Url()).Port());
    const struct {
        const char *language, *dates, *prize, *odds;
    } cases[] = {
        {"ja", "<p>#{4}/#+/#+〜#{4}/#+/#+</p>", "、コイン×2,000</p>", "：#+[.]#%</p>"},
        {"en", "<p>#{4}/#+/#+ to #{4}/#+/#+</p>", ", Coins\u00a0x2,000</p>", ": #+[.]#%</p>"},
        {"zh-hant", "<p>#{4}/#+/#+～#{4}/#+/#+</p>", "、金幣×2,000</p>", "：#+[.]#%</p>"},
        {"ko", "<p>#{4}/#+/#+ ~ #{4}/#+/#+</p>", ", 코인 x2,000</p>", ": #+[.]#%</p>"},
        {"fr", "<p>Du #+/#+/#{4} au #+/#+/#{4}</p>", ", Pièces\u00a0x2,000</p>", " : #+,#\u00a0%</p>"},
        {"th", "<p>#+/#+/#{4} ถึง #+/#+/#{4}</p>", ", เหรียญ\u00a0x2,000</p>", ": #+[.]#%</p>"}};
    const auto has = [](const std::string& page, const char* pattern) {
        return std::regex_search(page, std::regex(Replace(pattern, "#", "[0-9]")));
    };
    for (const auto& [language, dates, prize, odds] : cases) {
        const auto event = client.Get(
            "/" + LocalizeUtility::CreateFilePathWithLanguageSuffix("event/giants.html", language));
        ASSERT_TRUE(event);
        EXPECT_TRUE(has(event->body, dates)) << event->body;
        EXPECT_THAT(event->body, testing::HasSubstr(prize));
        _api->AdditionalRequestHeaders.Set("X-Language", language);
        const auto shells = Post(_api, "/api/gacha/rate-info", R"({"GachaId":"Kite"})")["html"].ToText();
        EXPECT_TRUE(has(shells, odds)) << shells;
    }
}

TEST_F(GameServerTest, AnInvitationTellsItsCodeAndNothingElse) {
    GameServer server;
    ServeWebPages(server, "content");
    httplib::Client client("127.0.0.1", Uri(server.Url()).Port());
    const std::string link = "/invite?adj_deep_link=pellmoor%3A%2F%2Finvite%2F";
    EXPECT_THAT(client.Get(link + "6EEA6F5758")->body, testing::HasSubstr("pellmoor://invite/6EEA6F5758"));
    EXPECT_THAT(client.Get(link + "%3Cb%3Ex")->body, testing::Not(testing::HasSubstr("<b>x")));
}

TEST_F(GameServerTest, ASecondSignInLeavesTheFirstSessionAlone) {
    GameServer server;
    const auto account = Post(MakeApi(server), "/auth/sign_up", "");
    const auto signIn = [&] {
        return Post(MakeApi(server), "/auth/sign_in", WriteJson(account))["access_token"];
    };
    const auto api = MakeApi(server);
    api->SessionStore = New<AuthenticateSessionStore>(ApiSession{signIn().ToText()});
    signIn();
    Get(api, "/api/game/heartbeat");
}

TEST_F(GameServerTest, AnAdPaysForOneRewardOfItsKind) {
    GameServer server;
    ServePlayerData(server, "content");
    const auto api = MakeApi(server);
    const auto idToken = Post(api, "/auth/sign_up", "")["id_token"].ToText();
    api->SessionStore = New<AuthenticateSessionStore>(ApiSession{
        Post(api, "/auth/sign_in", WriteJson(Value(PropertyMap{{"id_token", idToken}})))["access_token"]
            .ToText()});
    SurveyAtSea(api);
    const auto player = ToHex(Sha256(BytesOf(idToken))).substr(0, 12);
    const auto watched = [&](const std::string& reward, const std::string& adId) {
        const auto seed = player + "_" + reward + "_" + adId + "_" + Credentials::Ad_Verification();
        return WriteJson(Value(PropertyMap{{"GachaId", "Film"},
                                           {"GachaButtonId", "Film_Center"},
                                           {"VerificationId", adId},
                                           {"VerificationDigest", ToHex(Md5(BytesOf(seed)))}}));
    };
    struct Case {
        const char* path;
        const char* reward;
        const char* other;
        const char* list;
        size_t count;
    };
    for (const Case& c : {Case{"/api/dungeon/clue-re-draw-ad", "Clue_", "Gacha_Film", "availableClues", 3},
                          Case{"/api/gacha/draw", "Gacha_Film", "Gacha_Kite", "drawResults", 1}}) {
        const auto proof = watched(c.reward, c.path);
        const auto answer = Post(api, c.path, proof);
        const auto list = answer[c.list];
        ASSERT_TRUE(list.As<Value::List>()) << WriteJson(answer);
        EXPECT_EQ(list.As<Value::List>()->size(), c.count);
        for (const auto& refused : {proof, watched(c.other, "unused"), std::string("{}")})
            EXPECT_ANY_THROW(Post(api, c.path, refused)) << c.path << refused;
    }
}

TEST_F(GameServerTest, RemembersEachOpenCloudOnce) {
    GameServer server;
    ServePlayerData(server, "content");
    const auto api = SignIn(server);
    const std::string place = R"("UserClouds": [{"GridX": 1, "GridY": 2}, {"GridX": 1, "GridY": 3}])";
    Post(api, "/api/dungeon/set-main-dungeon-infos", "{" + place + "}");
    Post(api, "/api/dungeon/set-quest-dungeon-infos", "{" + place + "}");
    EXPECT_ANY_THROW(Post(api, "/api/dungeon/set-quest-dungeon-info", "{\"Id\": \"nowhere\"}"));
    EXPECT_EQ(Post(api, "/api/world/info", "")["userClouds"].As<Value::List>()->size(), 2u);
}

TEST_F(GameServerTest, KnowsItsPlayersAfterARestart) {
    const GameServer::Setup setup{.stateFolder = _folder / "state"};
    std::string idToken, player, session;
    {
        GameServer server(setup);
        idToken = Post(MakeApi(server), "/auth/sign_up", "")["id_token"].ToText();
        player = ToHex(Sha256(BytesOf(idToken))).substr(0, 12);
        server.Remember(player, R"({"Name": "Ann"})");
        session = Post(MakeApi(server), "/auth/sign_in",
                       WriteJson(Value(PropertyMap{{"id_token", idToken}})))["access_token"]
                      .ToText();
    }
    for (const auto& file : Directory::GetFiles(setup.stateFolder, "*"))
        EXPECT_EQ((file + File::ReadAllText(file)).find(idToken), std::string::npos);
    GameServer server(setup);
    ApiRequest request;
    request.headers.Set("Access-Token", session);
    EXPECT_EQ(server.PlayerId(request), player) << "who was signed in still is";
    EXPECT_EQ(ReadJson<Value>(server.Memory(player))["Name"].ToText(), "Ann");
}

TEST_F(GameServerTest, ASurveyBringsACompanionAStrongerCrewAndThreeWaysOn) {
    GameServer server;
    ServePlayerData(server, "content");
    const auto api = SignIn(server);
    PassOverFirstQuests(api);
    const auto first = Survey(api, "MD_001_001");
    const auto sizeOf = [](const Value& list) { return list.As<Value::List>()->size(); };
    const auto joined = first["addUserCharacters"];
    ASSERT_EQ(sizeOf(joined), 2u);
    EXPECT_EQ(joined.As<Value::List>()->at(0)["characterId"].ToText(), "CH_MossHare") << "a twin";
    EXPECT_EQ(joined.As<Value::List>()->at(1)["characterId"].ToText(), "CH_SunPuff") << "somebody new";
    EXPECT_EQ(sizeOf(first["hiddenAddUserCharacters"]), 3u);
    EXPECT_EQ(sizeOf(first["availableClues"]), 0u) << "an island leads on by itself";

    const auto search = SurveyAtSea(api);
    ASSERT_EQ(sizeOf(search["availableClues"]), 3u);
    const auto clue = search["availableClues"].As<Value::List>()->at(1);
    EXPECT_EQ(clue["positionCaptureId"].ToText(), "0");
    EXPECT_EQ(WriteJson(clue["userDungeon"]["position"]), "[66.0,0.0,21.0]");
    EXPECT_EQ(sizeOf(clue["userDungeon"]["selectClueHistories"]), 1u);
    const auto quest = clue["userDungeon"]["userDungeonId"].ToText();
    Post(api, "/api/dungeon/select-clue", R"({"UserClueId":")" + clue["id"].ToText() + R"("})");
    const auto isThere = [&] {
        const auto world = Post(api, "/api/world/info", "{}");
        return std::ranges::any_of(*world["userDungeons"].As<Value::List>(), [&](const Value& dungeon) {
            return dungeon["userDungeonId"].ToText() == quest;
        });
    };
    EXPECT_TRUE(isThere());
    EXPECT_EQ(sizeOf(Survey(api, quest)["clueHistories"]), 1u);
    EXPECT_FALSE(isThere());
}

TEST_F(GameServerTest, TheFirstIslandOpensTheGameAndTheRestWaits) {
    GameServer server;
    ServePlayerData(server, "content");
    const auto api = SignIn(server);
    Post(api, "/api/user/login", "{}");
    Post(api, "/api/tutorial/set-progress", R"({"Progress":"MAIN_START_WORLD"})");
    const auto start =
        Post(api, "/api/dungeon/start", R"({"Id":"MD_001_001","DungeonType":0,"UserFormationId":"1"})");
    Post(api, "/api/dungeon/main-end", R"({"PlayToken":")" + start["playToken"].ToText() + R"("})");
    const auto login = Post(api, "/api/user/login", "{}")["tutorialStatus"];
    EXPECT_EQ(login["tutorialProgress"].ToText(), "MAIN03_END_TUTORIAL_STORY_VERSION_2");
    EXPECT_EQ(login["confirmedFreeTutorials"].As<Value::List>()->size(), 3u)
        << "a second team, its ornament, and friends to invite";

    const auto ornaments = [&] {
        return Get(api, "/api/tutorial/add-formation-ornaments")["userOrnaments"].As<Value::List>()->size();
    };
    EXPECT_EQ(ornaments(), 1u);
    EXPECT_EQ(ornaments(), 0u);
}

}  // namespace
}  // namespace server
