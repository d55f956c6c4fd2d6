#pragma once

#include "platform/container/Inject.h"
#include "ui/common/UILayers.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
class RZUICanvas;
struct ITopBGPresenter;
}  // namespace game::ui

namespace game::screens {

// Makes the screen on which the player states an age range.
struct IAgeSettingFactory {
    virtual ~IAgeSettingFactory() = default;
    virtual Ref<ui::RZUIViewController> Create(std::function<void()> onClickBackButton) = 0;
};

// Opens it over whoever sells something; ends when it has gone.
struct IAgeSettingViewOpener {
    virtual ~IAgeSettingViewOpener() = default;
    // With "isParentDissWhenBack" the back button closes the seller's screen too.
    virtual Task<> OpenOnSystemCanvas(Ptr<ui::RZUIViewController> parent,
                                      std::function<void()> onClickBackButton, bool isParentDissWhenBack) = 0;
};

class AgeSettingViewOpener final : public Object, public Implements<IAgeSettingViewOpener> {
public:
    Task<> OpenOnSystemCanvas(Ptr<ui::RZUIViewController> parent, std::function<void()> onClickBackButton,
                              bool isParentDissWhenBack) override;

private:
    Inject<IAgeSettingFactory> _ageSettingFactory;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUIBlur> _uiBlur{Optional};
    Inject<ui::ITopBGPresenter> _topBGPresenter{Optional};
    Inject<ui::RZUICanvas> _systemCanvas;
};

}  // namespace game::screens
