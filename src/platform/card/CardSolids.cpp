#include "platform/card/CardSolids.h"

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <deque>
#include <utility>

#include "platform/card/Card.h"
#include "platform/card/CardPass.h"
#include "platform/card/CardShape.h"
#include "platform/card/Gl.h"
#include "platform/draw/Scan.h"
#include "platform/draw/SolidShape.h"

namespace platform {

// The triangles of all shapes that were shown, one after the other.
class CardShapes {
public:
    static CardShapes& Instance() {
        static auto* shapes = new CardShapes;  // outlives every shape
        return *shapes;
    }

    struct Entry {
        int firstIndex = 0, indexCount = 0;
        uint32_t count = 0, next = 0;  // of its copies that are collected now, and where the next one goes
        bool isThere = false;
    };

    uint32_t Show(const SolidShape& shape) {
        uint32_t& number = shape.onCard._number;
        if (number == 0) {
            if (_free.empty()) _free.push_back(uint32_t(entries.size())), entries.emplace_back();
            number = _free.back();
            _free.pop_back();
        }
        if (!entries[number].isThere) Upload(entries[number], shape);
        return number;
    }
    void Free(uint32_t number) {
        if (Card* card = Card::Current()) card->Finish();  // it may still be among what is collected
        entries[number] = {};
        _free.push_back(number);
    }

    void BeginContext() {
        Clear();
        unsigned buffers[2];
        gl.GenBuffers(2, buffers);
        vertexBuffer = buffers[0];
        indexBuffer = buffers[1];
        gl.BindVertexArray(0);
        gl.BindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        gl.BufferData(GL_ARRAY_BUFFER, c_mostVertices * sizeof(Vertex), nullptr, GL_STATIC_DRAW);
        gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, c_mostIndices * sizeof(uint32_t), nullptr, GL_STATIC_DRAW);
    }

    struct Vertex {
        Vector3 point, normal;
    };
    std::deque<Entry> entries{1};
    unsigned vertexBuffer = 0, indexBuffer = 0;

private:
    static constexpr size_t c_mostVertices = 1 << 18, c_mostIndices = 1 << 20;

    void Clear() {
        for (auto& entry : entries) entry.isThere = false, entry.count = 0;
        _vertexCount = _indexCount = 0;
    }

    void Upload(Entry& entry, const SolidShape& shape) {
        const size_t vertices = shape.points.size(), indices = shape.triangles.size();
        if (vertices > c_mostVertices || indices > c_mostIndices) return;
        if (_vertexCount + vertices > c_mostVertices || _indexCount + indices > c_mostIndices) {
            Card::Current()->Finish();
            Clear();  // what is still shown comes back by itself
        }
        _vertices.clear();
        _indices.clear();
        for (size_t i = 0; i < vertices; ++i) _vertices.push_back({shape.points[i], shape.normals[i]});
        for (const uint32_t corner : shape.triangles) _indices.push_back(uint32_t(_vertexCount) + corner);
        gl.BindVertexArray(0);
        gl.BindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        gl.BufferSubData(GL_ARRAY_BUFFER, GLintptr(_vertexCount * sizeof(Vertex)),
                         GLsizeiptr(vertices * sizeof(Vertex)), _vertices.data());
        gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        gl.BufferSubData(GL_ELEMENT_ARRAY_BUFFER, GLintptr(_indexCount * sizeof(uint32_t)),
                         GLsizeiptr(indices * sizeof(uint32_t)), _indices.data());
        entry = {int(_indexCount), int(indices), 0, 0, true};
        _vertexCount += vertices;
        _indexCount += indices;
    }

    std::vector<uint32_t> _free;
    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    size_t _vertexCount = 0, _indexCount = 0;
};

void CardShape::Free() {
    CardShapes::Instance().Free(_number);
    _number = 0;
}

namespace {

constexpr size_t c_bufferSolids = 1 << 15;

// The rows of a placement stand in the attributes; a matrix here is their transpose.
#define SOLID_START \
    R"(
uniform mat4 toPlane;
uniform vec3 light, towardsEye;
uniform vec2 size;  // of the plane, in pixels
flat out vec4 darkest, toBrightest;
uniform bool hasFineDepth;  // the card takes depths from 0 to 1, and not from -1
vec4 place(vec4 at) { return vec4(at.xy, hasFineDepth ? at.z : 2.0 * at.z - at.w, at.w); }
)"

