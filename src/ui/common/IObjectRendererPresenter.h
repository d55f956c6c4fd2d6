#pragma once

#include <optional>
#include <vector>

#include "framework/pooling/CachedEnumerator.h"
#include "framework/settings/MotionParams.h"
#include "platform/object/Object.h"

namespace platform {
class Renderer;
}

namespace game::ui {

enum class ObjectRendererType { None, Object, Map };
enum class ObjectRendererMode { None, AutoLateUpdate };

// Shows the renderers of one model together: on or off, and how transparent. Without force a value that it
// has already changes nothing.
struct IObjectRendererPresenter {
    virtual ~IObjectRendererPresenter() = default;
    virtual bool IsValid() const = 0;
    virtual ObjectRendererType Type() const = 0;
    virtual ObjectRendererMode Mode() const = 0;
    virtual const std::vector<Ptr<Renderer>>& Renderers() const = 0;
    virtual CachedArrayEnumeratorGetter<Ptr<Renderer>> CachedEnumerateRenderer() const = 0;
    virtual bool IsEnabled() const = 0;
    virtual bool IsFrustumCullingEnabled() const = 0;
    virtual void SetFrustumCullingEnabled(bool enabled) = 0;
    virtual const FrustumCullingConfigParam& GetFrustumCullingConfigParam() const = 0;
    virtual void SetFrustumCullingConfigParam(const FrustumCullingConfigParam& param) = 0;
    virtual float Alpha() const = 0;
    virtual bool IsDirty() const = 0;
    virtual void SetDirty(bool dirty = true) = 0;  // the next update applies everything anew
    // Whether it was on when it was first seen; none for one that wasn't.
    virtual std::optional<bool> IsDefaultRendererEnabled(const Ptr<Renderer>& renderer) const = 0;
    virtual void ResetRenderers() = 0;
    virtual void SetEnable(bool enabled, bool force = false) = 0;
    virtual void SetAlpha(float alpha, bool force = false) = 0;
    virtual void UpdateRenderer(bool force = false) = 0;  // now instead of at its own time
};

inline bool IsNullOrInvalidRenderer(const Ptr<IObjectRendererPresenter>& presenter) {
    return !presenter || !presenter->IsValid();
}

}  // namespace game::ui
