/*
 * Fills the sort and filter dialog from the saved setting and turns touches into callbacks. Setup
 * walks the sort types and then the filters, gives each button its shown state and binds it to
 * OnSelectedSort or OnSelectedFilter; the reset button goes to OnReset. A sort button lets one
 * press be told at most once, as a tap or as a long press. The callbacks are looked up when the
 * touch comes, so the owner may assign them before or after Setup.
 */
#include "ui/widgets/UIDialogPartsCmnSort.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/HeardTaps.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UIDialogPartsCmnSort> s_cmnSort{"Prefabs/UI/Common/UI_Parts_CmnSort"};
static const Template<UIDialogPartsCmnSort> s_gachaPickupFilter{
    "Prefabs/UI/Common/UI_Parts_GachaPickupFilter"};
static const Template<UISortButton> s_sortButton{"Prefabs/UI/Common/UI_Parts_SortButton"};

// A button

void UISortButton::Setup(int number, Order order, bool enable) {
    // Clearing first makes Setup repeatable: a second call replaces the listeners instead of
    // adding to them, so a tap isn't told twice. It also drops whatever others had subscribed to
    // these events.
    const auto listen = [this](Event<>& event, std::function<void()> listener) {
        event.Clear();
        event.Subscribe(this, std::move(listener));
    };
    // A press arms the button, and the first of click-up or long press disarms it. After a long
    // press, the click-up on letting go finds the flag false and tells nothing.
    listen(_button->OnDown(), [this] { _isExecuteOnce = true; });
    listen(_button->OnClickUp(), [this] { Tell(&UISortButton::OnSelected); });
    listen(_button->OnLongPressed(), [this] { Tell(&UISortButton::OnLongPressed); });
    SetNumber(number);
    SetOrder(order);
    _button->Setup(enable);
}
void UISortButton::Tell(std::function<void()> UISortButton::*action) {
    // The flag is taken before the action is looked at, so a press is used up even when no
    // callback is set.
    if (std::exchange(_isExecuteOnce, false) && this->*action)
        HeardTaps::Follow(_button->GetSceneObject(), this->*action);
}

void UISortButton::SetNumber(int num) {
    // Both 0 and -1 hide the number; the text is still written, but under a hidden object.
    _numberObj->SetActive(num > 0);
    data::UIUtility::SetText(_numberText, data::UIUtility::NumToString(num));
}
void UISortButton::SetOrder(Order order) {
    _upArrow->SetActive(order == Order::Asc);
    _downArrow->SetActive(order == Order::Desc);
}
void UISortButton::ChangeState(bool enable) { _button->ChangeState(enable, false, true); }
// Resets only what is shown. OnSelected, OnLongPressed and the listeners stay, so the button still
// answers presses.
void UISortButton::Clear() {
    SetNumber(-1);
    SetOrder(Order::None);
    _button->Clear();
}

// All of them

Task<Ptr<UIDialogPartsCmnSort>> UIDialogPartsCmnSort::Create() {
    // Choosing a pickup gets its own prefab. Both prefabs carry the same component, so the code
    // below must cope with parts that only one of them has.
    const bool isOnlyFiltered =
        VignetteSortFilterSettingGlobal::WindowType() == SortFilterWindowType::GachaSelectPickup;
    return CreateWidget<UIDialogPartsCmnSort>((isOnlyFiltered ? s_gachaPickupFilter : s_cmnSort).Address(),
                                              nullptr);
}

void UIDialogPartsCmnSort::Setup() {
    const auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    const auto orderOf = [](bool isAscending) {
        return isAscending ? UISortButton::Order::Asc : UISortButton::Order::Desc;
    };
    // _Max is only the end mark. Types without a button are skipped, so a layout may have fewer
    // buttons than there are types.
    for (auto type = SortType::Rarity; type != SortType::_Max; type = SortType(int(type) + 1)) {
        const auto button = GetButton(type);
        if (!button) continue;
        // The primary condition is tested first: if both conditions name the same type, its button
        // shows 1 and no button shows 2.
        if (type == setting.PrimarySortCondition) {
            button->Setup(1, orderOf(setting.IsPrimarySortAscending), true);
        } else if (type == setting.SecondarySortCondition) {
            button->Setup(2, orderOf(setting.IsSecondarySortAscending), true);
        } else {
            button->Setup(0, UISortButton::Order::None, false);
        }
        // Makes the tap and the long-press callback from one body; they differ only in
        // isLongPress. Type and button are copied, since the loop variables are gone by the time
        // of a touch.
        const auto tell = [this, type, button](bool isLongPress) {
            return [=, this] {
                if (OnSelectedSort) OnSelectedSort(type, button, isLongPress);
            };
        };
        button->OnSelected = tell(false);
        button->OnLongPressed = tell(true);
    }
    for (const auto& filter : Filters()) {
        GameUIManager::GetInstance()->SetButtonEvent(
            filter.button, {this, [this, filter] {
                                if (OnSelectedFilter)
                                    OnSelectedFilter(filter.type, filter.element, filter.button);
                            }});
        filter.button->Setup(FilterUtility::GetFilter(filter.type, filter.element));
    }
    GameUIManager::GetInstance()->SetButtonEvent(_resetButton, {this, [this] {
                                                                    if (OnReset) OnReset();
                                                                }});
}

// Pairs each filter button with what it filters, for Setup and Clear alike. Buttons the prefab
// lacks are erased at the end, so callers may use filter.button without a check.
std::vector<UIDialogPartsCmnSort::Filter> UIDialogPartsCmnSort::Filters() const {
    std::vector<Filter> filters{{FilterType::ShortAttackRange, {}, _shortAttackRange},
                                {FilterType::MiddleAttackRange, {}, _middleAttackRange},
                                {FilterType::LongAttackRange, {}, _longAttackRange},
                                {FilterType::TrainingOnly, {}, _materialOnly}};
    // Elements count from 1 while the list counts from 0: _elements[0] gets element 1,
    // _elements[3] gets element 4. The order of the list in the prefab therefore matters.
    for (size_t i = 0; i < _elements.size(); ++i)
        filters.push_back({FilterType::Element, static_cast<EnumElementType>(i + 1), _elements[i]});
    std::erase_if(filters, [](const Filter& filter) { return !filter.button; });
    return filters;
}

Ptr<UISortButton> UIDialogPartsCmnSort::GetButton(SortType type) const {
    // A type with value 3 is found at index 2. Value 0 wraps round to the largest size_t, fails
    // the size check and gives null.
    const auto index = static_cast<size_t>(type) - 1;  // None becomes the greatest
    return index < _sortButtons.size() ? _sortButtons[index] : nullptr;
}
void UIDialogPartsCmnSort::SetActiveButton(SortType type, bool isActive) {
    if (const auto button = GetButton(type)) button->GetSceneObject()->SetActive(isActive);
}

void UIDialogPartsCmnSort::Clear() {
    for (const auto& button : _sortButtons) {
        if (button) button->Clear();
    }
    for (const auto& filter : Filters()) filter.button->Clear();
}

}  // namespace game::ui
