#pragma once

#include "world/buffs/BuffTypes.h"

namespace game::ui {
struct EffectTarget;
}

namespace game::world {

struct IEventListenerController;

// Whoever has buffs: a character, a group, or the preview of a character.
struct IBuffAgent {
    virtual ~IBuffAgent() = default;
    virtual bool IsValidAgent() const = 0;
    virtual bool IsDead() const = 0;
    virtual ui::EffectTarget EffectTarget() const = 0;  // where the buffs' effects play
    virtual int BuffSlotLimitCount() const = 0;         // below 1: any number
    virtual bool IsValidBuffTarget(BuffTarget target) const = 0;
    virtual bool IsValidBuffCreateId(BuffCreateId createId) const = 0;

    // A bad status is about to come. Overwriting: one with the same effect is there already.
    virtual void OnPreResistBuff(BuffEffectType effectType, bool overwriting) = 0;
    virtual bool ResistBuff(BuffEffectType effectType, float effectValue) = 0;
    virtual void OnPostResistBuff(BuffEffectType effectType, float stackValue, float resistValue,
                                  bool resisted) = 0;
    virtual void OnRemoveBuff(BuffEffectType effectType) = 0;  // of a bad status

    virtual Ptr<IEventListenerController> QueryEventListener() = 0;  // may be none
};

inline bool IsNullOrInvalidAgent(const Ptr<IBuffAgent>& agent) { return !agent || !agent->IsValidAgent(); }

}  // namespace game::world
