#pragma once

#include <string>
#include <string_view>

namespace platform {

// Works on the text of a path alone; parts are separated by "/".
class Path {
public:
    // One "/" between the two; a right part that begins with "/" stands alone.
    static std::string Combine(std::string_view left, std::string_view right);
    template <class... More>
    static std::string Combine(std::string_view left, std::string_view right, const More&... more) {
        return Combine(Combine(left, right), more...);
    }

    static std::string_view Folder(std::string_view path);  // without the last "/"; empty without a folder
    static std::string_view FileName(std::string_view path);
    static std::string_view NameOnly(std::string_view path);   // the file name without its extension
    static std::string_view Extension(std::string_view path);  // with the dot; empty without one
    static std::string_view WithoutExtension(std::string_view path);

    // Whether a name from outside may become a file name: one part, no separators, not "." or "..".
    static bool IsPlainName(std::string_view name);
    // Whether a path from outside stays below the folder that it is combined with.
    static bool IsInside(std::string_view path);
};

}  // namespace platform
