#pragma once

#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshCrowd.h"
#include "platform/navigation/NavMeshParticipant.h"
#include "platform/navigation/NavMeshTiles.h"

namespace platform::detail {

// What the parts of the navigation share.
class NavMeshWorld {
public:
    static NavMeshWorld& Get();

    std::vector<NavMeshBuildSettings> agentTypes;  // by index

    int Add(Ptr<NavMeshData> data);
    void Remove(int id);
    void RemoveAll();
    bool Has(int id) const;
    bool Has(const NavMeshData* data) const;

    template <class F>
    void EachMesh(std::optional<int> agentTypeId, F&& f) {
        for (const auto& [id, data] : _meshes) {
            if (data && (!agentTypeId || data->AgentTypeId() == *agentTypeId)) f(*data);
        }
    }

    // Obstacles and links; they count from the next update on.
    int AddCut(const NavMeshCut& cut);
    void SetCut(int id, const NavMeshCut& cut);
    void RemoveCut(int id);
    std::vector<NavMeshCut> Cuts() const;

    unsigned AddBridge(Ptr<Object> owner);  // leads nowhere until it's set
    void SetBridge(unsigned id, int agentTypeId, NavMeshBridge bridge);
    void RemoveBridge(unsigned id);
    Ptr<Object> OwnerOf(unsigned bridge) const;

    void Join(NavMeshParticipant& participant) { _participants.push_back(&participant); }
    void Leave(NavMeshParticipant& participant);

    void OnRebuilt(NavMeshData& data);  // its obstacles and links are there at once
    void Update(float delta);

    NavMeshCrowd crowd;

private:
    struct Bridge {
        int agentTypeId;
        NavMeshBridge bridge;
        Ptr<Object> owner;
    };

    NavMeshWorld();
    void Complete(NavMeshData& data);  // cuts out obstacles and connects links

    std::map<int, Ptr<NavMeshData>> _meshes;  // in the order of their coming
    std::map<int, NavMeshCut> _cuts;
    std::map<unsigned, Bridge> _bridges;
    std::vector<NavMeshParticipant*> _participants;  // none where one left
    int _lastId = 0;
    bool _isSceneChanged = false;
};

}  // namespace platform::detail
