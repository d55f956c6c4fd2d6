/*
 * Fires shots from a SkillObjectActionExecutor in virtual time and records whom they touch and
 * where they end up. A test puts Dummy bodies into the scene, sets data for shape and collisions
 * and way for the movement, and calls Fire. Fire prepares the executor, lets Read collect the hits
 * while frames run, keeps the last place and heading, and disposes of it. Clock, scene and frame
 * loop are shared by the whole process, so the fixture has to leave them as it found them.
 */
#include <gtest/gtest.h>

#include "battle/skills/ObjectActionExecutor.h"
#include "battle/skills/RootTracker.h"
#include "framework/core/TimeEx.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

namespace game::battle {
namespace {

using Collision = SkillObjectActionCollisionType;
using Target = SkillObjectActionCollisionTargetType;
using Travel = SkillObjectActionMoveType;

// Somebody or something with a body that skills can hit.
class Dummy final : public Component, public Implements<ISkillObjectActionHitReceiver> {
public:
    Target type = Target::Character;
    // False tells the shot that no effect would reach this body.
    bool isApplicable = true;

    static Ptr<Dummy> Create(const std::string& name, const Vector3& position,
                             Target type = Target::Character) {
        const auto object = SceneObject::Create(name);
        object->SetLayer(Layers::Character);
        object->GetTransform()->SetPosition(position);
        object->AddComponent<SphereCollider>();
        const auto dummy = object->AddComponent<Dummy>();
        dummy->type = type;
        return dummy;
    }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    Target SkillCollisionTargetType() const override { return type; }
    bool IsApplicable(const Ptr<IReadOnlySkillOwner>&, const SkillObjectActionHitCheckParam&) const override {
        return isApplicable;
    }
};

// Pins the origin of the shot to position, with no direction or offset of its own; a test moves
// the origin by writing position.
struct StandingRoot final : Object, ISkillBehaviorPositionRootTracker {
    Vector3 position;
    float Direction() const override { return 0; }
    const Vector3& PositionOffset() const override { return Vector3::Zero; }
    void UpdateTransform(Transform& transform) override { transform.SetPosition(position); }
};

// A small floor: a troll at 3, a crate at 4.5 and a goblin at 6 along the shot, and a wall at 9.
class HitShapeTest : public testing::Test {
protected:
    HitShapeTest() {
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
        data.Shape = {SkillObjectActionShapeType::Circle, {}, {0.4f, 0.4f}};
        data.HitCheckParams.emplace_back(data::SkillObjectActionEffect(),
                                         std::vector<data::SkillObjectActionEffectFilter>());
        way.RootTracker = root;
        // At 10 a second over a length of 10 a shot gets to the wall at 9 within the 1.2 seconds
        // it is given.
        way.MoveVelocity = 10;
        way.MaxLength = 10;
    }
    // These static settings outlive the fixture and would reach the next test if they were not put
    // back.
    ~HitShapeTest() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }
    static void BuildFloor() {
        Dummy::Create("troll", {0, 0, 3});
        Dummy::Create("crate", {0, 0, 4.5f}, Target::Object);
        Dummy::Create("goblin", {0, 0, 6});
        const auto wall = SceneObject::Create("wall");
        // The wall has no Dummy, so a touch of it carries no Target and Read writes "wall".
        wall->SetLayer(Layers::Navigation);
        wall->GetTransform()->SetPosition({0, 0, 9});
        wall->AddComponent<BoxCollider>()->SetSize({6, 3, 0.1f});
    }

