/*
 * Reads a setting from two sets without merging them: the priority set is asked first, the other
 * only when that has no answer. Each answer comes wholly from one set, so some differ from what
 * KVExParam::Merge would lead to.
 */
#pragma once

#include "data/definition/ExParam.h"

namespace game::data {

// Reads two sets that lie over each other: what the priority one lacks comes from the other.
// Either may be none.
struct ExParamExtension {
    using Params = const KVExParam*;
    using Key = std::string_view;

// Having a value is what counts, not which: a priority 0 read through GetParam_IntBool gives
// false, and self isn't asked. An absent list in priority reads as none, so self's list shows
// through.
#define READ_OF_TWO(GetParam)                                           \
    static auto GetParam(Params self, Params priority, Key key) {       \
        auto value = priority ? priority->GetParam(key) : std::nullopt; \
        return value || !self ? value : self->GetParam(key);            \
    }
    READ_OF_TWO(GetParam_String)
    READ_OF_TWO(GetParam_Float)
    READ_OF_TWO(GetParam_Int)
    READ_OF_TWO(GetParam_IntBool)
    READ_OF_TWO(GetParam_StringArray)
    READ_OF_TWO(GetParam_FloatArray)
    READ_OF_TWO(GetParam_IntArray)
#undef READ_OF_TWO

    static std::optional<bool> GetParam_StringExists(Params self, Params priority, Key key,
                                                     const std::string& value) {
        // False is an answer too: with [2] in priority and [1] in self, asking for 1 gives false,
        // where a merged set would give true.
        const auto exists = priority ? priority->GetParam_StringExists(key, value) : std::nullopt;
        return exists || !self ? exists : self->GetParam_StringExists(key, value);
    }
    static std::optional<bool> GetParam_FloatExists(Params self, Params priority, Key key, float value) {
        const auto exists = priority ? priority->GetParam_FloatExists(key, value) : std::nullopt;
        return exists || !self ? exists : self->GetParam_FloatExists(key, value);
    }
    static std::optional<bool> GetParam_IntExists(Params self, Params priority, Key key, int value) {
        const auto exists = priority ? priority->GetParam_IntExists(key, value) : std::nullopt;
        return exists || !self ? exists : self->GetParam_IntExists(key, value);
    }

    static KVExParamKeyType GetParamKeyType(Params self, Params priority, Key key) {
        // Priority's type wins even if self has the name under a type that KVExParam checks
        // earlier.
        const auto type = priority ? priority->GetParamKeyType(key) : KVExParamKeyType::None;
        return type != KVExParamKeyType::None || !self ? type : self->GetParamKeyType(key);
    }
};

}  // namespace game::data
