/*
 * Checks and keeps a mesh whose parts lie end to end in one index list. The constructor that takes
 * parts joins them, lets the other one check the indices and measure the box, then records where
 * each part ends. Submesh cuts a part out again by those ends.
 */
#include "platform/math/Mesh.h"

namespace platform {

namespace {

std::vector<int32_t> Joined(const std::vector<std::vector<int32_t>>& lists) {
    std::vector<int32_t> all;
    for (const auto& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}

}  // namespace

Mesh::Mesh(std::string name, std::vector<Vector3> vertices, std::vector<int32_t> indices)
    : _name(std::move(name)),
      _vertices(std::move(vertices)),
      _indices(std::move(indices)),
      _submeshEnds{_indices.size()} {
    if (_indices.size() % 3 != 0) throw ArgumentException("The mesh '" + _name + "' ends within a triangle");
    for (const int32_t index : _indices) {
        if (index < 0 || static_cast<size_t>(index) >= _vertices.size()) {
            throw ArgumentOutOfRangeException("The mesh '" + _name + "' has no vertex " +
                                              std::to_string(index));
        }
    }
    if (_vertices.empty()) return;
    // Starting at a vertex keeps the default centre out of the box.
    _bounds.center = _vertices.front();
    for (const auto& vertex : _vertices) _bounds.Encapsulate(vertex);
}

Mesh::Mesh(std::string name, std::vector<Vector3> vertices,
           const std::vector<std::vector<int32_t>>& submeshes)
    : Mesh(std::move(name), std::move(vertices), Joined(submeshes)) {
    // Replaces the single end left by the other constructor with running totals: parts of 6 and 3
    // indices give 6 and 9.
    _submeshEnds.clear();
    size_t end = 0;
    for (const auto& submesh : submeshes) _submeshEnds.push_back(end += submesh.size());
}

std::span<const int32_t> Mesh::Submesh(size_t index) const {
    // With ends 6 and 9, part 1 begins at 6 and holds 3 indices. An index past the last part
    // throws from at().
    const size_t begin = index == 0 ? 0 : _submeshEnds.at(index - 1);
    return std::span(_indices).subspan(begin, _submeshEnds.at(index) - begin);
}

}  // namespace platform
