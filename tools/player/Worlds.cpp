#include "tools/player/Worlds.h"

#include <filesystem>
#include <iterator>

#include "platform/locale/Locales.h"
#include "platform/record/Json.h"
#include "remote/account/UserRemoteLogic.h"
#include "server/game/Player.h"

using namespace game;

namespace {

// In the order of the game, with each floor; the later rounds lead there again.
std::string IslandAt(size_t number) {
    constexpr std::string_view c_islands[] = {"1_001", "1_002", "1_003", "1_004", "1_005",
                                              "2_001", "2_002", "2_003", "2_004", "2_004",
                                              "3_001", "3_002", "3_003", "3_003", "3_003"};
    constexpr size_t c_count = std::size(c_islands);
    return "MD_" + std::to_string(number / c_count) + "0" + std::string(c_islands[number % c_count]);
}

struct World {
    const char* name;
    size_t islands = 0;   // that are cleared
    int level = 1;        // of the crew
    bool isFree = false;  // of lessons
    bool isFighting = false;
    std::vector<float> ship = {};  // where it lies, if not at the last island
};
// Events lie around the second water; a giant is in sight of the last ship.
const World c_worlds[] = {{"new"},
                          {"events", 6, 25, true, false, {95, 0, -58}},
                          {"teams", 1, 3},
                          {"all tabs", 4, 12, true},
                          {"battle", 5, 1, true, true},  // that he will lose
                          {"shells", 2, 6},
                          {"far", 9, 60, true, false, {106, 0, -65}},
                          {"snow", 12, 60, true},
                          {"wild", 17, 75, true},  // the second round
                          {"end", 29, 99, true},   // under an open sky
                          {"third", 36, 70, true},
                          {"fourth", 59, 80, true}};

// What a player has who has been here for a while.
void Enrich(server::Player& player, const World& world) {
    player.Wallet.Stamina = 500;
    player.Wallet.FreeDiamond = 5000;
    player.Wallet.Money = 200000;
    for (auto& item : player.Items) item.ItemNum += 20;
    const auto crew = player.Characters;
    int id = 1000;
    for (int copy = 0; copy < 3; ++copy) {
        for (auto companion : crew) {
            companion.Id = std::to_string(++id);
            player.Characters.push_back(std::move(companion));
        }
    }
    for (size_t i = 0; i < crew.size(); ++i) player.Characters[i].Level = world.level;
    if (world.islands < 5) return;
    player.PlacedDungeons.clear();
    for (size_t i = 0; i <= world.islands; ++i) player.PlacedDungeons.push_back(IslandAt(i));
    if (!world.ship.empty()) player.Ship.Position = world.ship;
    if (world.islands > 25) {
        for (int x = -5; x < 18; ++x) {
            for (int y = -6; y < 15; ++y) player.Clouds.push_back({x, y});
        }
        player.ClearedQuests = {{"FQ_ClayNurse", 1}, {"FQ_CloudCook", 1}};  // others wait for them
    }
    player.Duels.FinishedSeason = 7;
    player.Duels.FinishedScore = 320;
    player.Contests.IsGiantResultNew = true;
    player.Contests.GiantDamage = 4812;
}

}  // namespace

Worlds::Worlds() {
    std::filesystem::copy_file(std::string("content/") + c_loginBonuses, _content / c_loginBonuses,
                               std::filesystem::copy_options::overwrite_existing);
    warnings.Expect("");  // the log names them
}

void Worlds::ChooseWorld(int number, const std::string& language) {
    _world = number % int(std::size(c_worlds));
    const auto folder = _data / ("machine" + std::to_string(++_machines));
    std::filesystem::create_directory(folder);
    _machine.reset();
    _machine.emplace("GAME_DATA_FOLDER", folder);
    platform::Locales::Select(language);  // a hand before may have changed it
}

const char* Worlds::WorldName() const { return c_worlds[_world].name; }

void Worlds::ChangePlayer(const std::function<void(server::Player&)>& change) {
    const auto id = test::Await(New<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId;
    auto player = platform::ReadJson<server::Player>(_server.Memory(id));
    change(player);
    _server.Remember(id, platform::WriteJson(player));
}

void Worlds::SailThere() {
    const World& world = c_worlds[_world];
    if (world.islands == 0) return;
    if (world.isFree) {
        PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus",
                      "ExplorerPowerStart", "AddRankupCharacters", "RankUp", "FreeClue01", "FreeClue02",
                      "AddLevelUpCharacter", "LevelUp", "FreeQuestArea1Cloud",
                      "FreeQuestArea1CloudSurveyPlan", "FreeQuestArea1CloudEnd", "PictureBook"});
    } else {
        PrepareVisit();
    }
    ChangePlayer([](server::Player& player) { player.Wallet.Stamina = 2000; });  // for the way
    for (size_t i = 0; i < world.islands; ++i) Clear({IslandAt(i).c_str()});
    ChangePlayer([&](server::Player& player) { Enrich(player, world); });
    if (!world.isFighting) return;
    test::Await(New<remote::DungeonRemoteLogic>()->DungeonStartPost(
        IslandAt(world.islands), data::EnumDungeonType::Main, "1", {}, false, 0, {}, ""));
}
