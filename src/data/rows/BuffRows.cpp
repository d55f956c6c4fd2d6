/*
 * Turns the text columns of buff and effect rows into the typed values that the game reads, and
 * answers lookups by level. Buildup is the step between the two: it has to run after a row's
 * fields are filled and before its typed accessors are used. For BuffVfx this goes two levels
 * deep, from JSON to a VFXEffect and from there to its parsed parameters. Each Buildup starts from
 * a clean state, so it can be run again after a change.
 */
#include "data/rows/BuffRows.h"

#include <algorithm>

#include "data/definition/BuffEvalValue.h"
#include "data/records/Talent.h"
#include "framework/localization/Localization.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::data {

RECORDS(Buff, VFXEffect, BuffVfx)

const Buff Buff::Empty;
const BuffVfx BuffVfx::Empty;

template <class T>
static T ValueOfLevel(const std::vector<T>& values, int level) {
    // Level 1 is index 0, and levels past the end keep the last value: with {10, 20, 30}, level 5
    // gives min(5, 3) - 1 = 2, so 30. The test for level < 1 must come first, as a negative level
    // would turn into a huge size_t.
    return level < 1 || values.empty() ? T{} : values[std::min<size_t>(level, values.size()) - 1];
}

void Buff::Buildup() {
    BI = {};
    if (!_EffectReflectType.empty())
        BI.EffectReflectType = ParseEnum<data::EffectReflectType>(_EffectReflectType);
    BI.BuffTargets = ParseEnums<BuffTarget>(_BuffTarget);
    // A row that names no target hits everyone, so readers get at least one target after Buildup.
    if (BI.BuffTargets.empty()) BI.BuffTargets = {BuffTarget::All};
    BI.ExParam = KVExParam::FromJson(_ExParam).value_or(KVExParam());
    // Stays null without statements, which is how EvalValue() reports that there are no
    // conditions.
    if (!_EvalValue.empty()) BI.EvalValue = std::make_shared<const BuffEvalValue>(_EvalValue);
}

std::string Buff::LocalizeBuffDesc() const { return Localization::Get(BuffDescriptionTextId); }
double Buff::GetEffectValue(int level) const { return ValueOfLevel(EffectValues, level); }
float Buff::GetEffectTime(int level) const { return ValueOfLevel(EffectTimes, level); }
bool Buff::IsStatusBuff() const {
    constexpr std::string_view status[] = {"Status_MaxHP",  "Status_Attack", "Status_Defense",
                                           "Status_Wisdom", "Status_Luck",   "Status_Speed"};
    // Compares whole names, so a longer name that merely starts like one of these is no status
    // buff. Talent::GetTalentLv knows the same six.
    return std::ranges::find(status, EffectType) != std::end(status);
}

VFXExParam VFXExParam::Parse(std::string_view text) {
    constexpr std::string_view c_separators = ".:";
    const auto takePiece = [&] {
        const auto end = text.find_first_of(c_separators);
        const auto piece = text.substr(0, end);
        // The end has to be tested because npos + 1 wraps to 0, and the whole text would be taken
        // again as the next piece.
        text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
        return piece;
    };
    // Just two pieces are cut off and the rest is the value, so separators in it survive:
    // "Float.Scale.1.5" gives Float, "Scale" and "1.5". The two calls must stay in this order,
    // since each shortens the text.
    const auto type = takePiece();
    const auto key = takePiece();
    return {ParseEnum<VFXExParamType>(type), std::string(Trim(key)), std::string(Trim(text))};
}
int VFXExParam::Value_Int() const { return TryParse<int>(Value).value_or(0); }
float VFXExParam::Value_Float() const { return TryParse<float>(Value).value_or(0); }

void VFXEffect::Buildup() {
    ParsedExParam.clear();
    for (const auto& text : _ExParam) ParsedExParam.push_back(VFXExParam::Parse(text));
}

void BuffVfx::Buildup() {
    const auto read = [](const std::string& json) {
        data::VFXEffect effect;  // none when it can't be read
        try {
            // The assignment happens only after a successful read, so bad JSON leaves the default
            // effect, whose IsEmpty() is true.
            if (!json.empty()) effect = ReadJson<data::VFXEffect>(json);
        } catch (const JsonException&) {
        }
        effect.Buildup();
        return effect;
    };
    VFXEffect = read(Effect);
    EndVFXEffect = read(EndEffect);
}

}  // namespace game::data
