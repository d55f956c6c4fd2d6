/*
 * Makes a sprite from a picture and the optional ".sprites.json" beside it. The address decides
 * which part is shown: "Art/coins[Gold]" looks for "Gold" in Art/coins.sprites.json, while a plain
 * address takes the whole picture with the border of the file. Missing or broken data never
 * prevents a sprite; it falls back to the whole picture.
 */
#include "platform/content/SpriteFile.h"

#include <map>
#include <vector>

#include "platform/content/ContentFiles.h"
#include "platform/content/DataAsset.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"

namespace platform {

struct SpriteData {
    std::vector<float> part, border;
    FIELDS(SpriteData, part, border)
};
struct SpriteFileData {
    std::vector<float> border;
    std::map<std::string, SpriteData> sprites;
    FIELDS(SpriteFileData, border, sprites)
};
RECORDS(SpriteData, SpriteFileData)

namespace {

SpriteBorder BorderOf(const std::vector<float>& sides, const std::string& file) {
    // The file's order is left, right, top, bottom, but SpriteBorder is filled with left, top,
    // right, bottom: [24, 24, 20, 30] becomes {24, 20, 24, 30}.
    if (sides.size() == 4) return {sides[0], sides[2], sides[1], sides[3]};
    if (!sides.empty()) Log::Warning(file + ": a border is left, right, top, bottom");
    return {};
}

}  // namespace

Ref<Sprite> MakeSprite(Ref<Texture> picture, const std::string& address) {
    const auto inSheet = SpriteAddress::Parse(address);
    const std::string sheet(Path::WithoutExtension(inSheet ? inSheet->sheet : address));
    const std::string name = NameOfAddress(address), path = sheet + ".sprites.json";
    const Rect all{0, 0, float(picture->Width()), float(picture->Height())};
    const auto file = ContentFiles::Read(path);
    const auto data = file ? ReadAssetFile<SpriteFileData>(*file, path) : SpriteFileData{};
    // Stays at the end for a plain address, so a part that happens to bear the picture's name
    // isn't taken for it.
    const auto one = inSheet ? data.sprites.find(name) : data.sprites.end();
    if (one != data.sprites.end()) {
        const auto& [part, border] = one->second;
        if (part.size() == 4)
            return New<Sprite>(std::move(picture), name, Rect{part[0], part[1], part[2], part[3]},
                               BorderOf(border, path));
        // Goes on to the whole picture below, with the border of the file instead of the part's
        // own.
        Log::Warning(path + ": the part of \"" + name + "\" is x, y, width, height");
    } else if (inSheet && name != Path::NameOnly(sheet)) {
        Log::Warning("The picture " + sheet + " has no part \"" + name + "\"; all of it is shown");
    }
    return New<Sprite>(std::move(picture), name, all, BorderOf(data.border, path));
}

}  // namespace platform
