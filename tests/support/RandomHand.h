#pragma once

#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math/Vector2.h"

namespace test {

// Touches whatever can be touched, without reading much of it, and rather what it has touched least. The same
// seed makes the same choices in the same game.
class RandomHand {
public:
    explicit RandomHand(uint32_t seed) : _dice(seed) {}

    // The name of what it tapped; empty when nothing takes a tap now. A field gets a name typed in.
    std::string TapSomething();
    void TapAnywhere();    // where no button may be
    void HoldSomething();  // for a second
    void DragSomething();  // from any place to any other, or the place itself
    // By the part of a guide's hand that takes taps; false when there is none.
    bool TapAsShown(std::string_view guide);
    bool DragAsShown(std::string_view guide);  // by the only part of an object; false when there is none
    void Push(float seconds);                  // a long way in some direction, mostly up
    void PressBack();

    bool Happens(float probability) { return std::uniform_real_distribution<float>()(_dice) < probability; }

private:
    struct Place;
    static std::vector<Place> TappablePlaces();

    const Place& Choose(const std::vector<Place>& places);
    platform::Vector2 Anywhere();
    const auto& OneOf(const auto& list) {
        return list[std::uniform_int_distribution<size_t>(0, list.size() - 1)(_dice)];
    }
    void Drag(platform::Vector2 from, platform::Vector2 to);
    void Touch(platform::Vector2 point, platform::Vector2 way, float seconds);
    float Between(float least, float most) {
        return std::uniform_real_distribution<float>(least, most)(_dice);
    }

    std::mt19937 _dice;
    std::map<std::string, int> _taps;  // by the name of what got them
};

}  // namespace test
