#include "server/game/PlayerData.h"

#include <algorithm>

#include "data/requests/DungeonRequests.h"
#include "data/requests/UserRequests.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/file/JsonFile.h"
#include "platform/object/Exception.h"
#include "platform/text/Guid.h"
#include "server/game/GameServer.h"

namespace server {
namespace {

using namespace game::data;

constexpr size_t c_companions = 3;

// The tables as they are on the disk at the time of the question.
template <class Row>
std::vector<Row> ReadTable(const std::string& contentFolder, const char* name) {
    return platform::ReadJsonFile<std::vector<Row>>(contentFolder + "/master/master_" + name + ".json");
}

User AccountOf(const GameServer& server, const ApiRequest& request) {
    const auto id = server.PlayerId(request);
    return {.UserId = id, .Name = "Newcomer", .PlayerCode = id, .LoginAt = platform::DateTime::UtcNow()};
}

UserParameter Wallet() {
    UserParameter wallet;
    wallet.Stamina = 50;
    wallet.StaminaUpdatedAt = platform::DateTime::UtcNow();
    wallet.Money = 1000;
    wallet.SurveyRank = 1;
    return wallet;
}

UserDataAllGetDefaultResponse Possessions(const std::string& contentFolder) {
    UserDataAllGetDefaultResponse all;
    all.UserParameter = Wallet();
    auto& team = all.UserFormations.emplace_back();
    team.Id = "1";
    team.FormationNo = 1;
    team.IsActive = true;
    for (const auto& kind : ReadTable<Character>(contentFolder, "characters")) {
        if (all.UserCharacters.size() == c_companions) break;
        UserCharacter companion{.Id = std::to_string(all.UserCharacters.size() + 1),
                                .CharacterId = kind.CharacterId,
                                .Rank = 1,
                                .Level = 1};
        companion.ElementType = static_cast<EnumElementType>(kind.ElementType);
        companion.CreatedAt = platform::DateTime::UtcNow();
        team.UserCharacterIds.push_back(companion.Id);
        all.AcquiredCharacterIds.push_back(companion.CharacterId);
        all.UserCharacters.push_back(std::move(companion));
    }
    return all;
}

// The dungeon's row says how its floor is made, under the same names as the description of a floor.
UserDungeon OpenDungeon(const std::string& contentFolder, const std::string& mainDungeonId) {
    const auto rows = ReadTable<MainDungeonParameter>(contentFolder, "main_dungeon_parameters");
    const auto row = std::ranges::find(rows, mainDungeonId, &MainDungeonParameter::MainDungeonId);
    if (row == rows.end()) throw platform::ArgumentException("There is no dungeon " + mainDungeonId);
    UserDungeon dungeon;
    platform::ReadJson(platform::WriteJson(*row), dungeon);
    dungeon.SetType(EnumDungeonType::Main);
    dungeon.SetStatus(EnumDungeonStatus::Playable);
    dungeon.UserDungeonId = dungeon.MainDungeonId;

    auto& floor = dungeon.MapGenerateParam.emplace();
    platform::ReadJson(platform::WriteJson(*row), floor);
    if (floor.Seed.empty()) floor.Seed = ToText(platform::Guid::New(), "D");
    floor.MapGenerateEnemyGroups = {
        {.GroupId = "Boss",
         .Flags = "Boss",
         .Spawns = {{.Id = "Boss", .EnemyId = row->MasterEnemyId, .Level = row->MasterEnemyLevel}}}};
    return dungeon;
}

}  // namespace

void ServePlayerData(GameServer& server, const std::string& contentFolder) {
    server.Handle("POST", "/api/user/login", [&server](const ApiRequest& request) {
        UserLoginPostDefaultResponse login;
        login.ResultStatus = EnumLoginResultStatus::Login;
        login.User = AccountOf(server, request);
        login.UserParameter = Wallet();
        login.ServerTime = platform::DateTime::UtcNow();
        return ApiAnswer::Json(login);
    });
    server.Handle("GET", "/api/user/data-all", [&server, contentFolder](const ApiRequest& request) {
        auto all = Possessions(contentFolder);
        all.User = AccountOf(server, request);
        return ApiAnswer::Json(all);
    });
    server.Handle("POST", "/api/dungeon/start", [contentFolder](const ApiRequest& request) {
        const auto question = platform::ReadJson<DungeonStartPostRequest>(request.body);
        DungeonStartPostDefaultResponse start;
        start.PlayToken = ToText(platform::Guid::New(), "N");
        start.StartDungeon = OpenDungeon(contentFolder, question.Id);
        start.UserParameter = Wallet();
        return ApiAnswer::Json(start);
    });
}

}  // namespace server
