#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
class MstConst;
}

namespace game::ui {

struct ITapInterrupter;

struct ITutorialTapInterrupter {
    static constexpr const char* DefaultDuration = "TUTORIAL_TAP_INTERRUPTER_DURATION";

    virtual ~ITutorialTapInterrupter() = default;
    // No tap reaches the UI canvas for as many seconds as the master constant says.
    virtual Task<> Interrupt(CancellationToken token, std::string mstConstKey = DefaultDuration) = 0;
};

class TutorialTapInterrupter final : public Object, public Implements<ITutorialTapInterrupter> {
public:
    Task<> Interrupt(CancellationToken token, std::string mstConstKey) override;

    Inject<ITapInterrupter> TapInterrupter;
    Inject<data::MstConst> MstConst;
};

}  // namespace game::ui
