/*
 * Gathers drawing steps and carries them out later in tiles of 64 by 64 pixels, leaving out tiles
 * whose steps hash to the same value as last time. DrawAll leads the way: FindChanges hashes the
 * waiting entries into the tiles they touch and joins those to be drawn into parts, DrawChanges
 * spreads the parts over cores or draws them here, and DrawPart replays the entries that matter to
 * one. The queues share one static memory, and only the one in s_current draws from it. Entries
 * name their steps by offset, so both lists are cleared together.
 */
#include "platform/draw/PaintQueue.h"

#include <algorithm>
#include <utility>

#include "platform/draw/SolidPainter.h"
#include "platform/thread/InParallel.h"

namespace platform {

namespace {

// A core draws some tiles of a row at a time; they fit its own memory.
constexpr int c_tileSize = 64;
// One core draws so many pixels in time. Together they would spend more on them, with what each does for
// itself. Where a crowd fights, that pays for fewer.
constexpr int64_t c_fewPixels = 1'000'000, c_fewInCrowd = 200'000;
constexpr size_t c_crowd = 1500;  // drawings
// Shapes also colour pixels beside what is to be drawn, for the lines around them.
constexpr int c_columnsAround = SolidPainter::c_columnsAround;

thread_local PaintQueue* s_current = nullptr;
uint32_t s_number = 0, s_drawing = 0;

// The multiplication makes the order count, so two entries that swap places change a tile's hash.
// The shift brings the high bits of the product down to the low ones.
uint64_t Mixed(uint64_t hash, uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15u;
    return hash ^ hash >> 32;
}

}  // namespace

// The size is the seed, and a short last piece is filled up with zeros. So 12 bytes and the same
// 12 with four zeros behind them start from different seeds.
uint64_t PaintQueue::HashOf(const void* bytes, size_t size) {
    uint64_t hash = size;
    for (size_t i = 0; i < size; i += 8) {
        uint64_t eight = 0;
        std::memcpy(&eight, static_cast<const std::byte*>(bytes) + i, std::min<size_t>(size - i, 8));
        hash = Mixed(hash, eight);
    }
    return hash;
}

PaintQueue::Memory& PaintQueue::Own() {
    static Memory memory;
    return memory;
}

// A queue made while another one lives on this thread, or for an empty picture, doesn't become the
// current one. Its destructor then draws nothing and leaves the other's entries alone.
PaintQueue::PaintQueue(Bitmap& picture, PaintedPicture* known)
    : _picture(picture), _known(known), _memory(Own()) {
    if (s_current || picture.IsEmpty()) return;
    s_current = this;
    // The first queue gets 1, which leaves 0 to mean that nothing waits.
    ++s_number;
}

PaintQueue::~PaintQueue() {
    if (s_current != this) return;
    DrawAll();
    s_current = nullptr;
    // Kept bitmaps go last, because waiting steps may point at their pixels until DrawAll is
    // through.
    _memory.kept.clear();
}

PaintQueue* PaintQueue::Of(const Bitmap& picture) {
    return s_current && &s_current->_picture == &picture ? s_current : nullptr;
}
uint32_t PaintQueue::Drawing() { return s_drawing; }
uint32_t PaintQueue::Current() { return s_current ? s_number : 0; }
// Without a queue the pixels are freed on return. With one they last until it ends, even past a
// DrawNow.
void PaintQueue::Keep(Bitmap pixels) {
    if (s_current) s_current->_memory.kept.push_back(std::move(pixels));
}

void PaintQueue::DrawNow(const Bitmap& picture) {
    PaintQueue* queue = Of(picture);
    if (!queue) return;
    // This holds for the rest of the queue's life: later drawings skip no tile for its hash, and
    // the next queue can't rely on what this one stored either.
    queue->_isWatched = false;
    queue->DrawAll();
}

void PaintQueue::DrawAll() {
    ++s_drawing;
    FindChanges();
    DrawChanges();
    _memory.entries.clear();
    _memory.steps.clear();
    _memory.above = 0;
    _memory.isHalved = false;
}

void PaintQueue::DrawChanges() {
    const auto& changed = _memory.changed;
    int64_t pixels = 0;
    for (const Part& part : changed)
        pixels += int64_t(part.area.right - part.area.left) * (part.area.bottom - part.area.top);
    const bool isCrowd = _memory.entries.size() > c_crowd;
    // A full picture of 1920 by 1080 has 2,073,600 pixels and goes to several cores; halved, it
    // counts as 518,400 and stays on this one. A crowd isn't discounted.
    if (_memory.isHalved && !isCrowd) pixels /= 4;
    if (pixels > (isCrowd ? c_fewInCrowd : c_fewPixels))
        return InParallel(int(changed.size()), [&](int i) { DrawPart(changed[size_t(i)]); });
    JoinRows();
    for (const Part& part : changed) DrawPart(part);
}

// Parts that lie under each other become one, so that shapes on both are drawn once.
void PaintQueue::JoinRows() {
    // Joined parts gather at the front of the same list, and count is how many there are. Tiles
    // were listed from top to bottom, so a part above has been seen before the one under it.
    auto& parts = _memory.changed;
    size_t count = 0;
    for (const Part& part : parts) {
        const auto end = parts.begin() + ptrdiff_t(count);
        const auto over = std::find_if(parts.begin(), end, [&](const Part& other) {
            return other.area.bottom == part.area.top && other.area.left == part.area.left &&
                   other.area.right == part.area.right;
        });
        if (over == end) {
            parts[count++] = part;
            continue;
        }
        over->area.bottom = part.area.bottom;
        // The smaller index wins, or the half that needs earlier entries would lose them. In the
        // other half these are painted over again by what hides them.
        over->first = std::min(over->first, part.first);
    }
    parts.resize(count);
}

void PaintQueue::FindChanges() {
    const int height = _picture.Height(), width = _picture.Width();
    // Rounded up, so a width of 1000 gives 16 columns, the last one 40 pixels wide.
    const int rows = (height + c_tileSize - 1) / c_tileSize, columns = (width + c_tileSize - 1) / c_tileSize;
    auto& [entries, above, isHalved, steps, tiles, changed, kept] = _memory;
    tiles.assign(size_t(rows) * size_t(columns), {});
    for (size_t i = 0; i < entries.size(); ++i) {
        const Entry& entry = entries[i];
        const Area& area = entry.area;
        // The draw function's address goes in because steps of two types may have equal bytes. The
        // clip follows, as it changes what is seen of the same step.
        uint64_t hash =
            Mixed(entry.hash, uint64_t(reinterpret_cast<uintptr_t>(entry.draw)) ^ uint64_t(entry.blend));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.left)) << 32 | uint32_t(entry.clip.top));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.right)) << 32 | uint32_t(entry.clip.bottom));
        const int lastColumn = std::min((area.right - 1) / c_tileSize, columns - 1);
        for (int row = area.top / c_tileSize; row * c_tileSize < area.bottom; ++row) {
            const int top = row * c_tileSize, bottom = std::min(top + c_tileSize, height);
            const bool isHigh = entry.hiding.top <= top && entry.hiding.bottom >= bottom;
            for (int column = area.left / c_tileSize; column <= lastColumn; ++column) {
                Tile& tile = tiles[size_t(row * columns + column)];
                const int left = column * c_tileSize, right = std::min(left + c_tileSize, width);
                // An entry that hides the whole tile starts it afresh: what lies before is neither
                // drawn nor hashed, so a change behind it costs nothing. Hiding a part of the tile
                // doesn't count. The entry itself is mixed in just below.
                if (isHigh && entry.hiding.left <= left && entry.hiding.right >= right)
                    tile = {1, i, true, 0, false};
                tile.hash = Mixed(tile.hash, hash);
                tile.isDrawn = true;
                if (i < above) continue;
                tile.above = Mixed(tile.above, hash);
                tile.isMixed |= entry.blend != BlendMode::Normal && entry.blend != BlendMode::Add;
            }
        }
    }
    // Old hashes count only if the tiles lie as before, the pixels are at the same address and
    // nobody went round the queue.
    const bool hasSize = _known && _known->width == width && _known->tiles.size() == tiles.size();
    const bool isKnown = hasSize && _isWatched && _known->pixels == _picture.Row(0);
    changed.clear();
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Tile& tile = tiles[i];
        if (!tile.isDrawn || (isKnown && _known->tiles[i] == tile.hash)) continue;
        const int row = int(i) / columns * c_tileSize, column = int(i) % columns * c_tileSize;
        const int right = std::min(column + c_tileSize, width);
        // Neighbours in a row become one part, so two parts of the same row have at least one
        // whole tile between them.
        if (column > 0 && !changed.empty() && changed.back().area.top == row &&
            changed.back().area.right == column) {
            changed.back().area.right = right;
            changed.back().first = std::min(changed.back().first, tile.first);
        } else {
            changed.push_back({{column, row, right, std::min(row + c_tileSize, height)}, tile.first});
        }
    }
    if (!_known) return;
    if (!hasSize) _known->above.assign(tiles.size(), {});
    _known->width = width;
    // Null matches no picture, so the next queue draws all its tiles.
    _known->pixels = _isWatched ? _picture.Row(0) : nullptr;
    _known->tiles.resize(tiles.size());
    std::ranges::transform(tiles, _known->tiles.begin(), &Tile::hash);
    _known->changed.clear();
    // Somebody may have changed all.
    if (!_isWatched) return _known->changed.push_back({0, 0, width, height});
    for (const Part& part : changed) _known->changed.push_back(part.area);
}

