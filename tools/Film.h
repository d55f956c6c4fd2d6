#pragma once

#include <algorithm>

#include "platform/draw/Bitmap.h"

// Pictures of one size, eight in a row.
class Film {
public:
    void Add(const platform::Bitmap& picture) {
        constexpr int c_columns = 8;
        const int width = picture.Width(), height = picture.Height(), column = _count % c_columns;
        if (_count == 0) _sheet = platform::Bitmap(width * c_columns, height, platform::Color::White);
        if (_count > 0 && column == 0) _sheet.AddRows(height);
        const int top = _count++ / c_columns * height;
        for (int y = 0; y < height; ++y)
            std::copy_n(picture.Row(y), width, _sheet.Row(top + y) + column * width);
    }
    void Save(const std::string& path) const { _sheet.Save(path); }

private:
    platform::Bitmap _sheet;
    int _count = 0;
};
