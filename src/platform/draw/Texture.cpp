#include "platform/draw/Texture.h"

#include <algorithm>
#include <atomic>
#include <fstream>
#include <functional>
#include <iterator>

#include "platform/card/Card.h"
#include "platform/draw/PaintQueue.h"
#include "platform/draw/VectorFile.h"
#include "platform/log/Log.h"
#include "platform/math/Maths.h"
#include "platform/thread/ManualResetEvent.h"
#include "platform/thread/ThreadPool.h"

namespace platform {

namespace {

// Soft checks with a frame and a cross: seen at once, and no sore in the eye.
Bitmap PlaceholderPicture() {
    constexpr int size = 64;
    Bitmap bitmap(size, size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const bool isLine = std::min({x, y, size - 1 - x, size - 1 - y}) < 2 || std::abs(x - y) < 2 ||
                                std::abs(x + y - size + 1) < 2;
            const bool isDark = (x / 8 + y / 8) % 2 == 0;
            bitmap.Row(y)[x] = isLine ? 0xFFD83A8C : isDark ? 0xFFE9D5E0 : 0xFFF6ECF2;
        }
    }
    return bitmap;
}

constexpr int c_largePicture = 300 * 300;  // reading it takes longer than a frame can wait
constexpr int c_largestCopy = 2048 * 2048;
// Of one texture: many small ones, as a frame's corners and sides are, or a few large ones.
constexpr size_t c_mostCopies = 48;
constexpr int64_t c_mostCopiedPixels = 2 * c_largestCopy;

std::atomic<bool> s_isWaiting = true;

uint64_t NextVersion() {
    static std::atomic<uint64_t> version;
    return ++version;
}

std::optional<Bitmap> ReadPicture(std::span<const uint8_t> file) {
    return IsVectorFile(file) ? DrawVectorFile(file) : Bitmap::Decode(file);
}

}  // namespace

// A picture on its way from another thread.
struct Texture::Reading {
    int width, height;
    ManualResetEvent isDone;
    std::optional<Bitmap> picture;

    static std::shared_ptr<Reading> Begin(int width, int height,
                                          std::function<std::optional<Bitmap>()> read) {
        auto reading = std::make_shared<Reading>();
        reading->width = width;
        reading->height = height;
        ThreadPool::Run([reading, read = std::move(read)] {
            reading->picture = read();
            reading->isDone.Set();
        });
        return reading;
    }
    bool IsOver() {
        if (s_isWaiting) isDone.Wait();
        return isDone.IsSet();
    }
};

// Of one part in one size in pixels. Until it was asked for twice it is only a wish.
struct Texture::Copy {
    Rect part;
    int width, height;
    std::shared_ptr<Reading> drawing;
    Bitmap picture;
    CardImage onCard;
    std::optional<bool> isOpaque;
};

Texture::Texture(Bitmap bitmap, std::string name) : name(std::move(name)) { SetPicture(std::move(bitmap)); }
Texture::~Texture() { GiveAway(true); }

bool Texture::GiveCopiesAway() {
    if (_readBy == 0 || _readBy != PaintQueue::Current()) return false;
    for (auto& smaller : _smaller) PaintQueue::Keep(std::move(smaller.picture));
    for (auto& copy : _copies) PaintQueue::Keep(std::move(copy.picture));
    return true;
}

void Texture::GiveAway(bool isOver) {
    const bool isRead = GiveCopiesAway();
    _readBy = 0;
    if (!isRead) return;
    Bitmap whole = isOver ? Bitmap() : _whole.picture;
    PaintQueue::Keep(std::exchange(_whole.picture, std::move(whole)));
}

Ref<Texture> Texture::FromFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::vector<uint8_t> bytes{std::istreambuf_iterator<char>(file), {}};
    return FromBytes(bytes, path);
}

Ref<Texture> Texture::FromBytes(std::span<const uint8_t> file, std::string name) {
    auto texture = New<Texture>(Bitmap(), std::move(name));
    texture->_isStill = true;
    Reading reading{0, 0, ManualResetEvent(), Bitmap::Decode(file)};
    texture->Take(reading);
    return texture;
}

