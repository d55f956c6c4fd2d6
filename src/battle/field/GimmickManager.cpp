/*
 * Gathers the gimmicks of a floor, finds in each frame who has newly come or left, and runs the
 * result: a script event, an enemy spawn or a field element on a character. Initialize takes the
 * controllers already in the scene and adds those of a generated map. UpdateScene raises a
 * counter, stamps an entry for each tracked target it sees, and takes entries with an older stamp
 * as left, so the enter pass must run before the exit pass. An entry also owns the handle that
 * ends with the stay.
 */
#include "battle/enemies/EnemyCreation.h"
#include "battle/field/Gimmick.h"
#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/Installations.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "battle/mapgen/Terrain.h"
#include "battle/units/Character.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/EnemyRows.h"
#include "framework/collections/WorkList.h"
#include "framework/objects/ObjectUtility.h"
#include "world/events/EventManager.h"

namespace game::battle {

// An unknown id gives the shared empty row. Setup refuses it, but the callers list the controller
// all the same.
static const data::Gimmick& GimmickRow(const std::string& gimmickId) {
    static const data::Gimmick s_empty;
    const auto* row = data::Master<data::GimmickMasterData>().Get(gimmickId);
    return row ? *row : s_empty;
}

// ---- The floor's gimmicks

Task<> GimmickManager::Initialize(GeneratedInfo generatedInfo) {
    // Releases the entries and handles of an earlier floor before the new one is read.
    ClearGimmick();
    const auto& floor = generatedInfo.BattleField;
    _dynamicGimmickRoot = floor->Find(generatedInfo.IsGeneratedMap() ? "GimmickRoot" : "Gimmick");
    if (!_dynamicGimmickRoot) {
        _dynamicGimmickRoot = SceneObject::Create("GimmickRoot");
        _dynamicGimmickRoot->SetParent(floor);
    }
    const auto root = generatedInfo.MapRoot ? generatedInfo.MapRoot->GetSceneObject() : floor;
    for (const auto& gimmick : root->GetComponentsInChildren<GimmickController>(true)) {
        gimmick->Setup(GimmickRow(gimmick->GimmickId()));
        _gimmickControllers.push_back(gimmick);
    }
    // Must follow the search above. The added objects sit under _dynamicGimmickRoot, which may lie
    // inside the searched root, so in the other order a controller could be listed twice.
    GenerateFromGeneratedParam(generatedInfo);
    co_return;
}

void GimmickManager::GenerateFromGeneratedParam(const GeneratedInfo& generatedInfo) {
    if (!generatedInfo.IsGeneratedMap()) return;
    const auto& design = generatedInfo.DesignInfo;
    for (const auto& gimmick : design.Installations->EnumerateGimmick()) {
        AddGimmickController(data::GetIdWithDynamic(gimmick.DynamicId, gimmick.GimmickId),
                             design.Terrain->MapPositionToWorld(gimmick.Position, gimmick.Offset));
    }
}

Ptr<GimmickController> GimmickManager::AddGimmickController(const Ptr<SceneObject>& object,
                                                            const std::string& gimmickId) {
    if (!object) return nullptr;
    const auto gimmick = object->AddComponent<GimmickController>();
    gimmick->Setup(GimmickRow(gimmickId));
    _gimmickControllers.push_back(gimmick);
    return gimmick;
}
Ptr<GimmickController> GimmickManager::AddGimmickController(const std::string& gimmickId,
                                                            const Vector3& position) {
    const auto object = SceneObject::Create(gimmickId, _dynamicGimmickRoot);
    // The position is set before Setup builds the range on this transform.
    object->GetTransform()->SetPosition(position);
    return AddGimmickController(object, gimmickId);
}

void GimmickManager::ClearGimmick() {
    _gimmickControllers.clear();
    // The member list is emptied first, so whatever a disposal sets going finds no old entries in
    // it.
    for (const auto& info : std::exchange(_enteringGimmickInfos, {})) DisposeAndNull(info->Managed);
}
void GimmickManager::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    ClearGimmick();
}

