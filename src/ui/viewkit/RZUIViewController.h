#pragma once

#include <string>
#include <vector>

#include "framework/scenes/SceneTypes.h"
#include "platform/object/Event.h"
#include "ui/viewkit/RZUIView.h"

namespace game {
class SceneBase;
}

namespace game::ui {

struct IRZUIModalPresentationDelegate;

enum class RZUIModalPresentationStyle {
    OverFullScreen = 0,
    Popover = 1,
    NewContextAsInheritSettings = 2,
    Custom = 3,  // as the controller's PresentationDelegate has it
};

// What a popover points at.
struct RZUIPopoverInfomation {
    Ptr<Rectangle> SourceView;
};

// Base of every screen. A controller makes its view when it is first asked for, and goes with it. Its
// children's views lie within its own, and what happens to it (appearance, frames, notifications) is passed
// on to them.
class RZUIViewController : public Object, public IRZViewLifecycleDelegate {
public:
    Ptr<RZUIView> View();  // loads it
    void SetView(Ptr<RZUIView> view);
    // As long as the view lives, which it loads. Whoever still asks after that gets a cancelled one, not a
    // new view.
    CancellationToken ViewToken();
    bool IsViewLoaded() const { return static_cast<bool>(_internalView); }
    bool IsViewDidLoadFinish() const { return _isViewDidLoadFinish; }
    const std::string& TemplateName() const { return _templateName; }
    void SetTemplateName(std::string name) { _templateName = std::move(name); }

    Ptr<RZUIViewController> Parent() const { return _parent; }

    // Between the begin and the end of an appearance or a disappearance.
    bool IsBeingPresented() const { return _isBeingPresented; }
    bool IsBeingDismissed() const { return _isBeingDismissed; }
    bool IsDismissStating() const { return _isBeingDismissed || _isBeingPresented; }

    // Both steps wait for ViewDidLoad, call this controller's hooks and then do the same with its children,
    // one after the other.
    Task<> BeginAppearanceTransition(bool isAppearing, bool animated,
                                     CancellationToken cancellationToken = {});
    Task<> EndAppearanceTransition(CancellationToken cancellationToken = {});

    // Shows another controller as a child of this one.
    Task<> Show(Ref<RZUIViewController> controller, bool animated = true,
                CancellationToken cancellationToken = {});
    // Shows another controller over this one, in the style that the other one asks for; ends when it has
    // appeared.
    Task<> PresentModally(Ref<RZUIViewController> controller, bool animated = true);
    // Only begins to leave. Whoever wants to know when it is gone subscribes to OnUnLoad.
    Task<> Dismiss(bool animated = true, CancellationToken token = {});

    // Once for each loaded view, when it goes; at once as well when no view is loaded now.
    Subscription OnUnLoad(std::function<void()> handler);
    Subscription OnUnLoad(Ptr<Object> owner, std::function<void()> handler);

    virtual void UpdateByFrame();
    virtual void LateUpdateByFrame();
    virtual void OnNotification(SceneNotificationType notificationType, const SceneArguments& params);
    virtual void EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                                   const SceneArgument& resultParam);

    virtual void UnloadView();
    void ViewDidUnload() override;

    RZUIModalPresentationStyle PresentationStyle;
    Ref<IRZUIModalPresentationDelegate> PresentationDelegate;
    RZUIPopoverInfomation PopoverInfomation;

    // What new controllers begin with.
    static std::string DefaultModalWindow;
    static std::string DefaultPopoverWindow;
    static RZUIModalPresentationStyle DefaultPresentationStyle;
    static Ref<IRZUIModalPresentationDelegate> DefaultPresentationDelegate;

protected:
    RZUIViewController();
    ~RZUIViewController() override;

    // What a screen does at the steps of its life.
    virtual Task<> ViewWillAppear(bool animated) { return {}; }
    virtual Task<> ViewWillDisappear(bool animated) { return {}; }
    virtual Task<> ViewDidAppear() { return {}; }
    virtual Task<> ViewDidDisappear() { return {}; }
    virtual void LoadView() {}
    virtual Task<> ViewDidLoad() { return {}; }

    virtual Task<> PresentChildController(Ref<RZUIViewController> controller, bool animated = true);
    virtual Task<> DismissChildController(Ref<RZUIViewController> controller, bool animated = true,
                                          CancellationToken cancellationToken = {});
    // False for a controller that drives the appearance of its children itself.
    virtual bool ShouldAutomaticallyForwardAppearanceMethods() const { return true; }

    const std::vector<Ref<RZUIViewController>>& ChildViewControllers() const { return _childViewControllers; }
    void AddChild(Ref<RZUIViewController> child);  // leaves its old parent
    void RemoveChild(const Ptr<RZUIViewController>& child);
    Ptr<RZUIViewController> FindRootViewController();

    // A copy of the controller's template with a view of the type, and the start of ViewDidLoad.
    void CreateView(const Type& viewType);

private:
    friend class RZUICanvas;
    void LeaveView();  // ends everything but the view's object, which another controller takes over
    void UnloadChildren();
    static Task<> DismissController(Ref<RZUIViewController> controller, bool animated,
                                    CancellationToken token);
    Task<> RunViewDidLoad();
    bool IsLoadedActive();  // asks for the view, which loads it
    template <class Call>
    void EachLoadedActiveChild(Call call);
    // Tells that the view goes, which is there until all have heard it; then ends it unless it is kept.
    void ReleaseView(bool isKept = false);
    bool IsGone() const { return !IsViewLoaded() || _isReleasing; }

    Ptr<RZUIView> _internalView;
    std::vector<Ref<RZUIViewController>> _childViewControllers;
    Ptr<RZUIViewController> _parent;
    std::string _templateName;
    Event<> _onUnLoad;
    bool _isBeingPresented = false;
    bool _isBeingDismissed = false;
    bool _isReleasing = false;
    bool _viewUnloaded = false;
    bool _hasHadView = false;
    bool _isViewDidLoadFinish = false;  // stays set when the view is loaded anew
};

// A controller whose view is a V:
//   class TitleViewController final : public RZUIViewControllerOf<TitleView>, public Implements<ITitleView>
template <class V>
class RZUIViewControllerOf : public RZUIViewController {
public:
    Ptr<V> ActualView() { return Cast<V>(View()); }

protected:
    RZUIViewControllerOf() { SetTemplateName(std::string(TypeOf<V>().Name())); }
    void LoadView() override { CreateView(DescribedType<V>()); }
};

}  // namespace game::ui
