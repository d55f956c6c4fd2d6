#include "server/game/Formations.h"

#include <algorithm>
#include <set>

#include "data/rows/CharacterRows.h"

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

static void Arrange(const Visit& visit, UserFormation& team) {
    const auto& crew = visit.player.Characters;
    const auto leader = team.UserCharacterIds.empty()
                            ? crew.end()
                            : std::ranges::find(crew, team.UserCharacterIds.front(), &UserCharacter::Id);
    if (leader == crew.end()) return team.Dispose();
    const auto kinds = visit.Table<Character>("characters");
    const auto kind = std::ranges::find(kinds, leader->CharacterId, &Character::CharacterId);
    const auto boards = visit.Table<Diorama>("dioramas");
    const auto board =
        kind == kinds.end() ? boards.end() : std::ranges::find(boards, kind->DioramaId, &Diorama::DioramaId);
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
