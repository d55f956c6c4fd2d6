/*
 * Plays visualizers frame by frame against a fake effect manager and checks scale, place, motions
 * and how a play ends. The fixture's Play writes a type and its values into the shared data, then
 * makes, prepares and starts a visualizer; the test runs frames and looks at root, the model or
 * the last effect. A PlainEffect plays on until it is stopped or a test clears isPlaying. The
 * token of end stays cancelled once used, so plays that need a live one must come first.
 */
#include "battle/skills/CharacterVisualizers.h"
#include "framework/settings/AnimationParam.h"
#include "platform/template/Template.h"
#include "tests/battle/skills/FieldStage.h"
#include "tests/battle/units/MotionRecorder.h"
#include "tests/ui/effects/SilentEffect.h"
#include "ui/effects/EffectControlModuleParam.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {
namespace {

using Visualizer = data::SkillBehaviorVisualizerType;

// An effect that plays until it is stopped.
class PlainEffect final : public Component, public Implements<ui::SilentEffect, ui::IEffectControlModule> {
public:
    using IEffectController::SetSpeed;
    using ui::SilentEffect::IsAlive, ui::SilentEffect::IsPlaying;
    ui::EffectControlModuleParam values;

    // One component is both controller and module, so what a visualizer sets through the module
    // can be read back from values.
    Ptr<ui::IEffectControlModule> ControlModule() const override { return const_cast<PlainEffect*>(this); }
    Ptr<SceneObject> Node() const override { return GetSceneObject(); }

    ui::EffectControlModuleParam& ModuleParam() override { return values; }
    float GetPlayTime(ui::PlayTimeType) const override { return 0; }
    bool HasPlayTime(ui::PlayTimeType) const override { return false; }
    // Hands back the flag it is given, so no playing time ends the effect.
    bool IsAlive(bool isAlive) const override { return isAlive; }
    bool IsPlaying(bool playing) const override { return playing; }
    void OnSetup() override {}
    void OnSetParent(const Ptr<SceneObject>&, bool) override {}
    void OnDetachParent() override {}
    void OnPlay(std::function<void()>, bool, CancellationToken) override {}
    ui::StopResultType OnStop() override { return {}; }
    void OnPause() override {}
    void OnDiscard() override {}
    void OnSetSpeed(float) override {}
    void OnFrame() override {}
    void OnLateFrame() override {}
};

class PlainEffects final : public ui::EffectManager {
public:
    Ptr<PlainEffect> last;
    int delay = 0;  // frames until an effect is there

    using EffectManager::PlayAttach;
    using EffectManager::PlayTarget;
    Task<ui::EffectInfoRef> PlayTarget(ui::EffectType type, std::string name, Target target,
                                       SetupParam setupParam, CancellationToken token) override {
        return PlayAttach(type, name, *target, setupParam, token);
    }
    // The token is ignored: an effect asked for before a cancel still turns up after the delay,
    // and whoever asked has to stop it.
    Task<ui::EffectInfoRef> PlayAttach(ui::EffectType type, std::string path, ui::EffectTarget parent,
                                       SetupParam setupParam, CancellationToken) override {
        for (int i = 0; i < delay; ++i) co_await wait::Yield();
        last = SceneObject::Create(path, parent.Target)->AddComponent<PlainEffect>();
        if (setupParam && setupParam->PreSetupFunc) setupParam->PreSetupFunc({last, last});
        co_return std::make_shared<ui::EffectInfo>("1", type, last, path);
    }
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
};
const ComponentType<PlainEffects> s_plainEffects;

// Writes down what a character is to do. Motions last ten frames.
class NotedMotions final : public SilentMotions {
public:
    using SilentMotions::PlayMotion;
    using SilentMotions::SetMotionTrigger;
    using SilentMotions::WaitPlayMotion;
    std::string told;

    void Note(int hash) {
        static const std::pair<int, const char*> names[] = {
            {NameHash("Before"), "Before"},
            {NameHash("Strike"), "Strike"},
            {NameHash("After"), "After"},
            {AnimationParam::TriggerHash_AttackKeep, "keep"},
            {AnimationParam::TriggerHash_AttackKeepEnd, "keep end"},
            {AnimationParam::TriggerHash_SkillUnique, "unique"},
            {AnimationParam::TriggerHash_SkillUniqueEnd, "unique end"}};
        // Hashes that are not in the table are dropped without a word, so a new motion needs an
        // entry before a test can see it.
        for (const auto& [each, name] : names) {
            if (each == hash) told += std::string(name) + ", ";
        }
    }
    world::PlayMotionResult PlayMotion(int hash, const Condition&, int, Priority) override {
        Note(hash);
        return {};
    }
    Task<world::PlayMotionResult> WaitPlayMotion(int hash, const Condition&, int, float, std::string,
                                                 Priority) override {
        Note(hash);
        co_await wait::Frames(10);
        co_return world::PlayMotionResult::Executed;
    }
    world::PlayMotionResult SetMotionTrigger(int trigger, const Condition&, Priority) override {
        Note(trigger);
        return {};
    }
};

class VisualizerTest : public FieldStage {
protected:
    VisualizerTest() {
        SingletonHelper::SetupDerivedGO<PlainEffects, ui::EffectManager>();
        effects = ui::EffectManager::GetCastInstance<PlainEffects>();
        data->Visual.Effect.EffectName = "Fire";
        data->RangeEndPosition = {10, 0, 0};
    }
    ~VisualizerTest() override {
        ui::EffectManager::Destroy();
        ui::EffectManager::SetCreator(nullptr);
    }

