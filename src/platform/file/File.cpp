/*
 * Reads, writes, moves and deletes whole files by path, and reports failures through
 * ThrowFileError. Content passes through FileHandle, while moving, deleting and asking for status
 * call the system directly. WriteSafely builds the new content beside the file and renames it into
 * place, one writer at a time in this process. The other methods share no state.
 */
#include "platform/file/File.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <mutex>

#include "platform/file/FileError.h"
#include "platform/file/FileHandle.h"
#include "platform/file/Path.h"
#include "platform/task/Waits.h"

namespace platform {

namespace {

struct stat StatusOf(const std::string& path) {
    struct stat status;
    if (stat(path.c_str(), &status) != 0) ThrowFileError(errno, path);
    return status;
}

FileTime ToFileTime(const timespec& time) {
    return FileTime(std::chrono::duration_cast<FileTime::duration>(std::chrono::seconds(time.tv_sec) +
                                                                   std::chrono::nanoseconds(time.tv_nsec)));
}

// The length is only a first guess. For a file of 10 bytes the buffer is filled, the extra read
// gives 0 and the loop ends. If that read finds a byte, the buffer grows to 4096, the byte goes to
// index 10 and reading goes on; the unused rest is cut off at the end.
template <class Content>
Content ReadAll(const std::string& path) {
    const FileHandle file(path, O_RDONLY);
    Content content(static_cast<size_t>(std::max<int64_t>(file.Length(), 0)), {});
    size_t filled = 0;
    while (true) {
        // One byte more than expected tells whether the file has grown meanwhile, or never told its length.
        if (filled == content.size()) {
            uint8_t next;
            if (file.Read({&next, 1}) == 0) break;
            content.resize(std::max<size_t>(filled * 2, 4096));
            content[filled++] = static_cast<typename Content::value_type>(next);
        }
        const auto count =
            file.Read({reinterpret_cast<uint8_t*>(content.data()) + filled, content.size() - filled});
        if (count == 0) break;
        filled += count;
    }
    content.resize(filled);
    return content;
}

// A rename changes the folder, not the file, so it lasts through a power loss only once the folder
// is synced too. A bare file name lies in the current folder.
void SyncFolder(const std::string& path) {
    const auto folder = Path::Folder(path);
    FileHandle(folder.empty() ? "." : std::string(folder), O_RDONLY | O_DIRECTORY).Sync();
}

}  // namespace

bool File::Exists(const std::string& path) {
    struct stat status;
    return stat(path.c_str(), &status) == 0 && !S_ISDIR(status.st_mode);
}

int64_t File::Size(const std::string& path) { return StatusOf(path).st_size; }
FileTime File::LastWriteTime(const std::string& path) { return ToFileTime(StatusOf(path).st_mtim); }
FileTime File::LastAccessTime(const std::string& path) { return ToFileTime(StatusOf(path).st_atim); }

Bytes File::ReadAllBytes(const std::string& path) { return ReadAll<Bytes>(path); }
std::string File::ReadAllText(const std::string& path) { return ReadAll<std::string>(path); }

// The path is taken by value and copied into the work, so the worker doesn't depend on the
// caller's string.
Task<Bytes> File::ReadAllBytesAsync(std::string path, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    co_return co_await wait::OnWorker([path] { return ReadAllBytes(path); }, token);
}

void File::WriteAllBytes(const std::string& path, ByteView data) {
    FileHandle file(path, O_WRONLY | O_CREAT | O_TRUNC);
    file.Write(data);
    // Closed by hand because the destructor would drop an error that shows only now.
    file.Close();
}

void File::WriteSafely(const std::string& path, ByteView data) {
    static std::mutex s_lock;  // two writers of one file would share the new content's name
    std::lock_guard guard(s_lock);
    const auto written = path + ".new";
    try {
        FileHandle file(written, O_WRONLY | O_CREAT | O_TRUNC, 0600);
        file.Write(data);
        // Must come before the rename; otherwise a power loss could leave the final name on
        // content that never reached the disk.
        file.Sync();
        file.Close();
        if (rename(written.c_str(), path.c_str()) != 0) ThrowFileError(errno, path);
    } catch (...) {
        unlink(written.c_str());
        throw;
    }
    SyncFolder(path);
}

void File::Move(const std::string& from, const std::string& to) {
    // The system checks for the target and renames in one step.
    if (renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0) return;
    auto error = errno;
    struct stat status;
    if (error == EINVAL) {  // the file system can't refuse by itself
        if (lstat(to.c_str(), &status) == 0) ThrowFileError(EEXIST, to);
        if (rename(from.c_str(), to.c_str()) == 0) return;
        error = errno;
    }
    // ENOENT fits either path. If the source is there, the folder of the target is missing, so
    // moving "a.txt" to "no/b.txt" names the latter.
    const bool isTarget = error == EEXIST || (error == ENOENT && stat(from.c_str(), &status) == 0);
    ThrowFileError(error, isTarget ? to : from);
}

void File::Delete(const std::string& path) {
    if (unlink(path.c_str()) == 0) return;
    try {
        // Only a file missing from an existing folder is passed over; a missing folder gives
        // another exception, which goes on to the caller.
        ThrowFileError(errno, path);
    } catch (const FileNotFoundException&) {
        // gone already
    }
}

}  // namespace platform
