#pragma once

#include <functional>
#include <string>

#include "platform/file/Bytes.h"
#include "platform/object/Object.h"

namespace platform {

// Pictures that files refer to by their addresses. Screens show the same ones again and again, so the latest
// of them stay in memory.
class KnownPictures {
public:
    // Makes it anew when the file has changed.
    static Ref<Object> Load(const std::string& address, const Type& type, ByteView file,
                            const std::function<Ref<Object>()>& make);
    static void Forget();
};

}  // namespace platform
