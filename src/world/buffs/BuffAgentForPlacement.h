#pragma once

#include "platform/object/Implements.h"
#include "ui/effects/EffectSetup.h"
#include "world/buffs/IBuffAgent.h"

namespace game::world {

// Stands for a character outside battles, where screens compute what buffs make of his status.
class BuffAgentForPlacement final : public Object, public Implements<IBuffAgent> {
public:
    bool IsTarget = true;  // otherwise he takes no buffs

    bool IsValidAgent() const override { return true; }
    bool IsDead() const override { return false; }
    ui::EffectTarget EffectTarget() const override { return {}; }
    int BuffSlotLimitCount() const override { return 0; }
    bool IsValidBuffTarget(BuffTarget target) const override {
        return IsTarget && (target == BuffTarget::All || target == BuffTarget::Player);
    }
    bool IsValidBuffCreateId(BuffCreateId) const override { return true; }
    void OnPreResistBuff(BuffEffectType, bool) override {}
    bool ResistBuff(BuffEffectType, float) override { return false; }
    void OnPostResistBuff(BuffEffectType, float, float, bool) override {}
    void OnRemoveBuff(BuffEffectType) override {}
    Ptr<IEventListenerController> QueryEventListener() override { return nullptr; }
};

}  // namespace game::world
