#include "ui/widgets/CommonDialogViewController.h"

#include "framework/async/AsyncFlow.h"
#include "platform/log/Log.h"
#include "platform/scene/Transform.h"

namespace game::ui {

Task<> CommonDialogViewController::ViewDidLoad() {
    co_await RZUIViewControllerOf<RZUIView>::ViewDidLoad();
    const auto& args = _arguments;
    const auto dialog = GameUIManager::GetInstance()->CreateAndOpenDialog(
        args.UIDialogModel, args.CallBack, args.CreateDialogFlag, View()->GetSceneObject());
    if (dialog) {
        dialog->IsCancelable = args.IsCancelable;
        if (args.AttachParts) args.AttachParts->SetParent(dialog->GetTransform(), false);
    } else {
        Log::Warning("A dialog could not be opened: " + args.UIDialogModel.Message);
    }
    AsyncFlow::Run(DismissAfter(dialog));
}

Task<> CommonDialogViewController::DismissAfter(Ptr<DialogBase> dialog) {
    const auto token = View()->GetCancellationToken();
    co_await wait::While([dialog] { return dialog && !dialog->IsOver(); }, LoopTiming::Update, token);
    co_await Dismiss();
}

}  // namespace game::ui
