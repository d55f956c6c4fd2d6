#pragma once

#include "platform/object/Implements.h"
#include "world/common/IPlacementCreator.h"

namespace game::world {

class PlacementCreator final : public Object, public Implements<IPlacementCreator> {
public:
    Task<Ptr<SceneObject>> Create(std::string modelName, EnumElementType element, DioramaPlacementType type,
                                  Ptr<SceneObject> parent,
                                  Ptr<ui::IDioramaResourceSource> dioramaResourceSource, bool onBox,
                                  CancellationToken token) override;
    Task<Ptr<SceneObject>> CreateWithCmnBox(std::string modelName, DioramaPlacementType type,
                                            Ptr<SceneObject> parent,
                                            Ptr<ui::IDioramaResourceSource> dioramaResourceSource,
                                            CancellationToken token) override;
    Ptr<SceneObject> CreateBase(EnumElementType element, Ptr<SceneObject> parent,
                                Ptr<ui::IDioramaResourceSource> dioramaResourceSource) override;
};

}  // namespace game::world
