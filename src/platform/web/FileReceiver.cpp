#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <set>
#include <utility>

#include "platform/object/Exception.h"
#include "platform/web/WebReceiver.h"

namespace platform {
namespace {

// Files that are being written; only the network thread looks at it.
std::set<std::string> s_openParts;

[[noreturn]] void ThrowUnwritable() { throw IOException("Unable to write data"); }

}  // namespace

void FileReceiver::Begin(int responseCode, int64_t length) {
    if (responseCode < 200 || responseCode > 299) return;
    if (s_openParts.contains(_path)) ThrowUnwritable();
    _file = open(PartPath().c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (_file < 0) ThrowUnwritable();
    s_openParts.insert(_path);
}

void FileReceiver::Receive(ByteView block) {
    if (_file < 0) return;
    while (!block.empty()) {
        const ssize_t written = write(_file, block.data(), block.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) ThrowUnwritable();
        block = block.subspan(static_cast<size_t>(written));
    }
}

void FileReceiver::Complete() {
    if (_file < 0) return;
    const bool isClosed = close(std::exchange(_file, -1)) == 0;
    s_openParts.erase(_path);
    if (!isClosed || rename(PartPath().c_str(), _path.c_str()) != 0) {
        unlink(PartPath().c_str());
        ThrowUnwritable();
    }
}

void FileReceiver::Cancel() {
    if (_file < 0) return;
    close(std::exchange(_file, -1));
    s_openParts.erase(_path);
    unlink(PartPath().c_str());
}

}  // namespace platform
