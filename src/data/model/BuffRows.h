/*
 * Describes buffs and their visual effects as plain rows, each with a FIELDS list of its members.
 * Values and times are stored as lists and read by level through the getters. A blank id marks an
 * empty row.
 */
#pragma once

#include "data/model/Enumerations.h"

namespace game::data {

struct Buff {
    std::string BuffId;
    std::string EffectType;
    std::vector<double> EffectValues;  // by level, as the times
    float MinOrnamentEffectValue = 0;
    float MaxOrnamentEffectValue = 0;
    // May be shorter or longer than EffectValues, since each list is limited to its own length.
    std::vector<float> EffectTimes;
    std::string BuffCreateId;
    std::string OverwriteGroup;
    int Priority = 0;  // within the group
    bool IsMultiStacking = false;
    bool IsSlotLimit = false;
    std::string VfxId;
    std::string _EffectReflectType;
    std::string _BuffTarget;
    std::vector<std::string> ChildBuffIds;
    std::vector<std::string> ChainBuffIds;
    std::string _ExParam;
    std::vector<std::string> _EvalValue;  // conditions
    int64_t ReleaseKey = 0;
    std::string BuffDescriptionTextId;

    static const Buff Empty;
    bool IsEmpty() const { return BuffId.empty(); }
    // Blank until SetOriginalBuffId is called, and absent from FIELDS, unlike the members above.
    std::string _originalBuffId;  // of the buff that this one was made from

    std::string LocalizeBuffDesc() const;
    double GetEffectValue(int level) const;  // of the last level beyond it, 0 below level 1
    float GetEffectTime(int level) const;
    bool HasChildBuffId() const { return !ChildBuffIds.empty(); }
    bool HasChainBuffId() const { return !ChainBuffIds.empty(); }
    // Falls back to the buff's own id, so a buff not made from another counts as its own original.
    // The reference points into this object and must not outlive it.
    const std::string& OriginalBuffId() const { return _originalBuffId.empty() ? BuffId : _originalBuffId; }
    void SetOriginalBuffId(std::string id) { _originalBuffId = std::move(id); }
    // Compares EffectType with a fixed list of six names, so a new status effect has to be added
    // there as well.
    bool IsStatusBuff() const;
    FIELDS(Buff, BuffId, EffectType, EffectValues, MinOrnamentEffectValue, MaxOrnamentEffectValue,
           EffectTimes, BuffCreateId, OverwriteGroup, Priority, IsMultiStacking, IsSlotLimit, VfxId,
           _EffectReflectType, _BuffTarget, ChildBuffIds, ChainBuffIds, _ExParam, _EvalValue, ReleaseKey,
           BuffDescriptionTextId)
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
    FIELDS(BuffVfx, VfxId, Group, Effect, EndEffect, Se, EndSe, UiIconPath, ReleaseKey)
};

}  // namespace game::data
