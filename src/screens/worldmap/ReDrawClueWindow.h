#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/record/Fields.h"
#include "screens/worldmap/MapWindow.h"

namespace game::screens {

// Kept on the machine: whether the player still wants to be asked.
struct ReDrawWindowData {
    bool IsShowWindow = true;
    FIELDS(ReDrawWindowData, IsShowWindow)
};

// Asks whether an advertisement is worth other clues, and whether to ask again.
class ReDrawClueWindowViewController final : public MapWindow {
public:
    struct Args {
        bool DefaultCheckBox = false;
        bool NeedCancelTopPriority = false;  // the back key closes it before anything else
    };
    explicit ReDrawClueWindowViewController(Args args) : IsShowAgain(!args.DefaultCheckBox), _args(args) {}

    bool IsSelect = false;  // the player wants it
    bool IsShowAgain;

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
    AutoReleaseHandle _backKey;
};

}  // namespace game::screens
