#include "platform/card/CardQuads.h"

#include <cstddef>
#include <cstring>

#include "platform/card/Card.h"
#include "platform/card/Gl.h"

namespace platform {

namespace {

constexpr size_t c_bufferSize = size_t(1) << 21;  // some frames of a full screen

constexpr const char* c_quadCorner = R"(
layout(location = 0) in vec4 sides;
layout(location = 1) in vec4 place;  // and the radius and the width
layout(location = 2) in vec4 part;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 rightColor;
layout(location = 5) in vec4 downColor;
layout(location = 6) in vec4 clip;
layout(location = 7) in uvec4 kind;  // shape, source, margin, flags
uniform vec4 plane;                  // its left and top, and two shares of its width and height

out vec4 tint;
out vec2 local, texel;
flat out vec4 outline, limits, window;
flat out uvec4 looks;

void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vec2 size = vec2(length(sides.xy), length(sides.zw));
    bool isTriangle = kind.x == 3u;
    if (isTriangle && gl_VertexID == 3) corner = vec2(0, 1);
    vec2 share = corner + (2.0 * corner - 1.0) * float(kind.z) / max(size, vec2(0.001));
    vec2 alongRight = isTriangle ? part.zw : vec2(part.z, 0), alongDown = isTriangle ? place.zw : vec2(0, part.w);

    tint = color + share.x * (rightColor - color) + share.y * (downColor - color);
    local = (share - 0.5) * size;
    texel = part.xy + share.x * alongRight + share.y * alongDown;
    vec2 least = part.xy + min(min(alongRight, alongDown), vec2(0)),
         most = part.xy + max(max(alongRight, alongDown), vec2(0));
    limits = vec4(floor(least + 0.01) + 0.5, ceil(most - 0.01) - 0.5);
    outline = vec4(size * 0.5, place.zw);
    window = clip - plane.xyxy;
    looks = kind;
    vec2 at = place.xy + share.x * sides.xy + share.y * sides.zw - plane.xy;
    gl_Position = vec4(at * plane.zw - 1.0, 0, 1);
}
)";

constexpr const char* c_quadPixel = R"(
uniform sampler2D atlas, own, mask;

in vec4 tint;
in vec2 local, texel;
flat in vec4 outline, limits, window;
flat in uvec4 looks;
out vec4 result;

// From the outline of a rectangle with round corners; negative inside.
float distanceAt(vec2 place, vec2 reach, float radius) {
    vec2 beyond = abs(place) - reach + radius;
    return min(max(beyond.x, beyond.y), 0.0) + length(max(beyond, vec2(0))) - radius;
}

float opacity() {
    if (looks.x == 3u) return 1.0;
    float away = distanceAt(local, outline.xy, outline.z);
    if (looks.x == 2u) {
        float t = clamp(0.5 - away / (2.0 * outline.w), 0.0, 1.0);
        return t * t * (3.0 - 2.0 * t);
    }
    float inside = clamp(0.5 - away, 0.0, 1.0);
    return looks.x == 1u ? inside - clamp(0.5 - away - outline.w, 0.0, 1.0) : inside;
}

void main() {
    vec2 at = gl_FragCoord.xy, alongX = dFdx(texel), alongY = dFdy(texel);  // before pixels go separate ways
    if (any(lessThan(at, window.xy)) || any(greaterThan(at, window.zw))) discard;
    vec4 seen = clamp(tint, 0.0, 1.0) * opacity();
    vec2 inside = clamp(texel, limits.xy, max(limits.xy, limits.zw));
    if (looks.y == 1u) seen *= textureLod(atlas, inside / vec2(textureSize(atlas, 0)), 0.0);
    vec2 size = vec2(textureSize(own, 0));
    if (looks.y == 2u) seen *= textureGrad(own, inside / size, alongX / size, alongY / size);
    if (looks.y == 3u) seen *= textureLod(own, texel / size, 0.0);
    if ((looks.w & 6u) != 0u) {
        float cover = texelFetch(mask, ivec2(texel), 0).a;
        seen *= (looks.w & 2u) != 0u ? cover : 1.0 - cover;
    }
    if ((looks.w & 1u) != 0u) seen.a = 0.0;
    result = seen;
}
)";

}  // namespace

