#pragma once

#include <string>

namespace platform {

// Beside a graphic that draws a text by itself: what a person reads there.
struct IShownText {
    virtual ~IShownText() = default;
    virtual std::string ShownText() const = 0;
};

}  // namespace platform
