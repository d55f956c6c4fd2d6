#include "platform/card/CardPass.h"

#include <string>

#include "platform/card/Card.h"
#include "platform/card/Gl.h"
#include "platform/object/Exception.h"

namespace platform {

namespace {

constexpr const char* c_passCorner = R"(
void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0, 0, 1); }
)";

constexpr const char* c_passStart = R"(
uniform sampler2D first, second;
uniform vec4 values[12];
out vec4 result;
)";

}  // namespace

// Once in each context; false when the card refuses it.
bool CardPass::Make() const {
    Card& card = *Card::Current();
    if (_context == card.Context()) return _program != 0;
    _context = card.Context();
    _program = 0;
    try {
        _program = MakeProgram(c_passCorner, (std::string(c_passStart) + _pixel).c_str());
    } catch (const InvalidOperationException& error) {
        card.Refuse(error.Message());
        return false;
    }
    gl.UseProgram(_program);
    gl.Uniform1i(gl.GetUniformLocation(_program, "first"), 0);
    gl.Uniform1i(gl.GetUniformLocation(_program, "second"), 1);
    _values = gl.GetUniformLocation(_program, "values");
    return true;
}

void CardPass::Draw(const CardPlane& to, const PlaneArea& area, std::initializer_list<unsigned> textures,
                    std::initializer_list<Vector4> values, std::optional<BlendMode> blend) const {
    if (area.width <= 0 || area.height <= 0) return;
    Card& card = *Card::Current();
    card.Finish();
    if (!Make()) return;
    gl.BindFramebuffer(GL_FRAMEBUFFER, to.framebuffer);
    if (to.depth != 0)  // it may be read
        gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, 0, 0);
    gl.Viewport(0, 0, to.width, to.height);
    gl.Enable(GL_SCISSOR_TEST);
    gl.Scissor(area.left, area.top, area.width, area.height);
    blend ? SetCardBlend(*blend) : gl.Disable(GL_BLEND);
    gl.Disable(GL_DEPTH_TEST);
    unsigned unit = GL_TEXTURE0;
    for (const unsigned texture : textures) {
        gl.ActiveTexture(unit++);
        gl.BindTexture(GL_TEXTURE_2D, texture);
    }
    gl.UseProgram(_program);
    if (values.size() > 0) gl.Uniform4fv(_values, int(values.size()), &values.begin()->x);
    gl.BindVertexArray(card.NoArrays());
    gl.DrawArrays(GL_TRIANGLES, 0, 3);
    gl.Disable(GL_SCISSOR_TEST);
    ++card.drawCount;
}

}  // namespace platform
