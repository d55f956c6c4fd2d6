/*
 * Shows the player's resources in a fixed row of slots. SetViewModel starts Show as a task that
 * can be cancelled; it waits for the end of the frame, loads the pictures of event items, and only
 * then fills the slots. Loaded pictures stay in _icons for later calls until ReleaseResources
 * drops them.
 */
#include "screens/marketplace/MarketplaceHeader.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/template/Template.h"
#include "ui/widgets/ReadOuts.h"

namespace game::screens {

static const ComponentType<UILayoutMarketplaceHeader> s_marketplaceHeader;

void UILayoutMarketplaceHeader::SetViewModel(MarketplaceHeaderViewModel headerViewModel) {
    AsyncFlow::CancellableTaskRun(
        _latest,
        [this, model = std::move(headerViewModel)](CancellationToken token) { return Show(model, token); },
        GetCancellationToken());
}

Task<> UILayoutMarketplaceHeader::Show(MarketplaceHeaderViewModel headerViewModel, CancellationToken token) {
    // Refers to the coroutine's own copy of the model, so it stays valid across the waits below.
    const auto& resources = headerViewModel.Resources;
    co_await wait::Yield(LoopTiming::PostLateUpdateEnd, token);
    std::vector<std::string> pictures;
    for (const auto& resource : resources) {
        if (resource.IsEventItem) pictures.push_back(resource.Icon);
    }
    co_await PreLoadIcon(std::move(pictures), token);

    for (size_t i = 0; i < _headerResources.size(); ++i) {
        const auto& slot = _headerResources[i];
        // With 2 resources and 3 slots the last slot is hidden; resources beyond the slots aren't
        // shown.
        slot->SetActive(i < resources.size());
        if (i >= resources.size()) continue;
        const auto& [value, limit, icon, itemId, isEventItem] = resources[i];
        // Copied at each filling, so OnInfo has to be set before SetViewModel.
        slot->OnInfo = OnInfo;
        if (!isEventItem) {
            slot->Set(value, limit, icon, itemId);
        } else if (const auto picture = _icons.find(icon); picture != _icons.end()) {
            const auto sprite = picture->second->GetOriginal(assets::HolderCollectionType::NoCollection);
            slot->Set(value, limit, Ref<Sprite>::Share(sprite), itemId);
        }
    }
}

Task<> UILayoutMarketplaceHeader::PreLoadIcon(std::vector<std::string> paths, CancellationToken token) {
    std::vector<Task<>> loads;
    for (auto& path : paths) loads.push_back(LoadIconAsync(std::move(path), token));
    co_await wait::All(std::move(loads));
}

Task<> UILayoutMarketplaceHeader::LoadIconAsync(std::string path, CancellationToken token) {
    // Already loaded by an earlier call, so nothing is fetched again.
    if (_icons.contains(path)) co_return;
    auto picture = co_await assets::ResourceLoader::GetAsset<Sprite>(path, token);
    // A cancelled load mustn't put its picture into _icons, which ReleaseResources may have
    // emptied meanwhile.
    token.ThrowIfCancellationRequested();
    // A failed load isn't remembered, so the next call tries it again. If two loads bring the same
    // path, emplace keeps the first.
    if (picture) _icons.emplace(path, std::move(picture));
}

void UILayoutMarketplaceHeader::ReleaseResources() {
    // Cancels first, so that a running Show doesn't fill the map again after it is cleared.
    _latest.Cancel();
    _icons.clear();
}

}  // namespace game::screens
