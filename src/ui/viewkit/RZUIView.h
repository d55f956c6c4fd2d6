#pragma once

#include "framework/async/Cancellation.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

// Base of the screens' own components.
class RZUIComponent : public CancellationComponent {
public:
    bool Hidden() const;  // its object is switched off, whatever lies above
    void SetHidden(bool hidden);
};

// Whoever owns a view hears when its scene object goes.
struct IRZViewLifecycleDelegate {
    virtual ~IRZViewLifecycleDelegate() = default;
    virtual void ViewDidUnload() = 0;
};

// What a view controller shows. The view owns its controller, so both live as long as the scene object.
class RZUIView : public RZUIComponent {
public:
    void Initialize();  // once, however often it is called

    Ptr<Rectangle> LayoutRect() const;
    float Alpha() const;
    void SetAlpha(float alpha);

    // Requests are counted: the view takes input again when each false has met its true.
    bool Interactable() const;
    void SetInteractable(bool interactable);
    bool BlockRaycast() const;  // false lets touches through to what lies behind
    void SetBlockRaycast(bool block);

    // Not counted: false lays a cover over everything in the view that swallows touches.
    bool UserInteraction() const;
    void SetUserInteraction(bool enabled);

    void SetParentAsLastSiblingAndFit(const RZUIView& parent);

    Ptr<IRZViewLifecycleDelegate> LifecycleDelegate() const { return _lifecycleDelegate; }
    void SetLifecycleDelegate(Ref<IRZViewLifecycleDelegate> delegate) {
        _lifecycleDelegate = std::move(delegate);
    }

protected:
    virtual void ExecuteInitialize() {}
    virtual bool IsAnimateAvailable() const { return false; }
    bool IsDestroyProcess() const { return _isDestroyProcess; }
    Ptr<CanvasGroup> ViewGroup() const;  // added when the object has none

    void OnCreated() override { Initialize(); }
    void OnDestroyed() override;

private:
    mutable Ptr<CanvasGroup> _viewGroup;
    Ptr<SceneObject> _block;
    Ref<IRZViewLifecycleDelegate> _lifecycleDelegate;
    int _interactableCount = 0;
    int _blockRaycastCount = 0;
    bool _isDestroyProcess = false;
    bool _initialized = false;
};

// The view component on the object of a view or on the nearest one above it.
Ptr<RZUIView> FindEnclosingView(const RZUIView& view);

// Whether the target's corners lie within the others, borders included.
class RZRectHelper {
public:
    static bool IsInScreen(const Rectangle::Corners& worldCorners,
                           const Rectangle::Corners& targetWorldCorners);
};

}  // namespace game::ui
