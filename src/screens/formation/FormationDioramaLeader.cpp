#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "framework/core/ScopeEnd.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/FormationDioramaModule.h"
#include "ui/audio/SystemSePlayer.h"
#include "world/models/DioramaSet.h"

// Another leader: everybody leaves the diorama, and a new team begins on his.
namespace game::screens {

using BaseBoardAction = DioramaController::BaseBoardAction;

void FormationDioramaModule::CancelChangeDiorama() {
    if (!IsBusy()) return;
    if (_placementPickup || GetPickupDioramaOrder() >= 0) {
        CancelPickupPlacement();
    } else {
        PickupCancel();
    }
    SetBusy(false);
}

void FormationDioramaModule::ExecuteChangeDiorama() {
    if (IsBusy()) AsyncFlow::Run(ChangeDiorama());
}

Task<> FormationDioramaModule::ChangeDiorama() {
    const ScopeEnd free([this] { SetBusy(false); });
    DeleteAllMarkers();
    const auto pickup = _pickup;
    if (Formation()->IsEmptyPlacement()) {
        // Onto the free board, where he can be seen while his own is loaded.
        ui::PlaySystemSe("put_chara");
        const CompletionSource<> stands;
        AsyncFlow::Run(
            MoveInPlacement(pickup, GetDioramaCenterAnchor(), true, [stands] { stands.TrySetResult(); }));
        co_await wait::WithToken(stands.Task(), _life.Token());
        co_return co_await BuildForPickup();
    }
    if (Formation()->Leader().IsEmpty()) co_return co_await LeaveWithoutLeader(Rise::Shining);
    const auto takeTheLead = [this] { AsyncFlow::Run(MoveInPlacement(_pickup, GetDioramaCenterAnchor())); };
    if (!pickup->IsLeader()) {
        co_await wait::All(pickup->MoveOut(), DisposeDiorama());
        co_await SwitchDioramaSequence(
            [takeTheLead] {
                takeTheLead();
                ui::PlaySystemSe("put_chara");
            },
            Rise::Calm);
        co_return co_await BuildForPickup();
    }
    Unlist(pickup);
    pickup->Destroy();
    _pickup = nullptr;
    if (!_placementPickup) {
        auto& teams = _userFormations->GetUserFormationData();
        const bool isFavorite = teams.CurrentIndex == teams.FavoriteNotActiveIndex();
        co_await LeaveWithoutLeader(Rise::Calm);
        if (isFavorite) teams.SetFavoriteIndex(-1);
        co_return;
    }
    co_await _placementPickup->MoveOut();
    _pickup = _placementPickup->Copy();
    _pickup->PlacementObject()->SetActive(false);
    co_await SwitchDioramaSequence(
        [this, takeTheLead] {
            List(_pickup);
            takeTheLead();
        },
        Rise::Calm);
    co_await BuildForPickup();
}

Task<> FormationDioramaModule::LeaveWithoutLeader(Rise rise) {
    co_await SwitchDioramaSequence(nullptr, rise);
    PickupCancel();
    co_await EmptyTeam();
}

Task<> FormationDioramaModule::EmptyTeam() {
    Formation()->Dispose();
    co_await TellTeamPower(true);
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
}

// The one who is held becomes the leader of a team that has nobody else.
Task<> FormationDioramaModule::BuildForPickup() {
    auto& teams = _userFormations->GetUserFormationData();
    if (teams.CurrentIndex == teams.FavoriteNotActiveIndex()) teams.SetFavoriteIndex(-1);
    const auto info = _pickup->Info();
    const auto character = _userCharacters->Get(info.TargetUniqueId);
    if (!character) throw InvalidOperationException("The new leader has left the player");
    const auto& row = character->DioramaMasterData();
    const auto board = co_await _dioramaController->CreateDiorama(&row);
    board->GetSceneObject()->SetActive(false);
    SetUpTouches(board);
    co_await PlayChangeDiorama(board);
    StandOn(_pickup, board->CenterAnchor());
    List(_pickup);

    const auto formation = Formation();
    formation->Create(row.CharacterAnchorCount, row.OrnamentAnchorCount);
    formation->Set(0, info.Type, info.TargetUniqueId);
    co_await UpdateFormationStatus();
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
    ClearPickup();
}

Task<> FormationDioramaModule::SwitchDioramaSequence(Action onBase, Rise rise) {
    co_await DisposeDiorama();
    ui::PlaySystemSe("team_elase");
    co_await _dioramaController->MoveDown(BaseBoardAction::Before);
    if (_dioramaSet) Destroy(std::exchange(_dioramaSet, nullptr)->GetSceneObject());
    _dioramaSet = co_await _dioramaController->CreateBaseDiorama();
    _dioramaController->LinkChildren(_dioramaSet);
    SetUpTouches(_dioramaSet);
    if (onBase) onBase();
    co_await _dioramaController->MoveUp(BaseBoardAction::Before, {}, rise == Rise::Shining);
}

// Everybody but the one who is held.
Task<> FormationDioramaModule::DisposeDiorama() {
    auto leaving = GetPlacements();
    std::erase(leaving, _pickup);
    std::vector<Task<>> motions;
    for (const auto& placement : leaving) motions.push_back(placement->Motion_PutIn({}));
    co_await wait::All(std::move(motions));
    for (const auto& placement : leaving) {
        if (placement) placement->Destroy();
    }
    _placementList.clear();
    _placementPickup = nullptr;
}

Task<> FormationDioramaModule::PlayChangeDiorama(Board board) {
    ui::PlaySystemSe("team_elase");
    co_await _dioramaController->MoveDown(BaseBoardAction::Before);
    const auto leader = _pickup->PlacementObject();
    SetParent(leader, nullptr, true);  // he outlives the old board
    leader->SetActive(false);
    if (_dioramaSet) Destroy(std::exchange(_dioramaSet, nullptr)->GetSceneObject());
    co_await wait::Yield();
    _dioramaSet = board;
    board->GetSceneObject()->SetActive(true);
    _dioramaController->LinkChildren(board);
    leader->SetActive(true);
    _pickup->SetParent(board->CenterAnchor()->GetSceneObject());
    ChangeBaseMaterial(_pickup);
    co_await _dioramaController->MoveUp(BaseBoardAction::After);
}

void FormationDioramaModule::PutInPlacementFrom(const Anchor& anchor) {
    if (IsBusy() || !anchor) return;
    MotionIdle();
    _placementPickup = nullptr;
    DeleteAllMarkers();
    if (!anchor->IsCenter()) return PutInPlacement(anchor);
    SetBusy(true);
    AsyncFlow::Run(DeleteTeam());
}
Task<> FormationDioramaModule::DeleteTeam() {
    const ScopeEnd free([this] { SetBusy(false); });
    co_await SwitchDioramaSequence(nullptr, Rise::Calm);
    co_await EmptyTeam();
}

}  // namespace game::screens
