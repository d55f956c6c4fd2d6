#pragma once

#include <cstdint>
#include <utility>

namespace platform {

// What the graphics card keeps of a picture in memory. It goes with the picture, and is made anew when the
// card has forgotten it.
class CardImage {
public:
    CardImage() = default;
    CardImage(CardImage&& other) noexcept : _number(std::exchange(other._number, 0)) {}
    CardImage& operator=(CardImage&& other) noexcept {
        std::swap(_number, other._number);
        return *this;
    }
    ~CardImage() { Forget(); }

    void Forget() {  // the picture in memory is another one now
        if (_number != 0) Free();
    }
    bool IsNewer() const { return _number != 0 && WasDrawnInto(); }  // than the picture in memory

private:
    friend class CardPictures;
    void Free();
    bool WasDrawnInto() const;

    uint32_t _number = 0;
};

}  // namespace platform
