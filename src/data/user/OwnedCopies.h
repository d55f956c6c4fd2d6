#pragma once

#include <set>

#include "data/records/UserCharacter.h"
#include "data/records/UserFormation.h"
#include "data/user/DataChangeNotifier.h"
#include "data/user/RankUpUtility.h"
#include "data/user/RecordStore.h"
#include "net/storage/UserDataRepository.h"

// The characters and the ornaments that the player owns: two stores that work alike.
namespace game::data {

template <class Record>
class OwnedCopyData;
using UserCharacterData = OwnedCopyData<UserCharacter>;
using UserOrnamentData = OwnedCopyData<UserOrnament>;

// Holds the copies by their unique id.
template <class Record>
class OwnedCopyData final : public ThrottledDataChangeNotifier {
public:
    using Shared = std::shared_ptr<Record>;
    using Repository = net::IDataRepository<OwnedCopyData, Record>;

    void SetInterface(Ref<Repository> repository) { _repository = std::move(repository); }
    void InitializeData(std::vector<Record> records);  // they wait for Load
    void Load();

    Shared Get(const std::string& uniqueId) const { return _records.Get(uniqueId); }  // none when missing
    std::vector<Shared> GetAll() const;  // in the order of the picture book
    void Add(Record record);             // in place of one with its id; an empty one is left out
    bool Remove(const std::string& uniqueId);
    void RemoveAll();
    void SetAll(std::vector<Record> records);
    void SetAllFromLoad(std::vector<Record> records) { SetAll(std::move(records)); }

    bool HasHighRank() const;  // a copy of rank 5 or more
    const RankUpUtility& RankUp() const;
    // After changes that no operation here has made: of formations, marks and the fixed tables.
    void UpdateAllRankUpAvailability() {
        _isRankUpCurrent = false;
        _sorted.clear();
    }

private:
    void Changed();

    RecordStore<Record> _records;
    Ref<Repository> _repository;
    mutable RankUpUtility _rankUpUtility;
    mutable bool _isRankUpCurrent = false;
    mutable std::vector<Shared> _sorted;  // empty until somebody asks
};
extern template class OwnedCopyData<UserCharacter>;
extern template class OwnedCopyData<UserOrnament>;

// What the rest of the game works with. Any number of these see the same data.
template <class Record>
class OwnedCopies : public Object, public IDataChangeNotifier {
public:
    using Data = OwnedCopyData<Record>;
    using Shared = std::shared_ptr<Record>;

    void InitializeData(std::vector<Record> records, const std::vector<std::string>& acquiredIds);
    void Put(std::vector<Record> records);
    void Add(Record record);
    void AddAll(std::vector<Record> records);
    void Remove(const std::vector<std::string>& uniqueIds);
    Shared Get(const std::string& uniqueId) const { return Table().Get(uniqueId); }
    // Without those that are missing.
    std::vector<Shared> Get(const std::vector<std::string>& uniqueIds) const;
    std::vector<Shared> GetAll() const { return Table().GetAll(); }
    std::vector<Shared> GetAll(const std::vector<UserFormation::Placement>& placements) const;

    bool CanRankUp(const std::string& masterId, int rank, bool canUseMaterial) const {
        return Table().RankUp().CanRankUp(masterId, rank, canUseMaterial);
    }
    bool CanRankUpAny() const { return Table().RankUp().CanRankUpAny(); }
    bool CanRankUpAnyUnder5() const { return Table().RankUp().CanRankUpAnyUnder5(); }
    RankUpUtility GetRankUpUtility() const { return Table().RankUp(); }
    void UpdateAllRankUpAvailability() { Table().UpdateAllRankUpAvailability(); }
    void UpdateRankUpAvailabilityForFormationChange() { Table().UpdateAllRankUpAvailability(); }

    Subscription Subscribe(std::function<void()> handler) override {
        return Table().Subscribe(std::move(handler));
    }
    void NotifyChanged() override { Table().NotifyChanged(); }
    void PauseNotification() override { Table().PauseNotification(); }
    void ResumeAndNotify() override { Table().ResumeAndNotify(); }

protected:
    static Data& Table();
    static std::set<std::string>& AcquiredIds();  // of every kind that the player ever had
};
extern template class OwnedCopies<UserCharacter>;
extern template class OwnedCopies<UserOrnament>;

class UserCharacters final : public OwnedCopies<UserCharacter> {
public:
    const std::set<std::string>& GetAcquiredCharacterIds() const { return AcquiredIds(); }
    void AddAcquiredCharacterId(const std::string& id) { AcquiredIds().insert(id); }
    void AddAcquiredCharacterIds(const std::vector<std::string>& ids) {
        AcquiredIds().insert(ids.begin(), ids.end());
    }
    std::vector<std::string> GetTargetIconNames(const std::vector<std::string>& uniqueIds) const;
    bool HasMaxCurrentObtainCharacterRank() const { return Table().HasHighRank(); }
};

class UserOrnaments final : public OwnedCopies<UserOrnament> {
public:
    const std::set<std::string>& GetAcquiredOrnamentIds() const { return AcquiredIds(); }
    void AddAcquiredOrnamentId(const std::string& id) { AcquiredIds().insert(id); }
    void AddAcquiredOrnamentIds(const std::vector<std::string>& ids) {
        AcquiredIds().insert(ids.begin(), ids.end());
    }
    Shared FirstOrDefaultByOrnamentId(const std::string& ornamentId) const;
    bool HasMaxCurrentObtainOrnamentRank() const { return Table().HasHighRank(); }
};

}  // namespace game::data
