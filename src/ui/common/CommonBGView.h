#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
}

namespace game::ui {

struct IBGViewDelegate;

// The animated background behind modals.
class CommonBGView final : public CancellationComponent {
public:
    void SetParent(const Ptr<SceneObject>& parent);
    void Enter();  // whoever still waits for its end hears of it now
    void Exit();   // and tells the delegate when it has played
    void SetDelegate(Ptr<IBGViewDelegate> bgViewDelegate) { _bgViewDelegate = std::move(bgViewDelegate); }

private:
    Task<> TellWhenGone();
    void TellDidDisappear();

    Serialized<Animator> _animator{"animator"};
    Ptr<IBGViewDelegate> _bgViewDelegate;
    bool _isLeaving = false;
};

}  // namespace game::ui
