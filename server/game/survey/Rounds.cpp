#include "server/game/survey/Rounds.h"

#include <algorithm>
#include <limits>

#include "data/rows/WorldMapRows.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "server/game/survey/Dungeons.h"

namespace server {

using namespace game::data;

void BeginNextRound(Visit& visit) {
    auto& player = visit.player;
    const auto islands = visit.Table<MainDungeon>("main_dungeons");
    const auto next = std::ranges::find_if(islands, [&](const MainDungeon& island) {
        return std::ranges::find(player.ClearedDungeons, island.Id, &Cleared::DungeonId) ==
               player.ClearedDungeons.end();
    });
    auto& level = player.Wallet.DifficultyLevel;
    if (next == islands.end() || next->DifficultyLevel <= level) return;
    level = next->DifficultyLevel;
    if (const auto start = ConstOf(visit, "LOGIN_INIT_SHIP_POSITION"); !start.empty())
        player.Ship.Position = platform::ReadJson<std::vector<float>>(start);
    for (const auto& stranger : visit.Table<FixedLocationQuest>("fixed_location_quests")) {
        if (stranger.CreateDifficultyLevel == level) std::erase(player.Clouds, CellOf(stranger.VPosition()));
    }
}

int LevelOfFreeQuest(const Visit& visit, const std::string& areaId, const std::string& sectionId,
                     int difficultyLevel) {
    constexpr int c_rank = 1;  // that all of them have
    const auto areas = visit.Table<WorldMapArea>("world_map_areas");
    const auto sections = visit.Table<WorldMapSection>("world_map_sections");
    const auto area = std::ranges::find(areas, areaId, &WorldMapArea::WorldMapAreaId);
    const auto section = std::ranges::find(sections, sectionId, &WorldMapSection::Id);
    int64_t level = c_rank + (area == areas.end() ? 0 : area->BaseDungeonLevel);
    if (section != sections.end() && !section->AddDungeonLevelList.empty()) {
        const auto added = platform::ReadJson<platform::Value>(section->AddDungeonLevelList);
        level += added[std::to_string(difficultyLevel)].ToInteger();
    }
    return static_cast<int>(level);
}

int RankToBeMet(const Visit& visit) {
    const auto releases = visit.Table<CharacterRankContentRelease>("character_rank_content_releases");
    const auto release =
        std::ranges::find(releases, static_cast<int>(EnumCharacterRankContent::UnlockPopDungeon),
                          &CharacterRankContentRelease::Content);
    return release == releases.end() ? std::numeric_limits<int>::max() : release->Rank;
}

bool IsToBeMet(const Visit& visit, const Character& kind) {
    if (!kind.GachaLimitedFlag) return true;
    const auto& known = visit.player.BookCharacters;
    const auto entry = std::ranges::find(known, kind.CharacterId, &UserPictureBookCharacter::CharacterId);
    return entry != known.end() && entry->CaptureMaxRank >= RankToBeMet(visit);
}

}  // namespace server
