/*
 * Lets the auto mode play a generated floor without characters. The fixture builds the floor and
 * its nav mesh, then gives an AutoModeProcessor a party that is only a position, two collections
 * of units and a navigator along the fixed route. Each step asks the processor for a target and
 * moves the party towards it along the nav mesh. The tests remove what has been reached and
 * compare the order of targets, or move things about and look at the next choice.
 */
#include <gmock/gmock.h>

#include "battle/ai/AutoModeProcessor.h"
#include "battle/ai/AutoModeRouteNavigator.h"
#include "battle/field/FieldObjectManager.h"
#include "tests/battle/ai/Unit.h"
#include "tests/battle/mapgen/BuiltFloor.h"

namespace game::battle {
namespace {

// A party that is nothing but its place, and walks where the auto mode says.
class AutoModeWalk : public BuiltFloor {
protected:
    struct Party final : Object, Implements<IAutoModeParty> {
        Vector3 position;
        Vector3 GetBasePosition() const override { return position; }
        bool IsInBattle() const override { return false; }
        std::vector<Ptr<BaseCharacterController>> GetMembers() const override { return {}; }
    };
    // Serves for visible and hidden enemies alike. The flag is ignored, so whether hidden or
    // ordinary units are wanted is left to the processor.
    struct Units final : Object, Implements<IAutoModeTargetCollection> {
        std::vector<Ptr<Unit>> units;
        void SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag) override {
            for (const auto& unit : units) {
                // Tests set isDead instead of destroying a unit; both a dead unit and a destroyed
                // one drop out of the search.
                if (unit && !unit->isDead) targets.push_back(unit);
            }
        }
    };

    AutoModeWalk() {
        // Has to come first: the nav mesh, the player's position and the terrain for the navigator
        // all come from the built floor. The fixed seed gives every run the same one.
        Build(test::SampleDungeon::Read().front(), 3);
        BuildNavMesh();
        party->position = manager->PlayerRoot()->Position();
        navigator = New<AutoModeRouteNavigator>(floor.Terrain());
        processor = SceneObject::Create("Auto")->AddComponent<AutoModeProcessor>();
        processor->Initialize(party, enemies, navigator, hidden);
        processor->SetActive(true);
    }
    ~AutoModeWalk() override { FieldObjectManager::Destroy(); }

    // On the route, at that share of it.
    Vector3 OnRoute(float share) const {
        const auto& route = floor.Terrain()->FixedRoutes();
        // The share runs from 0 for the first cell to 1 for the last, and fractions are cut off:
        // on a route of 101 cells, 0.5 gives index 50. The route must not be empty.
        const auto cell = route[static_cast<size_t>(share * static_cast<float>(route.size() - 1))];
        // Half a cell is added in both directions to reach the middle of the cell and not its
        // corner.
        return floor.Terrain()->MapPositionToWorld(Vector2(cell) + Vector2{0.5f, 0.5f});
    }
    Ptr<Unit> AddUnit(const Ref<Units>& units, float share) {
        return units->units.emplace_back(Unit::Create(OnRoute(share)));
    }
    Ptr<FieldObjectController> AddObject(FieldObjectType type, float share) {
        const auto object = SceneObject::Create("object", root);
        object->GetTransform()->SetPosition(OnRoute(share));
        const auto controller = object->AddComponent<FieldObjectController>();
        // Counted up for each object, so that two objects of the same type never share an id in
        // the manager.
        const std::string id = "FO_" + std::to_string(++_count);
        controller->Initialize({id, type, world::RangeSphere(1, object->GetTransform()), nullptr}).Forget();
        FieldObjectManager::GetInstance()->AddController(id, controller);
        return controller;
    }
    Ptr<ITarget> Choose() {
        // The processor holds on to a target once chosen. Without this the old one would come
        // back, even if the options no longer allow it.
        processor->ClearTargetInfo();
        processor->UpdateState();
        return processor->TargetEnemy();
    }

    // Takes a step; true when it reached what it went for.
    bool Walk() {
        processor->UpdateState();
        const auto target = processor->TargetPosition();
        if (!target) return false;
        const auto way = InGameNavMeshHelper::Party().CalculatePath(party->position, *target);
        // The first corner is where the party stands, the second is the next bend. Heading for the
        // bend and not for the target keeps the party on the walkable way.
        if (way && way->corners.size() > 1)
            party->position = Vector3::MoveTowards(party->position, way->corners[1], 0.9f);
        return Vector3::Distance(party->position, *target) < 1;
    }

