#pragma once

#include "framework/Platform.h"
#include "ui/widgets/DialogWindow.h"

namespace game::assets {
struct IBannerSource;
}

namespace game::ui {

class UIButton;
class UIPartsCommonBanner;
class UISnapScrollPager;

// Explains something in pages. The back key goes back a page; the last page's button closes it.
class UILayoutTutorialInfoDialog final : public DialogWindow {
public:
    void Setup(const data::UITutorialTipsDialogModel& model, CreateDialogFlag flags, Ptr<ITapGuard> tapArea,
               Ptr<IUIBlur> uiBlur, Ptr<assets::IBannerSource> bannerSource);
    bool Cancel() override;

private:
    void ShowPage(int page);
    void GoBack();
    void GoOn();

    Serialized<UIPartsCommonBanner> _image{"image"};
    Serialized<UISnapScrollPager> _pager{"pager"};
    Serialized<UIButton> _negativeButton{"negativeButton"};
    Serialized<UIButton> _positiveButton{"positiveButton"};
    data::UITutorialTipsDialogModel _model;
    int _pageCount = 1;  // the page that is shown, from 1
};

}  // namespace game::ui
