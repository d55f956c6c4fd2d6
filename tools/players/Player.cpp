/*
 * Plays the real client in this process against a server of its own, by sending requests, changing
 * scenes and running frames of virtual time. A survey forms the team, starts at the server, enters
 * the battle scene, watches the fight and goes back to the map; then Begin builds the client anew
 * while the server keeps its records. Islands decides which place counts as last won, and Survey
 * remembers the points of the last victory, which SurveyAgain reports without a fight. Pointers
 * into a running game, such as the battle's manager, must not be used after Begin.
 */
#include "tools/players/Player.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "data/master/ConstAccessors.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "data/requests/WorldRequests.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "net/api/Endpoints.h"
#include "net/api/NetworkManager.h"
#include "platform/container/Container.h"
#include "platform/settings/Settings.h"
#include "platform/text/Text.h"
#include "platform/thread/ThreadPool.h"
#include "platform/window/Screen.h"
#include "scenes/ingame/InGame.h"
#include "scenes/title/Title.h"
#include "scenes/worldmap/WorldMap.h"
#include "server/game/start/StartUp.h"
#include "tests/play/GameStart.cpp"
#include "tests/play/WayToBattle.cpp"
#include "tests/support/Sight.cpp"
#include "tests/support/TemporaryFolder.cpp"
#include "tools/players/Crew.h"
#include "tools/players/Waiting.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/map/WorldMapContracts.h"

