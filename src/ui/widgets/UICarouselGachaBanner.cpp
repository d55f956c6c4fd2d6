#include "ui/widgets/UICarouselGachaBanner.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UISnapScrollPager.h"

namespace game::ui {

static const Template<UICarouselGachaBanner> s_carouselGachaBanner{
    "Prefabs/UI/Common/UI_Parts_CarouselGachaBanner"};

void UICarouselGachaBanner::Init() {
    const auto bind = [this](const Ptr<ExButton>& button,
                             std::function<void()> UICarouselGachaBanner::*action) {
        GameUIManager::GetInstance()->SetButtonEvent(button, {this, [this, action] {
                                                                  if (const auto tapped = this->*action)
                                                                      tapped();
                                                              }});
    };
    bind(_leftButton, &UICarouselGachaBanner::OnLeftButtonClicked);
    bind(_rightButton, &UICarouselGachaBanner::OnRightButtonClicked);
}

void UICarouselGachaBanner::SetUpCells(const std::vector<IGachaBannerViewModel>& viewModels,
                                       Ptr<assets::IBannerSource> bannerSource) {
    _viewModels.insert(_viewModels.end(), viewModels.begin(), viewModels.end());
    _centerBanner->SetActive(!_viewModels.empty());
    if (viewModels.empty()) return;
    _centerBanner->Init(std::move(bannerSource));
    SetupTitleFrame(_viewModels.front());
    if (viewModels.size() <= 1) return;
    _pager->CreateDots(static_cast<int>(_viewModels.size()));
    _pager->SetPage(0);
}

// The title comes with its banner.
void UICarouselGachaBanner::SetupTitleFrame(const IGachaBannerViewModel& model) {
    data::UIUtility::SetText(_frameText, model.TitleText);
    _frameText->GetSceneObject()->SetActive(false);
    _centerBanner->Setup(model, [title = Ptr<Label>(_frameText)] {
        if (title) title->GetSceneObject()->SetActive(true);
    });
}

void UICarouselGachaBanner::ChangePage(int index) {
    if (_viewModels.size() <= 1) return;
    SetupTitleFrame(_viewModels.at(index));
    _pager->SetPage(index);
}
void UICarouselGachaBanner::RemovePage(int index) {
    if (index < 0 || index >= static_cast<int>(_viewModels.size())) return;
    _pager->RemovePage(index);
    _viewModels.erase(_viewModels.begin() + index);
    _centerBanner->SetActive(!_viewModels.empty());
}

Task<> UICarouselGachaBanner::PlaySwipeNext(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_switchingRightTimeline, std::move(token));
}
Task<> UICarouselGachaBanner::PlaySwipeBack(CancellationToken token) {
    return TimelineHelper::PlayTimeline(_switchingLeftTimeline, std::move(token));
}
void UICarouselGachaBanner::HideLeftRightButton() {
    for (const auto& button : {_leftButton.Get(), _rightButton.Get()})
        button->GetSceneObject()->SetActive(false);
}
void UICarouselGachaBanner::HidePager() { _pager->GetSceneObject()->SetActive(false); }

}  // namespace game::ui
