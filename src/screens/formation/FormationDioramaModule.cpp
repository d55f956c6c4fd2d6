#include "screens/formation/FormationDioramaModule.h"

#include <algorithm>

#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/math/Bounds.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/FormationBuffSetter.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using BaseBoardAction = DioramaController::BaseBoardAction;

FormationDioramaModule::~FormationDioramaModule() { Dispose(); }

void FormationDioramaModule::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    _life.Cancel();
    _changeCancellation.Cancel();
    DeleteDiorama();
    if (_dioramaController) _dioramaController->Destroy();
}

// The diorama of a team

std::shared_ptr<data::UserFormation> FormationDioramaModule::Formation() const {
    static const auto s_none = std::make_shared<data::UserFormation>();
    const auto current = _userFormations->GetCurrentFormation();
    return current ? current : s_none;
}

Task<> FormationDioramaModule::SetupFormation(CancellationToken token) {
    if (!_dioramaController) {
        _dioramaController = DioramaController::Create(_formationRoot->GetTransform());
        _dioramaController->GetTransform()->SetLocalPosition(Vector3::Zero);
    }
    token.ThrowIfCancellationRequested();
    co_await _dioramaController->SetupTeamEdit();
    token.ThrowIfCancellationRequested();
    if (!_markerController) {
        _markerController =
            _dioramaController->GetSceneObject()->GetOrAddComponent<DioramaMarkerController>();
        co_await _markerController->Setup(Vector3::Zero);
    }
    co_await CreateDiorama(token, nullptr);
}

// The board stays hidden until everybody stands on it.
Task<> FormationDioramaModule::CreateDiorama(CancellationToken token, Action onComplete) {
    const auto formation = Formation();
    const ScopeEnd complete([token, &onComplete] {
        if (onComplete && !token.IsCancellationRequested()) onComplete();
    });
    const auto leader = _userCharacters->Get(formation->Leader().TargetUniqueId);
    const bool isEmpty = formation->IsEmptyPlacement();
    if (!leader && !isEmpty) co_return;

    const auto board = isEmpty
                           ? co_await _dioramaController->CreateBaseDiorama(token)
                           : co_await _dioramaController->CreateDiorama(&leader->DioramaMasterData(), token);
    if (token.IsCancellationRequested()) {
        Destroy(board->GetSceneObject());
        co_return;
    }
    _dioramaSet = board;
    _dioramaController->LinkChildren(board);
    SetUpTouches(board);
    if (isEmpty) co_return AsyncFlow::Run(_dioramaController->MoveUp(BaseBoardAction::Hide, token, false));

    _dioramaController->Motion_BaseBoardIn();
    ApplyAnchorCollision(_isEnableAnchorCollision);
    const auto diorama = _dioramaController->GetSceneObject();
    {
        diorama->SetActive(false);
        const ScopeEnd show([diorama] {
            if (diorama) diorama->SetActive(true);
        });
        std::vector<Task<>> placements;
        for (int i = 0; formation->IsValidIndex(i); ++i)
            placements.push_back(CreatePlacement(i, board, token));
        co_await wait::All(std::move(placements));
        token.ThrowIfCancellationRequested();
        UpdateBuffEffects();
    }
    AsyncFlow::Run(_dioramaController->MoveUp(BaseBoardAction::After, token));
    for (const auto& placement : GetPlacementCharacters()) ChangeBaseMaterial(placement);
}

Task<> FormationDioramaModule::CreatePlacement(int index, Board board, CancellationToken token) {
    const auto info = Formation()->Get(index);
    if (info.IsEmpty()) co_return;
    const auto anchor = board->GetAnchor(index);
    const auto placement =
        co_await CreateModel(info, anchor ? anchor->GetSceneObject() : board->GetSceneObject(), token);
    if (!placement || token.IsCancellationRequested()) co_return;
    if (anchor) StandOn(placement, anchor);
    List(placement);
}

// None for a copy that the player doesn't own any more.
Task<FormationDioramaModule::Placement> FormationDioramaModule::CreateModel(
    data::UserFormation::Placement info, Ptr<SceneObject> parent, CancellationToken token) {
    std::string modelName;
    auto element = EnumElementType::Unknown;
    if (const auto character = info.IsCharacter() ? _userCharacters->Get(info.TargetUniqueId) : nullptr) {
        modelName = character->CharacterVariant().ModelName();
        element = character->GetElementType();
    } else if (const auto ornament = info.IsOrnament() ? _userOrnaments->Get(info.TargetUniqueId) : nullptr) {
        modelName = ornament->ModelName();
    } else {
        co_return nullptr;
    }
    const auto placement = co_await _dioramaController->CreatePlacement(
        std::move(modelName), element, info.Type, _dioramaResourceSource, std::move(parent), true, token);
    if (placement) placement->Setup(info, element);
    co_return placement;
}

void FormationDioramaModule::StandOn(const Placement& placement, const Anchor& anchor) {
    placement->SetDioramaElement(anchor->Element());
    placement->SetDioramaOrder(anchor->Order());
}

void FormationDioramaModule::List(const Placement& placement) {
    if (const auto before = GetPlacement(placement->Info().TargetUniqueId); before && before != placement)
        Unlist(before);
    if (std::ranges::find(_placementList, placement) == _placementList.end())
        _placementList.push_back(placement);
}
void FormationDioramaModule::Unlist(const Placement& placement) { std::erase(_placementList, placement); }

