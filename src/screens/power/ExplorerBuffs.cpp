/*
 * Works out what a received fund pass level adds to max HP, attack, defense and luck, and words it
 * for the screens. The buffs of the level are registered with a buff module made just for the
 * calculation, which is then asked for one value per kind. The values go out as text, either whole
 * or as the gain between two levels, or as numbers multiplied by the size of a party. Lists of
 * values carry no names: position i belongs to entry i of the table of kinds, so every loop has to
 * walk that table in the same order.
 */
#include "screens/power/ExplorerBuffs.h"

#include <algorithm>

#include "data/definition/BuffConstants.h"
#include "framework/localization/Localization.h"
#include "usecases/common/FormationCheckers.h"
#include "world/buffs/BuffAgentForPlacement.h"
#include "world/buffs/BuffModule.h"
#include "world/common/ExplorerPowerBuffs.h"

namespace game::screens {

using DetailCreator = ExplorerTrainingDetailViewModelCreator;

std::span<const ExplorerBuffKind> ExplorerBuffKind::All() {
    using Types = data::BuffEffectTypes<data::BuffEffectType>;
    // Static, so the span from All and the pointers from Find stay valid after the call.
    static const ExplorerBuffKind s_kinds[] = {{Types::Status_MaxHP, "cmn_hp", "UI_Icon_HP"},
                                               {Types::Status_Attack, "cmn_attack", "UI_Icon_ATK"},
                                               {Types::Status_Defense, "cmn_defence", "UI_Icon_DEF"},
                                               {Types::Status_Luck, "cmn_luck", "UI_Icon_LUK"}};
    return s_kinds;
}
const ExplorerBuffKind* ExplorerBuffKind::Find(const std::string& effectType) {
    const auto kinds = All();
    const auto found =
        std::ranges::find_if(kinds, [&](const auto& kind) { return kind.Type.Raw() == effectType; });
    return found == kinds.end() ? nullptr : &*found;
}

std::string DetailCreator::ToDiffAndString(double value) { return Format("+{0:N0}", value); }
// Only a real gain turns green: 50 becomes a coloured "+50", while 0 stays a plain "+0".
std::string DetailCreator::ToColoredDiffString(int64_t gain) {
    const auto text = ToDiffAndString(static_cast<double>(gain));
    return gain > 0 ? "<color=#54d460>" + text + "</color>" : text;
}

// Nobody has them stored: a character without any values of his own gets them.
std::vector<int64_t> DetailCreator::GetBuffValues(int64_t receiveExplorerPowerFundPassLevel) const {
    const auto nobody = New<world::BuffAgentForPlacement>();
    const auto module = New<world::BuffModule_Player>(Ptr<world::IBuffAgent>(nobody));
    const auto buffs =
        _explorerPowerBuffFactory->GetBuffFactoryByReceiveFundPassLevel(receiveExplorerPowerFundPassLevel);
    for (const auto& id : *buffs->GetBuffs()) module->RegisterCreateBuff(id);
    std::vector<int64_t> values;
    // Each kind starts from zero, so the result is what the buffs alone add.
    for (const auto& kind : ExplorerBuffKind::All())
        values.push_back(module->CalculateBuffValue(kind.Type, data::MultiValue::Zero).LongValue);
    return values;
}

static DetailCreator::ViewModels ViewModelsOf(const std::vector<int64_t>& values,
                                              const std::function<std::string(int64_t)>& textOf) {
    DetailCreator::ViewModels viewModels;
    for (const auto& kind : ExplorerBuffKind::All()) {
        // The size before the push is the index of the current kind: 0 for HP, 1 for attack and so
        // on. A list with too few values makes at() throw.
        viewModels.push_back(
            {Localization::Get(kind.NameKey), kind.IconName, textOf(values.at(viewModels.size()))});
    }
    return viewModels;
}

DetailCreator::ViewModels DetailCreator::CreateExplorerTrainingDetailViewModel(
    int64_t receiveExplorerPowerFundPassLevel) const {
    return ViewModelsOf(GetBuffValues(receiveExplorerPowerFundPassLevel),
                        [](int64_t value) { return ToDiffAndString(static_cast<double>(value)); });
}
DetailCreator::ViewModels DetailCreator::CreateExplorerTrainingDetailViewModel(
    int64_t prevReceiveExplorerPowerFundPassLevel, int64_t receiveExplorerPowerFundPassLevel) const {
    auto gains = GetBuffValues(receiveExplorerPowerFundPassLevel);
    const auto before = GetBuffValues(prevReceiveExplorerPowerFundPassLevel);
    // Overwrites the later level's values in place: 500 now and 420 before leave 80. Both lists
    // have one entry per kind, so they pair up by position.
    std::ranges::transform(gains, before, gains.begin(), std::minus());
    return ViewModelsOf(gains, ToColoredDiffString);
}

std::vector<PartyExplorerBuffValue> DetailCreator::CreatePartyExplorerBuffValues(
    int64_t receiveExplorerPowerFundPassLevel, int partyCount) const {
    const auto ofOne = GetBuffValues(receiveExplorerPowerFundPassLevel);
    std::vector<PartyExplorerBuffValue> values;
    // The size serves as the index here too. With 80 for one character, a party of 5 gets 400.
    for (const auto& kind : ExplorerBuffKind::All())
        values.push_back({kind.Type, ofOne.at(values.size()) * partyCount});
    return values;
}

}  // namespace game::screens
