/*
 * Builds a bar with one button for each item and shows the screen whose button is tapped. A tap
 * goes from the button's action into the bar's event as an index, and from there to
 * SetSelectedIndex, which swaps the screens and then marks the item in the bar. Bar and controller
 * are tied by position alone: items, buttons and controllers share one order.
 */
#include "ui/legacy/UITab.h"

#include <algorithm>

#include "platform/content/DataAsset.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UITabItemPlaceholder> s_tabPlaceholderType;
static const ComponentType<UITabBarButtonItem> s_tabButtonType;
static const ComponentType<UITabBar> s_tabBarType;
static const ComponentType<UITabView> s_tabViewType;

void UITabItem::SetPlaceholder(const Ptr<UITabItemPlaceholder>& placeholder) {
    if (!placeholder) return;
    _title = placeholder->Title();
    _iconSprite = placeholder->IconSprite();
    placeholder->SetHidden(true);
}

void UITabBarButtonItem::SetIcon(const std::string& address) {
    if (!_optionalIcon) return Log::Warning("UITabBarItemButton : Icon image is not attached.");
    _optionalIcon->SetSprite(Ref<Sprite>::Share(Cast<Sprite>(LoadContent(address, TypeOf<Sprite>()))));
}

void UITabBar::OnCreated() {
    UIView::OnCreated();
    _tabBarItemTemplate->SetHidden(true);
}

void UITabBar::OnDestroyed() {
    UIView::OnDestroyed();
    for (const auto& button : _buttonItems) {
        if (button) button->SetOnClickAction(nullptr);  // it may lie elsewhere, and stay
    }
}

void UITabBar::SetItems(std::vector<Ref<UITabItem>> items) {
    _items = std::move(items);
    for (const auto& button : _buttonItems) {
        if (button) Destroy(button->GetSceneObject());
    }
    _buttonItems.clear();
    const auto& original = *_tabBarItemTemplate->GetSceneObject();
    for (size_t i = 0; i < _items.size(); ++i) {
        const auto button = Clone(original, original.Parent())->GetComponent<UITabBarButtonItem>();
        button->GetButton()->SetTitle(_items[i]->Title());
        if (!_items[i]->IconSprite().empty()) button->SetIcon(_items[i]->IconSprite());
        button->SetHidden(false);
        // Captures the bar itself, which is why OnDestroyed takes the actions away from the
        // buttons.
        button->SetOnClickAction([this, index = static_cast<int>(i)] { _itemEvent.Raise(index); });
        _buttonItems.push_back(button);
    }
}

void UITabBar::Toggle(const Ptr<UITabItem>& item, bool isOn) {
    const auto place = std::ranges::find(_items, item);
    // An item the bar doesn't hold is passed over, such as a selected one from before the last
    // SetItems. The position in _items serves for _buttonItems too, as SetItems fills both in
    // step.
    if (item && place != _items.end())
        _buttonItems[static_cast<size_t>(place - _items.begin())]->SetToggleOn(isOn);
}

void UITabBar::SetSelectedItem(Ptr<UITabItem> item) {
    Toggle(_selectedItem, false);
    _selectedItem = std::move(item);
    Toggle(_selectedItem, true);
}

void UITabController::ViewDidLoad() {
    ActualView()->TabBar()->ItemTapEvent().Subscribe(this, [this](int index) { SetSelectedIndex(index); });
}

void UITabController::SetViewControllers(std::vector<Ref<UIViewController>> controllers) {
    const auto view = ActualView();
    std::vector<Ref<UITabItem>> items;
    _viewControllers.clear();
    for (const auto& controller : controllers) {
        // View() comes first: loading the view creates the TabBarItem that is read below.
        controller->View()->GetSceneObject()->SetParent(view->ContentsTransform(), false);
        // The list is still empty for the first controller, so that one is shown and the others
        // are hidden.
        controller->View()->SetHidden(!_viewControllers.empty());
        AddChild(controller);
        // Set after AddChild, which clears it when the controller leaves an earlier parent.
        controller->TabController = this;
        _viewControllers.emplace_back(controller);
        items.push_back(controller->TabBarItem);
    }
    _selectedIndex = 0;
    view->TabBar()->SetItems(std::move(items));
    if (controllers.empty()) return;
    view->TabBar()->SetSelectedItem(controllers.front()->TabBarItem);
    controllers.front()->BeginAppearanceTransition(true, false);
    controllers.front()->EndAppearanceTransition();
}

void UITabController::SetSelectedIndex(int index) {
    if (index == _selectedIndex) return;
    // Here at() throws for an index out of range, -1 included, before anything has changed.
    const auto &prev = _viewControllers.at(static_cast<size_t>(_selectedIndex)),
               &next = _viewControllers.at(static_cast<size_t>(index));
    _selectedIndex = index;
    SwitchViewController(*prev, *next);
    ActualView()->TabBar()->SetSelectedItem(next->TabBarItem);
}

// The old screen is hidden only after its calls, and the new one is shown before its own, because
// these calls are passed on only to children whose views are active in the scene.
void UITabController::SwitchViewController(UIViewController& prev, UIViewController& next) {
    prev.BeginAppearanceTransition(false, false);
    prev.EndAppearanceTransition();
    prev.View()->SetHidden(true);
    next.View()->SetHidden(false);
    next.BeginAppearanceTransition(true, false);
    next.EndAppearanceTransition();
}

}  // namespace game::ui::legacy
