/*
 * Checks what the player sees while aiming a skill: outlined enemies, the drawn range and the
 * slowed game. The fixture puts a target search over a plain list in place of the usual service
 * and gives the visualizer the party's surroundings. A test then places enemies around the leader,
 * sets the range in the shared skill row, shows the range and moves the aim. The services are
 * singletons, so the destructor puts them back.
 */
#include "battle/control/SkillSettingProcessorVisualizer.h"
#include "battle/skills/ObjectAction.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/camera/Renderer.h"
#include "tests/battle/ai/ListedTargets.h"
#include "tests/battle/parties/PartyFixture.h"

namespace game::battle {

namespace {

class AimingTest : public PartyFixture {
protected:
    AimingTest() {
        // An existing service has to go first, or it would stay in use and the new creator would
        // not be asked.
        TargetSearchService::Destroy();
        TargetSearchService::SetCreator([this] { return New<ListSearch>(enemies); });
        visualizer
            ->Initialize(SceneObject::Create("Skills")->GetTransform(), around, around, CancellationToken())
            .GetResult();
        sequence->HitCheckParams.push_back({{}, {}});
    }
    ~AimingTest() override {
        // The visualizer is disposed of while the scene manager and the target search still exist.
        visualizer->Dispose();
        GameSceneManager::Destroy();
        TargetSearchService::Destroy();
        // The creator holds a pointer to this fixture, so it must not outlive the test.
        TargetSearchService::SetCreator(nullptr);
    }

    // Places an enemy relative to the leader's target position. The search works on the same list,
    // so the enemy can be found from then on.
    Ptr<TestCharacter> Enemy(const Vector3& fromLeader) {
        const auto enemy = TestCharacter::Create(Member(0)->TargetPosition() + fromLeader);
        enemies->units.push_back(enemy);
        return enemy;
    }
    // The outline is recognised by the layer of the model's root, not by its picture.
    static bool IsOutlined(const Ptr<TestCharacter>& enemy) {
        return enemy->ModelRoot()->GetSceneObject()->Layer() == Layers::Outline;
    }
    // Uses the same point for both positions of the update, so the aim has no lag behind the
    // finger.
    void Aim(const Vector3& fromLeader) {
        const auto point = Member(0)->TargetPosition() + fromLeader;
        visualizer->UpdateSkillEffectRange({around->skill, sequence, owner, point, point, 0.5f});
    }

    Ref<ListedTargets> enemies = New<ListedTargets>();
    Ref<SkillSettingProcessorVisualizer> visualizer = New<SkillSettingProcessorVisualizer>();
    std::shared_ptr<RegisteredSkillSequenceData> sequence = std::make_shared<RegisteredSkillSequenceData>();
    // Member(0) exists by now, because the constructor of PartyFixture has already set up the
    // party.
    SkillSettingOwnerInfo owner{Member(0)->SkillSettingAgent(), Member(0), 0};
};

TEST_F(AimingTest, OutlinesWhomTheSkillWillReach) {
    const auto right = Enemy({4, 0, 0}), left = Enemy({-4, 0, 0});
    auto& range = around->skill.SkillVariableRange;
    around->skill.VariableMin = 2;
    around->skill.VariableMax = 6;
    for (const auto& [type, value] : {std::pair(data::SkillVariableRangeType::Rectangle, 2.0f),
                                      std::pair(data::SkillVariableRangeType::FanRadius, 90.0f)}) {
        range.RangeType = type;
        range.FixedValues = {value};
        visualizer->ShowSkillEffectRange(around->skill, owner);
        for (const float side : {1.0f, -1.0f}) {
            // The aim is 1 away while the enemies stand at 4, so it is the direction that decides
            // who is reached.
            Aim({side, 0, 0});
            EXPECT_EQ(IsOutlined(right), side > 0) << EnumText(type);
            EXPECT_EQ(IsOutlined(left), side < 0) << EnumText(type);
        }
        visualizer->HideSkillEffectRange(EffectRangeHideType::Fade);
        // The left enemy was aimed at last, so it is the one whose outline must go.
        EXPECT_FALSE(IsOutlined(left));
    }
}

// The aim is again 1 away, but the range may vary from 2 to 3, and each shape is expected to end
// at 3.
TEST_F(AimingTest, ShowsHowFarASkillReaches) {
    using Type = data::SkillVariableRangeType;
    auto& range = around->skill.SkillVariableRange;
    range.VariableMinMax = {2, 3};
    for (const auto& [type, value] :
         {std::pair(Type::Rectangle, 1.0f), {Type::Circle, 0.0f}, {Type::FanRadius, 90.0f}}) {
        range.RangeType = type;
        range.FixedValues = {value};
        visualizer->ShowSkillEffectRange(around->skill, owner);
        Aim({1, 0, 0});
        float end = 0;
        // Measures the furthest right edge of anything drawn in the scene. The fixture's ground
        // has a collider and no renderer, so its edge at 20 doesn't count.
        for (const auto* part : Renderer::All())
            end = std::max(end, part->WorldBounds().Max().x - Member(0)->TargetPosition().x);
        EXPECT_NEAR(end, 3, 0.1f) << EnumText(type);
        // Hidden before the next shape is shown, as parts left over would be measured with it.
        visualizer->HideSkillEffectRange(EffectRangeHideType::Hide);
    }
}

// Shown twice and hidden once: the speed must not be lowered a second time, and a single hide must
// bring it back to 1.
TEST_F(AimingTest, TheGameIsSlowWhileARangeIsShown) {
    const auto scenes = GameSceneManager::GetInstance();
    visualizer->ShowSkillSelectingRange({}, 5, 0);
    visualizer->ShowSkillSelectingRange({}, 5, 0);
    EXPECT_FLOAT_EQ(scenes->GameSpeed(), 0.2f);
    visualizer->HideSkillSelectingRange();
    EXPECT_FLOAT_EQ(scenes->GameSpeed(), 1);
}

}  // namespace
}  // namespace game::battle
