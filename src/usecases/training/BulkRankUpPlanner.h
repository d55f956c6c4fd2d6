#pragma once

#include <deque>
#include <map>

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/common/VignetteSortFilter.h"

// How far somebody can rise at once with the player's other copies of him.
namespace game::usecases {

struct ITrainingIconsEntity;

struct BulkRankUpVignetteItemModel {
    std::string UniqueId;
    std::string MasterId;
    data::EnumVignetteItemType VignetteItemType = data::EnumVignetteItemType::Character;
    int Rank = 0;
    int Rarity = 0;
    int64_t SortKey = 0;  // its power; the weakest are spent first

    BulkRankUpVignetteItemModel() = default;
    explicit BulkRankUpVignetteItemModel(const data::UIPlacementIconModel& icon);
};

struct BulkRankUpResultModel {
    std::string BaseId;
    data::EnumVignetteItemType VignetteItemType = data::EnumVignetteItemType::Character;
    std::vector<std::string> MaterialIds;
    std::vector<int> RankUpCounts;  // how many rise from rank 1, from rank 2 and so on
    int TargetRank = 0;
    bool HasEnoughMaterials = false;  // for one rank at least

    BulkRankUpResultModel(std::string baseId, data::EnumVignetteItemType vignetteItemType,
                          std::vector<std::string> materialIds, std::vector<int> rankUpCounts,
                          bool hasEnoughMaterials);
    bool IsValid() const { return HasEnoughMaterials; }
};

struct BulkRankUpUtility {
    static int GetRankCost(int rank);  // in copies of rank 1
    static int RankToRequireMaterialCount(int rank) { return rank; }
    static int64_t CalculateCharacterPower(const data::UIPlacementIconModel& icon);
};

// The copies that may be spent, by rank, the weakest first.
struct IBulkRankUpCandidateCollection {
    virtual ~IBulkRankUpCandidateCollection() = default;
    virtual void Setup(const BulkRankUpVignetteItemModel& targetModel) = 0;
    virtual void Replenish(int maxRank) = 0;  // offers what is left, up to that rank
    virtual std::optional<BulkRankUpVignetteItemModel> PopCandidates(int rank) = 0;
    virtual bool IsEmpty() const = 0;
    virtual int RemainRankUpCost() const = 0;
};

class BulkRankUpCandidateCollection final : public Object, public Implements<IBulkRankUpCandidateCollection> {
public:
    void Setup(const BulkRankUpVignetteItemModel& targetModel) override;
    void Replenish(int maxRank) override;
    std::optional<BulkRankUpVignetteItemModel> PopCandidates(int rank) override;
    bool IsEmpty() const override;
    int RemainRankUpCost() const override;

private:
    Inject<ITrainingIconsEntity> _trainingIconsEntity;
    std::vector<BulkRankUpVignetteItemModel> _candidates;
    std::map<int, std::deque<BulkRankUpVignetteItemModel>> _queues;
};

struct BulkRankUpExecutor {
    static constexpr int MaxRank = 5;

    static BulkRankUpResultModel RankUp(const BulkRankUpVignetteItemModel& baseVignetteItem, int maxRank,
                                        IBulkRankUpCandidateCollection& candidateCollection);
};

}  // namespace game::usecases
