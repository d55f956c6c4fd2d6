/*
 * Loads scene objects ahead of use and holds on to them until Dispose.
 */
#include "battle/flow/InGameModelPreLoader.h"

#include "assets/loader/ResourceLoader.h"

namespace game::battle {

Task<> InGameModelPreLoader::PreLoad(std::string path, CancellationToken cancellationToken) {
    auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>(std::move(path), cancellationToken);
    // A load that yields nothing is passed over, so Dispose meets no null.
    if (content) _contents.push_back(std::move(content));
}

void InGameModelPreLoader::Dispose() {
    for (const auto& content : std::exchange(_contents, {})) content->Dispose();
}

}  // namespace game::battle
