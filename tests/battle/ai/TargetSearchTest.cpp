/*
 * Checks which target types count as friend or foe in each battle mode, and whom a target search
 * finds and in what order. A search goes from the service to the mediator of a target type, here
 * an owner with a list of units, and on to the owner's helper, which filters the list and may
 * answer from its cache. The last test moves units at random and compares cached searches with
 * uncached ones.
 */
#include "battle/ai/TargetSearchServiceHelper.h"

#include <gmock/gmock.h>

#include <random>

#include "battle/ai/TargetRelationChecker.h"
#include "tests/battle/ai/Unit.h"

namespace game::battle {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAreArray;
using Targets = std::vector<Ptr<ITarget>>;

TEST(TargetRelation, DependsOnTheModeOfBattle) {
    using enum RelativeTargetFlags;
    using T = TargetTypeFlag;
    AdventureTargetRelationChecker::Factory adventure;
    PvpTargetRelationChecker::Factory duel;
    const auto both = WithFlags(T::Player, T::Friend);
    // Each row asks what the flags mean for somebody of the type "own". The answer depends on the
    // mode: a Friend has no other side in the adventure, but in the duel it is both Player and
    // Enemy. Empty types mean that nobody fits.
    const struct {
        ITargetRelationCheckerFactory& mode;
        TargetType own;
        RelativeTargetFlags flags;
        T types;
    } cases[] = {
        {adventure, TargetType::Player, OtherSideCharacter, T::Enemy},
        {adventure, TargetType::Enemy, OtherSideCharacter, T::Player},
        {adventure, TargetType::Friend, OtherSideCharacter, {}},
        {adventure, TargetType::FieldObject, OtherSideCharacter, {}},
        {adventure, TargetType::Enemy, MySideCharacter, T::Enemy},
        {adventure, TargetType::Enemy, WithFlags(PlayerForce, FieldObject),
         WithFlags(T::Player, T::FieldObject)},
        {adventure, TargetType::None, PlayerForce, {}},
        {duel, TargetType::Enemy, OtherSideCharacter, both},
        {duel, TargetType::Friend, OtherSideCharacter, WithFlags(T::Player, T::Enemy)},
        {duel, TargetType::Friend, MySideCharacter, T::Friend},
        {duel, TargetType::FieldObject, WithFlags(OtherSideCharacter, MySideCharacter), T::FieldObject},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(each.mode.Create(each.own)->ConvertFlagToTargetTypes(each.flags), each.types)
            << EnumText(each.own) << " " << EnumText(each.flags);
    }
}

// A search among units of one side, through their owner's cache.
class TargetSearchTest : public UnitFixture {
protected:
    class Service final : public TargetSearchService {
    public:
        explicit Service(Ptr<ITargetSearchServiceMediator> mediator) : _mediator(std::move(mediator)) {}
        std::vector<ServiceInfo> CreateSearchServices() override {
            // The mediator of the second type is null, so a search has to get along without one
            // and take its results from the first.
            return {{TargetType::Enemy, [this] { return _mediator; }},
                    {TargetType::Player, [] { return nullptr; }}};
        }

    private:
        Ptr<ITargetSearchServiceMediator> _mediator;
    };
    struct Owner final : Object, Implements<ITargetSearchServiceMediator> {
        Targets units;
        // The helper asks this function for the candidates. It captures the owner, so the list is
        // read as it is at the time of the call, and units added later are seen as well.
        TargetSearchServiceHelper helper{
            [this](auto& list, auto) { list.insert(list.end(), units.begin(), units.end()); }};
        void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                    const TargetSearchParam& param, float ownRadius) override {
            helper.Search(results, ownInfo, param, ownRadius);
        }
    };

    Ptr<Unit> Add(const Vector3& position, float radius = 0.5f) {
        const auto unit = Unit::Create(position);
        unit->radius = radius;
        owner->units.push_back(unit);
        return unit;
    }
    // A limit of 0 means no limit, which the first search below relies on when it gets all three
    // living units.
    Targets Find(const TargetSearchParam& param, int limit = 0, const TargetSeachOwnInfo& own = {}) {
        Targets found;
        service->SearchTarget(own, nullptr, RelativeTargetFlags::OtherSideCharacter, param, &found, limit);
        return found;
    }

