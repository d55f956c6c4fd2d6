/*
 * Declares a navigation bar, the items that fill it and the controller that stacks screens below
 * it. A screen keeps its title and right button in a UINavigationItem, and the controller carries
 * those of the top screen over to the bar. Later title changes reach the bar through the item's
 * event. The navigation view holds the bar and a container for each pushed screen.
 */
#pragma once

#include "ui/legacy/UITitledButton.h"
#include "ui/legacy/UIViewController.h"

namespace game::ui::legacy {

class UIBarItem : public UIComponent {
public:
    const std::string& Tag() const { return _tag; }

private:
    Serialized<std::string> _tag{"tag"};
};

class UIBarButtonItem : public UIBarItem {
public:
    // Adds the button component to the scene object if it has none yet, so a call can change the
    // object.
    Ptr<UITitledButton> GetButton() const { return GetSceneObject()->GetOrAddComponent<UITitledButton>(); }
    void SetOnClickAction(std::function<void()> action);  // in place of the one before

private:
    // Held so that SetOnClickAction can end the former action.
    Subscription _clicked;
};

// A title that is typed into a view, shown there while no bar shows it.
class UINavigationItemPlaceholder final : public UIComponent {
public:
    // The label itself stores the text; there is no second copy to keep in step.
    const std::string& Title() const { return _titleText->Text(); }
    void SetTitle(const std::string& title) { _titleText->SetText(title); }

private:
    Serialized<Label> _titleText{"titleText"};
};

// What a screen gives to the bar above it.
class UINavigationItem final : public Object {
public:
    explicit UINavigationItem(Ptr<SceneObject> view) : _view(std::move(view)) {}

    const std::string& Title() const { return _title; }
    // Also writes to the placeholder, if there is one, and raises OnTitleChange.
    void SetTitle(std::string title);
    Ptr<UINavigationItemPlaceholder> Placeholder() const { return _placeholder; }
    void SetPlaceholder(Ptr<UINavigationItemPlaceholder> placeholder);
    Ptr<UIBarButtonItem> RightBarButtonItem() const { return _rightBarButtonItem; }
    void SetRightBarButtonItem(Ptr<UIBarButtonItem> item);  // it waits in the view, hidden
    Event<const std::string&>& OnTitleChange() { return _onTitleChange; }

private:
    // Where the right button is parked while the bar does not show it; once this is gone, the
    // button is not moved.
    Ptr<SceneObject> _view;
    std::string _title;
    Ptr<UINavigationItemPlaceholder> _placeholder;
    Ptr<UIBarButtonItem> _rightBarButtonItem;
    Event<const std::string&> _onTitleChange;
};

class UINavigationBar final : public UIView {
public:
    // The event of the button itself, to which the controller ties its Pop.
    Event<>& BackButtonOnClickEvent() const { return _backButton->GetButton()->Clicked(); }
    void SetTitle(const std::string& title) { _titleText->SetText(title); }
    const std::string& Title() const { return _titleText->Text(); }
    // Visibility is the only record of this state.
    bool BackButtonActive() const { return !_backButton->Hidden(); }
    void SetBackButtonActive(bool active) { _backButton->SetHidden(!active); }
    Ptr<UIBarButtonItem> RightButtonItem() const { return _rightButtonItem; }
    // Moves the item's object below _rightButtonTransform and shows it; null leaves the bar
    // without a right button.
    void SetRightButtonItem(Ptr<UIBarButtonItem> item);
    template <class T>
    Ptr<T> FindBarItem(std::string_view tag) const {
        for (const auto& item : _barItems) {
            // The first item with the tag decides: if several share it, later ones are not tried,
            // whatever type T asks for.
            if (item && item->Tag() == tag) return Cast<T>(item);
        }
        return nullptr;
    }

private:
    Serialized<UIBarButtonItem> _backButton{"backButton"};
    Serialized<Label> _titleText{"titleText"};
    Serialized<std::vector<UIBarItem>> _barItems{"barItems"};
    Serialized<SceneObject> _rightButtonTransform{"rightButtonTransform"};
    // May be null, when the top screen has no right button.
    Ptr<UIBarButtonItem> _rightButtonItem;
};

class UINavigationView final : public UIView {
public:
    Ptr<UINavigationBar> NavigationBar() const { return _navigationBar; }
    Ptr<UIView> CreateWrapContainer() const {
        return AddContainer(_contentsTransform, _wrapContainerTemplate);
    }
    // Finds the container again from the screen's view, so the controller need not store which
    // container belongs to which screen.
    Ptr<UIView> FindWrapContainer(const Ptr<UIView>& view) const {
        return FindContainerAround(_contentsTransform, view);
    }

protected:
    void OnCreated() override;

private:
    Serialized<UINavigationBar> _navigationBar{"navigationBar"};
    Serialized<SceneObject> _contentsTransform{"contentsTransform"};
    // Optional, so OnCreated checks for it before hiding it.
    Serialized<UIView> _wrapContainerTemplate{"wrapContainerTemplete", Optional};
};

// A stack of screens below a bar with the title of the top one and a way back.
class UINavigationController final : public UIViewControllerOf<UINavigationView> {
public:
    Ptr<UIViewController> TopViewController() const;
    // Shows the screen without animation, and both appearance transitions are finished on return.
    void Push(Ref<UIViewController> controller);
    void Pop(bool animated = true, Completion completion = nullptr);  // the last one stays

protected:
    void ViewDidLoad() override;
    // Takes a screen out wherever it lies in the stack; one that is not on top goes without
    // animation.
    void DismissChildController(Ref<UIViewController> controller, bool animated,
                                Completion completion) override;

private:
    // To be called after the stack has changed and with its top screen, because the back button
    // follows the stack's size.
    void ShowInBar(UIViewController& controller);

    std::vector<Ptr<UIViewController>> _viewControllers;  // the bottom first
    Ptr<UIViewController> _controllerForNavigationItem;   // whose button the bar shows
    // Tied to one screen at a time, the one last given to ShowInBar.
    Subscription _titleChanged;
};

}  // namespace game::ui::legacy
