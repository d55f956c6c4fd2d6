#include "ui/layouts/RankGauge.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/ReadOuts.h"

namespace game::ui {

RECORDS(RankIconData)
static const ComponentType<UIPartsRankGauge> s_rankGauge;
static const ComponentType<UIPartsRankIcon> s_rankIcon;
static const ComponentType<UISlicedBar> s_slicedBar;

void UIPartsRankIcon::SetIcon(EnumRankIconType rankIconType) {
    const auto& icons = _rankIconData.Get();
    const auto found = std::ranges::find(icons, rankIconType, &RankIconData::RankIconType);
    if (found != icons.end() && !found->RankIconSprite.empty())
        AsyncFlow::Run(_picture.Load(_rankIcon, found->RankIconSprite, GetCancellationToken()));
}

static void SetActive(const Ptr<Label>& text, bool isActive) { text->GetSceneObject()->SetActive(isActive); }

void UIPartsRankGauge::SetGaugeRate(float rate) { _gauge->SetRate(rate); }
void UIPartsRankGauge::SetAddPoint(std::string_view point) { data::UIUtility::SetText(_addPoint, point); }
void UIPartsRankGauge::SetSubPoint(std::string_view point) { data::UIUtility::SetText(_subPoint, point); }
void UIPartsRankGauge::SetNextPoint(std::string_view nextPoint) {
    data::UIUtility::SetText(_nextPoint, nextPoint);
}
void UIPartsRankGauge::SetTotalPoint(std::string_view totalPoint) {
    data::UIUtility::SetText(_totalPoint, totalPoint);
}
void UIPartsRankGauge::SetCurrentRankName(std::string_view rankName) {
    data::UIUtility::SetText(_currentRankName, rankName);
}
void UIPartsRankGauge::SetActiveAddPoint(bool isActive) { SetActive(_addPoint, isActive); }
void UIPartsRankGauge::SetActiveSubPoint(bool isActive) { SetActive(_subPoint, isActive); }
void UIPartsRankGauge::SetActiveNextPoint(bool isActive) { SetActive(_nextPoint, isActive); }
void UIPartsRankGauge::SetActiveCurrentRank(bool isActive) { _currentRank->SetActive(isActive); }

void UISlicedBar::Setup(float rate) { _gauge->SetWidth(_gaugeBase->Width() * rate); }

}  // namespace game::ui
