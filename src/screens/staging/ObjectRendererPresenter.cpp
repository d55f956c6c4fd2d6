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
    _parts.clear();
    _renderers.Clear();
    _defaultRendererEnables.clear();
    _collectParam = {};
}

void ObjectRendererPresenter::OnLateUpdate() {
    if (_mode == ui::ObjectRendererMode::AutoLateUpdate) UpdateRenderer(false);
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
    std::erase_if(_defaultRendererEnables, [](const auto& seen) { return !seen.first; });
    _parts.clear();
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
    if (_parts.size() != renderers.size()) _parts.clear();
    for (size_t i = 0; i < renderers.size(); ++i) {
        if (renderers[i]) renderers[i]->SetEnabled(enabled && (_parts.empty() || _parts[i].isSeen));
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
        _parts.clear();
        return false;
    }
    const auto& renderers = Renderers();
    bool hasChanged = _parts.size() != renderers.size();
    if (hasChanged) {
        _parts.clear();
        for (const auto& renderer : renderers) _parts.emplace_back(renderer);
    }
    for (Part& part : _parts) {
        const bool isSeen = IsSeen(part.WorldBounds(), frustum->Planes);
        hasChanged |= isSeen != part.isSeen;
        part.isSeen = isSeen;
    }
    return hasChanged;
}

ObjectRendererPresenter::Part::Part(const Ptr<Renderer>& renderer) : _renderer(renderer) {
    if (!renderer) return;
    _place = renderer->GetTransform();
    _place->AddMoveListener(*this);
}
ObjectRendererPresenter::Part::~Part() {
    if (auto* place = _place.Get()) place->RemoveMoveListener(*this);
}
const Bounds& ObjectRendererPresenter::Part::WorldBounds() {
    if (std::exchange(_isMoved, false) && _renderer) _bounds = _renderer->WorldBounds();
    return _bounds;
}

// A wide border round the renderer counts, so that nothing comes into the picture too late.
bool ObjectRendererPresenter::IsSeen(Bounds bounds, const std::vector<Plane>& planes) const {
    const auto& border = _cullingParam.ExpandBounds;
    bounds.extents += (border + bounds.extents * _cullingParam.ExpandBoundsRate) * 0.5f;
    return std::ranges::all_of(planes, [&](const Plane& plane) {
        const auto& [x, y, z] = plane.normal;
        const float reach = Vector3::Dot({std::abs(x), std::abs(y), std::abs(z)}, bounds.extents);
        return plane.GetDistanceToPoint(bounds.center) >= -reach;
    });
}

}  // namespace game::screens
