/*
 * Finds or makes what stands on the map for a player's dungeon record. Main dungeons are only
 * looked up, since the area must already hold them; other quests get a marker on first request,
 * which is stored in the area's DungeonMap. Discoverers without a marker take a similar path with
 * their own table. In both tables a key with a null value means that the object is gone, and it is
 * not made again.
 */
#include "world/map/DungeonControllerCreator.h"

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/map/DungeonController.h"
#include "world/map/IWorldMapArea.h"
#include "world/map/QuestDiscovererController.h"

namespace game::world {

Ptr<DungeonController> DungeonControllerCreator::GetOrCreateDungeonController(
    const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea,
    const Ptr<IDungeonInitializer>& dungeonInitializer) {
    if (userDungeon->IsFreeQuest()) return nullptr;
    const bool isMain = userDungeon->IsMainDungeon();
    // Main dungeons skip this lookup because the area files them under the AssetKey of their
    // master row, not under the record's ID.
    const auto* known = isMain ? nullptr : worldMapArea->DungeonMap().Find(AssetKey(userDungeon->ID()));
    if (known && !*known) return nullptr;  // it was destroyed
    auto marker = known ? *known : isMain ? FindMainDungeon(*userDungeon, *worldMapArea) : nullptr;
    if (marker) {
        marker->SetUserDungeon(userDungeon);
        // An initialized marker only takes the new record. Its position and quest grid entry are
        // left alone, so it isn't registered twice.
        if (marker->IsInitialized()) return marker;
    }
    if (isMain) {
        if (!marker) return nullptr;
        // Here the position goes from scene to record; for the other quests, below, it goes from
        // record to marker.
        userDungeon->SetVPosition(marker->GetTransform()->Position());  // the scene knows better
    } else {
        if (!userDungeon->IsFixedPosition()) return nullptr;
        if (!marker) marker = CreateMarker(*userDungeon, *worldMapArea);
        marker->SetUserDungeon(userDungeon);
        marker->GetTransform()->SetPosition(userDungeon->VPosition());
    }
    // Comes after record and position are set, so that the initializer sees both.
    if (dungeonInitializer)
        dungeonInitializer->DungeonInitialize({marker, {userDungeon, WorldMapCameraMediator}});
    if (isMain) return marker;

    WorldMapQuestGridRegister->RegisterQuest(marker);
    if (userDungeon->IsPopupActive()) {
        marker->SetQuestDiscovererPresenter(QuestDiscovererControllerCreator->CreateQuestDiscovererController(
            userDungeon, marker, worldMapArea->DungeonGenerateRoot()));
    }
    return marker;
}

Ptr<DungeonController> DungeonControllerCreator::FindMainDungeon(const data::UserDungeon& userDungeon,
                                                                 IWorldMapArea& area) const {
    // An unknown MainDungeonId, a key that the area lacks and a marker already gone all give null.
    const auto* row = MstMainDungeons->Get(userDungeon.MainDungeonId);
    const auto* marker = row ? area.DungeonMap().Find(AssetKey(row->AssetKey)) : nullptr;
    return marker && *marker ? *marker : nullptr;
}

Ptr<DungeonController> DungeonControllerCreator::CreateMarker(const data::UserDungeon& userDungeon,
                                                              IWorldMapArea& area) const {
    const auto root = area.DungeonGenerateRoot();
    const auto base =
        WorldMapResourceSource->GetSearchQuestPrefab(userDungeon.IsSearchQuest(), userDungeon.Element());
    // A missing prefab is reported but doesn't stop the work: a bare object takes its place, so
    // the caller still gets a marker.
    if (!base) {
        CrashReporter::LogException(std::make_exception_ptr(Exception(Format(
            "DungeonBaseModel is not found. {0} {1} {2}", userDungeon.ID(),
            userDungeon.IsSearchQuest() ? "True" : "False", std::string(EnumText(userDungeon.Element()))))));
    }
    const auto object = base ? Clone(*base, root) : SceneObject::Create(userDungeon.ID(), root);
    object->GetTransform()->SetLocalRotation(GameConfigParam::ModelDefaultRotation);
    object->SetActive(true);
    const auto marker = object->GetOrAddComponent<DungeonController>();
    // Filed before it is initialized, so the next call finds this marker instead of making a
    // second one.
    area.DungeonMap().Set(AssetKey(userDungeon.ID()), marker);
    return marker;
}

Ptr<QuestDiscovererController> DungeonControllerCreator::GetOrCreateDependentPopupQuestDiscovererController(
    const UserDungeonRef& userDungeon, const Ptr<IWorldMapArea>& worldMapArea) {
    auto& discoverers = worldMapArea->DependentPopupQuestDiscovererMap();
    if (const auto* known = discoverers.Find(AssetKey(userDungeon->ID()))) {
        if (!*known) return nullptr;
        (*known)->SetUserDungeon(userDungeon);
        return *known;
    }
    const auto discoverer = QuestDiscovererControllerCreator->CreateQuestDiscovererController(
        userDungeon, nullptr, worldMapArea->DungeonGenerateRoot());
    discoverers.Set(AssetKey(userDungeon->ID()), discoverer);
    // Wandering characters get a discoverer but no place in the quest grid. For the rest, the
    // prefab is asked for with Green, whatever the dungeon's own element is.
    if (!userDungeon->IsWanderingCharacter()) {
        WorldMapQuestGridRegister->RegisterDependentPopupItemQuestDiscoverer(
            discoverer, WorldMapResourceSource->GetSearchQuestPrefab(userDungeon->IsSearchQuest(),
                                                                     EnumElementType::Green));
    }
    return discoverer;
}

}  // namespace game::world
