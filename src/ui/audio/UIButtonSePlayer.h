#pragma once

#include "framework/async/Cancellation.h"
#include "platform/event/PointerEvent.h"
#include "platform/template/Serialized.h"

namespace game::ui {

// The sound of the button or toggle beside it, which is silent while it is switched off.
class UIButtonSePlayer final : public CancellationComponent, public IPointerClickHandler {
public:
    void PlaySe();
    bool IsOn() const;
    void OnPointerClick(PointerEvent& event) override;

private:
    Serialized<std::string> _cueName{"cueName", "sys_tap_01"};
};

}  // namespace game::ui
