/*
 * Plays effects by their names in a JSON table and checks that the entries' settings take hold in
 * the scene: bound effects, bones to follow, delays, time limits and modules that change values.
 * The fixture writes one looping particle template and the table, initializes the manager, and
 * places a target at the origin with a bone five units above it. The expected positions, times and
 * scales in the tests are worked out from those numbers.
 */
#include "ui/effects/MainEffectManager.h"

#include "framework/core/TimeEx.h"
#include "platform/particle/ParticleSystem.h"
#include "tests/ui/ContentStage.h"
#include "ui/common/ObjectPoolService.h"
#include "ui/effects/EffectControlModuleParam.h"
#include "ui/effects/PostEffectControllers.h"

namespace game::ui {
namespace {

// The entries share the asset "fire", so any difference between them comes from the table itself.
// "smoke" binds itself, which would nest without end if the manager set no limit.
constexpr const char* c_table = R"({"List": [
  {"Name": "blaze", "Path": "fire", "Binds": [{"Name": "smoke", "OverrideInfo": {
      "Position": {"Override": true, "Enabled": true, "BoneName": "head", "Value": [0, 2, 0]}}}]},
  {"Name": "smoke", "Path": "fire", "Binds": [{"Name": "smoke"}]},
  {"Name": "halo", "Path": "fire", "Position": {"Enabled": true, "BoneName": "<place:spot>", "Value": [0, 1, 0],
      "Following": true, "LinkedStopMode": "Immediate"}},
  {"Name": "late", "Path": "fire", "Delay": {"Enabled": true, "DelayTimeType": "GameTime", "DelayTimeValue": 0.5},
      "Stop": {"Enabled": true, "TimeLimitType": "GameTime", "TimeLimitValue": 0.5, "StopMode": "Immediate"}},
  {"Name": "beam", "Path": "fire", "Scale": {"Enabled": true, "BoneName": "@self", "Value": [1, 1, 1],
      "Following": true, "ExtensionModuleInfos": [{"Module": {"type": "EffectExtensionModule_UpdateVector",
          "ParamId": "length", "InterpolationType": "Lerp", "CalculationType": "Multiply", "TimeType": "GameTime",
          "Time": 1, "Start": [1, 1, 1], "End": [1, 1, 5]}}]}}
]})";

class TableOfEffects : public ContentStage {
protected:
    TableOfEffects() {
        TimeEx::SetGameTimeFunc([] { return false; });
        // The particles loop and so do not end by themselves; when an effect disappears, a stop or
        // a table setting caused it.
        Write("Prefabs/Effects/fire.json",
              R"({"components": ["ParticleSystem"], "values": {"looping": true}})");
        Write("Data/EffectPlayInfoList.json", c_table);
        Write("Data/EffectPreloadInfoList.json", "{}");
        SingletonHelper::SetupDerivedGO<MainEffectManager, EffectManager>();
        effects = EffectManager::GetCastInstance<MainEffectManager>();
        ::test::Await(effects->Initialize(nullptr));
        target = SceneObject::Create("Target");
        head = SceneObject::Create("head", target);
        head->GetTransform()->SetLocalPosition({0, 5, 0});
    }
    // The game time function is set globally, so it is reset here before the next test, and the
    // manager goes before the pool that takes back its copies.
    ~TableOfEffects() override {
        TimeEx::SetGameTimeFunc();
        EffectManager::Destroy();
        ObjectPoolService::Destroy();
    }
    EffectInfoRef Play(const std::string& name, EffectSetupParam setup = {}) {
        return ::test::Await(
            effects->PlayTarget(EffectType::Game, name, EffectTarget(target), std::move(setup)));
    }
    static Vector3 PlaceOf(const EffectInfoRef& info) {
        return info->Main_Node()->GetTransform()->Position();
    }

    Ptr<MainEffectManager> effects;
    Ptr<SceneObject> target, head;
};

