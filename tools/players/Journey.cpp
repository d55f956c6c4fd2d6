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

// Until the next one, an hour after the game's own day has begun.
TimeSpan TimeToMorning() {
    constexpr int c_hour = 5;
    const auto now = DateTime::UtcNow();
    return now.Date() + TimeSpan::FromHours(24 + c_hour) - now;
}

// Somebody who sails from island to island. Who has lost twice stays where he wins until his crew has grown.
class Voyage {
public:
    ~Voyage() { ShiftClock({}); }

    std::vector<Stage> Run(int firstRound, int mostTries) {
        std::vector<Stage> stages;
        while (FindNext()) {
            if (_next.DifficultyLevel < firstRound) {
                if (Won() && Won()->DifficultyLevel < _next.DifficultyLevel)
                    Grow(*Won(), Choice::MostPromising);  // as after a defeat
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

    int Today() const { return 1 + (_surveys - 1) / c_surveysADay; }
    const std::optional<data::UserDungeon>& Won() const { return _player.Won(); }

    bool FindNext() {
        _next = _player.Islands().back();
        return _next.ClearCount == 0;
    }

    // He sets out every two hours, so that there is stamina for it and for a dig.
    void SetOut() {
        ShiftClock(_morning + TimeSpan::FromHours(24 / c_surveysADay * _surveys));
        if (_surveys++ % c_surveysADay != 0) return;
        _player.Begin();
        Await(net::LoginBonusApi().LoginBonusReceivePost({}));
    }

    bool Clear(Stage& stage, int mostTries) {
        while (stage.Tries < mostTries) {
            ++stage.Tries;
            SetOut();
            stage.IsCleared = _player.Survey(_next, stage);
            stage.Day = Today();
            if (stage.IsCleared) return true;
            if (!Won()) continue;
            const int before = _surveys;
            if (stage.Tries == 1) {
                Grow(*Won(), Choice::Strongest);
            } else {
                do LiveOn();
                while (IsHardForCrew(_next) && _surveys - before < c_patience * c_surveysADay);
            }
            stage.Detours += _surveys - before;
            stage.Stamina += (_surveys - before) * Won()->UseStamina;
        }
        const auto& floor = _next.MapGenerateParam;  // a table's row with this Seed brings it back
        std::fprintf(stderr, "A player gave up in %s, on the floor %s\n", stage.Dungeon.c_str(),
                     floor ? floor->Seed.c_str() : "");
        return false;
    }

    void Grow(const data::UserDungeon& island, Choice choice) {
        SetOut();
        FormTeam(choice);
        _player.SurveyAgain(island);
        Train();
    }

    // Until the day ends.
    void LiveOn() {
        int digs = 0;
        do {
            Grow(*Won(), Choice::MostPromising);
            if (digs++ < c_digsADay) Dig();
        } while (_surveys % c_surveysADay != 0);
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
    }

    Player _player;
    data::UserDungeon _next;
    const TimeSpan _morning = TimeToMorning();
    int _surveys = 0;
};

// Somebody who comes three times a day, and takes what a day brings: missions, presents, digs and shells.
class Week {
public:
    explicit Week(int minutesADay) : _minutes(minutesADay) {}
    ~Week() { ShiftClock({}); }

    void Run(const std::function<void(const Day&)>& tell) {
        const auto morning = TimeToMorning();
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
    static constexpr float c_pause = 30;  // between two surveys, in seconds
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
            auto places = _player.Islands();
            if (_player.Won()) places.insert(places.begin(), *_player.Won());  // at sea when a round begins
            std::erase_if(places, [&lost](const auto& each) { return lost.contains(each.UserDungeonId); });
            Reload();
            if (places.empty() || Stamina() < places.back().UseStamina) break;
            Stage stage;
            const bool isWon = _player.Survey(places.back(), stage);
            if (!isWon && !places.back().IsFreeQuest()) lost.insert(places.back().UserDungeonId);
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
    void Count(Day& today) {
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
        const auto cleared =
            std::ranges::count_if(_player.Islands(), [](const auto& each) { return each.ClearCount > 0; });
        today.Islands = int(cleared) + c_islands * (Wallet().DifficultyLevel - 1);
    }

    const int _minutes;
    Player _player;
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