    // Runs detached beside the frames and writes into the caller's string, which must outlive it.
    // Touches from one list are joined by "+", lists are parted by a space.
    static Task<> Read(Ptr<SkillObjectActionExecutor> executor, CancellationToken token, std::string& story) {
        const auto hits = executor->GrabHitPositionAsync(token);
        while (const auto list = co_await hits.Next()) {
            story += story.empty() ? "" : " ";
            for (const auto& touch : list->HitPositions) {
                if (&touch != &list->HitPositions.front()) story += "+";
                story += touch.Target ? Cast<Component>(touch.Target)->GetSceneObject()->Name() : "wall";
            }
        }
    }
    // Whom it touches, step by step.
    std::string Fire(float seconds, float frameTime = 0.02f) {
        const auto executor =
            SceneObject::Create("SkillObjectActionExecutor")->AddComponent<SkillObjectActionExecutor>();
        const CancellationTokenSource end;
        std::string story;
        executor->Prepare(data, way, std::make_shared<SkillBehaviorVisualizerData>(), end.Token()).Forget();
        Read(executor, end.Token(), story).Forget();
        // Adding 0.5 rounds to the nearest frame: a quotient of 59.99 would otherwise be cut to 59
        // instead of 60.
        FrameLoop::RunFrames(static_cast<int>(seconds / frameTime + 0.5f), frameTime);
        end.Cancel();
        // Place and heading must be read before Dispose, since the executor is gone a few frames
        // later.
        lastPlace = executor->GetTransform()->Position();
        lastForward = executor->GetTransform()->Forward();
        executor->Dispose();
        // The cancelled reader gets these frames to end before story goes out of scope.
        FrameLoop::RunFrames(3, frameTime);
        EXPECT_FALSE(executor) << "its object ends with it";
        return story;
    }

    Ref<StandingRoot> root = New<StandingRoot>();
    SkillObjectActionColliderData data;
    SkillObjectActionTractorData way;
    Vector3 lastPlace, lastForward;
};

}  // namespace

TEST_F(HitShapeTest, EachKindOfCollisionTellsWhatAShotTouches) {
    BuildFloor();
    way.MoveType = Travel::Straight;
    // The three types are for characters, objects and walls, in this order. None lets the shot
    // pass unnoticed, Penetration reports and flies on, Single and Default report and end it; an
    // empty list acts like Default. So Penetration, Single, None touches the troll, ends at the
    // crate and does not get to the goblin.
    const struct {
        std::vector<Collision> types;
        const char* touched;
    } cases[] = {
        {{Collision::Default, Collision::Default, Collision::Default}, "troll"},
        {{}, "troll"},
        {{Collision::Single, Collision::Single, Collision::Single}, "troll"},
        {{Collision::None, Collision::Default, Collision::Default}, "crate"},
        {{Collision::Penetration, Collision::Single, Collision::None}, "troll crate"},
        {{Collision::Penetration, Collision::Penetration, Collision::None}, "troll crate goblin"},
        {{Collision::Penetration, Collision::None, Collision::Default}, "troll goblin wall"},
        {{Collision::None, Collision::None, Collision::Default}, "wall"},
        {{Collision::None, Collision::None, Collision::None}, ""},
    };
    for (const auto& [types, touched] : cases) {
        data.CollisionTypes = types;
        EXPECT_EQ(Fire(1.2f), touched);
        // At 0.1 seconds a frame the shot covers 1 unit, ten times the thickness of the wall, and
        // must still miss nothing.
        EXPECT_EQ(Fire(1.2f, 0.1f), touched) << "with five steps a frame";
    }
}

TEST_F(HitShapeTest, OneWhoStaysInsideIsHitAgainAfterTheInterval) {
    Dummy::Create("troll", {0, 0, 0});
    data.CollisionTypes = {Collision::Continuous, Collision::None, Collision::None};
    data.IntervalTime = 0.5f;
    // Touches come at about 0, 0.5 and 1.0 seconds; the next would be due at 1.5, after the 1.3
    // given here.
    for (const float frameTime : {0.02f, 0.1f}) EXPECT_EQ(Fire(1.3f, frameTime), "troll troll troll");
    // Penetration takes no notice of the interval, which is still 0.5.
    data.CollisionTypes[0] = Collision::Penetration;
    EXPECT_EQ(Fire(1.3f), "troll");
}