constexpr const char* c_ballCorner =
    "layout(location = 0) in vec4 row0;\n"
    "layout(location = 1) in vec4 row1;\n"
    "layout(location = 2) in vec4 row2;\n"
    "layout(location = 3) in vec4 darkColor;\n"
    "layout(location = 4) in vec4 brightColor;\n" SOLID_START R"(
out vec2 away;                             // from the middle, in pixels
flat out vec3 across;                      // how far from the middle its outline lies
flat out vec4 depths, lights;              // in the middle, and their steps right, down and out

// Seen from afar, the place in the picture, depth and light all change evenly with the place on the ball.
void main() {
    mat4 m = transpose(toPlane * transpose(mat4(row0, row1, row2, vec4(0, 0, 0, 1))));
    vec4 middle = vec4(m[0].w, m[1].w, m[2].w, m[3].w);
    vec3 right = (m[0].xyz - middle.x / middle.w * m[3].xyz) / middle.w * size.x * 0.5;
    vec3 down = (m[1].xyz - middle.y / middle.w * m[3].xyz) / middle.w * size.y * 0.5;
    vec3 depth = (m[2].xyz - middle.z / middle.w * m[3].xyz) / middle.w;
    vec3 out_ = cross(right, down);
    float rr = dot(right, right), dd = dot(down, down), rd = dot(right, down), area = rr * dd - rd * rd;
    out_ = area > 0.000001 ? normalize(out_) : vec3(0);
    if (dot(out_, depth) < 0.0) out_ = -out_;
    area = max(area, 0.000001);
    vec3 perX = (right * dd - down * rd) / area, perY = (down * rr - right * rd) / area;

    float dimness = 0.1 * (2.0 - clamp(row1.w, 0.0, 2.0));
    vec3 lit;
    for (int i = 0; i < 3; ++i) {
        vec3 axis = normalize(vec3(row0[i], row1[i], row2[i]));
        lit[i] = (dimness * axis.y - 0.54 * dot(axis, light)) * 2.0;
    }
    across = vec3(dd, -rd, rr) / area;
    depths = vec4(middle.z / middle.w, dot(depth, perX), dot(depth, perY), dot(depth, out_));
    lights = vec4(0.6 - dimness, dot(lit, perX), dot(lit, perY), dot(lit, out_));
    darkest = darkColor;
    toBrightest = brightColor;

    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    away = corner * (vec2(sqrt(rr), sqrt(dd)) * 0.5 + 1.0);
    gl_Position = vec4(middle.xy / middle.w + away * 2.0 / size, 0, 1);
}
)";

constexpr const char* c_ballPixel = R"(
in vec2 away;
flat in vec3 across;
flat in vec4 depths, lights, darkest, toBrightest;
out vec4 result;
void main() {
    float room = 0.25 - away.x * away.x * across.x - 2.0 * away.x * away.y * across.y - away.y * away.y * across.z;
    if (room < 0.0) discard;
    vec4 steps = vec4(1, away, sqrt(room));
    float rim = 1.0 - 2.0 * steps.w, brightness = dot(lights, steps) + 0.3 * rim * rim * rim * rim;
    gl_FragDepth = dot(depths, steps);
    result = darkest + toBrightest * clamp(brightness, 0.0, 1.0);
    if (result.a >= 1.0) result = mix(result, vec4(1), clamp((brightness - 1.0) * 5.0, 0.0, 1.0));
}
)";

constexpr const char* c_spotCorner =
    "layout(location = 0) in vec4 row0;\n"
    "layout(location = 1) in vec4 row1;\n"
    "layout(location = 2) in vec4 row2;\n"
    "layout(location = 3) in vec4 darkColor;\n"
    "layout(location = 4) in vec4 brightColor;\n"
    "layout(location = 5) in vec2 border;\n" SOLID_START R"(
out vec2 spot;
flat out vec2 softness;
void main() {
    spot = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec4 at = vec4(0.5 * spot.x, 0, 0.5 * spot.y, 1);
    gl_Position = place(toPlane * vec4(dot(row0, at), dot(row1, at), dot(row2, at), 1));
    softness = border;
    darkest = darkColor + brightColor * clamp(0.6 - 0.54 * light.y, 0.0, 1.0);
    toBrightest = vec4(0);
}
)";

