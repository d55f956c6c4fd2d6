/*
 * Builds processors whose functions look up the character's record at the moment of reading. Raw
 * passes the record's numbers on unchanged, while Buffed sends some of them through the buff
 * module first. The functions hold their own copies of the given sources, so the views do not
 * depend on the caller's function objects. No result is marked cacheable, so a write to the record
 * shows at the next read, even within the same frame.
 */
#include "battle/units/CharacterStatusViews.h"

#include "world/buffs/IBuffModule.h"

namespace game::battle {

std::unique_ptr<BaseCharacterStatusProcessor> CharacterStatusViews::Raw(const Source& status) {
    auto raw = std::make_unique<BaseCharacterStatusProcessor>();
    const auto value = [&status](auto get) {
        using T = std::decay_t<std::invoke_result_t<decltype(get), const BaseCharacterStatus&>>;
        // Captures the source by value, since the function outlives this call; a reference to the
        // parameter could dangle.
        return [status, get] { return CSP::ProcessedValue<T>(get(status())); };
    };
    // The braces are needed: lambda to std::function to Status takes two user-defined conversions,
    // and a plain assignment allows only one.
    raw->Status_Rank = {value([](const auto& status) { return status.Rank(); })};
    raw->Status_Level = {value([](const auto& status) { return status.Level(); })};
    raw->Status_HP = {value([](const auto& status) { return status.HP(); })};
    raw->Status_MaxHP = {value([](const auto& status) { return status.MaxHP(); })};
    raw->Status_Attack = {value([](const auto& status) { return status.Attack(); })};
    raw->Status_Defense = {value([](const auto& status) { return status.Defense(); })};
    raw->Status_Wisdom = {value([](const auto& status) { return status.Wisdom(); })};
    raw->Status_Luck = {value([](const auto& status) { return status.Luck(); })};
    raw->Status_Speed = {value([](const auto& status) { return status.Speed(); })};
    return raw;
}

std::unique_ptr<BaseCharacterStatusProcessor> CharacterStatusViews::Buffed(const Source& status,
                                                                           const Buffs& buffs) {
    using EffectType = data::BuffConstants::BuffEffectType;
    auto buffed = std::make_unique<BaseCharacterStatusProcessor>();
    const auto with = [&](const data::BuffEffectType& type, auto get,
                          std::optional<data::BuffValueLimit> limit = {}) {
        using T = std::decay_t<std::invoke_result_t<decltype(get), const BaseCharacterStatus&>>;
        return [status, buffs, type, get, limit] {
            // Asked for at each read, so a module that appears or goes away later is noticed.
            // Without one the base value is returned and the limit is not applied.
            const auto module = buffs();
            const world::MultiValue base = get(status());
            const auto value =
                module ? module->CalculateBuffValue(type, base, world::BuffKeys(), limit) : base;
            // T follows the getter's return type: the 64-bit MaxHP takes the long cast, int values
            // the other.
            return CSP::ProcessedValue<T>(std::is_same_v<T, int64_t> ? static_cast<T>(value.Cast_D2L())
                                                                     : static_cast<T>(value.Cast_D2I()));
        };
    };
    const auto noLimit = data::BuffValueLimit::NoLimit();
    // Level and HP bypass the buffs. If a buff lowers MaxHP from 500 to 400, a record with 500 HP
    // still reads 500 here.
    buffed->Status_Level = {[status] { return CSP::ProcessedValue<int>(status().Level()); }};
    buffed->Status_HP = {[status] { return CSP::ProcessedValue<int64_t>(status().HP()); }};
    buffed->Status_MaxHP = {with(
        EffectType::Status_MaxHP, [](const auto& status) { return status.MaxHP(); },
        data::BuffValueLimit::Create_Min(1))};
    buffed->Status_Attack = {
        with(EffectType::Status_Attack, [](const auto& status) { return status.Attack(); })};
    buffed->Status_Defense = {
        with(EffectType::Status_Defense, [](const auto& status) { return status.Defense(); })};
    buffed->Status_Wisdom = {with(
        EffectType::Status_Wisdom, [](const auto& status) { return status.Wisdom(); }, noLimit)};
    buffed->Status_Luck = {with(
        EffectType::Status_Luck, [](const auto& status) { return status.Luck(); }, noLimit)};
    buffed->Status_Speed = {with(
        EffectType::Status_Speed, [](const auto& status) { return status.Speed(); }, noLimit)};
    return buffed;
}

}  // namespace game::battle
