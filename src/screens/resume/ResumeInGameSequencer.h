/*
 * Declares the flow that resumes or gives up an interrupted dungeon. DoSequence runs DoResume,
 * which lets Ask find out the player's choice and then passes control to Retire or Resume; Resume
 * ends in EnterRaid or EnterDungeon, depending on the dungeon's type. The steps share nothing but
 * the injected services.
 */
#pragma once

#include "data/view/SessionRecords.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/resume/ResumeSequencers.h"
#include "usecases/login/ResumeUseCases.h"

namespace game::data {
class MstConst;
class MstMapBgms;
class UserDungeons;
class UserFormations;
}  // namespace game::data
namespace game::ui {
struct IBattleResourceSource;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::world {
class CloudGetter;
class WorldMapInfoRequester;
struct IInitializeWaiter;
}  // namespace game::world

namespace game::screens {

struct IDownloadWireFrame;

// A survey or a raid that was interrupted.
class ResumeInGameSequencer final : public Object, public Implements<IResumeInGameSequencer> {
public:
    // Without a way to give up, the player can only go back into it.
    Task<bool> DoSequence(Parent parent, CancellationToken token, bool isEnableRetire) override;

private:
    using Session = std::shared_ptr<const data::SessionResumeDungeon>;
    // None comes from a cancelled token, so it must not be treated as giving up.
    enum class Choice { Resume, Retire, None };

    Task<bool> DoResume(Parent parent, CancellationToken token, bool isEnableRetire);
    Task<Choice> Ask(Parent parent, std::string dungeonName, bool isEnableRetire, CancellationToken token);
    Task<> Retire(Session session, CancellationToken token);
    // May throw when the quest has closed meanwhile; DoResume turns those errors into a notice.
    Task<> Resume(std::string playToken, CancellationToken token);
    // Takes no token because it awaits nothing itself and only returns the wire frame's task.
    Task<> EnterRaid(usecases::ResumeInGameResult result);
    Task<> EnterDungeon(usecases::ResumeInGameResult result, CancellationToken token);

    Inject<usecases::ResumeInGameUseCase> _useCase;
    Inject<IDownloadWireFrame> _wireFrame;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    // Read at the start of DoResume for the interrupted session, and written at the end of Resume
    // with the running one.
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::UserFormations> _userFormations;
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstMapBgms> _mstMapBgms;
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<world::CloudGetter> _cloudGetter;
};

}  // namespace game::screens
