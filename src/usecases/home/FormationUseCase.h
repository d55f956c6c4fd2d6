#pragma once

#include "data/records/UserFormation.h"
#include "net/storage/LocalDataSaveAndLoader.h"
#include "remote/frame/RemoteLogic.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::remote {
class FormationRemoteLogic;
struct FormationSetPostDefaultModel;
}  // namespace game::remote
namespace game::services {
struct IFormationAnalyzer;
}

namespace game::usecases {

// Which team was on the screen last.
struct FormationLocalStoreInfo {
    int CurrentIndex = 0;
    FIELDS(FormationLocalStoreInfo, CurrentIndex)
};
using FormationLocalStorage = net::LocalDataSaveAndLoader<FormationLocalStoreInfo>;

// Changes of teams, and how they reach the server.
class FormationUseCase final : public Object {
public:
    Task<> RequestSaveFormation(bool isClose);  // the current team, unless the server has it so
    void SetFavoriteIndex(int index);
    void CopyFormation(const data::UserFormation& targetFormation);  // into the current one
    // Puts the character on the first free place.
    Task<> RequestSaveFormationForTutorial(std::string characterUniqueId);

private:
    Task<> Send(data::UserFormation formation, int activeIndex);  // a failure changes nothing
    void UpdateRankUps();

    Inject<remote::FormationRemoteLogic> _remoteLogic;
    Inject<services::IFormationAnalyzer> _formationAnalyzer;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

}  // namespace game::usecases
