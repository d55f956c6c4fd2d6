#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/scene/SceneObject.h"

namespace game::ui {

// On the view of a window: while it is shown, the back key reaches only those who came with the window or
// later, and only they can hold it off. Whatever lies below stays, even when the window itself has no answer.
class BackKeyCover final : public Component {
public:
    static void Prepare(SceneObject& view);         // before the view's own handlers are registered
    static void Put(const Ptr<SceneObject>& view);  // it is a window

    static void NoteRegistration(const std::string& cancelId);
    static bool IsCovered(const std::string& cancelId);
    static bool IsAnyWindowOpen();

    static void NoteHolds(int count);  // how many keep the key off at the moment
    static bool IsHeldOff();           // from what is seen on top

protected:
    void OnDestroyed() override;

private:
    static bool IsCovered(int64_t number);

    int64_t _lastBelow = 0;  // the latest number before those of the view
};

}  // namespace game::ui
