/*
 * Holds the meshes in use, together with the cuts and bridges that change them. Edits to cuts and
 * bridges only set a flag, and the next Update hands them to all meshes together; a mesh that is
 * added or rebuilt gets them at once through Complete. In a frame the participants come first, so
 * that their edits still count, then the meshes, and last the crowd.
 */
#include "platform/navigation/NavMeshWorld.h"

#include <algorithm>

#include "platform/task/FrameLoop.h"

namespace platform::detail {
namespace {

// On a dungeon's floor a character and a whole party, on the world map whatever sails or is found there. The
// sea is large and has no narrow gaps.
std::vector<NavMeshBuildSettings> TheAgentTypes() {
    constexpr int c_character = 0, c_party = 6, c_count = 8;
    std::vector<NavMeshBuildSettings> types;
    for (int id = 0; id < c_count; ++id) {
        const bool isAtSea = id != c_character && id != c_party;
        const float radius = id == c_character ? 0.5f : 1;
        types.push_back({.agentTypeId = id, .agentRadius = radius, .voxelSize = isAtSea ? 1 : radius / 3});
    }
    return types;
}

}  // namespace

NavMeshWorld& NavMeshWorld::Get() {
    static auto* s_world = new NavMeshWorld();  // stays: handles may go after everything else
    return *s_world;
}

// Before the updates of the frame, so that all of them see the same mesh and the agents' new places.
NavMeshWorld::NavMeshWorld() : agentTypes(TheAgentTypes()) {
    FrameLoop::AddStep(LoopTiming::PreUpdate, 0, [this] { Update(Time::Delta()); });
}

int NavMeshWorld::Add(Ptr<NavMeshData> data) {
    Complete(*data);
    // Meshes, cuts and bridges draw from one counter, so no two of them share an id.
    _meshes.emplace(++_lastId, std::move(data));
    return _lastId;
}

void NavMeshWorld::Remove(int id) { _meshes.erase(id); }
void NavMeshWorld::RemoveAll() { _meshes.clear(); }
bool NavMeshWorld::Has(int id) const { return _meshes.contains(id); }

bool NavMeshWorld::Has(const NavMeshData* data) const {
    for (const auto& [id, mesh] : _meshes) {
        // An entry can be null until the next Update drops it.
        if (mesh && mesh.Get() == data) return true;
    }
    return false;
}

int NavMeshWorld::AddCut(const NavMeshCut& cut) {
    SetCut(++_lastId, cut);
    return _lastId;
}
void NavMeshWorld::SetCut(int id, const NavMeshCut& cut) {
    _cuts[id] = cut;
    _isSceneChanged = true;
}
void NavMeshWorld::RemoveCut(int id) { _isSceneChanged |= _cuts.erase(id) > 0; }

std::vector<NavMeshCut> NavMeshWorld::Cuts() const {
    std::vector<NavMeshCut> cuts;
    for (const auto& [id, cut] : _cuts) cuts.push_back(cut);
    return cuts;
}

unsigned NavMeshWorld::AddBridge(Ptr<Object> owner) {
    const auto id = static_cast<unsigned>(++_lastId);
    // No mesh has to change yet; SetBridge supplies the ends and sets the flag.
    _bridges[id].owner = std::move(owner);
    return id;
}
void NavMeshWorld::SetBridge(unsigned id, int agentTypeId, NavMeshBridge bridge) {
    auto& entry = _bridges[id];
    bridge.id = id;
    entry.agentTypeId = agentTypeId;
    entry.bridge = bridge;
    _isSceneChanged = true;
}
void NavMeshWorld::RemoveBridge(unsigned id) { _isSceneChanged |= _bridges.erase(id) > 0; }

Ptr<Object> NavMeshWorld::OwnerOf(unsigned bridge) const {
    const auto found = _bridges.find(bridge);
    return found == _bridges.end() ? nullptr : found->second.owner;
}

void NavMeshWorld::Leave(NavMeshParticipant& participant) {
    // Blanked instead of erased, so that a participant can leave during the loop in Update without
    // shifting the others.
    std::replace(_participants.begin(), _participants.end(), &participant,
                 static_cast<NavMeshParticipant*>(nullptr));
}

void NavMeshWorld::OnRebuilt(NavMeshData& data) {
    if (Has(&data)) Complete(data);
}

void NavMeshWorld::Complete(NavMeshData& data) {
    std::vector<NavMeshBridge> bridges;
    for (const auto& [id, entry] : _bridges) {
        if (entry.agentTypeId == data.AgentTypeId()) bridges.push_back(entry.bridge);
    }
    // The order matters: cutting packs a tile without its crossings, and their ends have to be
    // found on the ground that is left. Tiles whose values are the same are skipped in both.
    data.Tiles().Cut(Cuts());
    data.Tiles().Connect(bridges);
}

void NavMeshWorld::Update(float delta) {
    for (size_t i = 0; i < _participants.size(); ++i) {
        if (_participants[i]) _participants[i]->OnNavigating(delta);
    }
    std::erase(_participants, nullptr);
    std::erase_if(_meshes, [](const auto& entry) { return !entry.second; });
    // Cleared before the work, so that an edit made during it counts for the next frame.
    if (std::exchange(_isSceneChanged, false)) {
        for (const auto& [id, data] : _meshes) Complete(*data);
    }
    crowd.Update(delta);
}

}  // namespace platform::detail
