#include "screens/formation/OrnamentGain.h"

#include <algorithm>
#include <iterator>

#include "data/master/OrnamentBuffs.h"
#include "data/records/UserFormation.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/SkillRows.h"
#include "data/user/OwnedCopies.h"
#include "world/buffs/OrnamentPower.h"

namespace game::screens {

namespace {

double NeutralValueOf(const data::Buff& buff) {
    const auto type = buff.GetEffectReflectType();
    return type == data::EffectReflectType::PreAdd || type == data::EffectReflectType::PostAdd ? 0 : 1;
}

// All that a team's ornaments have for its crew.
class TeamPowers {
public:
    explicit TeamPowers(const data::UserFormation& team) {
        const auto leader = data::UserCharacters().Get(team.Leader().TargetUniqueId);
        const auto& elements = (leader ? leader->DioramaMasterData() : data::Diorama::Empty).EElements();
        std::vector<data::UserOrnament> ornaments;
        std::vector<EnumElementType> places;
        for (size_t i = 0; i < team.Placements().size(); ++i) {
            const auto ornament = data::UserOrnaments().Get(team.Placements()[i].TargetUniqueId);
            if (!ornament) continue;
            ornaments.push_back(*ornament);
            places.push_back(i < elements.size() ? elements[i] : EnumElementType::Unknown);
            world::AddOrnamentBuffs(_powers, data::IUserRawOrnamentBuff(*ornament), ornament->Level);
        }
        for (const auto& place : team.CharacterPlacements()) {
            const auto member = data::UserCharacters().Get(place.TargetUniqueId);
            if (!member) continue;
            const world::OrnamentAdditionalBuffSetupParam param{member->CharacterId,
                                                                member->SkillMasterData().SkillId, places};
            std::ranges::move(
                param.CreateSetupperInfo(ornaments, [](const auto& each) { return each.Level; }),
                std::back_inserter(_powers));
        }
    }

    double Of(const data::Buff& buff) const {
        const auto power = world::OrnamentPower::StrongestOf(_powers, buff.OverwriteGroup);
        return power.Row ? power.Row->GetEffectValue(power.Level) : NeutralValueOf(buff);
    }

private:
    std::vector<world::OrnamentBuffSetupInfo> _powers;
};

std::vector<data::Buff> AllBuffsOf(const data::UserOrnament& ornament) {
    const data::IUserRawOrnamentBuff copy(ornament);
    auto buffs = data::OrnamentBuffsExtension::GetBuffWithTalent(copy);
    const auto& trigger = ornament.MasterData().AdditionalBuffTriggerParam;
    if (trigger.IsValid()) {
        std::ranges::move(
            data::OrnamentBuffsExtension::GetAdditionalBuffWithTalent(
                copy, data::OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(trigger)),
            std::back_inserter(buffs));
    }
    return buffs;
}

}  // namespace

OrnamentGain::OrnamentGain(const std::string& ornamentId, const data::UserFormation& team) {
    const auto ornament = data::UserOrnaments().Get(ornamentId);
    const auto buffs = ornament ? AllBuffsOf(*ornament) : std::vector<data::Buff>();
    if (buffs.empty()) return;  // it is for something else

    auto others = team;
    others.Clear(others.GetIndex(ornamentId));
    const TeamPowers with(team), without(others);
    IsAny = false;
    for (const auto& buff : buffs) {
        const bool isAddedToAll = buff.OverwriteGroup.empty();
        const double gain = with.Of(buff) - without.Of(buff);
        if (!isAddedToAll) Real[buff.OverwriteGroup] = NeutralValueOf(buff) + gain;
        IsAny = IsAny || isAddedToAll || gain != 0;
    }
}

}  // namespace game::screens
