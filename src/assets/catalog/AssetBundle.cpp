/*
 * Reads and writes bundles: an 8-byte mark, the 8-byte size of the index, the compressed index,
 * then the compressed files one after another. The constructor checks the header and the place of
 * each file before it keeps the index, so Read can seek without checking ranges again. Pack writes
 * the same layout, and both sides must change together.
 */
#include "assets/catalog/AssetBundle.h"

#include <algorithm>
#include <cstring>

#include "assets/catalog/Compression.h"
#include "platform/content/ContentErrors.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::assets {

RECORDS(BundledFile)

namespace {

constexpr std::string_view c_bundleMark = "bundle1\n";
constexpr int64_t c_bundleHeaderSize = 16;  // the mark and the size of the index

[[noreturn]] void ThrowNoBundle(const char* reason) {
    throw DamagedContentException(std::string("This is no whole bundle: ") + reason);
}

}  // namespace

AssetBundle::AssetBundle(std::shared_ptr<Stream> stream) : _stream(std::move(stream)) {
    const auto length = _stream->Length();
    if (length < c_bundleHeaderSize) ThrowNoBundle("it is too short");
    const auto header = ReadPart(0, c_bundleHeaderSize);
    if (!TextOf(header).starts_with(c_bundleMark)) ThrowNoBundle("it begins as something else");
    int64_t indexSize;
    std::memcpy(&indexSize, header.data() + c_bundleMark.size(), sizeof(indexSize));
    // Subtracting from the length, rather than adding to a size read from the stream, can't
    // overflow. The same holds for the files below.
    if (indexSize < 0 || indexSize > length - c_bundleHeaderSize) ThrowNoBundle("the index is cut off");

    const auto index = Unpack(ReadPart(c_bundleHeaderSize, indexSize), DeflateFormat::Zlib);
    _begin = c_bundleHeaderSize + indexSize;
    const auto most = length - _begin;
    for (auto& file : ReadJson<std::vector<BundledFile>>(TextOf(index), {.maxMemory = 2 * index.size()})) {
        // With a length of 100 and an index of 60, the files begin at 76 and have 24 bytes. A file
        // at offset 20 with size 5 is refused, since only 4 bytes are left there.
        const bool isInside =
            file.Offset >= 0 && file.Size >= 0 && file.Offset <= most && file.Size <= most - file.Offset;
        if (!isInside || file.Length < 0) ThrowNoBundle("a file is cut off");
        // The path is copied first because the move empties the record it belongs to.
        auto path = file.Path;
        _files.Set(path, std::move(file));
    }
}

Bytes AssetBundle::ReadPart(int64_t offset, int64_t size) const {
    // Seeking and reading share one stream position, so the lock has to cover both, or another
    // thread's read could land in between.
    std::lock_guard guard(_lock);
    _stream->SetPosition(offset);
    Bytes part(static_cast<size_t>(size));
    for (size_t filled = 0; filled < part.size();) {
        // A read may give fewer bytes than asked for, so it goes on behind what is filled; zero
        // means the stream has ended.
        const auto count = _stream->Read(std::span(part).subspan(filled));
        if (count == 0) ThrowNoBundle("it ends early");
        filled += count;
    }
    return part;
}

Bytes AssetBundle::Read(const std::string& path) const {
    const auto* file = _files.Find(path);
    if (!file) throw FileNotFoundException("The bundle has no file " + path);
    auto content = Unpack(ReadPart(_begin + file->Offset, file->Size), DeflateFormat::Zlib);
    if (static_cast<int64_t>(content.size()) != file->Length) ThrowNoBundle("a file has another length");
    return content;
}

Bytes AssetBundle::Pack(const Files& files) {
    std::vector<BundledFile> index;
    Bytes content;
    for (const auto& [path, file] : files) {
        // The full name is needed because plain Pack would find this method and not the
        // compression.
        const auto packed = game::assets::Pack(file, DeflateFormat::Zlib);
        // The offset is taken before the content grows: files packed to 30 and 50 bytes get
        // offsets 0 and 30.
        index.push_back({path, static_cast<int64_t>(content.size()), static_cast<int64_t>(packed.size()),
                         static_cast<int64_t>(file.size())});
        content.insert(content.end(), packed.begin(), packed.end());
    }
    const auto packedIndex = game::assets::Pack(BytesOf(WriteJson(index)), DeflateFormat::Zlib);
    const auto indexSize = static_cast<int64_t>(packedIndex.size());
    Bytes bundle(c_bundleMark.begin(), c_bundleMark.end());
    bundle.resize(c_bundleHeaderSize);
    std::memcpy(bundle.data() + c_bundleMark.size(), &indexSize, sizeof(indexSize));
    bundle.insert(bundle.end(), packedIndex.begin(), packedIndex.end());
    bundle.insert(bundle.end(), content.begin(), content.end());
    return bundle;
}

}  // namespace game::assets
