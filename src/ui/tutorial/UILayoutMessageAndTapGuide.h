#pragma once

#include "ui/tutorial/UILayoutCmnGuide.h"

namespace platform {
class Animator;
}

namespace game::ui {

// A guide in two stages: a message beside the guide on its own object, and then a hand that invites the tap.
class UILayoutMessageAndTapGuide : public Component {
public:
    static Task<Ptr<UILayoutMessageAndTapGuide>> Create(Ptr<Rectangle> uiPartsTransform, Vector3 offset,
                                                        std::string resourcePath, Ptr<Canvas> guideCanvas,
                                                        CancellationToken token);

    // Each stage does nothing once the token is cancelled.
    Task<> AppearMessage(CancellationToken token) { return Message()->Appear(std::move(token)); }
    Task<> AppearTapSet(CancellationToken token) { return PlayTapSet(true, std::move(token)); }
    Task<> DisappearAll(CancellationToken token);

    void SetMessage(std::string_view text);  // the balloon goes with an empty one
    virtual void ResetTapSetAnimationLoop() {}
    virtual void SetTapSetIconOffset(const Vector3& offset) {}
    Ptr<UILayoutCmnGuide> Message() const { return GetComponent<UILayoutCmnGuide>(); }

protected:
    void OnCreated() override { GetSceneObject()->GetOrAddComponent<UILayoutCmnGuide>(); }

private:
    Task<> PlayTapSet(bool isAppearing, CancellationToken token);

    Serialized<RZViewTransitionTimeLineSchema> _tapSetTimeLineSchema{"tapSetTimeLineSchema", Optional};
    Serialized<SceneObject> _messageRoot{"messageRoot"};
    Serialized<Label> _balloonText{"balloonText"};
};

// For the target of a skill: the hand moves, and its animation can begin anew.
class UILayoutSkillTargetMessageAndTapGuide final : public UILayoutMessageAndTapGuide {
public:
    void ResetTapSetAnimationLoop() override;
    void SetTapSetIconOffset(const Vector3& offset) override;

private:
    Serialized<Animator> _tapSetLoopAnimator{"tapSetLoopAnimator", Optional};
    Serialized<Rectangle> _tapSetIcon{"tapSetIcon"};
};

}  // namespace game::ui
