/*
 * Offers three places for modals, the post, the system and the main canvas, each as a modal class
 * with a delegate that makes it. A screen gives its controller a delegate; for each presentation
 * MakeModal returns a new modal, which supplies the root to lie under and the effects behind it.
 * CanvasModal does the common work and leaves to its subclasses which blur to play and which root
 * to use. Delegates keep just services and settings, so the background holder is not shared
 * between presentations.
 */
#pragma once

#include "ui/effects/UIBlur.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/viewkit/RZUIPresentationController.h"
#include "ui/widgets/TopBackground.h"

namespace game::ui {

// Where the modals of one presentation lie, and what is seen behind them. Without a blur or a background
// service there is none.
class CanvasModal : public Object, public Implements<IModalBlur, IModalRoot, IBGViewDelegate> {
public:
    // The modal must already have its parent and place, since the background is put in beside it.
    // The effects last until the returned handle is released.
    AutoReleaseHandle PlayBgEffectFor(Ptr<SceneObject> front) override;
    // Destroys the background holder at once if it is still there, without waiting for the
    // background to leave it.
    void OnDidDisappear() override;

protected:
    CanvasModal(Ptr<IUIBlur> uiBlur, Ptr<ITopBGPresenter> topBgPresenter)
        : _uiBlur(std::move(uiBlur)), _topBgPresenter(std::move(topBgPresenter)) {}
    // Called only when there is a blur service, so it takes a reference and needs no null check.
    virtual AutoReleaseHandle PlayBlur(IUIBlur& blur) = 0;

private:
    Task<> RemoveBack();

