/*
 * Builds the board of the player's current formation for a battle, with bases for characters and
 * models for ornaments. Setup must come first, since it creates the controller that the other
 * steps use untested and takes the formation they read. CreateDioramaBase then builds the set and
 * moves it into place. The anchors of that set tie the parts together: a placement's index in the
 * formation is also the index of its anchor.
 */
#include "screens/staging/InGameDioramaModule.h"

#include "assets/loader/ResourceLoader.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "framework/settings/ModelResources.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"

namespace game::screens {

void InGameDioramaModule::Setup(const Ptr<Transform>& mapRoot) {
    // The controller is created once and kept, while the formation is read again at each Setup.
    if (!_dioramaController) _dioramaController = DioramaController::Create(mapRoot);
    _currentFormation = _userFormations->GetCurrentFormation();
}

Task<> InGameDioramaModule::CreateDioramaBase(Vector3 pos,
                                              Ptr<ui::IBattleResourceSource> battleResourceSource) {
    // The position is set even if no board was built, because an empty formation ends only the
    // inner task.
    co_await InternalCreateDiorama(battleResourceSource);
    _dioramaController->SetPosition(pos);
}

Task<> InGameDioramaModule::CallMotion_StartIngame() { return _dioramaController->Motion_StartIngame(); }

Ptr<world::IDioramaAnchorPresenter> InGameDioramaModule::GetDioramaCenterAnchor() const {
    const auto anchors =
        _dioramaSet ? _dioramaSet->Anchors() : std::vector<Ptr<world::IDioramaAnchorPresenter>>();
    return anchors.empty() ? nullptr : anchors.front();
}

Ptr<Transform> InGameDioramaModule::GetDioramaAnchor(int index) const {
    const auto anchors =
        _dioramaSet ? _dioramaSet->Anchors() : std::vector<Ptr<world::IDioramaAnchorPresenter>>();
    // A negative index, one past the last anchor, or a missing set gives none, so callers may ask
    // for any slot.
    return index >= 0 && index < std::ssize(anchors) ? anchors[size_t(index)]->AnchorObject()->GetTransform()
                                                     : nullptr;
}

// Hidden until everything stands.
Task<> InGameDioramaModule::InternalCreateDiorama(Ptr<ui::IBattleResourceSource> battleResourceSource) {
    if (!_currentFormation || _currentFormation->IsEmptyPlacement()) co_return;
    // The leader's character decides which diorama is built; if it can't be found, there is no
    // board at all.
    const auto leader = _userCharacters->Get(_currentFormation->Leader().TargetUniqueId);
    if (!leader) co_return;
    _dioramaSet = _dioramaController->CreateDiorama(leader->DioramaMasterData(), battleResourceSource);
    _dioramaController->LinkChildren(_dioramaSet);
    const auto diorama = _dioramaController->GetSceneObject();
    diorama->SetActive(false);
    // Shows the diorama again when this task's scope ends, also when a creation throws, so it
    // can't stay hidden.
    const auto show = OnRelease([diorama] {
        if (diorama) diorama->SetActive(true);
    });

    std::vector<Task<>> creations;
    const auto& placements = _currentFormation->Placements();
    for (int i = 0; i < std::ssize(placements); ++i) {
        const auto& placement = placements[size_t(i)];
        const auto anchor = GetDioramaAnchor(i);
        // With three anchors, the placement at index 3 has none: an ornament then hangs directly
        // on the diorama, and a character gets no base.
        const auto parent = anchor ? anchor->GetSceneObject() : diorama;
        if (placement.IsCharacter()) {
            if (anchor) CreateBase(placement, parent);
        } else if (!placement.IsEmpty()) {
            creations.push_back(CreatePlacement(placement, parent));
        }
    }
    // Bases are made at once in the loop; only the ornaments are waited for, all together.
    co_await wait::All(std::move(creations));
}

void InGameDioramaModule::CreateBase(const data::UserFormation::Placement& placement,
                                     const Ptr<SceneObject>& parent) const {
    const auto character = _userCharacters->Get(placement.TargetUniqueId);
    if (character)
        _dioramaController->CreatePlacementBase(character->ElementType.value_or(EnumElementType::Unknown),
                                                parent, _dioramaResourceSource);
}

Task<> InGameDioramaModule::CreatePlacement(data::UserFormation::Placement placement,
                                            Ptr<SceneObject> parent) {
    // The caller has already sorted out characters and empty places, so this is reached only by a
    // kind of placement that can't be built here.
    if (!placement.IsOrnament()) throw InvalidOperationException("presenter not created");
    const auto ornament = _userOrnaments->Get(placement.TargetUniqueId);
    if (!ornament) co_return;
    co_await assets::ResourceLoader::InstantiateAsset(ModelResources::ObjectsPath + ornament->ModelName(),
                                                      parent);
}

}  // namespace game::screens
