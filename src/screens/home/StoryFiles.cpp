#include "screens/home/StoryFiles.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/content/Asset.h"
#include "platform/log/Log.h"

namespace game::screens {

Task<bool> StoryFiles::Exists(std::string address, CancellationToken token) {
    const auto story = co_await assets::ResourceLoader::GetAsset<TextAsset>(address, token, true);
    if (!story)
        Log::Warning("シナリオアセットが存在しませんでした。シナリオを再生せずに進行します。: " + address);
    co_return story != nullptr;
}

}  // namespace game::screens
