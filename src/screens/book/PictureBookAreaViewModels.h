#pragma once

#include <string>
#include <vector>

#include "data/records/PictureBook.h"
#include "data/rows/PictureBookRows.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstCharacters;
class MstEnemies;
class MstOrnaments;
class MstPictureBookContents;
class MstPictureBookVignettes;
class MstPictureBooks;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

// How many of an area's characters or ornaments the player has met, of those that he knows about.
struct PictureBookItemInfo {
    int DiscoveredCount = 0;
    int TotalCount = 0;
    bool HasNewBadge = false;

    bool IsMax() const { return DiscoveredCount == TotalCount; }
};

// The panel of one area.
struct PictureBookAreaViewModel {
    enum class TabType { InProgress, History };

    std::string PictureBookId;
    std::string AreaIconId;
    std::string AreaDescription;
    int SurveyRate = 0;  // percent
    bool IsCompleted = false;
    TabType Tab = TabType::InProgress;
    std::string RemainingTime;
    bool HasBadge = false;  // its vignettes have news
    bool HasEndDate = false;
    int Priority = 0;
    bool HasChallengeButton = false;  // it has vignettes
    std::string CharacterRate;        // "3/14"
    bool IsCharacterRateMax = false;
    std::string OrnamentRate;
    bool IsOrnamentRateMax = false;
    bool HasNewBadge = false;  // somebody there is new
    std::string StartCount;    // stars
    data::EnumPictureBookCategory Category{};
};

// Tells of the areas as the player's book has them now.
class PictureBookAreaViewModelCreator final : public Object {
public:
    std::vector<PictureBookAreaViewModel> CreatePictureBookAreaModels() const;  // as the table has them
    PictureBookAreaViewModel CreatePictureBookAreaModel(const data::PictureBook& pictureBook,
                                                        const data::UserPictureBook& userPictureBook) const;
    bool HasEndDate(const data::PictureBook& pictureBook) const;
    std::string GetRemainingTime(DateTimeOffset endAt) const;

    // Without those who live in more dangerous seas than the player's. A secret is counted once it is known.
    PictureBookItemInfo CalcCharacterRate(const std::string& pictureBookId) const;
    PictureBookItemInfo CalcOrnamentRate(const std::string& pictureBookId) const;
    int CalcStarCount(const std::string& pictureBookId) const;  // of all who live there

private:
    std::vector<std::string> IdsWithinReach(const std::string& pictureBookId,
                                            data::EnumVignetteItemType type) const;

    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstPictureBookVignettes> _mstPictureBookVignettes;
    Inject<data::MstPictureBookContents> _mstPictureBookContents;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstEnemies> _mstEnemies;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
};

}  // namespace game::screens
