#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/math/Vector2.h"
#include "platform/object/Object.h"

namespace platform {
class Rectangle;
class SceneObject;
class ScrollArea;
}  // namespace platform

namespace game::ui {

// The content of a scroll area whose cells are placed by a list; made when there is none.
Ptr<Rectangle> PrepareListContent(ScrollArea& area);

// The template that is registered for a type of components, or else one with a plain look: "UI/Plain/TYPE".
const std::string& TemplateAddressOf(const Type& type);

// An original for cells of a type, inactive below the list.
struct CellOriginal {
    Ptr<SceneObject> object;
    bool isFitted = false;  // its height follows its widgets, its width is for the list to choose
};
CellOriginal MakeCellOriginal(const Type& cellType, const Ptr<SceneObject>& list,
                              const Ptr<Rectangle>& content);

// Moves a content to a place, evenly over some time.
class ContentScroll {
public:
    void Start(const Ptr<Rectangle>& content, Vector2 target, float seconds);
    void Stop() { _way.reset(); }
    bool IsRunning() const { return _way.has_value(); }
    // The next step; the target once the time is over, which is the last one and left to the caller.
    std::optional<Vector2> Step(const Ptr<Rectangle>& content);

private:
    struct Way {
        Vector2 start, target;
        float elapsed, seconds;
    };
    std::optional<Way> _way;
};

}  // namespace game::ui
