#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
}

namespace game::ui {

class RZViewTransitionTimeLineSchema;

// What the lessons about skills lay over a fight. Shown or hidden twice, it does it once; a cancelled token
// changes nothing.
class UIPartsSkillGuide : public CancellationComponent {
public:
    Task<> Appear(CancellationToken token) { return Change(true, std::move(token)); }
    Task<> Disappear(CancellationToken token) { return Change(false, std::move(token)); }
    bool IsShow() const { return _isShow; }  // from the start of its appearance

protected:
    void OnCreated() override;
    virtual void OnAppear() {}

private:
    Task<> Change(bool show, CancellationToken token);

    Serialized<RZViewTransitionTimeLineSchema> _timeLineSchema{"timeLineSchema", Optional};
    bool _isShow = false;
};

// Taps the first skill again and again.
class UIPartsSkillTapIcon final : public UIPartsSkillGuide {
public:
    static Task<Ptr<UIPartsSkillTapIcon>> Create(Ptr<SceneObject> transform, CancellationToken token);

protected:
    void OnAppear() override;

private:
    Serialized<Animator> _animator{"animator"};
};

// Explains the gauge of skills.
class UIPartsSkillWindow final : public UIPartsSkillGuide {
public:
    static Task<Ptr<UIPartsSkillWindow>> Create(Ptr<SceneObject> transform, CancellationToken token);
};

}  // namespace game::ui
