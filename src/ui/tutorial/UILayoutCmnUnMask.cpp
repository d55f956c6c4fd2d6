/*
 * Lays a cover over the screen and cuts a hole in it where the target is. Create makes the overlay
 * first, then the optional hole as its child, and gives both to SetUnMaskRect, which can be called
 * again later to move the hole. The current hole is held in one member, which a new one replaces.
 */
#include "ui/tutorial/UILayoutCmnUnMask.h"

#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutCmnUnMask> s_cmnUnMask{"Prefabs/UI/Common/UI_Layout_CmnUnMask"};

Task<Ptr<UILayoutCmnUnMask>> UILayoutCmnUnMask::Create(Ptr<SceneObject> parent, Ptr<Rectangle> target,
                                                       CancellationToken token, std::string unMaskPath,
                                                       Vector2 offset) {
    const auto overlay =
        co_await CreateWidget<UILayoutCmnUnMask>(s_cmnUnMask.Address(), std::move(parent), token);
    if (!overlay) co_return nullptr;
    Ptr<SceneObject> unMaskObject;
    if (!unMaskPath.empty())
        unMaskObject = co_await InstantiateWidget(std::move(unMaskPath), overlay->GetSceneObject(), token);
    // The overlay may have been destroyed while the hole was loading, so it is checked again
    // before use.
    if (!overlay) co_return nullptr;
    overlay->SetUnMaskRect(target, unMaskObject, offset);
    co_return overlay;
}
Task<Ptr<UILayoutCmnUnMask>> UILayoutCmnUnMask::Create(const Ptr<RZUICanvas>& systemWindow,
                                                       Ptr<Rectangle> target, CancellationToken token,
                                                       std::string unMaskPath, Vector2 offset) {
    return Create(systemWindow->GetCanvas()->GetSceneObject(), std::move(target), std::move(token),
                  std::move(unMaskPath), offset);
}

void UILayoutCmnUnMask::SetUnMaskRect(const Ptr<Rectangle>& target, const Ptr<SceneObject>& unMaskObject,
                                      Vector2 offset) {
    if (unMaskObject) {
        // Has to come before the member is overwritten. The old hole is only hidden, not
        // destroyed; if the same object is given again, it is switched back on below.
        _unMaskObject->GetSceneObject()->SetActive(false);
        _unMaskObject = RectangleOf(*unMaskObject);
        unMaskObject->SetAsFirstSibling();
        unMaskObject->GetOrAddComponent<CanvasGroup>()->SetBlocksTouches(false);  // they are the target's
    }
    _unMaskObject->GetSceneObject()->SetActive(true);
    ScreenPlacement::PlaceOver(*_unMaskObject, target, {offset.x, offset.y, 0});
    // Without a target the hole keeps the size it has.
    if (target) _unMaskObject->SetSizeDelta(target->SizeDelta());
    _cover->SetHole(_unMaskObject);
}

void UILayoutCmnUnMask::Dispose() {
    // This makes a second call harmless once the overlay is gone.
    if (IsAlive()) Destroy(GetSceneObject());
}

}  // namespace game::ui
