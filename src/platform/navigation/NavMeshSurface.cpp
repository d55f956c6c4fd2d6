#include "platform/navigation/NavMeshSurface.h"

namespace platform {

Ref<NavMeshData> NavMeshSurface::Data() {
    if (!_data) _data = New<NavMeshData>(_agentTypeId);
    return _data;
}

}  // namespace platform
