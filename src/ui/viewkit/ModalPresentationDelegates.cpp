/*
 * Lays a blur and a background behind a modal until a handle is released, and builds the
 * presentation controllers. The delegate makes a fresh modal for each presentation and hands it to
 * the controller. Releasing the handle ends both effects; the object that holds the background
 * goes once its children have left it.
 */
#include "ui/viewkit/ModalPresentationDelegates.h"

#include "framework/async/AsyncFlow.h"
#include "ui/viewkit/RZModalPresentation.h"

namespace game::ui {

AutoReleaseHandle CanvasModal::PlayBgEffectFor(Ptr<SceneObject> front) {
    const auto blur = _uiBlur ? PlayBlur(*_uiBlur) : nullptr;
    AutoReleaseHandle background;
    if (_topBgPresenter) {
        // Given the modal's own index, it takes that place and the modal moves up: with the modal
        // at 2, the holder ends at 2 and the modal at 3.
        _back = SceneObject::Create("Back", front->Parent());
        RectangleOf(*_back)->Stretch();
        _back->SetSiblingIndex(front->SiblingIndex());
        background = _topBgPresenter->ShowTopMostBackground(_back, this);
    }
    return OnRelease([self = Ref<CanvasModal>::Share(this), blur, background] {
        if (blur) blur->Dispose();
        if (background) background->Dispose();
        if (self->_back) AsyncFlow::Run(self->RemoveBack());
    });
}

// The background leaves slowly, and may have moved to another modal.
Task<> CanvasModal::RemoveBack() {
    // Also ends when OnDidDisappear has already cleared _back; the call below then does nothing.
    co_await wait::While([this] { return _back && _back->ChildCount() > 0; });
    OnDidDisappear();
}

void CanvasModal::OnDidDisappear() {
    if (const auto back = std::exchange(_back, nullptr)) Destroy(back);
}

// Lies there for good.
class SystemUIRootHolder final : public IUIRootHolder {
public:
    explicit SystemUIRootHolder(Ptr<SceneObject> root) : _root(std::move(root)) {}
    Ptr<SceneObject> Root() const override { return _root; }
    void Dispose() override {}

private:
    Ptr<SceneObject> _root;
};
UIRootHolderRef SystemCanvasModel::RootHolder() { return std::make_shared<SystemUIRootHolder>(Root()); }

Ref<RZUIPresentationController> CanvasModalDelegate::GetModalPresentationController(
    Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting) {
    const auto modal = MakeModal();
    return New<RZModalPresentationController>(presented, presenting, modal, modal, _isSwitchWindow,
                                              OnPresentationTransitionWillBegin);
}

void UIKitInitializer::Initialize(Ptr<IUIBlur> blur, Ptr<IUILayerRoot> uiLayerRoot,
                                  Ptr<ITopBGPresenter> topBgPresenter) {
    RZUIViewController::DefaultModalWindow = "RZModalItemHostingWindow";
    RZUIViewController::DefaultPresentationStyle = RZUIModalPresentationStyle::Custom;
    // One delegate can serve all controllers, because the state of a presentation lies in its own
    // modal.
    RZUIViewController::DefaultPresentationDelegate =
        New<RZPostModalPresentationDelegate>(blur, uiLayerRoot, topBgPresenter, false);
}

}  // namespace game::ui
