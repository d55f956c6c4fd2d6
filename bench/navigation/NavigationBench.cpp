#include <DetourCrowd.h>
#include <benchmark/benchmark.h>
#include <time.h>

#include <random>
#include <thread>

#include "platform/navigation/NavMeshBuilder.h"
#include "platform/navigation/NavMeshMover.h"
#include "platform/navigation/NavMeshTiles.h"
#include "platform/task/FrameLoop.h"

// Each question goes to the program's meshes and to Detour directly, on the same polygons; the ratio of the
// two counts.
namespace platform {
namespace {

constexpr float c_size = 150;

NavMeshSource BoxAt(const Vector3& center, const Vector3& size, float yaw) {
    NavMeshSource source;
    source.transform = Matrix4x4::TRS(center, Quaternion::Euler(0, yaw, 0), Vector3::One);
    source.size = size;
    return source;
}

// About 10,000 polygons between turned blocks.
struct Field {
    NavMeshBuildSettings settings;
    Ref<NavMeshData> data;
    NavMeshInstance instance;
    std::vector<std::pair<Vector3, Vector3>> ways;

    Field() {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> place(-c_size / 2, c_size / 2);
        std::vector<NavMeshSource> sources{BoxAt({0, -0.5f, 0}, {c_size, 1, c_size}, 0)};
        for (int i = 0; i < 3000; ++i)
            sources.push_back(BoxAt({place(random), 1, place(random)}, {1, 2, 1}, place(random)));
        settings.tileSize = 128;
        data = NavMeshBuilder::Build(settings, sources, {{}, {c_size, 10, c_size}});
        instance = NavMesh::Add(data);
        while (ways.size() < 256) {
            const Vector3 from{place(random), 0, place(random)}, to{place(random), 0, place(random)};
            if (NavMesh::CalculatePath(from, to, {}).status == NavMeshPathStatus::Complete)
                ways.emplace_back(from, to);
        }
    }
};
Field& TheField() {
    static Field* s_field = new Field();
    return *s_field;
}

struct Plain {
    dtNavMeshQuery query;
    dtQueryFilter filter;
    dtPolyRef polygons[4096];
    float corners[4096 * 3];

