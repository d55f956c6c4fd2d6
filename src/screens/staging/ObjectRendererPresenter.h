#pragma once

#include <deque>
#include <unordered_map>

#include "battle/flow/BattleMediators.h"
#include "framework/core/ComponentCache.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/camera/Renderer.h"
#include "platform/object/Implements.h"
#include "platform/scene/Transform.h"
#include "ui/common/IObjectRendererPresenter.h"

namespace game::screens {

// CollectDefaultDisable: also those that were off. CollectOnlyNameOfModelObject: only those of the object
// that is called "model", and of its parts.
ENUM(ObjectRendererCollectFlag, CollectDefaultDisable = 1, CollectOnlyNameOfModelObject = 2);

// Which renderers belong to an object. Those below another component of the type are left out.
struct ObjectRendererCollectParam {
    const platform::Type* IgnoreParentType = nullptr;  // described, or none
    Ptr<Component> IgnoreExclusiveParent;              // the one that doesn't count
    ObjectRendererCollectFlag Flags{};
};

// Switches the renderers of one object together. Each is on only while it is near the picture, too.
class ObjectRendererPresenter : public Component, public Implements<ui::IObjectRendererPresenter> {
public:
    Ptr<IObjectRendererPresenter> AsSetup(ui::ObjectRendererType type,
                                          Ptr<battle::IFrustumCullingMediator> frustumCullingMediator,
                                          ObjectRendererCollectParam collectParam = {});
    void SetMode(ui::ObjectRendererMode mode) { _mode = mode; }  // None: its owner updates it

    bool IsValid() const override { return IsAlive() && GetSceneObject(); }
    ui::ObjectRendererType Type() const override { return _type; }
    ui::ObjectRendererMode Mode() const override { return _mode; }
    const std::vector<Ptr<Renderer>>& Renderers() const override;  // collected at the first use
    CachedArrayEnumeratorGetter<Ptr<Renderer>> CachedEnumerateRenderer() const override;
    bool IsEnabled() const override { return _isEnabled; }
    bool IsFrustumCullingEnabled() const override { return _isFrustumCullingEnabled; }
    void SetFrustumCullingEnabled(bool enabled) override { _isFrustumCullingEnabled = enabled; }
    const FrustumCullingConfigParam& GetFrustumCullingConfigParam() const override { return _cullingParam; }
    void SetFrustumCullingConfigParam(const FrustumCullingConfigParam& param) override {
        _cullingParam = param;
    }
    float Alpha() const override { return _alpha; }
    bool IsDirty() const override { return _isDirty; }
    void SetDirty(bool dirty) override { _isDirty = dirty; }
    std::optional<bool> IsDefaultRendererEnabled(const Ptr<Renderer>& renderer) const override;
    void ResetRenderers() override;
    void SetEnable(bool enabled, bool force) override;
    void SetAlpha(float alpha, bool force) override;
    void UpdateRenderer(bool force) override;

protected:
    void OnLateUpdate() override;
    void OnDestroyed() override;
    virtual void SetRendererAlpha(const Ptr<Renderer>& renderer, float alpha) {}

private:
    // Where a renderer is. Most of them stand still, and nobody looks at those again.
    class Part final : public MoveListener {
    public:
        explicit Part(const Ptr<Renderer>& renderer);
        ~Part();
        bool Follow();  // whether it has moved
        const Bounds& WorldBounds() const { return _bounds; }
        void OnMoved() override { _isMoved = true; }

        bool isSeen = false;  // near the picture

    private:
        Ptr<Renderer> _renderer;
        Ptr<Transform> _place;
        Bounds _bounds;
        bool _isMoved = true;
    };

    bool IsCollected(const Ptr<Renderer>& renderer) const;
    bool IsPartOfModel(const Renderer& renderer) const;
    bool UpdateCulling();  // whether what is seen has changed
    bool IsStillInside(const std::vector<Plane>& planes) const;
    bool IsSeenAsBefore(const std::vector<Plane>& planes) const;
    std::optional<bool> SightOf(const Bounds& box, const std::vector<Plane>& planes) const;

    ui::ObjectRendererType _type{};
    ui::ObjectRendererMode _mode = ui::ObjectRendererMode::AutoLateUpdate;
    ObjectRendererCollectParam _collectParam;
    mutable GetComponentsCache<Renderer> _renderers;
    mutable std::unordered_map<Ptr<Renderer>, bool> _defaultRendererEnables;
    Ptr<battle::IFrustumCullingMediator> _frustumCullingMediator;  // may be none
    std::deque<Part> _parts;              // of the renderers, in their order; none: what is seen isn't known
    Bounds _around;                       // all of them
    std::vector<Plane> _planes;           // of the view when the parts were looked at
    std::optional<Vector3> _placeInside;  // where the object was when all of it was in the picture
    FrustumCullingConfigParam _cullingParam = GameConfigParam::FrustumCullingConfigParam_Default;
    bool _isEnabled = true;
    bool _isFrustumCullingEnabled = true;
    float _alpha = 1;
    bool _isDirty = false;
};

}  // namespace game::screens
