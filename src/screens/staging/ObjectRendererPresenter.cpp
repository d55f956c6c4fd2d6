/*
 * Collects the renderers below an object, works out which of them are near the picture, and
 * switches them on or off accordingly. UpdateRenderer drives this, from OnLateUpdate or from the
 * owner: UpdateCulling refreshes the parts, then SetEnable combines their isSeen with the common
 * switch, and SetAlpha passes the alpha on. _parts and the collected renderers are matched by
 * index, so both must come from the same collection. _isDirty makes the next update apply
 * everything again.
 */
#include "screens/staging/ObjectRendererPresenter.h"

#include <algorithm>
#include <cmath>

#include "framework/math/EnumFlag.h"
#include "ui/common/ModelSetting.h"

namespace game::screens {

// Belongs before the first use of Renderers(): the collection depends on collectParam and is
// cached, so later changes count only after ResetRenderers.
Ptr<ui::IObjectRendererPresenter> ObjectRendererPresenter::AsSetup(
    ui::ObjectRendererType type, Ptr<battle::IFrustumCullingMediator> frustumCullingMediator,
    ObjectRendererCollectParam collectParam) {
    _type = type;
    _frustumCullingMediator = std::move(frustumCullingMediator);
    _collectParam = std::move(collectParam);
    return this;
}

void ObjectRendererPresenter::OnDestroyed() {
    // Destroys the parts, which takes them off the transforms' listeners.
    _parts.clear();
    _renderers.Clear();
    _defaultRendererEnables.clear();
    _collectParam = {};
}

void ObjectRendererPresenter::OnLateUpdate() {
    if (_mode == ui::ObjectRendererMode::AutoLateUpdate) UpdateRenderer(false);
}

// ---- Which ones

const std::vector<Ptr<Renderer>>& ObjectRendererPresenter::Renderers() const {
    return _renderers.GetComponentsInChildren(GetSceneObject(), {}, [this](const Ptr<Renderer>& renderer) {
        return IsCollected(renderer) ? renderer : nullptr;
    });
}
CachedArrayEnumeratorGetter<Ptr<Renderer>> ObjectRendererPresenter::CachedEnumerateRenderer() const {
    // Called to fill the cache, which is then enumerated.
    Renderers();
    return _renderers.CachedEnumerateValidComponents();
}

// A model may consist of many parts. What somebody attached to one of its places belongs to him.
bool ObjectRendererPresenter::IsPartOfModel(const Renderer& renderer) const {
    constexpr auto& places = ui::CharacterModelSetting::BoneNameArray;
    // Goes upwards, so the nearest known place decides: a renderer below another place that is
    // itself below "model" is left out. The object itself isn't looked at.
    for (auto part = renderer.GetSceneObject(); part && part != GetSceneObject(); part = part->Parent()) {
        const auto place = std::ranges::find(places, part->Name());
        if (place != places.end()) return *place == "model";
    }
    return false;
}

bool ObjectRendererPresenter::IsCollected(const Ptr<Renderer>& renderer) const {
    using Flag = ObjectRendererCollectFlag;
    // try_emplace keeps the state from the first look. A renderer that SetEnable has switched off
    // since then still counts as on by default when it is collected again.
    const auto [seen, isNew] = _defaultRendererEnables.try_emplace(renderer, renderer->IsEnabled());
    if (!seen->second && !HasAny(_collectParam.Flags, Flag::CollectDefaultDisable)) return false;
    if (HasAny(_collectParam.Flags, Flag::CollectOnlyNameOfModelObject) && !IsPartOfModel(*renderer))
        return false;
    if (!_collectParam.IgnoreParentType) return true;
    for (auto object = renderer->GetSceneObject(); object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            // The nearest component of the type decides, beginning at the renderer's own object.
            // If it is the exclusive parent the renderer stays; if another one lies between them,
            // it is left out.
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
    // Only entries of vanished renderers go. The others must stay, because their present state may
    // come from SetEnable and not be their default.
    std::erase_if(_defaultRendererEnables, [](const auto& seen) { return !seen.first; });
    _parts.clear();
    _isDirty = true;
}

// ---- How they show

void ObjectRendererPresenter::UpdateRenderer(bool force) {
    // Must come first, as SetEnable reads the isSeen values set here. A change has to force
    // SetEnable, which otherwise returns early when the switch itself is the same.
    const bool hasChanged = UpdateCulling();
    SetEnable(_isEnabled, hasChanged || force || _isDirty);
    SetAlpha(_alpha, force || _isDirty);
    _isDirty = false;
}

void ObjectRendererPresenter::SetEnable(bool enabled, bool force) {
    if (enabled == _isEnabled && !force) return;
    _isEnabled = enabled;
    const auto& renderers = Renderers();
    // With different sizes the indices no longer match. Without parts, the common switch alone
    // decides.
    if (_parts.size() != renderers.size()) _parts.clear();
    for (size_t i = 0; i < renderers.size(); ++i) {
        if (renderers[i]) renderers[i]->SetEnabled(enabled && (_parts.empty() || _parts[i].isSeen));
    }
}

void ObjectRendererPresenter::SetAlpha(float alpha, bool force) {
    if (alpha == _alpha && !force) return;
    _alpha = alpha;
    // SetRendererAlpha does nothing in this class; derived classes give the alpha its effect.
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
        // Each part registers its own address as a listener, so it must not be relocated; a deque
        // leaves its elements in place when it grows at the end.
        for (const auto& renderer : renderers) _parts.emplace_back(renderer);
    } else if (IsStillInside(frustum->Planes)) {
        return false;
    }
    bool hasMoved = hasChanged;
    // |= calls Follow on every part. A short-circuiting || would stop at the first moved one and
    // leave the other boxes old.
    for (Part& part : _parts) hasMoved |= part.Follow();
    if (hasMoved) {
        _around = _parts.empty() ? Bounds() : _parts.front().WorldBounds();
        for (const Part& part : _parts) _around.Encapsulate(part.WorldBounds());
    }
    if (!hasMoved && IsSeenAsBefore(frustum->Planes)) return false;
    // Stored only when the parts are judged, so small steps of the view add up. With a border of
    // 0.5, moves to 0.2 and 0.4 are passed over, and 0.6 leads to a new look.
    _planes = frustum->Planes;
    // The parts are looked at one by one only where the picture ends within the object.
    const auto allOrNone = SightOf(_around, frustum->Planes);
    _placeInside = allOrNone.value_or(false) ? std::optional(GetTransform()->Position()) : std::nullopt;
    for (Part& part : _parts) {
        const auto sight = allOrNone ? allOrNone : SightOf(part.WorldBounds(), frustum->Planes);
        // A box that is only partly inside counts as seen.
        const bool isSeen = sight.value_or(true);
        hasChanged |= isSeen != part.isSeen;
        part.isSeen = isSeen;
    }
    return hasChanged;
}

// Most figures of a fight are in the middle of the picture, and all their parts move in each frame. They are
// looked at again only when the object comes to the picture's border.
bool ObjectRendererPresenter::IsStillInside(const std::vector<Plane>& planes) const {
    if (!_placeInside) return false;
    // Shifts the old box by the object's own way instead of asking the parts. They keep their
    // moved marks meanwhile, so the next full look still refreshes them.
    const Vector3 way = GetTransform()->Position() - *_placeInside;
    return SightOf({_around.center + way, _around.extents}, planes).value_or(false);
}

// The view has turned in no way, and moved by less than the border that counts round each part.
bool ObjectRendererPresenter::IsSeenAsBefore(const std::vector<Plane>& planes) const {
    const auto& [x, y, z] = _cullingParam.ExpandBounds;
    // Half of the smallest side, because SightOf widens each extent by half of ExpandBounds: (4,
    // 2, 6) gives 1. With a border of 0 no view passes, and the parts are judged each time.
    const float border = std::min({x, y, z}) * 0.5f;
    return std::ranges::equal(planes, _planes, [border](const Plane& now, const Plane& before) {
        return now.normal == before.normal && std::abs(now.distance - before.distance) < border;
    });
}

ObjectRendererPresenter::Part::Part(const Ptr<Renderer>& renderer) : _renderer(renderer) {
    if (!renderer) return;
    _place = renderer->GetTransform();
    _place->AddMoveListener(*this);
}
ObjectRendererPresenter::Part::~Part() {
    // The transform may be gone before the part. If it still lives, it must not go on calling a
    // destroyed listener.
    if (auto* place = _place.Get()) place->RemoveMoveListener(*this);
}
bool ObjectRendererPresenter::Part::Follow() {
    // The mark starts as true, so the first call fetches the box of a new part.
    if (!std::exchange(_isMoved, false) || !_renderer) return false;
    _bounds = _renderer->WorldBounds();
    return true;
}

// Whether the whole box is in the picture, or nothing of it; none: a part of it may be. A wide border round
// the box counts, so that nothing comes into the picture too late.
std::optional<bool> ObjectRendererPresenter::SightOf(const Bounds& box,
                                                     const std::vector<Plane>& planes) const {
    // An extent of 1, with ExpandBounds 2 and a rate of 0.5, becomes 1 + (2 + 0.5) * 0.5 = 2.25.
    const auto wide =
        box.extents + (_cullingParam.ExpandBounds + box.extents * _cullingParam.ExpandBoundsRate) * 0.5f;
    bool isInside = true;
    for (const Plane& plane : planes) {
        const auto& [x, y, z] = plane.normal;
        // Absolute values give the box's reach along the normal whichever way it points: (0.6,
        // 0.8, 0) with extents of 1 reaches 1.4.
        const Vector3 steepness{std::abs(x), std::abs(y), std::abs(z)};
        const float distance = plane.GetDistanceToPoint(box.center);
        // Lying wholly behind one plane is enough to be out. The wide box counts here and the bare
        // one below, so a box in the border between gives none.
        if (distance < -Vector3::Dot(steepness, wide)) return false;
        isInside &= distance >= Vector3::Dot(steepness, box.extents);
    }
    return isInside ? std::optional(true) : std::nullopt;
}

}  // namespace game::screens
