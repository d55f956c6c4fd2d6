#include "platform/card/Card.h"

#include <array>
#include <utility>

#include "platform/card/CardPass.h"
#include "platform/card/Gl.h"
#include "platform/draw/Texture.h"
#include "platform/object/Exception.h"

namespace platform {

Card* Card::s_current = nullptr;

namespace {

constexpr const char* c_shaderStart =
    "#version 300 es\nprecision highp float;\nprecision highp int;\n"
    "precision highp sampler2D;\n";

void AddShader(unsigned program, unsigned kind, const char* text) {
    const unsigned shader = gl.CreateShader(kind);
    const char* const parts[] = {c_shaderStart, text};
    gl.ShaderSource(shader, 2, parts, nullptr);
    gl.CompileShader(shader);
    int isFine = 0;
    gl.GetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    std::array<char, 1000> why{};
    if (!isFine) gl.GetShaderInfoLog(shader, int(why.size()), nullptr, why.data());
    gl.AttachShader(program, shader);
    gl.DeleteShader(shader);  // it goes with the program
    if (!isFine) throw InvalidOperationException(std::string("A shader is refused: ") + why.data());
}

}  // namespace

unsigned MakeProgram(const char* corner, const char* pixel) {
    const unsigned program = gl.CreateProgram();
    AddShader(program, GL_VERTEX_SHADER, corner);
    AddShader(program, GL_FRAGMENT_SHADER, pixel);
    gl.LinkProgram(program);
    int isFine = 0;
    gl.GetProgramiv(program, GL_LINK_STATUS, &isFine);
    std::array<char, 1000> why{};
    if (!isFine) gl.GetProgramInfoLog(program, int(why.size()), nullptr, why.data());
    if (!isFine) throw InvalidOperationException(std::string("Shaders don't fit together: ") + why.data());
    return program;
}

void SetCardBlend(BlendMode blend) {
    gl.Enable(GL_BLEND);
    switch (blend) {
        case BlendMode::Normal:
            return gl.BlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case BlendMode::Add:
            return gl.BlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        case BlendMode::Multiply:
            return gl.BlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
        case BlendMode::Keep:
            return gl.BlendFuncSeparate(GL_ZERO, GL_SRC_ALPHA, GL_ZERO, GL_SRC_ALPHA);
        case BlendMode::Cut:
            return gl.BlendFuncSeparate(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
    }
}

void Card::Start(void* (*findFunction)(const char* name)) {
    Stop();
    if (!gl.Load(findFunction)) throw InvalidOperationException("OpenGL ES 3 is not complete");
    static Card s_card;
    s_current = &s_card;
    try {
        s_card._name = reinterpret_cast<const char*>(gl.GetString(GL_RENDERER));
        s_card._refusal.clear();
        gl.GetError();  // what others left behind
        ++s_card._context;
        gl.GenVertexArrays(1, &s_card._noArrays);
        constexpr GLenum c_lowerLeft = 0x8CA1, c_zeroToOne = 0x935F;
        if (gl.ClipControl) gl.ClipControl(c_lowerLeft, c_zeroToOne);
        CardPictures::Instance().BeginContext();
        s_card.quads.BeginContext();
        s_card.solids.BeginContext();
        if (s_card.HasFailed()) throw InvalidOperationException("It refuses what all cards can do");
    } catch (...) {
        Stop();
        throw;
    }
}

void Card::Stop() {
    if (!s_current) return;
    s_current = nullptr;
    CardPictures::Instance().EndContext();
}

bool Card::IsSoftware() const {
    for (const char* name : {"llvmpipe", "softpipe", "swrast", "SwiftShader", "Software"}) {
        if (_name.find(name) != std::string::npos) return true;
    }
    return false;
}

void Card::Finish() {
    quads.Flush();
    solids.Flush();
}

bool Card::HasFailed() const {
    return gl.GetError() != GL_NO_ERROR ||
           (gl.GetGraphicsResetStatus && gl.GetGraphicsResetStatus() != GL_NO_ERROR);
}

void Card::Clear(const CardPlane& plane, int left, int top, int width, int height, Pixel color) {
    Finish();
    const auto part = [&](int shift) { return float(color >> shift & 255) / 255; };
    gl.BindFramebuffer(GL_FRAMEBUFFER, plane.framebuffer);
    gl.Enable(GL_SCISSOR_TEST);
    gl.Scissor(left, top, width, height);
    gl.ClearColor(part(0), part(8), part(16), part(24));
    gl.Clear(GL_COLOR_BUFFER_BIT);
    gl.Disable(GL_SCISSOR_TEST);
}

void Card::AddSmaller(CardPlane& plane) {
    if (std::exchange(plane.hasSmaller, true)) return;
    Finish();
    gl.ActiveTexture(GL_TEXTURE0);
    gl.BindTexture(GL_TEXTURE_2D, plane.texture);
    gl.GenerateMipmap(GL_TEXTURE_2D);
}

CardPlace Card::Show(CardImage& image, const Bitmap& picture, bool isRepeated, bool isSmaller) {
    auto& pictures = CardPictures::Instance();
    if (CardPlane* plane = pictures.PlaneOf(image); plane && isSmaller) AddSmaller(*plane);
    return pictures.Show(image, picture, isRepeated);
}

void Card::ShowInWindow(RenderTexture& picture, int width, int height, const PlaneArea& place,
                        const Color& beside) {
    // In the window rows go up, and red comes first.
    static constexpr CardPass c_show(R"(
void main() {
    vec2 share = (gl_FragCoord.xy - values[0].xy) / values[0].zw;
    vec3 shown = texture(first, vec2(share.x, 1.0 - share.y)).bgr;
    result = vec4(share == clamp(share, 0.0, 1.0) ? shown : values[1].rgb, 1);
}
)");
    const CardPlane window{.width = width, .height = height};
    CardPlane& plane = *picture.CanvasOnCard();
    if (plane.width > place.width || plane.height > place.height) AddSmaller(plane);
    c_show.Draw(
        window, {0, 0, width, height}, {plane.texture},
        {{float(place.left), float(place.top), float(place.width), float(place.height)}, beside.ToVector()});
    CardPictures::Instance().EndFrame();
    drawCount = 0;
}

}  // namespace platform
