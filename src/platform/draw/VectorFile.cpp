/*
 * Reads SVG files by searching the text of their tags, without a full parser, and leaves the
 * drawing itself to SDL_image. The root tag decides whether a file counts as SVG and which size it
 * has, and that size then sets the scale at which a picture is drawn. A separate check walks
 * through the tags of a whole file, remembers which open groups are dashed, and reports the first
 * thing that would not be drawn as written.
 */
#include "platform/draw/VectorFile.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <vector>

namespace platform {

namespace {

constexpr int c_maxVectorSide = 4096;

constexpr std::string_view c_spaces = " \t\r\n";

// In text of spaces alone both searches find nothing: the first removes everything, and the npos
// of the second becomes 0 when 1 is added, so the result is empty.
std::string_view Trimmed(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(c_spaces), text.size()));
    return text.substr(0, text.find_last_not_of(c_spaces) + 1);
}

// As loosely as the library that draws it reads the tag.
std::string_view Attribute(std::string_view tag, std::string_view name) {
    // Each round takes one name, equals sign and quoted value off the front. The name is the last
    // word before the sign, so in svg width="20" the tag's own name is passed over. A value whose
    // quote isn't closed goes on to the end of the tag.
    while (true) {
        const size_t equals = tag.find('='), quote = tag.find_first_of("\"'", equals);
        if (quote == tag.npos) return {};
        const size_t end = std::min(tag.find(tag[quote], quote + 1), tag.size());
        const auto before = Trimmed(tag.substr(0, equals));
        if (before.substr(before.find_last_of(c_spaces) + 1) == name)
            return tag.substr(quote + 1, end - quote - 1);
        tag.remove_prefix(std::min(end + 1, tag.size()));
    }
}

// An attribute of its own, or an entry of "style", which counts more.
std::string_view Style(std::string_view tag, std::string_view name) {
    std::string_view styles = Attribute(tag, "style");
    while (!styles.empty()) {
        const auto one = styles.substr(0, styles.find(';'));
        // The semicolon goes too; the last entry may have none, hence the limit.
        styles.remove_prefix(std::min(one.size() + 1, styles.size()));
        const size_t colon = one.find(':');
        if (colon != one.npos && Trimmed(one.substr(0, colon)) == name) return Trimmed(one.substr(colon + 1));
    }
    return Attribute(tag, name);
}

std::string_view RootTag(std::span<const uint8_t> file) {
    // Only the first 1024 bytes are searched. A tag that isn't closed within them is taken as far
    // as they go.
    const std::string_view text(reinterpret_cast<const char*>(file.data()),
                                std::min<size_t>(file.size(), 1024));
    const auto start = text.find("<svg");
    if (!text.starts_with('<') || start == text.npos) return {};
    return text.substr(start, text.find('>', start) - start);
}

bool IsClosed(std::string_view name, std::string_view tag) {
    // One z anywhere is enough, even if other parts of the path stay open.
    if (name == "path") return Attribute(tag, "d").find_first_of("zZ") != std::string_view::npos;
    return name == "circle" || name == "ellipse" || name == "rect" || name == "polygon";
}

}  // namespace

bool IsVectorFile(std::span<const uint8_t> file) { return !RootTag(file).empty(); }

PictureSize SizeOfVectorFile(std::span<const uint8_t> file) {
    const auto tag = RootTag(file);
    const auto side = [&](std::string_view name) {
        // atoi needs text that ends in a zero, hence the copy. Eight characters can't overflow an
        // int; 24px gives 24, and a missing attribute gives 0, which isn't fair.
        return std::atoi(std::string(Attribute(tag, name).substr(0, 8)).c_str());
    };
    const PictureSize size{side("width"), side("height")};
    const bool isFair =
        std::min(size.width, size.height) > 0 && std::max(size.width, size.height) <= c_maxVectorSide;
    return isFair ? size : PictureSize{};
}

std::optional<Bitmap> DrawVectorFile(std::span<const uint8_t> file, int width, int height) {
    const auto own = SizeOfVectorFile(file);
    if (width == 0) width = own.width;
    if (height == 0) height = own.height;
    if (own.width == 0 || std::min(width, height) < 1 || std::max(width, height) > c_maxVectorSide)
        return std::nullopt;

    // It is only drawn in its own proportions; others are made of a larger one.
    const float scale = std::max(float(width) / float(own.width), float(height) / float(own.height));
    // The reader doesn't copy the bytes, so they must outlive it. For a file of 100 x 50 wanted at
    // 100 x 100 the scale is 2: 200 x 100 is drawn, then scaled.
    SDL_RWops* reader = SDL_RWFromConstMem(file.data(), int(file.size()));
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    const Surface drawn(IMG_LoadSizedSVG_RW(reader, int(std::lround(float(own.width) * scale)),
                                            int(std::lround(float(own.height) * scale))),
                        SDL_FreeSurface);
    SDL_RWclose(reader);
    const Surface source(drawn ? SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr,
                         SDL_FreeSurface);
    if (!source) return std::nullopt;
    auto picture = Bitmap::FromUnmultiplied(source->pixels, source->w, source->h, source->pitch);
    if (picture.Width() == width && picture.Height() == height) return picture;
    // A side that is one pixel off comes from rounding; the picture is cut then, not resampled.
    const bool isRounding = std::abs(picture.Width() - width) < 2 && std::abs(picture.Height() - height) < 2;
    return isRounding ? picture.Part(0, 0, width, height) : picture.Scaled(width, height);
}

std::string MistakeInVectorFile(std::string_view file) {
    // The first entry stands for what lies outside of any group. It is never removed, so back()
    // has something to give.
    std::vector<bool> dashes{false};  // of the groups that are open
    size_t end = 0;
    for (size_t open = file.find('<'); open != file.npos; open = file.find('<', end)) {
        end = std::min(file.find('>', open), file.size());
        const std::string_view tag = file.substr(open + 1, end - open - 1);
        // A closing tag begins with a slash, so its name is empty and matches nothing below.
        const std::string_view name = tag.substr(0, tag.find_first_of(" \t\r\n/"));
        const auto line = [&] {
            return "line " +
                   std::to_string(std::count(file.begin(), file.begin() + ptrdiff_t(open), '\n') + 1) + ": ";
        };
        if (tag.starts_with("/g") && dashes.size() > 1) dashes.pop_back();
        for (const std::string_view unknown :
             {"text", "use", "clipPath", "mask", "filter", "style", "image", "pattern", "marker"}) {
            if (name == unknown) return line() + "<" + std::string(name) + "> is not drawn";
        }
        const std::string_view own = Style(tag, "stroke-dasharray");
        // Without dashes of its own a shape or group takes those of the group around it; "none"
        // ends them.
        const bool isDashed = own.empty() ? dashes.back() : own != "none";
        // A group that closes itself has no closing tag to remove its entry.
        if (name == "g" && !tag.ends_with('/')) dashes.push_back(isDashed);
        if (isDashed && IsClosed(name, tag))
            return line() + "dashes on a line that returns to its start are drawn at random";
    }
    return {};
}

}  // namespace platform
