/*
 * Turns generated floors into colliders, builds a navigation mesh from them and lets simulated
 * people cross from both ends while an obstacle comes and goes. The mesh must first lead to each
 * cell of the route for both agent types; then everybody has to arrive, and a second walk with the
 * same seed must pass through the same places. The scene, the navigation mesh and the log handler
 * are global state, so the steps run one after another and clean up behind themselves. Walk uses
 * the mesh built last.
 */
#include <gtest/gtest.h>

#include <random>

#include "platform/log/Log.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/navigation/NavMeshMover.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "tests/battle/mapgen/SampleFloors.h"
#include "tests/support/Seeds.h"

namespace game::battle {
namespace {

constexpr int c_character = 0, c_party = 6;  // agent types
constexpr float c_speed = 11;

// A generated floor as colliders, and people who walk on it.
class FloorScene {
public:
    // Keeps only a reference to the terrain, so the terrain must outlive the scene.
    explicit FloorScene(const Terrain& terrain) : _terrain(terrain), _root(SceneObject::Create("floor")) {
        const Vector2Int size = terrain.Size();
        const Vector3 cell = terrain.TerrainScale();
        const Vector3 whole{static_cast<float>(size.x) * cell.x, 6, static_cast<float>(size.y) * cell.z};
        _bounds = Bounds::FromSize({}, whole);
        // The ground is 6 high and centred at -3, so its upper side lies at height 0.
        Put({0, -3, 0}, whole);
        for (int x = 0; x < size.x; ++x) {
            for (int y = 0; y < size.y; ++y) {
                // Boxes are placed by their centre, so a blocked cell is raised by half its height
                // to stand on the ground.
                if (terrain.GetGrid(x, y)->IsFlag(TerrainGridFlag::Hit))
                    Put(At({x, y}) + Vector3::Up * (cell.y / 2), cell);
            }
        }
    }
    // Ends all scenes, not just the objects made here, so two of these can't be alive side by
    // side.
    ~FloorScene() { EngineScene::EndAll(); }

    Vector3 At(Vector2Int cell) const {
        // Half a cell is added to get the centre: cell {3, 0} becomes the map position {3.5, 0.5}.
        return _terrain.MapPositionToWorld(Vector2(cell) + Vector2{0.5f, 0.5f});
    }

    void Build(int agentType) {
        _mesh = NavMesh::Add(NavMeshBuilder::Build(NavMesh::SettingsByIndex(agentType),
                                                   CollectNavMeshSources(*_root, Layers::All), _bounds));
    }

    std::string UnreachableCells(int agentType) const {
        std::string cells;
        const auto& route = _terrain.FixedRoutes();
        for (const auto cell : route) {
            // A path that stops short of its goal has another status than Complete, so a gap in
            // the mesh shows here.
            const auto path = NavMesh::CalculatePath(At(route.front()), At(cell), {.agentTypeId = agentType});
            if (path.status != NavMeshPathStatus::Complete)
                cells += "(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + ") ";
        }
        return cells;
    }

    // Ten people, half of them from each end, while the way is blocked here and there for a while. Where they
    // were every second; those who didn't get there go on to the end of the time.
    std::vector<Vector3> Walk(uint32_t seed) {
        // The sequence of mt19937 is fixed by the C++ standard, while that of the standard
        // distributions is not; the plain remainder below keeps the places of the obstacle the
        // same everywhere.
        std::mt19937 random(seed);
        const auto& route = _terrain.FixedRoutes();
        const auto obstacle = SceneObject::Create("obstacle");
        // Carving cuts a hole into the mesh, so people have to find another way instead of just
        // being pushed aside.
        obstacle->AddComponent<NavMeshObstacle>()->SetCarving(true);
        obstacle->GetTransform()->SetLocalScale(_terrain.TerrainScale());

        std::vector<std::unique_ptr<NavMeshMover>> people;
        for (int i = 0; i < 10; ++i) {
            auto& mover = *people.emplace_back(std::make_unique<NavMeshMover>());
            mover.SetSpeed(c_speed);
            mover.SetAcceleration(60);
            // People come in pairs that swap places: 4 starts on the third cell of the route and 5
            // on the third from the end. The route therefore needs at least five cells.
            const auto place = static_cast<size_t>(i / 2);
            const Vector3 start = At(route[place]), end = At(route[route.size() - 1 - place]);
            mover.Join(i % 2 ? end : start);
            mover.SetDestination(i % 2 ? start : end);
        }
        // Twice the time that the first person's way takes at full speed, plus ten seconds: 110
        // units give 110 / 11 * 2 + 10 = 30.
        const float seconds = people[0]->RemainingDistance() / c_speed * 2 + 10;
        std::vector<Vector3> places;
        for (int second = 0; static_cast<float>(second) < seconds; ++second) {
            // The way is blocked in one second out of three. A new place is drawn each second even
            // while the obstacle is off.
            obstacle->SetActive(second % 3 == 0);
            obstacle->GetTransform()->SetPosition(At(route[random() % route.size()]));
            for (int frame = 0; frame < 30; ++frame) {
                NavMesh::Update(1.0f / 30);
                for (const auto& mover : people) {
                    // Distance alone isn't enough: a path that is cut off by the obstacle can end
                    // close by without reaching the goal.
                    if (mover->RemainingDistance() < 1 && mover->PathStatus() == NavMeshPathStatus::Complete)
                        mover->Leave();
                }
            }
            for (const auto& mover : people) {
                if (mover->IsTakingPart()) places.push_back(mover->NextPosition());
            }
        }
        // Whoever arrived has left, so those still taking part are late. The number belongs to the
        // latest walk.
        late = std::ranges::count_if(people, [](const auto& mover) { return mover->IsTakingPart(); });
        // Removed at once, and followed by an update in which no time passes, so that the obstacle
        // is gone before the next mesh is built.
        DestroyNow(obstacle);
        NavMesh::Update(0);
        return places;
    }
    long late = 0;

private:
    void Put(const Vector3& center, const Vector3& size) {
        const auto object = SceneObject::Create("box", _root);
        object->GetTransform()->SetPosition(center);
        object->AddComponent<BoxCollider>()->SetSize(size);
    }

    const Terrain& _terrain;
    Ptr<SceneObject> _root;
    Bounds _bounds;
    NavMeshInstance _mesh;
};

class NoLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override {}
};

TEST(FloorWalk, LeadsEverybodyToTheOtherEnd) {
    Log::SetHandler(New<NoLog>());  // floors tell of every band that isn't filled
    FloorGenerator floor(std::make_shared<test::SampleMaster>());
    for (const auto& dungeon : test::SampleDungeon::Read()) {
        for (const auto seed : Seeds(1)) {
            SCOPED_TRACE(dungeon.Name + ", seed " + std::to_string(seed));
            floor.SetupParam(dungeon.Request(test::SeedText(seed)));
            floor.Generate();
            FloorScene scene(*floor.Terrain());
            // The character type comes last because its mesh is the one that people walk on below.
            for (const int agentType : {c_party, c_character}) {
                scene.Build(agentType);
                EXPECT_EQ(scene.UnreachableCells(agentType), "") << "for agent type " << agentType;
            }
            const auto places = scene.Walk(seed);
            EXPECT_EQ(scene.late, 0);
            // Starts from a fresh mesh, so that differences in the second walk can't come from
            // changes the first one made to it.
            scene.Build(c_character);
            const auto again = scene.Walk(seed);
            EXPECT_TRUE(std::ranges::equal(places, again, &Vector3::Equals)) << "another way the second time";
        }
    }
    Log::SetHandler(nullptr);
}

}  // namespace
}  // namespace game::battle
