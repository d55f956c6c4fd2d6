/*
 * Joins, splits and checks paths without asking the file system. The methods that cut out a part
 * return views into their argument, so the text passed in must outlive the result.
 */
#include "platform/file/Path.h"

namespace platform {

std::string Path::Combine(std::string_view left, std::string_view right) {
    if (left.empty() || right.starts_with('/')) return std::string(right);
    std::string path(left);
    if (right.empty()) return path;
    if (!path.ends_with('/')) path += '/';
    return path.append(right);
}

std::string_view Path::Folder(std::string_view path) {
    const auto end = path.rfind('/');
    if (end == std::string_view::npos) return {};
    // "a/b" gives "a", but "/a" gives "/", as the root would otherwise look like no folder.
    return path.substr(0, end == 0 ? 1 : end);
}

// Without a "/", npos + 1 wraps to 0 and the whole path is the name.
std::string_view Path::FileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

std::string_view Path::Extension(std::string_view path) {
    const auto name = FileName(path);
    const auto dot = name.rfind('.');
    return dot == std::string_view::npos || dot + 1 == name.size() ? std::string_view() : name.substr(dot);
}

std::string_view Path::WithoutExtension(std::string_view path) {
    const auto name = FileName(path);
    const auto dot = name.rfind('.');
    // The dot is sought in the name only, so one in a folder doesn't count. For "d.x/a.tar.gz"
    // that is 12 - 8 + 5 = 9 characters, "d.x/a.tar".
    return dot == std::string_view::npos ? path : path.substr(0, path.size() - name.size() + dot);
}

std::string_view Path::NameOnly(std::string_view path) { return WithoutExtension(FileName(path)); }

bool Path::IsPlainName(std::string_view name) {
    // The length is given because the zero character would otherwise end the text.
    constexpr std::string_view c_separators("/\\\0", 3);
    return !name.empty() && name.size() <= 255 && name != "." && name != ".." &&
           name.find_first_of(c_separators) == std::string_view::npos;
}

bool Path::IsInside(std::string_view path) {
    constexpr std::string_view c_forbidden("\\\0", 2);
    if (path.empty() || path.front() == '/' || path.find_first_of(c_forbidden) != std::string_view::npos)
        return false;
    // Only whole parts count: "a..b" passes, while "a/../b" is refused although it would stay
    // inside.
    return path != ".." && !path.starts_with("../") && !path.ends_with("/..") &&
           path.find("/../") == std::string_view::npos;
}

}  // namespace platform
