#include "tools/view/Overlay.h"

#include "platform/camera/Camera.h"
#include "platform/camera/WorldOverlay.h"
#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"

using namespace platform;

namespace {

class StageMesh final : public Component {
    void OnStarted() override {
        if (!NavMesh::Triangulate().areas.empty()) return;
        std::vector<NavMeshSource> sources;
        for (const auto& root : EngineScene::Active()->Roots()) {
            std::ranges::move(CollectNavMeshSources(*root, Layers::All), std::back_inserter(sources));
        }
        _mesh = NavMesh::Add(
            NavMeshBuilder::Build(NavMesh::SettingsByIndex(0), sources, {{}, Vector3::One * 50}));
    }

    NavMeshInstance _mesh;
};

}  // namespace

void ShowOverlay() {
    const auto camera = Camera::Main();
    WorldOverlay::ShowOn(camera);
    camera->GetSceneObject()->AddComponent<StageMesh>();
    if (const auto ground = FindSceneObject("/Ground")) {
        const auto collider = ground->AddComponent<BoxCollider>();
        collider->SetSize({10, 0.1f, 10});
        collider->SetCenter({0, -0.05f, 0});
    }
}
