/*
 * Finds the targets near a searcher by comparing distances from a fixed origin. Two things can't
 * be closer to each other than the difference of their distances from that origin, so EachNear
 * discards most far candidates from cached numbers, and CandidateTest then measures the rest
 * properly. The cache is built at the first search that needs it, measured again at the first
 * search after SetCacheValidity(true), and dropped by SetCacheValidity(false) or a new origin. Two
 * sorted lists let a walk start from the end closer to the searcher.
 */
#include "battle/ai/TargetSearchServiceHelper.h"

#include <cmath>

#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

bool HasShape(const world::Range& range) { return range.RangeType() != world::RangeType::None; }

// One search's questions to each candidate.
class CandidateTest {
public:
    // Keeps references to the searcher and the parameters, so it must not outlive the call that
    // made it. The position is worked out once for all candidates.
    CandidateTest(const TargetSeachOwnInfo& ownInfo, const TargetSearchParam& param, float ownRadius)
        : _ownInfo(ownInfo), _param(param), _position(ownInfo.Position()), _ownRadius(ownRadius) {}

    const Vector3& Position() const { return _position; }
    // Absent: any distance will do.
    std::optional<float> SearchDistance() const {
        return _param.IsFlag(SearchFlag::InfinityDistance) ? std::nullopt : _param.SearchDistance;
    }

    TargetSearchResultInfo operator()(Ptr<ITarget> target, std::optional<float> hintRadius = {}) const {
        if (IsNullOrInvalidTarget(target)) return {};
        for (const auto& excluded : _param.Exclusive) {
            // Exclusion looks at the candidate itself, before SelectFunc may replace it.
            if (excluded == target) return {};
        }
        if (_param.SelectFunc) {
            if (!HasShape(target->TargetRange())) return {};
            // The replacement has to be valid and, below, to have a shape of its own.
            target = ValidTarget(_param.SelectFunc(target));
            if (!target) return {};
        }
        const auto range = target->TargetRange();
        if (!HasShape(range)) return {};
        const float distance = (target->TargetPosition() - _position).Magnitude();
        const float radius = hintRadius.value_or(range.GetSafeRadius());
        if (const auto limit = SearchDistance()) {
            // The cheap test with spheres goes first and spares the exact one. At distance 12 with
            // a limit of 5, an own radius of 1 and a target radius of 2, 7 is more than 3 and the
            // target is out.
            if (distance - *limit > _ownRadius + radius || !Meets(range, *limit)) return {};
        }
        // Zero once the searcher's position is inside the target's radius. The own radius isn't
        // taken off, so this is not the gap that the limit is compared with: distance 12 and
        // radius 2 give 10, whatever the searcher's size.
        return {std::move(target), std::max(0.0f, distance - radius)};
    }

private:
    bool Meets(const world::Range& range, float gap) const {
        // A searcher without a shape is tested as a point.
        return HasShape(_ownInfo.Range) ? world::RangeHelper::CheckCollision(_ownInfo.Range, range, gap)
                                        : world::RangeHelper::CheckCollision(_position, range, gap);
    }

    const TargetSeachOwnInfo& _ownInfo;
    const TargetSearchParam& _param;
    Vector3 _position;
    float _ownRadius;
};

}  // namespace

// Appends without regard to order and leaves the sorted marks alone, so it may only fill a cache
// that was cleared before.
void TargetSearchServiceHelper::TargetCache::Add(Info info) {
    Min = std::min(Min, info.Nearest());
    Max = std::max(Max, info.Farthest());
    Asc.push_back(info);
    Desc.push_back(std::move(info));
}

void TargetSearchServiceHelper::TargetCache::Clear() {
    Asc.clear();
    Desc.clear();
    // The extremes are set the wrong way round so that the first Add replaces both.
    Min = std::numeric_limits<float>::max();
    Max = std::numeric_limits<float>::lowest();
    IsSorted_Asc = IsSorted_Desc = false;
}

void TargetSearchServiceHelper::SetCacheOrigin(const Vector3& origin) {
    _origin = origin;
    // Distances measured from the old origin mean nothing for the new one.
    SetCacheValidity(false);
}

void TargetSearchServiceHelper::SetCacheValidity(bool isValid) {
    if (isValid) {
        // Doesn't make a dropped cache valid again; it only asks for a new measurement at the next
        // search. A dropped one stays so until UpdateCache rebuilds it.
        _isDirtyChecked = false;
    } else {
        _isValidCache = false;
        _cache.Clear();
    }
}

void TargetSearchServiceHelper::GetCandidateList(std::vector<Ptr<ITarget>>& list,
                                                 const TargetSearchParam& param) const {
    const bool isSingle = param.IsFlag(SearchFlag::ForceSingle);
    _candidateFunc(list, isSingle ? TargetCandidateFlag::ForceSingle : TargetCandidateFlag{});
}

