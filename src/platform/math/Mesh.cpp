#include "platform/math/Mesh.h"

namespace platform {

Mesh::Mesh(std::string name, std::vector<Vector3> vertices, std::vector<int32_t> indices)
    : _name(std::move(name)), _vertices(std::move(vertices)), _indices(std::move(indices)) {
    if (_indices.size() % 3 != 0) throw ArgumentException("The mesh '" + _name + "' ends within a triangle");
    for (const int32_t index : _indices) {
        if (index < 0 || static_cast<size_t>(index) >= _vertices.size()) {
            throw ArgumentOutOfRangeException("The mesh '" + _name + "' has no vertex " +
                                              std::to_string(index));
        }
    }
    if (_vertices.empty()) return;
    _bounds.center = _vertices.front();
    for (const auto& vertex : _vertices) _bounds.Encapsulate(vertex);
}

}  // namespace platform