void CardQuads::BeginContext() {
    _quads.resize(c_mostQuads);
    _count = 0;
    _used = 0;
    _program = MakeProgram(c_quadCorner, c_quadPixel);
    gl.UseProgram(_program);
    gl.Uniform1i(gl.GetUniformLocation(_program, "atlas"), 0);
    gl.Uniform1i(gl.GetUniformLocation(_program, "own"), 1);
    gl.Uniform1i(gl.GetUniformLocation(_program, "mask"), 2);
    _planeUniform = gl.GetUniformLocation(_program, "plane");
    gl.GenVertexArrays(1, &_arrays);
    gl.GenBuffers(1, &_buffer);
    gl.BindVertexArray(_arrays);
    gl.BindBuffer(GL_ARRAY_BUFFER, _buffer);
    gl.BufferData(GL_ARRAY_BUFFER, c_bufferSize, nullptr, GL_STREAM_DRAW);
    for (unsigned i = 0; i < 8; ++i) {
        gl.EnableVertexAttribArray(i);
        gl.VertexAttribDivisor(i, 1);
    }
}

void CardQuads::Begin(const CardPlane& plane, BlendMode blend, unsigned texture, unsigned mask) {
    const bool isOther = _plane != &plane || _blend != blend || _count == c_mostQuads;
    // What needs no texture is drawn with any.
    if (isOther || (texture != 0 && _texture != 0 && texture != _texture) ||
        (mask != 0 && _mask != 0 && mask != _mask))
        Flush();
    if (_count == 0) {
        Card::Current()->solids.Flush();
        _texture = _mask = 0;
    }
    _plane = &plane;
    _blend = blend;
    if (texture != 0) _texture = texture;
    if (mask != 0) _mask = mask;
}

void CardQuads::Flush() {
    if (_count == 0) return;
    const size_t size = _count * sizeof(CardQuad);
    gl.BindVertexArray(_arrays);
    gl.BindBuffer(GL_ARRAY_BUFFER, _buffer);
    if (_used + size > c_bufferSize) {
        // The card finishes the old one.
        gl.BufferData(GL_ARRAY_BUFFER, c_bufferSize, nullptr, GL_STREAM_DRAW);
        _used = 0;
    }
    void* place =
        gl.MapBufferRange(GL_ARRAY_BUFFER, GLintptr(_used), GLsizeiptr(size),
                          GL_MAP_WRITE_BIT | GL_MAP_UNSYNCHRONIZED_BIT | GL_MAP_INVALIDATE_RANGE_BIT);
    if (place) {
        std::memcpy(place, _quads.data(), size);
        gl.UnmapBuffer(GL_ARRAY_BUFFER);
    }
    const auto at = [&](size_t member) { return reinterpret_cast<const void*>(_used + member); };
    constexpr int c_size = sizeof(CardQuad);
    gl.VertexAttribPointer(0, 4, GL_FLOAT, false, c_size, at(offsetof(CardQuad, right)));
    gl.VertexAttribPointer(1, 4, GL_FLOAT, false, c_size, at(offsetof(CardQuad, place)));
    gl.VertexAttribPointer(2, 4, GL_FLOAT, false, c_size, at(offsetof(CardQuad, left)));
    gl.VertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, true, c_size, at(offsetof(CardQuad, color)));
    gl.VertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, true, c_size, at(offsetof(CardQuad, rightColor)));
    gl.VertexAttribPointer(5, 4, GL_UNSIGNED_BYTE, true, c_size, at(offsetof(CardQuad, downColor)));
    gl.VertexAttribPointer(6, 4, GL_SHORT, false, c_size, at(offsetof(CardQuad, clip)));
    gl.VertexAttribIPointer(7, 4, GL_UNSIGNED_BYTE, c_size, at(offsetof(CardQuad, shape)));
    _used += size;

    const CardPlane& plane = *_plane;
    gl.BindFramebuffer(GL_FRAMEBUFFER, plane.framebuffer);
    gl.Viewport(0, 0, plane.width, plane.height);
    gl.UseProgram(_program);
    gl.Uniform4f(_planeUniform, float(plane.left), float(plane.top), 2.0f / float(plane.width),
                 2.0f / float(plane.height));
    const unsigned textures[] = {CardPictures::Instance().AtlasTexture(), _texture, _mask};
    for (unsigned unit = 0; unit < 3; ++unit) {
        gl.ActiveTexture(GL_TEXTURE0 + unit);
        gl.BindTexture(GL_TEXTURE_2D, textures[unit] != 0 ? textures[unit] : textures[0]);
    }
    gl.Disable(GL_DEPTH_TEST);
    SetCardBlend(_blend);
    gl.DrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(_count));
    ++Card::Current()->drawCount;
    _count = 0;
}

}  // namespace platform