constexpr const char* c_spotPixel = R"(
in vec2 spot;
flat in vec2 softness;
flat in vec4 darkest, toBrightest;
out vec4 result;
void main() {
    vec2 away = max(abs(spot) - softness.y, 0.0) / (1.0 - softness.y);
    result = darkest * clamp((1.0 - dot(away, away)) * softness.x, 0.0, 1.0);
}
)";

constexpr const char* c_shapeCorner =
    "layout(location = 0) in vec3 point;\n"
    "layout(location = 1) in vec3 normal;\n"
    "layout(location = 2) in vec4 row0;\n"
    "layout(location = 3) in vec4 row1;\n"
    "layout(location = 4) in vec4 row2;\n"
    "layout(location = 5) in vec4 darkColor;\n"
    "layout(location = 6) in vec4 brightColor;\n"
    "layout(location = 7) in vec2 traits;\n" SOLID_START R"(
out float brightness;
flat out int sides;  // 0: both are seen, 1: the front, 2: the back of a mirrored shape

float mottling(vec2 at) {
    return sin(at.x * 0.55 + 1.7 * sin(at.y * 0.31)) * sin(at.y * 0.62 + 1.3 * sin(at.x * 0.27)) +
           0.5 * sin(at.x * 1.9 + at.y * 0.7) * sin(at.y * 2.1 - at.x * 0.9);
}

void main() {
    vec4 at = vec4(point, 1);
    vec3 world = vec3(dot(row0, at), dot(row1, at), dot(row2, at));
    vec3 a = vec3(row0.x, row1.x, row2.x), b = vec3(row0.y, row1.y, row2.y), c = vec3(row0.z, row1.z, row2.z);
    // Normals turn with the planes that they stand on, also where the scale is uneven.
    vec3 x = cross(b, c), facing = x * normal.x + cross(c, a) * normal.y + cross(a, b) * normal.z;
    bool isMirrored = dot(a, x) < 0.0;
    facing = length(facing) > 0.0 ? normalize(facing) * (isMirrored ? -1.0 : 1.0) : vec3(0);
    float towards = -dot(facing, light);
    brightness = traits.x > 0.0 ? abs(towards) : 0.6 + 0.54 * towards;
    if (traits.x == 0.0) {
        // Sides are darker towards the ground, where less of the sky is seen.
        brightness -= 0.1 * (2.0 - clamp(world.y, 0.0, 2.0)) * (1.0 - max(facing.y, 0.0));
        float rim = 1.0 - max(dot(facing, towardsEye), 0.0);
        brightness += traits.y > 0.0 ? 0.09 * mottling(world.xz) : 0.3 * rim * rim * rim * rim;
    }
    brightness = clamp(brightness, 0.0, 1.0);
    sides = traits.x > 0.0 ? 0 : isMirrored ? 2 : 1;
    darkest = darkColor;
    toBrightest = brightColor;
    vec4 seen = toPlane * vec4(world, 1);
    if (traits.y > 0.0) seen.z *= 0.99999;  // what lies flat on the ground hides it
    gl_Position = place(seen);
}
)";

constexpr const char* c_shapePixel = R"(
in float brightness;
flat in int sides;
flat in vec4 darkest, toBrightest;
out vec4 result;
void main() {
    if (sides != 0 && gl_FrontFacing != (sides == 1)) discard;
    result = darkest + toBrightest * brightness;
}
)";

