/*
 * Plans rank-ups greedily over a list of owned copies. The copies are grouped by ItemId; each turn
 * takes the best copy that can rise in any group, lets it climb as far as the group's spendable
 * copies allow, and removes it and its materials before the next turn. RankUpUtility tells whether
 * a copy can rise at all, DefaultRankCalculator counts what the climb costs by rank, and these
 * counts are then turned into actual copies. Results are indexes into the caller's list, which has
 * to stay unchanged during the run.
 */
#include "data/user/RankUpSelector.h"

#include <algorithm>
#include <unordered_map>

#include "data/user/RankUpUtility.h"
#include "platform/collection/Sort.h"

namespace game::data {

// Takes existing copies of the rank first and makes each missing one from targetRank copies of the
// rank below, recursively. For 2 of rank 2, with one there and two of rank 1, it takes the one and
// then both rank 1 copies. Rank 1 can't be made, so a shortage there fails after the counts have
// been changed.
bool DefaultRankCalculator::ConsumeMaterialsForRank(MaterialCounts& materials, int targetRank,
                                                    int requiredCount, MaterialCounts& consumption) {
    const auto place = static_cast<size_t>(targetRank);
    const int taken = std::min(materials[place], requiredCount);
    materials[place] -= taken;
    consumption[place] += taken;
    if (taken == requiredCount) return true;
    if (targetRank < 2) return false;
    for (int missing = requiredCount - taken; missing > 0; --missing) {
        if (!ConsumeMaterialsForRank(materials, targetRank - 1, targetRank, consumption)) return false;
    }
    return true;
}

int DefaultRankCalculator::CalculateMaxAchievableRank(int baseRank, MaterialCounts materials,
                                                      MaterialCounts& consumption) {
    int rank = baseRank;
    for (; rank >= 1 && rank < MaxRank; ++rank) {
        // Each step is tried on copies of both counts, so a failed one leaves no trace in the
        // result.
        MaterialCounts rest = materials, consumed = consumption;
        if (!ConsumeMaterialsForRank(rest, rank, rank, consumed)) break;
        materials = rest;
        consumption = consumed;
    }
    return rank;
}

namespace {
// Plans with the copies that are left. Which copies can rise depends on their own kind alone.
class RankUpPlan {
public:
    explicit RankUpPlan(const std::vector<RankUpItem>& items) : _items(items) {
        std::unordered_map<std::string_view, size_t> kinds;
        for (size_t index = 0; index < items.size(); ++index) {
            // Leaving out the ranks from 5 on keeps the kinds independent, as the rule there
            // counts copies of other kinds too.
            if (items[index].Rank < 1 || items[index].Rank >= RankUpUtility::HighRank) continue;
            const size_t kind = kinds.try_emplace(items[index].ItemId, _kinds.size()).first->second;
            if (kind == _kinds.size()) _kinds.emplace_back();
            _kinds[kind].push_back(index);
            ++_count;
        }
        for (size_t kind = 0; kind < _kinds.size(); ++kind) Refresh(kind);
    }

    size_t Count() const { return _count; }

    // False when nothing can rise any more.
    bool Next(std::vector<RankUpCombination>& combinations) {
        size_t best = _kinds.size();
        for (size_t kind = 0; kind < _kinds.size(); ++kind) {
            if (_bases[kind] != NoBase && (best == _kinds.size() || IsBetterBase(_bases[kind], _bases[best])))
                best = kind;
        }
        if (best == _kinds.size()) return false;

        const size_t base = _bases[best];
        auto materials = SelectMaterialItems(best, base);
        const auto isUsed = [&](size_t item) {
            return item == base || std::ranges::find(materials, item) != materials.end();
        };
        // Erasing comes before the move below, because isUsed still reads materials. The base goes
        // in any case, so the count shrinks with each turn and the loop ends.
        _count -= std::erase_if(_kinds[best], isUsed);
        if (!materials.empty()) combinations.push_back({base, std::move(materials)});
        Refresh(best);
        return true;
    }

private:
    static constexpr size_t NoBase = static_cast<size_t>(-1);

    // In the order of what a player would rather keep.
    bool IsBetterBase(size_t a, size_t b) const {
        // The first difference decides: with equal IsExperienced, a level 20 copy of rank 1 beats
        // a level 10 one of rank 4. Ticks are negated so that the earlier copy wins, and full ties
        // go to the lower index.
        const auto worth = [&](size_t index) {
            const RankUpItem& item = _items[index];
            return std::tuple(item.IsExperienced, item.Level, item.Stats, item.IsInFormation, item.IsFavorite,
                              item.IsColorVariant, item.Rank, -item.AcquiredTicks);
        };
        const auto worthA = worth(a), worthB = worth(b);
        return worthA != worthB ? worthA > worthB : a < b;
    }

    // Finds the best copy of the kind that can rise.
    void Refresh(size_t kind) {
        _bases.resize(_kinds.size(), NoBase);
        _bases[kind] = NoBase;
        // Counted anew from what is left, since copies spent in earlier turns no longer serve.
        RankUpUtility availability;
        for (const size_t index : _kinds[kind]) {
            availability.Add(_items[index].ItemId, _items[index].Rank, !_items[index].CannotUseMaterial);
        }
        for (const size_t index : _kinds[kind]) {
            const RankUpItem& item = _items[index];
            if (!availability.CanRankUp(item.ItemId, item.Rank, !item.CannotUseMaterial)) continue;
            if (_bases[kind] == NoBase || IsBetterBase(index, _bases[kind])) _bases[kind] = index;
        }
    }

    std::vector<size_t> SelectMaterialItems(size_t kind, size_t base) const {
        std::vector<size_t> candidates;
        MaterialCounts counts{}, consumption{};
        for (const size_t index : _kinds[kind]) {
            if (index == base || _items[index].CannotUseMaterial) continue;
            candidates.push_back(index);
            ++counts[static_cast<size_t>(_items[index].Rank)];
        }
        // Only the consumption matters here, not the returned rank. It never exceeds counts, so
        // the loops below find a copy for each one needed.
        DefaultRankCalculator::CalculateMaxAchievableRank(_items[base].Rank, counts, consumption);
        StableSort(candidates, By([&](size_t index) { return _items[index].Stats; }));

        std::vector<size_t> materials;
        for (int rank = DefaultRankCalculator::MaxRank; rank > 0; --rank) {
            int& needed = consumption[static_cast<size_t>(rank)];
            for (const size_t index : candidates) {
                if (needed > 0 && _items[index].Rank == rank) materials.push_back(index), --needed;
            }
        }
        return materials;
    }

    const std::vector<RankUpItem>& _items;
    std::vector<std::vector<size_t>> _kinds;  // the copies that are left, in their order
    std::vector<size_t> _bases;               // the next one of each kind
    size_t _count = 0;
};
}  // namespace

std::vector<RankUpCombination> RankUpSelector::GetAllRankUpCombinations(
    const std::vector<RankUpItem>& allItems, const std::function<void(float)>& progressObserver) {
    RankUpPlan plan(allItems);
    const auto count = static_cast<float>(plan.Count());
    const auto report = [&] {
        if (progressObserver && count > 0) progressObserver(1 - static_cast<float>(plan.Count()) / count);
    };
    std::vector<RankUpCombination> combinations;
    report();
    while (plan.Next(combinations)) report();
    // Copies that can't rise stay in the plan: if 2 of 3 are used, the last report was about 0.67,
    // and this one completes it.
    if (progressObserver) progressObserver(1);
    return combinations;
}

}  // namespace game::data
