#include "platform/draw/PaintQueue.h"

#include <algorithm>
#include <utility>

#include "platform/draw/SolidPainter.h"
#include "platform/thread/InParallel.h"

namespace platform {

namespace {

// A core draws some tiles of a row at a time; they fit its own memory.
constexpr int c_tileSize = 64;
// To wake the other cores takes longer than to draw so many pixels, or all of a picture that is so small.
constexpr int64_t c_fewPixels = 200'000, c_smallPicture = 400'000;
// Shapes also colour pixels beside what is to be drawn, for the lines around them.
constexpr int c_columnsAround = SolidPainter::c_columnsAround;

thread_local PaintQueue* s_current = nullptr;
uint32_t s_number = 0, s_drawing = 0;

uint64_t Mixed(uint64_t hash, uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15u;
    return hash ^ hash >> 32;
}

}  // namespace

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

PaintQueue::PaintQueue(Bitmap& picture, PaintedPicture* known)
    : _picture(picture), _known(known), _memory(Own()) {
    if (s_current || picture.IsEmpty()) return;
    s_current = this;
    ++s_number;
}

PaintQueue::~PaintQueue() {
    if (s_current != this) return;
    DrawAll();
    s_current = nullptr;
    _memory.kept.clear();
}

PaintQueue* PaintQueue::Of(const Bitmap& picture) {
    return s_current && &s_current->_picture == &picture ? s_current : nullptr;
}
uint32_t PaintQueue::Drawing() { return s_drawing; }
uint32_t PaintQueue::Current() { return s_current ? s_number : 0; }
void PaintQueue::Keep(Bitmap pixels) {
    if (s_current) s_current->_memory.kept.push_back(std::move(pixels));
}

void PaintQueue::DrawNow(const Bitmap& picture) {
    PaintQueue* queue = Of(picture);
    if (!queue) return;
    queue->_isWatched = false;
    queue->DrawAll();
}

void PaintQueue::DrawAll() {
    ++s_drawing;
    FindChanges();
    DrawChanges();
    _memory.entries.clear();
    _memory.steps.clear();
}

void PaintQueue::DrawChanges() {
    const auto& changed = _memory.changed;
    int64_t pixels = 0;
    for (const Part& part : changed)
        pixels += int64_t(part.area.right - part.area.left) * (part.area.bottom - part.area.top);
    const auto draw = [&](int i) { DrawPart(changed[size_t(i)]); };
    const bool isSmall = int64_t(_picture.Width()) * _picture.Height() <= c_smallPicture;
    if (pixels > c_fewPixels && !isSmall) return InParallel(int(changed.size()), draw);
    for (int i = 0; i < int(changed.size()); ++i) draw(i);
}

void PaintQueue::FindChanges() {
    const int height = _picture.Height(), width = _picture.Width();
    const int rows = (height + c_tileSize - 1) / c_tileSize, columns = (width + c_tileSize - 1) / c_tileSize;
    auto& [entries, steps, tiles, changed, kept] = _memory;
    tiles.assign(size_t(rows) * size_t(columns), {0, 0, false});
    for (size_t i = 0; i < entries.size(); ++i) {
        const Entry& entry = entries[i];
        const Area& area = entry.area;
        uint64_t hash =
            Mixed(entry.hash, uint64_t(reinterpret_cast<uintptr_t>(entry.draw)) ^ uint64_t(entry.blend));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.left)) << 32 | uint32_t(entry.clip.top));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.right)) << 32 | uint32_t(entry.clip.bottom));
        const int lastColumn = std::min((area.right - 1) / c_tileSize, columns - 1);
        for (int row = area.top / c_tileSize; row * c_tileSize < area.bottom; ++row) {
            const int top = row * c_tileSize, bottom = std::min(top + c_tileSize, height);
            const bool isHigh = entry.isHiding && area.top <= top && area.bottom >= bottom;
            for (int column = area.left / c_tileSize; column <= lastColumn; ++column) {
                Tile& tile = tiles[size_t(row * columns + column)];
                const int left = column * c_tileSize, right = std::min(left + c_tileSize, width);
                if (isHigh && area.left <= left && area.right >= right) tile = {1, i, true};
                tile.hash = Mixed(tile.hash, hash);
                tile.isDrawn = true;
            }
        }
    }
    const bool isKnown =
        _known && _isWatched && _known->pixels == _picture.Row(0) && _known->tiles.size() == tiles.size();
    changed.clear();
    for (size_t i = 0; i < tiles.size(); ++i) {
        const Tile& tile = tiles[i];
        if (!tile.isDrawn || (isKnown && _known->tiles[i] == tile.hash)) continue;
        const int row = int(i) / columns * c_tileSize, column = int(i) % columns * c_tileSize;
        const int right = std::min(column + c_tileSize, width);
        if (column > 0 && !changed.empty() && changed.back().area.top == row &&
            changed.back().area.right == column) {
            changed.back().area.right = right;
            changed.back().first = std::min(changed.back().first, tile.first);
        } else {
            changed.push_back({{column, row, right, std::min(row + c_tileSize, height)}, tile.first});
        }
    }
    if (!_known) return;
    _known->pixels = _isWatched ? _picture.Row(0) : nullptr;
    _known->tiles.resize(tiles.size());
    std::ranges::transform(tiles, _known->tiles.begin(), &Tile::hash);
    _known->changed.clear();
    if (!_isWatched)
        return _known->changed.push_back({0, 0, width, height});  // somebody may have changed all
    for (const Part& part : changed) _known->changed.push_back(part.area);
}

void PaintQueue::DrawPart(const Part& part) {
    const Area& area = part.area;
    const int left = std::max(area.left - c_columnsAround, 0),
              right = std::min(area.right + c_columnsAround, _picture.Width());
    Pixel beside[c_tileSize][2 * c_columnsAround];
    for (int y = area.top; y < area.bottom; ++y) {
        Pixel* kept = beside[y - area.top];
        std::copy(_picture.Row(y) + area.right, _picture.Row(y) + right,
                  std::copy(_picture.Row(y) + left, _picture.Row(y) + area.left, kept));
    }
    Painter painter(_picture, area);
    for (size_t i = part.first; i < _memory.entries.size(); ++i) {
        const Entry& entry = _memory.entries[i];
        if (entry.area.And(area).IsEmpty()) continue;
        painter._clip = entry.clip.And(area);
        painter._blend = entry.blend;
        entry.draw(_memory.steps.data() + entry.step, painter);
    }
    for (int y = area.top; y < area.bottom; ++y) {
        const Pixel* kept = beside[y - area.top];
        std::copy_n(kept, area.left - left, _picture.Row(y) + left);
        std::copy_n(kept + area.left - left, right - area.right, _picture.Row(y) + area.right);
    }
}

}  // namespace platform