// Where something nearer begins beside a pixel, there is an edge; the line is strongest there, and half as
// strong beside it.
constexpr CardPass c_edges(R"(
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    ivec4 area = ivec4(values[0]);
    float depths[25];
    for (int i = 0; i < 25; ++i) {
        ivec2 there = clamp(at + ivec2(i % 5, i / 5) - 2, area.xy, area.zw - 1);
        depths[i] = texelFetch(first, there, 0).r;
    }
    float edges = 0.0;
    for (int i = 0; i < 9; ++i) {
        int x = i % 3, y = i / 3, middle = (y + 1) * 5 + x + 1;
        ivec2 there = at + ivec2(x, y) - 1;
        if (any(lessThanEqual(there, area.xy)) || any(greaterThanEqual(there, area.zw - 1))) continue;
        float around = max(depths[middle - 1] + depths[middle + 1], depths[middle - 5] + depths[middle + 5]);
        float step = (around - depths[middle] * 2.0025) / (depths[middle] * 0.004 + 1e-20);
        edges += clamp(step, 0.0, 1.0) * float((x == 1 ? 2 : 1) * (y == 1 ? 2 : 1));
    }
    if (edges == 0.0) discard;
    vec4 line = values[1];
    result = vec4(vec3(46, 21, 16) / 255.0, 1) * min(edges * (line.x + edges * line.y), line.z) / 256.0;
}
)");

}  // namespace

void CardSolids::BeginContext() {
    CardShapes::Instance().BeginContext();
    const auto make = [](const char* corner, const char* pixel) {
        View view{.program = MakeProgram(corner, pixel)};
        view.toPlane = gl.GetUniformLocation(view.program, "toPlane");
        view.light = gl.GetUniformLocation(view.program, "light");
        view.towardsEye = gl.GetUniformLocation(view.program, "towardsEye");
        view.size = gl.GetUniformLocation(view.program, "size");
        gl.UseProgram(view.program);
        gl.Uniform1i(gl.GetUniformLocation(view.program, "hasFineDepth"), gl.ClipControl != nullptr);
        return view;
    };
    _ballProgram = make(c_ballCorner, c_ballPixel);
    _spotProgram = make(c_spotCorner, c_spotPixel);
    _shapeProgram = make(c_shapeCorner, c_shapePixel);

    gl.GenBuffers(1, &_buffer);
    gl.BindBuffer(GL_ARRAY_BUFFER, _buffer);
    gl.BufferData(GL_ARRAY_BUFFER, c_bufferSolids * sizeof(CardSolid), nullptr, GL_STREAM_DRAW);
    const auto makeArrays = [](unsigned first, unsigned count) {
        unsigned arrays = 0;
        gl.GenVertexArrays(1, &arrays);
        gl.BindVertexArray(arrays);
        for (unsigned i = 0; i < first + count; ++i) {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, i < first ? 0 : 1);
        }
        return arrays;
    };
    _squareArrays = makeArrays(0, 6);
    _shapeArrays = makeArrays(2, 6);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, CardShapes::Instance().indexBuffer);
    gl.BindBuffer(GL_ARRAY_BUFFER, CardShapes::Instance().vertexBuffer);
    using Vertex = CardShapes::Vertex;
    gl.VertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
    gl.VertexAttribPointer(1, 3, GL_FLOAT, false, sizeof(Vertex),
                           reinterpret_cast<const void*>(offsetof(Vertex, normal)));
    _view = {};
    _balls.clear();
    _shapes.clear();
    _shapeNumbers.clear();
    _kinds.clear();
    _over.clear();
    _overItems.clear();
    _used = 0;
}

CardView CardSolids::ViewOf(CardPlane& plane, const Rect& viewport, const Matrix4x4& worldToPicture,
                            const Vector3& light, const Vector3& towardsEye) {
    static uint32_t s_count = 0;
    CardView view{.number = ++s_count,
                  .plane = &plane,
                  .toPlane = worldToPicture,
                  .light = light,
                  .towardsEye = towardsEye};
    const float width = float(plane.width), height = float(plane.height);
    const Vector2 middle = viewport.Center();
    auto& m = view.toPlane.m;
    for (int i = 0; i < 4; ++i) {
        m[0][i] = m[0][i] * viewport.width / width + m[3][i] * (2 * middle.x / width - 1);
        m[1][i] = -m[1][i] * viewport.height / height + m[3][i] * (2 * middle.y / height - 1);
    }
    auto& area = view.area;
    area.left = std::clamp(FirstPixel(viewport.x), 0, plane.width);
    area.top = std::clamp(FirstPixel(viewport.y), 0, plane.height);
    area.width = std::clamp(FirstPixel(viewport.Max().x), area.left, plane.width) - area.left;
    area.height = std::clamp(FirstPixel(viewport.Max().y), area.top, plane.height) - area.top;
    return view;
}

