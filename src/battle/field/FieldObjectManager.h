#pragma once

#include "battle/ai/TargetSearchServiceHelper.h"
#include "battle/field/FieldObject.h"
#include "battle/mapgen/MapManager.h"
#include "framework/collections/SequencedDictionary.h"

namespace game::battle {

// All objects on the battle's floor, in the order in which they came. The in-game manager steps it through
// each frame; the map manager takes it as a source of changes.
class FieldObjectManager : public SingletonGO<FieldObjectManager>,
                           public Implements<ITargetSearchServiceMediator, IUpdateNavMesh> {
public:
    using ControllerPair = std::pair<std::string, Ptr<FieldObjectController>>;
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }

    // False when the id is taken. From now on its changes count.
    bool AddController(const std::string& id, const Ptr<FieldObjectController>& controller);
    Task<> PostInitialize();

    void UpdateScene();
    void PostUpdateScene();
    void LateUpdateScene();

    CachedLinkedListEnumeratorGetter<ControllerPair> CachedEnumerateObject(bool includeNull = false) const;
    // These append to the list.
    void GetObjectList(std::vector<Ptr<FieldObjectController>>& list, bool includeNull = false) const;
    void GetTargetList(std::vector<Ptr<ITarget>>& list, TargetCandidateFlag flag,
                       bool includeNull = false) const;

    Ptr<ITargetSearchServiceMediator> QuerySearchService() { return this; }
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override {
        _searchServiceHelper.Search(results, ownInfo, param, ownRadius);
    }
    int64_t UpdateDynamicNavMeshCounter() const override { return _updateDynamicNavMeshCounter; }

protected:
    virtual void OnUpdateDynamicNavMesh(const Ptr<FieldObjectController>& controller) {
        ++_updateDynamicNavMeshCounter;
    }
    virtual void OnUpdateController() { _isDirtyController = true; }

private:
    SequencedDictionary<std::string, Ptr<FieldObjectController>> _fieldObjectControllers;
    TargetSearchServiceHelper _searchServiceHelper{
        [this](auto& list, TargetCandidateFlag flag) { GetTargetList(list, flag); }};
    int64_t _updateDynamicNavMeshCounter = -1;
    bool _isDirtyController = false;
};

}  // namespace game::battle
