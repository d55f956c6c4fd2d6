#pragma once

#include <exception>
#include <optional>

#include "screens/missions/RewardWindows.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::data {
struct VignetteVariant;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::screens {

class PresentDrawWarningDialogPlayer;

// What a mission gives. A member of whoever lets the player take it.
struct MissionReward {
    using Parent = RewardWindows::Parent;

    Task<> ShowDetail(Parent parent, const std::optional<data::VignetteVariant>& reward) const;
    // What the player has got just now, and how much more went to the presents.
    Task<> ShowObtained(Parent parent, std::vector<data::DisplayObtainInfo> obtained,
                        data::ExplorerGetEffectModel effects, int presents) const;
    // Why there was none; who has no room for it may make some. Other failures are passed on. True when the
    // player has looked for room and come back, so that the missions may have changed.
    Task<bool> Explain(std::exception_ptr failure, Parent window) const;
    Task<> ExplainInTab(std::exception_ptr failure, Parent page) const;

private:
    Task<> ExplainOther(std::exception_ptr failure, Parent parent) const;

    RewardWindows _windows;
    InventoryRoom _room;
    Inject<PresentDrawWarningDialogPlayer> _warnings;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
};

}  // namespace game::screens
