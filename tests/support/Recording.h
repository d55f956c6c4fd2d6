#pragma once

#include <functional>
#include <string>
#include <vector>

namespace test {

// What the game lets be heard, in the time of its frames.
class Recording {
public:
    static constexpr int c_rate = 48000;

    Recording();
    ~Recording();

    float Seconds() const { return float(_values.size()) / 2 / c_rate; }
    const std::vector<float>& Values() const { return _values; }  // left and right in turn
    float Peak(float from = 0, float to = 1e9f) const;            // the loudest moment, in seconds
    void Save(const std::string& path) const;                     // as a file that any player knows

private:
    std::vector<float> _values;
};

}  // namespace test
