#include "world/buffs/OrnamentBuffs.h"

#include "data/rows/BuffRows.h"
#include "world/buffs/BuffContainer.h"

namespace game::world {

void OrnamentBuffSetupper::SetupOrnamentBuffs(const Ptr<IBuffModule>& module,
                                              std::span<const OrnamentBuffSetupInfo> infos,
                                              const BuffContainerAction& onSetupBuff) {
    for (const auto& info : infos) {
        BuffCreateParam param;
        param.SetupAction = param.SubSetupAction = [&](BuffContainer_Base& container) {
            SetupBuffContainerOrnament(container, info.Level, info.DivisionCount, info.IsDivisionAdd,
                                       onSetupBuff);
        };
        for (const auto& id : info.BuffIds) module->RegisterCreateBuff(BuffId(id), param);
    }
}

// What is added to a status is shared in whole numbers.
static double ShareOf(const data::Buff& row, double value, int memberCount, bool isDivisionAdd) {
    const auto reflectType = row.GetEffectReflectType();
    const bool isAdded =
        reflectType == EffectReflectType::PreAdd || reflectType == EffectReflectType::PostAdd;
    if (memberCount < 2 || !isAdded || !row.IsStatusBuff()) return value;
    const int whole = ToInt(value);
    return whole / memberCount + (isDivisionAdd ? whole % memberCount : 0);
}

void OrnamentBuffSetupper::SetupBuffContainerOrnament(BuffContainer_Base& container, int level,
                                                      int memberCount, bool isDivisionAdd,
                                                      const BuffContainerAction& onSetupBuff) {
    container.SetupFromLevel(level);
    const auto& row = container.BuffInfo();
    if (!row.IsEmpty())
        container.Setup(
            {.Value = BuffValue{ShareOf(row, row.GetEffectValue(level), memberCount, isDivisionAdd)}});
    if (onSetupBuff) onSetupBuff(container);
}

}  // namespace game::world
