#include "screens/worldmap/ReachLatestMainDungeonPlayer.h"

#include "framework/localization/Localization.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/map/LatestMainDungeon.h"

namespace game::screens {

bool WorldMapReachLatestMainDungeonPlayer::IsDue(const std::string& clearMainDungeonId) const {
    return !clearMainDungeonId.empty() && _flag->GetReachLatestMainDungeonFlag() &&
           _latestMainDungeonChecker->IsLatestMainDungeon(clearMainDungeonId) &&
           _local->Load().ReachLatestMainDungeonId != clearMainDungeonId;
}

// Counts as told before it is read, so that it never comes twice.
Task<> WorldMapReachLatestMainDungeonPlayer::PlayReachLatestMainDungeonEffect(
    Parent parent, std::string clearMainDungeonId) {
    if (!IsDue(clearMainDungeonId)) co_return;
    _local->Save({clearMainDungeonId});
    _flag->SetReachLatestMainDungeonFlag(false);
    co_await _confirmDialogPlayer->PlayConfirmDialogAsync(
        parent, Localization::Get("dlg_mes_reach_latest_main_dungeon"));
}

Task<> WorldMapReachLatestMainDungeonPlayer::PlaySeaDangerLevelUpEffect(Parent parent) {
    return _confirmDialogPlayer->PlayConfirmDialogAsync(parent,
                                                        Localization::Get("dlg_sea_danger_level_up_text"));
}

}  // namespace game::screens
