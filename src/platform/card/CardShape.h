#pragma once

#include <cstdint>

namespace platform {

// What the graphics card keeps of a shape's triangles. It goes with the shape; a copy has its own.
class CardShape {
public:
    CardShape() = default;
    CardShape(const CardShape&) {}
    CardShape& operator=(const CardShape&) { return Forget(), *this; }
    ~CardShape() { Forget(); }

private:
    friend class CardShapes;
    void Forget() {
        if (_number != 0) Free();
    }
    void Free();

    uint32_t _number = 0;
};

}  // namespace platform
