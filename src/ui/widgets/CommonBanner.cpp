#include "ui/widgets/CommonBanner.h"

#include "assets/image/BannerLoader.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<CommonBannerLoader> s_bannerLoader;
static const ComponentType<UIPartsCommonBanner> s_banner;

// Loader

void CommonBannerLoader::Inject(Ptr<assets::IBannerSource> bannerSource) {
    if (_bannerLoader) _bannerLoader->Inject(std::move(bannerSource));
}
void CommonBannerLoader::LoadBannerFromServer(const std::string& path, Action onSuccess, Action onFailure) {
    if (!_bannerLoader) return;
    _bannerLoader->LoadBanner(
        LocalizeUtility::CreateFilePathWithLanguageSuffix(path, Locales::Selected().Code),
        assets::ImageTransitionStrategy::Default, std::move(onSuccess), std::move(onFailure));
}
void CommonBannerLoader::LoadDungeonScreenshotFromServer(const std::string& path, Action onSuccess,
                                                         Action onFailure) {
    if (!_bannerLoader) return;
    _bannerLoader->LoadDungeonScreenshot(path, assets::ImageTransitionStrategy::Default, std::move(onSuccess),
                                         std::move(onFailure));
}
void CommonBannerLoader::Clear() {
    if (_bannerLoader) _bannerLoader->Clear();
}

// Banner

void UIPartsCommonBanner::Init(Ptr<assets::IBannerSource> bannerSource) {
    if (_commonBannerLoader) _commonBannerLoader->Inject(std::move(bannerSource));
}

void UIPartsCommonBanner::Show(bool isLoaded) {
    if (_bannerRoot) _bannerRoot->SetActive(isLoaded);
    if (_loadingBanner) _loadingBanner->SetActive(!isLoaded);
}

void UIPartsCommonBanner::Setup(std::string bannerPath, bool autoShowBanner) {
    AsyncFlow::Run(SyncSetup(std::move(bannerPath), autoShowBanner, GetCancellationToken()));
}

Task<> UIPartsCommonBanner::SyncSetup(std::string bannerPath, bool autoShowBanner, CancellationToken token) {
    Show(false);
    const auto isDone = _latest = std::make_shared<bool>(false);
    if (bannerPath.empty() || !_commonBannerLoader) co_return;
    const auto end = [this, self = Ptr<UIPartsCommonBanner>(this), isDone, autoShowBanner,
                      token](std::function<void()> UIPartsCommonBanner::*told) {
        return [=, this] {
            *isDone = true;
            if (!self || token.IsCancellationRequested()) return;
            if (autoShowBanner && _latest == isDone) ShowBanner();
            if (const auto& tell = this->*told) tell();
        };
    };
    _commonBannerLoader->LoadBannerFromServer(bannerPath, end(&UIPartsCommonBanner::OnSuccessLoad),
                                              end(&UIPartsCommonBanner::OnFailedLoad));
    co_await wait::Until([isDone] { return *isDone; }, LoopTiming::Update, token);
}

}  // namespace game::ui
