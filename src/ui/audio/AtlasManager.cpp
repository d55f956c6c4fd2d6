/*
 * Answers requests for sprite atlases by loading the atlas of that name and handing it to the
 * callback that came with the request. Loaded atlases stay in a map that GetSprite reads without
 * loading anything, so a sprite is found only once its atlas has come. On destruction the
 * subscription is dropped before the map is emptied.
 */
#include "ui/audio/AtlasManager.h"

#include "assets/loader/ResourceLoader.h"

namespace game::ui {

static constexpr const char* c_atlasFolder = "UIExternal/UI/Atlas/";

static Ptr<SpriteAtlas> AtlasOf(const assets::ResourceContentRef<SpriteAtlas>& content) {
    return content->GetOriginal(assets::HolderCollectionType::NoCollection);
}

void AtlasManager::OnStarted() {
    _requests = SpriteAtlas::Requested().Subscribe(
        this, [this](const std::string& name, const Callback& callback) { AtlasRequested(name, callback); });
}
void AtlasManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    _requests.Dispose();
    Clear();
}

void AtlasManager::AtlasRequested(const std::string& atlasName, const Callback& callback) {
    LoadAtlas(atlasName, callback).Forget();
}

// The name and the callback are taken by value because they must outlive the wait. An empty name
// or a failed load ends without calling the callback.
Task<> AtlasManager::LoadAtlas(std::string atlasName, Callback callback) {
    if (atlasName.empty()) co_return;
    if (!_atlasInfos.contains(atlasName)) {
        auto loaded = co_await assets::ResourceLoader::GetAsset<SpriteAtlas>(c_atlasFolder + atlasName,
                                                                             GetCancellationToken());
        // The manager may be gone after the wait, so this comes before the map is touched.
        if (!loaded || !IsAlive()) co_return;
        // A second load that ran beside it gives its own back.
        _atlasInfos.emplace(atlasName, std::move(loaded));
    }
    if (callback) callback(AtlasOf(_atlasInfos.at(atlasName)));
}

Ref<Sprite> AtlasManager::GetSprite(const std::string& atlasName, const std::string& spriteName) const {
    const auto found = _atlasInfos.find(atlasName);
    const auto atlas = found == _atlasInfos.end() ? nullptr : AtlasOf(found->second);
    return atlas ? atlas->Find(spriteName) : nullptr;
}

void AtlasManager::Clear() { _atlasInfos.clear(); }

}  // namespace game::ui
