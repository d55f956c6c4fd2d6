#pragma once

#include "framework/Platform.h"
#include "platform/math/Vector2.h"
#include "ui/widgets/DialogWindow.h"

namespace game::ui {

class UIButton;

// The game's one message box. A tapped button is told as an action with its index among the answers; whoever
// asked then finishes the dialog.
class UILayoutCmnDialog final : public DialogWindow {
public:
    void Setup(const data::UIDialogModel& param, CreateDialogFlag flags, Ptr<ITapGuard> tapArea,
               Ptr<IUIBlur> uiBlur, bool enableBg = false);
    void AttachParts(const Ptr<SceneObject>& parts);  // shows more content in it

    const std::vector<Ptr<UIButton>>& PositiveButtons() const { return _positiveButton; }

private:
    enum class Answer { Negative, Alert, Positive, SecondPositive, Setting, Close };
    static const std::vector<Answer>& AnswersOf(data::DialogButtonType type);  // in the order of their texts

    Ptr<UIButton> ButtonOf(Answer answer) const;
    void SetParam(const data::UIDialogModel& param);
    void Disable(Answer answer);
    void MakeRoom(Vector2 missing);  // what doesn't fit makes the dialog larger

    Serialized<UIButton> _negativeButton{"negativeButton"};
    Serialized<UIButton> _alertButton{"alertButton"};
    Serialized<std::vector<UIButton>> _positiveButton{"positiveButton"};
    Serialized<UIButton> _settingButton{"settingButton"};
    Serialized<UIButton> _closeButton{"closeButton"};  // a cross in the corner
    Serialized<SceneObject> _partsPoint{"partsPoint"};
    bool _enableParts = false;
};

}  // namespace game::ui
