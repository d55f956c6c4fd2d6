#pragma once

#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "world/models/IDioramaSetPresenter.h"

namespace game::world {

// One place of a board. Its number stands in the template, what may stand on it in the board's row.
class DioramaAnchorParam final : public Component, public Implements<IDioramaAnchorPresenter> {
public:
    void SetData(const data::Diorama& data);
    Ptr<SceneObject> AnchorObject() const override { return GetSceneObject(); }
    int Order() const override { return _order.Get(); }
    DioramaPlacementType Type() const override { return _type; }
    EnumElementType Element() const override { return _element; }

private:
    Serialized<int> _order{"order"};
    DioramaPlacementType _type = DioramaPlacementType::Character;
    EnumElementType _element = EnumElementType::Unknown;
};

// The board itself, at the root of its template.
class DioramaSet final : public Component, public Implements<IDioramaSetPresenter> {
public:
    std::vector<Ptr<IDioramaAnchorPresenter>> Anchors() const override {
        return {_anchors.begin(), _anchors.end()};
    }
    const data::Diorama& MasterData() const override { return *_masterData; }
    void SetMasterData(const data::Diorama& diorama) override;

private:
    std::vector<Ptr<DioramaAnchorParam>> _anchors;
    const data::Diorama* _masterData = &data::Diorama::Empty;
};

}  // namespace game::world
