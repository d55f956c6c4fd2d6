#include "scenes/ingame/MainGameUIManager.h"

#include "assets/image/BannerManager.h"
#include "framework/core/ServiceLocator.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/UILayoutCmnDialog.h"
#include "ui/widgets/UILayoutCmnToast.h"
#include "ui/widgets/UILayoutTutorialInfoDialog.h"

namespace game::scenes {

using namespace ui;

Task<Ptr<ICmnToastPresenter>> MainGameUIManager::CreateCmnToast() {
    if (!_systemCanvas) co_return nullptr;
    co_return co_await UILayoutCmnToast::Create(_systemCanvas->GetSceneObject());
}

template <class Dialog, class SetUp>
Ptr<DialogBase> MainGameUIManager::Open(const DialogTemplate& content, Callback callback, Flags flags,
                                        Ptr<SceneObject> parent, SetUp setUp) {
    UIRootHolderRef holder;
    if (!parent && HasFlag(flags, Flags::Topmost)) {
        parent = _systemCanvas->GetSceneObject();
    } else if (!parent) {
        holder = _uiLayerRoot->RequestPostCanvasRoot();
        parent = holder->Root();
    }
    const auto layout = content ? content->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    const auto dialog = Base()->CreateDialog<Dialog>(layout, parent, 0, std::move(callback));
    if (!dialog) return nullptr;
    setUp(*dialog);
    if (holder) {
        dialog->GetSceneObject()->template AddComponent<ServiceBinder>()->Setup(
            [holder] { holder->Dispose(); });
    }
    Base()->OpenDialog(dialog);
    return dialog;
}

Ptr<DialogBase> MainGameUIManager::CreateAndOpenDialogWithResourceContent(const DialogTemplate& content,
                                                                          const data::UIDialogModel& model,
                                                                          Callback callback, Flags flags,
                                                                          Ptr<SceneObject> parent) {
    return Open<UILayoutCmnDialog>(content, std::move(callback), flags, std::move(parent), [&](auto& dialog) {
        dialog.Setup(model, flags, _tapGuard, _uiBlur, true);
    });
}

Ptr<DialogBase> MainGameUIManager::CreateAndOpenTutorialTipsDialogWithResourceContent(
    const DialogTemplate& content, const data::UITutorialTipsDialogModel& model, Callback callback,
    Flags flags, Ptr<SceneObject> parent) {
    return Open<UILayoutTutorialInfoDialog>(
        content, std::move(callback), flags, std::move(parent),
        [&](auto& dialog) { dialog.Setup(model, flags, _tapGuard, _uiBlur, _bannerSource); });
}

Ptr<DialogBase> MainGameUIManager::CreateAndOpenDialog(const data::UIDialogModel& model, Callback callback,
                                                       Flags flags, Ptr<SceneObject> parent) {
    return CreateAndOpenDialogWithResourceContent(CmnDialogRC, model, std::move(callback), flags,
                                                  std::move(parent));
}
Ptr<DialogBase> MainGameUIManager::CreateAndOpenErrorDialog(const data::UIDialogModel& model,
                                                            Callback callback, Flags flags,
                                                            Ptr<SceneObject> parent) {
    return CreateAndOpenDialog(model, std::move(callback), flags, std::move(parent));
}
Ptr<DialogBase> MainGameUIManager::CreateAndOpenTutorialTipsDialog(
    const data::UITutorialTipsDialogModel& model, Callback callback, Flags flags, Ptr<SceneObject> parent) {
    return CreateAndOpenTutorialTipsDialogWithResourceContent(TutorialTipsDialogRC, model,
                                                              std::move(callback), flags, std::move(parent));
}
Ptr<DialogBase> MainGameUIManager::CreateAndOpenTutorialTipsLSizeDialog(
    const data::UITutorialTipsDialogModel& model, Callback callback, Flags flags, Ptr<SceneObject> parent) {
    return CreateAndOpenTutorialTipsDialogWithResourceContent(TutorialTipsLSizeDialogRC, model,
                                                              std::move(callback), flags, std::move(parent));
}

}  // namespace game::scenes
