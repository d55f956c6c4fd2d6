#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

class RZViewTransitionTimeLineSchema;

// An end of a drag: something on the screen or in the world, with the camera that sees it.
struct DragPoint {
    Ptr<Transform> Point;
    Ptr<platform::Camera> Camera;
};

// Shows how to drag: an icon flies from one point to the other in an arc, again and again, wherever they
// move.
class UILayoutDragGuide final : public Component {
public:
    static Task<Ptr<UILayoutDragGuide>> Create(DragPoint start, DragPoint end, Ptr<Canvas> canvas,
                                               CancellationToken token);
    void Setup(const DragPoint& start, const DragPoint& end, const CancellationToken& token);

    Task<> Appear() { return PlayAppearanceTransition(true); }
    Task<> Disappear();  // and the next flight begins at the start

    static Vector2 BezierPoint(Vector2 start, Vector2 end, Vector2 control, float t);

protected:
    void OnUpdate() override;

private:
    Task<> PlayAppearanceTransition(bool isAppearing);

    Serialized<RZViewTransitionTimeLineSchema> _timeLineSchema{"timeLineSchema", Optional};
    Serialized<Rectangle> _dragIcon{"dragIcon"};
    Serialized<Vector2> _startPointOffset{"startPointOffset"}, _endPointOffset{"endPointOffset"};
    Serialized<float> _speed{"speed", 0.5f};      // flights a second
    Serialized<float> _height{"height", 400.0f};  // of the arc
    Serialized<float> _lerpPoint{"lerpPoint"};    // 0 to 1: over which part of the way it is highest

    DragPoint _start, _end;
    CancellationToken _token;
    float _bezierParam = 0;  // how far the icon has flown, 0 to 1
    bool _isInTransition = false;
};

}  // namespace game::ui
