#include "screens/home/CloudGuide.h"

#include "screens/windows/CheckBoxWindow.h"

namespace game::screens {

Task<> CloudGuideViewController::ViewDidLoad() {
    const auto layout = co_await UICommonCheckBoxWindow::Create(View()->GetSceneObject());
    if (!layout) co_return;
    layout->OnBack = [this] { Close(); };
    layout->OnExtraButton = [this] {
        Param.IsDoDig = true;
        Close();
    };
    layout->OnCheckBoxChanged = [this](bool isChecked) { Param.IsChecked = isChecked; };
    layout->Setup(_args.Model);
}

}  // namespace game::screens
