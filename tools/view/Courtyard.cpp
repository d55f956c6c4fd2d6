#include "platform/camera/Renderer.h"
#include "platform/math/Random.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/navigation/NavMeshLink.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/physics/Collider.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"

// People in a small yard, to see how agents find their way: ./view Samples/Courtyard --overlay
namespace platform {

namespace {

class Courtyard final : public Component {
    void OnStarted() override {
        Build(_ground->GetSceneObject(), {0, -1.45f, -1.7f}, {10, 1, 6.4f}, {0.66f, 0.62f, 0.5f});
        Build({0, -1.45f, 3.8f}, {10, 1, 2.4f}, {0.5f, 0.62f, 0.5f});  // beyond the ditch
        Build({-2, -0.5f, -0.5f}, {0.4f, 1, 4}, {0.6f, 0.5f, 0.45f});
        Build({1.6f, -0.5f, -1.5f}, {3.4f, 1, 0.4f}, {0.6f, 0.5f, 0.45f});
        Build({3.6f, -0.9f, 0.6f}, {1.8f, 0.3f, 1.2f}, {0.7f, 0.66f, 0.55f});  // a step

        const NavMeshBuildSettings settings{.agentRadius = 0.2f, .agentHeight = 0.8f, .voxelSize = 0.07f};
        const auto sources = CollectNavMeshSources(*GetSceneObject(), Layers::All);
        _mesh = NavMesh::Add(NavMeshBuilder::Build(settings, sources, {{}, Vector3::One * 20}));

        const auto bridge = Build({-3.5f, -0.98f, 2.05f}, {0.8f, 0.06f, 1.2f}, {0.5f, 0.35f, 0.2f});
        bridge->GetComponent<BoxCollider>()->SetTrigger(true);
        const auto link = SceneObject::Create("Bridge", GetSceneObject())->AddComponent<NavMeshLink>();
        link->SetStartPoint({-3.5f, -0.95f, 1.2f});
        link->SetEndPoint({-3.5f, -0.95f, 2.9f});

        _cart = Build({0, -0.65f, 0.5f}, {0.8f, 0.6f, 0.8f}, {0.75f, 0.45f, 0.25f})->GetTransform();
        const auto obstacle = _cart->GetSceneObject()->AddComponent<NavMeshObstacle>();
        obstacle->SetShape(NavMeshObstacleShape::Box);
        obstacle->SetSize(Vector3::One);
        obstacle->SetCarving(true);
        obstacle->SetCarvingWhileMoving(true);
        _smoke = SceneObject::Create("Smoke", GetSceneObject())->AddComponent<ParticleSystem>();
        _smoke->GetTransform()->SetLocalPosition({1.6f, 0, -1.5f});
        _smoke->GetTransform()->SetEulerAngles({-90, 0, 0});
        _smoke->GetTransform()->SetLocalScale({0.2f, 0.2f, 0.8f});
        _smoke->SetStartColor({0.9f, 0.9f, 0.95f, 0.5f});
        _smoke->SetSimulationSpeed(0.6f);
        for (int i = 0; i < 8; ++i) AddWalker({static_cast<float>(i) - 3.5f, 0, -3.5f});
    }

    void OnUpdate() override {
        _time += Time::Delta();
        _cart->SetLocalPosition({std::sin(_time * 0.5f) * 1.5f, -0.65f, 0.5f});
        if (!_smoke->IsPlaying()) _smoke->Play();
        for (const auto& walker : _walkers) {
            if (walker->RemainingDistance() < 0.1f)
                walker->SetDestination({Random::Range(-4.5f, 4.5f), 0, Random::Range(-4.5f, 4.5f)});
        }
    }

    Ptr<SceneObject> Build(const Vector3& position, const Vector3& size, const Color& color) {
        return Build(SceneObject::Create("Box", GetSceneObject()), position, size, color);
    }
    static Ptr<SceneObject> Build(Ptr<SceneObject> box, const Vector3& position, const Vector3& size,
                                  const Color& color) {
        box->GetTransform()->SetLocalPosition(position);
        box->GetTransform()->SetLocalScale(size);
        box->AddComponent<BoxCollider>();
        const auto renderer = box->GetOrAddComponent<Renderer>();
        renderer->SetShape(PlainShape::Box);
        renderer->SetColor(color);
        return box;
    }

    void AddWalker(const Vector3& position) {
        const auto walker = SceneObject::Create("Walker")->AddComponent<NavMeshAgent>();
        walker->SetRadius(0.2f);
        walker->SetHeight(0.8f);
        walker->SetSpeed(1.2f);
        walker->Warp(position);
        const auto figure = SceneObject::Create("Figure", walker->GetSceneObject())->AddComponent<Renderer>();
        figure->SetShape(PlainShape::Capsule);
        figure->SetColor({0.3f, 0.5f, 0.85f});
        figure->GetTransform()->SetLocalPosition({0, 0.4f, 0});
        figure->GetTransform()->SetLocalScale(Vector3::One * 0.4f);
        _walkers.push_back(walker);
    }

    Serialized<Renderer> _ground{"ground"};
    NavMeshInstance _mesh;
    Ptr<Transform> _cart;
    Ptr<ParticleSystem> _smoke;
    float _time = 0;
    std::vector<Ptr<NavMeshAgent>> _walkers;
};

const Template<Courtyard> s_courtyard{"Samples/Courtyard"};

}  // namespace

}  // namespace platform
