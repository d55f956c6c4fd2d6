#include "screens/formation/TeamStatusModels.h"

#include <algorithm>

#include "data/master/OrnamentBuffs.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/SkillRows.h"
#include "data/user/OwnedCopies.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"

namespace game::screens {

using data::UIDiffStatusModel;
using data::UIPlacementIconModel;

int TeamStatusViewModel::CharacterCount() const {
    return static_cast<int>(std::ranges::count_if(
        Placements, [](const auto& placement) { return placement && placement->Info().IsCharacter(); }));
}

UIDiffStatusModel UIDiffStatusModelCreator::ConvertCharacterDiffStatusModel(
    UIPlacementIconModel iconModel, const data::UserCharacter& character) {
    return {.Name = character.MasterData().LocalizeName(),
            .SkillName = character.SkillMasterData().LocalizeName(),
            .IconModel = std::move(iconModel),
            .IsDifferentColor = character.ColorFlag};
}
UIDiffStatusModel UIDiffStatusModelCreator::ConvertOrnamentDiffStatusModel(
    UIPlacementIconModel iconModel, const data::UserOrnament& ornament) {
    return {.Name = ornament.MasterData().LocalizeName(),
            .IconModel = std::move(iconModel),
            .Buffs = data::OrnamentBuffsExtension::GetBuffWithTalent(data::IUserRawOrnamentBuff(ornament))};
}
UIDiffStatusModel UIDiffStatusModelCreator::ConvertCharacterDiffStatusModelForGacha(
    UIPlacementIconModel iconModel, const data::Character& character, const data::Skill& skill) {
    return {.Name = character.LocalizeName(),
            .SkillName = skill.LocalizeName(),
            .IconModel = std::move(iconModel)};
}

static UIDiffStatusModel OfOwned(DioramaPlacementType type, const std::string& uniqueId,
                                 const UIPlacementIconModel* iconModel) {
    if (type == DioramaPlacementType::Character) {
        if (const auto character = data::UserCharacters().Get(uniqueId)) {
            return UIDiffStatusModelCreator::ConvertCharacterDiffStatusModel(
                iconModel ? *iconModel : UIPlacementIconModel(character), *character);
        }
    } else if (type == DioramaPlacementType::Ornament) {
        if (const auto ornament = data::UserOrnaments().Get(uniqueId)) {
            return UIDiffStatusModelCreator::ConvertOrnamentDiffStatusModel(UIPlacementIconModel(ornament),
                                                                            *ornament);
        }
    }
    return {};
}
UIDiffStatusModel UIDiffStatusModelCreator::ConvertStatusModel(
    const Ptr<IDioramaPlacementPresenter>& placement) {
    return placement ? OfOwned(placement->Info().Type, placement->Info().TargetUniqueId, nullptr)
                     : UIDiffStatusModel();
}
UIDiffStatusModel UIDiffStatusModelCreator::ConvertStatusModel(const UIPlacementIconModel& model) {
    return OfOwned(model.DioramaPlacementType(), model.UniqueId, &model);
}

}  // namespace game::screens
