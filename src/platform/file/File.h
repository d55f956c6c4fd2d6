#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "platform/file/Bytes.h"

namespace platform {

class CancellationToken;
template <class T>
class Task;

using FileTime = std::chrono::system_clock::time_point;

// Whole files, on any thread. Failures are the exceptions of FileError.h.
class File {
public:
    static bool Exists(const std::string& path);  // false for a folder
    static int64_t Size(const std::string& path);
    static FileTime LastWriteTime(const std::string& path);
    static FileTime LastAccessTime(const std::string& path);

    static Bytes ReadAllBytes(const std::string& path);
    static std::string ReadAllText(const std::string& path);
    static Task<Bytes> ReadAllBytesAsync(std::string path, CancellationToken token);

    // Created or emptied first, so an interrupted write leaves a part.
    static void WriteAllBytes(const std::string& path, ByteView data);
    // Afterwards the file holds either all of the data or, whatever went wrong, what it held before. Only its
    // owner may read it.
    static void WriteSafely(const std::string& path, ByteView data);

    // Fails when there is something already.
    static void Move(const std::string& from, const std::string& to);
    static void Delete(const std::string& path);  // silent when the file is missing from its folder
};

}  // namespace platform
