#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"

namespace platform {

// What a queue has drawn, so that the next one leaves out what looks the same. The picture must stay as it
// is.
struct PaintedPicture {
    std::vector<uint64_t> tiles;
    const Pixel* pixels = nullptr;
    std::vector<PixelArea> changed;  // what the last queue has drawn

    // What lies flat above the views, of a tile. It is drawn by itself, and again only when it looks
    // different.
    struct Above {
        uint64_t hash = 0;
        bool isChanging = false;  // from picture to picture: then it isn't worth the while
        Bitmap picture;
    };
    std::vector<Above> above;
    int width = 0;
};

// While it lives, what painters draw into the picture waits. Then several cores draw it together, each a part
// at a time, without what lies hidden. One at a time, on the main thread; painters of other pictures, and all
// painters of other threads, draw at once.
class PaintQueue final {
public:
    explicit PaintQueue(Bitmap& picture, PaintedPicture* known = nullptr);
    ~PaintQueue();
    PaintQueue(const PaintQueue&) = delete;

    static PaintQueue* Of(const Bitmap& picture);  // none when its drawings don't wait
    // Draws what waits so far, for somebody who reads the picture's pixels or changes them himself.
    static void DrawNow(const Bitmap& picture);

    // A number for each queue, and none while nothing waits. What the drawings of one read must not change:
    // its owner gives the pixels away before he makes others.
    static uint32_t Current();
    // Another one for each time that what waits is drawn.
    static uint32_t Drawing();
    // Whether nobody else has read or changed the picture since the queue began.
    bool IsWhole() const { return _isWatched; }
    static uint64_t HashOf(const void* bytes, size_t size);
    static void Keep(Bitmap pixels);

    // What follows lies flat above all that is there, as it does after each step of a view.
    void BeginAbove() { _memory.above = _memory.entries.size(); }
    // A view computes only every fourth pixel.
    void BeginHalved() { _memory.isHalved = true; }

    // The step is compared with the last picture's as bytes: all of it, or as much as it says.
    template <class Step>
    void Add(const Step& step, const PixelArea& area, const PixelArea& clip, BlendMode blend,
             const PixelArea& hiding = {0, 0, 0, 0});

private:
    using Area = PixelArea;
    using DrawStep = void (*)(const void* step, Painter& painter);

    struct Entry {
        Area area, clip;
        size_t step;  // its place in the memory
        DrawStep draw;
        uint64_t hash;
        BlendMode blend;
        Area hiding;  // where nothing behind it is seen
    };
    struct Tile {
        uint64_t hash;
        size_t first;  // what lies before is hidden
        bool isDrawn;
        uint64_t above;
        bool isMixed;  // what lies above needs the colours below
    };
    struct Part {
        Area area;
        size_t first;
    };

    void DrawAll();
    void FindChanges();
    void DrawChanges();
    void JoinRows();
    void DrawPart(const Part& part);
    void DrawAbove(Painter& painter, const Part& part);
    void DrawEntries(Painter& painter, const Area& area, size_t first, size_t end) const;

    Bitmap& _picture;
    PaintedPicture* _known;
    bool _isWatched = true;  // all that changes the picture comes through the queue

    // Kept from queue to queue.
    struct Memory {
        std::vector<Entry> entries;
        size_t above = 0;
        bool isHalved = false;
        std::vector<std::byte> steps;
        std::vector<Tile> tiles;
        std::vector<Part> changed;
        std::vector<Bitmap> kept;
    };
    static Memory& Own();
    Memory& _memory;
};

template <class Step>
void PaintQueue::Add(const Step& step, const Area& area, const Area& clip, BlendMode blend,
                     const Area& hiding) {
    static_assert(std::is_trivially_copyable_v<Step> && alignof(Step) <= 8);
    constexpr size_t size = (sizeof(Step) + 7) / 8 * 8;
    const size_t place = _memory.steps.size();
    _memory.steps.resize(place + size);
    std::memcpy(_memory.steps.data() + place, &step, sizeof step);
    const DrawStep draw = [](const void* stored, Painter& painter) {
        static_cast<const Step*>(stored)->Draw(painter);
    };
    size_t compared = size;
    if constexpr (requires { Step::c_comparedSize; }) compared = Step::c_comparedSize;
    const uint64_t hash = HashOf(_memory.steps.data() + place, compared);
    _memory.entries.push_back({area, clip, place, draw, hash, blend, hiding});
    if constexpr (requires { step.view; }) BeginAbove();
}

}  // namespace platform
