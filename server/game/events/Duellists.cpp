#include "server/game/events/Duellists.h"

#include <algorithm>
#include <cmath>

#include "data/rows/DungeonObjectRows.h"
#include "platform/record/Json.h"
#include "server/game/friends/Captains.h"
#include "server/game/survey/Dungeons.h"

namespace server {

using namespace game::data;

namespace {

constexpr size_t c_leastCrew = 3, c_largestCrew = 5;
constexpr int c_length = 21;  // cells from one crew to the other, with the places behind both
// As shares of the player's levels. Some crews fight far better than others, above all with a nurse: the
// first captain is so weak that nearly any crew beats nearly any of his.
constexpr double c_strengths[c_duellists] = {0.7, 1, 1.12};
constexpr double c_worths[c_duellists] = {0.8, 1, 1.4};

// Of the player's best friends, as many as sail in his largest team: he may duel with any of them.
struct Strength {
    size_t count = c_leastCrew;
    double level = 1, rank = 1;
};
Strength StrengthOf(const Player& player) {
    Strength strength;
    for (const auto& team : player.Formations) {
        const auto& places = team.UserCharacterIds;
        const auto sailing = std::ranges::count_if(places, [](const auto& id) { return !id.empty(); });
        strength.count = std::clamp(static_cast<size_t>(sailing), strength.count, c_largestCrew);
    }
    auto best = player.Characters;
    std::ranges::sort(best, std::greater(),
                      [](const auto& each) { return std::pair(each.Level, each.Rank); });
    best.resize(std::min(best.size(), strength.count));
    if (best.empty()) return strength;
    strength.level = strength.rank = 0;
    for (const auto& friendOfHis : best) {
        strength.level += friendOfHis.Level / static_cast<double>(best.size());
        strength.rank += friendOfHis.Rank / static_cast<double>(best.size());
    }
    return strength;
}

// As many as sail in one of the player's teams, grown as far as his others. The first captain has none:
// whoever takes his usual crew must be able to beat somebody.
size_t GiantsOf(const Visit& visit, int number, double level) {
    constexpr double c_grown = 0.8;
    if (number % c_duellists == 0) return 0;
    const auto kinds = visit.Table<Character>("characters");
    const auto isGrownGiant = [&](const std::string& id) {
        const auto& own = visit.player.Characters;
        const auto companion = std::ranges::find(own, id, &UserCharacter::Id);
        if (companion == own.end() || companion->Level < c_grown * level) return false;
        const auto kind = std::ranges::find(kinds, companion->CharacterId, &Character::CharacterId);
        return kind != kinds.end() && IsGiant(*kind);
    };
    size_t most = 0;
    for (const auto& team : visit.player.Formations)
        most = std::max<size_t>(most, std::ranges::count_if(team.UserCharacterIds, isGrownGiant));
    return most;
}

}  // namespace

UserFriendFormation DuellistCrew(const Visit& visit, int number) {
    const auto own = StrengthOf(visit.player);
    const int level =
        std::max(1, static_cast<int>(std::lround(own.level * c_strengths[number % c_duellists])));
    return CrewOf(visit, number, own.count, level, static_cast<int>(own.rank),
                  GiantsOf(visit, number, own.level));
}

int WorthOf(int number, double winPoints) {
    return static_cast<int>(std::lround(winPoints * c_worths[number % c_duellists]));
}

Arena ArenaOf(const Visit& visit, int number, std::optional<game::EnumElementType> element) {
    const auto places = visit.Table<EventDuelBattle>("event_duel_battles");
    const auto rows = visit.Table<MainDungeonParameter>("main_dungeon_parameters");
    if (places.empty() || rows.empty()) Refuse<game::net::QuestNotOpenException>();
    const auto& place = places[static_cast<size_t>(number) % places.size()];
    const auto like = std::ranges::find(rows, place.BiomeName, &MainDungeonParameter::BiomeName);
    const auto& id = (like != rows.end() ? *like : rows.front()).MainDungeonId;

    Arena arena{.Ground = place.FloorAssetName, .Wall = place.WallAssetName};
    platform::ReadJson(platform::WriteJson(FindDungeon(visit, id).value()), arena.Floor);
    arena.Floor.UserDungeonId = "Arena";
    arena.Floor.ElementType = element;
    auto& floor = *arena.Floor.MapGenerateParam;
    floor.MapLength = c_length;
    floor.WallRate = floor.DecorationMapLengthRate = 0;
    floor.CoinCount = floor.BreakableCount = 0;
    floor.MapGenerateFieldBreakables.clear();
    floor.MapGenerateGimmicks.clear();
    return arena;
}

}  // namespace server
