#pragma once

#include <vector>

#include "data/rows/CharacterRows.h"
#include "platform/scene/SceneObject.h"

namespace game::world {

// One numbered place of a diorama.
struct IDioramaAnchorPresenter {
    virtual ~IDioramaAnchorPresenter() = default;
    virtual Ptr<SceneObject> AnchorObject() const = 0;
    virtual int Order() const = 0;  // 0: the leader's
    virtual DioramaPlacementType Type() const = 0;
    virtual EnumElementType Element() const = 0;
    bool IsCenter() const { return Order() == 0; }

    // While somebody is dragged over it, it can be hit in a wider area.
    virtual void ExpandDragCollision(bool expand) {}
};

// The picture on which a team stands.
struct IDioramaSetPresenter {
    virtual ~IDioramaSetPresenter() = default;
    virtual std::vector<Ptr<IDioramaAnchorPresenter>> Anchors() const = 0;  // by their numbers
    virtual const data::Diorama& MasterData() const = 0;
    virtual void SetMasterData(const data::Diorama& diorama) = 0;  // collects the places anew
};

}  // namespace game::world
