#pragma once

#include <functional>

#include "data/view/UIUtility.h"
#include "framework/async/Cancellation.h"
#include "platform/event/PointerEvent.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"

namespace game::screens {

// A place where somebody stands who is trained, with the number 0, or who is spent.
class TrainingGroundAnchorParam final : public CancellationComponent,
                                        public Implements<IPointerClickHandler, IPointerEnterHandler,
                                                          IBeginDragHandler, IDragHandler, IEndDragHandler> {
public:
    int Order() const { return _order; }
    void SetTouchable(bool isTaken);  // somebody from head to foot; of a free place only what lies there

    std::function<void()> OnClick, OnEnter;
    std::function<void(bool isDragged, PointerEvent& event)> OnDragged;  // when a drag begins and ends

    void OnPointerClick(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override {}
    void OnEndDrag(PointerEvent& event) override;

private:
    Serialized<int> _order{"order"};
};

// One kind of training has one of these: a place for the base, and for each number of materials a group of
// places of its own. Only one group is there at a time.
class TrainingGround final : public CancellationComponent {
public:
    using Anchor = Ptr<TrainingGroundAnchorParam>;

    std::function<void(Anchor anchor)> OnSelected, OnEnter;
    std::function<void(Anchor anchor, bool isDragged, PointerEvent& event)> OnDrag;

    void Initialize();
    void SetMaterialAnchorNum(int value);  // 0 for none
    Anchor GetAnchor(int order) const;     // none outside the present group
    std::vector<Anchor> GetAll() const;    // the base's first

private:
    void Bind(const Anchor& anchor);

    Serialized<TrainingGroundAnchorParam> _baseAnchor{"baseAnchor"};
    Serialized<std::vector<SceneObject>> _anchorList{"anchorList"};  // each for another number of materials
    std::vector<Anchor> _materials;                                  // of the present group
};

// Holds the grounds of a scene. What else it shows gives way to them.
class TrainingGroundParent final : public CancellationComponent {
public:
    void Initialize();
    Ptr<TrainingGround> Select(data::TrainingType type) const;
    void Show(data::TrainingType type);
    void Hide(data::TrainingType type);

private:
    Serialized<SceneObject> _bg{"bg", Optional};
    Serialized<TrainingGround> _levelup{"levelup"}, _rankup{"rankup"};
};

}  // namespace game::screens
