#pragma once

#include "data/records/UserCharacter.h"
#include "data/view/UIUtility.h"

namespace game::data {

// What one training has changed.
struct TrainingLogDefaultModel {
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    data::TrainingType TrainingType = data::TrainingType::Level;
    std::string TargetId;
    int64_t ConsumeCoin = 0;
    int ConsumeCharacterCount = 0;
    std::optional<UserCharacter> BeforeCharacter;
    std::optional<UserCharacter> AfterCharacter;
    std::optional<UserOrnament> BeforeOrnament;
    std::optional<UserOrnament> AfterOrnament;
};

}  // namespace game::data
