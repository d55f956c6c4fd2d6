#pragma once

#include "data/records/UserDungeon.h"
#include "data/user/PlayerGetters.h"
#include "platform/container/Inject.h"
#include "remote/dungeon/DungeonModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::data {
class MstConst;
class UserDungeons;
class UserFixedLocationQuestses;
}  // namespace game::data
namespace game::remote {
class DungeonRemoteLogic;
}
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
}  // namespace game::services

// The screens before and after a dungeon.
namespace game::usecases {

// What the player can pay with.
class SurveyPlanStatus : public Object {
public:
    int GetCurrentStamina() const { return _staminaGetter->CurrentStamina(); }
    int GetCurrentShareTicket() const;
    // Told at once and on each change of the stamina, for as long as the parent lives.
    void SetupUpdateSurveyButton(Ptr<Object> parent, std::function<void()> update);

private:
    Inject<data::MstConst> _mstConst;
    Inject<data::IStaminaGetter> _staminaGetter;
    Inject<data::IItemNumGetter> _itemNumGetter;
};

enum class RemoveDungeonModelType { Succeeded = 0, NotOpened = 1 };
struct RemoveDungeonModel {
    RemoveDungeonModelType Type = RemoveDungeonModelType::Succeeded;
    data::UserDungeon UserDungeon;  // that was to go
    bool IsSuccess() const { return Type == RemoveDungeonModelType::Succeeded; }
};

class WorldMapSurveyPlanUseCase final : public SurveyPlanStatus {
public:
    // Fails for one that the player may not remove.
    Task<RemoveDungeonModel> RemoveDungeon(data::UserDungeon userDungeon, CancellationToken token);

private:
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<data::UserDungeons> _userDungeons;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

class WorldMapInGameResultUseCase final : public Object {
public:
    // Leads to the next quest. A cleared dungeon that disappears goes with it.
    Task<> SelectClue(std::string userClueId, data::UserDungeon clearUserDungeon);
    // Other clues, after an advertisement.
    Task<remote::DungeonClueReDrawAdPostDefaultModel> ReDrawClue(std::string verificationId,
                                                                 std::string verificationDigest,
                                                                 bool adSkipped,
                                                                 CancellationToken token = {});

private:
    Inject<remote::DungeonRemoteLogic> _dungeonRemoteLogic;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserFixedLocationQuestses> _userFixedLocationQuests;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

}  // namespace game::usecases
