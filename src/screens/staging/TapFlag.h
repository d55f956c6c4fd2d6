#pragma once

#include "battle/control/TapFlagEffect.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"

namespace platform {
class Animator;
}

namespace game::screens {

// The flag at the place where the party goes: it is planted, stands, and is taken away.
class TapFlag final : public CancellationComponent, public Implements<battle::ITapFlagPresenter> {
public:
    bool IsActiveFlag() const override;
    void Initialize(const Ptr<ui::IBattleResourceSource>& battleResourceSource) override;
    void UpdatePosition(const Vector3& position) override;
    void SetFlagInGame(const Vector3& position) override;
    void SetFlagBuildInGame() override;
    void StopFlagInGame() override;  // once it stands
    void HideFlag() override;

protected:
    void OnDestroyed() override;

private:
    bool IsObjectNull() const { return !_tapMoveFlag || !_tapMoveFlagAnim || !_rootObject; }
    Task<> Build(CancellationToken token);
    Task<> TakeAway(CancellationToken token);
    Task<> Play(int animatorHash, CancellationToken token);

    Ptr<SceneObject> _rootObject, _tapMoveFlag;
    Ptr<platform::Animator> _tapMoveFlagAnim;
    AsyncFlow::CancellableTaskTokenSource _tokenSourceFlagBuilding, _tokenSourceFlagEnd;
    bool _onTapMoveFlag = false;  // it has a place and isn't planted yet
    bool _onBuildFlag = false;    // it stands
};

}  // namespace game::screens
