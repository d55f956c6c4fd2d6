#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Directory {
public:
    static bool Exists(const std::string& path);
    static void Create(const std::string& path);  // with missing parents; nothing when it exists
    static void Delete(const std::string& path);  // with everything in it

    // Full paths, ordered by name. "*" stands for any characters, "?" for one.
    static std::vector<std::string> GetFiles(const std::string& path, std::string_view pattern = "*",
                                             bool withSubfolders = false);
    static std::vector<std::string> GetDirectories(const std::string& path);

    static uint64_t FreeBytes(const std::string& path);  // on the volume of the folder, for this user
    // None when so many bytes can be written into the folder now, else the failure. Leaves no file.
    static std::exception_ptr TestWrite(const std::string& path, size_t size);
};

// The two folders that belong to the program; made on first use, for its owner only.
class Folders {
public:
    // GAME_DATA_FOLDER, else the program's folder under the user's data folder. Survives updates.
    static std::string PersistentData();
    // GAME_CACHE_FOLDER, else the program's folder under the user's cache folder. May be emptied at any time.
    static std::string TemporaryCache();
    // What comes with the program: GAME_CONTENT_FOLDER, else "content" in the current folder.
    static std::string Content();
};

}  // namespace platform
