#include "world/models/DioramaSet.h"

#include <algorithm>

#include "framework/settings/GameConfigParam.h"
#include "platform/camera/Renderer.h"
#include "platform/collection/Sort.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "ui/common/ElementColors.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/models/DioramaAnchorDragController.h"

namespace game::world {

static const ComponentType<DioramaAnchorParam> s_dioramaAnchorParam;
static const ComponentType<DioramaSet> s_dioramaSet;

void DioramaAnchorParam::SetData(const data::Diorama& data) {
    if (data.IsEmpty()) return;
    const auto place = static_cast<size_t>(Order());
    if (place < data.EElements().size()) _element = data.EElements()[place];
    if (place < data.ETypes().size()) _type = data.ETypes()[place];
    SetCollision();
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

void DioramaAnchorParam::OnPointerClick(PointerEvent&) {
    if (!OnClick) return;
    if (!_onClickRegister) {
        ui::GameUIManager::GetInstance()->SetEvent(GetSceneObject(),
                                                   [this](std::function<void()> listener) {
                                                       _onClickRegister = std::move(listener);
                                                       return Subscription();
                                                   },
                                                   {this, [this] {
                                                        if (OnClick) OnClick();
                                                    }});
    }
    _onClickRegister();
}

// Whoever is switched off within the board isn't part of it.
static bool IsOnBoard(const Component& anchor, const SceneObject& board) {
    for (auto at = anchor.GetSceneObject(); at && at.Get() != &board; at = at->Parent()) {
        if (!at->IsActiveSelf()) return false;
    }
    return true;
}

void DioramaSet::SetMasterData(const data::Diorama& diorama) {
    _masterData = &diorama;
    SetUpAnchors();
}

void DioramaSet::SetUpAnchors() {
    _anchors = GetSceneObject()->GetComponentsInChildren<DioramaAnchorParam>(true);
    std::erase_if(_anchors, [&](const Anchor& anchor) { return !IsOnBoard(*anchor, *GetSceneObject()); });
    StableSort(_anchors, [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    for (const auto& anchor : _anchors) {
        if (anchor->Order() >= _masterData->AnchorCount()) continue;
        anchor->SetData(*_masterData);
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
