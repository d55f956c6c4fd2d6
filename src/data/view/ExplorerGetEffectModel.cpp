#include "data/view/ExplorerGetEffectModel.h"

#include <limits>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"

namespace game::data {

ExplorerGetEffectModel::ExplorerGetEffectModel(Ids acquiredNewCharacterIds, Ids acquiredNewOrnamentIds,
                                               Ranks rankUpCharacterIdAndBeforeRanks,
                                               Ranks rankUpOrnamentIdAndBeforeRanks)
    : _acquiredNewCharacterIds(std::move(acquiredNewCharacterIds)),
      _acquiredNewOrnamentIds(std::move(acquiredNewOrnamentIds)),
      _rankUpCharacterIdAndBeforeRanks(std::move(rankUpCharacterIdAndBeforeRanks)),
      _rankUpOrnamentIdAndBeforeRanks(std::move(rankUpOrnamentIdAndBeforeRanks)) {
    const auto* release = Master<CharacterRankContentReleaseMasterData>().GetAll().First(
        [](const CharacterRankContentRelease& row) {
            return row.Content == static_cast<int>(EnumCharacterRankContent::UnlockPopDungeon);
        });
    _popDungeonRank = release ? release->Rank : std::numeric_limits<int>::max();
}

const int* ExplorerGetEffectModel::BeforeRank(const std::string& masterId) const {
    const int* rank = _rankUpCharacterIdAndBeforeRanks.Find(masterId);
    return rank ? rank : _rankUpOrnamentIdAndBeforeRanks.Find(masterId);
}

bool ExplorerGetEffectModel::IsPlayDiscoveryEffect(const std::string& masterId) const {
    return _acquiredNewCharacterIds.contains(masterId) || _acquiredNewOrnamentIds.contains(masterId);
}
bool ExplorerGetEffectModel::IsPlayRankUpEffect(const std::string& masterId, int rank) const {
    const int* before = BeforeRank(masterId);
    return before && *before < rank && !IsPlayDiscoveryEffect(masterId);
}
int ExplorerGetEffectModel::GetRankUpStarCount(const std::string& masterId, int rank) const {
    const int* before = BeforeRank(masterId);
    return before ? rank - *before : 0;
}
bool ExplorerGetEffectModel::IsUnlockPopDungeon(const std::string& iconModelMasterId,
                                                int iconModelRank) const {
    const int* before = BeforeRank(iconModelMasterId);
    return before && *before < _popDungeonRank && _popDungeonRank <= iconModelRank;
}

void ExplorerGetEffectModel::MarkAsRead(const std::string& masterId, int rank) {
    if (_acquiredNewCharacterIds.erase(masterId) > 0 || _rankUpCharacterIdAndBeforeRanks.Contains(masterId)) {
        _rankUpCharacterIdAndBeforeRanks.Set(masterId, rank);
    } else if (_acquiredNewOrnamentIds.erase(masterId) > 0 ||
               _rankUpOrnamentIdAndBeforeRanks.Contains(masterId)) {
        _rankUpOrnamentIdAndBeforeRanks.Set(masterId, rank);
    }
}

}  // namespace game::data
