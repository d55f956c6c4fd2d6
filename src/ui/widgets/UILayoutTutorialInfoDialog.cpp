#include "ui/widgets/UILayoutTutorialInfoDialog.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UISnapScrollPager.h"

namespace game::ui {

static const Template<UILayoutTutorialInfoDialog> s_infoDialog{
    "Prefabs/UI/Common/UI_Layout_Tutorial_InfoDialog"};
static const Template<UILayoutTutorialInfoDialog> s_largeInfoDialog{
    "Prefabs/UI/Common/UI_Layout_Tutorial_InfoDialog_Lsize"};

void UILayoutTutorialInfoDialog::Setup(const data::UITutorialTipsDialogModel& model, CreateDialogFlag flags,
                                       Ptr<ITapGuard> tapArea, Ptr<IUIBlur> uiBlur,
                                       Ptr<assets::IBannerSource> bannerSource) {
    SetupWindow(flags, std::move(tapArea), std::move(uiBlur), false);
    _model = model;
    _image->Init(std::move(bannerSource));
    _pager->CreateDots(static_cast<int>(_model.TutorialTipsList.size()));
    _negativeButton->Set(Localization::Get("dlg_tutorial_tips_btn_back"), {this, [this] { GoBack(); }});
    _positiveButton->SetButtonEvent({this, [this] { GoOn(); }});
    ShowPage(1);
}

void UILayoutTutorialInfoDialog::ShowPage(int page) {
    _pageCount = page;
    IsCancelable = page > 1;
    const auto tips = _model.GetPage(page);
    SetTexts(tips.TitleText, tips.MessageText);
    _image->Setup(tips.ImagePath);
    _pager->SetPage(page - 1);
    _negativeButton->GetSceneObject()->SetActive(_model.TutorialTipsList.size() > 1);
    _negativeButton->SetGrayOut(page == 1);
    _positiveButton->SetText(Localization::Get(page < _model.MaxPage() ? "dlg_tutorial_tips_btn_next"
                                                                       : "dlg_tutorial_tips_btn_close"));
}

void UILayoutTutorialInfoDialog::GoBack() {
    if (_pageCount > 1) ShowPage(_pageCount - 1);
}
void UILayoutTutorialInfoDialog::GoOn() {
    if (_pageCount >= _model.MaxPage()) return Finish();
    ShowPage(_pageCount + 1);
}

bool UILayoutTutorialInfoDialog::Cancel() {
    if (_pageCount <= 1) return DialogWindow::Cancel();
    _negativeButton->Button()->Click();
    return true;
}

}  // namespace game::ui
