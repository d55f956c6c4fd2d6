/*
 * Keeps the player's teams as a list of shared objects and edits who stands on their places.
 * UserFormationData holds the list and the selected indexes, while UserFormations reaches that one
 * object through UserDataManager. A team's place in the list has to match its number, because Set
 * and SetCurrentParty compute the index from it. Set and RemovePlacement tell observers, but Add,
 * SetAll and Copy don't.
 */
#include "data/user/UserFormations.h"

#include <algorithm>

#include "data/user/UserDataManager.h"

namespace game::data {

namespace {
// The ids on a team's places of one kind.
std::vector<std::string> UniqueIdsOf(const std::vector<UserFormation::Placement>& placements) {
    std::vector<std::string> ids;
    // Free places add their empty id, so the result has one entry per place.
    for (const auto& placement : placements) ids.push_back(placement.TargetUniqueId);
    return ids;
}
template <class Data>
std::vector<std::string> MasterIdsOf(const std::vector<UserFormation::Placement>& placements,
                                     const Data& owned) {
    std::vector<std::string> ids;
    for (const auto& placement : placements) {
        // Ids without an owned copy are left out, so the result can be shorter than the list of
        // places.
        if (const auto record = owned.Get(placement.TargetUniqueId)) ids.push_back(record->GetMasterId());
    }
    return ids;
}
}  // namespace

void UserFormationData::InitializeData(std::vector<UserFormation> formations) {
    _repository->InitializeData(std::move(formations));
    NotifyChanged();
}
void UserFormationData::Load() {
    Initialize();
    // Add appends, so teams from an earlier Load have to go before the repository brings new ones.
    _formations.clear();
    _repository->Load(*this);
}

UserFormationData::Shared UserFormationData::Get(int index) const {
    return index >= 0 && index < Length() ? _formations[static_cast<size_t>(index)] : nullptr;
}
void UserFormationData::SetAll(std::vector<UserFormation> formations) {
    _formations.clear();
    for (auto& formation : formations) Add(std::move(formation));
}
void UserFormationData::Set(UserFormation formation) {
    formation.Build();
    // Number 3 goes to index 2. Number 0 gives -1, and like a number past the end it is dropped,
    // not appended.
    const int index = formation.FormationNo - 1;
    if (Get(index))
        _formations[static_cast<size_t>(index)] = std::make_shared<UserFormation>(std::move(formation));
    NotifyChanged();
}
void UserFormationData::Copy(const UserFormation& from, UserFormation& to) {
    // Otherwise the team would be recreated while its own places are still being read.
    if (&from == &to) return;
    if (from.IsEmptyPlacement()) return to.Dispose();
    to.Create(static_cast<int>(from.UserCharacterIds.size()), static_cast<int>(from.UserOrnamentIds.size()));
    for (int index = 0; from.IsValidIndex(index); ++index) {
        to.Set(index, from.Get(index).Type, from.Get(index).TargetUniqueId);
    }
}
void UserFormationData::RemovePlacement(const std::string& uniqueId) {
    if (uniqueId.empty()) return;  // free places have no id
    for (const auto& formation : _formations) {
        if (formation->IsEmptyPlacement()) continue;
        if (formation->Leader().TargetUniqueId == uniqueId) {
            formation->Dispose();
            continue;
        }
        for (int index = 0; formation->IsValidIndex(index); ++index) {
            if (formation->Get(index).TargetUniqueId == uniqueId) formation->Clear(index);
        }
    }
    NotifyChanged();
}
bool UserFormationData::IsExist(const std::string& uniqueId) const {
    return std::ranges::any_of(_formations,
                               [&](const Shared& formation) { return formation->Contains(uniqueId); });
}

std::vector<std::string> UserFormationData::GetAllFormationCharacterUniqueIds() const {
    std::vector<std::string> all;
    for (const auto& formation : _formations)
        std::ranges::copy(UniqueIdsOf(formation->CharacterPlacements()), std::back_inserter(all));
    return all;
}
std::vector<std::string> UserFormationData::GetAllFormationOrnamentUniqueIds() const {
    std::vector<std::string> all;
    for (const auto& formation : _formations)
        std::ranges::copy(UniqueIdsOf(formation->OrnamentPlacements()), std::back_inserter(all));
    return all;
}
std::vector<std::string> UserFormationData::GetFormationCharacterIds(int formationIndex) const {
    const auto formation = Get(formationIndex);
    if (!formation) return {};
    return MasterIdsOf(formation->CharacterPlacements(), UserDataManager::GetInstance()->UserCharacterData);
}
std::vector<std::string> UserFormationData::GetFormationOrnamentIds(int formationIndex) const {
    const auto formation = Get(formationIndex);
    if (!formation) return {};
    return MasterIdsOf(formation->OrnamentPlacements(), UserDataManager::GetInstance()->UserOrnamentData);
}

void UserFormationData::SetFavoriteIndex(int index) {
    if (index == _favoriteIndex) return;
    // Going from 0 to 2 and then to -1 leaves 2 as the one before, and FavoriteIndex falls back to
    // the active team. Setting the same index again returns above, which keeps the older value and
    // the flag.
    _beforeFavoriteIndex = std::exchange(_favoriteIndex, index);
    _isFavoriteDirty = true;
}

// Fetched anew on each call, so no reference is held here across a reset of the manager.
UserFormationData& UserFormations::Table() { return UserDataManager::GetInstance()->UserFormationData; }

UserFormations::Shared UserFormations::Get(const std::string& formationId) const {
    for (const auto& formation : GetAll()) {
        if (formation->Id == formationId) return formation;
    }
    return nullptr;
}
void UserFormations::AddAll(std::vector<UserFormation> formations) {
    for (auto& formation : formations) Add(std::move(formation));
}
void UserFormations::SetCurrentParty(int index) {
    // With 3 teams, 5 becomes 2 and -1 becomes 0. The inner max keeps the upper bound at 0 for an
    // empty list, as clamp is undefined when the upper bound is below the lower.
    Table().CurrentIndex = std::clamp(index, 0, std::max(Table().Length() - 1, 0));
}
void UserFormations::SetCurrentParty(const std::string& formationId) {
    if (const auto formation = Get(formationId)) SetCurrentParty(formation->FormationNo - 1);
}

}  // namespace game::data