void PaintQueue::DrawPart(const Part& part) {
    const Area& area = part.area;
    const int left = std::max(area.left - c_columnsAround, 0),
              right = std::min(area.right + c_columnsAround, _picture.Width());
    // One for each thread, since parts may be drawn at the same time. It holds the columns left
    // and right of the part, which shapes may overwrite, and they are put back below in the same
    // order.
    static thread_local std::vector<Pixel> beside;
    beside.clear();
    for (int y = area.top; y < area.bottom; ++y) {
        const Pixel* row = _picture.Row(y);
        beside.insert(beside.end(), row + left, row + area.left);
        beside.insert(beside.end(), row + area.right, row + right);
    }
    Painter painter(_picture, area);
    // With a known picture, the entries from above on are left to DrawAbove. Where no view was
    // added and BeginAbove wasn't called, that is all of them.
    DrawEntries(painter, area, part.first, _known ? _memory.above : _memory.entries.size());
    if (_known) DrawAbove(painter, part);
    const Pixel* kept = beside.data();
    for (int y = area.top; y < area.bottom; ++y) {
        std::copy_n(kept, area.left - left, _picture.Row(y) + left);
        kept += area.left - left;
        std::copy_n(kept, right - area.right, _picture.Row(y) + area.right);
        kept += right - area.right;
    }
}

