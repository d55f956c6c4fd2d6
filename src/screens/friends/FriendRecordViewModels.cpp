/*
 * Turns the friends the use case delivers into the flat records that the panels show.
 * CreateFriendRecordViewModel does the work for one friend: it picks the panel type, looks up
 * master data for the reached area and the friendship gauge, and copies the rest. The version for
 * a whole list calls it for each model and keeps the order, so sorting has to happen before.
 */
#include "screens/friends/FriendRecordViewModels.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/text/Format.h"
#include "ui/widgets/UIStatusLevel.h"
#include "usecases/social/FriendModels.h"

namespace game::screens {

FriendRecordPanelType HistoryFriendRecordViewModelTranslator::TranslatePanelType(
    usecases::UserFriendType userFriendType, bool isSearchResult) {
    // A search result wins over the relation: even a pending request found by a search becomes
    // SearchResult.
    if (isSearchResult) return FriendRecordPanelType::SearchResult;
    switch (userFriendType) {
        case usecases::UserFriendType::Pending:
            return FriendRecordPanelType::Awaiting;
        case usecases::UserFriendType::Request:
            return FriendRecordPanelType::Applying;
        default:
            return FriendRecordPanelType::Friend;
    }
}

std::vector<FriendRecordViewModel> HistoryFriendRecordViewModelTranslator::CreateFriendRecordViewModels(
    const std::vector<usecases::UserFriendModel>& models) const {
    std::vector<FriendRecordViewModel> viewModels;
    for (const auto& model : models) viewModels.push_back(CreateFriendRecordViewModel(model, false));
    return viewModels;
}

// Empty when the dungeon or its area is unknown, so a panel gets no half-filled text. Area 3 with
// dungeon number 12 gives "3-12".
std::string HistoryFriendRecordViewModelTranslator::ArrivalArea(const std::string& mainDungeonId) const {
    const auto* dungeon = _mstMainDungeons->Get(mainDungeonId);
    if (!dungeon || dungeon->IsEmpty()) return {};
    const auto* area = _mstWorldMapAreas->GetByAreaId(dungeon->AreaId);
    return area ? Format("{0}-{1}", area->AreaNo, dungeon->MainDungeonNo) : std::string();
}

FriendRecordViewModel HistoryFriendRecordViewModelTranslator::CreateFriendRecordViewModel(
    const usecases::UserFriendModel& model, bool isSearchResult) const {
    // Designated initializers must follow the order in which the struct declares its fields.
    // ReachedArea is used as the id of a main dungeon, not of an area. The gauge is worked out
    // between two rows of the rank table: a friend of rank 4 needs rows 4 and 5.
    return {.Type = TranslatePanelType(model.UserFriendType, isSearchResult),
            .PlayerName = model.Name,
            .FavoriteCharacter = model.CharacterVariant,
            .LeaderCharacterRank = model.LeaderCharacterRank,
            .StarCount = model.ExplorerPower,
            .ArrivalArea = ArrivalArea(model.ReachedArea),
            .LastLogin = TimeUtility::TranslateLastLoginString(_timeProvider->TimeOffset(), model.LoginAt),
            .FriendshipRank = model.FriendshipRank,
            .FriendshipPointRate = ui::FriendshipRateTranslator::CalcFriendshipRate(
                model.FriendshipPoint, _mstFriendshipRanks->Get(model.FriendshipRank),
                _mstFriendshipRanks->Get(model.FriendshipRank + 1)),
            .UserId = model.UserId,
            .FriendId = model.FriendId,
            .RequestId = model.RequestId,
            .BeforeFriendshipRank = model.BeforeFriendshipRank,
            .DifficultyLevel = model.DifficultyLevel};
}

}  // namespace game::screens
