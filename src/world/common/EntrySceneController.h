#pragma once

#include <string>

#include "framework/scenes/SceneTypes.h"
#include "platform/object/Implements.h"

namespace game::world {

// Which scene comes next, and with what it is entered. A scene hands it over when it ends.
struct ISceneController {
    virtual ~ISceneController() = default;
    virtual const Type& ObjectType() const = 0;  // the class of the scene
    virtual const EntrySubSceneParam& Param() const = 0;
};

class EntrySceneController : public Object, public Implements<ISceneController> {
public:
    EntrySceneController(const Type& objectType, EntrySubSceneParam param)
        : _objectType(objectType), _param(std::move(param)) {}

    const Type& ObjectType() const override { return _objectType; }
    const EntrySubSceneParam& Param() const override { return _param; }
    std::string ToString() const { return std::string(_objectType.Name()); }

private:
    const Type& _objectType;
    EntrySubSceneParam _param;
};

template <class Scene>
Ref<EntrySceneController> MakeEntrySceneController(EntrySubSceneParam param = {}) {
    return New<EntrySceneController>(DescribedType<Scene>(), std::move(param));
}

}  // namespace game::world
