#pragma once

#include <map>

#include "assets/loader/ResourceContent.h"
#include "script/story/StoryCommand.h"

namespace platform {
class Sprite;
}

namespace game::screens {

struct VideoClip;

// What a story's commands name: loaded before it begins, so that nobody waits for a picture, and kept until
// it ends. None for what isn't there.
class AdvResourcesAssetSource final : public Object {
public:
    Task<> Load(std::vector<script::StoryAsset> assets, CancellationToken token);

    Ptr<SceneObject> CreateActor(const std::string& src, Ptr<SceneObject> parent) const;  // a copy
    Ref<Sprite> GetPicture(const std::string& src) const;
    Ref<VideoClip> GetFilm(const std::string& src) const;

private:
    template <class T>
    using Cache = std::map<std::string, assets::ResourceContentRef<T>>;
    template <class T>
    static Task<> LoadInto(Cache<T>* cache, std::string src, CancellationToken token);
    template <class T>
    static Ref<T> Get(const Cache<T>& cache, const std::string& src);

    Cache<SceneObject> _actors;
    Cache<Sprite> _pictures;
    Cache<VideoClip> _films;
};

}  // namespace game::screens
