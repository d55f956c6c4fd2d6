/*
 * Builds the vignettes of a picture book from master data and the player's progress, and sends the
 * book's requests. GetPictureBookVignettes sorts the rows and creates the vignettes one after
 * another, since each one's visibility is worked out from the one before. CreateVignetteHoles
 * fills a vignette's places by matching its items to the diorama's anchors, with IsDiscovered and
 * GetPerformedVignetteItemIds supplying the player's side. RequestPictureBookUpdateArea writes its
 * answer back into the user's data, which the next listing reads.
 */
#include "usecases/book/PictureBookUseCases.h"

#include <algorithm>
#include <array>

#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserManager.h"
#include "data/user/UserPictureBooks.h"
#include "platform/collection/Sort.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"

namespace game::usecases {

using data::EnumPictureBookVignetteCategory, data::EnumVignetteItemType;

static int ConvertAnchorDirection(std::optional<data::EnumDirectionType> direction) {
    // Degrees by the numeric value of the direction, so the table must follow the order of the
    // enum: value 2 gives 270. A missing direction counts as Front, and at() throws for a value
    // above 7 instead of reading past the table.
    constexpr std::array c_degrees{0, 180, 270, 90, 315, 45, 225, 135};
    return c_degrees.at(static_cast<size_t>(direction.value_or(data::EnumDirectionType::Front)));
}

static bool IsNormal(const data::PictureBookVignette* row) {
    return row->Category == EnumPictureBookVignetteCategory::Normal;
}

PictureBookVignettes PictureBookVignetteListUseCase::GetPictureBookVignettes(
    const std::string& pictureBookId) const {
    auto rows = _mstPictureBookVignettes->GetFilteredByPictureBookId(pictureBookId);
    // Sorts by category first and by priority within it. Being stable, it leaves rows that are
    // equal in both in the order the master data gave them.
    StableSort(rows, [](const auto* a, const auto* b) {
        return std::tie(a->Category, a->PriorityAsc) < std::tie(b->Category, b->PriorityAsc);
    });
    // Counted over all rows before the loop, because CreateVignette needs the full number as an
    // offset.
    const int normalCount = static_cast<int>(std::ranges::count_if(rows, IsNormal));
    PictureBookVignettes vignettes;
    for (const auto* row : rows) {
        // The vignette made in the previous round, null for the first. It points at the object
        // itself, which the vector holds by shared_ptr, so it stays valid when push_back moves the
        // vector's elements.
        const auto* before = vignettes.empty() ? nullptr : vignettes.back().get();
        vignettes.push_back(CreateVignette(*row, before, normalCount));
    }
    return vignettes;
}

std::shared_ptr<PictureBookVignette> PictureBookVignetteListUseCase::CreateVignette(
    const data::PictureBookVignette& mstVignette, const PictureBookVignette* beforeVignette,
    int normalCount) const {
    auto vignette = std::make_shared<PictureBookVignette>();
    vignette->VignetteId = mstVignette.Id;
    vignette->VignetteTextId = mstVignette.VignetteTextId;
    vignette->DescriptionTextId = mstVignette.DescriptionTextId;
    vignette->DioramaMasterData = _mstDioramas->Get(mstVignette.DioramaId);
    // Without a diorama there are no anchors, and the vignette ends up with no holes.
    const int holeCount = vignette->DioramaMasterData ? vignette->DioramaMasterData->AnchorCount() : 0;
    vignette->DioramaHoles = CreateVignetteHoles(mstVignette, holeCount);
    vignette->Difficulty = mstVignette.Category.value_or(EnumPictureBookVignetteCategory::Normal);
    // Moves the numbers of the other categories past the normal ones: with 10 normal vignettes, a
    // priority of 3 outside that category becomes 13.
    vignette->PriorityAsc = mstVignette.PriorityAsc + (IsNormal(&mstVignette) ? 0 : normalCount);
    // Those of one priority open together.
    vignette->IsVisible =
        !beforeVignette ||
        (beforeVignette->IsVisible &&
         (beforeVignette->IsAllDiscovered() || beforeVignette->PriorityAsc == mstVignette.PriorityAsc));
    vignette->ConditionRank = mstVignette.Rank;
    vignette->ElementType = mstVignette.ElementType;
    vignette->VignetteDeliveryParameterId = mstVignette.VignetteDeliveryParameterId;
    return vignette;
}

PictureBookVignette::Holes PictureBookVignetteListUseCase::CreateVignetteHoles(
    const data::PictureBookVignette& mstVignette, int holeCount) const {
    const auto performed = GetPerformedVignetteItemIds(mstVignette.PictureBookId, mstVignette.Id);
    // A place that two are meant for goes to the character.
    auto items = _mstPictureBookVignetteItems->GetFilteredByVignetteIds(EnumVignetteItemType::Character,
                                                                        {mstVignette.Id});
    const auto ornaments = _mstPictureBookVignetteItems->GetFilteredByVignetteIds(
        EnumVignetteItemType::Ornament, {mstVignette.Id});
    // Ornaments are appended behind the characters, and the search below stops at its first match.
    // This order alone gives a character precedence over an ornament in the same place.
    items.insert(items.end(), ornaments.begin(), ornaments.end());

    PictureBookVignette::Holes holes;
    for (int i = 0; i < holeCount; ++i) {
        // Items name their place by its number as text, counted from 0, so "0" is the first
        // anchor. An item whose id lies beyond the diorama's last anchor is never matched and
        // doesn't appear.
        const auto found =
            std::ranges::find(items, std::to_string(i), &data::PictureBookVignetteItem::DioramaHoleId);
        // An anchor without an item is left out, so positions in the result can differ from anchor
        // numbers. With three anchors and items for "0" and "2", the second hole is the one with
        // id "2"; use DioramaHoleId to find the anchor.
        if (found == items.end()) continue;
        const auto& item = **found;
        const bool isCharacter = item.VignetteItemType == EnumVignetteItemType::Character;
        // The two flags come from different data: IsRegistered from the items recorded for this
        // vignette in the user's book, IsDiscovered from the user's entry for the character or
        // ornament.
        holes.push_back(
            {.DioramaHoleId = item.DioramaHoleId,
             .TargetId = item.VignetteItemId,
             .PlacementType = isCharacter ? DioramaPlacementType::Character : DioramaPlacementType::Ornament,
             .IsRegistered = std::ranges::find(performed, item.VignetteItemId) != performed.end(),
             .IsDiscovered = IsDiscovered(mstVignette, item),
             .Direction = ConvertAnchorDirection(item.Direction),
             .ColorFlag = item.VignetteColorFlag});
    }
    return holes;
}

// Both kinds are checked against the vignette's rank and the item's color flag; a character is
// also checked against the vignette's element. Without an entry for the player, the item is
// undiscovered.
bool PictureBookVignetteListUseCase::IsDiscovered(const data::PictureBookVignette& mstVignette,
                                                  const data::PictureBookVignetteItem& item) const {
    if (item.VignetteItemType == EnumVignetteItemType::Character) {
        const auto entry = _userPictureBookCharacters->GetFilteredByCharacterId(item.VignetteItemId);
        return entry &&
               entry->IsDiscovered(mstVignette.Rank, item.VignetteColorFlag, mstVignette.ElementType);
    }
    const auto entry = _userPictureBookOrnaments->GetFilteredByOrnamentId(item.VignetteItemId);
    return entry && entry->IsDiscovered(mstVignette.Rank, item.VignetteColorFlag);
}

std::vector<std::string> PictureBookVignetteListUseCase::GetPerformedVignetteItemIds(
    const std::string& pictureBookId, const std::string& vignetteId) const {
    // A book or vignette the player has no record of gives an empty list, so none of its items
    // count as registered.
    const auto book = _userPictureBooks->Get(pictureBookId);
    if (!book) return {};
    const auto& vignettes = book->UserPictureBookVignettes;
    const auto vignette =
        std::ranges::find(vignettes, vignetteId, &data::UserPictureBookVignette::PictureBookVignetteId);
    return vignette == vignettes.end() ? std::vector<std::string>() : vignette->PerformedVignetteItemIds;
}

Task<remote::PictureBookUpdateAreaPostDefaultModel>
PictureBookVignetteListUseCase::RequestPictureBookUpdateArea(std::string pictureBookId,
                                                             CancellationToken token) {
    const auto answer = co_await _pictureBookRemoteLogic->PictureBookUpdateAreaPost(pictureBookId, token);
    // Book and user parameter are optional in the answer and are handled independently; a missing
    // one leaves the stored data alone. The token only goes to the request, so an answer that has
    // arrived is stored without another check.
    if (answer.PictureBook) _userPictureBooks->AddAndPut(*answer.PictureBook);
    if (answer.UserParameter) {
        data::UserManager::GetInstance()->Parameter = answer.UserParameter;
        _commonUserPropertiesSetter->UpdateAssetsInfo(*answer.UserParameter);
    }
    co_return answer;
}

Task<> PictureBookCharacterListUseCase::PostPictureBookReadContents(
    data::EnumVignetteItemType vignetteItemType, std::string itemId) {
    // Not a coroutine itself: it hands back the remote call's own task, so the caller awaits that
    // directly.
    return _pictureBookRemoteLogic->PictureBookReadContentsPost(vignetteItemType, std::move(itemId));
}

}  // namespace game::usecases
