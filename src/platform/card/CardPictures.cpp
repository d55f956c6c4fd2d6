#include "platform/card/CardPictures.h"

#include <algorithm>
#include <utility>

#include "platform/card/Card.h"
#include "platform/card/CardImage.h"
#include "platform/card/Gl.h"
#include "platform/draw/Bitmap.h"

namespace platform {

namespace {

constexpr int c_firstAtlasSize = 1024, c_largestAtlasSize = 4096;
constexpr int c_longestInAtlas = 512, c_mostPixelsInAtlas = 320 * 320;

unsigned MakeTexture(int width, int height, int levels = 1) {
    unsigned texture = 0;
    gl.GenTextures(1, &texture);
    gl.BindTexture(GL_TEXTURE_2D, texture);
    gl.TexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

CardPlane MakePlane(int width, int height, int levels) {
    CardPlane plane{.width = width, .height = height};
    plane.texture = MakeTexture(width, height, levels);
    gl.GenFramebuffers(1, &plane.framebuffer);
    gl.BindFramebuffer(GL_FRAMEBUFFER, plane.framebuffer);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, plane.texture, 0);
    return plane;
}

int LevelsOf(int width, int height) {
    int levels = 1;
    while (std::max(width, height) >> levels > 0) ++levels;
    return levels;
}

void SendPixels(int left, int top, int width, int height, const Pixel* pixels, int pitch) {
    gl.PixelStorei(GL_UNPACK_ROW_LENGTH, pitch);
    gl.TexSubImage2D(GL_TEXTURE_2D, 0, left, top, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

}  // namespace

void CardImage::Free() { CardPictures::Instance().Free(std::exchange(_number, 0)); }
bool CardImage::WasDrawnInto() const { return CardPictures::Instance()._entries[_number].isNewer; }

CardPictures& CardPictures::Instance() {
    static auto* pictures = new CardPictures;
    return *pictures;
}

uint32_t CardPictures::NumberOf(CardImage& image) {
    if (image._number != 0) return image._number;
    if (_free.empty()) {
        _entries.emplace_back();
        return image._number = uint32_t(_entries.size()) - 1;
    }
    image._number = _free.back();
    _free.pop_back();
    return image._number;
}

CardPlace CardPictures::Show(CardImage& image, const Bitmap& picture, bool isAlone) {
    return Show(image, picture.Row(0), picture.Width(), picture.Width(), picture.Height(), isAlone);
}

CardPlace CardPictures::Upload(CardImage& image, const Pixel* pixels, int pitch, int width, int height,
                               bool isAlone) {
    Entry& entry = _entries[NumberOf(image)];
    gl.ActiveTexture(GL_TEXTURE0);
    const bool isSmall =
        std::max(width, height) <= c_longestInAtlas && width * height <= c_mostPixelsInAtlas && !isAlone;
    if (isSmall && PlaceInAtlas(width, height, entry.place)) {
        gl.BindTexture(GL_TEXTURE_2D, _atlas);
    } else {
        entry.place = {MakeTexture(width, height), 0, 0};
        if (isAlone) {  // to be laid side by side
            gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_REPEAT);
            gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_REPEAT);
        }
    }
    SendPixels(entry.place.left, entry.place.top, width, height, pixels, pitch);
    entry.isThere = true;
    entry.pixels = width * height;
    entry.lastShown = _frame;
    return entry.place;
}

// Each row of pictures is as high as the first one in it.
bool CardPictures::PlaceInAtlas(int width, int height, CardPlace& place) {
    const auto find = [&] {
        Shelf* best = nullptr;
        for (auto& shelf : _shelves) {
            const bool isFitting = shelf.height >= height && shelf.height <= height + height / 4 + 2;
            if (isFitting && shelf.used + width <= _atlasSize && (!best || shelf.height < best->height))
                best = &shelf;
        }
        if (best) return best;
        const int top = _shelves.empty() ? 0 : _shelves.back().top + _shelves.back().height;
        return top + height <= _atlasSize ? &_shelves.emplace_back(top, height, 0) : nullptr;
    };
    Shelf* shelf = find();
    if (!shelf) {  // what is still shown comes back by itself
        Card::Current()->Finish();
        MakeAtlas(IsAtlasNeeded() ? std::min(2 * _atlasSize, _largestSize) : _atlasSize);
        shelf = find();
    }
    place = {0, shelf->used, shelf->top};
    shelf->used += width;
    return true;
}

// Whether most of it was shown a moment ago.
bool CardPictures::IsAtlasNeeded() const {
    constexpr uint32_t c_moment = 60;
    int64_t pixels = 0;
    for (const auto& entry : _entries) {
        if (entry.isThere && entry.place.texture == 0 && _frame - entry.lastShown < c_moment)
            pixels += entry.pixels;
    }
    return 2 * pixels > int64_t(_atlasSize) * _atlasSize;
}

void CardPictures::MakeAtlas(int size) {
    for (auto& entry : _entries) {
        if (entry.place.texture == 0) entry.isThere = false;
    }
    _shelves.clear();
    if (size == _atlasSize) return;
    if (_atlas != 0) _oldTextures.push_back(_atlas);
    _atlas = MakeTexture(size, size);
    _atlasSize = size;
}

CardPlane& CardPictures::Open(CardImage& image, Bitmap& picture) {
    Entry& entry = _entries[NumberOf(image)];
    if (!entry.plane) {
        Drop(entry);
        gl.ActiveTexture(GL_TEXTURE0);
        const int width = picture.Width(), height = picture.Height();
        entry.plane = std::make_unique<CardPlane>(MakePlane(width, height, LevelsOf(width, height)));
        SendPixels(0, 0, width, height, picture.Row(0), width);
        entry.place = {entry.plane->texture, 0, 0};
        entry.isThere = true;
    }
    if (!std::exchange(entry.isNewer, true)) _drawn.push_back(image._number);
    entry.inMemory = &picture;
    entry.lastDrawn = _frame;
    entry.plane->hasSmaller = false;
    return *entry.plane;
}

void CardPictures::AddDepth(CardPlane& plane) {
    if (plane.depth != 0) return;
    gl.ActiveTexture(GL_TEXTURE0);
    gl.GenTextures(1, &plane.depth);
    gl.BindTexture(GL_TEXTURE_2D, plane.depth);
    gl.TexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT32F, plane.width, plane.height);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

CardPlane* CardPictures::PlaneOf(const CardImage& image) { return _entries[image._number].plane.get(); }

void CardPictures::Read(const CardImage& image) { Read(_entries[image._number]); }
void CardPictures::Read(Entry& entry) {
    if (!entry.isNewer) return;
    Card::Current()->Finish();
    Bitmap& picture = *entry.inMemory;
    gl.BindFramebuffer(GL_FRAMEBUFFER, entry.plane->framebuffer);
    gl.ReadPixels(0, 0, picture.Width(), picture.Height(), GL_RGBA, GL_UNSIGNED_BYTE, picture.Row(0));
    entry.isNewer = false;
}
void CardPictures::ReadAll() {
    for (const uint32_t number : _drawn) Read(_entries[number]);
    _drawn.clear();
}

// One in a frame, since the card is waited for.
void CardPictures::ReadWhatRests() {
    constexpr uint32_t c_moment = 10;
    const auto rests = [&](uint32_t number) {
        const Entry& entry = _entries[number];
        return !entry.isNewer || _frame - entry.lastDrawn > c_moment;
    };
    const auto resting = std::ranges::find_if(_drawn, rests);
    if (resting == _drawn.end()) return;
    Read(_entries[*resting]);
    _drawn.erase(resting);
}

CardPlane& CardPictures::Borrow(int width, int height) {
    const auto wasteOf = [&](const auto& plane) {
        const bool isFitting = plane->width >= width && plane->height >= height;
        return isFitting ? int64_t(plane->width) * plane->height : INT64_MAX;
    };
    const auto best = std::ranges::min_element(_spare, {}, wasteOf);
    std::unique_ptr<CardPlane> plane;
    if (best != _spare.end() && wasteOf(*best) < INT64_MAX) {
        plane = std::move(*best);
        _spare.erase(best);
    } else {
        // A little larger than it must be, so that what grows or moves finds it again.
        constexpr int c_step = 64;
        const auto rounded = [](int size) { return (std::max(size, 1) + c_step - 1) / c_step * c_step; };
        gl.ActiveTexture(GL_TEXTURE0);
        plane = std::make_unique<CardPlane>(MakePlane(rounded(width), rounded(height), 1));
    }
    plane->lastFrame = _frame;
    return *plane.release();
}

void CardPictures::Return(CardPlane& plane) { _spare.emplace_back(&plane); }

void CardPictures::Drop(Entry& entry) {
    if (entry.place.texture != 0) _oldTextures.push_back(entry.place.texture);
    if (entry.plane) {
        if (Card* card = Card::Current()) card->Finish();  // what was meant for it
        if (entry.plane->depth != 0) _oldTextures.push_back(entry.plane->depth);
        _oldFramebuffers.push_back(entry.plane->framebuffer);
    }
    entry = {};
}

void CardPictures::Free(uint32_t number) {
    Drop(_entries[number]);
    _free.push_back(number);
}

void CardPictures::EndFrame() {
    ++_frame;
    ReadWhatRests();
    constexpr uint32_t c_longUnused = 600;
    std::erase_if(_spare, [&](const auto& plane) {
        if (_frame - plane->lastFrame < c_longUnused) return false;
        _oldTextures.push_back(plane->texture);
        _oldFramebuffers.push_back(plane->framebuffer);
        return true;
    });
    if (!_oldFramebuffers.empty()) {
        gl.DeleteFramebuffers(int(_oldFramebuffers.size()), _oldFramebuffers.data());
        _oldFramebuffers.clear();
    }
    if (!_oldTextures.empty()) {
        gl.DeleteTextures(int(_oldTextures.size()), _oldTextures.data());
        _oldTextures.clear();
    }
}

void CardPictures::BeginContext() {
    gl.GetIntegerv(GL_MAX_TEXTURE_SIZE, &_largestSize);
    _largestSize = std::min(_largestSize, c_largestAtlasSize);
    MakeAtlas(c_firstAtlasSize);
}

void CardPictures::EndContext() {
    for (auto& entry : _entries) entry = {};
    _drawn.clear();
    _oldTextures.clear();
    _oldFramebuffers.clear();
    _spare.clear();
    _shelves.clear();
    _atlas = 0;
    _atlasSize = 0;
}

}  // namespace platform
