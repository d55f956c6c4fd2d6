/*
 * Declares the flow that takes up an interrupted duel or gives it up. DoSequence is the one public
 * entry; the private steps divide the work into asking the player, resuming and retiring. They
 * share the injected services as their only state, while whatever belongs to a single run, such as
 * the parent, the event ids and the cancellation token, travels through parameters.
 */
#pragma once

#include "data/view/SessionRecords.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/resume/ResumeSequencers.h"
#include "usecases/login/ResumeUseCases.h"

namespace game::data {
class MstConst;
class MstEventLeague;
class MstEventSummaries;
class MstMapBgms;
class UserCharacters;
class UserFormations;
struct EventSummary;
}  // namespace game::data
namespace game::ui {
struct IBattleResourceSource;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class RankingUseCase;
}
namespace game::world {
struct IInitializeWaiter;
}

namespace game::screens {

struct IDownloadWireFrame;

// A duel that was interrupted. It can be resumed a few times, and given up; then it counts as lost, and the
// map shows its result.
class ResumeDuelBattleSequencer final : public Object, public Implements<IResumeDuelBattleSequencer> {
public:
    Task<bool> DoSequence(Parent parent, CancellationToken token) override;

private:
    using Session = std::shared_ptr<const data::SessionResumeDuelBattle>;
    // Three outcomes rather than a bool keep an end without an answer apart from giving up, which
    // costs the player the duel.
    enum class Choice { Resume, Retire, None };

    Task<bool> DoResume(Parent parent, CancellationToken token);
    // Callers must check the pointer for null before they read the season.
    const data::EventSummary* Season() const;  // none when there are no duels
    Task<Choice> Ask(Parent parent, std::string opponent, int remainCount, CancellationToken token);
    // Both ids are taken by value, so a coroutine holds its own copies in its frame and a caller's
    // temporary strings can't dangle across a suspension.
    Task<> Retire(std::string baseEventSummaryId, std::string autoNumberingEventId, CancellationToken token);
    Task<> Resume(std::string baseEventSummaryId, std::string autoNumberingEventId, CancellationToken token);
    void LoadBattleResource(const data::UserFriendFormation& opponentFormation);

    Inject<usecases::ResumeDuelBattleUseCase> _useCase;
    Inject<IDownloadWireFrame> _wireFrame;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserFormations> _userFormations;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstMapBgms> _mstMapBgms;
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<usecases::RankingUseCase> _rankingUseCase;
};

}  // namespace game::screens
