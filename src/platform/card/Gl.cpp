#include "platform/card/Gl.h"

namespace platform {

Gl gl;

bool Gl::Load(void* (*find)(const char* name)) {
    bool hasAll = true;
#define PLATFORM_GL_FUNCTION(function)                                     \
    function = reinterpret_cast<decltype(function)>(find("gl" #function)); \
    hasAll = hasAll && function;
    PLATFORM_GL_FUNCTIONS(PLATFORM_GL_FUNCTION)
#undef PLATFORM_GL_FUNCTION
    return hasAll;
}

}  // namespace platform
