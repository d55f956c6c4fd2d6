/*
 * Keeps pictures that were made from files, keyed by address and type, and drops the least
 * recently used ones when their pixels exceed a limit. A hit needs the same file content too, so
 * the caller reads the file each time and saves only the making.
 */
#include "platform/content/KnownPictures.h"

#include <algorithm>
#include <map>

#include "platform/draw/Sprite.h"

namespace platform {

namespace {

constexpr int64_t c_mostPixels = 16 << 20;  // eight backgrounds

struct KnownPicture {
    size_t fileHash;
    Ref<Object> asset;
    int64_t pixels;
    int64_t lastUse;
};
using PictureKey = std::pair<std::string, const Type*>;

// Never destroyed, so no picture is released while statics are torn down at exit.
std::map<PictureKey, KnownPicture>& All() {
    static auto* all = new std::map<PictureKey, KnownPicture>;
    return *all;
}

// A sprite counts with its whole texture, even if it shows a small part: five sprites of a 2048 x
// 2048 sheet count 20,971,520 pixels and exceed the limit of 16,777,216.
int64_t PixelsOf(const Object& asset) {
    const auto* sprite = dynamic_cast<const Sprite*>(&asset);
    const auto* texture = sprite ? sprite->GetTexture().Get() : dynamic_cast<const Texture*>(&asset);
    return texture ? int64_t(texture->Width()) * texture->Height() : 0;
}

void DropOldest() {
    int64_t pixels = 0;
    for (const auto& [key, picture] : All()) pixels += picture.pixels;
    // The newest entry has the highest lastUse and goes last, so a picture that is over the limit
    // by itself still stays.
    while (pixels > c_mostPixels && All().size() > 1) {
        const auto oldest =
            std::ranges::min_element(All(), {}, [](const auto& each) { return each.second.lastUse; });
        pixels -= oldest->second.pixels;
        All().erase(oldest);
    }
}

}  // namespace

Ref<Object> KnownPictures::Load(const std::string& address, const Type& type, ByteView file,
                                const std::function<Ref<Object>()>& make) {
    static int64_t s_uses = 0;
    const size_t hash = std::hash<std::string_view>{}(TextOf(file));
    const PictureKey key{address, &type};
    const auto known = All().find(key);
    if (known != All().end() && known->second.fileHash == hash) {
        known->second.lastUse = ++s_uses;
        return known->second.asset;
    }
    auto asset = make();
    All()[key] = {hash, asset, PixelsOf(*asset), ++s_uses};
    DropOldest();
    return asset;
}

void KnownPictures::Forget() { All().clear(); }

}  // namespace platform
