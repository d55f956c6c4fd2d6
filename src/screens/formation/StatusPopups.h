#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/math/Vector3.h"
#include "platform/template/Serialized.h"

namespace platform {
class Button;
class Label;
}  // namespace platform
namespace game::data {
struct UserCharacter;
struct UserOrnament;
struct IBaseObjectStatus;
}  // namespace game::data
namespace game::ui {
class FormationIconUI;
}

// Small windows beside a character or an ornament that was touched: what it is, and what to do with it.
namespace game::screens {

// Hidden until it is shown.
class UIStatusPopupBase : public CancellationComponent {
public:
    class WindowInfo;
    enum class ConfirmType { PutOut = 0, PutIn = 1 };

    std::function<void()> OnSelectedPutOut, OnSelectedPutIn, OnSelectedDetail, OnCancel;

    // After the delay, unless it is hidden or shown again before.
    void Show(const Vector3& position, ConfirmType type, int delayMS);     // a place in the world
    void ShowFromAnchor(Vector2 position, ConfirmType type, int delayMS);  // one on the canvas
    void Hide();
    void SetButtonEnalble(bool enable);
    bool IsActive() const;

    void Setup();  // once, by whoever makes it

private:
    void ShowLater(ConfirmType type, int delayMS, std::function<void()> place);
    Task<> ShowAfter(ConfirmType type, int delayMS, std::function<void()> place, CancellationToken token);

    Serialized<Button> _putOutButton{"putOutButton"}, _putInButton{"putInButton"},
        _detailButton{"detailButton"};
    Serialized<WindowInfo> _windowS{"windowS"}, _windowL{"windowL"};
    AsyncFlow::CancellableTaskTokenSource _showCancellation;
};

// A window's frame, and the button all around that closes it.
class UIStatusPopupBase::WindowInfo final : public Component {
public:
    Ptr<SceneObject> Frame() const { return _frame; }
    Ptr<platform::Button> Button() const { return _button; }
    void SetActive(bool enable);

private:
    Serialized<SceneObject> _frame{"frame"};
    Serialized<platform::Button> _button{"button"};
};

class UIStatusPopupCharacter final : public UIStatusPopupBase {
public:
    static Task<Ptr<UIStatusPopupCharacter>> Create();  // none when the template has no popup

    void SetStatus(const data::UserCharacter& userCharacter);
    void SetStatus(const data::UserCharacter& userCharacter, const data::IBaseObjectStatus& status);
    void SetName(std::string_view name);
    void SetLevel(int level);
    void SetAttack(int attack);
    void SetDefense(int defense);
    void SetCharacterAnchorCount(int characterAnchorCount, EnumElementType element);

private:
    void SetKind(const data::UserCharacter& userCharacter);

    Serialized<Label> _name{"name"}, _level{"level"}, _attack{"attack"}, _defense{"defense"};
    Serialized<ui::FormationIconUI> _countIcon{"countIcon", Optional};
};

class UIStatusPopupOrnament final : public UIStatusPopupBase {
public:
    static Task<Ptr<UIStatusPopupOrnament>> Create();
    void SetStatus(const data::UserOrnament& ornament);

private:
    Serialized<Label> _name{"name"};
    Serialized<std::vector<Label>> _explains{"explains"};
};

}  // namespace game::screens
