/*
 * Runs a search over several sources and picks from their joined answers. SearchTarget turns the
 * relative flags into types, lets each source of a wanted type append to one shared list, drops
 * invalid targets, sorts by distance and then filters by state. The shared list is why searches
 * can't be nested. The parameter and searcher helpers at the top prepare what the sources read.
 */
#include "battle/ai/TargetSearch.h"

#include <algorithm>
#include <cassert>

#include "platform/collection/Sort.h"

namespace game::battle {

// Defined here because the header that declares ITarget knows the returned type only by a forward
// declaration.
TargetSeachOwnInfo ITarget::TargetSearchOwnInfo() const {
    return TargetSeachOwnInfo::FromRange(TargetRange());
}

TargetSearchParam TargetSearchParam::CreateWithOWParam(float searchDistance,
                                                       std::optional<battle::SearchFlag> searchFlag,
                                                       Select selectFunc, const TargetSearchParam* owParam,
                                                       std::vector<Ptr<ITarget>> exclusive) {
    TargetSearchParam param{searchDistance, searchFlag, std::move(selectFunc), std::move(exclusive)};
    if (!owParam) return param;
    if (owParam->SearchDistance) param.SearchDistance = owParam->SearchDistance;
    // Flags are replaced as a whole, not merged: Sort from the caller with IncludeDead in the
    // override gives IncludeDead alone. An absent or empty entry in the override leaves the
    // caller's value, so an override can't clear one.
    if (owParam->SearchFlag) param.SearchFlag = owParam->SearchFlag;
    if (owParam->SelectFunc) param.SelectFunc = owParam->SelectFunc;
    if (!owParam->Exclusive.empty()) param.Exclusive = owParam->Exclusive;
    return param;
}

Vector3 TargetSeachOwnInfo::Position() const {
    if (FixedPosition) return *FixedPosition;
    // A searcher with neither a fixed position nor a valid range counts as standing at the zero
    // point.
    if (!Range.IsValidRange()) return {};
    // The bounds are in the anchor's local space, so their centre has to be brought into the
    // world.
    return Range.Anchor()->TransformPoint(Range.Bounds().center);
}

namespace {

// Without a checker the searcher counts as one of the player's.
TargetTypeFlag TypesToSearch(const ITargetRelationChecker* checker, RelativeTargetFlags flags) {
    if (checker) return checker->ConvertFlagToTargetTypes(flags);
    using enum RelativeTargetFlags;
    TargetTypeFlag types{};
    types = WithFlags(types, TargetTypeFlag::Player, HasAny(flags, WithFlags(MySideCharacter, PlayerForce)));
    types = WithFlags(types, TargetTypeFlag::Enemy, HasAny(flags, WithFlags(OtherSideCharacter, EnemyForce)));
    return WithFlags(types, TargetTypeFlag::FieldObject, HasAny(flags, FieldObject));
}

bool MayBeAnswered(const ITarget& target, const TargetSearchParam& param) {
    const auto state = target.TargetState();
    // The two conditions are independent: a target both dead and inactive needs both flags.
    return (state.IsActive || param.IsFlag(SearchFlag::IncludeInactive)) &&
           (!state.IsDead || param.IsFlag(SearchFlag::IncludeDead));
}

}  // namespace

Ptr<ITarget> TargetSearchService::SearchTarget(const TargetSeachOwnInfo& ownInfo,
                                               const ITargetRelationChecker* checker,
                                               RelativeTargetFlags relativeTargetFlags,
                                               const TargetSearchParam& param, TargetList* resultAllTarget,
                                               int resultAllTargetLimit) {
    // A nested search would append to, sort and clear the list that the outer one is still using.
    assert(!_isSearching);
    // Done at the first search, since an override of this virtual function couldn't be reached
    // from the base constructor.
    if (!_searchServices) _searchServices = CreateSearchServices();

    struct Work {
        TargetSearchService& service;
        explicit Work(TargetSearchService& s) : service(s) { service._isSearching = true; }
        // Runs on every way out, exceptions included, so the next search starts with an empty list
        // and no target is held on to between searches.
        ~Work() {
            service._found.clear();
            service._isSearching = false;
        }
    } const work(*this);

    const auto types = TypesToSearch(checker, relativeTargetFlags);
    const float ownRadius = ownInfo.Radius();
    for (const auto& info : *_searchServices) {
        if (!HasAny(types, FlagOf(info.Type))) continue;
        if (const auto service = info.GetServiceFunc()) service->Search(_found, ownInfo, param, ownRadius);
    }
    // Comes before the sort and the limit, so invalid targets use up none of the limited places.
    std::erase_if(_found, [](const auto& found) { return IsNullOrInvalidTarget(found.Target); });
    Sort(_found, [](const auto& a, const auto& b) { return a.Distance < b.Distance; });

    size_t count = _found.size();
    // Cuts before the state is looked at: with a limit of 3 and the three nearest dead, the answer
    // is none without IncludeDead, even if the fourth is alive. Zero or less means no limit.
    if (resultAllTargetLimit >= 1) count = std::min(count, static_cast<size_t>(resultAllTargetLimit));
    Ptr<ITarget> nearest;
    for (size_t i = 0; i < count; ++i) {
        const auto& target = _found[i].Target;
        if (!MayBeAnswered(*target, param)) continue;
        if (!nearest) nearest = target;
        // Without a list only the nearest matters, and since the order is ascending the first to
        // pass is the one.
        if (!resultAllTarget) break;
        resultAllTarget->push_back(target);
        if (param.IsFlag(SearchFlag::FirstOnly)) break;
    }
    return nearest;
}

}  // namespace game::battle
