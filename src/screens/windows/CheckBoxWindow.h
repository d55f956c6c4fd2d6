#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class Toggle;
}  // namespace platform
namespace game::ui {
class UIButton;
}

namespace game::screens {

struct CheckBoxWindowModel;

// A message with a box to tick, and a second button where there is something to do.
class UICommonCheckBoxWindow final : public CancellationComponent {
public:
    static Task<Ptr<UICommonCheckBoxWindow>> Create(Ptr<SceneObject> parent);
    void Setup(const CheckBoxWindowModel& model, bool isChecked = false);

    std::function<void()> OnBack, OnExtraButton;  // the back key is the first one
    std::function<void(bool)> OnCheckBoxChanged;

private:
    void Bind();

    Serialized<ui::UIButton> _backButton{"backButton"}, _extraButton{"extraButton"};
    Serialized<Toggle> _checkBox{"checkBox"};
    Serialized<Label> _checkBoxText{"checkBoxText"}, _messageText{"messageText"};
};

}  // namespace game::screens