    // A second Play writes into the same data and lets go of the former visualizer, though its
    // task may still be running. With no delay the effect is there on return, so a test can look
    // at it without running a frame.
    Task<> Play(Visualizer type, data::SkillValues values, const Vector3& size = Vector3::One) {
        data->Visual.Effect.VisualizerType = type;
        data->Visual.Effect.VisualizerValues = std::move(values);
        visualizer = SkillBehaviorVisualizerFactory::CreateVisualizer(*data);
        visualizer->Prepare(data, size, hero);
        return visualizer->Play(ui::EffectTarget(root), end.Token());
    }

    Ptr<PlainEffects> effects;
    std::shared_ptr<SkillBehaviorVisualizerData> data = std::make_shared<SkillBehaviorVisualizerData>();
    Ptr<SceneObject> root = SceneObject::Create("VisualRoot");
    Ref<ISkillBehaviorVisualizer> visualizer;
    CancellationTokenSource end;
};

// At 10 units a second and 30 frames a second a fall moves a third of a unit in a frame, so this
// tolerance still notices a fall that is one frame off.
void ExpectNear(const Vector3& place, const Vector3& expected, const char* what) {
    EXPECT_LT(Vector3::Distance(place, expected), 0.15f) << what << testing::PrintToString(place);
}

}  // namespace

// Fixed takes its one value for each axis and ignores the size, with 0 counting as 1; Default
// multiplies the size, so {2, 1, 3} by 2 becomes {4, 2, 6}.
TEST_F(VisualizerTest, AnEffectKeepsItsScaleUntilItHasPlayed) {
    const struct {
        Visualizer type;
        data::SkillValues values;
        Vector3 scale;
    } cases[] = {{Visualizer::Fixed, {0}, {1, 1, 1}},
                 {Visualizer::Fixed, {3}, {3, 3, 3}},
                 {Visualizer::Default, {2}, {4, 2, 6}}};
    for (const auto& [type, values, scale] : cases) {
        const auto play = Play(type, values, {2, 1, 3});
        RunFrames(3);
        EXPECT_EQ(root->GetTransform()->LocalScale(), scale);
        EXPECT_FALSE(play.IsCompleted());
        effects->last->isPlaying = false;
        RunFrames(1);
        EXPECT_TRUE(play.IsCompleted());
    }
}

TEST_F(VisualizerTest, ABeamIsStretchedAndEndsWithItsPlay) {
    const auto play = Play(Visualizer::Beam, {2}, {2, 1, 30});
    // Width and height are doubled, but the length of 30 is kept out of the scale; the effect gets
    // an end point through its module instead.
    EXPECT_EQ(effects->last->GetTransform()->LocalScale(), Vector3(4, 2, 1));
    const auto values = effects->last->values.GetExParamInfo("UpdateVector_Scale").ExParam;
    EXPECT_EQ(values->GetParam_Float("EndZ", 0), 1.5f);
    end.Cancel();
    RunFrames(1);
    EXPECT_TRUE(play.IsCompleted());
    EXPECT_FALSE(effects->last->isPlaying);
}

TEST_F(VisualizerTest, WhatFallsOrIsThrownLandsInTime) {
    // Falling 20 units in 60 frames at 10 units a second makes 30 frames a second. The way of 40
    // thus takes 120 frames, and one more lets the play end.
    const auto fall = Play(Visualizer::Fall, {1, 10, 0});
    ExpectNear(root->GetTransform()->Position(), {0, 40, 0}, "falls from ");
    RunFrames(60);
    ExpectNear(root->GetTransform()->Position(), {0, 20, 0}, "is half down at ");
    EXPECT_LT(root->GetTransform()->Forward().y, -0.99f);
    RunFrames(61);
    EXPECT_TRUE(fall.IsCompleted());
    ExpectNear(root->GetTransform()->Position(), {}, "fell to ");
    EXPECT_FALSE(effects->last->isPlaying);

    // Rising at 9.8 against a pull of 9.8 takes 1 second, or 30 frames, and reaches 9.8 / 2 = 4.9
    // with half the way of 10 covered; coming down takes as long again.
    const auto thrown = Play(Visualizer::ThrowBomb, {1, 9.8f, 0});
    RunFrames(30);
    ExpectNear(root->GetTransform()->Position(), {5, 4.9f, 0}, "is highest at ");
    RunFrames(31);
    EXPECT_TRUE(thrown.IsCompleted());
    ExpectNear(root->GetTransform()->Position(), {10, 0, 0}, "lands at ");

    // Cleared so that an effect made by either of the next two plays would show.
    effects->last = nullptr;
    EXPECT_TRUE(Play(Visualizer::Fall, {1, 0}).IsCompleted());
    EXPECT_TRUE(Play(Visualizer::ThrowBomb, {1, -1}).IsCompleted());
    EXPECT_FALSE(effects->last) << "without speed there is no flight";
}

