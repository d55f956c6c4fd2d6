#pragma once

#include <functional>
#include <vector>

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/common/VignetteSortFilter.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace game::ui {

class ExSwitchButton;

// A value that lists can be sorted by: which place it has among them, and which way it goes. A touch is
// either a tap or a long press.
class UISortButton final : public CancellationComponent {
public:
    enum class Order { None = 0, Asc = 1, Desc = 2 };

    void Setup(int number, Order order, bool enable);
    void SetNumber(int num);  // 1 for the first value, 2 for the second; below 1 none
    void SetOrder(Order order);
    void ChangeState(bool enable);
    void Clear();

    std::function<void()> OnSelected, OnLongPressed;

private:
    void Tell(std::function<void()> UISortButton::*action);

    Serialized<ExSwitchButton> _button{"button"};
    Serialized<SceneObject> _numberObj{"numberObj"};
    Serialized<Label> _numberText{"numberText"};
    Serialized<SceneObject> _upArrow{"upArrow"}, _downArrow{"downArrow"};
    bool _isExecuteOnce = false;  // pressed, and nothing told yet
};

// What is in the dialog that sorts and filters lists. It shows the setting and tells of taps, and changes
// nothing itself.
class UIDialogPartsCmnSort final : public CancellationComponent {
public:
    static Task<Ptr<UIDialogPartsCmnSort>> Create();  // lies nowhere yet
    void Setup();

    Ptr<UISortButton> GetButton(SortType type) const;  // none when there is no such button
    void SetActiveButton(SortType type, bool isActive);
    void Clear();  // all off

    std::function<void(SortType type, const Ptr<UISortButton>& button, bool isLongPress)> OnSelectedSort;
    std::function<void(FilterType type, EnumElementType element, const Ptr<ExSwitchButton>& button)>
        OnSelectedFilter;
    std::function<void()> OnReset;

private:
    struct Filter {
        FilterType type;
        EnumElementType element;
        Ptr<ExSwitchButton> button;
    };
    std::vector<Filter> Filters() const;  // those that are there

    Serialized<std::vector<UISortButton>> _sortButtons{"sortButtons"};  // from SortType::Rarity on
    Serialized<ExSwitchButton> _shortAttackRange{"shortAttackRange", Optional};
    Serialized<ExSwitchButton> _middleAttackRange{"middleAttackRange", Optional};
    Serialized<ExSwitchButton> _longAttackRange{"longAttackRange", Optional};
    Serialized<std::vector<ExSwitchButton>> _elements{"elements"};  // from Green on
    Serialized<ExSwitchButton> _materialOnly{"materialOnly", Optional};
    Serialized<Button> _resetButton{"resetButton"};
};

}  // namespace game::ui
