/*
 * Shows a modal hint after a defeat and reports which of its two buttons closed it. ViewDidLoad
 * builds the layout and hands it both actions; each ends in Leave, which stores the choice and
 * starts the dismissal. WaitSelectAndUnLoad waits for the unload and then reads that choice.
 */
#include "screens/battle/DefeatAttributeTipsViewController.h"

#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/Windows.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutDefeatAttributeTips> s_tips{"Prefabs/UI/InGame/Battle/UI_Layout_DefeatDialog"};

void UILayoutDefeatAttributeTips::Setup(Action onClose, Action onTransition) {
    _closeButton->SetButtonEventWithCancel({this, std::move(onClose)}, "onCloseUILayoutDefeatAttributeTips");
    _transitionButton->SetButtonEvent({this, std::move(onTransition)});
    const auto show = [](const Ptr<Label>& label, const char* key) {
        // An empty translation leaves the label with the text it already has.
        if (const auto text = Localization::Get(key); !text.empty()) label->SetText(text);
    };
    show(_title, "dlg_defeat_attribute_title");
    show(_text, "dlg_defeat_attribute_msg");
}

void UILayoutDefeatAttributeTips::SetImage(const std::string& path,
                                           const Ptr<assets::IBannerSource>& bannerSource) {
    // The source goes in first, since Setup asks for the image by its path.
    _image->Init(bannerSource);
    _image->Setup(path);
}

Task<> DefeatAttributeTipsViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    const auto layout = co_await ui::CreateWidget<UILayoutDefeatAttributeTips>(
        s_tips.Address(), View()->GetSceneObject(), ViewToken(),
        UILayoutDefeatAttributeTips::Action([this] { Leave(false); }),
        UILayoutDefeatAttributeTips::Action([this] { Leave(true); }));
    layout->SetImage("other/UI_Defeat_Attribute-000001.png", _bannerSource);
}

void DefeatAttributeTipsViewController::Leave(bool isTransition) {
    // Stored before the dismissal starts, because the waiting caller reads it once the view is
    // unloaded.
    _isTransition = isTransition;
    AsyncFlow::Run(Dismiss());
}

Task<bool> DefeatAttributeTipsViewController::WaitSelectAndUnLoad() {
    co_await WaitForUnload(Ref<DefeatAttributeTipsViewController>::Share(this));
    co_return _isTransition;
}

}  // namespace game::screens
