/*
 * Sets up the places of a diorama board from its row of master data and turns touches on them into
 * callbacks. SetMasterData collects and sorts the anchors, gives them type, element and box, and
 * ties their callbacks to those of the board; before it, the board knows no anchors. When touched,
 * an anchor first looks for the one that was meant, and that one reports the tap or the drag.
 */
#include "world/models/DioramaSet.h"

#include <algorithm>

#include "framework/settings/GameConfigParam.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Physics.h"
#include "platform/template/Template.h"
#include "ui/common/ElementColors.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/models/DioramaAnchorDragController.h"

namespace game::world {

static const ComponentType<DioramaAnchorParam> s_dioramaAnchorParam;
static const ComponentType<DioramaSet> s_dioramaSet;

void DioramaAnchorParam::SetData(const data::Diorama& data) {
    if (data.IsEmpty()) return;
    // A negative order turns into a huge number and so fails both range checks below.
    const auto place = static_cast<size_t>(Order());
    if (place < data.EElements().size()) _element = data.EElements()[place];
    if (place < data.ETypes().size()) _type = data.ETypes()[place];
    // Has to come after _type is set, which decides the size of the box.
    SetCollision();
    // The ring may be missing, but one that exists needs a Renderer.
    if (const auto ring = GetSceneObject()->Find("Element"))
        ring->GetComponent<Renderer>()->SetColor(ui::ElementColorTable::GetColor(_element));
}

void DioramaAnchorParam::SetBox(const Bounds& bounds) {
    const auto collider = GetSceneObject() ? GetComponent<BoxCollider>() : nullptr;
    if (!collider) return;
    collider->SetCenter(bounds.center);
    collider->SetSize(bounds.Size());
}
void DioramaAnchorParam::SetCollision() {
    if (_type == DioramaPlacementType::Character) SetBox(FormationParam::CharacterAnchorSize);
    if (_type == DioramaPlacementType::Ornament) SetBox(FormationParam::OrnamentAnchorSize);
}
void DioramaAnchorParam::SetCollisionToThin() { SetBox(FormationParam::UnplacedAnchorSize); }
void DioramaAnchorParam::EnableCollision(bool enable) {
    if (const auto collider = GetComponent<BoxCollider>()) collider->SetEnabled(enable);
}
void DioramaAnchorParam::EnableDragCollision(bool enable) {
    if (_dragAnchor && _dragAnchor->Collider) _dragAnchor->Collider->SetEnabled(enable);
}
void DioramaAnchorParam::ExpandDragCollision(bool expand) {
    if (_dragAnchor) _dragAnchor->SetBounds(_type, expand);
}

// Who stands in front reaches over those behind: the one is meant whose middle is nearest to the finger.
Ptr<DioramaAnchorParam> DioramaAnchorParam::FindMeant(const PointerEvent& event) {
    const auto camera = event.PressCamera();
    Ptr<DioramaAnchorParam> meant = this;
    if (!camera) return meant;
    float nearest = Maths::Infinity;
    ScratchList<RaycastHit> hits;
    // Uses the position of the press, not the current one: by the time a drag begins, the finger
    // has already moved.
    Physics::RaycastAll(camera->ScreenPointToRay(event.pressPosition), camera->FarPlane(), hits);
    for (const auto& hit : hits) {
        const auto anchor = hit.GetSceneObject()->GetComponent<DioramaAnchorParam>();
        if (!anchor) continue;
        const auto middle =
            camera->WorldToScreenPoint(anchor->GetComponent<Collider>()->WorldBounds().center);
        const float distance = Vector2::Distance({middle.x, middle.y}, event.pressPosition);
        // Measured on the screen, so depth doesn't count. With hits at 40, 25 and 30 the second is
        // meant; of two equal ones, the earlier hit stays.
        if (distance < nearest) meant = anchor;
        nearest = std::min(nearest, distance);
    }
    return meant;
}

void DioramaAnchorParam::OnBeginDrag(PointerEvent& event) {
    // Remembered so that the end of the drag goes to the same anchor as its beginning.
    _dragged = FindMeant(event);
    if (_dragged->OnDragged) _dragged->OnDragged(true, event);
}
void DioramaAnchorParam::OnEndDrag(PointerEvent& event) {
    // Cleared before the callback runs, so an end without a beginning reports nothing.
    const auto dragged = std::exchange(_dragged, nullptr);
    if (dragged && dragged->OnDragged) dragged->OnDragged(false, event);
}

void DioramaAnchorParam::OnPointerClick(PointerEvent& event) { FindMeant(event)->Click(); }
void DioramaAnchorParam::Click() {
    if (!OnClick) return;
    // Registers on the first tap only. SetEvent has to call the lambda before it returns, because
    // the stored listener is called right below.
    if (!_onClickRegister) {
        ui::GameUIManager::GetInstance()->SetEvent(GetSceneObject(),
                                                   [this](std::function<void()> listener) {
                                                       _onClickRegister = std::move(listener);
                                                       return Subscription();
                                                   },
                                                   {this, [this] {
                                                        // Reads OnClick anew at each tap, so a callback
                                                        // replaced by SetUpAnchors takes effect without
                                                        // another registration.
                                                        if (OnClick) OnClick();
                                                    }});
    }
    _onClickRegister();
}

// Whoever is switched off within the board isn't part of it.
static bool IsOnBoard(const Component& anchor, const SceneObject& board) {
    // Stops below the board itself, so a board that is switched off keeps its places.
    for (auto at = anchor.GetSceneObject(); at && at.Get() != &board; at = at->Parent()) {
        if (!at->IsActiveSelf()) return false;
    }
    return true;
}

void DioramaSet::SetMasterData(const data::Diorama& diorama) {
    // Only the address is kept: the row has to outlive its use here.
    _masterData = &diorama;
    SetUpAnchors();
}

void DioramaSet::SetUpAnchors() {
    _anchors = GetSceneObject()->GetComponentsInChildren<DioramaAnchorParam>(true);
    std::erase_if(_anchors, [&](const Anchor& anchor) { return !IsOnBoard(*anchor, *GetSceneObject()); });
    // GetAnchor goes by position in this list, which equals the order only if the orders run from
    // 0 without gaps: 0, 1, 3 would put 3 at index 2.
    StableSort(_anchors, [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    for (const auto& anchor : _anchors) {
        // With a count of 5, orders 0 to 4 are set up. An anchor beyond that stays in the list
        // with the type and callbacks it had.
        if (anchor->Order() >= _masterData->AnchorCount()) continue;
        anchor->SetData(*_masterData);
        // The board's callback is looked up when the tap comes, so it may be set after the anchors
        // are.
        anchor->OnClick = [this, anchor] {
            if (OnSelected) OnSelected(anchor);
        };
        anchor->OnEnter = [this, anchor] {
            if (OnEnter) OnEnter(anchor);
        };
        anchor->OnDragged = [this, anchor](bool begin, PointerEvent& event) {
            if (OnDrag) OnDrag(anchor, begin, event);
        };
    }
}

DioramaSet::Anchor DioramaSet::GetAnchor(int index) const {
    return IsValidIndex(index) ? _anchors[static_cast<size_t>(index)] : nullptr;
}
int DioramaSet::GetCharaAnchorSlotCount() const {
    return static_cast<int>(std::ranges::count_if(
        _anchors, [](const Anchor& anchor) { return anchor->Type() == DioramaPlacementType::Character; }));
}

}  // namespace game::world
