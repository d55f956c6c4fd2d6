#pragma once

#include <string>

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IDioramaResourceSource;
}

namespace game::world {

// Makes the models of characters and ornaments that stand somewhere, a character on the box of its element.
struct IPlacementCreator {
    virtual ~IPlacementCreator() = default;
    virtual Task<Ptr<SceneObject>> Create(std::string modelName, EnumElementType element,
                                          DioramaPlacementType type, Ptr<SceneObject> parent,
                                          Ptr<ui::IDioramaResourceSource> dioramaResourceSource, bool onBox,
                                          CancellationToken token) = 0;  // may be none
    // On the box that belongs to no element.
    virtual Task<Ptr<SceneObject>> CreateWithCmnBox(std::string modelName, DioramaPlacementType type,
                                                    Ptr<SceneObject> parent,
                                                    Ptr<ui::IDioramaResourceSource> dioramaResourceSource,
                                                    CancellationToken token) = 0;  // may be none
    virtual Ptr<SceneObject> CreateBase(
        EnumElementType element, Ptr<SceneObject> parent,
        Ptr<ui::IDioramaResourceSource> dioramaResourceSource) = 0;  // may be none
};

}  // namespace game::world
