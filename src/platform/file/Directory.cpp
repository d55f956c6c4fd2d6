/*
 * Looks after folders on top of std::filesystem and POSIX calls, and finds the places where the
 * program keeps its own data. Failures that matter end in ThrowFileError, so callers meet the
 * platform's exception types. Both listings run through List and differ only in the iterator and
 * the filter they hand it. The Folders methods ask the environment on each call and keep no state,
 * so a changed variable counts from the next call on.
 */
#include "platform/file/Directory.h"

#include <fnmatch.h>
#include <pwd.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>

#include "platform/file/File.h"
#include "platform/file/FileError.h"
#include "platform/file/Path.h"

namespace platform {

namespace {

constexpr int c_deletionTries = 100;

// ThrowFileError reads ENOENT as a missing file when the parent is there. For "/a/b" with "/a"
// present that would give FileNotFoundException, so it is turned into ENOTDIR, which gives
// DirectoryNotFoundException.
void CheckFolderError(const std::error_code& error, const std::string& path) {
    if (!error) return;
    if (error.value() == ENOENT) ThrowFileError(ENOTDIR, path);
    ThrowFileError(error.value(), path);
}

// The matcher knows sets in brackets, which are plain characters here.
std::string WithoutSets(std::string_view pattern) {
    std::string plain;
    for (const char c : pattern) {
        // A backslash makes fnmatch take the next character as it is: "save[1]*" becomes
        // "save\[1]*". The closing bracket is plain without an opening one.
        if (c == '[' || c == '\\') plain += '\\';
        plain += c;
    }
    return plain;
}

template <class Iterator, class Accept>
std::vector<std::string> List(const std::string& path, Accept accept) {
    std::vector<std::string> found;
    std::error_code error;
    // A failed open or step sets the error and ends the loop. The check after it then throws, so a
    // partial list is not returned.
    for (Iterator entry(path, error); !error && entry != Iterator(); entry.increment(error)) {
        if (accept(*entry)) found.push_back(entry->path().string());
    }
    CheckFolderError(error, path);
    // The system promises no order. Whole paths are compared as text, so "a10" comes before "a2".
    std::sort(found.begin(), found.end());
    return found;
}

// Never one that others could have made: the data holds the player's identity.
std::string HomeFolder() {
    if (const auto* home = std::getenv("HOME"); home && *home) return home;
    const auto* user = getpwuid(getuid());
    if (user && user->pw_dir && *user->pw_dir == '/') return user->pw_dir;
    throw IOException("There is no home folder to keep data in; HOME or GAME_DATA_FOLDER names one.");
}

// The program's own variable is taken as it stands, even when relative. The shared one counts only
// when absolute and gets the program's part added: "/x" gives "/x/pellmoor". With neither, a home
// of "/h" gives "/h/.local/share/pellmoor" for the data.
std::string OwnFolder(const char* own, const char* shared, const char* homePart) {
    std::string path;
    if (const auto* folder = std::getenv(own); folder && *folder) {
        path = folder;
    } else if (const auto* base = std::getenv(shared); base && *base == '/') {
        path = Path::Combine(base, "pellmoor");
    } else {
        path = Path::Combine(HomeFolder(), homePart, "pellmoor");
    }
    // Only a folder made here gets the mode; one that exists keeps its own.
    if (!Directory::Exists(path)) {
        Directory::Create(path);
        chmod(path.c_str(), 0700);
    }
    return path;
}

}  // namespace

bool Directory::Exists(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::is_directory(path, ignored);
}

void Directory::Create(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error) ThrowFileError(error.value(), path);
}

void Directory::Delete(const std::string& path) {
    if (!Exists(path)) ThrowFileError(ENOTDIR, path);
    std::error_code error;
    // A file added while the folder is being emptied makes remove_all fail, so it is tried again,
    // up to 100 times. Success or another error ends the loop at once.
    for (int tries = 0; tries < c_deletionTries && Exists(path); ++tries) {
        std::filesystem::remove_all(path, error);
        const bool isWritten =  // by another thread at this moment
            error == std::errc::directory_not_empty || error == std::errc::no_such_file_or_directory;
        if (!isWritten) break;
    }
    // What counts is whether the folder is still there. One made anew after a successful removal
    // raises nothing, because the error is clear.
    if (Exists(path)) CheckFolderError(error, path);
}

std::vector<std::string> Directory::GetFiles(const std::string& path, std::string_view pattern,
                                             bool withSubfolders) {
    // The pattern is prepared once and meets only the last part of each path, so "*.txt" also
    // finds files deep in subfolders.
    const auto accept = [plain = WithoutSets(pattern)](const std::filesystem::directory_entry& entry) {
        std::error_code ignored;
        return !entry.is_directory(ignored) &&
               fnmatch(plain.c_str(), entry.path().filename().c_str(), 0) == 0;
    };
    if (withSubfolders) return List<std::filesystem::recursive_directory_iterator>(path, accept);
    return List<std::filesystem::directory_iterator>(path, accept);
}

std::vector<std::string> Directory::GetDirectories(const std::string& path) {
    return List<std::filesystem::directory_iterator>(path, [](const std::filesystem::directory_entry& entry) {
        std::error_code ignored;
        return entry.is_directory(ignored);
    });
}

uint64_t Directory::FreeBytes(const std::string& path) {
    struct statvfs volume;
    if (statvfs(path.c_str(), &volume) != 0) ThrowFileError(errno, path);
    // Widened before the multiplication: 2,000,000 blocks of 4096 bytes are 8,192,000,000, more
    // than 32 bits hold.
    return static_cast<uint64_t>(volume.f_bavail) * volume.f_frsize;
}

std::exception_ptr Directory::TestWrite(const std::string& path, size_t size) {
    const auto probe = Path::Combine(path, "test.txt");
    try {
        File::WriteAllBytes(probe, Bytes(size));
        File::Delete(probe);
        return nullptr;
    } catch (const Exception&) {
        // The cleanup ignores its own error so that the caller gets the failure of the write.
        std::error_code ignored;
        std::filesystem::remove(probe, ignored);
        return std::current_exception();
    }
}

std::string Folders::PersistentData() {
    return OwnFolder("GAME_DATA_FOLDER", "XDG_DATA_HOME", ".local/share");
}
std::string Folders::TemporaryCache() { return OwnFolder("GAME_CACHE_FOLDER", "XDG_CACHE_HOME", ".cache"); }

std::string Folders::Content() {
    const auto* folder = std::getenv("GAME_CONTENT_FOLDER");
    return folder && *folder ? folder : "content";
}

}  // namespace platform
