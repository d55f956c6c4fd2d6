#pragma once

#include <functional>

#include "battle/ai/Target.h"
#include "battle/control/VirtualPad.h"
#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "ui/tutorial/TutorialGuideProvider.h"

namespace game::ui {
class RZUICanvas;
}

// What the lessons in a fight have in common.
namespace game::screens {

// From one point of the canvas to another.
struct Line {
    Vector2 from, to;

    // Across the way from a to b, at a share of it.
    static Line Across(Vector2 a, Vector2 b, float rate, float length);
};

// Windows and a hand over the fight. Guides stay long enough to be read, however soon the player acts.
class LessonGuides final : public Object {
public:
    static constexpr float WindowDelayTime = 2, TapIconDelayTime = 1;  // seconds at least

    Vector2 ConvertUIPosition(const Vector3& worldPosition) const;  // on the system canvas
    float IconDownReferencePointY() const;                          // where the player's thumb is

    // Whoever waits for the player has him to himself: all that is shown goes, and what others would show
    // waits or is left out, until he lets go.
    [[nodiscard]] AutoReleaseHandle TakeAttention();
    bool HasAttention() const { return _hasAttention; }

    // For him who has the player's attention. Two never stand at once: the one before goes.
    Task<ui::TutorialGuideHandlerRef> ShowWindow(std::string name, Vector2 place, CancellationToken token);

    // A hand shows the way until the player touches the pad. The first time the pad waits for both.
    Task<> WaitForSwipe(std::string windowName, Vector2 player, Vector2 target, CancellationToken token);
    Task<> WaitForFirstTap(Vector2 windowPlace, Vector2 player, std::function<void()> onShown,
                           CancellationToken token);

    // Follows something for a moment: until it isn't wanted any more, and as long as it takes to read.
    Task<> ShowWindowWhile(std::string windowName, std::function<std::optional<Vector3>()> place,
                           CancellationToken token);

    static void Place(ui::TutorialGuideHandler& guide, Vector2 place) {
        guide.UpdateOffset({place.x, place.y, 0});
    }

    static constexpr const char* Folder = "Prefabs/UI/Common/UI_Layout_IngameTutorial_";

private:
    Vector2 AboveButtons(Vector2 place) const;
    Task<ui::TutorialGuideHandlerRef> Show(std::string name, Vector2 place, std::function<bool()> isWanted,
                                           CancellationToken token);
    void CloseWindow();

    using Hand = std::shared_ptr<ui::VirtualPadTutorialGuideHandler>;
    using Movement = std::function<Task<>(Hand, CancellationToken)>;

    Task<> WaitWithHand(std::string windowName, Vector2 windowPlace, Vector2 handPlace, Movement move,
                        CancellationToken token, std::function<void()> onShown = nullptr);
    Task<> WaitTapFromTapProcess(CancellationToken token);
    Task<> SwipeForEver(Hand hand, Line way, CancellationToken token);
    Task<> CircleForEver(Hand hand, Vector2 centre, CancellationToken token);

    std::weak_ptr<ui::TutorialGuideHandler> _window;
    std::weak_ptr<ui::VirtualPadTutorialGuideHandler> _hand;
    bool _hasAttention = false;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas"};
    Inject<battle::IVirtualPad> _virtualPad;
};

}  // namespace game::screens
