/*
 * Sets out how a choice on the map reaches those who react to it. The same OnSelect methods serve
 * both ends: whoever detects the choice calls them on the delegate, and the dispatcher calls them
 * on its listeners. WorldMapSelectDispatcher joins the two, being the delegate for one side and
 * the observable for the other. It works synchronously, so an OnSelect call returns once the last
 * listener has.
 */
#pragma once

#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"

namespace game::world {

// Declarations are enough here because these types are used only through Ptr.
struct INpcController;
struct IShip;
struct IWorldMapDungeonPresenter;
struct IWorldMapQuestDiscovererPresenter;

struct CloudTouchResult {  // a cloud's cell
    int W = 0, H = 0;
};

// What the player chooses on the map.
struct IWorldMapSelection {
    virtual ~IWorldMapSelection() = default;
    virtual void OnSelectQuestDiscoverer(Ptr<IWorldMapQuestDiscovererPresenter> questDiscoverer) = 0;
    virtual void OnSelectDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter) = 0;
    virtual void OnSelectShip(Ptr<IShip> ship) = 0;
    virtual void OnSelectFreeQuest(const Vector3& freeDungeonPos) = 0;
    virtual void OnSelectNpc(Ptr<INpcController> npc) = 0;
    virtual void OnSelectLandmark(bool isFixed, const std::string& id, const Vector3& pos) = 0;
    virtual void OnSelectEventSymbol(const std::string& id, const Vector3& pos) = 0;
    virtual void OnSelectCloud(const CloudTouchResult& cloudTouchResult) = 0;
};
// Two types over the same methods, so that the compiler tells the sending end from the receiving
// one.
struct IWorldMapSelectObjectDelegate : Implements<IWorldMapSelection> {};  // who chooses tells this one
struct IWorldMapSelectListener : Implements<IWorldMapSelection> {};        // which tells these

struct IWorldMapSelectObservable {
    virtual ~IWorldMapSelectObservable() = default;
    virtual void RegisterListener(Ptr<IWorldMapSelectListener> listener) = 0;  // once, however often
    virtual void RemoveListener(const Ptr<IWorldMapSelectListener>& listener) = 0;
};

class WorldMapSelectDispatcher final
    : public Object,
      public Implements<IWorldMapSelectObjectDelegate, IWorldMapSelectObservable, IDisposable> {
public:
    void RegisterListener(Ptr<IWorldMapSelectListener> listener) override;
    void RemoveListener(const Ptr<IWorldMapSelectListener>& listener) override;
    // Later selections reach nobody until a listener registers again.
    void Dispose() override { _listeners.clear(); }

    void OnSelectQuestDiscoverer(Ptr<IWorldMapQuestDiscovererPresenter> questDiscoverer) override;
    void OnSelectDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter) override;
    void OnSelectShip(Ptr<IShip> ship) override;
    void OnSelectFreeQuest(const Vector3& freeDungeonPos) override;
    void OnSelectNpc(Ptr<INpcController> npc) override;
    void OnSelectLandmark(bool isFixed, const std::string& id, const Vector3& pos) override;
    void OnSelectEventSymbol(const std::string& id, const Vector3& pos) override;
    void OnSelectCloud(const CloudTouchResult& cloudTouchResult) override;

private:
    // Can be defined in the .cpp because it is private and only the methods there use it.
    template <class Tell>
    void TellAll(const Tell& tell) const;

    // In the order of registration, which is also the order of telling.
    std::vector<Ptr<IWorldMapSelectListener>> _listeners;
};

}  // namespace game::world