namespace players {

using namespace game;
using battle::InGameManager;

namespace {

// Up to a tenth of a second for each stretch of work; some of it waits for the main thread.
void LetWorkersFinish() {
    constexpr int c_mostWaits = 500;
    // Outlives the call, so the 500 waits of 200 microseconds are shared by all frames of one busy
    // stretch. Work that itself waits for the main thread thus costs a tenth of a second once, not
    // in every frame. Only a call that finds the pool idle at its start refills the budget.
    static int s_waits = 0;
    if (!ThreadPool::IsBusy()) s_waits = 0;
    for (; s_waits < c_mostWaits && ThreadPool::IsBusy(); ++s_waits)
        std::this_thread::sleep_for(std::chrono::microseconds(200));
}

// Runs the game's time as fast as it goes. What other threads do takes real time: a frame gives them a
// moment, or on a busy machine seconds of a fight would pass before a new wall is on the maps.
template <class Condition>
bool RunUntil(Condition isMet, float gameSeconds) {
    for (float time = 0; time < gameSeconds; time += c_frame) {
        if (isMet()) return true;
        FrameLoop::RunFrame(c_frame);
        LetWorkersFinish();
    }
    // Asks once more, so that what the very last frame brought about still counts.
    return isMet();
}

// The text completes the sentence of the error, as in "the map".
void Expect(bool condition, const char* what) {
    if (!condition) throw std::runtime_error(std::string("The game doesn't come to ") + what);
}

// Needs the root scene to be there, so it is for use after LogIn.
template <class T>
Ref<T> Resolve() {
    return play::Root()->GetContainer()->Resolve<T>();
}

// What stands on the screen, to see what a game waits for.
std::string Texts() {
    std::string texts;
    test::Screenful::FindAnywhere([&texts](const auto& object) {
        const auto text = test::TextOn(object);
        if (!text.empty()) texts += "\n  " + text;
        // Never accepts an object, so the search goes on through the whole screen.
        return false;
    });
    return texts;
}
Ptr<InGameManager> AwaitBattle() {
    if (!WaitFor(play::HasBattleBegun))
        throw std::runtime_error("The game doesn't come to the battle" + Texts());
    return play::CurrentBattle();
}
bool IsAgainstKeeper() {
    // A keeper who merely stands on the floor doesn't count; he must have joined the fight.
    return std::ranges::any_of(FindAll<battle::EnemyController>(),
                               [](const auto& enemy) { return enemy->IsBoss() && enemy->IsInBattle(); });
}
// Of the crew, in percent.
int HealthOf(const battle::PartyBaseController& party) {
    // Adds up the points of all members instead of averaging their percentages: 50 of 100 and 300
    // of 900 make 350 of 1000, so 35. Health below zero counts as zero, or a fallen member would
    // take from the others. The result is rounded down, and a party without members gives 0
    // instead of a division by zero.
    int64_t health = 0, most = 0;
    for (const auto& member : party.GetControllers()) {
        health += std::max<int64_t>(member->BaseStatus().HP(), 0);
        most += member->BaseStatus().MaxHP();
    }
    return static_cast<int>(100 * health / std::max<int64_t>(most, 1));
}
// Measures in game time, which is virtual here. Seconds and Health describe this fight alone, even
// if the stage has seen earlier ones; Keeper is left as it was when no keeper joins in.
void Watch(const InGameManager& manager, Stage& stage) {
    const auto begin = Time::SinceStart();
    std::optional<double> keeperBegin;
    stage.Health = 100;
    // The condition also takes the samples, once before each frame. The result isn't needed: after
    // 600 game seconds without an end neither flag is set, and the callers, who look for
    // GameClear, take that as not won.
    RunUntil(
        [&] {
            // Set at the first contact only, so Keeper runs from there to the end of the fight.
            if (!keeperBegin && IsAgainstKeeper()) keeperBegin = Time::SinceStart();
            stage.Health = std::min(stage.Health, HealthOf(*manager.GetPlayerParty()));
            return manager.IsStateFlag(InGameManager::StateFlag::GameOver) ||
                   manager.IsStateFlag(InGameManager::StateFlag::GameClear);
        },
        600);
    stage.Seconds = static_cast<float>(Time::SinceStart() - begin);
    if (keeperBegin) stage.Keeper = static_cast<float>(Time::SinceStart() - *keeperBegin);
}

void WaitForTheMap() {
    Expect(WaitFor(play::IsOnMap), "the map");
    FrameLoop::RunFrames(60, c_frame);
}

}  // namespace

// The settings are read before GAME_SETTINGS leads to the copy, and the changes go into the
// temporary folder, so the file they come from stays as it is. The copy sends the client to this
// machine's own server. Both replacements look for exact text, spaces included, and depend on how
// the settings are written.
Machine::Machine(bool isWorldOpen) {
    server::ServeStartUp(_server, Folders::Content());
    if (isWorldOpen) _server.OpenTheWorld();
    auto settings = File::ReadAllText(Settings::FilePath());
    settings = Replace(settings, "http://127.0.0.1:8732", _server.Url(""));
    settings = Replace(settings, "\"source\": \"host\"", "\"source\": \"folder\"");
    File::WriteAllBytes(_folder / "settings.json", BytesOf(settings));
    _settings.emplace("GAME_SETTINGS", _folder / "settings.json");
}

// A level above 0 also opens the whole world on the server. Virtual time is switched on before
// Begin, which already runs frames. The machine is declared before the program, so it is built
// earlier and destroyed later: the game never outlives its server.
Player::Player(int levelOfAll, int rankOfAll)
    : _levelOfAll(levelOfAll), _rankOfAll(rankOfAll), _machine(levelOfAll > 0) {
    Screen::SetSize(1080, 1920);
    Time::UseVirtualTime(true);
    Begin();
}

void Player::Begin() {
    _program.reset();
    _program.emplace();
    LogIn();
}

void Player::LogIn() {
    // In the first frames the root, the map or the title may not exist yet, so each is tested
    // before the next is asked for.
    Expect(WaitFor([] {
               const auto map = play::Root() ? play::Root()->GetSubScene<scenes::WorldMap>() : nullptr;
               const auto title = map ? map->GetSubScene<scenes::Title>() : nullptr;
               return title && title->IsStarted();
           }),
           "its title");
    FrameLoop::RunFrames(300, c_frame);
    const auto token = GlobalTask::GetCancellationToken();
    Await(net::NetworkManager::GetInstance()->SigninPost(token));
    // Sent at the first login only. Later calls of Begin come through here as well, but the server
    // already knows this player.
    if (std::exchange(_isNew, false))
        Await(net::TutorialApi().TutorialSetProgressPost({.Progress = "MAIN03_END_TUTORIAL_VERSION_2"}));
    Await(play::ComeAboard());
}

// Besides giving the list, this brings _won up to date, so Won is only as fresh as the last call.
std::vector<data::UserDungeon> Player::Islands() {
    auto islands = Await(net::WorldApi().WorldInfoPost({})).ResultData.UserDungeons;
    std::erase_if(islands, [](const data::UserDungeon& place) { return !place.IsMainDungeon(); });
    const auto isNext = [](const data::UserDungeon& island) { return island.ClearCount == 0; };
    const auto next = std::ranges::find_if(islands, isNext);
    // Relies on the server's order, with won islands before the next one. Clear counts of 1, 1 and
    // 0 make the second island the last won; if all are won, it is the last of the list.
    if (next != islands.begin()) {
        _won = next[-1];
    } else if (_won && !_won->IsFreeQuest()) {
        // Nothing in the list is won yet, so the island remembered from before is of an earlier
        // round. It stays as the place to go, but as a survey at sea, with the stamina that the
        // sea asks for its area and biome. Once changed it is left alone here, which keeps the
        // difficulty that Survey may have lowered.
        _won->SetType(data::EnumDungeonType::FreeQuest);
        const auto sea = Resolve<world::IWorldMapFreeQuestInfoGetter>();
        _won->UseStamina = sea->GetFreeQuestParam(_won->WorldMapAreaId, _won->BiomeName).first;
    }
    return islands;
}

// Changes only the client's records and sends nothing. Begin builds the client anew, so this is
// repeated before each fight. A 0 leaves the real value.
void Player::Pretend() const {
    for (const auto& character : data::UserCharacters().GetAll()) {
        if (_levelOfAll > 0) character->Level = _levelOfAll;
        if (_rankOfAll > 0) character->Rank = _rankOfAll;
    }
}

// Ends within the battle scene: unlike Survey, it neither goes back to the map nor calls Begin,
// and it reports no result to the server.
bool Player::Duel(int opponentLevel, Stage& stage) {
    FormTeam(Choice::Strongest);
    Pretend();
    Await(play::LoadBattleResources(Resolve<ui::IBattleResourceSource>()));
    const auto season = Await(net::EventApi().EventRotationPvpInfoPost({})).ResultData.AutoNumberingEventId;
    auto offer = Await(net::EventApi().EventRotationPvpOpponentsPost({season})).ResultData;
    // Throws when nobody is offered.
    auto& opponent = offer.Opponents.at(0);
    // Raises the levels in the answer that the client holds, and that formation goes into the
    // battle below. The start request names the opponent by id only. Empty places of the formation
    // are skipped.
    for (auto& character : opponent.Formation->UserCharacters) {
        if (character && opponentLevel > 0) character->Level = opponentLevel;
    }
    const auto start = Await(net::EventApi().EventRotationPvpStartPost(
                                 {.AutoNumberingEventId = season,
                                  .OpponentUserId = opponent.UserId,
                                  .UserFormationId = data::UserFormations().GetCurrentFormation()->Id}))
                           .ResultData;
    scenes::WorldMap::ToDuelBattle(
        {std::make_shared<data::UserDungeon>(
             data::UserDungeon::ConvertFromFriendBattleParam(*start.DuelBattleParam)),
         std::make_shared<const data::UserFriendFormation>(*opponent.Formation),
         {.OpponentUserId = opponent.UserId,
          .AutoNumberingEventId = season,
          .TimeLimit = data::MstConst().GetValueFloat("DUEL_BATTLE_TIME_LIMIT")}});
    const auto manager = AwaitBattle();
    Watch(*manager, stage);
    // The captain's crew is the last of the parties. Read after Watch, this is its health at the
    // end, while the player's own is kept at its lowest.
    stage.Opponents = HealthOf(*manager->UserCharacterManager()->GetParties().back());
    return manager->IsStateFlag(InGameManager::StateFlag::GameClear);
}

// The answer carries the play token, with which the same survey must later be ended or retired.
static scenes::InGameEntryParam Enter(const data::UserDungeon& dungeon) {
    return Await(dungeon.IsFreeQuest() ? play::StartSurveyAtSea(dungeon)
                                       : play::StartSurvey(dungeon.UserDungeonId));
}

// Stamina adds up over several calls with the same stage; level and points are those of the
// latest.
bool Player::Survey(const data::UserDungeon& dungeon, Stage& stage) {
    FormTeam(Choice::Strongest);
    // Training would be lost on a crew with a pretended level, as Pretend overwrites the levels
    // right after it.
    if (_levelOfAll == 0) Train();
    Pretend();
    stage.Stamina += dungeon.UseStamina;
    // Taken after Train and Pretend, so it is the level that really fights.
    stage.Level = CrewLevel();
    Await(play::LoadBattleResources(Resolve<ui::IBattleResourceSource>()));
    auto entry = Enter(dungeon);
    entry.SurveyPointComboRates =
        data::MstConst().GetValueConvertedJson<std::map<int, double>>("SURVEY_POINT_COMBO_RATE");
    scenes::WorldMap::ToInGame(entry);
    const auto manager = AwaitBattle();
    // Nobody touches the screen, so the crew has to fight by itself before Watch begins.
    manager->UserCharacterManager()->SetAutoMode(true);
    Watch(*manager, stage);
    stage.Points = manager->InGameLogger()->Log().SurveyPoint;
    // A cleared floor isn't enough: if the whole crew is down at the end, it counts as lost.
    const bool isWon = manager->IsStateFlag(InGameManager::StateFlag::GameClear) &&
                       !manager->GetPlayerParty()->IsPlayerDeadAll();
    if (isWon) {
        _points = stage.Points;
    } else {
        const auto& token = entry.UserDungeon->PlayToken;
        if (dungeon.IsFreeQuest()) {
            // A survey at sea needs a _won to be there. A defeat at difficulty 5 makes the next
            // one 4, and 1 stays 1.
            _won->DifficultyLevel = std::max(dungeon.DifficultyLevel - 1, 1);  // the sea has easier ones
            Await(net::DungeonApi().DungeonQuestRetirePost({.PlayToken = token}));
        } else {
            Await(net::DungeonApi().DungeonMainRetirePost({.PlayToken = token}));
        }
        // The server has its answer by now; this leads the client out of the battle, if its scene
        // is still there. After a victory the game finds its own way to the map.
        if (const auto scene = play::Root()->GetSubScene<scenes::InGame>())
            scene->ToGlobalMenu(
                usecases::InGameResultInfo::Retire(entry.UserDungeon->UserDungeonId, entry.UserDungeon));
    }
    // The way back has to be complete before Begin takes the program down.
    WaitForTheMap();
    Begin();
    return isWon;
}

// All that somebody may find on a floor.
static std::vector<std::string> DropsOf(const data::MapGenerateParam& floor) {
    // Lists the ids of the holders, not those of the items, and only of holders that have
    // something to drop. It covers what can be broken, the enemies of the floor and those that a
    // gimmick brings, if it has any.
    std::vector<std::string> ids;
    const auto add = [&ids](const auto& holder) {
        if (!holder.DropItemId.empty()) ids.push_back(holder.Id);
    };
    std::ranges::for_each(floor.MapGenerateFieldBreakables, add);
    for (const auto& group : floor.MapGenerateEnemyGroups) std::ranges::for_each(group.Spawns, add);
    for (const auto& gimmick : floor.MapGenerateGimmicks) {
        if (gimmick.EnemyGroup) std::ranges::for_each(gimmick.EnemyGroup->Spawns, add);
    }
    return ids;
}

// The requests for islands and for the sea are different types with the same fields, hence the
// template. It claims all coins and drops of the floor, as if nothing had been left behind.
template <class Request>
static Request ReportOf(const data::UserDungeon& survey, int points) {
    const auto& floor = *survey.MapGenerateParam;
    return {.PlayToken = survey.PlayToken,
            .Coin = floor.CoinCount,
            .SurveyPoint = data::SurveyPoint{.ClawMark = points},
            .DropIds = DropsOf(floor)};
}

// Starts and ends the survey in a row, with the token and floor of that very start. Until a first
// victory the points are the 100 that _points begins with. No scene is entered, so Reload is
// enough at the end where Survey needs Begin.
void Player::SurveyAgain(const data::UserDungeon& dungeon) {
    const auto survey = Enter(dungeon).UserDungeon;
    if (dungeon.IsFreeQuest()) {
        Await(net::DungeonApi().DungeonQuestEndPost(
            ReportOf<data::DungeonQuestEndPostRequest>(*survey, _points)));
    } else {
        Await(net::DungeonApi().DungeonMainEndPost(
            ReportOf<data::DungeonMainEndPostRequest>(*survey, _points)));
    }
    Reload();
}

}  // namespace players
