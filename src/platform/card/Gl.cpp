#include "platform/card/Gl.h"

#include <cstring>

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
    const auto* extensions = hasAll ? reinterpret_cast<const char*>(GetString(GL_EXTENSIONS)) : "";
    const auto findFor = [&](const char* extension, const char* name) {
        return std::strstr(extensions, extension) ? find(name) : nullptr;
    };
    void* status = findFor("GL_KHR_robustness", "glGetGraphicsResetStatusKHR");
    if (!status) status = findFor("GL_EXT_robustness", "glGetGraphicsResetStatusEXT");
    GetGraphicsResetStatus = reinterpret_cast<decltype(GetGraphicsResetStatus)>(status);
    ClipControl = reinterpret_cast<decltype(ClipControl)>(findFor("GL_EXT_clip_control", "glClipControlEXT"));
    return hasAll;
}

}  // namespace platform