// ---- Each frame

void GimmickManager::UpdateScene() {
    // Raised before anything is stamped. An entry stamped 7 meets counter 8: if its target is seen
    // it becomes 8 and stays, otherwise it keeps 7 and the exit pass takes it as left.
    ++_enteringUpdateCounter;
    std::erase_if(_gimmickControllers, [](const auto& gimmick) { return !gimmick; });
    // When the gimmick itself has ended, the handle is released but no Exit is booted.
    std::erase_if(_enteringGimmickInfos, [](const auto& info) {
        if (info->Gimmick) return false;
        DisposeAndNull(info->Managed);
        return true;
    });
    // What begins may bring gimmicks, and end others.
    const WorkList<Ptr<GimmickController>> gimmicks;
    *gimmicks = _gimmickControllers;
    for (const auto& gimmick : gimmicks) {
        if (gimmick) UpdateEnterGimmick(gimmick);
    }
    // The exit pass erases from _enteringGimmickInfos, so it walks a copy, which also holds the
    // entries alive meanwhile.
    const WorkList<std::shared_ptr<EnteringInfo>> infos;
    *infos = _enteringGimmickInfos;
    for (const auto& info : infos) UpdateEnteringGimmick(info);
}

void GimmickManager::UpdateEnterGimmick(const Ptr<GimmickController>& gimmick) {
    const WorkList<Ptr<ITarget>> targets;
    gimmick->CheckTrigger(*targets);
    if (targets->empty()) return;

    // Only a gimmick that boots on entering, not on leaving, and is then destroyed goes untracked:
    // it has no later frame to remember anyone for.
    const bool isTracked = !gimmick->IsDestroyOnBoot() || !gimmick->IsEnterBoot() || gimmick->IsExitBoot();
    for (const auto& target : targets) {
        std::shared_ptr<EnteringInfo> info;
        if (isTracked) {
            // With a null key all targets share one entry. If A comes, then B, and A leaves, the
            // entry is still stamped because of B, and Exit waits until both are gone.
            const auto keyTarget = gimmick->IsIndividual() ? target : nullptr;
            const auto known = std::ranges::find_if(_enteringGimmickInfos, [&](const auto& each) {
                return each->Gimmick == gimmick && each->KeyTarget.GetLife() == keyTarget.GetLife();
            });
            if (known != _enteringGimmickInfos.end()) {
                info = *known;
                info->UpdateCounter = _enteringUpdateCounter;
                // Someone already inside only gets a new stamp; with ContinuousBoot, Enter boots
                // again in each frame of the stay.
                if (!gimmick->IsFlag(data::GimmickFlag::ContinuousBoot)) continue;
            } else {
                info = std::make_shared<EnteringInfo>(gimmick, keyTarget, target, _enteringUpdateCounter);
                _enteringGimmickInfos.push_back(info);
            }
        }
        if (gimmick->IsEnterBoot()) OnBootGimmick(BootGimmickTiming::Enter, *gimmick, target, info);
    }
    // Destroyed after the loop, so that an individual gimmick still boots for each target found in
    // this frame.
    if (!isTracked) SafeDestroySceneObject(gimmick);
}

// Whoever wasn't seen in this frame has left.
void GimmickManager::UpdateEnteringGimmick(const std::shared_ptr<EnteringInfo>& info) {
    if (info->UpdateCounter == _enteringUpdateCounter || !info->Gimmick) return;
    const auto gimmick = info->Gimmick;
    // Runs on both returns below, after the Exit boot, so the handle still lives while Exit is
    // handled. The erase compares against info, so the caller must not pass a reference into
    // _enteringGimmickInfos itself.
    const auto leave = OnRelease([&] {
        DisposeAndNull(info->Managed);
        std::erase(_enteringGimmickInfos, info);
    });
    if (!gimmick->IsExitBoot()) return;
    // Passes on who came first, which need not be who left last.
    OnBootGimmick(BootGimmickTiming::Exit, *gimmick, info->Target, info);
    if (gimmick->IsDestroyOnBoot()) SafeDestroySceneObject(gimmick);
}

