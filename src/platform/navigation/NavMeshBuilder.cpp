/*
 * Builds navigation tiles from sources and puts them into a mesh. InputFor gathers the input,
 * BuildTiles computes a result from it, the world's cuts and the tiles' present state, Apply
 * installs that, and OnRebuilt tells the world. Build is an Update of a new mesh, while
 * UpdateAsync can run the computation on a worker and makes updates of one mesh wait for each
 * other.
 */
#include "platform/navigation/NavMeshBuilder.h"

#include "platform/navigation/NavMeshTiles.h"
#include "platform/navigation/NavMeshWorld.h"
#include "platform/task/Waits.h"

namespace platform {
namespace {

std::shared_ptr<detail::NavMeshInput> InputFor(const NavMeshData& data, const NavMeshBuildSettings& settings,
                                               const std::vector<NavMeshSource>& sources,
                                               const Bounds& localBounds) {
    // Shared, so that copies of the build closure refer to one input instead of copying all
    // pieces.
    auto input = std::make_shared<detail::NavMeshInput>();
    input->settings = settings;
    input->localBounds = localBounds;
    input->position = data.Position();
    input->rotation = data.Rotation();
    input->pieces.reserve(sources.size());
    for (const auto& source : sources) input->pieces.emplace_back(source);
    return input;
}

}  // namespace

Ref<NavMeshData> NavMeshBuilder::Build(const NavMeshBuildSettings& settings,
                                       const std::vector<NavMeshSource>& sources, const Bounds& localBounds,
                                       const Vector3& position, const Quaternion& rotation) {
    auto data = New<NavMeshData>(settings.agentTypeId, position, rotation);
    Update(*data, settings, sources, localBounds);
    return data;
}

void NavMeshBuilder::Update(NavMeshData& data, const NavMeshBuildSettings& settings,
                            const std::vector<NavMeshSource>& sources, const Bounds& localBounds) {
    auto& world = detail::NavMeshWorld::Get();
    data.Tiles().Apply(detail::BuildTiles(InputFor(data, settings, sources, localBounds), world.Cuts(),
                                          data.Tiles().State()));
    // Comes after Apply, so that the world finds the new tiles in place.
    world.OnRebuilt(data);
}

Task<> NavMeshBuilder::UpdateAsync(Ptr<NavMeshData> data, NavMeshBuildSettings settings,
                                   std::vector<NavMeshSource> sources, Bounds localBounds,
                                   CancellationToken token) {
    token.ThrowIfCancellationRequested();
    // Its destructor takes the number out of the queue on each way out, also by exception or
    // cancellation. A number left at the front would hold up all later updates. The mesh may be
    // gone by then, hence the check.
    struct Turn {
        Ptr<NavMeshData> data;
        int number;
        ~Turn() {
            if (data.Get()) std::erase(data->_updates, number);
        }
    } turn{data, ++data->_lastUpdate};
    // Whoever is at the front may build. With 1, 2 and 3 queued, 2 waits until 1 is erased; if 2
    // is cancelled while waiting, 3 follows 1.
    data->_updates.push_back(turn.number);
    while (data && data->_updates.front() != turn.number) co_await wait::Yield(LoopTiming::Update, token);
    // The wait also ends when the mesh is destroyed, so this has to come before it is used again.
    if (!data) throw OperationCanceledException("The navigation mesh is gone");

    auto& world = detail::NavMeshWorld::Get();
    // Captured only once the turn has come, so the state includes what the update before it
    // applied. Everything is held by value, as the closure may run on another thread.
    const auto build = [input = InputFor(*data, settings, sources, localBounds), cuts = world.Cuts(),
                        state = data->Tiles().State(), token] {
        return std::make_shared<detail::NavMeshResult>(
            detail::BuildTiles(input, cuts, state, [&token] { return token.IsCancellationRequested(); }));
    };
    std::shared_ptr<detail::NavMeshResult> result;
    if (Time::IsVirtual()) {
        result = build();  // in virtual time, the frame in which it ends doesn't depend on the machine
        co_await wait::Yield(LoopTiming::Update, token);
    } else {
        result = co_await wait::OnWorker(build, token);
    }
    // The mesh can disappear during the wait for the result, so the check is repeated before
    // anything is applied.
    if (!data) throw OperationCanceledException("The navigation mesh is gone");
    // Until here the mesh's tiles are untouched, so leaving earlier keeps the old ones.
    data->Tiles().Apply(std::move(*result));
    world.OnRebuilt(*data);
}

}  // namespace platform
