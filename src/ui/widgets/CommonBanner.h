#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace game::assets {
class BannerLoader;
struct IBannerSource;
}  // namespace game::assets

namespace game::ui {

// Shows pictures of the banner host, in the player's language.
class CommonBannerLoader final : public Component {
public:
    using Action = std::function<void()>;

    void Inject(Ptr<assets::IBannerSource> bannerSource);
    void LoadBannerFromServer(const std::string& path, Action onSuccess, Action onFailure);
    void LoadBannerFromServer(const std::string& path, Action completion = nullptr) {
        LoadBannerFromServer(path, completion, completion);
    }
    void LoadDungeonScreenshotFromServer(const std::string& path, Action onSuccess, Action onFailure);
    void LoadDungeonScreenshotFromServer(const std::string& path, Action completion = nullptr) {
        LoadDungeonScreenshotFromServer(path, completion, completion);
    }
    void Clear();

private:
    Serialized<assets::BannerLoader> _bannerLoader{"bannerLoader", Optional};
};

// A banner with an indicator in its place until it has come.
class UIPartsCommonBanner final : public CancellationComponent {
public:
    void Init(Ptr<assets::IBannerSource> bannerSource);
    void Setup(std::string bannerPath, bool autoShowBanner = true);
    Task<> SyncSetup(std::string bannerPath, bool autoShowBanner = true, CancellationToken token = {});
    void ShowBanner() { Show(true); }

    std::function<void()> OnSuccessLoad;
    std::function<void()> OnFailedLoad;

private:
    void Show(bool isLoaded);

    Serialized<SceneObject> _bannerRoot{"bannerRoot"};
    Serialized<CommonBannerLoader> _commonBannerLoader{"commonBannerLoader", Optional};
    Serialized<SceneObject> _loadingBanner{"loadingBanner"};
    std::shared_ptr<bool> _latest;  // whether the load that was asked for last has ended
};

}  // namespace game::ui
