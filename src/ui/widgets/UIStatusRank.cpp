/*
 * Shows one mark out of a row, the one that belongs to the rank, and tells where a rank's mark
 * stands.
 */
#include "ui/widgets/UIStatusRank.h"

#include <algorithm>

#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::ui {

static const Template<UIStatusRank> s_statusRank{"Prefabs/UI/Common/UI_Parts_StatusRank"};

Ptr<SceneObject> UIStatusRank::MarkOf(int rank) const {
    if (_rankObjects.empty()) return nullptr;
    // Ranks outside the row take its nearest end: with five marks, rank 7 gives index 4 and rank 0
    // gives index 0.
    return _rankObjects[std::clamp(rank, 1, static_cast<int>(_rankObjects.size())) - 1];
}

void UIStatusRank::Setup(int rank) {
    GetSceneObject()->SetActive(rank >= 1);
    if (rank < 1) return;
    const auto shown = MarkOf(rank);
    for (const auto& mark : _rankObjects) mark->SetActive(mark == shown);
}

Vector3 UIStatusRank::GetRankPosition(int rank) const {
    const auto mark = MarkOf(rank);
    return mark ? mark->GetTransform()->Position() : GetTransform()->Position();
}

}  // namespace game::ui
