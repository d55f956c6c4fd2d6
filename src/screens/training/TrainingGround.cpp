/*
 * Turns pointer events on the training places into callbacks for whoever shows the ground, and
 * switches the groups of places. Each place reports to its ground, which passes the event on
 * together with the place. Initialize must run first to connect them, and SetMaterialAnchorNum
 * then decides which places GetAll and GetAnchor can find.
 */
#include "screens/training/TrainingGround.h"

#include "framework/settings/GameConfigParam.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "screens/survey/Shown.h"

namespace game::screens {

void TrainingGroundAnchorParam::SetTouchable(bool isTaken) {
    // A free place is touched as a flat plate, 2.6 wide and deep but only 0.1 high. The collider
    // is reused when this is called again.
    static constexpr auto c_free = Bounds::FromSize({}, {2.6f, 0.1f, 2.6f});
    const Bounds& size = isTaken ? TrainingParam::AnchorSize : c_free;
    const auto collider = GetSceneObject()->GetOrAddComponent<BoxCollider>();
    collider->SetCenter(size.center);
    collider->SetSize(size.Size());
}

void TrainingGroundAnchorParam::OnPointerClick(PointerEvent&) {
    if (OnClick) OnClick();
}
void TrainingGroundAnchorParam::OnPointerEnter(PointerEvent&) {
    if (OnEnter) OnEnter();
}
void TrainingGroundAnchorParam::OnBeginDrag(PointerEvent& event) {
    if (OnDragged) OnDragged(true, event);
}
void TrainingGroundAnchorParam::OnEndDrag(PointerEvent& event) {
    if (OnDragged) OnDragged(false, event);
}

static const ComponentType<TrainingGroundAnchorParam> s_anchor;
static const ComponentType<TrainingGround> s_ground;
static const ComponentType<TrainingGroundParent> s_grounds;

// The true includes inactive children. Without it a group that was switched off would count as
// having no places and could not be chosen again.
static std::vector<TrainingGround::Anchor> PlacesOf(const Ptr<SceneObject>& group) {
    return group->GetComponentsInChildren<TrainingGroundAnchorParam>(true);
}

void TrainingGround::Initialize() {
    GetSceneObject()->SetActive(false);
    Bind(_baseAnchor);
    for (const auto& group : _anchorList) {
        for (const auto& anchor : group->GetComponentsInChildren<TrainingGroundAnchorParam>(true))
            Bind(anchor);
    }
}

// Whoever shows the ground may change its handlers at any time.
void TrainingGround::Bind(const Anchor& anchor) {
    anchor->OnClick = [this, anchor] {
        if (OnSelected) OnSelected(anchor);
    };
    anchor->OnEnter = [this, anchor] {
        if (OnEnter) OnEnter(anchor);
    };
    anchor->OnDragged = [this, anchor](bool isDragged, PointerEvent& event) {
        if (OnDrag) OnDrag(anchor, isDragged, event);
    };
}

void TrainingGround::SetMaterialAnchorNum(int value) {
    _materials.clear();
    for (const auto& group : _anchorList) {
        auto places = PlacesOf(group);
        // A group is recognized by its number of places. With groups of 1, 3 and 5, the value 3
        // leaves the second active, and 0 leaves none.
        const bool isWanted = static_cast<int>(places.size()) == value;
        group->SetActive(isWanted);
        if (isWanted) _materials = std::move(places);
    }
}

TrainingGround::Anchor TrainingGround::GetAnchor(int order) const {
    for (const auto& anchor : GetAll()) {
        if (anchor->Order() == order) return anchor;
    }
    return nullptr;
}

std::vector<TrainingGround::Anchor> TrainingGround::GetAll() const {
    std::vector<Anchor> all{_baseAnchor};
    all.insert(all.end(), _materials.begin(), _materials.end());
    return all;
}

void TrainingGroundParent::Initialize() {
    _levelup->Initialize();
    _rankup->Initialize();
}

Ptr<TrainingGround> TrainingGroundParent::Select(data::TrainingType type) const {
    return type == data::TrainingType::Level ? _levelup : _rankup;
}

// Hide needs the same type as Show: with the other one, the background would return while the
// shown ground stayed visible.
void TrainingGroundParent::Show(data::TrainingType type) {
    SetShown(_bg, false);
    SetShown(Select(type), true);
}
void TrainingGroundParent::Hide(data::TrainingType type) {
    SetShown(_bg, true);
    SetShown(Select(type), false);
}

}  // namespace game::screens
