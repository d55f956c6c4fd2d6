#include "ui/widgets/CommonDialogViewController.h"

#include "assets/loader/ResourceLoader.h"

namespace game::ui {

Task<> CommonDialogViewController::ViewDidLoad() {
    const auto view = View();
    _template = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/Common/UI_Layout_CmnDialog", view->GetCancellationToken());
    view->ThrowIfCancellationRequested();
    Ptr<UILayoutCmnDialog> dialog;
    if (_template) {
        const auto original = _template->GetOriginal(assets::HolderCollectionType::NoCollection);
        dialog = DialogBase::Create<UILayoutCmnDialog>(original, view->GetSceneObject(), 0);
        dialog->SetCallback(_arguments.CallBack);
        dialog->Setup(_arguments.UIDialogModel, _arguments.CreateDialogFlag, TapGuard, UiBlur);
        if (_arguments.AttachParts) dialog->AttachParts(_arguments.AttachParts->GetSceneObject());
        dialog->StartDisplay();
        dialog->IsCancelable = _arguments.IsCancelable;
        UIManager::GetInstance()->RegisterDialog(dialog);
    }
    AsyncFlow::Run(LeaveWith(dialog));
}

Task<> CommonDialogViewController::LeaveWith(Ptr<DialogBase> dialog) {
    co_await View()->GetAppTask().WaitUntil([dialog] { return !dialog || dialog->IsOver(); });
    co_await Dismiss();
}

}  // namespace game::ui
