#pragma once

#include "framework/async/Cancellation.h"
#include "platform/event/PointerEvent.h"
#include "platform/template/Serialized.h"

namespace game::ui {

// The sound of the button beside it. Switched off, the button is silent.
class UIButtonSePlayer final : public CancellationComponent, public IPointerClickHandler {
public:
    void PlaySe();
    void OnPointerClick(PointerEvent& event) override;

private:
    Serialized<std::string> _cueName{"cueName", "sys_tap_01"};
};

}  // namespace game::ui
