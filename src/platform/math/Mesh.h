#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/math/Bounds.h"
#include "platform/object/Object.h"

namespace platform {

// The triangles of a surface, never changed once made, so that many objects can share them. Seen from the
// front, the corners of a triangle run clockwise.
class Mesh final : public Object {
public:
    // Three indices a triangle. An index without a vertex is refused.
    Mesh(std::string name, std::vector<Vector3> vertices, std::vector<int32_t> indices);
    // In parts, each with its own triangles.
    Mesh(std::string name, std::vector<Vector3> vertices, const std::vector<std::vector<int32_t>>& submeshes);

    const std::string& Name() const { return _name; }
    const std::vector<Vector3>& Vertices() const { return _vertices; }
    const std::vector<int32_t>& Indices() const { return _indices; }  // of all parts
    size_t SubmeshCount() const { return _submeshEnds.size(); }
    std::span<const int32_t> Submesh(size_t index) const;
    const Bounds& GetBounds() const { return _bounds; }

private:
    std::string _name;
    std::vector<Vector3> _vertices;
    std::vector<int32_t> _indices;
    std::vector<size_t> _submeshEnds;
    Bounds _bounds;
};

}  // namespace platform
