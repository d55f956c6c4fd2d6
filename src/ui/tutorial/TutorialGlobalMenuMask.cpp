#include "ui/tutorial/TutorialGlobalMenuMask.h"

#include "framework/objects/ComponentExtension.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/TopBackground.h"
#include "ui/widgets/UILayoutCmnFooter.h"

namespace game::ui {

static Ptr<UILayoutCmnFooter> FindFooter() {
    for (const auto& root : FindRootObject()) {
        if (const auto footer = root->GetComponentInChildren<UILayoutCmnFooter>()) return footer;
    }
    return nullptr;
}

// A still copy of the footer, where the footer is.
static Ptr<UILayoutCmnFooter> CopyOver(const UILayoutCmnFooter& footer, const Ptr<SceneObject>& parent) {
    const auto copy = Clone(*footer.GetSceneObject(), parent)->GetComponent<UILayoutCmnFooter>();
    copy->Setup();
    if (const auto animator = copy->GetComponent<Animator>()) animator->SetEnabled(false);
    const auto original = RectangleOf(footer), place = RectangleOf(*copy);
    place->SetSizeDelta(original->SizeDelta());
    ScreenPlacement::PlaceOver(*place, original);
    return copy;
}

// It keeps its place and size, whatever it is put below.
static void Move(Rectangle& part, const Ptr<SceneObject>& parent) {
    constexpr Vector2 c_middle{0.5f, 0.5f};
    const auto size = part.Size();
    const auto position = part.Position();
    part.GetSceneObject()->SetParent(parent);
    part.SetAnchors(c_middle, c_middle);
    part.SetSize(size);
    part.SetPosition(position);
}

Task<AutoReleaseHandle> TutorialGlobalMenuMask::CreateUnMask(Ptr<RZUICanvas> canvas,
                                                             GlobalUICategory category) {
    const auto background = TopBgPresenter->ShowTopMostBackground();
    const auto footer = FindFooter();
    if (!footer) co_return background;

    const auto menu = SceneObject::Create("GlobalMenu", canvas->GetCanvas()->GetSceneObject());
    RectangleOf(*menu)->Stretch();
    const auto copy = CopyOver(*footer, menu);
    const auto button = copy->Buttons().at(static_cast<size_t>(category))->GetSceneObject();
    // It may have been opened in this very frame, and the copy doesn't hear of it.
    if (const auto lock = button->GetComponentInChildren<UILock>(true)) lock->SetLockEnable(false);
    Move(*RectangleOf(*button), menu);
    copy->GetSceneObject()->SetActive(false);  // the rest stays in the dark
    const auto balloon = footer->HideBalloon(category);
    const auto handle = OnRelease([background, menu, balloon] {
        if (background) background->Dispose();
        balloon->Dispose();
        if (menu) Destroy(menu);
    });
    co_await wait::Yield();
    if (menu) menu->SetAsLastSibling();
    co_return handle;
}

}  // namespace game::ui
