/*
 * Turns the buffs of ornaments into registrations on a buff module. AddOrnamentBuffs collects
 * entries of a level and buff ids; SetupOrnamentBuffs walks them and registers the ids that Counts
 * lets through, with StrongestOf deciding within an overwrite group. What it registers carries an
 * action that fills the buff's container by level and by share. The list has to be complete before
 * SetupOrnamentBuffs runs, because a later entry can outdo an earlier one.
 */
#include "world/buffs/OrnamentBuffs.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/OrnamentPower.h"

namespace game::world {

// A status grows with rank, level and talent, so a trained one may surpass one of a higher rank. Any other
// power grows with the rank alone.
double OrnamentPower::Strength() const {
    // Row must be set here; StrongestOf checks it before it compares.
    return Row->IsStatusBuff() ? Row->GetEffectValue(Level) : Row->Priority;
}

OrnamentPower OrnamentPower::StrongestOf(std::span<const OrnamentBuffSetupInfo> infos,
                                         const std::string& group) {
    OrnamentPower strongest;
    for (const auto& info : infos) {
        for (const auto& id : info.BuffIds) {
            const OrnamentPower power{data::Master<data::BuffMasterData>().Get(id), info.Level};
            if (!power.Row || power.Row->OverwriteGroup != group) continue;
            // Only a greater strength replaces the find, so the first of equals stays.
            if (!strongest.Row || power.Strength() > strongest.Strength()) strongest = power;
        }
    }
    return strongest;
}

void AddOrnamentBuffs(std::vector<OrnamentBuffSetupInfo>& infos, const data::IUserRawOrnamentBuff& ornament,
                      int level) {
    // An ornament without buff ids adds no entry. The division fields keep their defaults, so the
    // value is not shared.
    if (auto ids = data::OrnamentBuffsExtension::GetBuffIdsWithTalent(ornament))
        infos.push_back({level, *std::move(ids)});
}

static bool Counts(std::span<const OrnamentBuffSetupInfo> infos, const std::string& id, int level) {
    const auto* row = data::Master<data::BuffMasterData>().Get(id);
    // Ids without a row or a group have no rivals and pass. The others must equal the winner in
    // both row address and level.
    return !row || row->OverwriteGroup.empty() ||
           OrnamentPower::StrongestOf(infos, row->OverwriteGroup) == OrnamentPower{row, level};
}

void OrnamentBuffSetupper::SetupOrnamentBuffs(const Ptr<IBuffModule>& module,
                                              std::span<const OrnamentBuffSetupInfo> infos,
                                              const BuffContainerAction& onSetupBuff) {
    for (const auto& info : infos) {
        BuffCreateParam param;
        param.SetupAction = param.SubSetupAction = [&](BuffContainer_Base& container) {
            SetupBuffContainerOrnament(container, info.Level, info.DivisionCount, info.IsDivisionAdd,
                                       onSetupBuff);
        };
        for (const auto& id : info.BuffIds) {
            if (Counts(infos, id, info.Level)) module->RegisterCreateBuff(BuffId(id), param);
        }
    }
}

// What is added to a status is shared in whole numbers.
static double ShareOf(const data::Buff& row, double value, int memberCount, bool isDivisionAdd) {
    const auto reflectType = row.GetEffectReflectType();
    const bool isAdded =
        reflectType == EffectReflectType::PreAdd || reflectType == EffectReflectType::PostAdd;
    // A count below 2 also stops here, which keeps zero out of the division below.
    if (memberCount < 2 || !isAdded || !row.IsStatusBuff()) return value;
    const int whole = ToInt(value);
    // 10 among 3 gives 3 each, or 3 + 1 = 4 each with isDivisionAdd.
    return whole / memberCount + (isDivisionAdd ? whole % memberCount : 0);
}

void OrnamentBuffSetupper::SetupBuffContainerOrnament(BuffContainer_Base& container, int level,
                                                      int memberCount, bool isDivisionAdd,
                                                      const BuffContainerAction& onSetupBuff) {
    container.SetupFromLevel(level);
    const auto& row = container.BuffInfo();
    // An empty row gets no value of its own, but the callback below still runs.
    if (!row.IsEmpty())
        container.Setup(
            {.Value = BuffValue{ShareOf(row, row.GetEffectValue(level), memberCount, isDivisionAdd)}});
    if (onSetupBuff) onSetupBuff(container);
}

}  // namespace game::world
