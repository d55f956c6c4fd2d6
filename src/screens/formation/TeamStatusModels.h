#pragma once

#include "data/view/StatusModels.h"
#include "platform/object/Object.h"

namespace game::screens {

struct IDioramaPlacementPresenter;

// What the bar above the diorama and the team's details tell of the current team.
struct TeamStatusViewModel {
    int TeamNo = 0;  // from 1
    int TeamLevel = 0;
    int TeamPower = 0;
    EnumElementType Type = EnumElementType::Unknown;
    std::vector<Ptr<IDioramaPlacementPresenter>> Placements;  // its characters, the leader first

    int CharacterCount() const;
};

// The heads of the panels that show or compare what can be placed. Others are empty.
struct UIDiffStatusModelCreator {
    static data::UIDiffStatusModel ConvertCharacterDiffStatusModel(data::UIPlacementIconModel iconModel,
                                                                   const data::UserCharacter& character);
    static data::UIDiffStatusModel ConvertOrnamentDiffStatusModel(data::UIPlacementIconModel iconModel,
                                                                  const data::UserOrnament& ornament);
    // For somebody whom the player doesn't own yet: the skill is that of the rank on the icon.
    static data::UIDiffStatusModel ConvertCharacterDiffStatusModelForGacha(
        data::UIPlacementIconModel iconModel, const data::Character& character, const data::Skill& skill);
    static data::UIDiffStatusModel ConvertStatusModel(const Ptr<IDioramaPlacementPresenter>& placement);
    static data::UIDiffStatusModel ConvertStatusModel(const data::UIPlacementIconModel& model);
};

}  // namespace game::screens
