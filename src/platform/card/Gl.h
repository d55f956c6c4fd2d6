#pragma once

#include <GLES3/gl3.h>

namespace platform {

// The functions of OpenGL ES 3 that are used, as the context of the window has them. One that draws may be
// replaced, to count what is drawn.
#define PLATFORM_GL_FUNCTIONS(F) \
    F(ActiveTexture)             \
    F(AttachShader)              \
    F(BindBuffer)                \
    F(BindFramebuffer)           \
    F(BindTexture)               \
    F(BindVertexArray)           \
    F(BlendFuncSeparate)         \
    F(BufferData)                \
    F(BufferSubData)             \
    F(CheckFramebufferStatus)    \
    F(Clear)                     \
    F(ClearColor)                \
    F(ClearDepthf)               \
    F(CompileShader)             \
    F(CopyTexSubImage2D)         \
    F(CreateProgram)             \
    F(CreateShader)              \
    F(DeleteFramebuffers)        \
    F(DeleteShader)              \
    F(DeleteTextures)            \
    F(DepthFunc)                 \
    F(DepthMask)                 \
    F(Disable)                   \
    F(DrawArrays)                \
    F(DrawArraysInstanced)       \
    F(DrawElementsInstanced)     \
    F(Enable)                    \
    F(EnableVertexAttribArray)   \
    F(FramebufferTexture2D)      \
    F(GenBuffers)                \
    F(GenFramebuffers)           \
    F(GenTextures)               \
    F(GenVertexArrays)           \
    F(GenerateMipmap)            \
    F(GetError)                  \
    F(GetIntegerv)               \
    F(GetProgramInfoLog)         \
    F(GetProgramiv)              \
    F(GetShaderInfoLog)          \
    F(GetShaderiv)               \
    F(GetString)                 \
    F(GetUniformLocation)        \
    F(LinkProgram)               \
    F(MapBufferRange)            \
    F(PixelStorei)               \
    F(ReadPixels)                \
    F(Scissor)                   \
    F(ShaderSource)              \
    F(TexParameteri)             \
    F(TexStorage2D)              \
    F(TexSubImage2D)             \
    F(Uniform1f)                 \
    F(Uniform1i)                 \
    F(Uniform2f)                 \
    F(Uniform3f)                 \
    F(Uniform4f)                 \
    F(Uniform4fv)                \
    F(UniformMatrix4fv)          \
    F(UnmapBuffer)               \
    F(UseProgram)                \
    F(VertexAttribDivisor)       \
    F(VertexAttribIPointer)      \
    F(VertexAttribPointer)       \
    F(Viewport)

struct Gl {
#define PLATFORM_GL_FUNCTION(name) decltype(&gl##name) name = nullptr;
    PLATFORM_GL_FUNCTIONS(PLATFORM_GL_FUNCTION)
#undef PLATFORM_GL_FUNCTION

    // Only where the driver has them:
    GLenum (*GetGraphicsResetStatus)() = nullptr;                // tells whether the context is lost
    void (*ClipControl)(GLenum origin, GLenum depth) = nullptr;  // depths from 0 to 1, which far ones need

    // Takes them from whoever knows the context; false when one is missing.
    bool Load(void* (*find)(const char* name));
};
extern Gl gl;

}  // namespace platform
