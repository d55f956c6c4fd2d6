#include "screens/training/UIPartsGuideBalloon.h"

#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const Template<UIPartsGuideBalloon> s_guideBalloon{
    "Prefabs/UI/OutGame/Training/UI_Parts_GuideBalloon"};

bool UIPartsGuideBalloon::IsHided() const { return _canvasGroup->Alpha() == 0; }
bool UIPartsGuideBalloon::IsPlaying() const {
    return ui::TimelineHelper::IsPlayingTimeline(_appear) ||
           ui::TimelineHelper::IsPlayingTimeline(_disappear);
}

Task<> UIPartsGuideBalloon::PlayShow(CancellationToken token) {
    if (!IsHided() && !IsPlaying()) return {};
    ui::TimelineHelper::StopTimeline(_disappear);
    return ui::TimelineHelper::PlayTimeline(_appear, GetCancellationToken(), false, std::move(token));
}
Task<> UIPartsGuideBalloon::PlayHide(CancellationToken token) {
    if (IsHided() && !IsPlaying()) return {};
    ui::TimelineHelper::StopTimeline(_appear);
    return ui::TimelineHelper::PlayTimeline(_disappear, GetCancellationToken(), false, std::move(token));
}

void UIPartsGuideBalloon::ToScreenPoint(const Ptr<Camera>& sceneCamera, const Vector3& worldPosition) {
    const auto balloon = RectangleOf(*this);
    const auto point = ui::ScreenPlacement::PointFor(*balloon, worldPosition, sceneCamera);
    balloon->SetAnchoredPosition(point.value_or(Vector2()) + _offset);
}

void UIPartsGuideBalloon::SetMessage(const std::string& message) { _message->SetText(message); }

}  // namespace game::screens