TargetSearchServiceHelper::Info TargetSearchServiceHelper::Measure(const Ptr<ITarget>& target) const {
    return {target, target->TargetRange().GetSafeRadius(), (target->TargetPosition() - _origin).Magnitude()};
}

void TargetSearchServiceHelper::UpdateCache(const TargetSearchParam& param) {
    if (_isValidCache) {
        // The exchange lets only the first search of the frame measure; later ones find the mark
        // set and use the lists as they are.
        if (!std::exchange(_isDirtyChecked, true)) UpdateTargetFromCache();
        return;
    }
    ScratchList<Ptr<ITarget>> candidates;
    GetCandidateList(candidates, param);
    _cache.Clear();
    for (const auto& target : candidates) {
        if (!IsNullOrInvalidTarget(target)) _cache.Add(Measure(target));
    }
    // Freshly measured, so this frame needs no second look.
    _isValidCache = _isDirtyChecked = true;
}

// While nothing moved, the lists keep their order and even who is gone.
void TargetSearchServiceHelper::UpdateTargetFromCache() {
    bool hasMoved = false;
    for (const auto& old : _cache.Asc) {
        if (IsNullOrInvalidTarget(old.Target)) continue;
        auto info = Measure(old.Target);
        // Compared exactly: the smallest change in radius or distance counts as a move.
        hasMoved |= info.Radius != old.Radius || info.DistanceFromOrigin != old.DistanceFromOrigin;
        _work.Add(std::move(info));
    }
    // The new lists come with their sorted marks off and are sorted again when needed. Targets
    // that are gone drop out here; if nothing moved they stay, and CandidateTest turns them away.
    if (hasMoved) std::swap(_cache, _work);
    _work.Clear();
}

template <class F>
void TargetSearchServiceHelper::EachNear(const Vector3& position, std::optional<float> radius, F&& f) {
    if (!radius) {
        // With no limit everything is visited, so no sorting is needed.
        for (const auto& info : _cache.Asc) f(info);
        return;
    }
    // Begins at the end that is nearer to the searcher and stops at the first that is too far for sure.
    const float distance = (position - _origin).Magnitude();
    // With Min 10 and Max 100, a searcher at 20 is closer to the near end and walks Asc; one at 90
    // walks Desc.
    const bool isAsc = std::abs(_cache.Min - distance) < std::abs(_cache.Max - distance);
    auto& list = isAsc ? _cache.Asc : _cache.Desc;
    // Each list is sorted only when first walked, and the mark holds until the cache is cleared or
    // swapped.
    if (!std::exchange(isAsc ? _cache.IsSorted_Asc : _cache.IsSorted_Desc, true)) {
        if (isAsc) {
            Sort(list, By(&Info::Nearest));
        } else {
            Sort(list, ByDescending(&Info::Farthest));
        }
    }
    for (const auto& info : list) {
        // The order makes this final for all that follow. For a searcher at 20 with radius 5, Asc
        // ends at the first target whose nearest reach is above 25; at 90, Desc ends at the first
        // whose farthest reach is below 85.
        if (isAsc ? info.Nearest() > distance + *radius : info.Farthest() < distance - *radius) break;
        // Necessary but not sufficient: a target equally far from the origin but on its other side
        // passes too, and the callback has to reject it.
        if (std::abs(info.DistanceFromOrigin - distance) <= info.Radius + *radius) f(info);
    }
}

void TargetSearchServiceHelper::Search(std::vector<TargetSearchResultInfo>& result,
                                       const TargetSeachOwnInfo& ownInfo, const TargetSearchParam& param,
                                       float ownRadius) {
    if (!_candidateFunc) return;
    const CandidateTest test(ownInfo, param, ownRadius);
    // Collected apart, so that the sort below touches only these answers and not what other
    // sources have put into the result.
    ScratchList<TargetSearchResultInfo> found;
    const auto keep = [&](TargetSearchResultInfo info) {
        if (!info.IsEmpty()) found.push_back(std::move(info));
    };
    // Asks the owner directly and neither reads nor changes the cache.
    if (param.IsFlag(SearchFlag::IgnoreCache)) {
        ScratchList<Ptr<ITarget>> candidates;
        GetCandidateList(candidates, param);
        for (const auto& target : candidates) keep(test(target));
    } else {
        UpdateCache(param);
        auto radius = test.SearchDistance();
        // The limit is a gap between shapes while EachNear measures from the searcher's position,
        // so the own radius is added; without it large searchers would miss targets at the edge.
        if (radius) *radius += ownRadius;
        // SelectFunc runs inside this walk over the cached lists, so it must not cause them to be
        // cleared or rebuilt.
        EachNear(test.Position(), radius, [&](const Info& info) { keep(test(info.Target, info.Radius)); });
    }
    if (param.IsFlag(SearchFlag::Sort)) Sort(found, By(&TargetSearchResultInfo::Distance));
    std::ranges::move(found, std::back_inserter(result));
}

}  // namespace game::battle