    Ref<Party> party = New<Party>();
    Ref<Units> enemies = New<Units>(), hidden = New<Units>();
    Ref<AutoModeRouteNavigator> navigator;
    Ptr<AutoModeProcessor> processor;

private:
    int _count = 0;
};

// The expected order is that of the shares along the route: 0.2, 0.3, 0.5, 0.6, 0.8 and the end.
// The object without a type at 0.4 must not appear in it.
TEST_F(AutoModeWalk, ClearsAWholeFloorWithoutATouch) {
    AddUnit(enemies, 0.3f);
    AddUnit(enemies, 0.8f);
    AddUnit(hidden, 0.5f);
    const auto coin = AddObject(FieldObjectType::Coin, 0.2f);
    const auto crate = AddObject(FieldObjectType::Breakable, 0.6f);
    AddObject(FieldObjectType::None, 0.4f);
    std::string reached;
    // The limit turns a party that is stuck into a failed comparison instead of an endless loop.
    for (int step = 0; step < 1000 && !reached.ends_with("end"); ++step) {
        if (!Walk()) continue;
        const auto near = [&](const Ptr<Unit>& unit) {
            const bool isNear =
                !unit->isDead && Vector3::Distance(unit->TargetPosition(), party->position) < 1.1f;
            // Marked dead as soon as it is reached, so that the next update looks for something
            // else. any_of stops at the first hit, so one arrival removes one unit.
            if (isNear) unit->isDead = true;
            return isNear;
        };
        if (std::ranges::any_of(enemies->units, near)) {
            reached += "enemy ";
        } else if (std::ranges::any_of(hidden->units, near)) {
            reached += "hidden ";
        } else if (Vector3::Distance(party->position, floor.DesignInfo().EndPosition) < 1) {
            reached += "end";
        } else {
            for (const auto& each : {coin, crate}) {
                if (!each || Vector3::Distance(each->TargetPosition(), party->position) > 1) continue;
                reached += each->Type() == FieldObjectType::Coin ? "coin " : "crate ";
                // The destroyed object leaves an empty pointer, which the check above skips from
                // then on.
                DestroyNow(each->GetSceneObject());
            }
        }
    }
    EXPECT_EQ(reached, "coin enemy hidden crate enemy end");
}

TEST_F(AutoModeWalk, GoesForWhatTheOptionsAllow) {
    const auto enemy = AddUnit(enemies, 0.5f);
    const auto coin = AddObject(FieldObjectType::Coin, 0.3f);
    const auto end = floor.DesignInfo().EndPosition;
    using enum AutoModeOptionFlag;
    // The coin at 0.3 comes before the enemy at 0.5. Switching off items has no effect on a target
    // already chosen, only on the next choice.
    processor->UpdateState();
    EXPECT_EQ(processor->TargetPosition(), coin->TargetPosition());
    processor->SetOptionFlag(PickUpItems, false);
    processor->UpdateState();
    EXPECT_EQ(processor->TargetPosition(), coin->TargetPosition()) << "it keeps what it went for";
    EXPECT_EQ(Choose(), enemy);
    processor->SetOptionFlag(WithFlags(SmashBO, TargetEnemy), false);
    EXPECT_EQ(Choose(), nullptr);
    EXPECT_EQ(processor->TargetPosition(), end);
    // Boss mode overrides the option: the enemy is a target again although TargetEnemy is still
    // off.
    processor->SetFlag(AutoModeFlag::BossMode, true);
    EXPECT_EQ(Choose(), enemy);

    // A pause leaves no position at all, which differs from having no enemy, where the end of the
    // floor is the goal.
    processor->PauseFromTime(1);
    processor->UpdateState();
    EXPECT_EQ(processor->TargetPosition(), std::nullopt);
    processor->Resume();
    enemy->isDead = true;
    processor->UpdateState();
    EXPECT_EQ(processor->TargetPosition(), end);
}

TEST_F(AutoModeWalk, RanksEnemiesByWhereTheyStandNow) {
    const auto one = AddUnit(enemies, 0.3f), other = AddUnit(enemies, 0.5f);
    EXPECT_EQ(Choose(), one);
    one->Place(OnRoute(0.7f));
    EXPECT_EQ(Choose(), other);
    one->Place({100, 0, 0});
    other->Place({-100, 0, 0});
    EXPECT_EQ(Choose(), nullptr) << "there is no way to them";
    other->Place(OnRoute(0.1f));
    // From 0.9 the enemy at 0.1 lies far back on the route. The other one is still off the floor,
    // so nobody is left to choose.
    party->position = OnRoute(0.9f);
    EXPECT_EQ(Choose(), nullptr) << "it was left far behind";
}

}  // namespace
}  // namespace game::battle
