/*
 * Builds a formation's diorama for display, each module on its own stretch of the world. Setup
 * reserves a lot and makes the root with its controller; without it the create calls return null.
 * Both of them turn their formation into a list of Standing and share Create, which loads the
 * leader's board, lets the models be placed side by side in time and then shows the result. The
 * token source in _life ties these steps together: calling Setup again or destroying the module
 * cancels what is still loading.
 */
#include "screens/diorama/HomeDioramaModule.h"

#include <set>

#include "assets/loader/ResourceLoader.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "framework/settings/ModelResources.h"
#include "platform/physics/Collider.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "world/common/IPlacementCreator.h"

namespace game::screens {

// The dioramas stand side by side, so that each camera sees only its own.
static constexpr float c_lotWidth = 100;
// Shared by the modules, which is what keeps their lots apart. A lot returns to the set of free
// ones in the destructor, not in DeleteDiorama.
static std::set<int> s_usedLots;

static int TakeLot() {
    // Takes the lowest free number, so gaps are filled first: with 0, 1 and 3 in use it gives 2,
    // which GetLotPosition puts at x = 200.
    int lot = 0;
    while (s_usedLots.contains(lot)) ++lot;
    s_usedLots.insert(lot);
    return lot;
}

HomeDioramaModule::~HomeDioramaModule() {
    _life.Cancel();
    if (_root) Destroy(_root);
    if (_lot) s_usedLots.erase(*_lot);
}

Vector3 HomeDioramaModule::GetLotPosition() const {
    return _lot ? Vector3(static_cast<float>(*_lot) * c_lotWidth, 0, 0) : Vector3::Zero;
}

void HomeDioramaModule::Setup() {
    _life.Cancel();
    // A cancelled source stays cancelled, so later loads need a new one. Lot and root are kept
    // when Setup runs again.
    _life = CancellationTokenSource();
    if (!_lot) _lot = TakeLot();
    if (!_root) {
        _root = SceneObject::Create("HomeDioramaRoot");
        _dioramaController = DioramaController::Create(_root->GetTransform());
    }
    _root->GetTransform()->SetPosition(GetLotPosition());
}

void HomeDioramaModule::DeleteDiorama() {
    if (_board) Destroy(std::exchange(_board, nullptr));
}

Task<Ptr<SceneObject>> HomeDioramaModule::CreateDiorama(data::UserFormation formation) {
    // The leader decides which board is loaded, so without one there is no diorama at all.
    const auto leader = _userCharacters->Get(formation.Leader().TargetUniqueId);
    if (!leader) co_return nullptr;
    std::vector<Standing> team;
    const auto& placements = formation.Placements();
    for (size_t i = 0; i < placements.size(); ++i) {
        const auto& id = placements[i].TargetUniqueId;
        if (placements[i].IsCharacter()) {
            // Someone who is not found is left out, but i still counts his place. If placement 1
            // is missing, placement 2 keeps anchor 2 instead of moving up.
            if (const auto character = _userCharacters->Get(id))
                team.push_back({character->CharacterVariant().ModelName(), character->GetElementType(),
                                DioramaPlacementType::Character, i});
        } else if (placements[i].IsOrnament()) {
            if (const auto ornament = _userOrnaments->Get(id))
                team.push_back(
                    {ornament->ModelName(), EnumElementType::Unknown, DioramaPlacementType::Ornament, i});
        }
    }
    co_return co_await Create(&leader->DioramaMasterData(), std::move(team));
}

Task<Ptr<SceneObject>> HomeDioramaModule::CreateFriendDiorama(data::UserFriendFormation formation) {
    std::vector<Standing> team;
    size_t anchor = 0;
    for (const auto& character : formation.UserCharacters) {
        if (character)
            team.push_back({character->CharacterVariant().ModelName(),
                            character->ElementType.value_or(EnumElementType::Unknown),
                            DioramaPlacementType::Character, anchor});
        // Counts empty entries too, and the ornaments go on from there. With three character
        // entries of which the second is empty, characters stand on anchors 0 and 2 and the first
        // ornament on 3.
        ++anchor;
    }
    for (const auto& ornament : formation.UserOrnaments) {
        if (ornament) {
            const auto& kind = ornament->MasterData();
            team.push_back({ornament->ColorFlag ? kind.ColorModelName : kind.ModelName,
                            EnumElementType::Unknown, DioramaPlacementType::Ornament, anchor});
        }
        ++anchor;
    }
    const auto* leader = formation.Leader();
    co_return co_await Create(leader ? &leader->DioramaMasterData() : nullptr, std::move(team));
}

// Hidden until everybody stands.
Task<Ptr<SceneObject>> HomeDioramaModule::Create(const data::Diorama* diorama, std::vector<Standing> team) {
    if (!_dioramaController || !diorama || diorama->IsEmpty()) co_return nullptr;
    // Taken before the first wait. Setup replaces _life, so asking for the token later could yield
    // the new, uncancelled one and let an outdated load carry on.
    const auto token = _life.Token();
    const auto place = _dioramaController->GetSceneObject();
    const auto board = co_await assets::ResourceLoader::InstantiateAsset(
        DioramaResources::ResourcePath + diorama->PrefabName, place, token);
    if (!board) co_return nullptr;
    if (token.IsCancellationRequested()) {
        // Not yet in _board, so nobody else would remove it. The former board is still untouched
        // at this point.
        Destroy(board);
        co_return nullptr;
    }
    // The old board goes only once the new one has loaded, so a failed load leaves it standing.
    DeleteDiorama();
    _board = board;
    _board->SetActive(false);
    const auto dioramaSet = _dioramaController->SetUpBoard(board, *diorama);
    const auto anchors = dioramaSet->Anchors();
    std::vector<Task<>> placements;
    for (auto& standing : team) {
        // An index beyond the board's anchors falls back to the board itself: with 5 anchors,
        // index 5 is parented to the board.
        const auto parent =
            standing.Anchor < anchors.size() ? anchors[standing.Anchor]->AnchorObject() : _board;
        placements.push_back(Place(std::move(standing), parent, token));
    }
    co_await wait::All(std::move(placements));
    // The board was not null above, so the second test is for one that was destroyed during the
    // wait.
    if (token.IsCancellationRequested() || !board) co_return nullptr;
    // Done after the placements, so that colliders under the models are reached as well as the
    // board's own.
    for (const auto& collider : board->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(false);
    board->SetActive(true);
    // The controller's object, not the board, so it outlasts a later change of board.
    co_return place;
}

Task<> HomeDioramaModule::Place(Standing standing, Ptr<SceneObject> parent, CancellationToken token) {
    const auto model = co_await _placementCreator->Create(standing.ModelName, standing.Element, standing.Type,
                                                          parent, _dioramaResourceSource, false, token);
    // Only a character whose model was made gets a base; ornaments stand without one.
    if (!model || standing.Type != DioramaPlacementType::Character) co_return;
    _dioramaController->CreatePlacementBase(standing.Element, parent, _dioramaResourceSource);
}

}  // namespace game::screens