TEST_F(HitShapeTest, WhomNoEffectReachesIsNotTouched) {
    Dummy::Create("friend", {0, 0, 0})->isApplicable = false;
    data.CollisionTypes = {Collision::Default, Collision::Default, Collision::None};
    EXPECT_EQ(Fire(0.2f), "");
    // The friend still stands in the same place, and is neither reported nor ends the shot before
    // it touches the foe.
    Dummy::Create("foe", {0, 0, 0});
    EXPECT_EQ(Fire(0.2f), "foe");
}

TEST_F(HitShapeTest, ObjectsTravelAsTheirMoveSays) {
    // The root is at x = 1. A straight shot at 5 a second would reach z = 5 but stops at its
    // length of 3; a length of 0 means no movement, not an endless one. Homing without a target
    // stays where it is. An orbit of radius 2 ends beside the root, at 1 + 2 = 3 for 90 degrees
    // and 1 - 2 = -1 for -90, and either way round a quarter turn leaves it heading back.
    const struct {
        SkillObjectActionTractorData way;
        Vector3 place, forward;
    } cases[] = {
        {{.MoveType = Travel::Fixed}, {1, 0, 0}, {0, 0, 1}},
        {{.MoveType = Travel::Straight, .MoveVelocity = 5, .MaxLength = 3}, {1, 0, 3}, {0, 0, 1}},
        {{.MoveType = Travel::Straight, .MoveVelocity = 5, .MaxLength = 0}, {1, 0, 0}, {0, 0, 1}},
        {{.MoveType = Travel::Homing, .MoveVelocity = 5}, {1, 0, 0}, {0, 0, 1}},
        {{.MoveType = Travel::Orbit, .Radius = 2, .RotateTime = 0.5f, .EndAngle = 90}, {3, 0, 0}, {0, 0, -1}},
        {{.MoveType = Travel::Orbit, .Radius = 2, .RotateTime = 0.5f, .EndAngle = -90},
         {-1, 0, 0},
         {0, 0, -1}},
        {{.MoveType = Travel::Orbit, .Radius = 2, .EndAngle = 90}, {3, 0, 0}, {0, 0, -1}},
    };
    data.CollisionTypes = {Collision::None, Collision::None, Collision::None};
    root->position = {1, 0, 0};
    for (const auto& [tractor, place, forward] : cases) {
        way = tractor;
        // The assignment above has replaced the whole struct, and the tracker with it.
        way.RootTracker = root;
        Fire(1);
        EXPECT_LT(Vector3::Distance(lastPlace, place), 0.01f) << EnumText(way.MoveType) << lastPlace.z;
        EXPECT_LT(Vector3::Distance(lastForward, forward), 0.01f) << EnumText(way.MoveType);
    }
}

TEST_F(HitShapeTest, ShapesLieAroundTheirPivot) {
    using SkillBehaviorExecutorUtility::GetVisualCenterAndSize;
    // The centre is the negated pivot times the size: -0.5 * 2 = -1.
    const auto box = GetVisualCenterAndSize({SkillObjectActionShapeType::Rectangle, {0.5f, 0}, {2, 4}});
    EXPECT_EQ(box.Center, Vector3(-1, 0, 0));
    EXPECT_EQ(box.Size, Vector3(2, 2, 4));
    EXPECT_THROW(GetVisualCenterAndSize({SkillObjectActionShapeType::FullScreen, {}, {}}),
                 NotSupportedException);

    // From its back edge the rectangle reaches 4 ahead, and nothing behind.
    data.Shape = {SkillObjectActionShapeType::Rectangle, {0, -0.5f}, {1, 4}};
    data.CollisionTypes = {Collision::Penetration, Collision::Penetration, Collision::None};
    // The rectangle spans x from -0.5 to 0.5 and z from 0 to 4. The centre of far is 0.3 beyond
    // it, near enough for its collider to reach in; behind is 0.8 away and beside 0.7, which is
    // too much.
    Dummy::Create("near", {0, 0, 1});
    Dummy::Create("far", {0, 0, 4.3f});
    Dummy::Create("behind", {0, 0, -0.8f});
    Dummy::Create("beside", {1.2f, 0, 2});
    EXPECT_EQ(Fire(0.1f), "near+far");
}

}  // namespace game::battle
