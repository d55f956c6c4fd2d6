#pragma once

#include "ui/viewkit/RZUIViewController.h"
#include "ui/widgets/UILayoutCmnDialog.h"

namespace game::ui {

// Shows one common dialog as a modal, and goes when the dialog has gone, in whatever way:
//   const auto page = _dialogFactory->Create({...}); co_await parent->PresentModally(page);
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

    Inject<IUIBlur> UiBlur{Optional};
    Inject<ITapGuard> TapGuard{Optional};

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> LeaveWith(Ptr<DialogBase> dialog);

    const Args _arguments;
    assets::ResourceContentRef<SceneObject> _template;
};

}  // namespace game::ui
