#pragma once

#include <optional>

#include "framework/scenes/BaseSceneTransition_Animation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
}

// What covers the screen while one scene goes and another comes. A transition is found by its kind and name.
namespace game::scenes {

// Played by the animator on its own object.
class AnimatorTransition : public BaseSceneTransition_Animation {
public:
    Ptr<Animator> QueryTransitionAnimator() override;
    PlayInfo QueryPlayInfo_Begin(const Ptr<SceneBase>&) override {
        return {_beginStartTrigger, _beginEndTag};
    }
    PlayInfo QueryPlayInfo_End(const Ptr<SceneBase>&) override { return {_endStartTrigger, _endEndTag}; }

private:
    Serialized<std::string> _beginStartTrigger{"beginStartTrigger", "appear"};
    Serialized<std::string> _beginEndTag{"beginEndTag", "appeared"};
    Serialized<std::string> _endStartTrigger{"endStartTrigger", "disappear"};
    Serialized<std::string> _endEndTag{"endEndTag", "disappeared"};
    Ptr<Animator> _animator;
};

class MaskTransition : public AnimatorTransition {};
class AnimationTransition : public MaskTransition {};
class IntoDungeonTransition final : public AnimationTransition {};
class TutorialTransition final : public AnimationTransition {};
class TitleTransition final : public AnimationTransition {};

// Stays for a moment, however quickly the next page is there.
class MovePageMaskTransition final : public AnimatorTransition {
public:
    static constexpr float MinimumTime = 0.2f;

    Task<> OnTransition_Begin(Ptr<SceneBase> scene) override;
    Task<> OnTransition_End(Ptr<SceneBase> scene) override;

private:
    std::optional<double> _coveredSince;  // real time; none before the screen is covered
};

}  // namespace game::scenes
