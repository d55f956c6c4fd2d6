#include "platform/draw/PaintQueue.h"

#include <algorithm>
#include <utility>

#include "platform/thread/InParallel.h"

namespace platform {

namespace {

constexpr int c_bandHeight = 64;  // rows that a core draws at a time; they fit its own memory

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
    InParallel(int(_memory.changed.size()), [this](int i) { DrawBand(_memory.changed[size_t(i)]); });
    _memory.entries.clear();
    _memory.steps.clear();
}

void PaintQueue::FindChanges() {
    const int height = _picture.Height(), width = _picture.Width();
    auto& [entries, steps, bands, changed, kept] = _memory;
    bands.assign(size_t((height + c_bandHeight - 1) / c_bandHeight), {0, 0, false});
    for (size_t i = 0; i < entries.size(); ++i) {
        const Entry& entry = entries[i];
        const Area& area = entry.area;
        uint64_t hash = Mixed(entry.hash, uint64_t(reinterpret_cast<uintptr_t>(entry.draw)) ^ uint64_t(entry.blend));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.left)) << 32 | uint32_t(entry.clip.top));
        hash = Mixed(hash, uint64_t(uint32_t(entry.clip.right)) << 32 | uint32_t(entry.clip.bottom));
        const bool isWide = entry.isHiding && area.left <= 0 && area.right >= width;
        for (int b = area.top / c_bandHeight; b * c_bandHeight < area.bottom; ++b) {
            Band& band = bands[size_t(b)];
            const int top = b * c_bandHeight, bottom = std::min(top + c_bandHeight, height);
            if (isWide && area.top <= top && area.bottom >= bottom) band = {1, i, true};
            band.hash = Mixed(band.hash, hash);
            band.isDrawn = true;
        }
    }
    const bool isKnown = _known && _isWatched && _known->pixels == _picture.Row(0) &&
                         _known->bands.size() == bands.size();
    changed.clear();
    for (size_t b = 0; b < bands.size(); ++b) {
        if (bands[b].isDrawn && !(isKnown && _known->bands[b] == bands[b].hash)) changed.push_back(int(b));
    }
    if (!_known) return;
    _known->pixels = _isWatched ? _picture.Row(0) : nullptr;
    _known->bands.resize(bands.size());
    std::ranges::transform(bands, _known->bands.begin(), &Band::hash);
    const bool isPart = _isWatched;  // else somebody has changed the rest
    _known->changedTop = !isPart ? 0 : changed.empty() ? 0 : changed.front() * c_bandHeight;
    _known->changedBottom =
        !isPart ? height : changed.empty() ? 0 : std::min((changed.back() + 1) * c_bandHeight, height);
}

void PaintQueue::DrawBand(int index) {
    const int top = index * c_bandHeight;
    const Area rows{0, top, _picture.Width(), std::min(top + c_bandHeight, _picture.Height())};
    Painter painter(_picture, rows);
    for (size_t i = _memory.bands[size_t(index)].first; i < _memory.entries.size(); ++i) {
        const Entry& entry = _memory.entries[i];
        if (entry.area.top >= rows.bottom || entry.area.bottom <= rows.top) continue;
        painter._clip = entry.clip.And(rows);
        painter._blend = entry.blend;
        entry.draw(_memory.steps.data() + entry.step, painter);
    }
}

}  // namespace platform
