/*
 * Checks how texts in animation clips become events, from the clip through the receiver to the
 * parser, and how motion requests name their layer. HeardEvents writes down what the parser hands
 * over before passing it on, so a whole event can be compared as one string.
 */
#include "world/models/AnimationEvent.h"

#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "world/models/IMotionPresenter.h"

namespace game::world {
namespace {

class HeardEvents final : public AnimationEvent_Base {
public:
    using AnimationEvent_Base::AnimationEvent_Base;
    std::string heard;

protected:
    void OnRecieveEvent_Special(const std::string& name, const OptionParams& optionParam) override {
        heard += name;
        for (const auto& [key, value] : optionParam) heard += "," + key + "=" + value;
        // The base class still gets the event, so the result under test comes from the usual path.
        AnimationEvent_Base::OnRecieveEvent_Special(name, optionParam);
    }
};

TEST(AnimationEvents, SpecialOnesAreReadAndOthersAreLeftToTheOwner) {
    // A null second entry means the text is not special and must be left to the owner, while an
    // unknown name after the @ still counts as handled. In the fifth case the blanks around the
    // equals sign vanish, the second Name replaces Fire with Smoke, and Loud gets an empty value.
    const std::pair<const char*, const char*> cases[] = {
        {"", nullptr},
        {"Effect", nullptr},
        {"@Effect", "Effect"},
        {"@Effect Name=Fire|Arg=FieldElement", "Effect,Name=Fire,Arg=FieldElement"},
        {"@Effect|Name = Fire |Name=Smoke|Loud", "Effect,Name=Smoke,Loud="},
        {"@Unknown", "Unknown"},
    };
    for (const auto& [text, heard] : cases) {
        // A new object for each text, so that nothing heard earlier is carried over.
        HeardEvents events(nullptr);
        const auto result = events.OnRecieveEvent(text);
        EXPECT_EQ(result == RecieveAnimationEventResult::Executed, heard != nullptr) << text;
        EXPECT_EQ(events.heard, heard ? heard : "") << text;
    }
}

TEST(AnimationEvents, ReachTheModelFromItsClips) {
    const auto model = SceneObject::Create("Model");
    AnimatorControllerData data;
    data.layers.emplace_back().states.push_back(
        {.name = "Attack",
         .clip = {1, false, {}, {{0.2f, "RecieveAnimationEvent", "Hit"}, {0.3f, "Other", "Miss"}}}});
    model->AddComponent<Animator>()->SetController(New<AnimatorController>(data, "Model"));
    std::string heard;
    model->AddComponent<AnimationEventReciever>()->OnRecieveAnimationEvent = [&](const std::string& text) {
        heard += text;
    };
    FrameLoop::RunFrames(5, 0.1f);
    EXPECT_EQ(heard, "Hit");
    EngineScene::EndAll();
}

TEST(PlayMotionInfo, NamesItsLayerByNumberOrByName) {
    EXPECT_EQ(PlayMotionInfo(7).Layer, 0);
    EXPECT_EQ(PlayMotionInfo(7, 0.5f).Duration, 0.5f);
    // A layer given by name leaves the number empty instead of 0, so the two ways can be told
    // apart.
    EXPECT_FALSE(PlayMotionInfo(7, "Color Layer").Layer);
    EXPECT_EQ(PlayMotionInfo(7, "Color Layer").LayerName, "Color Layer");
    // No motions give no presenter at all, rather than an empty one.
    EXPECT_FALSE(MotionPresenterHelper::Create(std::vector<PlayMotionInfo>()));
    EXPECT_EQ(MotionPresenterHelper::Create(std::optional(PlayMotionInfo(7)))->Size(), 1);
}

}  // namespace
}  // namespace game::world
