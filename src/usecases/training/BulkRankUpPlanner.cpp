/*
 * Works out how far a copy can climb by spending others with the same MasterId, and which ones
 * that takes. The candidate collection gathers spendable copies and hands them out by rank,
 * PlanRise builds a tree with copies as leaves and rises as inner nodes, and RankUp puts one
 * higher rise at a time on top, then flattens the tree into ids and counts. Setup must come first
 * and Replenish before each rise, since only Replenish fills the queues.
 */
#include "usecases/training/BulkRankUpPlanner.h"

#include <algorithm>
#include <memory>

#include "platform/collection/Sort.h"
#include "usecases/training/TrainingIconsEntity.h"

namespace game::usecases {

// A factorial: rank 3 takes three copies of rank 2, each made of two of rank 1, so 3 * 2 = 6. Rank
// 1 costs 1.
int BulkRankUpUtility::GetRankCost(int rank) {
    int cost = 1;
    for (int i = 2; i <= rank; ++i) cost *= i;
    return cost;
}

int64_t BulkRankUpUtility::CalculateCharacterPower(const data::UIPlacementIconModel& icon) {
    return icon.HP() + icon.Attack() + icon.Defense() + icon.Speed() + icon.Wisdom() + icon.Luck();
}

BulkRankUpVignetteItemModel::BulkRankUpVignetteItemModel(const data::UIPlacementIconModel& icon)
    : UniqueId(icon.UniqueId),
      MasterId(icon.MasterId),
      VignetteItemType(icon.VignetteItemType()),
      Rank(icon.Rank),
      Rarity(icon.Rarity),
      SortKey(BulkRankUpUtility::CalculateCharacterPower(icon)) {}

BulkRankUpResultModel::BulkRankUpResultModel(std::string baseId, data::EnumVignetteItemType vignetteItemType,
                                             std::vector<std::string> materialIds,
                                             std::vector<int> rankUpCounts, bool hasEnoughMaterials)
    : BaseId(std::move(baseId)),
      VignetteItemType(vignetteItemType),
      MaterialIds(std::move(materialIds)),
      HasEnoughMaterials(hasEnoughMaterials) {
    // A failed plan keeps empty RankUpCounts and a TargetRank of 0.
    if (!hasEnoughMaterials) return;
    while (rankUpCounts.size() > 1 && rankUpCounts.back() <= 0) rankUpCounts.pop_back();
    // Trailing zeros are gone by now, so the length gives the rank: {2, 1, 0, 0, 0} becomes {2,
    // 1}, whose last rise starts at rank 2 and ends at 3.
    RankUpCounts = std::move(rankUpCounts);
    TargetRank = static_cast<int>(RankUpCounts.size()) + 1;
}

// Candidates

void BulkRankUpCandidateCollection::Setup(const BulkRankUpVignetteItemModel& target) {
    // Only the candidates are renewed; the queues still hold the former target's copies until
    // Replenish runs.
    _candidates.clear();
    const auto type = target.VignetteItemType == data::EnumVignetteItemType::Character
                          ? DioramaPlacementType::Character
                          : DioramaPlacementType::Ornament;
    for (const auto& icon : _trainingIconsEntity->GetItemIconModelList(type)) {
        if (icon->UniqueId != target.UniqueId && icon->MasterId == target.MasterId && !icon->IsColorDiff &&
            !icon->Favorite && !icon->IsFormationMember())
            _candidates.emplace_back(*icon);
    }
    // Replenish keeps this order, which is what puts the weakest at the front of each queue.
    StableSort(_candidates, By([](const auto& candidate) { return candidate.SortKey; }));
}

void BulkRankUpCandidateCollection::Replenish(int maxRank) {
    _queues.clear();
    for (const auto& candidate : _candidates) {
        if (candidate.Rank >= 1 && candidate.Rank <= maxRank) _queues[candidate.Rank].push_back(candidate);
    }
}

std::optional<BulkRankUpVignetteItemModel> BulkRankUpCandidateCollection::PopCandidates(int rank) {
    const auto queue = _queues.find(rank);
    if (queue == _queues.end() || queue->second.empty()) return std::nullopt;
    auto weakest = std::move(queue->second.front());
    queue->second.pop_front();
    // Also removed here, or the next Replenish would offer a spent copy again.
    std::erase_if(_candidates, [&](const auto& candidate) { return candidate.UniqueId == weakest.UniqueId; });
    return weakest;
}

bool BulkRankUpCandidateCollection::IsEmpty() const {
    return std::ranges::all_of(_queues, [](const auto& queue) { return queue.second.empty(); });
}

// Two copies of rank 2 and one of rank 1 make 2 * 2 + 1 = 5. Only queued copies count, not those
// above the rank given to Replenish.
int BulkRankUpCandidateCollection::RemainRankUpCost() const {
    int cost = 0;
    for (const auto& [rank, queue] : _queues)
        cost += BulkRankUpUtility::GetRankCost(rank) * static_cast<int>(queue.size());
    return cost;
}

// The plan

namespace {

// Either a copy that the player has, or a rise to a rank, which takes as many copies of the rank below as the
// new rank says. Those may have to rise themselves first.
struct BulkRankUpNode;
using NodeRef = std::shared_ptr<const BulkRankUpNode>;
struct BulkRankUpNode {
    int Rank = 0;
    std::optional<BulkRankUpVignetteItemModel> Copy;
    std::vector<NodeRef> Children;

