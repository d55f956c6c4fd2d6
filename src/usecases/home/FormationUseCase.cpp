/*
 * Edits and saves the player's teams, which live in the shared UserDataManager. Both ways of
 * saving end in Send, which posts one team with the favourite and, once the server has answered,
 * updates the stored teams, the active index and the dirty flags. Copying and saving then refresh
 * the rank-up availability of characters and ornaments, because it depends on the formation.
 */
#include "usecases/home/FormationUseCase.h"

#include <algorithm>

#include "data/user/UserDataManager.h"
#include "platform/record/Records.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "services/analyzers/FormationAnalyzer.h"

namespace game::usecases {

RECORDS(FormationLocalStoreInfo)

namespace {

data::UserFormationData& Teams() { return data::UserDataManager::GetInstance()->UserFormationData; }

// The active team, or else the first that has anybody in it.
int ActiveIndexOf(const std::vector<data::UserFormation>& formations, int usual) {
    // Team numbers start at 1 and indexes at 0, so team 3 gives 2.
    for (const auto& formation : formations) {
        if (formation.IsActive) return formation.FormationNo - 1;
    }
    for (const auto& formation : formations) {
        // Reads the stored team, not the answered one, so the answers must be stored before this
        // is called.
        const auto team = Teams().Get(formation.FormationNo - 1);
        if (team && !team->IsEmptyPlacement()) return formation.FormationNo - 1;
    }
    return usual;
}

}  // namespace

void FormationUseCase::SetFavoriteIndex(int index) { Teams().SetFavoriteIndex(index); }

void FormationUseCase::CopyFormation(const data::UserFormation& targetFormation) {
    // The const targetFormation is the source; the current team is what gets overwritten.
    if (const auto current = Teams().CurrentFormation())
        data::UserFormationData::Copy(targetFormation, *current);
    UpdateRankUps();
}

Task<> FormationUseCase::RequestSaveFormation(bool) {
    const auto& teams = Teams();
    const auto team = teams.CurrentFormation();
    if (!team) co_return;
    const int index = team->FormationNo - 1;
    // Nothing is sent only if all three hold: the team is unedited, already active, and the
    // favourite unchanged. Viewing team 3 while index 0 is active therefore still sends.
    if (!team->IsDirty() && index == teams.ActiveIndex && !teams.IsFavoriteDirty()) co_return;
    co_await Send(*team, index);
    // Fetched again because Send has replaced stored teams. An empty team isn't logged.
    if (const auto current = Teams().CurrentFormation(); current && !current->IsEmptyPlacement())
        _formationAnalyzer->RequestSaveFormation(*current);
}

Task<> FormationUseCase::RequestSaveFormationForTutorial(std::string characterUniqueId) {
    const auto current = Teams().CurrentFormation();
    if (!current) co_return;
    // The character is put into a copy, so a failed request leaves the stored team as it was.
    auto team = *current;
    const auto free = std::ranges::find(team.UserCharacterIds, std::string());
    // A full team is left alone and nothing is sent.
    if (free == team.UserCharacterIds.end()) co_return;
    *free = std::move(characterUniqueId);
    co_await Send(std::move(team), Teams().ActiveIndex);
}

Task<> FormationUseCase::Send(data::UserFormation formation, int activeIndex) {
    const auto response = co_await _remoteLogic->FormationSetPost(
        formation.FormationNo, formation.Id, formation.UserCharacterIds, formation.UserOrnamentIds,
        Teams().FavoriteNotActiveIndex());
    auto& teams = Teams();
    // Reached only after the server has answered; if the request throws, the edits stay dirty and
    // can be sent again.
    formation.ResetDirty();
    teams.Set(std::move(formation));
    // Stored after the sent team, so the server's version wins where both have the same number.
    for (const auto& answered : response.UserFormations) teams.Set(answered);
    // The activeIndex passed in counts only if no answered team is active or has anybody in it.
    teams.ActiveIndex = ActiveIndexOf(response.UserFormations, activeIndex);
    teams.ResetFavoriteDirty();
    UpdateRankUps();
}

void FormationUseCase::UpdateRankUps() {
    _userCharacters->UpdateRankUpAvailabilityForFormationChange();
    _userOrnaments->UpdateRankUpAvailabilityForFormationChange();
}

}  // namespace game::usecases
