/*
 * Treats the members below one scene object as a single hidden thing with one place for its
 * discovery effect. Coins are switched by the hide status and, once discovered, appear one after
 * another in a cancellable task; breakables get both calls passed on to them. Members are looked
 * up anew at each call, so none are cached here.
 */
#include "battle/field/HideGroups.h"

#include "battle/field/FieldBreakable.h"
#include "battle/field/FieldItem.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

Vector3 HideGroupController::GetDiscoverEffectPos() const {
    const auto positions = MemberPositions();
    if (positions.empty()) return {};
    const auto center = world::GameUtility::CalcCenterPos(positions);
    // The centre of scattered members may lie off the walkable area, so a point on the navmesh is
    // sought from there; failing that, the first member's position serves.
    return InGameNavMeshHelper::AllPath().SamplePosition(center, 5).value_or(positions.front());
}

template <class T>
static std::vector<Ptr<T>> GroupMembers(const HideGroupController& group) {
    return group.GetSceneObject()->GetComponentsInChildren<T>(true);
}
template <class T>
static std::vector<Vector3> GroupPositions(const HideGroupController& group) {
    std::vector<Vector3> positions;
    for (const auto& member : GroupMembers<T>(group)) positions.push_back(member->GetTransform()->Position());
    return positions;
}

// ---- Coins

std::vector<Vector3> CoinGroupController::MemberPositions() const {
    return GroupPositions<FieldItemController>(*this);
}

void CoinGroupController::OnUpdateHideStatus(HideStatus status) {
    const bool isHidden = IsHiddenStatus(status);
    for (const auto& coin : GroupMembers<FieldItemController>(*this)) {
        coin->SetHidden(isHidden);
        coin->SetHideTarget(IsHideTarget());
        coin->SetActiveObject(!isHidden);
    }
}

void CoinGroupController::OnDiscover() {
    // The lambda holds a bare this, so OnDestroyed must cancel _tokenSource to stop a running
    // ShowAll.
    AsyncFlow::CancellableTaskRun(_tokenSource,
                                  [this](CancellationToken token) { return ShowAll(std::move(token)); });
}

Task<> CoinGroupController::ShowAll(CancellationToken token) {
    for (const auto& coin : GroupMembers<FieldItemController>(*this)) {
        // The list was taken before the first wait, so a coin may have ended before its turn
        // comes.
        if (!coin) continue;
        co_await ui::EffectManager::GetInstance()->Play(ui::EffectType::Game, "HiddenOBJ_Appear_000",
                                                        coin->GetTransform()->Position(), {}, {}, token);
        // Checked again, because the coin can also end during its own effect.
        if (!coin) continue;
        coin->SetHidden(false);
        coin->SetActiveObject(true);
    }
}

void CoinGroupController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _tokenSource.Cancel();
}

// ---- Things to break

std::vector<Vector3> FieldBreakableGroupController::MemberPositions() const {
    return GroupPositions<FieldBreakableController>(*this);
}
void FieldBreakableGroupController::OnUpdateHideStatus(HideStatus status) {
    for (const auto& member : GroupMembers<FieldBreakableController>(*this))
        member->OnUpdateHideStatus(status);
}
void FieldBreakableGroupController::OnDiscover() {
    for (const auto& member : GroupMembers<FieldBreakableController>(*this)) member->OnDiscover();
}

}  // namespace game::battle