    int RequiredRankCost() const { return BulkRankUpUtility::GetRankCost(Rank); }
    // A rise is worth what its leaves are worth, so a gap anywhere below shows up at the top as a
    // lower sum.
    int CurrentRankCost() const {
        if (Copy) return RequiredRankCost();
        int cost = 0;
        for (const auto& child : Children) cost += child->CurrentRankCost();
        return cost;
    }
    bool HasEnoughMaterials() const { return CurrentRankCost() == RequiredRankCost(); }

    void Collect(std::vector<BulkRankUpVignetteItemModel>& copies, std::vector<int>& rankUpCounts) const {
        if (Copy) return copies.push_back(*Copy);
        for (const auto& child : Children) child->Collect(copies, rankUpCounts);
        // Index 0 counts rises from rank 1 to 2, so the vector needs at least Rank - 1 entries. A
        // leaf adds no count, since it already has its rank.
        ++rankUpCounts[Rank - 2];
    }
};

NodeRef PlanRise(int targetRank, IBulkRankUpCandidateCollection& candidates, NodeRef first = nullptr) {
    const auto rise = std::make_shared<BulkRankUpNode>(BulkRankUpNode{.Rank = targetRank});
    if (first) rise->Children.push_back(std::move(first));
    // Gives up before taking any copy. To lift a rank 2 copy to rank 3, 6 - 2 = 4 is still needed;
    // with three rank 1 copies left, the unfinished rise is returned at once.
    if (candidates.RemainRankUpCost() < rise->RequiredRankCost() - rise->CurrentRankCost()) return rise;
    const int rank = targetRank - 1;
    while (static_cast<int>(rise->Children.size()) <
               BulkRankUpUtility::RankToRequireMaterialCount(targetRank) &&
           !candidates.IsEmpty()) {
        // A ready copy of the rank below is preferred; only when none is left is one built from
        // lower ranks.
        if (auto copy = candidates.PopCandidates(rank)) {
            rise->Children.push_back(std::make_shared<BulkRankUpNode>(BulkRankUpNode{rank, std::move(copy)}));
        } else if (rank >= 2) {
            // Even an unfinished rise fills a place among the children, so the loop ends;
            // HasEnoughMaterials reveals the shortfall later.
            rise->Children.push_back(PlanRise(rank, candidates));
        } else {
            break;
        }
    }
    return rise;
}

}  // namespace

BulkRankUpResultModel BulkRankUpExecutor::RankUp(const BulkRankUpVignetteItemModel& base, int maxRank,
                                                 IBulkRankUpCandidateCollection& candidates) {
    candidates.Setup(base);
    const auto riseOf = [&](NodeRef node) {
        // A rise can use copies up to the rank it starts from, so each step may open a queue that
        // was held back before.
        candidates.Replenish(node->Rank);
        // The node itself is the first child, so a rise to rank 3 needs just two more of rank 2.
        return PlanRise(node->Rank + 1, candidates, node);
    };
    // One rank after the other, until the copies don't suffice.
    auto plan = riseOf(std::make_shared<BulkRankUpNode>(BulkRankUpNode{base.Rank, base}));
    while (plan->HasEnoughMaterials() && plan->Rank < maxRank) {
        auto higher = riseOf(plan);
        // The copies taken for the failed attempt are not in the earlier plan, which stays
        // unchanged and is used as the result.
        if (!higher->HasEnoughMaterials()) break;
        plan = std::move(higher);
    }

    std::vector<BulkRankUpVignetteItemModel> copies;
    // Large enough for Collect's highest index, plan->Rank - 2, whichever of the two ranks is
    // greater.
    std::vector<int> rankUpCounts(std::max(maxRank, plan->Rank));
    plan->Collect(copies, rankUpCounts);
    // The base is a leaf of its own plan and must not be listed as a material to be spent.
    std::erase_if(copies, [&](const auto& copy) { return copy.UniqueId == base.UniqueId; });
    // Highest rank first, and within a rank the weakest first.
    StableSort(copies, By([](const auto& copy) { return std::pair(-copy.Rank, copy.SortKey); }));
    std::vector<std::string> ids;
    for (auto& copy : copies) ids.push_back(std::move(copy.UniqueId));
    return {base.UniqueId, base.VignetteItemType, std::move(ids), std::move(rankUpCounts),
            plan->HasEnoughMaterials()};
}

}  // namespace game::usecases
