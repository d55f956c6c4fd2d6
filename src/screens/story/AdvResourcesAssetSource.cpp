/*
 * Loads a story's actors, pictures and films into three caches by name and hands them out later
 * without waiting. Load has to finish before the getters are of use, because they only look into
 * the caches and give null for a name that is absent or not loaded yet. Actors are copied for each
 * call, while pictures and films are shared.
 */
#include "screens/story/AdvResourcesAssetSource.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/draw/Sprite.h"
#include "platform/task/Waits.h"
#include "screens/story/VideoPlayer.h"

namespace game::screens {

using assets::HolderCollectionType;
using script::StoryAssetKind;

Task<> AdvResourcesAssetSource::Load(std::vector<script::StoryAsset> assets, CancellationToken token) {
    std::vector<Task<>> loads;
    for (const auto& [kind, src] : assets) {
        if (src.empty()) continue;
        // Each kind has its own cache; whatever is neither an actor nor a picture is loaded as a
        // film.
        loads.push_back(kind == StoryAssetKind::Actor     ? LoadInto(&_actors, src, token)
                        : kind == StoryAssetKind::Picture ? LoadInto(&_pictures, src, token)
                                                          : LoadInto(&_films, src, token));
    }
    return wait::All(std::move(loads));
}

template <class T>
Task<> AdvResourcesAssetSource::LoadInto(Cache<T>* cache, std::string src, CancellationToken token) {
    // The null entry claims the name before the wait, so a name that occurs twice is loaded once.
    // The second request returns at once, even while the first is still loading. The cache is held
    // by pointer across the wait, so its owner must outlive the load.
    if (!cache->emplace(src, nullptr).second) co_return;
    (*cache)[src] = co_await assets::ResourceLoader::GetAsset<T>(src, token);
}

template <class T>
Ref<T> AdvResourcesAssetSource::Get(const Cache<T>& cache, const std::string& src) {
    const auto found = cache.find(src);
    // A null entry means that the asset is still loading or that its load failed.
    if (found == cache.end() || !found->second) return nullptr;
    return Ref<T>::Share(found->second->GetOriginal(HolderCollectionType::NoCollection));
}

Ptr<SceneObject> AdvResourcesAssetSource::CreateActor(const std::string& src, Ptr<SceneObject> parent) const {
    const auto found = _actors.find(src);
    if (found == _actors.end() || !found->second) return nullptr;
    return found->second->Instantiate(std::move(parent));
}
Ref<Sprite> AdvResourcesAssetSource::GetPicture(const std::string& src) const { return Get(_pictures, src); }
Ref<VideoClip> AdvResourcesAssetSource::GetFilm(const std::string& src) const { return Get(_films, src); }

}  // namespace game::screens