void PaintQueue::DrawEntries(Painter& painter, const Area& area, size_t first, size_t end) const {
    for (size_t i = first; i < end; ++i) {
        const Entry& entry = _memory.entries[i];
        if (entry.area.And(area).IsEmpty()) continue;
        painter._clip = entry.clip.And(area);
        painter._blend = entry.blend;
        entry.draw(_memory.steps.data() + entry.step, painter);
    }
}

void PaintQueue::DrawAbove(Painter& painter, const Part& part) {
    const int columns = (_picture.Width() + c_tileSize - 1) / c_tileSize;
    const size_t first = std::max(part.first, _memory.above), end = _memory.entries.size();
    if (first >= end) return;
    for (int top = part.area.top; top < part.area.bottom; top += c_tileSize) {
        for (int left = part.area.left; left < part.area.right; left += c_tileSize) {
            const auto index = size_t(top / c_tileSize * columns + left / c_tileSize);
            const Tile& tile = _memory.tiles[index];
            if (tile.above == 0) continue;
            const Area area = Area{left, top, left + c_tileSize, top + c_tileSize}.And(part.area);
            PaintedPicture::Above& above = _known->above[index];
            // A tile with new content gets a picture of its own at first. If the content differs
            // again the next time, it is drawn directly; once it stays the same, the picture is
            // made and then reused. Each tile belongs to one part, so no two threads touch the
            // same record.
            const bool isSame = std::exchange(above.hash, tile.above) == tile.above;
            const bool wasChanging = std::exchange(above.isChanging, !isSame);
            if (!isSame) above.picture = {};
            if (tile.isMixed || (!isSame && wasChanging)) {
                DrawEntries(painter, area, first, end);
                continue;
            }
            if (above.picture.IsEmpty()) {
                above.picture = Bitmap(c_tileSize, c_tileSize);
                Painter own(_picture, area);
                // The entries keep the coordinates of the whole picture, though they land in a
                // bitmap of one tile.
                own.SetPlane(above.picture, left, top);
                DrawEntries(own, area, first, end);
            }
            for (int y = top; y < area.bottom; ++y)
                BlendSpan(painter.At(left, y), above.picture.Row(y - top), area.right - left,
                          BlendMode::Normal);
        }
    }
}

}  // namespace platform
