/*
 * Loads a built-in profile by path and type after a yield that the token can cancel, and throws
 * where none is found rather than return null.
 */
#include "services/bridges/AgentTable.h"

#include "platform/content/Catalogs.h"
#include "platform/task/Waits.h"

namespace game::services {

static const Type& s_agentProfile = DescribedType<AgentProfileAsset>();  // named as a base

Task<Ref<Object>> LoadProfile(std::string path, const Type& type, CancellationToken cancellationToken) {
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    auto profile = LoadBuiltIn(path, type);
    if (!profile) throw FileNotFoundException("file not found.");
    co_return profile;
}

}  // namespace game::services
