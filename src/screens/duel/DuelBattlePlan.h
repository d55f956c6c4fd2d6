/*
 * Declares a screen controller whose constructor only stores its arguments. Loading, reloading,
 * starting and leaving are coroutines, since a constructor cannot await. They work on shared
 * members: the list of opponents, the selected one, the event and the ranking.
 */
#pragma once

#include "remote/social/DuelBattlePlanModels.h"
#include "screens/duel/BattlePlan.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstConst;
class MstEventLeague;
class MstEventSummaries;
class MstMapBgms;
class UserItems;
struct EventSummary;
}  // namespace game::data
namespace game::remote {
class DuelBattlePvPOponentsHandler;
}
namespace game::services {
struct IAppService;
struct IEcosystemAnalyzer;
}  // namespace game::services
namespace game::usecases {
class DuelBattlePlanUseCase;
}

namespace game::screens {

class DuelBattleRecoveryWindowViewController;
class UILayoutDuelBattlePlan;
struct ICommonWireFrame;
struct IHomeDioramaController;
struct IHomeWireFrame;
struct IWorldMapWireFrame;

// Where the player chooses one of three opponents for a duel. Opens over the event's portal.
class DuelBattlePlanViewController final : public BattlePlanViewController {
public:
    struct Args {
        std::string BaseEventSummary;
        std::string AutoNumberingEventId;                                        // of the season
        Ptr<remote::DuelBattlePvPOponentsHandler> DuelBattlePvPOponentsHandler;  // has asked for them already
        EnumElementType ElementType = EnumElementType::Unknown;                  // of the arena
    };
    explicit DuelBattlePlanViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    using Opponents = remote::DuelBattleOpponentsModel;

    // Opponents
    Task<> LoadOpponents();
    // The model comes by value, so the coroutine keeps its own copy across every suspension and a
    // caller may pass a temporary.
    Task<> ShowOpponents(Opponents model);
    void SelectDuelUser(size_t index);
    Task<> SetUpDioramaSequence(data::UserFriendFormation formation);
    void DeleteDiorama();

    Task<> Reload();
    Task<bool> ConfirmReload();
    Task<> ReplaceOpponents();
    void SetReload();

    // The duel
    bool IsTodayCanPlay() const;
    int64_t TicketCount() const;
    void SetStartButton();
    Task<> Start();
    Task<> OfferTickets();
    Task<> StartDuelBattle();

    Task<> Back();
    Task<> LeaveEndedEvent();

    // Const, so a coroutine that resumes after a wait still reads the values the screen was opened
    // with.
    const Args _args;
    Inject<usecases::DuelBattlePlanUseCase> _useCase;
    Inject<IFactory<DuelBattleRecoveryWindowViewController>> _recoveryWindowFactory;
    // The one injected member marked Optional, so code that uses it has to allow for its absence.
    Inject<IHomeDioramaController> _dioramaManager{Optional};
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<services::IAppService> _appService;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstMapBgms> _mstMapBgms;
    Inject<data::UserItems> _userItems;
    Windows _windows;

    Ptr<UILayoutDuelBattlePlan> _layout;
    // A raw pointer that this class does not delete. It is null from construction until a method
    // assigns it, so whatever reads it must run after that.
    const data::EventSummary* _eventSummary = nullptr;
    Opponents _opponents;
    // A copy, not an index or a pointer into _opponents, so it stays readable when that list is
    // replaced. It does not follow the new list by itself, and it is empty until an opponent is
    // set.
    std::optional<remote::DuelBattleOpponentModel> _selected;
    remote::DuelBattlePlanRankingViewModel _ranking;  // of the player, as it was when the screen opened
};

}  // namespace game::screens
