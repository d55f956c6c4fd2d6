#include "server/game/crew/Formations.h"

#include <algorithm>
#include <set>

#include "data/rows/CharacterRows.h"
#include "platform/collection/Sort.h"

namespace server {

using namespace game::data;

static constexpr size_t c_teams = 5;

// Each once, and only those whom the player has.
template <class Owned>
static void Seat(std::vector<std::string>& ids, const std::vector<Owned>& owned, int places) {
    std::set<std::string> seated;
    ids.resize(static_cast<size_t>(places));
    for (auto& id : ids) {
        const bool isHis = std::ranges::find(owned, id, &Owned::Id) != owned.end();
        if (!isHis || !seated.insert(id).second) id.clear();
    }
}

// From a rank on, a leader has a board of his own.
static std::string BoardOf(const Visit& visit, const UserCharacter& leader) {
    const auto releases = visit.Table<CharacterRankContentRelease>("character_rank_content_releases");
    const bool hasOwn = std::ranges::any_of(releases, [&](const CharacterRankContentRelease& release) {
        return release.Rank <= leader.Rank &&
               release.Content == static_cast<int>(EnumCharacterRankContent::ReleaseVignette);
    });
    const auto rows = visit.Table<ElementCharacter>("element_characters");
    const auto own = std::ranges::find_if(rows, [&](const ElementCharacter& row) {
        return row.CharacterId == leader.CharacterId && row.ElementType == leader.ElementType;
    });
    return hasOwn && own != rows.end() ? own->DioramaId : ConstOf(visit, "DEFAULT_DIORAMA_ID");
}

static void Arrange(const Visit& visit, UserFormation& team) {
    const auto& crew = visit.player.Characters;
    const auto leader = team.UserCharacterIds.empty()
                            ? crew.end()
                            : std::ranges::find(crew, team.UserCharacterIds.front(), &UserCharacter::Id);
    if (leader == crew.end()) return team.Dispose();
    const auto boards = visit.Table<Diorama>("dioramas");
    const auto board = std::ranges::find(boards, BoardOf(visit, *leader), &Diorama::DioramaId);
    const auto& places = board == boards.end() ? Diorama::Empty : *board;
    Seat(team.UserCharacterIds, crew, places.CharacterAnchorCount);
    Seat(team.UserOrnamentIds, visit.player.Ornaments, places.OrnamentAnchorCount);
}

const std::vector<UserFormation>& TeamsOf(Visit& visit) {
    auto& teams = visit.player.Formations;
    while (teams.size() < c_teams) {
        auto& team = teams.emplace_back();
        team.FormationNo = static_cast<int>(teams.size());
        team.Id = std::to_string(team.FormationNo);
    }
    for (auto& team : teams) Arrange(visit, team);
    return teams;
}

static bool HasLeader(const UserFormation& team) {
    return !team.UserCharacterIds.empty() && !team.UserCharacterIds.front().empty();
}

const std::vector<UserFormation>& TeamsForTheStart(Visit& visit) {
    TeamsOf(visit);
    auto& teams = visit.player.Formations;
    if (std::ranges::none_of(teams, HasLeader)) {
        auto crew = visit.player.Characters;
        platform::StableSort(crew, platform::ByDescending(&UserCharacter::Level));
        auto& ids = teams.front().UserCharacterIds;
        ids.clear();
        for (const auto& each : crew) ids.push_back(each.Id);
        TeamsOf(visit);
    }
    const auto active = std::ranges::find(teams, true, &UserFormation::IsActive);
    const auto manned = std::ranges::find_if(teams, HasLeader);
    if (manned != teams.end() && (active == teams.end() || !HasLeader(*active))) {
        for (auto& team : teams) team.IsActive = team.Id == manned->Id;
    }
    return teams;
}

FormationFavoritePostDefaultResponse GetFormations(Visit& visit, const FormationGetAllGetRequest&) {
    return {TeamsOf(visit)};
}

FormationSetPostDefaultResponse SetFormation(Visit& visit, const FormationSetPostRequest& request) {
    const auto& teams = TeamsOf(visit);
    if (std::ranges::count(teams, request.FormationNo, &UserFormation::FormationNo) == 0) return {teams};
    for (auto& team : visit.player.Formations) {
        if (team.Id == request.Id) {
            team.UserCharacterIds = request.UserCharacterIds;
            team.UserOrnamentIds = request.UserOrnamentIds;
        }
        team.IsActive = team.FormationNo == request.FormationNo;
        team.SetFavorite(team.FormationNo - 1 == request.FavoriteFormationNo);  // which is an index
    }
    return {TeamsOf(visit)};
}

}  // namespace server
