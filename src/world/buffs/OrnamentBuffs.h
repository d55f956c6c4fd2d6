#pragma once

#include "data/master/OrnamentBuffs.h"
#include "data/rows/OrnamentRows.h"
#include "world/buffs/IBuffModule.h"

namespace game::world {

// The buffs that one ornament gives.
struct OrnamentBuffSetupInfo {
    int Level = 1;  // the ornament's
    std::vector<std::string> BuffIds;
    int DivisionCount = 1;       // how many characters share what it adds to a status
    bool IsDivisionAdd = false;  // each share gets what is left over as well
};

// A character among the ornaments of his party.
struct OrnamentAdditionalBuffSetupParam {
    std::string CharacterId;
    std::string SkillId;
    std::vector<data::EnumElementType> DioramaElements;  // of the place where each ornament stands

    // The additional buffs that the ornaments give to him.
    template <class UserOrnament, class LevelGetter>
    std::vector<OrnamentBuffSetupInfo> CreateSetupperInfo(const std::vector<UserOrnament>& userOrnaments,
                                                          LevelGetter&& levelGetter) const {
        std::vector<OrnamentBuffSetupInfo> infos;
        for (size_t i = 0; i < std::min(userOrnaments.size(), DioramaElements.size()); ++i) {
            const auto& ornament = userOrnaments[i];
            auto buffIds = data::OrnamentBuffsExtension::GetAdditionalBuffIdsWithTalent(
                data::IUserRawOrnamentBuff(ornament), {CharacterId, DioramaElements[i], SkillId});
            if (buffIds) infos.push_back({levelGetter(ornament), *std::move(buffIds)});
        }
        return infos;
    }
};

struct OrnamentBuffSetupper {
    // The action runs on each buff after its set-up.
    static void SetupOrnamentBuffs(const Ptr<IBuffModule>& module,
                                   std::span<const OrnamentBuffSetupInfo> infos,
                                   const BuffContainerAction& onSetupBuff = nullptr);
    static void SetupBuffContainerOrnament(BuffContainer_Base& container, int level, int memberCount,
                                           bool isDivisionAdd,
                                           const BuffContainerAction& onSetupBuff = nullptr);
};

}  // namespace game::world