    Ptr<IUIBlur> _uiBlur;
    Ptr<ITopBGPresenter> _topBgPresenter;
    Ptr<SceneObject> _back;  // holds the background, right behind the modal
};

// Asks the layer root for a holder at each RootHolder call, where SystemCanvasModel wraps a canvas
// it was given.
class PostCanvasModal final : public CanvasModal {
public:
    PostCanvasModal(Ptr<IUIBlur> uiBlur, Ptr<IUILayerRoot> uiLayerRoot, Ptr<ITopBGPresenter> topBgPresenter)
        : CanvasModal(std::move(uiBlur), std::move(topBgPresenter)), _uiLayerRoot(std::move(uiLayerRoot)) {}
    UIRootHolderRef RootHolder() override { return _uiLayerRoot->RequestPostCanvasRoot(); }

protected:
    AutoReleaseHandle PlayBlur(IUIBlur& blur) override { return blur.PlayUIBlur(false); }

private:
    Ptr<IUILayerRoot> _uiLayerRoot;
};

// Its root holder just wraps the canvas object, so disposing the holder leaves the canvas in
// place.
class SystemCanvasModel final : public CanvasModal {
public:
    SystemCanvasModel(Ptr<IUIBlur> uiBlur, Ptr<RZUICanvas> systemCanvas, Ptr<ITopBGPresenter> topBgPresenter)
        : CanvasModal(std::move(uiBlur), std::move(topBgPresenter)), _systemCanvas(std::move(systemCanvas)) {}
    Ptr<SceneObject> Root() const { return _systemCanvas->GetSceneObject(); }
    UIRootHolderRef RootHolder() override;

protected:
    AutoReleaseHandle PlayBlur(IUIBlur& blur) override { return blur.PlayUIPostBlur(false); }

private:
    Ptr<RZUICanvas> _systemCanvas;
};

// Passes no background presenter on, so PlayBgEffectFor makes no holder object and the world blur
// is the one effect behind the modal.
class UICanvasModal final : public CanvasModal {
public:
    UICanvasModal(Ptr<IUIBlur> uiBlur, Ptr<IUILayerRoot> uiLayerRoot)
        : CanvasModal(std::move(uiBlur), nullptr), _uiLayerRoot(std::move(uiLayerRoot)) {}
    Ptr<SceneObject> Root() const { return _uiLayerRoot->CanvasRoot(); }
    UIRootHolderRef RootHolder() override { return _uiLayerRoot->RequestCanvasRoot(); }

protected:
    AutoReleaseHandle PlayBlur(IUIBlur& blur) override { return blur.PlayWorldBlur(false); }

private:
    Ptr<IUILayerRoot> _uiLayerRoot;
};

// What a screen sets as a controller's PresentationDelegate before it shows it. With "isSwitchWindow" the
// screen below leaves meanwhile. One delegate serves any number of presentations.
class CanvasModalDelegate : public Object, public IRZUIModalPresentationDelegate {
public:
    Ref<RZUIPresentationController> GetModalPresentationController(
        Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting) override;
    // Handed to the controller when that is made, so set it before the presentation starts.
    std::function<void()> OnPresentationTransitionWillBegin;

protected:
    explicit CanvasModalDelegate(bool isSwitchWindow) : _isSwitchWindow(isSwitchWindow) {}
    // Must return a new modal at each call. With a shared one, a second presentation would
    // overwrite _back, and the holder of the first would stay behind.
    virtual Ref<CanvasModal> MakeModal() const = 0;

private:
    bool _isSwitchWindow;
};

// On the post canvas.
class RZPostModalPresentationDelegate : public CanvasModalDelegate {
public:
    // A null blur or presenter is allowed and drops that effect, which the two classes below build
    // on. The layer root is required, since RootHolder calls straight into it.
    RZPostModalPresentationDelegate(Ptr<IUIBlur> uiBlur, Ptr<IUILayerRoot> uiLayerRoot,
                                    Ptr<ITopBGPresenter> topBgPresenter, bool isSwitchWindow)
        : CanvasModalDelegate(isSwitchWindow),
          _uiBlur(uiBlur),
          _uiLayerRoot(uiLayerRoot),
          _topBgPresenter(topBgPresenter) {}

protected:
    Ref<CanvasModal> MakeModal() const override {
        return New<PostCanvasModal>(_uiBlur, _uiLayerRoot, _topBgPresenter);
    }

private:
    Ptr<IUIBlur> _uiBlur;
    Ptr<IUILayerRoot> _uiLayerRoot;
    Ptr<ITopBGPresenter> _topBgPresenter;
};
// The blur stays; only the presenter is null, so nothing is created behind the modal.
class RZPostModalPresentationDelegateWithoutBg final : public RZPostModalPresentationDelegate {
public:
    RZPostModalPresentationDelegateWithoutBg(Ptr<IUIBlur> uiBlur, Ptr<IUILayerRoot> uiLayerRoot,
                                             bool isSwitchWindow)
        : RZPostModalPresentationDelegate(uiBlur, uiLayerRoot, nullptr, isSwitchWindow) {}
};
// With both services null, PlayBgEffectFor adds nothing, and releasing its handle has nothing to
// undo.
class RZPostModalPresentationDelegateWithoutBlurAndBg final : public RZPostModalPresentationDelegate {
public:
    RZPostModalPresentationDelegateWithoutBlurAndBg(Ptr<IUILayerRoot> uiLayerRoot, bool isSwitchWindow)
        : RZPostModalPresentationDelegate(nullptr, uiLayerRoot, nullptr, isSwitchWindow) {}
};

// On the system canvas, over everything.
class RZSystemModalPresentationDelegate : public CanvasModalDelegate {
public:
    RZSystemModalPresentationDelegate(Ptr<IUIBlur> uiBlur, Ptr<RZUICanvas> systemCanvas, Ptr<IUILayerRoot>,
                                      Ptr<ITopBGPresenter> topBgPresenter, bool isSwitchWindow)
        : CanvasModalDelegate(isSwitchWindow),
          _uiBlur(uiBlur),
          _systemCanvas(systemCanvas),
          _topBgPresenter(topBgPresenter) {}

protected:
    Ref<CanvasModal> MakeModal() const override {
        return New<SystemCanvasModel>(_uiBlur, _systemCanvas, _topBgPresenter);
    }

private:
    Ptr<IUIBlur> _uiBlur;
    Ptr<RZUICanvas> _systemCanvas;
    Ptr<ITopBGPresenter> _topBgPresenter;
};
// With both services null, all that remains is the choice of the system canvas as root.
class RZSystemModalPresentationDelegateWithoutBlurAndBg final : public RZSystemModalPresentationDelegate {
public:
    RZSystemModalPresentationDelegateWithoutBlurAndBg(Ptr<RZUICanvas> systemCanvas,
                                                      Ptr<IUILayerRoot> uiLayerRoot, bool isSwitchWindow)
        : RZSystemModalPresentationDelegate(nullptr, systemCanvas, uiLayerRoot, nullptr, isSwitchWindow) {}
};

// On the main canvas, before a blurred world.
class RZUIModalPresentationDelegate final : public CanvasModalDelegate {
public:
    // Mind the order of arguments: the switch flag stands before the layer root here, unlike in
    // the other delegates.
    RZUIModalPresentationDelegate(Ptr<IUIBlur> uiBlur, bool isSwitchWindow, Ptr<IUILayerRoot> uiLayerRoot)
        : CanvasModalDelegate(isSwitchWindow), _uiBlur(uiBlur), _uiLayerRoot(uiLayerRoot) {}

protected:
    Ref<CanvasModal> MakeModal() const override { return New<UICanvasModal>(_uiBlur, _uiLayerRoot); }

private:
    Ptr<IUIBlur> _uiBlur;
    Ptr<IUILayerRoot> _uiLayerRoot;
};

// Sets what all controllers made from now on begin with; each kind of scene does it with its own services.
class UIKitInitializer {
public:
    // The defaults are static, so a later call replaces those of an earlier one.
    static void Initialize(Ptr<IUIBlur> blur, Ptr<IUILayerRoot> uiLayerRoot,
                           Ptr<ITopBGPresenter> topBgPresenter);
};

}  // namespace game::ui
