#include "assets/catalog/AssetBundle.h"

#include <algorithm>
#include <cstring>

#include "platform/crypto/Deflate.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::assets {

RECORDS(BundledFile)

namespace {

constexpr std::string_view c_bundleMark = "bundle1\n";
constexpr int64_t c_bundleHeaderSize = 16;           // the mark and the size of the index
constexpr int64_t c_largestIndex = 64 << 20;         // once unpacked
constexpr int64_t c_largestFile = int64_t(1) << 30;  // the same

[[noreturn]] void ThrowNoBundle(const char* reason) {
    throw InvalidDataException(std::string("This is no whole bundle: ") + reason);
}

// Pictures and sounds are compressed already; they only get a check value.
Bytes CompressFile(ByteView file) {
    auto packed = Deflate(file, DeflateFormat::Zlib);
    return packed.size() < file.size() * 95 / 100 ? packed : Deflate(file, DeflateFormat::Zlib, 0);
}

}  // namespace

AssetBundle::AssetBundle(std::shared_ptr<Stream> stream) : _stream(std::move(stream)) {
    const auto length = _stream->Length();
    if (length < c_bundleHeaderSize) ThrowNoBundle("it is too short");
    const auto header = ReadPart(0, c_bundleHeaderSize);
    if (!TextOf(header).starts_with(c_bundleMark)) ThrowNoBundle("it begins as something else");
    int64_t indexSize;
    std::memcpy(&indexSize, header.data() + c_bundleMark.size(), sizeof(indexSize));
    if (indexSize < 0 || indexSize > length - c_bundleHeaderSize) ThrowNoBundle("the index is cut off");

    const auto index = Inflate(ReadPart(c_bundleHeaderSize, indexSize), DeflateFormat::Zlib, c_largestIndex);
    _begin = c_bundleHeaderSize + indexSize;
    const auto most = length - _begin;
    for (auto& file : ReadJson<std::vector<BundledFile>>(TextOf(index))) {
        const bool isInside =
            file.Offset >= 0 && file.Size >= 0 && file.Offset <= most && file.Size <= most - file.Offset;
        if (!isInside || file.Length < 0 || file.Length > c_largestFile) ThrowNoBundle("a file is cut off");
        auto path = file.Path;
        _files.Set(path, std::move(file));
    }
}

Bytes AssetBundle::ReadPart(int64_t offset, int64_t size) const {
    std::lock_guard guard(_lock);
    _stream->SetPosition(offset);
    Bytes part(static_cast<size_t>(size));
    for (size_t filled = 0; filled < part.size();) {
        const auto count = _stream->Read(std::span(part).subspan(filled));
        if (count == 0) ThrowNoBundle("it ends early");
        filled += count;
    }
    return part;
}

Bytes AssetBundle::Read(const std::string& path) const {
    const auto* file = _files.Find(path);
    if (!file) throw FileNotFoundException("The bundle has no file " + path);
    auto content = Inflate(ReadPart(_begin + file->Offset, file->Size), DeflateFormat::Zlib,
                           static_cast<size_t>(file->Length));
    if (static_cast<int64_t>(content.size()) != file->Length) ThrowNoBundle("a file is too short");
    return content;
}

Bytes AssetBundle::Pack(const Files& files) {
    std::vector<BundledFile> index;
    Bytes content;
    for (const auto& [path, file] : files) {
        const auto packed = CompressFile(file);
        index.push_back({path, static_cast<int64_t>(content.size()), static_cast<int64_t>(packed.size()),
                         static_cast<int64_t>(file.size())});
        content.insert(content.end(), packed.begin(), packed.end());
    }
    const auto packedIndex = Deflate(BytesOf(WriteJson(index)), DeflateFormat::Zlib);
    const auto indexSize = static_cast<int64_t>(packedIndex.size());
    Bytes bundle(c_bundleMark.begin(), c_bundleMark.end());
    bundle.resize(c_bundleHeaderSize);
    std::memcpy(bundle.data() + c_bundleMark.size(), &indexSize, sizeof(indexSize));
    bundle.insert(bundle.end(), packedIndex.begin(), packedIndex.end());
    bundle.insert(bundle.end(), content.begin(), content.end());
    return bundle;
}

}  // namespace game::assets
