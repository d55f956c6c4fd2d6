#pragma once

#include "platform/object/Implements.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

// How other code moves between the pages of a scene.
struct IPageViewNavigation {
    virtual ~IPageViewNavigation() = default;
    virtual Task<> Push(Ref<RZUIViewController> controller, bool animated) = 0;
    virtual Task<> Pop(bool animated) = 0;
    virtual Task<> PopToRootAndPush(Ref<RZUIViewController> controller, bool animated,
                                    std::function<void()> completion = nullptr) = 0;
    virtual void DismissModalAll() = 0;
};

class PageNavigationView final : public RZUIView {};

// The pages of a scene, one above the other. The top one is shown, those below stay loaded. The old top
// leaves while the new one comes; during that time the back key is off, and touches as well when it is
// animated.
class PageNavigationController final : public RZUIViewControllerOf<PageNavigationView>,
                                       public Implements<IPageViewNavigation> {
public:
    Ptr<RZUIViewController> TopViewController() const;  // none without pages

    void SetViewController(Ref<RZUIViewController> root);  // the first page, at once
    Task<> Push(Ref<RZUIViewController> controller, bool animated) override;
    Task<> Pop(bool animated) override;  // never the last page
    Task<> PopRoot(bool animated);       // every page above the first
    Task<> PopToRootAndPush(Ref<RZUIViewController> controller, bool animated,
                            std::function<void()> completion = nullptr) override;
    void DismissModalAll() override;  // over the top page and the navigation, at once

protected:
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewWillDisappear(bool animated) override;
    Task<> ViewDidDisappear() override;
    Task<> PresentChildController(Ref<RZUIViewController> controller, bool animated) override;
    Task<> DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                  CancellationToken cancellationToken) override;
    bool ShouldAutomaticallyForwardAppearanceMethods() const override { return false; }

private:
    class Busy;

    void Adopt(RZUIView& view);  // below the others of this navigation
    Ref<RZUIViewController> TakeTop();
    Task<> Transition(Ref<RZUIViewController> source, Ref<RZUIViewController> destination, bool animated);
    Task<> Leave(Ref<RZUIViewController> source, Ref<RZUIViewController> destination, bool animated);
    Task<> SayGoodbye(Ref<RZUIViewController> source, Ptr<RZUIView> view, bool animated);
    Task<> Disappear(Ref<RZUIViewController> source, bool animated);
    Task<> Appear(Ref<RZUIViewController> destination, bool animated);
    Task<> PlaySchemas(Ptr<RZUIView> view, bool isAppearing, CancellationToken token);

    int _animatedTransitions = 0;
};

}  // namespace game::ui
