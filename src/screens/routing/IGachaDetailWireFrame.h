#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

// Tells what a gacha may bring, over whoever has a ticket for it. Ends when the page has gone.
struct IGachaDetailWireFrame {
    virtual ~IGachaDetailWireFrame() = default;
    virtual Task<> ToGachaDetail(Ptr<ui::RZUIViewController> parent, std::string gachaId,
                                 std::string gachaTitle, std::string gachaInfoUrl) = 0;
};

}  // namespace game::screens
