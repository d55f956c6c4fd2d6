/*
 * Passes each selection made on the map on to the registered listeners. Every OnSelect method
 * wraps its arguments in a lambda and gives it to TellAll, which calls the matching method on one
 * listener after another, in the order of registration. The list of listeners is the only state:
 * what was selected isn't kept, so a listener that registers late hears nothing of earlier
 * selections.
 */
#include "world/map/WorldMapSelectDispatcher.h"

#include <algorithm>

#include "world/map/IShip.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/IWorldMapQuestDiscovererPresenter.h"
#include "world/map/WorldMapNpcController.h"

namespace game::world {

void WorldMapSelectDispatcher::RegisterListener(Ptr<IWorldMapSelectListener> listener) {
    // A second entry would make the listener hear each selection twice. A null pointer is let in
    // here and skipped in TellAll.
    if (!std::ranges::count(_listeners, listener)) _listeners.push_back(std::move(listener));
}
void WorldMapSelectDispatcher::RemoveListener(const Ptr<IWorldMapSelectListener>& listener) {
    std::erase(_listeners, listener);
}

// A listener may come or go meanwhile: that counts from the next selection on.
template <class Tell>
void WorldMapSelectDispatcher::TellAll(const Tell& tell) const {
    // The copy keeps the loop's iterators valid when a callback changes or clears _listeners.
    for (const auto& listener : std::vector(_listeners)) {
        if (listener) tell(*listener);
    }
}

void WorldMapSelectDispatcher::OnSelectQuestDiscoverer(
    Ptr<IWorldMapQuestDiscovererPresenter> questDiscoverer) {
    // Capturing by reference is enough, as TellAll has run the lambda for the last listener before
    // it returns.
    TellAll([&](auto& listener) { listener.OnSelectQuestDiscoverer(questDiscoverer); });
}
void WorldMapSelectDispatcher::OnSelectDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter) {
    TellAll([&](auto& listener) { listener.OnSelectDungeon(dungeonPresenter); });
}
void WorldMapSelectDispatcher::OnSelectShip(Ptr<IShip> ship) {
    TellAll([&](auto& listener) { listener.OnSelectShip(ship); });
}
void WorldMapSelectDispatcher::OnSelectFreeQuest(const Vector3& freeDungeonPos) {
    TellAll([&](auto& listener) { listener.OnSelectFreeQuest(freeDungeonPos); });
}
void WorldMapSelectDispatcher::OnSelectNpc(Ptr<INpcController> npc) {
    TellAll([&](auto& listener) { listener.OnSelectNpc(npc); });
}
void WorldMapSelectDispatcher::OnSelectLandmark(bool isFixed, const std::string& id, const Vector3& pos) {
    TellAll([&](auto& listener) { listener.OnSelectLandmark(isFixed, id, pos); });
}
void WorldMapSelectDispatcher::OnSelectEventSymbol(const std::string& id, const Vector3& pos) {
    TellAll([&](auto& listener) { listener.OnSelectEventSymbol(id, pos); });
}
void WorldMapSelectDispatcher::OnSelectCloud(const CloudTouchResult& cloudTouchResult) {
    TellAll([&](auto& listener) { listener.OnSelectCloud(cloudTouchResult); });
}

}  // namespace game::world
