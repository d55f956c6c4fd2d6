#pragma once

#include <set>
#include <string>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"

namespace game::data {

// Which new or risen characters and ornaments have yet to be celebrated while rewards are shown.
class ExplorerGetEffectModel {
public:
    using Ids = std::set<std::string>;
    using Ranks = HashMap<std::string, int>;  // before the rise

    ExplorerGetEffectModel() : ExplorerGetEffectModel({}, {}, {}, {}) {}
    ExplorerGetEffectModel(Ids acquiredNewCharacterIds, Ids acquiredNewOrnamentIds,
                           Ranks rankUpCharacterIdAndBeforeRanks, Ranks rankUpOrnamentIdAndBeforeRanks);

    const Ids& AcquiredNewCharacterIds() const { return _acquiredNewCharacterIds; }
    const Ids& AcquiredNewOrnamentIds() const { return _acquiredNewOrnamentIds; }

    bool IsPlayDiscoveryEffect(const std::string& masterId) const;
    bool IsPlayRankUpEffect(const std::string& masterId, int rank) const;
    bool IsEffectTarget(const std::string& modelMasterId, int rank) const {
        return IsPlayDiscoveryEffect(modelMasterId) || IsPlayRankUpEffect(modelMasterId, rank);
    }
    int GetRankUpStarCount(const std::string& masterId, int rank) const;
    bool IsUnlockPopDungeon(const std::string& iconModelMasterId, int iconModelRank) const;
    void MarkAsRead(const std::string& masterId, int rank);

private:
    const int* BeforeRank(const std::string& masterId) const;  // none without a rise

    Ids _acquiredNewCharacterIds;
    Ids _acquiredNewOrnamentIds;
    Ranks _rankUpCharacterIdAndBeforeRanks;
    Ranks _rankUpOrnamentIdAndBeforeRanks;
    int _popDungeonRank;  // at which a character opens dungeons
};

}  // namespace game::data
