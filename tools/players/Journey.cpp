#include "tools/players/Journey.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>

#include "app/startup/GameProgram.h"
#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/FormationRequests.h"
#include "data/requests/MarketplaceRequests.h"
#include "data/requests/MissionRequests.h"
#include "data/requests/NoticeRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "data/requests/UserRequests.h"
#include "data/requests/WorldRequests.h"
#include "data/rows/AllRows.h"
#include "data/user/UserFormations.h"
#include "net/api/Endpoints.h"
#include "net/api/NetworkManager.h"
#include "platform/collection/Sort.h"
#include "platform/container/Container.h"
#include "platform/record/Records.h"
#include "platform/settings/Settings.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/ShiftedClock.h"
#include "platform/text/Text.h"
#include "platform/thread/ThreadPool.h"
#include "platform/window/Screen.h"
#include "scenes/ingame/InGame.h"
#include "scenes/title/Title.h"
#include "scenes/worldmap/WorldMap.h"
#include "server/game/GameServer.h"
#include "server/game/start/StartUp.h"
#include "tests/play/GameStart.cpp"
#include "tests/play/WayToBattle.cpp"
#include "tests/support/Sight.cpp"
#include "tests/support/TemporaryFolder.cpp"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/home/Stamina.h"

namespace players {

using namespace game;
using battle::InGameManager;

RECORDS(Stage)

namespace {

constexpr float c_frame = 1.0f / 30;
constexpr size_t c_crew = 4;

// Up to a tenth of a second for each stretch of work; some of it waits for the main thread.
void LetWorkersFinish() {
    constexpr int c_mostWaits = 500;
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
    return isMet();
}

// For what is loaded: by the clock, however much of the game's time that takes.
template <class Condition>
bool WaitFor(Condition isMet) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(3);
    while (!isMet()) {
        if (std::chrono::steady_clock::now() > end) return false;
        FrameLoop::RunFrame(c_frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}

template <class T>
T Await(Task<T> task) {
    while (!task.IsCompleted()) {
        FrameLoop::RunFrame(c_frame);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return task.GetResult();
}

void Expect(bool condition, const char* what) {
    if (!condition) throw std::runtime_error(std::string("The game doesn't come to ") + what);
}

// A new player's machine, and the server that it talks to.
class Machine {
public:
    explicit Machine(bool isWorldOpen) {
        server::ServeStartUp(_server, Folders::Content());
        if (isWorldOpen) _server.OpenTheWorld();
        auto settings = File::ReadAllText(Settings::FilePath());
        settings = Replace(settings, "http://127.0.0.1:8732", _server.Url(""));
        settings = Replace(settings, "\"source\": \"host\"", "\"source\": \"folder\"");
        File::WriteAllBytes(_folder / "settings.json", BytesOf(settings));
        _settings.emplace("GAME_SETTINGS", _folder / "settings.json");
    }

private:
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder / "data"},
        _cache{"GAME_CACHE_FOLDER", _folder / "cache"};
    server::GameServer _server;
    std::optional<test::Environment> _settings;
};

class Player {
public:
    explicit Player(int levelOfAll = 0, bool isWorldOpen = true)
        : _levelOfAll(levelOfAll), _machine(isWorldOpen) {
        Screen::SetSize(1080, 1920);
        Time::UseVirtualTime(true);
        Begin();
    }

    // The main dungeons as the server has them now.
    std::vector<data::UserDungeon> Dungeons() const {
        return Await(net::WorldApi().WorldInfoPost({})).ResultData.UserDungeons;
    }
    // Against the first captain who is offered, as if his crew had that level. Whether the player won.
    bool Duel(int opponentLevel, Stage& stage) {
        FormTeam();
        for (const auto& character : data::UserCharacters().GetAll()) character->Level = _levelOfAll;
        Await(play::LoadBattleResources(Resolve<ui::IBattleResourceSource>()));
        const auto season =
            Await(net::EventApi().EventRotationPvpInfoPost({})).ResultData.AutoNumberingEventId;
        auto offer = Await(net::EventApi().EventRotationPvpOpponentsPost({season})).ResultData;
        auto& opponent = offer.Opponents.at(0);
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
        stage.Opponents = HealthOf(*manager->UserCharacterManager()->GetParties().back());
        return manager->IsStateFlag(InGameManager::StateFlag::GameClear);
    }
    // Whether he won. Adds what it took.
    bool Survey(const data::UserDungeon& dungeon, Stage& stage) {
        FormTeam();
        if (_levelOfAll == 0) Train();
        for (const auto& character : data::UserCharacters().GetAll()) {
            if (_levelOfAll > 0) character->Level = _levelOfAll;
        }
        stage.Stamina += dungeon.UseStamina;
        stage.Level = CrewLevel();
        Await(play::LoadBattleResources(Resolve<ui::IBattleResourceSource>()));
        auto entry = Await(play::StartSurvey(dungeon.UserDungeonId));
        entry.SurveyPointComboRates =
            data::MstConst().GetValueConvertedJson<std::map<int, double>>("SURVEY_POINT_COMBO_RATE");
        scenes::WorldMap::ToInGame(entry);
        const auto manager = AwaitBattle();
        manager->UserCharacterManager()->SetAutoMode(true);
        Watch(*manager, stage);
        stage.Points = manager->InGameLogger()->Log().SurveyPoint;
        const bool isWon = manager->IsStateFlag(InGameManager::StateFlag::GameClear) &&
                           !manager->GetPlayerParty()->IsPlayerDeadAll();
        if (!isWon) {
            Await(net::DungeonApi().DungeonMainRetirePost({.PlayToken = entry.UserDungeon->PlayToken}));
            if (const auto scene = play::Root()->GetSubScene<scenes::InGame>())
                scene->ToGlobalMenu(
                    usecases::InGameResultInfo::Retire(entry.UserDungeon->UserDungeonId, entry.UserDungeon));
        }
        WaitForTheMap();
        Begin();
        return isWon;
    }

    // Starts the game anew. What the map shows after a survey is of no interest here, and waits for touches.
    void Begin() {
        _program.reset();
        _program.emplace();
        LogIn();
    }
    static int CrewLevel() {
        int sum = 0, count = 0;
        for (const auto& id : Sailing()) {
            sum += data::UserCharacters().Get(id)->Level;
            ++count;
        }
        return sum / std::max(count, 1);
    }
    static void Reload() { Await(play::LoadPlayer(GlobalTask::GetCancellationToken())); }

private:
    template <class T>
    static Ref<T> Resolve() {
        return play::Root()->GetContainer()->Resolve<T>();
    }

    // What stands on the screen, to see what a game waits for.
    static std::string Texts() {
        std::string texts;
        test::Screenful::FindAnywhere([&texts](const auto& object) {
            const auto text = test::TextOn(object);
            if (!text.empty()) texts += "\n  " + text;
            return false;
        });
        return texts;
    }
    static Ptr<InGameManager> AwaitBattle() {
        if (!WaitFor(play::HasBattleBegun))
            throw std::runtime_error("The game doesn't come to the battle" + Texts());
        return play::CurrentBattle();
    }
    static void Watch(const InGameManager& manager, Stage& stage) {
        const auto begin = Time::SinceStart();
        std::optional<double> keeperBegin;
        stage.Health = 100;
        RunUntil(
            [&] {
                if (!keeperBegin && IsAgainstKeeper()) keeperBegin = Time::SinceStart();
                stage.Health = std::min(stage.Health, HealthOf(*manager.GetPlayerParty()));
                return manager.IsStateFlag(InGameManager::StateFlag::GameOver) ||
                       manager.IsStateFlag(InGameManager::StateFlag::GameClear);
            },
            600);
        stage.Seconds = static_cast<float>(Time::SinceStart() - begin);
        if (keeperBegin) stage.Keeper = static_cast<float>(Time::SinceStart() - *keeperBegin);
    }

    static bool IsAgainstKeeper() {
        return std::ranges::any_of(FindAll<battle::EnemyController>(),
                                   [](const auto& enemy) { return enemy->IsBoss() && enemy->IsInBattle(); });
    }
    // Of the crew, in percent.
    static int HealthOf(const battle::PartyBaseController& party) {
        int64_t health = 0, most = 0;
        for (const auto& member : party.GetControllers()) {
            health += std::max<int64_t>(member->BaseStatus().HP(), 0);
            most += member->BaseStatus().MaxHP();
        }
        return static_cast<int>(100 * health / std::max<int64_t>(most, 1));
    }
    void LogIn() {
        Expect(WaitFor([] {
                   const auto map = play::Root() ? play::Root()->GetSubScene<scenes::WorldMap>() : nullptr;
                   const auto title = map ? map->GetSubScene<scenes::Title>() : nullptr;
                   return title && title->IsStarted();
               }),
               "its title");
        FrameLoop::RunFrames(300, c_frame);
        const auto token = GlobalTask::GetCancellationToken();
        Await(net::NetworkManager::GetInstance()->SigninPost(token));
        if (std::exchange(_isNew, false))
            Await(net::TutorialApi().TutorialSetProgressPost({.Progress = "MAIN03_END_TUTORIAL_VERSION_2"}));
        Await(play::ComeAboard());
    }

    static std::vector<std::string> Sailing() {
        auto ids = data::UserFormations().GetCurrentFormation()->UserCharacterIds;
        std::erase(ids, "");  // free places
        return ids;
    }
    using Companion = std::shared_ptr<const data::UserCharacter>;

    static std::vector<Companion> Crew() {
        std::vector<Companion> crew;
        for (const auto& character : data::UserCharacters().GetAll())
            crew.push_back(std::make_shared<const data::UserCharacter>(*character));
        StableSort(crew, ByDescending([](const auto& each) {
                       const data::CharacterStatusCalculator status(each->Rank, each->Level,
                                                                    each->CharacterVariant(), {});
                       return status.CalcMaxHP() / 8 + status.CalcAttack() + status.CalcWisdom() / 2;
                   }));
        return crew;
    }

    // The strongest ones, of each kind only one.
    void FormTeam() {
        const auto& team = *data::UserFormations().GetCurrentFormation();
        data::FormationSetPostRequest request{.FormationNo = team.FormationNo, .Id = team.Id};
        std::set<std::string> kinds;
        for (const auto& companion : Crew()) {
            if (request.UserCharacterIds.size() == c_crew) break;
            if (!companion->IsReinforceCharacter() && kinds.insert(companion->CharacterId).second)
                request.UserCharacterIds.push_back(companion->Id);
        }
        Await(net::FormationApi().FormationSetPost(request));
        Reload();
    }

    // Copies and twins raise the ranks of those who sail, and whoever came to teach does so.
    void Train() {
        const auto team = Sailing();
        const auto isSailing = [&](const Companion& each) { return std::ranges::count(team, each->Id) > 0; };
        for (size_t i = 0; i < team.size(); ++i) {
            const auto crew = Crew();
            const auto base = *std::ranges::find(crew, team[i], [](const auto& each) { return each->Id; });
            std::vector<std::string> copies, teachers;
            for (const auto& each : crew) {
                if (isSailing(each)) continue;
                if ((each->CharacterId == base->CharacterId || each->IsRankUpMaterial()) &&
                    each->Rank == base->Rank)
                    copies.push_back(each->Id);
                if (each->IsExpMaterial()) teachers.push_back(each->Id);
            }
            if (base->Rank < 5 && copies.size() >= size_t(base->Rank)) {
                copies.resize(size_t(base->Rank));
                Await(net::TrainingApi().TrainingRankUpPost({.BaseId = base->Id, .MaterialIds = copies}));
                --i;
            } else if (!teachers.empty() && base->Level < MaxLevel(*base) && IsWeakest(base, crew, team)) {
                teachers.resize(1);
                Await(net::TrainingApi().TrainingLevelUpPost({.BaseId = base->Id, .MaterialIds = teachers}));
                i = size_t(-1);
            } else {
                continue;
            }
            Reload();
        }
    }
    static int MaxLevel(const data::UserCharacter& companion) {
        return data::MstMaxLevels().GetMaxLevel(data::EnumVignetteItemType::Character,
                                                companion.CharacterVariant().GetCharacter().Rarity,
                                                companion.Rank);
    }
    static bool IsWeakest(const Companion& base, const std::vector<Companion>& crew,
                          const std::vector<std::string>& team) {
        return std::ranges::none_of(crew, [&](const auto& each) {
            return std::ranges::count(team, each->Id) > 0 && each->Level < base->Level &&
                   each->Level < MaxLevel(*each);
        });
    }

    static void WaitForTheMap() {
        Expect(WaitFor(play::IsOnMap), "the map");
        FrameLoop::RunFrames(60, c_frame);
    }

    int _levelOfAll;
    bool _isNew = true;  // and passes over the lessons
    Machine _machine;
    std::optional<app::GameProgram> _program;
};

// Somebody who comes three times a day, and takes what a day brings: missions, presents, digs and shells.
class Week {
public:
    explicit Week(int minutesADay) : _minutes(minutesADay) {}
    ~Week() { ShiftClock({}); }

    void Run(const std::function<void(const Day&)>& tell) {
        const auto now = DateTime::UtcNow();
        const auto morning = now.Date() + TimeSpan::FromHours(24 + c_dayBegins) - now;
        for (int day = 0; day < 7; ++day) {
            Day today;
            for (const int hour : {0, 5, 12}) {
                ShiftClock(morning + TimeSpan::FromHours(24 * day + hour));
                _player.Begin();
                Visit(today);
            }
            Count(today);
            tell(today);
        }
    }
    // What the stalls have that he can't pay yet, the dearest first, and ten shells at once.
    static std::vector<Wish> Wishes() {
        std::vector<Wish> wishes;
        for (const auto& ware : Wares()) {
            const auto has = Has(ware.CostItemId);
            if (has < ware.CostValue) {
                wishes.push_back(
                    {TextOf(ware.NameTextId), TextOf("name_" + ware.CostItemId), ware.CostValue, has});
            }
        }
        for (const auto& gacha : Await(net::GachaApi().GachaListGet({})).ResultData.Gachas) {
            const auto ten = std::ranges::find(gacha.GachaButtons, 10, &data::GachaButton::DrawCount);
            if (ten == gacha.GachaButtons.end() || Wallet().CanConsumeDiamond(ten->CostNum)) continue;
            wishes.push_back(
                {"Ten shells", TextOf("name_Item_00_free_dia"), ten->CostNum, Wallet().AllDiamond()});
            break;
        }
        return wishes;
    }

private:
    static constexpr const char* c_medal = "Item_06_medal";
    static constexpr const char* c_lamp = "Item_09_ticket";
    static constexpr float c_pause = 30;   // between two surveys, in seconds
    static constexpr int c_dayBegins = 5;  // at this hour, an hour after the game's own
    static constexpr int c_digCost = 25, c_fullStamina = 100, c_mostStamina = 999, c_secondsForOne = 120;

    static const data::UserParameter& Wallet() { return *data::UserManager::GetInstance()->Parameter; }
    static int Stamina() {
        const auto& wallet = Wallet();
        return static_cast<int>(usecases::StaminaCalculator::CalcNowStamina(
            wallet.Stamina, c_fullStamina, c_mostStamina, c_secondsForOne, wallet.StaminaUpdatedAtOffset(),
            DateTimeOffset::UtcNow()));
    }
    static int64_t Has(const std::string& itemId) {
        if (itemId == data::Item::MoneyCoinItemId) return Wallet().Money;
        const auto item = data::UserItems().GetByItemId(itemId);
        return item ? item->ItemNum : 0;
    }

    static std::string TextOf(const std::string& id) {
        const auto* text = data::MstTexts().FindText(id);
        return text ? *text : id;
    }
    // What is left on the stalls of coins and medals, the dearest first.
    static std::vector<data::TradeProduct> Wares() {
        std::vector<data::TradeProduct> wares;
        for (const auto& stall : Await(net::UserApi().UserDataAllGet({})).ResultData.Trades) {
            for (const auto& ware : stall.TradeProducts) {
                const bool isLeft = !ware.PurchasableAmount || ware.PurchaseCount < ware.PurchasableAmount;
                if (isLeft && (ware.CostItemId == data::Item::MoneyCoinItemId || ware.CostItemId == c_medal))
                    wares.push_back(ware);
            }
        }
        StableSort(wares, ByDescending(&data::TradeProduct::CostValue));
        return wares;
    }
    // Who or what only this stall has. The rest would keep him from ever paying it.
    static void Shop(Day& today) {
        for (const auto& ware : Wares()) {
            const bool isSpecial = ware.PurchasableAmount == 1;
            if (!isSpecial || Has(ware.CostItemId) < ware.CostValue) continue;
            Await(net::TradeApi().TradePurchasePost({ware.TradeId}));
            Player::Reload();
            today.Bought += (today.Bought.empty() ? "" : ", ") + TextOf(ware.NameTextId);
        }
    }

    void Visit(Day& today) {
        Await(net::LoginBonusApi().LoginBonusReceivePost({}));
        std::set<std::string> lost;  // those have to wait for the next visit
        for (float left = float(_minutes) * 60 / 3; left > 0;) {
            auto islands = _player.Dungeons();
            std::erase_if(islands, [&lost](const auto& each) {
                return !each.IsMainDungeon() || lost.contains(each.UserDungeonId);
            });
            Player::Reload();
            if (islands.empty() || Stamina() < islands.back().UseStamina) break;
            Stage stage;
            const bool isWon = _player.Survey(islands.back(), stage);
            if (!isWon) lost.insert(islands.back().UserDungeonId);
            left -= stage.Seconds + c_pause;
            ++today.Surveys;
            today.Lost += !isWon;
        }
        Player::Reload();
        for (; Stamina() >= c_digCost && today.Digs < 5; ++today.Digs) {
            Await(net::QuickDigApi().QuickDigExecutePost({}));
            Player::Reload();
        }
        TakeGifts();
        while (const int opened = OpenShell()) today.Shells += opened;
        Shop(today);
    }
    static void TakeGifts() {
        std::vector<std::string> missions, presents;
        for (const auto& group : Await(net::MissionApi().MissionListGet({})).ResultData.MissionGroupList) {
            for (const auto& mission : group.MissionList) {
                if (mission.IsReceivable()) missions.push_back(mission.MissionId);
            }
        }
        if (!missions.empty()) Await(net::MissionApi().MissionReceivePost({missions}));
        for (const auto& present : Await(net::PresentApi().PresentListPost({})).ResultData.UserPresents)
            presents.push_back(present.Id);
        if (!presents.empty()) Await(net::PresentApi().PresentReceivePost({presents}));
        Player::Reload();
    }
    // What costs nothing, and ten at once. The next offer depends on what is left.
    static int OpenShell() {
        for (const auto& gacha : Await(net::GachaApi().GachaListGet({})).ResultData.Gachas) {
            for (const auto& button : gacha.GachaButtons) {
                const bool isFree = button.IsFree() && button.PlayCount < button.LimitPlayCount.value_or(1);
                const bool isTen = button.DrawCount == 10 &&
                                   (button.UseGeneralTicket || Wallet().CanConsumeDiamond(button.CostNum));
                if (!isFree && !isTen) continue;
                Await(net::GachaApi().GachaDrawPost({.GachaId = gacha.GachaId,
                                                     .GachaButtonId = button.GachaButtonId,
                                                     .UseGeneralTicket = button.UseGeneralTicket}));
                Player::Reload();
                return button.DrawCount;
            }
        }
        return 0;
    }
    void Count(Day& today) const {
        today.Level = Player::CrewLevel();
        today.Coins = Wallet().Money;
        today.Diamonds = Wallet().AllDiamond();
        today.Medals = Has(c_medal);
        today.Lamps = Has(c_lamp);
        std::set<std::string> friends, things;
        for (const auto& each : data::UserCharacters().GetAll()) {
            if (!each->IsReinforceCharacter()) friends.insert(each->CharacterId);
        }
        for (const auto& each : data::UserOrnaments().GetAll()) {
            if (!each->IsExpMaterial() && !each->IsRankUpMaterial()) things.insert(each->OrnamentId);
        }
        today.Friends = int(friends.size());
        today.Things = int(things.size());
        constexpr int c_islands = 12;  // that each round leads to
        const auto cleared = std::ranges::count_if(
            _player.Dungeons(), [](const auto& each) { return each.IsMainDungeon() && each.ClearCount > 0; });
        today.Islands = int(cleared) + c_islands * (Wallet().DifficultyLevel - 1);
    }

    const int _minutes;
    Player _player{0, false};
};

}  // namespace

std::vector<Stage> Fight(const std::string& dungeonId, int level) {
    Player player(level);
    Stage stage{.Dungeon = dungeonId, .Tries = 1, .Level = level};
    data::UserDungeon dungeon;
    dungeon.UserDungeonId = dungeonId;
    stage.IsCleared = player.Survey(dungeon, stage);
    return {stage};
}

std::vector<Stage> Duel(int level, int opponentLevel) {
    Player player(level);
    Stage stage{.Dungeon = "duel", .Tries = 1, .Level = level};
    stage.IsCleared = player.Duel(opponentLevel, stage);
    return {stage};
}

std::vector<Wish> PlayWeek(int minutesADay, const std::function<void(const Day&)>& tell) {
    Week week(minutesADay);
    week.Run(tell);
    return Week::Wishes();
}

std::vector<Stage> PlayThrough(int mostTries) {
    Player player;
    std::vector<Stage> stages;
    while (true) {
        const auto dungeons = player.Dungeons();
        const auto next = std::ranges::find_if(
            dungeons, [](const auto& each) { return each.IsMainDungeon() && each.ClearCount == 0; });
        if (next == dungeons.end()) return stages;
        const auto won =
            std::find_if(std::make_reverse_iterator(next), dungeons.rend(),
                         [](const auto& each) { return each.IsMainDungeon() && each.ClearCount > 0; });
        auto& stage = stages.emplace_back(Stage{.Dungeon = next->UserDungeonId, .Floor = next->MainFloorNo});
        while (!stage.IsCleared) {
            if (stage.Tries == mostTries) {
                const auto& floor = next->MapGenerateParam;  // a table's row with this Seed brings it back
                std::fprintf(stderr, "A player gave up in %s, on the floor %s\n", next->UserDungeonId.c_str(),
                             floor ? floor->Seed.c_str() : "");
                return stages;
            }
            ++stage.Tries;
            stage.IsCleared = player.Survey(*next, stage);
            if (stage.IsCleared || won == dungeons.rend()) continue;
            ++stage.Detours;
            Stage elsewhere;
            player.Survey(*won, elsewhere);
            stage.Stamina += elsewhere.Stamina;
        }
    }
}

}  // namespace players
