#pragma once

#include <map>

#include "assets/loader/ResourceContent.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/draw/Sprite.h"
#include "platform/template/Serialized.h"
#include "screens/marketplace/MarketplaceViewModels.h"

namespace game::ui {
class UIHeaderResource;
}

namespace game::screens {

// How much the player has of what can be paid with here.
class UILayoutMarketplaceHeader final : public CancellationComponent {
public:
    // At the end of the frame. The latest call counts.
    void SetViewModel(MarketplaceHeaderViewModel headerViewModel);
    void ReleaseResources();

    std::function<void(const std::string& itemId)> OnInfo;

private:
    Task<> Show(MarketplaceHeaderViewModel headerViewModel, CancellationToken token);
    Task<> PreLoadIcon(std::vector<std::string> paths, CancellationToken token);
    Task<> LoadIconAsync(std::string path, CancellationToken token);

    Serialized<std::vector<ui::UIHeaderResource>> _headerResources{"headerResources"};
    std::map<std::string, assets::ResourceContentRef<Sprite>> _icons;  // of events' items
    AsyncFlow::CancellableTaskTokenSource _latest;
};

}  // namespace game::screens
