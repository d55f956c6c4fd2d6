/*
 * Keeps the mesh data of a surface, made empty on first request, and lets a copied surface share
 * the original's data.
 */
#include "platform/navigation/NavMeshSurface.h"

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<NavMeshSurface> s_navMeshSurfaceType;

Ref<NavMeshData> NavMeshSurface::Data() {
    if (!_data) _data = New<NavMeshData>(_agentTypeId);
    return _data;
}

void NavMeshSurface::CopyState(const Component& original) {
    _data = static_cast<const NavMeshSurface&>(original)._data;
}

}  // namespace platform
