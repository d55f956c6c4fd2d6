/*
 * Defines the record behind one panel of the friends' list and the translator that fills it from a
 * UserFriendModel. The translator keeps no state of its own besides the injected clock and master
 * tables, so the same models can be translated again after every change.
 */
#pragma once

#include "data/rows/CharacterRows.h"
#include "platform/container/Inject.h"
#include "platform/object/Object.h"

namespace game::data {
class MstFriendshipRanks;
class MstMainDungeons;
class MstWorldMapAreas;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
struct UserFriendModel;
enum class UserFriendType : int32_t;
}  // namespace game::usecases

namespace game::screens {

// What stands on a panel of the friends' record: the way to ask somebody, requests in both directions,
// friends, and who was found.
ENUM(FriendRecordPanelType, Add, Applying, Awaiting, Friend, SearchResult);

// An Add row is created with nothing but its Type, so the other fields must make sense with their
// defaults.
struct FriendRecordViewModel {
    FriendRecordPanelType Type{};
    std::string PlayerName;
    data::CharacterVariant FavoriteCharacter;
    int LeaderCharacterRank = 0;
    int64_t StarCount = 0;
    std::string ArrivalArea;  // "3-12"
    std::string LastLogin;
    int FriendshipRank = 0;
    float FriendshipPointRate = 0;  // 0 to 1
    std::string UserId;
    // Releasing, visiting and the rank-up bonus go by this id, while approving, rejecting and
    // cancelling go by RequestId.
    std::string FriendId;
    std::string RequestId;
    // A value below FriendshipRank marks a rise not yet celebrated: 2 before and 3 now leads to a
    // bonus request.
    int BeforeFriendshipRank = 0;
    int DifficultyLevel = 0;
};

class HistoryFriendRecordViewModelTranslator final : public Object {
public:
    std::vector<FriendRecordViewModel> CreateFriendRecordViewModels(
        const std::vector<usecases::UserFriendModel>& models) const;
    FriendRecordViewModel CreateFriendRecordViewModel(const usecases::UserFriendModel& model,
                                                      bool isSearchResult) const;
    static FriendRecordPanelType TranslatePanelType(usecases::UserFriendType userFriendType,
                                                    bool isSearchResult);

private:
    std::string ArrivalArea(const std::string& mainDungeonId) const;

    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstFriendshipRanks> _mstFriendshipRanks;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
};

}  // namespace game::screens
