/*
 * Turns the system's error numbers into the platform's exceptions, with the path in each message.
 * Several numbers share one exception type, and those without a case become a plain IOException
 * with the system's own text.
 */
#include "platform/file/FileError.h"

#include <cerrno>
#include <filesystem>
#include <system_error>

#include "platform/file/Path.h"

namespace platform {

DiskFullException::DiskFullException(const std::string& path, int32_t code)
    : IOException("Disk full. Path '" + path + "'"), _code(code) {}

void ThrowFileError(int error, const std::string& path) {
    const auto named = " '" + path + "'";
    switch (error) {
        case ENOSPC:
        case EDQUOT:
            throw DiskFullException(path, DiskFullException::StorageFull);
        case EFBIG:
            throw DiskFullException(path, DiskFullException::StorageFullHandler);
        // The number doesn't tell whether the file or its folder is missing, so the folder is
        // looked up. For "/a/b.txt" the file is missing if "/a" exists; otherwise control falls
        // through to the missing folder. A bare name counts as a missing file.
        case ENOENT: {
            std::error_code ignored;
            const auto folder = Path::Folder(path);
            if (folder.empty() || std::filesystem::is_directory(folder, ignored)) {
                throw FileNotFoundException("Could not find file" + named);
            }
            [[fallthrough]];
        }
        case ENOTDIR:
            throw DirectoryNotFoundException("Could not find a part of the path" + named);
        case EACCES:
        case EPERM:
        case EROFS:
        case EISDIR:
            throw UnauthorizedAccessException("Access to the path" + named + " is denied");
        case ENAMETOOLONG:
            throw PathTooLongException("The path" + named + " is too long");
        case EEXIST:
            throw IOException("The file" + named + " already exists");
        default:
            throw IOException(std::generic_category().message(error) + named);
    }
}

}  // namespace platform
