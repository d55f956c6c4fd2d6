#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"

namespace game::script {

// The clock that everything on a story's stage follows.
class StoryTime final : public Object {
public:
    float TimeScale() const { return _timeScale; }  // 1 is real time
    void SetTime(float timeScale);                  // never stands still: 0.01 to 1000
    Event<float>& OnTimeChange() { return _onTimeChange; }

private:
    float _timeScale = 1;
    Event<float> _onTimeChange;
};

}  // namespace game::script
