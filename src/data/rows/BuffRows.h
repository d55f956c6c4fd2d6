/*
 * Rows for buffs and for the visual effects that go with them. A Buff names its effects through
 * VfxId, which matches the id of a BuffVfx, and that in turn holds one effect for the running buff
 * and one for its end. The members in FIELDS are the raw columns; what Buildup derives from them
 * is kept apart and is left out of FIELDS. Until Buildup has run, the typed accessors return empty
 * defaults, and a later change to a raw column does not show in them until it runs again.
 */
#pragma once

#include <memory>

#include "data/definition/BuffDefinitions.h"
#include "data/definition/ExParam.h"
#include "data/records/Enumerations.h"

namespace game::data {

// A declaration is enough here because the row holds it through a shared_ptr; the source that
// creates one includes the full class.
class BuffEvalValue;

struct Buff {
    std::string BuffId;
    std::string EffectType;
    std::vector<double> EffectValues;  // by level, as the times
    float MinOrnamentEffectValue = 0;
    float MaxOrnamentEffectValue = 0;
    std::vector<float> EffectTimes;
    std::string BuffCreateId;
    std::string OverwriteGroup;
    int Priority = 0;  // within the group
    bool IsMultiStacking = false;
    bool IsSlotLimit = false;
    std::string VfxId;
    // Raw text, as are _BuffTarget, _ExParam and _EvalValue. Read the typed forms through the
    // accessors below instead.
    std::string _EffectReflectType;
    std::string _BuffTarget;
    std::vector<std::string> ChildBuffIds;
    std::vector<std::string> ChainBuffIds;
    std::string _ExParam;
    std::vector<std::string> _EvalValue;  // conditions
    int64_t ReleaseKey = 0;
    std::string BuffDescriptionTextId;

    // Being const, it never goes through Buildup, so its target list is empty and not {All} as for
    // a built row without targets.
    static const Buff Empty;
    bool IsEmpty() const { return BuffId.empty(); }
    std::string _originalBuffId;  // of the buff that this one was made from

    // The parsed columns. Copies of a buff share one EvalValue, which is why it is const; the
    // other members are copied with the row.
    struct {
        std::optional<data::EffectReflectType> EffectReflectType;
        std::vector<BuffTarget> BuffTargets;
        KVExParam ExParam;
        std::shared_ptr<const BuffEvalValue> EvalValue;
    } BI;
    void Buildup();
    // Uses the buff's own id and not the original one: BuffId "B1" gives
    // "Initialize_EffectTime_B1".
    std::string InitEffectTimeEffectType() const { return "Initialize_EffectTime_" + BuffId; }
    // The default is used only when the row names no type. It may itself be unset, so the result
    // still needs a test.
    std::optional<data::EffectReflectType> GetEffectReflectType(
        std::optional<data::EffectReflectType> def = {}) const {
        return BI.EffectReflectType ? BI.EffectReflectType : def;
    }
    const std::vector<BuffTarget>& BuffTargets() const { return BI.BuffTargets; }
    const KVExParam& ExParam() const { return BI.ExParam; }
    // The pointer is owned by the row and its copies; it must not be deleted or kept beyond the
    // last of them, and a new Buildup lets go of it.
    const BuffEvalValue* EvalValue() const { return BI.EvalValue.get(); }  // none without statements

    std::string LocalizeBuffDesc() const;
    double GetEffectValue(int level) const;  // of the last level beyond it, 0 below level 1
    float GetEffectTime(int level) const;
    bool HasChildBuffId() const { return !ChildBuffIds.empty(); }
    bool HasChainBuffId() const { return !ChainBuffIds.empty(); }
    // Falls back to the buff's own id, so an ordinary row needs no setup. The reference points
    // into this object and must not outlive it.
    const std::string& OriginalBuffId() const { return _originalBuffId.empty() ? BuffId : _originalBuffId; }
    void SetOriginalBuffId(std::string id) { _originalBuffId = std::move(id); }
    bool IsStatusBuff() const;
    FIELDS(Buff, BuffId, EffectType, EffectValues, MinOrnamentEffectValue, MaxOrnamentEffectValue,
           EffectTimes, BuffCreateId, OverwriteGroup, Priority, IsMultiStacking, IsSlotLimit, VfxId,
           _EffectReflectType, _BuffTarget, ChildBuffIds, ChainBuffIds, _ExParam, _EvalValue, ReleaseKey,
           BuffDescriptionTextId)
};

ENUM(VFXExParamType, None, String, Int, Float);

// "Float.Scale.1.5" or "Int:Count:3": the value that an effect gets under a name.
struct VFXExParam {
    // Informative only: the Value_ accessors below convert the text whatever the type is, so the
    // caller has to choose the one that fits.
    VFXExParamType Type = VFXExParamType::None;
    std::string Key;
    std::string Value;

    static VFXExParam Parse(std::string_view text);
    const std::string& Value_String() const { return Value; }
    int Value_Int() const;  // 0 for what is no number
    float Value_Float() const;
};

struct VFXEffect {
    std::string Path;
    std::vector<std::string> _ExParam;

    bool IsEmpty() const { return Path.empty(); }
    // One entry for each text of _ExParam, in the same order, once Buildup has run.
    std::vector<VFXExParam> ParsedExParam;
    void Buildup();
    FIELDS(VFXEffect, Path, _ExParam)
};

struct BuffVfx {
    std::string VfxId;
    std::string Group;
    std::string Effect;  // JSON of what plays while the buff lasts
    std::string EndEffect;
    std::string Se;
    std::string EndSe;
    std::string UiIconPath;
    int64_t ReleaseKey = 0;

    static const BuffVfx Empty;
    bool IsEmpty() const { return VfxId.empty(); }
    // Built from the JSON in Effect, and the next one from EndEffect. Either is empty when its
    // text is empty or can't be read.
    data::VFXEffect VFXEffect;
    data::VFXEffect EndVFXEffect;
    void Buildup();
    FIELDS(BuffVfx, VfxId, Group, Effect, EndEffect, Se, EndSe, UiIconPath, ReleaseKey)
};

}  // namespace game::data
