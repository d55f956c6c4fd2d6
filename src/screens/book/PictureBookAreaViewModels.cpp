/*
 * Builds the view models for the areas of the player's picture book by joining master rows with
 * the player's own records. CreatePictureBookAreaModels walks the master table and hands each
 * owned area to CreatePictureBookAreaModel, which gathers texts, time, badges and counts into one
 * plain struct. The two rates share a path: IdsWithinReach picks the ids that fit the player's
 * difficulty, the master tables turn them into rows, and CountEntries compares those rows with
 * what the player has met. Nothing is cached here, so each call reads the tables and the clock
 * anew.
 */
#include "screens/book/PictureBookAreaViewModels.h"

#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"

namespace game::screens {

using data::EnumPictureBookCategory, data::EnumVignetteItemType;

// The result keeps the order of the master table; Priority is only carried along and not applied
// here. An area for which the player has no record is left out.
std::vector<PictureBookAreaViewModel> PictureBookAreaViewModelCreator::CreatePictureBookAreaModels() const {
    std::vector<PictureBookAreaViewModel> models;
    for (const auto& area : _mstPictureBooks->GetAll()) {
        if (const auto own = _userPictureBooks->Get(area.Id))
            models.push_back(CreatePictureBookAreaModel(area, *own));
    }
    return models;
}

// IsMax() compares the two counts, so an area with nothing to count shows "0/0" and passes as
// full.
static std::string RateText(const PictureBookItemInfo& rate) {
    return Format("{0}/{1}", rate.DiscoveredCount, rate.TotalCount);
}

// Both rates are computed once up front because each feeds three fields: the text, the full flag
// and the shared new badge.
PictureBookAreaViewModel PictureBookAreaViewModelCreator::CreatePictureBookAreaModel(
    const data::PictureBook& pictureBook, const data::UserPictureBook& userPictureBook) const {
    using Tab = PictureBookAreaViewModel::TabType;
    const auto& id = pictureBook.Id;
    const auto characters = CalcCharacterRate(id), ornaments = CalcOrnamentRate(id);
    // Designated initializers must follow the order in which the struct declares its fields, so a
    // new field has to go to the same place in both.
    return {
        .PictureBookId = id,
        .AreaIconId = pictureBook.IconId,
        .AreaDescription = Localization::Get(pictureBook.AreaDescriptionId),
        .SurveyRate = userPictureBook.AfterSurveyRate,
        .IsCompleted = userPictureBook.IsCompleted(),
        .Tab = userPictureBook.IsHistory ? Tab::History : Tab::InProgress,
        .RemainingTime = GetRemainingTime(pictureBook.EndAtOffset()),
        .HasBadge = userPictureBook.HasProgress(),
        .HasEndDate = HasEndDate(pictureBook) && !userPictureBook.IsHistory,
        .Priority = pictureBook.Priority,
        .HasChallengeButton = _mstPictureBookVignettes->HasVignetteListByPictureBookId(id),
        .CharacterRate = RateText(characters),
        .IsCharacterRateMax = characters.IsMax(),
        .OrnamentRate = RateText(ornaments),
        .IsOrnamentRateMax = ornaments.IsMax(),
        .HasNewBadge = characters.HasNewBadge || ornaments.HasNewBadge,
        .StartCount = data::UIUtility::NumToString(CalcStarCount(id)),
        .Category = pictureBook.Category.value_or(EnumPictureBookCategory::Main),
    };
}

// Main and Extra areas never show an end, whatever their date says. An unset category equals
// neither of them, so such a row is judged by its date alone.
bool PictureBookAreaViewModelCreator::HasEndDate(const data::PictureBook& pictureBook) const {
    using enum EnumPictureBookCategory;
    if (pictureBook.Category == Main || pictureBook.Category == Extra) return false;
    return !TimeUtility::IsIndefinitely(_timeProvider->TimeOffset(), pictureBook.EndAtOffset());
}
std::string PictureBookAreaViewModelCreator::GetRemainingTime(DateTimeOffset endAt) const {
    return TimeUtility::TranslateEndDateString(_timeProvider->TimeOffset(), endAt);
}

// ---- counts

std::vector<std::string> PictureBookAreaViewModelCreator::IdsWithinReach(const std::string& pictureBookId,
                                                                         EnumVignetteItemType type) const {
    // Without loaded user parameters the player counts as being at difficulty 1, so only what can
    // be met at that level remains.
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    const int difficulty = parameter ? parameter->DifficultyLevel : 1;
    std::vector<std::string> ids;
    for (const auto* content : _mstPictureBookContents->GetFilteredByPictureBookIds({pictureBookId})) {
        const auto& id = content->VignetteItemId;
        // The limit is inclusive: at difficulty 3 an entry first met at 3 stays and one first met
        // at 4 is dropped.
        if (content->VignetteItemType == type &&
            _mstEnemies->GetMinEncounterDifficultyLevel(id) <= difficulty)
            ids.push_back(id);
    }
    return ids;
}

// The member pointer names the id column, which lets one loop serve characters and ornaments
// alike. An unmet secret row adds to neither number, while a met one adds to both, so the
// discovered count can't exceed the total. With two met rows, one of them secret, plus an unmet
// ordinary row and an unmet secret one, the result is 2 of 3.
template <class Row, class Entries>
static PictureBookItemInfo CountEntries(const std::vector<const Row*>& rows, std::string Row::*id,
                                        const Entries& entries) {
    PictureBookItemInfo info;
    for (const auto* row : rows) {
        if (!row || row->IsEmpty()) continue;
        const auto entry = entries.GetFilteredById(row->*id);
        if (entry) ++info.DiscoveredCount;
        if (entry || !row->SecretFlag) ++info.TotalCount;
        if (entry && entry->HasNewBadge) info.HasNewBadge = true;
    }
    return info;
}

PictureBookItemInfo PictureBookAreaViewModelCreator::CalcCharacterRate(
    const std::string& pictureBookId) const {
    return CountEntries(_mstCharacters->GetFilteredByCharacterIds(
                            IdsWithinReach(pictureBookId, EnumVignetteItemType::Character)),
                        &data::Character::CharacterId, *_userPictureBookCharacters);
}
PictureBookItemInfo PictureBookAreaViewModelCreator::CalcOrnamentRate(
    const std::string& pictureBookId) const {
    return CountEntries(_mstOrnaments->GetFilteredByOrnamentIds(
                            IdsWithinReach(pictureBookId, EnumVignetteItemType::Ornament)),
                        &data::Ornament::OrnamentId, *_userPictureBookOrnaments);
}

// Sums the best capture rank of each entry the player has. Unlike the rates, this takes the ids
// straight from the contents table, so the difficulty limit doesn't apply and entries beyond it
// still bring their stars.
int PictureBookAreaViewModelCreator::CalcStarCount(const std::string& pictureBookId) const {
    int stars = 0;
    const auto add = [&stars](const std::vector<std::string>& ids, const auto& entries) {
        for (const auto& id : ids) {
            if (const auto entry = entries.GetFilteredById(id)) stars += entry->CaptureMaxRank;
        }
    };
    add(_mstPictureBookContents->GetCharacterIdsByPictureBookId(pictureBookId), *_userPictureBookCharacters);
    add(_mstPictureBookContents->GetOrnamentIdsByPictureBookId(pictureBookId), *_userPictureBookOrnaments);
    return stars;
}

}  // namespace game::screens
