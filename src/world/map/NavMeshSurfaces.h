#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace platform {
class NavMeshSurface;
}

namespace game::world {

// The navigation surfaces of the map, one for each agent type.
struct INavMeshSurfaces {
    using List = std::vector<Ptr<NavMeshSurface>>;
    virtual ~INavMeshSurfaces() = default;
    virtual const List& GetAll() const = 0;
    virtual void Set(List surfaces) = 0;
};
class NavMeshSurfaces final : public Object, public Implements<INavMeshSurfaces> {
public:
    const List& GetAll() const override { return _surfaces; }
    void Set(List surfaces) override { _surfaces = std::move(surfaces); }

private:
    List _surfaces;
};

}  // namespace game::world
