#include "ui/audio/HeardTaps.h"

#include "platform/scene/SceneObject.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/audio/UIButtonSePlayer.h"

namespace game::ui {

int64_t HeardTaps::s_sounds = 0;

void HeardTaps::Follow(const Ptr<SceneObject>& widget, const std::function<void()>& action) {
    const Ptr<UIButtonSePlayer> own = widget->GetComponent<UIButtonSePlayer>();
    const int64_t sounds = s_sounds;
    action();
    if (s_sounds != sounds || (own && own->IsOn())) return;
    own ? own->PlaySe() : PlaySystemSe("sys_tap_01");  // a button that its tap has hidden is silent itself
}

}  // namespace game::ui
