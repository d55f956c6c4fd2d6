/*
 * Keeps the player's progress in the picture book at several levels: an area with its rewards,
 * counts and survey rate, single characters and ornaments with the variants seen, and overall
 * totals. IsDiscovered searches the list of variants in an entry. The counts are fields of their
 * own, and nothing here derives them from the lists or keeps the two in step.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/records/Times.h"

// The picture book: what the player has met, area by area.
namespace game::data {

struct UserPictureBookReward {
    std::optional<EnumPictureBookRewardType> RewardType;
    std::string PictureBookRewardId;
    DateTime ReceivedAt;

    DateTimeOffset ReceivedAtOffset() const { return Utc(ReceivedAt); }
    FIELDS(UserPictureBookReward, RewardType, PictureBookRewardId, ReceivedAt)
};

struct UserPictureBookVignette {
    std::string PictureBookVignetteId;
    int CompleteFlag = 0;
    std::vector<std::string> PerformedVignetteItemIds;
    FIELDS(UserPictureBookVignette, PictureBookVignetteId, CompleteFlag, PerformedVignetteItemIds)
};

struct UserPictureBook {
    std::string PictureBookId;
    std::vector<UserPictureBookReward> UserPictureBookRewards;
    int CharacterCapturedCount = 0;
    int OrnamentCapturedCount = 0;
    int BeforeSurveyRate = 0;  // in percent, before and after the call that sent it
    int AfterSurveyRate = 0;
    std::vector<UserPictureBookVignette> UserPictureBookVignettes;
    bool IsHistory = false;

    bool IsCompleted() const { return BeforeSurveyRate == 100; }
    // A difference in either direction counts: rates of 40 and 45 give true, 45 and 45 give false.
    bool HasProgress() const { return BeforeSurveyRate != AfterSurveyRate; }
    // Added up at each call, so 12 characters and 3 ornaments give 15 and later changes to either
    // count show at once.
    int TotalCapturedCount() const { return CharacterCapturedCount + OrnamentCapturedCount; }
    FIELDS(UserPictureBook, PictureBookId, UserPictureBookRewards, CharacterCapturedCount,
           OrnamentCapturedCount, BeforeSurveyRate, AfterSurveyRate, UserPictureBookVignettes, IsHistory)
};

// A variant that was seen at a rank.
struct UserPictureBookCharacterDetail {
    std::optional<EnumElementType> ElementType;
    // Absent is not the same as 0: 0 marks a plain variant, while an absent flag keeps the entry
    // from counting as discovered.
    std::optional<int> ColorFlag;
    int Rank = 0;
    FIELDS(UserPictureBookCharacterDetail, ElementType, ColorFlag, Rank)
};

struct UserPictureBookCharacter {
    std::string CharacterId;
    // Not consulted by IsDiscovered, which goes by Details alone.
    int CaptureMaxRank = 0;
    std::vector<UserPictureBookCharacterDetail> Details;
    bool HasNewBadge = false;

    // Accepts the given rank or a higher one, but the element must be equal. With empty Details
    // the answer is false.
    bool IsDiscovered(int rank, bool colorFlag, std::optional<EnumElementType> elementType) const;
    FIELDS(UserPictureBookCharacter, CharacterId, CaptureMaxRank, Details, HasNewBadge)
};

// Like the character's detail but without an element, which is why the ornament's IsDiscovered
// takes no element.
struct UserPictureBookOrnamentDetail {
    std::optional<int> ColorFlag;
    int Rank = 0;
    FIELDS(UserPictureBookOrnamentDetail, ColorFlag, Rank)
};

struct UserPictureBookOrnament {
    std::string OrnamentId;
    int CaptureMaxRank = 0;
    std::vector<UserPictureBookOrnamentDetail> Details;
    bool HasNewBadge = false;

    bool IsDiscovered(int rank, bool colorFlag) const;
    FIELDS(UserPictureBookOrnament, OrnamentId, CaptureMaxRank, Details, HasNewBadge)
};

struct UserPictureBookProgress {
    int CompletedCount = 0;
    int CharacterCount = 0;
    int OrnamentCount = 0;
    FIELDS(UserPictureBookProgress, CompletedCount, CharacterCount, OrnamentCount)
};

}  // namespace game::data
