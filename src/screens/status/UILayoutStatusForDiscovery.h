#pragma once

#include "screens/status/StatusWindow.h"

namespace game::ui {
class UIPictureBookVignetteDetail;
}

namespace game::screens {

// The window about a character or an ornament that the player has just discovered, with what the picture book
// tells of it.
class UILayoutStatusForDiscovery final : public StatusWindow {
public:
    static Task<Ptr<UILayoutStatusForDiscovery>> Create(Ptr<SceneObject> parent);

    Task<> SetData(data::CharacterVariant variant, data::UIStatusModel param, CancellationToken token);
    Task<> SetData(data::CharacterVariant variant, const data::LeaderSkill*, const data::DiscoverySkill*,
                   const data::Diorama*, const data::Skill*, data::UIStatusModel param,
                   data::StatusDetailViewDefine::LayoutType, bool, CancellationToken token) override;
    Task<> SetData(const data::Ornament* master, data::UIStatusModel param, bool isHideWithLoadingTime,
                   CancellationToken token) override;

private:
    Task<> ShowDiscovered(Subject subject, data::UIStatusModel param, CancellationToken token);

    Serialized<ui::UIPictureBookVignetteDetail> _pictureBookVignetteDetail{"pictureBookVignetteDetail"};
};

}  // namespace game::screens