void FormationDioramaModule::DeleteDiorama() {
    PickupCancel();
    if (_dioramaSet) Destroy(std::exchange(_dioramaSet, nullptr)->GetSceneObject());
    _placementList.clear();
}

bool FormationDioramaModule::ChangeFormation(int index, bool force, bool makeBusy, Action onComplete) {
    auto& teams = _userFormations->GetUserFormationData();
    if (!force && (IsBusy() || index == teams.CurrentIndex)) return false;
    if (!_dioramaController || !teams.Get(index)) return false;
    teams.CurrentIndex = index;
    if (makeBusy) SetBusy(true);
    DeleteDiorama();
    AsyncFlow::CancellableTaskRun(
        _changeCancellation,
        [this, makeBusy, onComplete = std::move(onComplete)](CancellationToken token) {
            return Rebuild(makeBusy, onComplete, std::move(token));
        },
        _life.Token());
    return true;
}

Task<> FormationDioramaModule::Rebuild(bool makeBusy, Action onComplete, CancellationToken token) {
    const ScopeEnd free([this, makeBusy] {
        if (makeBusy) SetBusy(false);
    });
    co_await CreateDiorama(token, std::move(onComplete));
    token.ThrowIfCancellationRequested();
    co_await TellTeamPower(false);
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
}

// Touches

void FormationDioramaModule::SetUpTouches(const Board& board) {
    HandleTouches(board);
    for (const auto& anchor : board->AnchorParams()) SetupDragAnchor(anchor);
}
bool FormationDioramaModule::TakesDrags(const Anchor& anchor) const {
    return anchor->Type() == _placementType;
}

// Buffs

void FormationDioramaModule::UpdateBuffEffects() const {
    std::vector<FormationBuffSetter::Ornament> ornaments;
    std::vector<FormationBuffSetter::Character> characters;
    for (const auto& placement : GetPlacements()) {
        const auto& info = placement->Info();
        if (info.Type == DioramaPlacementType::Ornament) {
            if (const auto ornament = _userOrnaments->Get(info.TargetUniqueId))
                ornaments.push_back({*ornament, placement->DioramaElement()});
        } else if (info.Type == DioramaPlacementType::Character) {
            characters.push_back({info.TargetUniqueId, placement->DioramaOrder(),
                                  placement->IsDioramaElementsMatch(), placement->CharacterBuffRegister()});
        }
    }
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    _formationBuffSetter->UpdateBuffEffects(ornaments, characters,
                                            parameter ? parameter->LastReceiveExplorerPowerFundPassLevel : 0);
}

Task<> FormationDioramaModule::UpdateFormationStatus() {
    UpdateBuffEffects();
    return TellTeamPower(true);
}

// What is there

std::vector<FormationDioramaModule::Placement> FormationDioramaModule::GetPlacements() const {
    auto placements = _placementList;
    std::erase_if(placements, [](const Placement& placement) { return !placement; });
    return placements;
}
FormationDioramaModule::Placement FormationDioramaModule::GetPlacement(const std::string& uniqueId) const {
    for (const auto& placement : GetPlacements()) {
        if (placement->Info().TargetUniqueId == uniqueId) return placement;
    }
    return nullptr;
}
std::vector<FormationDioramaModule::Placement> FormationDioramaModule::GetPlacementCharacters() const {
    auto characters = GetPlacements();
    std::erase_if(characters,
                  [](const Placement& each) { return each->Info().Type != DioramaPlacementType::Character; });
    return characters;
}
std::vector<std::string> FormationDioramaModule::GetPlacementOrnamentUniqueIds() const {
    std::vector<std::string> ids;
    for (const auto& placement : GetPlacements()) {
        if (placement->Info().IsOrnament()) ids.push_back(placement->Info().TargetUniqueId);
    }
    return ids;
}
std::vector<FormationDioramaModule::Anchor> FormationDioramaModule::GetAnchorOrnaments() const {
    auto anchors = _dioramaSet ? _dioramaSet->AnchorParams() : std::vector<Anchor>();
    std::erase_if(anchors, [](const Anchor& each) { return each->Type() != DioramaPlacementType::Ornament; });
    return anchors;
}
FormationDioramaModule::Anchor FormationDioramaModule::GetDioramaCenterAnchor() const {
    return _dioramaSet ? _dioramaSet->CenterAnchor() : nullptr;
}
int FormationDioramaModule::GetCharaAnchorCount() const {
    return _dioramaSet ? _dioramaSet->GetCharaAnchorSlotCount() : 0;
}
data::DioramaSize FormationDioramaModule::GetDioramaSize(data::DioramaSize fallback) const {
    return _dioramaSet ? _dioramaSet->Size() : fallback;
}
Ptr<Transform> FormationDioramaModule::GetAnchorTransform(int index) const {
    const auto anchor = _dioramaSet ? _dioramaSet->GetAnchor(index) : nullptr;
    if (!anchor) throw ArgumentOutOfRangeException("The diorama has no place " + std::to_string(index));
    return anchor->GetTransform();
}

FormationDioramaModule::Anchor FormationDioramaModule::GetAnchor(const Ray& sight) const {
    if (!_dioramaSet) return nullptr;
    for (const auto& anchor : _dioramaSet->AnchorParams()) {
        Bounds place = FormationParam::CharacterDragAnchorSize;
        place.center = anchor->GetTransform()->Position();
        float distance = 0;
        if (place.IntersectRay(sight, distance)) return anchor;
    }
    return nullptr;
}

}  // namespace game::screens
