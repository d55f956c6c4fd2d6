#include "screens/staging/TapFlag.h"

#include "framework/settings/AnimationParam.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {

bool TapFlag::IsActiveFlag() const { return _tapMoveFlag && _tapMoveFlag->IsActiveSelf(); }

void TapFlag::Initialize(const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    const auto resources = Cast<ui::IGameResourceSource>(battleResourceSource);
    const auto prefab = resources ? resources->GetMovePointFlag00Prefab() : nullptr;
    if (!prefab) return;
    _rootObject = SceneObject::Create("TapFlag");
    _tapMoveFlag = Clone(*prefab, _rootObject);
    _tapMoveFlagAnim = _tapMoveFlag->GetComponentInChildren<Animator>(true);
    _tapMoveFlag->SetActive(false);
    _onTapMoveFlag = false;
}

void TapFlag::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _tokenSourceFlagBuilding.Cancel();
    _tokenSourceFlagEnd.Cancel();
    Destroy(_rootObject);
    _onTapMoveFlag = _onBuildFlag = false;
}

void TapFlag::UpdatePosition(const Vector3& position) {
    if (!IsObjectNull()) _rootObject->GetTransform()->SetPosition({position.x, 0, position.z});
}

void TapFlag::SetFlagInGame(const Vector3& position) {
    if (IsObjectNull()) return;
    UpdatePosition(position);
    _tapMoveFlag->SetActive(false);
    _tokenSourceFlagBuilding.Cancel();
    _tokenSourceFlagEnd.Cancel();
    _onTapMoveFlag = true;
    _onBuildFlag = false;
}

void TapFlag::SetFlagBuildInGame() {
    if (!std::exchange(_onTapMoveFlag, false) || IsObjectNull()) return;
    _tapMoveFlag->SetActive(true);
    AsyncFlow::CancellableTaskRun(
        _tokenSourceFlagBuilding, [this](CancellationToken token) { return Build(std::move(token)); },
        GetCancellationToken());
}

void TapFlag::StopFlagInGame() {
    if (IsObjectNull()) return;
    AsyncFlow::CancellableTaskRun(
        _tokenSourceFlagEnd, [this](CancellationToken token) { return TakeAway(std::move(token)); },
        GetCancellationToken());
}

void TapFlag::HideFlag() {
    if (IsActiveFlag()) _tapMoveFlag->SetActive(false);
}

Task<> TapFlag::Build(CancellationToken token) {
    co_await Play(AnimationParam::AnimatorHash_TapFlag_In, token);
    if (!_tapMoveFlagAnim) co_return;
    _tapMoveFlagAnim->Play(AnimationParam::AnimatorHash_TapFlag_Idle, 0);
    _onBuildFlag = true;
}

Task<> TapFlag::TakeAway(CancellationToken token) {
    co_await GetAppTask().FastWaitUntil([this] { return _onBuildFlag; }, token);
    if (IsObjectNull()) co_return;
    co_await Play(AnimationParam::AnimatorHash_TapFlag_Out, token);
    if (!_tapMoveFlag) co_return;
    _tapMoveFlag->SetActive(false);
    _onBuildFlag = false;
}

Task<> TapFlag::Play(int animatorHash, CancellationToken token) {
    _tapMoveFlagAnim->Play(animatorHash, 0);
    co_await GetAppTask().WaitUntil(
        [this, animatorHash] {
            return ui::AnimationUtility::CheckAnimatorPlayEnd(_tapMoveFlagAnim, animatorHash);
        },
        token);
}

}  // namespace game::screens