Ref<Texture> Texture::FromContent(std::span<const uint8_t> file, std::string name) {
    const auto [width, height] = Bitmap::SizeOf(file);
    const bool isVector = IsVectorFile(file);
    if (width == 0 || (!isVector && width * height < c_largePicture)) return FromBytes(file, std::move(name));

    auto texture = New<Texture>(Bitmap(), std::move(name));
    texture->_isStill = true;
    const auto kept = std::make_shared<const std::vector<uint8_t>>(file.begin(), file.end());
    if (isVector) texture->_vectorFile = kept;
    texture->_reading = Reading::Begin(width, height, [kept] { return ReadPicture(*kept); });
    return texture;
}

void Texture::SetWaiting(bool waits) { s_isWaiting = waits; }

void Texture::Take(Reading& reading) {
    _isPlaceholder = !reading.picture;
    if (_isPlaceholder) Log::Warning("The image " + name + " is missing or can't be read.");
    _whole.picture = _isPlaceholder ? PlaceholderPicture() : std::move(*reading.picture);
    _version = NextVersion();
}

bool Texture::IsReady() {
    if (!_reading) return true;
    if (!_reading->IsOver()) return false;
    Take(*std::exchange(_reading, nullptr));
    return true;
}

int Texture::Width() const { return _reading ? _reading->width : _whole.picture.Width(); }
int Texture::Height() const { return _reading ? _reading->height : _whole.picture.Height(); }

const Bitmap& Texture::Picture() const {
    if (_reading) {
        _reading->isDone.Wait();
        const_cast<Texture*>(this)->IsReady();
    }
    if (_whole.onCard.IsNewer()) CardPictures::Instance().Read(_whole.onCard);
    return _whole.picture;
}

void Texture::SetPicture(Bitmap bitmap) { Changed() = std::move(bitmap); }

Bitmap& Texture::Changed() {
    Picture();
    GiveAway(false);
    return Renewed();
}

Bitmap& Texture::Extended() {
    Picture();
    GiveCopiesAway();
    return Renewed();
}

Bitmap& Texture::Renewed() {
    _version = NextVersion();
    _smaller.clear();
    _copies.clear();
    _whole.onCard.Forget();
    return _whole.picture;
}

CardPlane* Texture::ChangedOnCard() {
    if (!Card::Current() || Width() == 0) return nullptr;
    _smaller.clear();
    _version = NextVersion();
    return &CardPictures::Instance().Open(_whole.onCard, _whole.picture);
}

Texture::Level& Texture::Smaller(int level) {
    if (level == 0 || CardPictures::Instance().PlaneOf(_whole.onCard)) return _whole;
    while (int(_smaller.size()) < level) {
        _smaller.push_back({(_smaller.empty() ? _whole : _smaller.back()).picture.Half(), {}, {}});
    }
    return _smaller[level - 1];
}

// None as long as it may be the only time, as for something that grows, or while it is being drawn.
Texture::Copy* Texture::Fitting(const Rect& part, int width, int height) {
    const auto isWanted = [&](const Copy& c) {
        return c.width == width && c.height == height && c.part == part;
    };
    auto place = std::ranges::find_if(_copies, isWanted);
    if (place == _copies.end()) {
        const auto isFull = [&] {
            int64_t pixels = int64_t(width) * height;
            for (const auto& copy : _copies) pixels += int64_t(copy.width) * copy.height;
            return _copies.size() == c_mostCopies || pixels > c_mostCopiedPixels;
        };
        while (!_copies.empty() && isFull()) {
            const auto unused =
                std::ranges::find_if(_copies, [](const Copy& c) { return c.picture.IsEmpty(); });
            const auto oldest = unused == _copies.end() ? _copies.begin() : unused;
            PaintQueue::Keep(std::move(oldest->picture));
            _copies.erase(oldest);
        }
        _copies.push_back({part, width, height, {}, {}, {}, {}});
        if (!(_vectorFile && s_isWaiting)) return nullptr;
        place = _copies.end() - 1;
    }
    Copy& copy = *place;
    if (!copy.picture.IsEmpty()) return &copy;
    if (!_vectorFile) {
        copy.picture = _whole.picture.Part(int(part.x), int(part.y), int(part.width), int(part.height))
                           .Scaled(width, height);
        return &copy;
    }
    if (!copy.drawing) {
        const float x = float(width) / part.width, y = float(height) / part.height;
        const int allWidth = Maths::RoundToInt(float(Width()) * x),
                  allHeight = Maths::RoundToInt(float(Height()) * y);
        const int left = Maths::RoundToInt(part.x * x), top = Maths::RoundToInt(part.y * y);
        copy.drawing = Reading::Begin(width, height, [=, file = _vectorFile]() -> std::optional<Bitmap> {
            const auto all = DrawVectorFile(*file, allWidth, allHeight);
            if (!all) return std::nullopt;
            return all->Part(left, top, width, height);
        });
    }
    if (!copy.drawing->IsOver()) return nullptr;
    const auto drawing = std::exchange(copy.drawing, nullptr);
    if (drawing->picture) copy.picture = std::move(*drawing->picture);
    return copy.picture.IsEmpty() ? nullptr : &copy;
}

