/*
 * Adds to the shared window a panel for characters, a panel for ornaments, the list of ranks and a
 * status switch. Create makes the window from its prefab; one of the two SetData overloads then
 * decides which panel is active, and Show opens the window on it.
 */
#pragma once

#include "screens/status/StatusWindow.h"

namespace platform {
class Label;
}
namespace game::ui {
class UIStatusOrnament;
}

namespace game::screens {

class StatusDetailCharacterStatus;

// Everything about one character or ornament.
class UILayoutStatus final : public StatusWindow {
public:
    static Task<Ptr<UILayoutStatus>> Create(Ptr<SceneObject> parent);
    void Setup() override;

    using LayoutType = data::StatusDetailViewDefine::LayoutType;
    // layoutType chooses between the rank button and the switch. The layout timeline itself is
    // played by Show, from the type in its own model.
    Task<> SetData(data::CharacterVariant variant, const data::LeaderSkill* leaderSkillText,
                   const data::DiscoverySkill* discoverySkillText, const data::Diorama* dioramaMaster,
                   const data::Skill* skillMaster, data::UIStatusModel param, LayoutType layoutType,
                   bool isHideWithLoadingTime, CancellationToken token) override;
    // It takes no layout type, and the rank button is always hidden.
    Task<> SetData(const data::Ornament* master, data::UIStatusModel param, bool isHideWithLoadingTime,
                   CancellationToken token) override;
    void Show(data::StatusDetailViewModel statusDetailViewModel, std::function<void()> onOpened) override;
    void SwitchVisibleStatus(ChangeSwitchState state) override;

protected:
    void ChangeLayout(LayoutType type) override;
    void Clear() override;

private:
    // Played in place of the default layout for GachaPickup, where the prefab has it.
    Serialized<Timeline> _changeGachaPickupLayout{"changeGachaPickupLayout", Optional};
    Serialized<StatusDetailCharacterStatus> _characterStatus{"characterStatus"};
    Serialized<ui::UIStatusOrnament> _ornamentStatus{"ornamentStatus"};
    Serialized<Label> _cv_name{"cv_name"};  // who speaks it
    Serialized<ui::UIButton> _rankButton{"rankButton"};
    // Present only in some prefabs, so each use tests it first.
    Serialized<ui::UIPartsChangeSwitch> _changeStatusSwitch{"changeStatusSwitch", Optional};
};

}  // namespace game::screens
