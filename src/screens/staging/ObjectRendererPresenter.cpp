#include "screens/staging/ObjectRendererPresenter.h"

#include <algorithm>
#include <cmath>

#include "framework/math/EnumFlag.h"
#include "ui/common/ModelSetting.h"

namespace game::screens {

Ptr<ui::IObjectRendererPresenter> ObjectRendererPresenter::AsSetup(
    ui::ObjectRendererType type, Ptr<battle::IFrustumCullingMediator> frustumCullingMediator,
    ObjectRendererCollectParam collectParam) {
    _type = type;
    _frustumCullingMediator = std::move(frustumCullingMediator);
    _collectParam = std::move(collectParam);
    return this;
}

void ObjectRendererPresenter::OnDestroyed() {
    _renderers.Clear();
    _defaultRendererEnables.clear();
    _collectParam = {};
}

void ObjectRendererPresenter::OnLateUpdate() {
    if (_mode == ui::ObjectRendererMode::AutoLateUpdate) UpdateRenderer(false);
    std::erase_if(_defaultRendererEnables, [](const auto& seen) { return !seen.first; });
}

// Which ones ------------------------------------------------------------------------------------------------

const std::vector<Ptr<Renderer>>& ObjectRendererPresenter::Renderers() const {
    return _renderers.GetComponentsInChildren(GetSceneObject(), {}, [this](const Ptr<Renderer>& renderer) {
        return IsCollected(renderer) ? renderer : nullptr;
    });
}
CachedArrayEnumeratorGetter<Ptr<Renderer>> ObjectRendererPresenter::CachedEnumerateRenderer() const {
    Renderers();
    return _renderers.CachedEnumerateValidComponents();
}

// A model may consist of many parts. What somebody attached to one of its places belongs to him.
bool ObjectRendererPresenter::IsPartOfModel(const Renderer& renderer) const {
    constexpr auto& places = ui::CharacterModelSetting::BoneNameArray;
    for (auto part = renderer.GetSceneObject(); part && part != GetSceneObject(); part = part->Parent()) {
        const auto place = std::ranges::find(places, part->Name());
        if (place != places.end()) return *place == "model";
    }
    return false;
}

bool ObjectRendererPresenter::IsCollected(const Ptr<Renderer>& renderer) const {
    using Flag = ObjectRendererCollectFlag;
    const auto [seen, isNew] = _defaultRendererEnables.try_emplace(renderer, renderer->IsEnabled());
    if (!seen->second && !HasAny(_collectParam.Flags, Flag::CollectDefaultDisable)) return false;
    if (HasAny(_collectParam.Flags, Flag::CollectOnlyNameOfModelObject) && !IsPartOfModel(*renderer))
        return false;
    if (!_collectParam.IgnoreParentType) return true;
    for (auto object = renderer->GetSceneObject(); object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (component && _collectParam.IgnoreParentType->IsInstance(*component))
                return component == _collectParam.IgnoreExclusiveParent;
        }
    }
    return true;
}

std::optional<bool> ObjectRendererPresenter::IsDefaultRendererEnabled(const Ptr<Renderer>& renderer) const {
    const auto seen = _defaultRendererEnables.find(renderer);
    return renderer && seen != _defaultRendererEnables.end() ? std::optional(seen->second) : std::nullopt;
}

void ObjectRendererPresenter::ResetRenderers() {
    _renderers.Clear();
    _individualEnables.reset();
    _isDirty = true;
}

// How they show ---------------------------------------------------------------------------------------------

void ObjectRendererPresenter::UpdateRenderer(bool force) {
    const bool hasChanged = UpdateCulling();
    SetEnable(_isEnabled, hasChanged || force || _isDirty);
    SetAlpha(_alpha, force || _isDirty);
    _isDirty = false;
}

void ObjectRendererPresenter::SetEnable(bool enabled, bool force) {
    if (enabled == _isEnabled && !force) return;
    _isEnabled = enabled;
    const auto& renderers = Renderers();
    if (_individualEnables && _individualEnables->size() != renderers.size()) _individualEnables.reset();
    for (size_t i = 0; i < renderers.size(); ++i) {
        if (renderers[i])
            renderers[i]->SetEnabled(enabled && (!_individualEnables || (*_individualEnables)[i]));
    }
}

void ObjectRendererPresenter::SetAlpha(float alpha, bool force) {
    if (alpha == _alpha && !force) return;
    _alpha = alpha;
    for (const auto& renderer : CachedEnumerateRenderer()) SetRendererAlpha(renderer, alpha);
}

bool ObjectRendererPresenter::UpdateCulling() {
    const auto* frustum =
        _frustumCullingMediator ? &_frustumCullingMediator->GetFrustumCullingInfo() : nullptr;
    if (!frustum || !frustum->IsValid()) {
        _individualEnables.reset();
        return false;
    }
    const auto& renderers = Renderers();
    bool hasChanged = !_individualEnables || _individualEnables->size() != renderers.size();
    if (hasChanged) _individualEnables.emplace(renderers.size(), false);
    for (size_t i = 0; i < renderers.size(); ++i) {
        const bool isSeen = renderers[i] && IsSeen(*renderers[i], frustum->Planes);
        hasChanged |= renderers[i] && isSeen != (*_individualEnables)[i];
        (*_individualEnables)[i] = isSeen;
    }
    return hasChanged;
}

// A wide border round the renderer counts, so that nothing comes into the picture too late.
bool ObjectRendererPresenter::IsSeen(const Renderer& renderer, const std::vector<Plane>& planes) const {
    auto bounds = renderer.WorldBounds();
    const auto& border = _cullingParam.ExpandBounds;
    bounds.extents += (border + bounds.extents * _cullingParam.ExpandBoundsRate) * 0.5f;
    return std::ranges::all_of(planes, [&](const Plane& plane) {
        const auto& [x, y, z] = plane.normal;
        const float reach = Vector3::Dot({std::abs(x), std::abs(y), std::abs(z)}, bounds.extents);
        return plane.GetDistanceToPoint(bounds.center) >= -reach;
    });
}

}  // namespace game::screens