void CardSolids::Use(const CardView& view) {
    if (_view.number == view.number) return;
    Flush();
    _view = view;
}

void CardSolids::Begin(const CardView& view) {
    Card::Current()->Finish();
    _view = view;
    CardPictures::Instance().AddDepth(*view.plane);
    BindPlane();
    gl.DepthMask(true);
    gl.ClearDepthf(0);
    gl.Clear(GL_DEPTH_BUFFER_BIT);
    gl.Disable(GL_SCISSOR_TEST);
}

void CardSolids::BindPlane() const {
    const CardPlane& plane = *_view.plane;
    gl.BindFramebuffer(GL_FRAMEBUFFER, plane.framebuffer);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, plane.depth, 0);
    gl.Viewport(0, 0, plane.width, plane.height);
    gl.Enable(GL_SCISSOR_TEST);
    gl.Scissor(_view.area.left, _view.area.top, _view.area.width, _view.area.height);
}

void CardSolids::Add(const CardView& view, const SolidShape& shape, const Matrix4x4& placement, Pixel darkest,
                     Pixel toBrightest, bool isOpaque, bool isBall) {
    Use(view);
    CardSolid solid;
    std::memcpy(solid.placement, placement.m, sizeof solid.placement);
    solid.darkest = darkest;
    solid.toBrightest = toBrightest;
    const bool isSpot = shape.sharpness > 0;
    if (isSpot) {
        solid.sharpness = shape.sharpness;
        solid.core = shape.core;
    } else {
        solid.sharpness = shape.isTwoSided ? 1.0f : 0.0f;
        solid.core = shape.isMottled ? 1.0f : 0.0f;
    }
    const size_t count = _balls.size() + _shapes.size() + _over.size();
    const bool isLate = isOpaque && !isSpot && !_over.empty();
    if (isLate || count == c_bufferSolids) Flush();
    if (count == 0) Card::Current()->quads.Flush();
    const uint32_t number = isBall || isSpot ? 0 : CardShapes::Instance().Show(shape);
    if (!isOpaque || isSpot) {
        _over.push_back(solid);
        _overItems.push_back({isSpot ? Kind::Spot : isBall ? Kind::Ball : Kind::Shape, number});
    } else if (isBall) {
        _balls.push_back(solid);
    } else {
        _shapes.push_back(solid);
        _shapeNumbers.push_back(number);
        if (CardShapes::Instance().entries[number].count++ == 0) _kinds.push_back(number);
    }
}

void CardSolids::UseProgram(const View& program) const {
    gl.UseProgram(program.program);
    gl.UniformMatrix4fv(program.toPlane, 1, true, &_view.toPlane.m[0][0]);
    gl.Uniform3f(program.light, _view.light.x, _view.light.y, _view.light.z);
    gl.Uniform3f(program.towardsEye, _view.towardsEye.x, _view.towardsEye.y, _view.towardsEye.z);
    gl.Uniform2f(program.size, float(_view.plane->width), float(_view.plane->height));
}

// All of them in one piece: balls, shapes by their kind, what lies over them.
void CardSolids::SendSolids() {
    auto& entries = CardShapes::Instance().entries;
    uint32_t next = 0;
    for (const uint32_t kind : _kinds) {
        entries[kind].next = next;
        next += entries[kind].count;
    }
    _sorted.resize(_shapes.size());
    for (size_t i = 0; i < _shapes.size(); ++i) _sorted[entries[_shapeNumbers[i]].next++] = _shapes[i];

    const size_t count = _balls.size() + _sorted.size() + _over.size();
    gl.BindBuffer(GL_ARRAY_BUFFER, _buffer);
    if (_used + count > c_bufferSolids) {
        gl.BufferData(GL_ARRAY_BUFFER, c_bufferSolids * sizeof(CardSolid), nullptr, GL_STREAM_DRAW);
        _used = 0;
    }
    _start = _used;
    _used += count;
    auto* place = static_cast<CardSolid*>(gl.MapBufferRange(
        GL_ARRAY_BUFFER, GLintptr(_start * sizeof(CardSolid)), GLsizeiptr(count * sizeof(CardSolid)),
        GL_MAP_WRITE_BIT | GL_MAP_UNSYNCHRONIZED_BIT | GL_MAP_INVALIDATE_RANGE_BIT));
    if (!place) return;
    for (const auto* list : {&_balls, &_sorted, &_over}) place = std::ranges::copy(*list, place).out;
    gl.UnmapBuffer(GL_ARRAY_BUFFER);
}

