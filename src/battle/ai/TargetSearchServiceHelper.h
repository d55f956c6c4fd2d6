#pragma once

#include <limits>

#include "battle/ai/TargetSearch.h"

namespace game::battle {

// Answers searches for the owner of a group of targets. It remembers how far each lies from a fixed point of
// the map, and so skips all that can't be near the searcher without looking at them. The distances are
// measured once a frame, at the first search after the owner's SetCacheValidity.
class TargetSearchServiceHelper {
public:
    // Appends the owner's targets of the moment.
    using CandidateFunc = std::function<void(std::vector<Ptr<ITarget>>&, TargetCandidateFlag)>;

    explicit TargetSearchServiceHelper(CandidateFunc candidateFunc)
        : _candidateFunc(std::move(candidateFunc)) {}

    void SetCacheOrigin(const Vector3& origin);  // once, the map's
    // Once a frame, after the units have moved. False when some came or went.
    void SetCacheValidity(bool isValid);

    void Search(std::vector<TargetSearchResultInfo>& result, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius);

private:
    struct Info {
        Ptr<ITarget> Target;
        float Radius = 0;
        float DistanceFromOrigin = 0;

        float Nearest() const { return DistanceFromOrigin - Radius; }
        float Farthest() const { return DistanceFromOrigin + Radius; }
    };
    // The same targets twice: by their nearest and by their farthest reach from the origin.
    struct TargetCache {
        std::vector<Info> Asc, Desc;
        float Min = std::numeric_limits<float>::max();
        float Max = std::numeric_limits<float>::lowest();
        bool IsSorted_Asc = false, IsSorted_Desc = false;

        void Add(Info info);
        void Clear();
    };

    void GetCandidateList(std::vector<Ptr<ITarget>>& list, const TargetSearchParam& param) const;
    Info Measure(const Ptr<ITarget>& target) const;
    void UpdateCache(const TargetSearchParam& param);
    void UpdateTargetFromCache();
    // Calls the function with each target that may lie within the radius; without one, with all.
    template <class F>
    void EachNear(const Vector3& position, std::optional<float> radius, F&& f);

    CandidateFunc _candidateFunc;
    Vector3 _origin;
    TargetCache _cache;
    TargetCache _work;
    bool _isValidCache = false;
    bool _isDirtyChecked = false;
};

}  // namespace game::battle
