#pragma once

#include "data/view/DialogModels.h"
#include "platform/container/Inject.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

// Shows one common dialog as a page, which leaves with its dialog.
class CommonDialogViewController final : public RZUIViewControllerOf<RZUIView> {
public:
    struct Args {
        data::UIDialogModel UIDialogModel;
        ui::CreateDialogFlag CreateDialogFlag = {};
        DialogBase::Callback CallBack;  // has to finish the dialog when a button was tapped
        Ptr<Transform> AttachParts;     // more content inside the dialog
        bool IsCancelable = true;       // by the back key
    };

    explicit CommonDialogViewController(Args arguments) : _arguments(std::move(arguments)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> DismissAfter(Ptr<DialogBase> dialog);

    const Args _arguments;
};

}  // namespace game::ui
