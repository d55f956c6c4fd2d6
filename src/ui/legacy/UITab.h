/*
 * Defines a screen switcher in layers: items hold a title and an icon, the bar makes a button for
 * each and raises the index of a tap, and the controller keeps the screens and reacts to it.
 * Selecting through the bar only marks a button; to change the screen as well, go through the
 * controller.
 */
#pragma once

#include "ui/legacy/UINavigation.h"
#include "ui/legacy/UIToggleableImage.h"

namespace game::ui::legacy {

// A tab's title and icon, typed into the view of its screen.
class UITabItemPlaceholder final : public UIComponent {
public:
    const std::string& Title() const { return _titleText->Text(); }
    const std::string& IconSprite() const { return _iconSprite; }  // its address

private:
    Serialized<Label> _titleText{"titleText"};
    Serialized<std::string> _iconSprite{"iconSprite"};
};

class UITabItem final : public Object {
public:
    explicit UITabItem(std::string title, std::string iconSprite = {})
        : _title(std::move(title)), _iconSprite(std::move(iconSprite)) {}

    const std::string& Title() const { return _title; }
    const std::string& IconSprite() const { return _iconSprite; }
    // Replaces title and icon together, even by empty ones, and hides the placeholder. Null
    // changes nothing.
    void SetPlaceholder(const Ptr<UITabItemPlaceholder>& placeholder);

private:
    std::string _title;
    std::string _iconSprite;
};

class UITabBarButtonItem final : public UIBarButtonItem {
public:
    // False without an image, even after SetToggleOn(true).
    bool IsToggleOn() const { return _image && _image->IsToggleOn(); }
    void SetToggleOn(bool isOn) {
        if (_image) _image->SetToggleOn(isOn);
    }
    void SetIcon(const std::string& address);

private:
    Serialized<UIToggleableImage> _image{"image", Optional};
    Serialized<Image> _optionalIcon{"optionalIcon", Optional};
};

class UITabBar final : public UIView {
public:
    void SetItems(std::vector<Ref<UITabItem>> items);  // new buttons for all
    const std::vector<Ref<UITabItem>>& Items() const { return _items; }
    const std::vector<Ptr<UITabBarButtonItem>>& ButtonItems() const { return _buttonItems; }
    Ptr<UITabItem> SelectedItem() const { return _selectedItem; }
    void SetSelectedItem(Ptr<UITabItem> item);
    // Carries the index into Items(), also for the button that is selected already.
    Event<int>& ItemTapEvent() { return _itemEvent; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Toggle(const Ptr<UITabItem>& item, bool isOn);

    Serialized<UITabBarButtonItem> _tabBarItemTemplate{"tabBarItemTemplete"};
    std::vector<Ref<UITabItem>> _items;
    std::vector<Ptr<UITabBarButtonItem>> _buttonItems;
    // SetItems leaves it alone, so no new button is marked until SetSelectedItem is called.
    Ptr<UITabItem> _selectedItem;
    Event<int> _itemEvent;
};

class UITabView final : public UIView {
public:
    Ptr<UITabBar> TabBar() const { return _tabBar; }
    Ptr<SceneObject> ContentsTransform() const { return _contentsTransform; }

private:
    Serialized<UITabBar> _tabBar{"tabBar"};
    Serialized<SceneObject> _contentsTransform{"contentsTransform"};
};

// Shows one of several screens at a time, chosen by a bar.
class UITabController final : public UIViewControllerOf<UITabView> {
public:
    void SetViewControllers(std::vector<Ref<UIViewController>> controllers);  // begins with the first
    int SelectedIndex() const { return _selectedIndex; }
    void SetSelectedIndex(int index);

protected:
    void ViewDidLoad() override;
    // Reached when a screen in one of the tabs is dismissed; which one makes no difference.
    void DismissChildController(Ref<UIViewController>, bool animated, Completion completion) override {
        Dismiss(animated, std::move(completion));  // all of them go together
    }

private:
    static void SwitchViewController(UIViewController& prev, UIViewController& next);

    // In the order of the bar's buttons, since the index of a tap is used here as it comes.
    std::vector<Ptr<UIViewController>> _viewControllers;
    int _selectedIndex = 0;
};

}  // namespace game::ui::legacy
