#pragma once

#include "screens/routing/IHomeWireFrame.h"
#include "screens/windows/CommonWindow.h"

namespace game::screens {

// Explains a cloud that no survey opens yet.
class CloudGuideViewController final : public CommonWindow {
public:
    struct Args {
        CheckBoxWindowModel Model;
    };
    explicit CloudGuideViewController(Args args) : _args(std::move(args)) {}

    CloudGuideParam Param;  // the answer

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