    Plain() { query.init(&TheField().data->Tiles().Mesh(), 32768); }
    dtPolyRef Nearest(const Vector3& point, const Vector3& extents, Vector3& on) {
        dtPolyRef polygon = 0;
        query.findNearestPoly(&point.x, &extents.x, &filter, &polygon, &on.x);
        return polygon;
    }
};

template <class F>
void EachWay(benchmark::State& state, F&& f) {
    const auto& ways = TheField().ways;
    size_t i = 0;
    for (auto _ : state) {
        const auto& [from, to] = ways[i++ % ways.size()];
        f(from, to);
    }
    state.counters["polygons"] = TheField().data->Tiles().PolygonCount();
}

void NearestPoint(benchmark::State& state) {
    EachWay(state, [](const Vector3& from, const Vector3&) {
        benchmark::DoNotOptimize(NavMesh::SamplePosition(from, 5, {}));
    });
}
void NearestPointDetour(benchmark::State& state) {
    Plain plain;
    EachWay(state, [&](const Vector3& from, const Vector3&) {
        Vector3 on;
        benchmark::DoNotOptimize(plain.Nearest(from, {5, 5, 5}, on));
    });
}
BENCHMARK(NearestPoint);
BENCHMARK(NearestPointDetour);

void Ray(benchmark::State& state) {
    EachWay(state, [](const Vector3& from, const Vector3& to) {
        NavMeshHit hit;
        benchmark::DoNotOptimize(NavMesh::Raycast(from, to, hit, {}));
    });
}
void RayDetour(benchmark::State& state) {
    Plain plain;
    EachWay(state, [&](const Vector3& from, const Vector3& to) {
        Vector3 on;
        const dtPolyRef polygon = plain.Nearest(from, {0.5f, 2, 0.5f}, on);
        float share, normal[3];
        int count;
        plain.query.raycast(polygon, &on.x, &to.x, &plain.filter, &share, normal, plain.polygons, &count,
                            4096);
        benchmark::DoNotOptimize(share);
    });
}
BENCHMARK(Ray);
BENCHMARK(RayDetour);

void Path(benchmark::State& state) {
    EachWay(state, [](const Vector3& from, const Vector3& to) {
        benchmark::DoNotOptimize(NavMesh::CalculatePath(from, to, {}));
    });
}
void PathDetour(benchmark::State& state) {
    Plain plain;
    EachWay(state, [&](const Vector3& from, const Vector3& to) {
        Vector3 start, end;
        const dtPolyRef first = plain.Nearest(from, {0.5f, 2, 0.5f}, start),
                        last = plain.Nearest(to, {0.5f, 2, 0.5f}, end);
        int count = 0, corners = 0;
        plain.query.findPath(first, last, &start.x, &end.x, &plain.filter, plain.polygons, &count, 4096);
        plain.query.findStraightPath(&start.x, &end.x, plain.polygons, count, plain.corners, nullptr, nullptr,
                                     &corners, 4096);
        benchmark::DoNotOptimize(corners);
    });
}
BENCHMARK(Path);
BENCHMARK(PathDetour);

// Agents that always have somewhere to go; the time is that of one step of all.
constexpr float c_delta = 1.0f / 60;
constexpr float c_near = 20;
constexpr int c_stepsPerWay = 240;

// They walk in groups of five, as many as there are: how crowded it is doesn't depend on their number.
Vector3 StartOf(int agent) {
    const Vector3 place = TheField().ways[static_cast<size_t>(agent / 5)].first;
    return NavMesh::SamplePosition(place + Vector3{static_cast<float>(agent % 5), 0, 0}, 5, {})->position;
}
Vector3 TargetOf(int agent) {
    const auto& [from, to] = TheField().ways[static_cast<size_t>(agent / 5)];
    return Vector3::MoveTowards(from, to, c_near);
}

// What else happens in a frame. Without it, the processor knows the few turns of a few agents by heart, and
// each of them seems to cost less than one of many.
void RestOfFrame(std::minstd_rand& random) {
    const auto& ways = TheField().ways;
    for (int i = 0; i < 200; ++i) {
        const auto& [from, to] = ways[random() % ways.size()];
        NavMeshHit hit;
        benchmark::DoNotOptimize(NavMesh::Raycast(from, to, hit, {}));
        benchmark::DoNotOptimize(NavMesh::SamplePosition(from, 5, {}));
    }
}

// Sends all agents there and back with send(agent, target).
template <class Send, class Step>
void WalkAbout(benchmark::State& state, const Send& send, const Step& walk) {
    const auto count = static_cast<int>(state.range(0));
    std::minstd_rand random;
    int step = 0;
    for (auto _ : state) {
        if (step % c_stepsPerWay == 0) {
            const bool isLeaving = step / c_stepsPerWay % 2 == 0;
            for (int i = 0; i < count; ++i) send(i, isLeaving ? TargetOf(i) : StartOf(i));
            for (int i = 0; i < 20; ++i) walk();  // the ways are planned a few at a time
        }
        ++step;
        RestOfFrame(random);
        const auto start = std::chrono::steady_clock::now();
        walk();
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(time.count());
    }
    state.counters["each"] = benchmark::Counter(
        count, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

void Agents(benchmark::State& state) {
    std::vector<std::unique_ptr<NavMeshMover>> agents;
    for (int i = 0; i < state.range(0); ++i) {
        agents.push_back(std::make_unique<NavMeshMover>());
        agents.back()->Join(StartOf(i));
    }
    WalkAbout(
        state, [&](int i, const Vector3& target) { agents[static_cast<size_t>(i)]->SetDestination(target); },
        [] { NavMesh::Update(c_delta); });
}
void AgentsDetour(benchmark::State& state) {
    dtCrowd crowd;
    crowd.init(256, 0.6f, const_cast<dtNavMesh*>(&TheField().data->Tiles().Mesh()));
    dtCrowdAgentParams params = {};
    params.radius = 0.5f;
    params.height = 2;
    params.maxAcceleration = 8;
    params.maxSpeed = 3.5f;
    params.collisionQueryRange = 6;
    params.pathOptimizationRange = 15;
    params.separationWeight = 2;
    params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_OPTIMIZE_VIS |
                         DT_CROWD_OPTIMIZE_TOPO;
    for (int i = 0; i < state.range(0); ++i) {
        const Vector3 start = StartOf(i);
        crowd.addAgent(&start.x, &params);
    }
    Plain plain;
    WalkAbout(
        state,
        [&](int i, const Vector3& target) {
            Vector3 on;
            const dtPolyRef polygon = plain.Nearest(target, {5, 5, 5}, on);
            crowd.requestMoveTarget(i, polygon, &on.x);
        },
        [&] { crowd.update(c_delta, nullptr); });
}
BENCHMARK(Agents)->Arg(10)->Arg(50)->Arg(100)->Arg(200)->Iterations(c_stepsPerWay * 4)->UseManualTime();
BENCHMARK(AgentsDetour)->Arg(10)->Arg(100)->Arg(200)->Iterations(c_stepsPerWay * 4)->UseManualTime();

double SecondsOf(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// A dungeon floor of 40 x 40 cells, each with a wall or a floor box; the share is the main thread's part of
// all work.
void RebuildFloor(benchmark::State& state) {
    std::mt19937 random(3);
    std::vector<NavMeshSource> floors[2];
    for (auto& sources : floors) {
        for (int cell = 0; cell < 1600; ++cell) {
            const Vector3 place{static_cast<float>(cell % 40), -0.5f, static_cast<float>(cell / 40)};
            sources.push_back(BoxAt(place, Vector3::One, 0));
            if (random() % 6 == 0) sources.push_back(BoxAt(place + Vector3{0, 1.5f, 0}, {1, 2, 1}, 0));
        }
    }
    const auto data = New<NavMeshData>(0);
    const auto instance = NavMesh::Add(data);
    double own = 0, all = 0;
    int round = 0;
    for (auto _ : state) {
        const double ownStart = SecondsOf(CLOCK_THREAD_CPUTIME_ID),
                     allStart = SecondsOf(CLOCK_PROCESS_CPUTIME_ID);
        const auto task =
            NavMeshBuilder::UpdateAsync(data, {}, floors[++round % 2], {{20, 0, 20}, {21.3f, 3, 21.3f}});
        while (!task.IsCompleted()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            FrameLoop::RunFrame(c_delta);
        }
        own += SecondsOf(CLOCK_THREAD_CPUTIME_ID) - ownStart;
        all += SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - allStart;
    }
    state.counters["main_share"] = own / all;
    state.counters["all_ms"] = all * 1000 / round;
}
BENCHMARK(RebuildFloor)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace platform
