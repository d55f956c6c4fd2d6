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
static Ptr<UILayoutCmnFooter> CopyOver(const UILayoutCmnFooter& footer, const RZUICanvas& window) {
    const auto copy =
        Clone(*footer.GetSceneObject(), window.GetCanvas()->GetSceneObject())->GetComponent<UILayoutCmnFooter>();
    copy->Setup();
    if (const auto animator = copy->GetComponent<Animator>()) animator->SetEnabled(false);
    const auto original = RectangleOf(footer), place = RectangleOf(*copy);
    ScreenPlacement::PlaceOver(*place, original);
    place->SetSizeDelta(original->SizeDelta());
    return copy;
}

Task<AutoReleaseHandle> TutorialGlobalMenuMask::CreateUnMask(Ptr<RZUICanvas> canvas, GlobalUICategory category) {
    const auto background = TopBgPresenter->ShowTopMostBackground(canvas->GetSceneObject());
    const auto footer = FindFooter();
    if (!footer) co_return background;

    const auto copy = CopyOver(*footer, *canvas);
    const auto tab = copy->Buttons().at(static_cast<size_t>(category))->GetSceneObject();
    // The rest of the menu hangs on its tab, which then lies over all of it.
    tab->SetParent(canvas->GetSceneObject());
    copy->GetSceneObject()->SetParent(tab);
    const auto handle = OnRelease([background, tab] {
        if (background) background->Dispose();
        if (tab) Destroy(tab);
    });
    co_await wait::Yield();
    if (tab) tab->SetAsLastSibling();
    co_return handle;
}

}  // namespace game::ui
