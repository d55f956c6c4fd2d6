#pragma once

#include <optional>
#include <span>
#include <vector>

#include "framework/Platform.h"
#include "platform/record/Value.h"

namespace game::data {
struct InGameLog;
struct UserCharacter;
struct UserFormation;
struct UserOrnament;
struct Talent;
}  // namespace game::data

// Groups of properties that several events share. What begins with "Add" gives the target with the group
// behind it, and throws when both have a key with different values.
namespace game::services {

PropertyMap Union(PropertyMap target, const PropertyMap& added);

template <class T>
Value OrNull(const std::optional<T>& value) {
    return value ? Value(*value) : Value();
}
template <class Range>
Value ListOf(const Range& range) {
    return Value::List(std::begin(range), std::end(range));
}

struct CharacterLogHelper {
    // The status of one, or of several together.
    struct Parameter {
        int64_t Hp = 0;
        int Attack = 0;
        int Defense = 0;
        int Speed = 0;
        int Wisdom = 0;
        int Luck = 0;
        int Level = 0;

        Parameter() = default;
        explicit Parameter(std::span<const Parameter> parts);  // throws when a sum doesn't fit
    };

    static PropertyMap AddLeaderLog(PropertyMap target, const data::UserCharacter& character);
    static PropertyMap AddCharaPositionLog(PropertyMap target, const data::UserCharacter& character,
                                           int index);
    static PropertyMap AddCharacterLog(PropertyMap target, const data::UserCharacter& character);
    static PropertyMap AddParameterLog(PropertyMap target, const data::UserCharacter& character);
    static PropertyMap AddTalentLog(PropertyMap target, const data::UserCharacter& character);
    static PropertyMap AddFavoriteLog(PropertyMap target, const data::UserCharacter& character);
    static Parameter GetCharacterParameter(const data::UserCharacter& character);
};

struct OrnamentLogHelper {
    using Parameter = CharacterLogHelper::Parameter;

    static PropertyMap AddOrnamentPositionLog(PropertyMap target, const data::UserOrnament& ornament,
                                              int index);
    static PropertyMap AddOrnamentLog(PropertyMap target, const data::UserOrnament& ornament);
    static PropertyMap AddParameterLog(PropertyMap target, const data::UserOrnament& ornament);
    static PropertyMap AddTalentLog(PropertyMap target, const data::UserOrnament& ornament);
    static Parameter GetOrnamentParameter(const data::UserOrnament& ornament);
};

struct FormationLogHelper {
    static PropertyMap GetFormationLog(const data::UserFormation& data);
    static PropertyMap AddFormationLog(PropertyMap target, const data::UserFormation& data);
    // The team as a battle has left it.
    static PropertyMap AddTotalResultLog(PropertyMap target, const data::UserFormation& data,
                                         const data::InGameLog& log);
};

}  // namespace game::services
