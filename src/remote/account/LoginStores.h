/*
 * Names the narrow setters through which AccountManager passes on parts of a login answer without
 * knowing the classes behind them.
 */
#pragma once

#include "data/records/Events.h"
#include "data/records/Notices.h"
#include "data/records/User.h"

// Places that a login fills for features above.
namespace game::remote {

struct INotifyWorldMapFlags {
    virtual ~INotifyWorldMapFlags() = default;
    virtual void SetExistsLoginBonus(bool exists) = 0;
    virtual void SetIsEndRaidQuest(bool isEnd) = 0;
};

struct INotifyWorldMapIds {
    virtual ~INotifyWorldMapIds() = default;
    // Called on each login, also with an empty id when the answer names no season.
    virtual void SetExistsEventSeasonRewardId(std::string id) = 0;  // of a season whose reward waits
};

struct IWorldMapBannerHolder {
    virtual ~IWorldMapBannerHolder() = default;
    virtual void SetBanners(std::vector<data::Banner> banners) = 0;
};

struct IRotationDuelBattleHeldInfoSetupper {
    virtual ~IRotationDuelBattleHeldInfoSetupper() = default;
    // AccountManager passes the optional on untested, so an implementation must handle an empty
    // one.
    virtual void Setup(const std::optional<data::RotationPvpScheduleParameter>& parameter) = 0;
};

struct ITutorialStatusSetter {
    virtual ~ITutorialStatusSetter() = default;
    // May be empty here too.
    virtual void UpdateTutorialStatus(const std::optional<data::TutorialStatus>& status) = 0;
};

}  // namespace game::remote
