#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/ai/Target.h"
#include "framework/core/Singleton.h"

// Every question of the battle for a target goes through one service.
namespace game::battle {

// Sort: each source orders its own answers. FirstOnly: a list gets the nearest alone.
ENUM(SearchFlag, Sort = 1, ForceSingle = 2, IncludeDead = 4, IncludeInactive = 8, InfinityDistance = 16,
     IgnoreCache = 32, FirstOnly = 64);
ENUM(TargetCandidateFlag, ForceSingle = 1);

// No function here may start another search: the work lists are shared.
struct TargetSearchParam {
    // Replaces a candidate by the one that is meant; none drops it.
    using Select = std::function<Ptr<ITarget>(const Ptr<ITarget>& candidate)>;

    std::optional<float> SearchDistance;  // the gap between the two shapes; absent: any
    std::optional<battle::SearchFlag> SearchFlag;
    Select SelectFunc;
    std::vector<Ptr<ITarget>> Exclusive;  // left out

    bool IsFlag(battle::SearchFlag flag) const { return SearchFlag && HasAny(*SearchFlag, flag); }
    // What the override states goes first.
    static TargetSearchParam CreateWithOWParam(float searchDistance,
                                               std::optional<battle::SearchFlag> searchFlag = {},
                                               Select selectFunc = nullptr,
                                               const TargetSearchParam* owParam = nullptr,
                                               std::vector<Ptr<ITarget>> exclusive = {});
};

// Who searches.
struct TargetSeachOwnInfo {
    std::optional<Vector3> FixedPosition;
    world::Range Range;

    static TargetSeachOwnInfo FromRange(world::Range range) { return {{}, std::move(range)}; }
    static TargetSeachOwnInfo FromPosition(const Vector3& position) { return {position, {}}; }
    Vector3 Position() const;
    float Radius() const { return Range.GetSafeRadius(); }
};

struct TargetSearchResultInfo {
    Ptr<ITarget> Target;
    float Distance = 0;  // between the searcher's position and the target's shape
    bool IsEmpty() const { return !Target; }
};

struct ITargetSearchServiceMediator {
    virtual ~ITargetSearchServiceMediator() = default;
    // Appends what it finds. The radius is the searcher's own, worked out once.
    virtual void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                        const TargetSearchParam& param, float ownRadius) = 0;
};

class TargetSearchService : public Singleton<TargetSearchService> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }
    using TargetList = std::vector<Ptr<ITarget>>;

    // Which source answers for which kinds; it may be none.
    struct ServiceInfo {
        TargetType Type = TargetType::None;
        std::function<Ptr<ITargetSearchServiceMediator>()> GetServiceFunc;
    };

    // The nearest valid target, or none; all that pass are appended to the list (a ScratchList costs
    // nothing), nearest first. The limit says how many of the nearest candidates are looked at.
    Ptr<ITarget> SearchTarget(const TargetSeachOwnInfo& ownInfo, const ITargetRelationChecker* checker,
                              RelativeTargetFlags relativeTargetFlags, const TargetSearchParam& param,
                              TargetList* resultAllTarget = nullptr, int resultAllTargetLimit = 0);

protected:
    virtual std::vector<ServiceInfo> CreateSearchServices() { return {}; }

private:
    std::optional<std::vector<ServiceInfo>> _searchServices;
    std::vector<TargetSearchResultInfo> _found;
    bool _isSearching = false;
};

}  // namespace game::battle
