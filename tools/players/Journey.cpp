#include "tools/players/Journey.h"

#include <algorithm>
#include <cstdio>
#include <set>

#include "data/requests/MarketplaceRequests.h"
#include "data/requests/NoticeRequests.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/record/Records.h"
#include "platform/text/ShiftedClock.h"
#include "tools/players/Crew.h"
#include "tools/players/Errands.h"
#include "tools/players/Player.h"
#include "tools/players/Waiting.h"
#include "usecases/home/Stamina.h"

namespace players {

using namespace game;

RECORDS(Stage)

namespace {

// Somebody who sails from island to island. Who has lost twice stays where he wins until his crew has grown.
class Voyage {
public:
    ~Voyage() { ShiftClock({}); }

    std::vector<Stage> Run(int firstRound, int mostTries) {
        std::vector<Stage> stages;
        while (FindNext()) {
            if (_next.DifficultyLevel < firstRound) {
                Grow(_next, Choice::MostPromising);
                continue;
            }
            auto& stage =
                stages.emplace_back(Stage{.Dungeon = _next.UserDungeonId, .Floor = _next.MainFloorNo});
            if (!Clear(stage, mostTries)) break;
        }
        return stages;
    }

private:
    static constexpr int c_surveysADay = 12, c_digsADay = 5;  // of somebody with 45 minutes
    static constexpr int c_patience = 30;                     // days

    int Today() const { return 1 + _surveys / c_surveysADay; }

    bool FindNext() {
        const auto islands = _player.Dungeons();
        for (const auto& island : islands) {
            if (!island.IsMainDungeon()) continue;
            if (island.ClearCount == 0) {
                _next = island;
                return true;
            }
            _won = island;
        }
        return false;
    }

    bool Clear(Stage& stage, int mostTries) {
        while (stage.Tries < mostTries) {
            ++stage.Tries;
            ++_surveys;
            stage.IsCleared = _player.Survey(_next, stage);
            stage.Day = Today();
            if (stage.IsCleared) return true;
            if (!_won) continue;
            const int before = _surveys;
            if (stage.Tries == 1) {
                Grow(*_won, Choice::Strongest);
            } else {
                do LiveOn();
                while (IsHardForCrew(_next) && _surveys - before < c_patience * c_surveysADay);
            }
            stage.Detours += _surveys - before;
            stage.Stamina += (_surveys - before) * _won->UseStamina;
        }
        const auto& floor = _next.MapGenerateParam;  // a table's row with this Seed brings it back
        std::fprintf(stderr, "A player gave up in %s, on the floor %s\n", stage.Dungeon.c_str(),
                     floor ? floor->Seed.c_str() : "");
        return false;
    }

    void Grow(const data::UserDungeon& island, Choice choice) {
        FormTeam(choice);
        _player.SurveyAgain(island);
        ++_surveys;
        Train();
    }

    // Until the next morning.
    void LiveOn() {
        do Grow(*_won, Choice::MostPromising);
        while (_surveys % c_surveysADay != 0);
        for (int i = 0; i < c_digsADay; ++i) Dig();
        TakeGifts();
        OpenShells();
        Shop([](const data::TradeProduct& ware) {
            return std::ranges::any_of(ware.TradeProductItems, [](const data::TradeProductItem& item) {
                return item.ItemType == data::EnumItemType::Character || item.ItemId == c_lamp;
            });
        });
        Unite();
        FormTeam(Choice::MostPromising);
        Train();
        ShiftClock(TimeSpan::FromDays(_surveys / c_surveysADay));
        _player.Begin();
        Await(net::LoginBonusApi().LoginBonusReceivePost({}));
    }

    Player _player;
    data::UserDungeon _next;
    std::optional<data::UserDungeon> _won;  // the last one
    int _surveys = 0;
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
    static constexpr float c_pause = 30;   // between two surveys, in seconds
    static constexpr int c_dayBegins = 5;  // at this hour, an hour after the game's own
    static constexpr int c_digCost = 25, c_fullStamina = 100, c_mostStamina = 999, c_secondsForOne = 120;

    static int Stamina() {
        const auto& wallet = Wallet();
        return static_cast<int>(usecases::StaminaCalculator::CalcNowStamina(
            wallet.Stamina, c_fullStamina, c_mostStamina, c_secondsForOne, wallet.StaminaUpdatedAtOffset(),
            DateTimeOffset::UtcNow()));
    }
    // Who or what only this stall has. The rest would keep him from ever paying it.
    static void Spend(Day& today) {
        const auto isSpecial = [](const data::TradeProduct& ware) { return ware.PurchasableAmount == 1; };
        for (const auto& name : Shop(isSpecial)) today.Bought += (today.Bought.empty() ? "" : ", ") + name;
    }

    void Visit(Day& today) {
        Await(net::LoginBonusApi().LoginBonusReceivePost({}));
        std::set<std::string> lost;  // those have to wait for the next visit
        for (float left = float(_minutes) * 60 / 3; left > 0;) {
            auto islands = _player.Dungeons();
            std::erase_if(islands, [&lost](const auto& each) {
                return !each.IsMainDungeon() || lost.contains(each.UserDungeonId);
            });
            Reload();
            if (islands.empty() || Stamina() < islands.back().UseStamina) break;
            Stage stage;
            const bool isWon = _player.Survey(islands.back(), stage);
            if (!isWon) lost.insert(islands.back().UserDungeonId);
            left -= stage.Seconds + c_pause;
            ++today.Surveys;
            today.Lost += !isWon;
        }
        Reload();
        for (; Stamina() >= c_digCost && today.Digs < 5; ++today.Digs) Dig();
        TakeGifts();
        today.Shells += OpenShells();
        Spend(today);
    }
    void Count(Day& today) const {
        today.Level = CrewLevel();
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
    Player _player{0, 0, false};
};

}  // namespace

std::vector<Stage> Fight(const std::string& dungeonId, int level, int rank) {
    Player player(level, rank);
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

std::vector<Stage> PlayThrough(int firstRound, int mostTries) { return Voyage().Run(firstRound, mostTries); }

}  // namespace players
