#pragma once

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

namespace game::screens {

struct ICommonWireFrame;

// What the law of one country wants to be told beside everything that costs money.
struct LegalNotice {
    static bool IsNeeded();
    static Task<> Show(Ptr<ICommonWireFrame> commonWireFrame, Ptr<ui::RZUIViewController> parent);
};

}  // namespace game::screens
