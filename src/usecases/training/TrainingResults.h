#pragma once

#include "data/user/OwnedCopies.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/TrainingLogDefaultModel.h"
#include "platform/container/Inject.h"
#include "remote/frame/PictureBookResponse.h"

namespace game::data {
class UserFundPasses;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
}  // namespace game::data
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
struct ITrainingAnalyzer;
}  // namespace game::services
namespace game::ui {
struct ILevelUpChecker;
}
namespace game::world {
struct IWorldMapCheckBadgeRequesterReset;
}

namespace game::usecases {

class ExplorerGetEffectModelCreator;

// Puts what the server has answered to a training into the player's data, and reports it. All but who was
// trained: whoever shows the result still compares him with what he was, and then calls Replace.
class TrainingResults final : public Object {
public:
    // Of a rise in rank: what there is to celebrate. Before everything else.
    data::ExplorerGetEffectModel ReceivePictureBook(const remote::IPictureBookResponseModel& response,
                                                    const std::vector<data::UserCharacter>& characters,
                                                    const std::vector<data::UserOrnament>& ornaments);
    template <class Response>
    data::ExplorerGetEffectModel ReceiveRankUp(const Response& response) {
        return ReceivePictureBook(response, ListOf(response.UserCharacter), ListOf(response.UserOrnament));
    }
    // Reports one training while the player's data still has who was trained as he was before.
    void Report(data::TrainingLogDefaultModel log, const std::optional<data::UserParameter>& parameter);
    // The materials go.
    void UpdateUserData(DioramaPlacementType type, const std::vector<std::string>& removeMaterialIds,
                        const std::vector<data::UserFormation>& formations,
                        const std::optional<data::UserParameter>& parameter);
    void Replace(const data::UserCharacter& character);
    void Replace(const data::UserOrnament& ornament);

private:
    template <class Record>
    static std::vector<Record> ListOf(const std::optional<Record>& record) {
        return record ? std::vector{*record} : std::vector<Record>();
    }

    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<ExplorerGetEffectModelCreator> _explorerGetEffectModelCreator;
    Inject<ui::ILevelUpChecker> _levelUpChecker;
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<services::ITrainingAnalyzer> _trainingAnalyzer;
};

}  // namespace game::usecases
