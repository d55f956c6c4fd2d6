#pragma once

#include <cstdint>
#include <vector>

#include "platform/card/CardPictures.h"
#include "platform/card/CardQuad.h"

namespace platform {

// Collects what is flat and hands it to the card together, as long as it is drawn in the same way.
class CardQuads {
public:
    void BeginContext();

    // Room for one more, to be filled at once.
    CardQuad& Add(const CardPlane& plane, BlendMode blend, unsigned texture = 0, unsigned mask = 0) {
        const bool isFitting = _plane == &plane && _blend == blend && mask == 0 && _count < c_mostQuads &&
                               (texture == 0 || texture == _texture);
        if (!isFitting || _count == 0) Begin(plane, blend, texture, mask);
        return _quads[_count++];
    }
    void Flush();

private:
    static constexpr size_t c_mostQuads = 8192;

    void Begin(const CardPlane& plane, BlendMode blend, unsigned texture, unsigned mask);

    const CardPlane* _plane = nullptr;  // what holds for all that are collected
    unsigned _texture = 0, _mask = 0;   // besides the atlas
    BlendMode _blend = BlendMode::Normal;
    std::vector<CardQuad> _quads;
    size_t _count = 0;
    unsigned _program = 0, _arrays = 0, _buffer = 0;
    int _planeUniform = 0;
    size_t _used = 0;  // of the buffer
};

}  // namespace platform
