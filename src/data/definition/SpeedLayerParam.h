/*
 * A small value type for speed factors: the Create functions fill it, MergeFrom folds one source
 * after another into a running total, and the GetValid functions read the total with a fallback
 * for what nobody set. Absent and 1 are kept distinct throughout, also in comparisons.
 */
#pragma once

#include <cstdint>
#include <optional>

#include "framework/Platform.h"

namespace game::data {

// The speeds of effects, motions and movement that one source asks for, and what several come to together. An
// absent factor says nothing. Values without a priority multiply; one with a priority sets its factors over
// everything of lower standing.
struct SpeedLayerParam {
    std::optional<float> Effect;
    std::optional<float> Motion;
    std::optional<float> Move;
    std::optional<int32_t> Priority;

    // Only declared here, as the type is still incomplete inside its own body; the values follow
    // below the struct. Zero sets factors of 0 and counts as enabled, None sets nothing and
    // doesn't.
    static const SpeedLayerParam One, Zero, None;

    static constexpr SpeedLayerParam Create(std::optional<float> speed,
                                            std::optional<int32_t> priority = {}) {
        return {speed, speed, speed, priority};
    }
    // Three or four arguments choose this overload; with one or two, the first is the speed for
    // all three factors and the second the priority.
    static constexpr SpeedLayerParam Create(std::optional<float> effect, std::optional<float> motion,
                                            std::optional<float> move, std::optional<int32_t> priority = {}) {
        return {effect, motion, move, priority};
    }
    static constexpr SpeedLayerParam Create_Effect(float speed, std::optional<int32_t> priority = {}) {
        return {speed, {}, {}, priority};
    }
    static constexpr SpeedLayerParam Create_Motion(float speed, std::optional<int32_t> priority = {}) {
        return {{}, speed, {}, priority};
    }
    static constexpr SpeedLayerParam Create_Move(float speed, std::optional<int32_t> priority = {}) {
        return {{}, {}, speed, priority};
    }

    bool IsEnabled() const { return Effect || Motion || Move; }
    float GetValidEffect(float def) const { return Effect.value_or(def); }
    float GetValidMotion(float def) const { return Motion.value_or(def); }
    float GetValidMove(float def) const { return Move.value_or(def); }

    // Two absent priorities count as equal. Effect 2 merged with effect 3 gives 6; merged with
    // effect 3 at priority 1 it becomes 3, and later values without a priority are ignored.
    // Factors absent in param keep their value.
    void MergeFrom(const SpeedLayerParam& param) {
        const bool multiplies = Priority == param.Priority;
        if (!multiplies && Priority && (!param.Priority || *param.Priority < *Priority)) return;
        Priority = param.Priority;
        for (const auto factor :
             {&SpeedLayerParam::Effect, &SpeedLayerParam::Motion, &SpeedLayerParam::Move}) {
            auto& mine = this->*factor;
            const auto& theirs = param.*factor;
            if (theirs) mine = multiplies && mine ? *mine * *theirs : *theirs;
        }
    }
    void Reset() { *this = {}; }
    bool Equals(const SpeedLayerParam& param) const { return *this == param; }
    bool operator==(const SpeedLayerParam&) const = default;
};

inline constexpr SpeedLayerParam SpeedLayerParam::One = SpeedLayerParam::Create(1.0f);
inline constexpr SpeedLayerParam SpeedLayerParam::Zero = SpeedLayerParam::Create(0.0f);
inline constexpr SpeedLayerParam SpeedLayerParam::None{};

}  // namespace game::data
