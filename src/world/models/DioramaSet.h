#pragma once

#include <functional>

#include "platform/event/PointerEvent.h"
#include "platform/math/Bounds.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "world/models/IDioramaSetPresenter.h"

namespace platform {
class BoxCollider;
}

namespace game::world {

class DioramaAnchorDragController;

// One place of a board. Its number stands in the template, what may stand on it in the board's row. A finger
// can tap it and drag who stands there.
class DioramaAnchorParam final : public Component,
                                 public Implements<IDioramaAnchorPresenter>,
                                 public IPointerClickHandler,
                                 public IPointerEnterHandler,
                                 public IBeginDragHandler,
                                 public IDragHandler,
                                 public IEndDragHandler {
public:
    void SetData(const data::Diorama& data);
    Ptr<SceneObject> AnchorObject() const override { return GetSceneObject(); }
    int Order() const override { return _order.Get(); }
    DioramaPlacementType Type() const override { return _type; }
    EnumElementType Element() const override { return _element; }

    std::function<void()> OnClick, OnEnter;
    std::function<void(bool begin, PointerEvent& event)> OnDragged;

    void EnableCollision(bool enable);
    void SetCollision();        // as large as who may stand there
    void SetCollisionToThin();  // nobody does

    // Where it is hit while somebody is dragged: an object of its own, which it is given.
    void RegisterDragAnchor(const Ptr<DioramaAnchorDragController>& dragAnchor) { _dragAnchor = dragAnchor; }
    void EnableDragCollision(bool enable);
    void ExpandDragCollision(bool expand) override;

    void OnPointerClick(PointerEvent&) override;
    void OnPointerEnter(PointerEvent&) override {
        if (OnEnter) OnEnter();
    }
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;

private:
    void SetBox(const Bounds& bounds);
    Ptr<DioramaAnchorParam> FindMeant(const PointerEvent& event);
    void Click();

    Serialized<int> _order{"order"};
    DioramaPlacementType _type = DioramaPlacementType::Character;
    EnumElementType _element = EnumElementType::Unknown;
    Ptr<DioramaAnchorDragController> _dragAnchor;
    Ptr<DioramaAnchorParam> _dragged;
    std::function<void()> _onClickRegister;  // the tap on its way through the gate of all taps
};

// The board itself, at the root of its template.
class DioramaSet final : public Component, public Implements<IDioramaSetPresenter> {
public:
    using Anchor = Ptr<DioramaAnchorParam>;

    std::vector<Ptr<IDioramaAnchorPresenter>> Anchors() const override {
        return {_anchors.begin(), _anchors.end()};
    }
    const data::Diorama& MasterData() const override { return *_masterData; }
    void SetMasterData(const data::Diorama& diorama) override;

    const std::vector<Anchor>& AnchorParams() const { return _anchors; }
    Anchor GetAnchor(int index) const;  // none outside the board
    Anchor CenterAnchor() const { return GetAnchor(0); }
    bool IsValidIndex(int index) const { return index >= 0 && index < static_cast<int>(_anchors.size()); }
    int GetCharaAnchorSlotCount() const;
    data::DioramaSize Size() const { return _masterData->EDioramaSize(); }

    std::function<void(const Anchor&anchor)> OnSelected, OnEnter;
    std::function<void(const Anchor& anchor, bool begin, PointerEvent& event)> OnDrag;

private:
    void SetUpAnchors();

    std::vector<Anchor> _anchors;
    const data::Diorama* _masterData = &data::Diorama::Empty;
};

}  // namespace game::world
