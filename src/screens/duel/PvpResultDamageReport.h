#pragma once

#include "screens/windows/CommonWindow.h"
#include "usecases/battles/ResultInfos.h"

namespace game::screens {

class UILayoutPvpResultDamageReportWindow;

// Who of both parties has dealt most damage.
class PvpResultDamageReportViewController final : public CommonWindow {
public:
    struct Party {
        std::string Name;
        std::vector<usecases::InGamePvPResultCharacterInfo> Characters;
    };
    struct Args {
        Party Player, Friend;
    };
    explicit PvpResultDamageReportViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