TEST_F(VisualizerTest, AnEffectThatComesAfterTheStopDoesNotStay) {
    effects->delay = 5;
    const auto play = Play(Visualizer::Default, {1});
    end.Cancel();
    // Cancel and stop both come while the effect is still loading. The manager delivers it after
    // five frames all the same, and the visualizer has to stop it then.
    visualizer->Stop(false).Forget();
    RunFrames(7);
    EXPECT_TRUE(play.IsCompleted());
    EXPECT_FALSE(effects->last->isPlaying);
}

TEST_F(VisualizerTest, MotionsAndTheirEffectsFollowThePlay) {
    using Utility = SkillBehaviorVisualizerUtility;
    const auto motions = New<NotedMotions>();
    hero->MotionPresenterGetter.emplace([&] { return Ptr<world::IMotionPresenter>(motions); });
    auto& visual = data->Visual;
    visual.Effect.VisualizerType = Visualizer::Wait;
    visual.Effect.VisualizerValues = {0.2f};
    visual.PreCharacterMotionName = "Before";
    visual.CharacterMotionName = "Strike";
    visual.CharacterMotionEffectName = "Glow";
    visual.PostCharacterMotionName = "After";
    visual.UseCharacterUniqueMotion = visual.IsCharacterMotionContinuously = true;
    const std::string whole = "Before, Strike, keep, unique, keep end, unique end, After, ";
    // The cancelled round comes last, since end cannot be used again. Both ways of ending must
    // tell the same motions.
    for (const bool isCancelled : {false, true}) {
        motions->told.clear();
        const auto preparation = Utility::PrepareVisualizer(data, Vector3::One, hero, end.Token());
        RunFrames(5);
        EXPECT_FALSE(preparation.IsCompleted()) << "the first motion is not over";
        RunFrames(10);
        ASSERT_TRUE(preparation.IsCompleted());
        const auto play =
            Utility::PlayVisualizer(ui::EffectTarget(root), hero, preparation.GetResult(), data, end.Token());
        // Twelve frames outlast Strike with its ten and the wait of 0.2 seconds, so only Glow
        // holds the play open.
        RunFrames(12);
        EXPECT_FALSE(play.IsCompleted()) << "the motion's effect still plays";
        EXPECT_EQ(motions->told, "Before, Strike, keep, unique, ");
        isCancelled ? end.Cancel() : effects->last->Stop(false);
        // Two frames are too few for a motion of ten, so After is started but not waited for.
        RunFrames(2);
        EXPECT_TRUE(play.IsCompleted());
        EXPECT_EQ(motions->told, whole);
        EXPECT_FALSE(effects->last->isPlaying);
    }
}

TEST_F(VisualizerTest, AnEffectThatIsLetGoWhileItLoadsNeverStays) {
    effects->delay = 3;
    const auto effect = SafeEffectDisposable::CreateSafeEffect([&](CancellationToken token) {
        return effects->PlayAttach(ui::EffectType::Game, "Fire", ui::EffectTarget(root), {}, token);
    });
    EXPECT_FALSE(effect->WaitForCompletion({}).IsCompleted());
    // Letting go ends the wait at once, though the load takes three frames; the effect must be
    // stopped when it arrives.
    effect->Dispose();
    EXPECT_TRUE(effect->WaitForCompletion({}).IsCompleted());
    RunFrames(5);
    EXPECT_FALSE(effects->last->isPlaying);
}

TEST_F(VisualizerTest, AModelLeapsWhileItsOwnerStands) {
    const auto model = hero->Model()->GetTransform();
    const auto jump = Play(Visualizer::Jump, {0, 1, 3});
    EXPECT_TRUE(hero->IsInvincible());
    // Only the model travels: it hangs 3 above the range's end at {10, 0, 0}, while the owner
    // keeps its place and is invincible.
    RunFrames(24);
    ExpectNear(model->Position(), {10, 3, 0}, "hangs over the goal at ");
    ExpectNear(hero->GetTransform()->Position(), {}, "the owner is at ");
    RunFrames(8);
    EXPECT_TRUE(jump.IsCompleted());
    ExpectAtRest("after the jump");

    const auto hidden = Play(Visualizer::Hide, {1, 1});
    const auto other = Play(Visualizer::Hide, {1, 0});
    effects->last->isPlaying = false;
    RunFrames(35);
    // Two plays hide the same model, so the end of one must not bring it back while the other goes
    // on; a y below -90 means that it is still put away.
    EXPECT_LT(model->Position().y, -90) << "one of them goes on";
    end.Cancel();
    RunFrames(2);
    ExpectAtRest("when nobody hides it any more");
}

}  // namespace game::battle
