#pragma once

#include "platform/navigation/NavMesh.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

// Holds the mesh of one agent type for whoever builds and registers it.
class NavMeshSurface final : public Component {
public:
    int AgentTypeId() const { return _agentTypeId; }
    void SetAgentTypeId(int id) { _agentTypeId = id; }
    NavMeshBuildSettings BuildSettings() const { return NavMesh::SettingsById(_agentTypeId); }

    Ref<NavMeshData> Data();  // an empty one until it's given another
    void SetData(Ref<NavMeshData> data) { _data = std::move(data); }

    void CopyState(const Component& original) override;

private:
    Serialized<int> _agentTypeId{"agentTypeId"};
    Ref<NavMeshData> _data;
};

}  // namespace platform
