/*
 * Moves an icon along a curve between two points, which are converted anew at each update so that
 * the arc follows them. The flight's progress and the transition flag steer the loop: when the
 * progress passes 1, Disappear plays the closing transition and sets it back to 0, and during a
 * transition the icon rests.
 */
#include "ui/tutorial/UILayoutDragGuide.h"

#include "framework/async/AsyncFlow.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/viewkit/ViewTransition.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutDragGuide> s_dragGuide{"Prefabs/UI/Common/UI_Layout_DragSet_Tutorial"};

Task<Ptr<UILayoutDragGuide>> UILayoutDragGuide::Create(DragPoint start, DragPoint end, Ptr<Canvas> canvas,
                                                       CancellationToken token) {
    // The creation gets an empty token; the caller's goes to Setup and is looked at before each
    // transition.
    return CreateWidget<UILayoutDragGuide>(s_dragGuide.Address(), canvas->GetSceneObject(), {}, start, end,
                                           token);
}

void UILayoutDragGuide::Setup(const DragPoint& start, const DragPoint& end, const CancellationToken& token) {
    _start = start;
    _end = end;
    _token = token;
}

Vector2 UILayoutDragGuide::BezierPoint(Vector2 start, Vector2 end, Vector2 control, float t) {
    t = Maths::Clamp01(t);
    // From (0, 0) to (100, 0) with the control at (50, 400), t = 0.5 gives (25, 200) and (75,
    // 200), and between them (50, 200): half the control's height.
    return Vector2::Lerp(Vector2::Lerp(start, control, t), Vector2::Lerp(control, end, t), t);
}

void UILayoutDragGuide::OnUpdate() {
    if (_isInTransition || !_start.Point || !_end.Point) return;
    const auto from = ScreenPlacement::PointFor(*_dragIcon, _start.Point->Position(), _start.Camera);
    const auto to = ScreenPlacement::PointFor(*_dragIcon, _end.Point->Position(), _end.Camera);
    // Leaving before the progress is raised makes the flight pause here rather than skip ahead.
    if (!from || !to) return;
    const Vector2 start = *from + _startPointOffset, end = *to + _endPointOffset;
    const Vector2 control = Vector2::Lerp(start, end, _lerpPoint) + Vector2{0, _height};

    _bezierParam += Time::Delta() * _speed;
    if (_bezierParam > 1) return AsyncFlow::Run(Disappear());
    const Vector2 point = BezierPoint(start, end, control, _bezierParam);
    _dragIcon->SetLocalPosition({point.x, point.y, 0});
}

Task<> UILayoutDragGuide::PlayAppearanceTransition(bool isAppearing) {
    if (_isInTransition || !_timeLineSchema || _token.IsCancellationRequested()) co_return;
    _isInTransition = true;
    co_await wait::Outcome(_timeLineSchema->AppearanceTransition(isAppearing));
    // Until this is cleared, OnUpdate moves nothing and no other transition can start.
    _isInTransition = false;
}

Task<> UILayoutDragGuide::Disappear() {
    co_await PlayAppearanceTransition(false);
    _bezierParam = 0;
}

}  // namespace game::ui
