#include "battle/units/Footing.h"

#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/physics/Collider.h"
#include "tests/battle/units/TestCharacter.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace game::battle {
namespace {

constexpr float c_radius = 0.98f;  // of a stand

class FootingTest : public CharacterFixture {
protected:
    struct Fighter {
        Ptr<TestCharacter> character;
        Ptr<Transform> figure, shadow, joint;
        Vector3 Seen() const { return figure->Position(); }
    };

    template <class Kind = TestCharacter>
    static Fighter Add(const Vector3& place) {
        const Ptr<TestCharacter> character = TestCharacter::Create<Kind>(place);
        const auto object = character->GetSceneObject();
        const auto model = SceneObject::Create("character", object);
        const auto parts = SceneObject::Create("model", model);
        const auto figure = SceneObject::Create("Figure", parts);
        const auto shadow = SceneObject::Create("Shadow", parts);
        const auto joint = SceneObject::Create("rootJT", parts);
        const auto stand = SceneObject::Create("Stand", figure);
        stand->AddComponent<Renderer>();
        stand->GetTransform()->SetLocalScale(Vector3::One * (2 * c_radius));
        character->SetModel(model);
        object->AddComponent<Footing>()->SetFighter(character);
        return {character, figure->GetTransform(), shadow->GetTransform(), joint->GetTransform()};
    }
    static void AddRock(const Vector3& place) {
        const auto rock = SceneObject::Create("Rock");
        rock->SetLayer(Layers::Navigation);
        rock->GetTransform()->SetPosition(place);
        rock->AddComponent<BoxCollider>()->SetSize({3, 5, 3});
    }
    static float Distance(const Vector3& a, const Vector3& b) { return (a - b).XZ().Magnitude(); }
    static void Pass() { FrameLoop::RunFrames(30, 0.05f); }
};

TEST_F(FootingTest, NobodyIsSeenInARock) {
    const auto fighter = Add({5, 0, 5});
    Pass();
    EXPECT_EQ(fighter.Seen(), (Vector3{5, 0, 5}));
    AddRock({7, 0, 5});  // its side is half a unit away
    Pass();
    EXPECT_NEAR(fighter.Seen().x, 5.5f - c_radius, 0.02f);
    AddRock({4.8f, 0, 3.7f});  // around him
    Pass();
    EXPECT_GE(fighter.Seen().z, 5.2f + c_radius - 0.02f);
    EXPECT_EQ(fighter.character->GetPosition(), (Vector3{5, 0, 5})) << "he fights from where he was";
}

TEST_F(FootingTest, NobodyIsSeenBetweenTwoRocksThatAreTooNear) {
    for (const float x : {3.5f, 7.0f}) AddRock({x, 0, 5});
    const auto fighter = Add({5.2f, 0, 5.5f});
    Pass();
    EXPECT_GT(fighter.Seen().z, 6.5f + 0.8f * c_radius) << "before the row, on his side of it";
    EXPECT_LT(fighter.Seen().z, 6.5f + 2 * c_radius);
}

TEST_F(FootingTest, NobodyIsPushedOffTheGround) {
    constexpr float c_width = 20;
    const auto mesh = NavMeshBuilder::Build({}, {platform::test::Floor(c_width, c_width)},
                                            Bounds{{0, 0, 0}, {c_width + 10, 20, c_width + 10}});
    const auto ground = NavMesh::Add(mesh);
    NavMesh::Update(0);
    AddRock({7.5f, 0, 0});
    const auto fighter = Add({9.1f, 0, 0});
    Pass();
    EXPECT_LE(fighter.Seen().x, c_width / 2);
    EXPECT_GE(fighter.Seen().x, 9);
}

TEST_F(FootingTest, NobodyIsSeenInAnotherOne) {
    for (const float distance : {0.0f, 0.7f, 1.5f}) {
        const auto left = Add({5, 0, 5}), right = Add({5 + distance, 0, 5});
        Pass();
        EXPECT_GE(Distance(left.Seen(), right.Seen()), 1.6f * c_radius) << distance;
        DestroyNow(left.character->GetSceneObject());
        DestroyNow(right.character->GetSceneObject());
    }
}

struct Keeper final : TestCharacter {
    bool IsBoss() const override { return true; }
};

// A charge ends at his place, and everybody looks at him now.
TEST_F(FootingTest, WhoHasBeatenAKeeperIsSeenBesideHimWhileHeFalls) {
    const auto keeper = Add<Keeper>({5, 0, 5}), victor = Add({5, 0, 5});
    Pass();
    keeper.character->CharacterStatus().SetHP(0);
    Pass();
    EXPECT_GE(std::abs(victor.Seen().x - keeper.Seen().x), 1.9f * c_radius) << "he falls towards the player";
    keeper.character->SetCharacterStateFlag(CharacterStateFlag::DeadEnd, true);
    Pass();
    EXPECT_EQ(victor.Seen(), (Vector3{5, 0, 5}));
}

TEST_F(FootingTest, BesideAKeeperWhoFallsThereIsRoomForTwoAndNoneInARock) {
    AddRock({8.5f, 0, 5});
    const auto keeper = Add<Keeper>({5, 0, 5}), first = Add({5.1f, 0, 5}), second = Add({5.4f, 0, 5});
    Pass();
    keeper.character->CharacterStatus().SetHP(0);
    Pass();
    for (const auto& victor : {first, second}) EXPECT_LE(victor.Seen().x, keeper.Seen().x - 1.9f * c_radius);
    EXPECT_GE(Distance(first.Seen(), second.Seen()), 1.6f * c_radius);
}

TEST_F(FootingTest, WhoIsHiddenPushesNobodyAside) {
    const auto hidden = Add({5, 0, 5}), other = Add({5.5f, 0, 5});
    hidden.character->Model()->SetActive(false);
    Pass();
    EXPECT_EQ(other.Seen(), (Vector3{5.5f, 0, 5}));
}

TEST_F(FootingTest, ALeapEndsBeforeTheEnemyAndBesideWhoeverIsThere) {
    const auto enemy = Add({5, 0, 9}), first = Add({5, 0, 5}), second = Add({6.8f, 0, 5.5f});
    Pass();
    const auto leap = [&](const Fighter& fighter) {
        fighter.character->BaseAIController()->SetCurrentTarget(enemy.character, true);
        const auto way = enemy.character->GetPosition() - fighter.character->GetPosition();
        fighter.character->GetTransform()->SetRotation(Quaternion::LookRotation(way));
        for (const float reach : {-0.2f, 4.2f}) {
            fighter.figure->SetLocalPosition({0, 0, reach});
            FrameLoop::RunFrame(0.05f);
        }
        EXPECT_LT(Distance(fighter.Seen(), enemy.Seen()), 2.5f);
        EXPECT_GT(Distance(fighter.Seen(), enemy.Seen()), 1.4f);
    };
    leap(first);
    leap(second);
    EXPECT_GT(Distance(first.Seen(), second.Seen()), 1.8f * c_radius);
}

TEST_F(FootingTest, ShadowsAndSignsLeapWithWhoeverHasThem) {
    const auto fighter = Add({5, 0, 5});
    Pass();
    fighter.figure->SetLocalPosition({0, 0.9f, 3});
    FrameLoop::RunFrame(0.05f);
    for (const auto& part : {fighter.shadow, fighter.joint}) {
        EXPECT_NEAR(Distance(part->Position(), fighter.Seen()), 0, 0.01f);
        EXPECT_EQ(part->Position().y, 0);
    }
}

}  // namespace
}  // namespace game::battle