    Ref<Owner> owner = New<Owner>();
    Ref<Service> service = New<Service>(owner);
};

TEST_F(TargetSearchTest, AnswersTheNearestFirstAndLeavesOutTheDead) {
    // They are added out of order, so that the nearest can come first only by sorting.
    const auto far = Add({0, 0, 9}), dead = Add({0, 0, 2}), near = Add({0, 0, 3}), middle = Add({0, 0, 5});
    dead->isDead = true;
    EXPECT_THAT(Find({}), ElementsAre(near, middle, far));
    // The three nearest are dead, near and middle. The dead one uses up a place without being
    // answered, and two remain.
    EXPECT_THAT(Find({}, 3), ElementsAre(near, middle)) << "the limit counts whom it looks at";
    EXPECT_THAT(Find({.SearchFlag = SearchFlag::FirstOnly}), ElementsAre(near));
    EXPECT_THAT(Find({.SearchFlag = SearchFlag::IncludeDead}), ElementsAre(dead, near, middle, far));
    // The middle one stands at 5 with a radius of 0.5, so its edge is just at 4.5 and it counts.
    // The edge of the far one is at 8.5.
    EXPECT_THAT(Find({.SearchDistance = 4.5f}), ElementsAre(near, middle)) << "up to their shapes";
    EXPECT_THAT(Find({.Exclusive = {near}}), ElementsAre(middle, far));
    // The function may replace a candidate by another target or drop it with null. Here near
    // becomes far, and far itself is dropped, so far is answered once.
    const auto toFar = [&](const Ptr<ITarget>& each) -> Ptr<ITarget> { return each == near ? far : nullptr; };
    EXPECT_THAT(Find({.SelectFunc = toFar}), ElementsAre(far));
    far->isValid = false;
    // The list still holds both units, so the search itself has to pass over a target that is
    // invalid or destroyed.
    DestroyNow(near->GetSceneObject());
    EXPECT_THAT(Find({}), ElementsAre(middle));
}

TEST_F(TargetSearchTest, FindsThroughTheCacheWhomItWouldFindWithout) {
    std::mt19937 random(7);
    // Positions lie on a half-metre grid in depth, x from -20 to 19 and z from 0 to 99.5, so units
    // fall on both sides of the cache origin in x.
    const auto place = [&] { return Vector3{float(random() % 40) - 20, 0, float(random() % 200) / 2}; };
    owner->helper.SetCacheOrigin({1, 0, 2});
    for (int i = 0; i < 60; ++i) Add(place(), float(random() % 5) / 2);
    const auto searcher = Unit::Create({});
    for (int frame = 0; frame < 30; ++frame) {
        // Frames 6, 13, 20 and 27 lose a unit, which leaves 56 of the 60. Only in these is the
        // cache declared invalid; in the others it has to cope with units that merely moved.
        const bool isChanged = frame % 7 == 6;
        if (isChanged) owner->units.erase(owner->units.begin());
        // Start and stride change with the frame, so sometimes all units move and sometimes a few:
        // frame 0 moves each one, frame 4 every fifth from index 1.
        for (size_t i = frame % 3; i < owner->units.size(); i += frame % 5 + 1)
            Cast<Unit>(owner->units[i])->Place(place());
        owner->helper.SetCacheValidity(!isChanged);
        for (int search = 0; search < 5; ++search) {
            searcher->Place(place());
            TargetSearchParam param{.SearchDistance = float(random() % 30)};
            // Odd searches start from the searcher's shape and even ones from its bare position,
            // so both kinds of origin go through the cache.
            const auto own = search % 2 ? TargetSeachOwnInfo::FromRange(searcher->TargetRange())
                                        : TargetSeachOwnInfo::FromPosition(searcher->TargetPosition());
            const auto found = Find(param, 0, own);
            // The same search is repeated past the cache, as the reference. Only the set of
            // targets is compared, not their order.
            param.SearchFlag = SearchFlag::IgnoreCache;
            EXPECT_THAT(found, UnorderedElementsAreArray(Find(param, 0, own))) << "in frame " << frame;
        }
    }
}

}  // namespace
}  // namespace game::battle
