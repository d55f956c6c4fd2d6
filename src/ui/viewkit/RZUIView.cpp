#include "ui/viewkit/RZUIView.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/widget/Button.h"

namespace game::ui {

static const ComponentType<RZUIView> s_view;

bool RZUIComponent::Hidden() const { return !GetSceneObject()->IsActiveSelf(); }
void RZUIComponent::SetHidden(bool hidden) { GetSceneObject()->SetActive(!hidden); }

void RZUIView::Initialize() {
    if (_initialized) return;
    ExecuteInitialize();
    _initialized = true;
}

Ptr<Rectangle> RZUIView::LayoutRect() const { return RectangleOf(*this); }

Ptr<CanvasGroup> RZUIView::ViewGroup() const {
    if (!_viewGroup) _viewGroup = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    return _viewGroup;
}

float RZUIView::Alpha() const { return ViewGroup()->Alpha(); }
void RZUIView::SetAlpha(float alpha) { ViewGroup()->SetAlpha(alpha); }

bool RZUIView::Interactable() const { return ViewGroup()->IsInteractable(); }
void RZUIView::SetInteractable(bool interactable) {
    _interactableCount = std::max(0, _interactableCount + (interactable ? -1 : 1));
    ViewGroup()->SetInteractable(_interactableCount < 1);
}

bool RZUIView::BlockRaycast() const { return ViewGroup()->BlocksTouches(); }
void RZUIView::SetBlockRaycast(bool block) {
    _blockRaycastCount = std::max(0, _blockRaycastCount + (block ? -1 : 1));
    ViewGroup()->SetBlocksTouches(_blockRaycastCount < 1);
}

bool RZUIView::UserInteraction() const {
    if (_isDestroyProcess) return false;
    return !_block || !_block->IsActiveSelf();
}
void RZUIView::SetUserInteraction(bool enabled) {
    if (_isDestroyProcess) return;
    if (!_block) {
        _block = SceneObject::Create("Blocking", GetSceneObject());
        _block->AddComponent<Image>()->SetColor(Color{0, 0, 0, 0});
        _block->AddComponent<EventTrigger>();
        RectangleOf(*_block)->Stretch();
    }
    _block->SetAsLastSibling();
    _block->SetActive(!enabled);
}

void RZUIView::SetParentAsLastSiblingAndFit(const RZUIView& parent) {
    const auto object = GetSceneObject();
    object->SetParent(parent.GetSceneObject(), false);
    object->SetAsLastSibling();
    const auto rectangle = LayoutRect();
    rectangle->SetLocalScale(Vector3::One);
    rectangle->Stretch();
}

void RZUIView::OnDestroyed() {
    _isDestroyProcess = true;
    RZUIComponent::OnDestroyed();
    if (const auto delegate = _lifecycleDelegate) delegate->ViewDidUnload();
}

Ptr<RZUIView> FindEnclosingView(const RZUIView& view) {
    return view.GetSceneObject()->GetComponentInParent<RZUIView>(true);
}

bool RZRectHelper::IsInScreen(const Rectangle::Corners& worldCorners,
                              const Rectangle::Corners& targetWorldCorners) {
    return std::ranges::all_of(targetWorldCorners, [&](const Vector3& corner) {
        return corner.x >= worldCorners[0].x && corner.x <= worldCorners[2].x &&
               corner.y >= worldCorners[0].y && corner.y <= worldCorners[1].y;
    });
}

}  // namespace game::ui
