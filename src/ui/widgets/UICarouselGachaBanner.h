#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/GachaBannerViewModel.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game::assets {
struct IBannerSource;
}

namespace game::ui {

class ExButton;
class UIPartsThumbnail;
class UISnapScrollPager;

// The banner of one gacha at a time, with its title, arrows and dots. The owner decides which one is shown.
class UICarouselGachaBanner final : public CancellationComponent {
public:
    void Init();  // once
    void SetUpCells(const std::vector<IGachaBannerViewModel>& viewModels,
                    Ptr<assets::IBannerSource> bannerSource);
    void ChangePage(int index);
    void RemovePage(int index);  // the banner that is seen stays
    Task<> PlaySwipeNext(CancellationToken token = {});
    Task<> PlaySwipeBack(CancellationToken token = {});
    void HideLeftRightButton();
    void HidePager();

    std::function<void()> OnLeftButtonClicked, OnRightButtonClicked;

private:
    void SetupTitleFrame(const IGachaBannerViewModel& model);

    Serialized<Timeline> _switchingLeftTimeline{"switchingLeftTimeline"};
    Serialized<Timeline> _switchingRightTimeline{"switchingRightTimeline"};
    Serialized<ExButton> _leftButton{"leftButton"}, _rightButton{"rightButton"};
    Serialized<UISnapScrollPager> _pager{"pager"};
    Serialized<UIPartsThumbnail> _centerBanner{"centerBanner"};
    Serialized<Label> _frameText{"frameText"};
    std::vector<IGachaBannerViewModel> _viewModels;
};

}  // namespace game::ui