Texture::Shown Texture::Choose(Rect& part, float texelsPerPixel, int width, int height) {
    const bool isWhole = part.x == std::floor(part.x) && part.y == std::floor(part.y) &&
                         part.width == std::floor(part.width) && part.height == std::floor(part.height);
    const bool isFitting = int(part.width) == width && int(part.height) == height;
    if (_isStill && isWhole && !isFitting && part.width > 0 && part.height > 0 && width > 0 && height > 0 &&
        int64_t(width) * height <= c_largestCopy && wrap == TextureWrap::Clamp) {
        if (Copy* copy = Fitting(part, width, height)) {
            part = {0, 0, float(width), float(height)};
            return {copy->picture, copy->onCard};
        }
    }
    int level = 0;
    const auto canHalve = [&] { return std::min(Width(), Height()) >> (level + 1) > 0; };
    for (; texelsPerPixel >= 2 && canHalve(); texelsPerPixel /= 2) ++level;

    Level& chosen = Smaller(level);
    const bool isHalvedOnCard = &chosen == &_whole;
    const float x = float(chosen.picture.Width()) / std::max(Width(), 1),
                y = float(chosen.picture.Height()) / std::max(Height(), 1);
    part = {part.x * x, part.y * y, part.width * x, part.height * y};
    return {chosen.picture, chosen.onCard, isHalvedOnCard ? level : 0};
}

void Texture::ReadLater() { _readBy = PaintQueue::Current(); }

PixelSource Texture::Source(Rect& part, float texelsPerPixel, int width, int height) {
    if (CardPictures::Instance().PlaneOf(_whole.onCard)) Changed();  // there are no smaller copies of it
    ReadLater();
    const Bitmap& picture = Choose(part, texelsPerPixel, width, height).picture;
    PixelSource source{picture.Row(0), picture.Width(), 0, 0, picture.Width(), picture.Height()};
    source.repeat = wrap == TextureWrap::Repeat;
    source.isOpaque = _isStill && IsOpaque(picture);
    return source;
}

// Only of pictures that can hide much.
bool Texture::IsOpaque(const Bitmap& picture) {
    if (int64_t(picture.Width()) * picture.Height() < c_largePicture) return false;
    const auto look = [&](auto& own) {
        if (!own.isOpaque) own.isOpaque = picture.IsOpaque();
        return *own.isOpaque;
    };
    for (auto& copy : _copies) {
        if (&copy.picture == &picture) return look(copy);
    }
    return &_whole.picture == &picture && look(_whole);
}

RenderTexture::RenderTexture(int width, int height, std::string name)
    : Texture(Bitmap(width, height), std::move(name)) {}

void RenderTexture::Resize(int width, int height) {
    if (width != Width() || height != Height()) SetPicture(Bitmap(width, height));
}

Ref<RenderTexture> RenderTexture::Copy(int width, int height) const {
    auto copy = New<RenderTexture>(0, 0, name);
    copy->SetPicture(Picture().Scaled(width, height));
    return copy;
}

}  // namespace platform
