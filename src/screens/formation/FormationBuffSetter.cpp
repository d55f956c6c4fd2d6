#include "screens/formation/FormationBuffSetter.h"

#include "battle/units/FormationBonuses.h"
#include "data/rows/SkillRows.h"
#include "data/user/OwnedCopies.h"
#include "world/buffs/OrnamentBuffs.h"
#include "world/common/ICharacterBuffRegister.h"

namespace game::screens {

void FormationBuffSetter::UpdateBuffEffects(const std::vector<Ornament>& ornaments,
                                            const std::vector<Character>& characters,
                                            int64_t receiveExplorerPowerFundPassLevel) const {
    std::vector<data::UserOrnament> userOrnaments;
    std::vector<EnumElementType> elements;
    for (const auto& ornament : ornaments) {
        userOrnaments.push_back(ornament.UserOrnament);
        elements.push_back(ornament.DioramaElement);
    }
    const int memberCount = static_cast<int>(characters.size());
    for (const auto& character : characters) {
        if (!character.BuffRegister) continue;
        auto& buffs = *character.BuffRegister;
        buffs.UnregisterBuffAll();
        buffs.RegisterOrnamentBuff(memberCount, character.DioramaOrder == 0, userOrnaments);
        if (const auto owned = data::UserCharacters().Get(character.UniqueId)) {
            buffs.RegisterOrnamentAdditionalBuff(
                {owned->CharacterId, owned->SkillMasterData().SkillId, elements}, userOrnaments);
        }
        const auto explorer = _explorerPowerBuffFactory->GetBuffFactoryByReceiveFundPassLevel(
            receiveExplorerPowerFundPassLevel);
        buffs.RegisterExplorerBuff(Ptr<world::IExplorerPowerBuffs>(explorer));
    }
}

}  // namespace game::screens