// ---- What happens

void GimmickManager::OnBootGimmick(BootGimmickTiming timing, GimmickController& gimmick,
                                   const Ptr<ITarget>& target, const std::shared_ptr<EnteringInfo>& info) {
    using data::GimmickEventType;
    switch (gimmick.MasterData().EventType()) {
        case GimmickEventType::ScriptSelf:
            BootScript(gimmick, &gimmick);
            break;
        case GimmickEventType::ScriptTarget:
        case GimmickEventType::ScriptIndividual:
            // The target becomes the owner of the event here, whereas ScriptSelf names the
            // gimmick.
            BootScript(gimmick, Cast<world::IEventOwner>(target));
            break;
        case GimmickEventType::SpawnEnemy:
            BootSpawnEnemy(gimmick);
            break;
        case GimmickEventType::FieldElement: {
            const auto& value = gimmick.MasterData().GimmickValue;
            const auto character = GetCharacterController(target);
            // Exit does nothing here: the element ends when UpdateEnteringGimmick disposes
            // info->Managed. An entry is needed to keep that handle.
            if (timing != BootGimmickTiming::Enter || !info || !character) break;
            if (value && value->GetType() == data::GimmickValueType::FieldElement)
                SetDispose(info->Managed, character->AutoReleaseFieldElement(value->ElementType()));
            break;
        }
        case GimmickEventType::None:
            break;
    }
}

void GimmickManager::BootScript(const GimmickController& gimmick,
                                const Ptr<world::IEventOwner>& owner) const {
    const auto& value = gimmick.MasterData().GimmickValue;
    if (!value || value->GetType() != data::GimmickValueType::Script) return;
    auto entry = world::EventEntryParam::FromMaster(value->GetEventEntryParamMaster());
    // Such a gimmick is destroyed soon after booting, so the event has to put up with an owner
    // that is gone.
    if (gimmick.IsDestroyOnBoot())
        entry.EventFlags = WithFlags(entry.EventFlags, world::EventFlag::AllowInvalidOwner);
    if (const auto events = world::EventManager::GetInstance())
        events->EntryEvent(world::EventType::Gimmick, entry, owner);
    // The listener is told even when there is no EventManager to enter the event.
    if (_globalGimmickNotification)
        _globalGimmickNotification->OnBootWithScript(entry.EventName, entry.DynamicId, owner);
}

void GimmickManager::BootSpawnEnemy(const GimmickController& gimmick) const {
    const auto& value = gimmick.MasterData().GimmickValue;
    // The spawn is carried out through the notification interface, so without one nothing is
    // prepared.
    if (!value || value->GetType() != data::GimmickValueType::SpawnEnemy || !_globalGimmickNotification)
        return;
    std::vector<CreateEnemyUnitParam> units;
    for (const auto& unit : value->SpawnEnemy_Units) {
        CreateEnemyUnitParam param;
        param.EnemyVariant = unit.EnemyVariant;
        // A unit without a position of its own appears where the gimmick stands.
        param.Position = unit.GetPosition().value_or(gimmick.GetTransform()->Position());
        param.Rotation = unit.GetRotation();
        if (!unit.ObjectLabel.empty()) param.ObjectLabelParam.emplace(unit.ObjectLabel, true);
        param.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(unit.SpawnParam.CreateCore());
        units.push_back(std::move(param));
    }
    _globalGimmickNotification->OnSpawnEnemy(
        value->SpawnEnemyType(), units,
        CreateEnemyGroupParam::Create_GroupId(value->SpawnEnemy_GroupId, value->SpawnEnemy_GroupRotation));
}

}  // namespace game::battle