void CardSolids::PointAt(unsigned arrays, unsigned firstAttribute, size_t solid) const {
    gl.BindVertexArray(arrays);
    gl.BindBuffer(GL_ARRAY_BUFFER, _buffer);
    const auto point = [&](unsigned attribute, int parts, GLenum type, size_t member) {
        gl.VertexAttribPointer(firstAttribute + attribute, parts, type, type == GL_UNSIGNED_BYTE,
                               sizeof(CardSolid),
                               reinterpret_cast<const void*>((_start + solid) * sizeof(CardSolid) + member));
    };
    for (unsigned row = 0; row < 3; ++row) point(row, 4, GL_FLOAT, row * sizeof(float[4]));
    point(3, 4, GL_UNSIGNED_BYTE, offsetof(CardSolid, darkest));
    point(4, 4, GL_UNSIGNED_BYTE, offsetof(CardSolid, toBrightest));
    point(5, 2, GL_FLOAT, offsetof(CardSolid, sharpness));
}

void CardSolids::DrawSquares(const View& program, size_t first, size_t count) {
    UseProgram(program);
    PointAt(_squareArrays, 0, first);
    gl.DrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(count));
    ++Card::Current()->drawCount;
}

void CardSolids::DrawShapes(uint32_t shape, size_t first, size_t count) {
    const auto& entry = CardShapes::Instance().entries[shape];
    if (!entry.isThere) return;
    PointAt(_shapeArrays, 2, first);
    gl.DrawElementsInstanced(GL_TRIANGLES, entry.indexCount, GL_UNSIGNED_INT,
                             reinterpret_cast<const void*>(size_t(entry.firstIndex) * sizeof(uint32_t)),
                             int(count));
    ++Card::Current()->drawCount;
}

void CardSolids::Flush() {
    if (_balls.empty() && _shapes.empty() && _over.empty()) return;
    SendSolids();
    BindPlane();
    gl.Enable(GL_DEPTH_TEST);
    gl.DepthFunc(GL_GREATER);
    gl.DepthMask(true);
    gl.Disable(GL_BLEND);
    if (!_balls.empty()) DrawSquares(_ballProgram, 0, _balls.size());
    if (!_shapes.empty()) {
        UseProgram(_shapeProgram);
        auto& entries = CardShapes::Instance().entries;
        for (const uint32_t kind : _kinds) {
            const uint32_t count = std::exchange(entries[kind].count, 0);
            DrawShapes(kind, _balls.size() + entries[kind].next - count, count);
        }
        _kinds.clear();
    }
    const size_t opaque = _balls.size() + _shapes.size();
    gl.DepthMask(false);
    gl.Enable(GL_BLEND);
    gl.BlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (size_t first = 0, last = 0; first < _over.size(); first = last) {
        const Item item = _overItems[first];
        const auto isSame = [&](const Item& o) { return o.kind == item.kind && o.shape == item.shape; };
        while (last < _over.size() && isSame(_overItems[last])) ++last;
        if (item.kind == Kind::Shape) {
            UseProgram(_shapeProgram);
            DrawShapes(item.shape, opaque + first, last - first);
        } else {
            DrawSquares(item.kind == Kind::Spot ? _spotProgram : _ballProgram, opaque + first, last - first);
        }
    }
    gl.Disable(GL_DEPTH_TEST);
    gl.Disable(GL_SCISSOR_TEST);
    _balls.clear();
    _shapes.clear();
    _shapeNumbers.clear();
    _over.clear();
    _overItems.clear();
}

void CardSolids::DrawEdges(const CardView& view, bool isBold) {
    const PlaneArea& area = view.area;
    Card::Current()->Finish();
    c_edges.Draw(
        *view.plane, area, {view.plane->depth},
        {{float(area.left), float(area.top), float(area.left + area.width), float(area.top + area.height)},
         isBold ? Vector4{47, 0, 225, 0} : Vector4{0, 3.125f, 210, 0}},
        BlendMode::Normal);
}

}  // namespace platform
