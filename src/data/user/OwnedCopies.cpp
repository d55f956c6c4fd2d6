/*
 * Runs the player's characters and ornaments through the same templates, in two layers.
 * OwnedCopyData keeps the records by unique id, and its edits end in Changed, which updates the
 * rank-up availability before observers are told. OwnedCopies picks the table for its record type
 * and also notes master ids as acquired, which removing a copy doesn't undo. The sorted list and
 * the rank-up tally are built when first asked for, then kept.
 */
#include "data/user/OwnedCopies.h"

#include <algorithm>

#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDataManager.h"
#include "platform/collection/Sort.h"

namespace game::data {

template <class Record>
void OwnedCopyData<Record>::InitializeData(std::vector<Record> records) {
    // The records go to the repository here, not straight into _records.
    _repository->InitializeData(std::move(records));
    NotifyChanged();
}

template <class Record>
void OwnedCopyData<Record>::Load() {
    Initialize();
    _repository->Load(*this);
}

template <class Record>
void OwnedCopyData<Record>::Changed() {
    UpdateAllRankUpAvailability();
    NotifyChanged();
}

template <class Record>
std::vector<std::shared_ptr<Record>> OwnedCopyData<Record>::GetAll() const {
    // Empty stands for not yet sorted, so a table without records simply goes through this again
    // on each call.
    if (_sorted.empty()) {
        _sorted = _records.GetAll();
        // Stable, so copies with equal numbers keep their order: 2, 1, 2 becomes 1, 2, 2 with the
        // two 2s as they stood.
        StableSort(_sorted, By([](const Shared& record) { return record->MasterData().LibraryNo; }));
    }
    return _sorted;
}

template <class Record>
void OwnedCopyData<Record>::Add(Record record) {
    if (record.IsEmpty()) return;
    _records.Set(record.Id, std::move(record));
    Changed();
}

template <class Record>
bool OwnedCopyData<Record>::Remove(const std::string& uniqueId) {
    // An unknown id changes nothing, so nobody is told.
    if (!_records.Remove(uniqueId)) return false;
    Changed();
    return true;
}

template <class Record>
void OwnedCopyData<Record>::RemoveAll() {
    _records.Clear();
    Changed();
}

template <class Record>
void OwnedCopyData<Record>::SetAll(std::vector<Record> records) {
    // Observers are notified for the clearing and again for each record that isn't empty: three
    // such records make four notifications.
    RemoveAll();
    for (auto& record : records) Add(std::move(record));
}

template <class Record>
bool OwnedCopyData<Record>::HasHighRank() const {
    return _records.First([](const Record& record) { return record.Rank >= RankUpUtility::HighRank; }) !=
           nullptr;
}

template <class Record>
const RankUpUtility& OwnedCopyData<Record>::RankUp() const {
    // The tally covers every copy, so it is rebuilt from nothing only when it is out of date.
    if (!_isRankUpCurrent) {
        _rankUpUtility.Clear();
        for (const auto& record : _records.GetAll()) {
            _rankUpUtility.Add(record->GetMasterId(), record->Rank, !record->CannotUseMaterialForRankUp());
        }
        _isRankUpCurrent = true;
    }
    return _rankUpUtility;
}

template <class Record>
OwnedCopyData<Record>& OwnedCopies<Record>::Table() {
    auto& manager = *UserDataManager::GetInstance();
    // The two tables differ in type, so the unused branch has to be dropped at compile time. The
    // sets in AcquiredIds share one type, and a plain conditional will do.
    if constexpr (std::is_same_v<Record, UserCharacter>) {
        return manager.UserCharacterData;
    } else {
        return manager.UserOrnamentData;
    }
}

template <class Record>
std::set<std::string>& OwnedCopies<Record>::AcquiredIds() {
    auto& status = UserDataManager::GetInstance()->UserStatus;
    return std::is_same_v<Record, UserCharacter> ? status.AcquiredCharacterList : status.AcquiredOrnamentList;
}

template <class Record>
void OwnedCopies<Record>::InitializeData(std::vector<Record> records,
                                         const std::vector<std::string>& acquiredIds) {
    Table().InitializeData(std::move(records));
    AcquiredIds().insert(acquiredIds.begin(), acquiredIds.end());
}

template <class Record>
void OwnedCopies<Record>::Put(std::vector<Record> records) {
    // The ids must be read before the records are moved into the table.
    for (const auto& record : records) AcquiredIds().insert(record.GetMasterId());
    Table().SetAll(std::move(records));
}

template <class Record>
void OwnedCopies<Record>::Add(Record record) {
    if (!record.IsEmpty()) AcquiredIds().insert(record.GetMasterId());
    Table().Add(std::move(record));
}

template <class Record>
void OwnedCopies<Record>::AddAll(std::vector<Record> records) {
    for (auto& record : records) Add(std::move(record));
}

template <class Record>
void OwnedCopies<Record>::Remove(const std::vector<std::string>& uniqueIds) {
    for (const auto& id : uniqueIds) Table().Remove(id);
}

template <class Record>
std::vector<std::shared_ptr<Record>> OwnedCopies<Record>::Get(
    const std::vector<std::string>& uniqueIds) const {
    std::vector<Shared> found;
    for (const auto& id : uniqueIds) {
        // Ids without a record are skipped, so the result can be shorter than the list and its
        // positions needn't match.
        if (auto record = Get(id)) found.push_back(std::move(record));
    }
    return found;
}

template <class Record>
std::vector<std::shared_ptr<Record>> OwnedCopies<Record>::GetAll(
    const std::vector<UserFormation::Placement>& placements) const {
    std::vector<std::string> ids;
    for (const auto& placement : placements) ids.push_back(placement.TargetUniqueId);
    return Get(ids);
}

// The template bodies are in this source file, so other files can link only to what is
// instantiated here. A new record type needs its own lines.
template class OwnedCopyData<UserCharacter>;
template class OwnedCopyData<UserOrnament>;
template class OwnedCopies<UserCharacter>;
template class OwnedCopies<UserOrnament>;

std::vector<std::string> UserCharacters::GetTargetIconNames(const std::vector<std::string>& uniqueIds) const {
    std::vector<std::string> names;
    for (const auto& character : Get(uniqueIds)) names.push_back(character->MasterData().ModelName);
    return names;
}

UserOrnaments::Shared UserOrnaments::FirstOrDefaultByOrnamentId(const std::string& ornamentId) const {
    for (const auto& ornament : GetAll()) {
        if (ornament->OrnamentId == ornamentId) return ornament;
    }
    // Callers must expect null when no copy has this id.
    return nullptr;
}

}  // namespace game::data
