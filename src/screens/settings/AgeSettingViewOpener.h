#pragma once

#include "screens/routing/Windows.h"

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
    Windows _windows;
};

}  // namespace game::screens
