#pragma once

#include <mutex>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Stream.h"
#include "platform/record/Fields.h"

namespace game::assets {

// Where a file stands in its bundle.
struct BundledFile {
    std::string Path;
    int64_t Offset = 0;  // from the end of the index
    int64_t Size = 0;
    int64_t Length = 0;  // once unpacked
    FIELDS(BundledFile, Path, Offset, Size, Length)
};

// Files of the content that are stored and downloaded together: an index, then each file compressed by itself
// with a check value of its own. For any thread.
class AssetBundle {
public:
    // Reads the index. What is no whole bundle throws DamagedContentException, here or when the file is read.
    explicit AssetBundle(std::shared_ptr<Stream> stream);

    bool Contains(const std::string& path) const { return _files.Contains(path); }
    Bytes Read(const std::string& path) const;

    using Files = std::vector<std::pair<std::string, Bytes>>;
    static Bytes Pack(const Files& files);
    // What tells versions of a catalog or a bundle apart: 32 digits of everything that was added.
    static std::string HashText(Hash& hash) { return ToHex(hash.Finish()).substr(0, 32); }

private:
    Bytes ReadPart(int64_t offset, int64_t size) const;

    std::shared_ptr<Stream> _stream;
    mutable std::mutex _lock;  // of the stream
    HashMap<std::string, BundledFile> _files;
    int64_t _begin = 0;  // of the files
};

}  // namespace game::assets
