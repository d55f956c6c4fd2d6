#pragma once

#include "platform/widget/Button.h"
#include "ui/legacy/UIView.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui::legacy {

class UINavigationController;
class UINavigationItem;
class UITabController;
class UITabItem;
class UIViewController;
using UIModalPresentationStyle = RZUIModalPresentationStyle;
using UIPopoverInfomation = RZUIPopoverInfomation;

struct IUIModalPresentationDelegate {  // marks what presents a controller in a style of its own
    virtual ~IUIModalPresentationDelegate() = default;
};

// Ties the buttons of a view's template to methods of its controller, which are Callable members there.
class UIViewControllerLink final : public Component {
public:
    const std::string& GetControllerName() const { return _controllerName; }
    void Bind(UIViewController& controller) const;

private:
    Serialized<std::string> _controllerName{"controllerName"};  // the only class that the template serves
    Serialized<std::vector<Button>> _buttons{"buttons"};
    Serialized<std::vector<std::string>> _methodNames{"methodNames"};  // one for each button
};

// A screen of the older kit: its view is loaded at the first use, and every step happens at once.
class UIViewController : public Object, public IViewLifecycleDelegate {
public:
    using Completion = std::function<void()>;

    Ptr<UIView> View();  // loads it
    void SetView(Ptr<UIView> view);
    bool IsViewLoaded() const { return static_cast<bool>(_internalView); }
    void SetTemplateName(std::string name) { _templateName = std::move(name); }

    Ptr<UIViewController> Parent;
    Ptr<UINavigationController> NavigationController;
    Ptr<UITabController> TabController;
    Ref<UINavigationItem> NavigationItem;  // from the moment that the view is there
    Ref<UITabItem> TabBarItem;
    // What new controllers begin with.
    static inline UIModalPresentationStyle DefaultPresentationStyle =
        UIModalPresentationStyle::OverFullScreen;
    static inline Ref<IUIModalPresentationDelegate> DefaultPresentationDelegate;
    UIModalPresentationStyle PresentationStyle = DefaultPresentationStyle;
    Ref<IUIModalPresentationDelegate> PresentationDelegate = DefaultPresentationDelegate;
    UIPopoverInfomation PopoverInfomation;

    bool IsBeingPresented() const { return _isBeingPresented; }
    bool IsBeingDismissed() const { return _isBeingDismissed; }
    void BeginAppearanceTransition(bool isAppearing, bool animated);
    void EndAppearanceTransition();

    void Dismiss(bool animated = true, Completion completion = nullptr);
    void AddChild(Ref<UIViewController> child);
    void RemoveChild(const Ptr<UIViewController>& child);
    void RemoveFromParent();

    virtual void UnloadView();
    void ViewDidUnload() override;

protected:
    virtual void ViewDidLoad() {}
    virtual void ViewWillAppear(bool animated) {}
    virtual void ViewWillDisappear(bool animated) {}
    virtual void ViewDidAppear() {}
    virtual void ViewDidDisappear() {}
    virtual void LoadView();
    virtual void DismissChildController(Ref<UIViewController> controller, bool animated,
                                        Completion completion);
    virtual bool ShouldAutomaticallyForwardAppearanceMethods() const { return true; }
    virtual const Type& ViewType() const;

    static void DismissController(const Ref<UIViewController>& controller, bool animated,
                                  const Completion& completion);
    // The animation of a container in which a child's view leaves or comes back, or at once without one.
    static void Play(const Ptr<UIView>& container, std::string_view animation, bool animated,
                     Completion completion);

private:
    Ptr<SceneObject> MakeViewObject() const;
    void BindPlaceholder();
    void Final();
    template <class Call>
    void EachActiveChild(Call call);

    Ptr<UIView> _internalView;
    std::vector<Ref<UIViewController>> _childViewControllers;
    std::string _templateName;
    bool _isBeingPresented = false;
    bool _isBeingDismissed = false;
    bool _viewUnloaded = false;
};

template <class V>
class UIViewControllerOf : public UIViewController {
public:
    UIViewControllerOf() { SetTemplateName(std::string(TypeOf<V>().Name())); }
    Ptr<V> ActualView() { return Cast<V>(View()); }

protected:
    const Type& ViewType() const override { return DescribedType<V>(); }
};

// A view that hosts the views of other controllers, each in a container that can play an animation.
class UICanvas : public UIWindow {
public:
    static const std::vector<Ptr<UICanvas>>& Canvases();  // in the order of their creation
    static Ptr<UICanvas> Main();                          // the first one; none without any

    Ptr<UIViewController> RootViewController();                    // made at the first read
    void SetRootViewController(Ref<UIViewController> controller);  // unloads the one before
    Ptr<UIView> CreateWrapContainer();
    Ptr<UIView> FindWrapContainer(const Ptr<UIView>& view) const;  // the one around a view

protected:
    virtual Ref<UIViewController> CreateDefualtRootViewController();
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Serialized<UIView> _wrapContainerTemplate{"wrapContainerTemplate", Optional};
    Ptr<UIViewController> _rootViewController;  // owned as every view owns its controller
};
class UIModalItemHostingWindow final : public UICanvas {};

class UICanvasController : public UIViewControllerOf<UICanvas> {
protected:
    void DismissChildController(Ref<UIViewController> controller, bool animated,
                                Completion completion) override;
};

// The container among an object's children in which a view lies, and a new one.
Ptr<UIView> FindContainerAround(const Ptr<SceneObject>& parent, const Ptr<UIView>& view);
Ptr<UIView> AddContainer(const Ptr<SceneObject>& parent, const Ptr<UIView>& containerTemplate);

}  // namespace game::ui::legacy
