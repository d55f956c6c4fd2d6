#pragma once

#include <optional>
#include <string>

#include "platform/file/Bytes.h"
#include "platform/object/Object.h"

namespace platform {

// Files of the content that lie together in something else than a folder.
struct IContentFiles {
    virtual ~IContentFiles() = default;
    virtual std::optional<Bytes> ReadFile(const std::string& path) = 0;  // none when it has no such file
};

// The files of the content by their paths below its folder, wherever they lie at the moment: in what was
// added, the latest first, or in the folder itself. Main thread only.
class ContentFiles {
public:
    static void Add(Ptr<IContentFiles> files);  // for as long as it lives
    static std::optional<Bytes> Read(const std::string& path);
};

}  // namespace platform
