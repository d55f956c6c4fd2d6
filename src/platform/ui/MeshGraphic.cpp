/*
 * Collects corners and triangles in a builder and keeps them from one draw to the next. Draw()
 * first rebuilds them if the graphic is marked or its area or colour differs from the last build.
 * It then runs shader and tint over copies of the corners, so the kept mesh stays as it was built.
 */
#include "platform/ui/MeshGraphic.h"

#include "platform/camera/Material.h"
#include "platform/camera/Shader.h"
#include "platform/collection/ScratchList.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

namespace platform {

void MeshBuilder::Clear() {
    _vertices.clear();
    _triangles.clear();
}

int MeshBuilder::AddVertex(const MeshVertex& vertex) {
    // Tested before adding, so the last corner accepted gets number 65535, the highest a uint16_t
    // index can hold.
    if (_vertices.size() > UINT16_MAX) throw InvalidOperationException("A graphic has at most 65536 corners");
    _vertices.push_back(vertex);
    return int(_vertices.size()) - 1;
}

void MeshBuilder::AddTriangle(int a, int b, int c) {
    for (const int corner : {a, b, c}) {
        if (corner < 0 || size_t(corner) >= _vertices.size())
            throw ArgumentOutOfRangeException("A triangle names a corner that the graphic doesn't have");
        _triangles.push_back(uint16_t(corner));
    }
}

void MeshBuilder::AddQuad(std::span<const MeshVertex, 4> corners) {
    const int first = AddVertex(corners[0]);
    for (const auto& corner : corners.subspan(1)) AddVertex(corner);
    // The triangles share the diagonal from the first to the third corner: with first at 4 they
    // are 4, 5, 6 and 6, 7, 4.
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void MeshGraphic::MarkAllDirty() {
    _isDirty = true;
    LayoutChanged();
}

void MeshGraphic::RebuildMeshNow() {
    // Cleared before BuildMesh(), so that a mark made while building lasts until the next draw.
    _isDirty = false;
    _builtArea = GetRectangle()->Area();
    _builtColor = GetColor();
    _mesh.Clear();
    BuildMesh(_mesh);
}

Ptr<Texture> MeshGraphic::MainTexture() const {
    return GetMaterial() ? GetMaterial()->GetTexture("_MainTex") : nullptr;
}

void MeshGraphic::Draw(Painter& painter, Vector2) {
    const Rect& area = GetRectangle()->Area();
    if (_isDirty || !(area == _builtArea) || !(GetColor() == _builtColor)) RebuildMeshNow();

    const auto material = DrawnMaterial();
    const auto* shader = material ? Shader::Find(material->ShaderName()) : nullptr;
    ScratchList<DrawVertex> corners;
    for (MeshVertex corner : _mesh.Vertices()) {
        if (shader) shader->Apply(*material, corner);
        // From the pivot with y up to the upper left with y down. In an area from -50, -20 with
        // height 40, the corner -50, 20 becomes 0, 0.
        const Vector2 place{corner.position.x - area.x, area.y + area.height - corner.position.y};
        corners.push_back({place, corner.uv, Color(corner.color) * StateTint()});
    }
    painter.DrawMesh(corners, _mesh.Triangles(), MainTexture().Get());
}

}  // namespace platform
