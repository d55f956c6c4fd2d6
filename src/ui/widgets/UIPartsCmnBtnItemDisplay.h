#pragma once

#include "ui/widgets/UIButton.h"

namespace game::ui {

enum class DisplayMode { Valid, Invalid };

// A start button with its price: what is used, what the player has, and a line that tells whether it is
// enough.
class UIPartsCmnBtnItemDisplay final : public UIButton {
public:
    void Change(DisplayMode mode);
    void SetLeftText(std::string_view text);
    void SetRightText(std::string_view text);

private:
    Serialized<SceneObject> _subTextInvalid{"subTextInvalid"}, _subTextValid{"subTextValid"};
    Serialized<platform::Label> _leftText{"leftText"}, _rihgtText{"rihgtText"};
};

}  // namespace game::ui
