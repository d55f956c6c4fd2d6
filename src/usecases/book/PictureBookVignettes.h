#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/records/PictureBook.h"
#include "data/rows/PictureBookRows.h"
#include "framework/settings/GameEnums.h"

namespace game::data {
struct Diorama;
}

namespace game::usecases {

// The place of one character or ornament in a vignette.
struct PictureBookVignetteHole {
    std::string DioramaHoleId;  // the number of a place of the diorama
    std::string TargetId;       // who belongs there
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    bool IsRegistered = false;  // the book has him
    bool IsDiscovered = false;  // the player has met him as the vignette wants him
    int Direction = 0;          // degrees
    bool ColorFlag = false;     // in his other colour

    bool IsRegistrationRequired() const { return IsDiscovered && !IsRegistered; }
};

// One picture of an area: a diorama that fills while the player discovers who belongs there.
struct PictureBookVignette {
    using Holes = std::vector<PictureBookVignetteHole>;

    std::string VignetteId;
    std::string VignetteTextId;
    std::string DescriptionTextId;
    const data::Diorama* DioramaMasterData = nullptr;
    Holes DioramaHoles;
    data::EnumPictureBookVignetteCategory Difficulty{};
    int PriorityAsc = 0;  // the difficult ones come after all others
    bool IsVisible = false;
    int ConditionRank = 0;
    std::optional<EnumElementType> ElementType;
    std::string VignetteDeliveryParameterId;

    int RegisteredCount() const;
    int RegistrationRequiredCount() const;
    bool IsRegistrationRequired() const { return IsVisible && RegistrationRequiredCount() > 0; }
    bool IsCompleted() const;
    bool IsAllDiscovered() const;
    Holes CharacterHoles() const { return HolesOf(DioramaPlacementType::Character); }
    Holes OrnamentHoles() const { return HolesOf(DioramaPlacementType::Ornament); }
    void UpdateDioramaHoleRegistered();  // whoever is discovered is in the book now, nobody else

private:
    Holes HolesOf(DioramaPlacementType type) const;
};
// Who shows a vignette follows its changes.
using PictureBookVignettes = std::vector<std::shared_ptr<PictureBookVignette>>;

// What the update of an area has brought. Rates are percentages.
struct PictureBookUpdateInfo {
    int BeforeSurveyRate = 0;
    int AfterSurveyRate = 0;
    std::vector<data::UserPictureBookReward> Rewards;
    std::vector<std::string> CompletedVignetteIds;
    bool HasCompletedReward = false;  // one of these vignettes gives something
    int AddPresentNum = 0;            // that wait in the present box

    bool HasRateDiff() const { return BeforeSurveyRate != AfterSurveyRate; }
    bool HasReward() const { return !Rewards.empty() || HasCompletedReward; }
    bool IsCompletedNow() const { return BeforeSurveyRate != 100 && AfterSurveyRate == 100; }
};

}  // namespace game::usecases
