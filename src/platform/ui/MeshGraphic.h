#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/math/Vector4.h"
#include "platform/ui/Graphic.h"

namespace platform {

class Texture;

// A corner of a graphic's triangles, in the space of its rectangle: from the pivot, y up.
struct MeshVertex {
    Vector2 position;
    Vector2 uv;  // 0 to 1 from the texture's top left
    Color32 color{255, 255, 255};
    Vector4 extra;  // for the material's shader
};

// Takes the triangles of a graphic.
class MeshBuilder {
public:
    void Clear();
    int AddVertex(const MeshVertex& vertex);  // gives its number
    void AddTriangle(int a, int b, int c);
    void AddQuad(std::span<const MeshVertex, 4> corners);  // one after the other around it

    std::span<const MeshVertex> Vertices() const { return _vertices; }
    std::span<const uint16_t> Triangles() const { return _triangles; }

private:
    std::vector<MeshVertex> _vertices;
    std::vector<uint16_t> _triangles;
};

// A graphic that builds its own triangles. They are kept until it is marked or its rectangle or colour
// changes.
class MeshGraphic : public Graphic {
public:
    void MarkMeshDirty() { _isDirty = true; }
    void MarkAllDirty();    // the mesh, and the layouts that count on its size
    void RebuildMeshNow();  // while the canvas is rebuilding, a mark comes too late for this frame

    virtual Ptr<Texture> MainTexture() const;  // the material's "_MainTex"; none is plain white

    void Draw(Painter& painter, Vector2 size) final;

protected:
    virtual void BuildMesh(MeshBuilder& mesh) = 0;

private:
    MeshBuilder _mesh;
    Rect _builtArea;
    Color _builtColor;
    bool _isDirty = true;
};

}  // namespace platform
