#pragma once

#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::screens {

class AgeSettingViewController;

// Asks for the player's age over whoever sells something; ends when the screen has gone.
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
    Inject<IFactory<AgeSettingViewController>> _ageSettingFactory;
    Windows _windows;
};

}  // namespace game::screens
