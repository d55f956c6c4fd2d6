#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game::ui {

class UIButton;
class UISimpleBar;

// The stamina in the header: a gauge, what is left until the next point, and a button to recover.
class UIStamina final : public Component {
public:
    void Init();
    void SetTimerTxt(std::string_view txt);
    void SetCapacityTxt(std::string_view txt);
    void SetGauge(float normalize);  // 0 to 1
    void SetInteractableWithGray(bool b);

    std::function<void()> OnClick;

private:
    Serialized<UISimpleBar> _bar{"bar"};
    Serialized<UIButton> _button{"button"};
    Serialized<Label> _counter{"counter"};
    Serialized<Label> _stamina{"stamina"};
};

}  // namespace game::ui