TEST_F(TableOfEffects, BoundEffectsComeAndGoWithTheirEntry) {
    // The limit allows three levels below the played effect: blaze, then smoke three times, which
    // makes 4.
    effects->BindNestMax = 3;
    const auto blaze = Play("blaze");
    const auto all = effects->EnumerateEffect();
    ASSERT_EQ(all.size(), 4u) << "the smoke that is bound to itself ends somewhere";
    float highest = 0;
    for (const auto& info : all) highest = std::max(highest, PlaceOf(info).y);
    // Only the smoke bound directly to blaze has its position overridden: the head is at height 5
    // and the offset adds 2, giving 7.
    EXPECT_EQ(highest, 7);
    blaze->Stop(true);
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(effects->EnumerateEffect().empty());
}

TEST_F(TableOfEffects, AnEffectFollowsTheBoneThatTheGameNames) {
    // The table names its bone as "<place:spot>", which means the value "spot" in the parameter
    // set "place". It has to be written before the effect is set up, because the bone is looked up
    // then. With "head" at height 5 and an offset of 1, the effect stands at 6.
    const auto halo = Play("halo", EffectSetupParam::Create_PreSetupFunc([](const auto& param) {
                               const auto writes =
                                   param.ControlModule->ModuleParam().AutoReleaseDynamicExParam("place");
                               writes->Value()->SetParam_String("spot", "head");
                               writes->Dispose();
                           }));
    EXPECT_EQ(PlaceOf(halo), Vector3(0, 6, 0));
    head->GetTransform()->SetPosition({3, 0, 0});
    FrameLoop::RunFrames(1);
    EXPECT_EQ(PlaceOf(halo), Vector3(3, 1, 0));
    // The entry is linked to its bone with the stop mode "Immediate", so losing the bone ends the
    // effect.
    DestroyNow(head);
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(halo->Main_IsValid());
}

TEST_F(TableOfEffects, OneMayBeginLateAndEndByItself) {
    const auto late = Play("late");
    const auto isSeen = [&] { return late->Main_Controller()->MainParticle()->IsPlaying(); };
    // After 0.4 seconds the delay of 0.5 still runs: the effect counts as playing, but its
    // particles do not. At 0.7 they do. At 1.4 seconds both the delay and the limit of 0.5 after
    // it are over, and the effect is gone.
    FrameLoop::RunFrames(4, 0.1f);
    ASSERT_TRUE(late->Main_IsAlive());
    EXPECT_TRUE(late->Main_IsPlaying());
    EXPECT_FALSE(isSeen());
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_TRUE(isSeen());
    FrameLoop::RunFrames(7, 0.1f);
    EXPECT_FALSE(late->Main_IsValid());
}

TEST_F(TableOfEffects, AModuleChangesItsSizeWhileItPlays) {
    const auto beam = Play("beam");
    const auto length = [&] { return beam->Main_Node()->GetTransform()->LocalScale().z; };
    FrameLoop::RunFrames(5, 0.1f);
    // Halfway through the one second, z lies between 1 and 5 at 1 + 0.5 * 4 = 3. One frame moves
    // it by 0.4, which the tolerance covers.
    EXPECT_NEAR(length(), 3, 0.5f);
    const auto writes =
        beam->Main_Controller()->ControlModule()->ModuleParam().AutoReleaseDynamicExParam("length");
    // Changes the end value while the module is running. At 1.5 seconds the interpolation is
    // complete and has to arrive at the new end, 9, not the 5 from the table.
    writes->Value()->SetParam_Float("EndZ", 9);
    writes->Dispose();
    FrameLoop::RunFrames(10, 0.1f);
    EXPECT_EQ(length(), 9);
}

TEST_F(TableOfEffects, NamesWithAnAtAreEffectsOverThePicture) {
    // These names are not in the table and still play. Their case matters: "@uiblur" gives
    // nothing.
    EXPECT_TRUE(Play("@UIBlur"));
    EXPECT_TRUE(FindFirst<UIBlurEffectController>());
    EXPECT_FALSE(Play("@uiblur"));
    const auto loaded = ::test::Await(effects->PreloadEffect("blaze"));
    loaded->Release();
}

}  // namespace
}  // namespace game::ui
