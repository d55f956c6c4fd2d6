#include "platform/card/Gl.h"

#include <cstring>
#include <string>

namespace platform {

Gl gl;

bool Gl::Load(void* (*find)(const char* name)) {
    bool hasAll = true;
#define PLATFORM_GL_FUNCTION(function)                                     \
    function = reinterpret_cast<decltype(function)>(find("gl" #function)); \
    hasAll = hasAll && function;
    PLATFORM_GL_FUNCTIONS(PLATFORM_GL_FUNCTION)
#undef PLATFORM_GL_FUNCTION
    // Every name is answered, whether the driver knows it or not.
    GetGraphicsResetStatus = nullptr;
    const auto* extensions = hasAll ? reinterpret_cast<const char*>(GetString(GL_EXTENSIONS)) : nullptr;
    for (const std::string kind : {"KHR", "EXT"}) {
        if (extensions && std::strstr(extensions, ("GL_" + kind + "_robustness").c_str()))
            GetGraphicsResetStatus = reinterpret_cast<decltype(GetGraphicsResetStatus)>(
                find(("glGetGraphicsResetStatus" + kind).c_str()));
    }
    return hasAll;
}

}  // namespace platform
