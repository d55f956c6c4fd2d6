/*
 * Keeps in memory what the map has to announce: flags and an id set through the remote interfaces,
 * and the banners. The holder stores banners as they come, and the collection filters them by time
 * on each request.
 */
#pragma once

#include "data/records/Notices.h"
#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "remote/account/LoginStores.h"

namespace game::world {

// What the map still has to tell the player.
class NotifyWorldMapInfo final : public Object,
                                 public Implements<remote::INotifyWorldMapFlags, remote::INotifyWorldMapIds> {
public:
    bool NeedQuestUpdateConfirm = false;
    bool ExistsLoginBonus = false;
    bool IsEndRaidQuest = false;
    bool ExistsEventSeasonReward = false;
    std::string ExistsEventSeasonRewardId;

    void SetExistsLoginBonus(bool exists) override { ExistsLoginBonus = exists; }
    void SetIsEndRaidQuest(bool isEnd) override { IsEndRaidQuest = isEnd; }
    // Sets the id alone; ExistsEventSeasonReward is a separate value and stays as it was.
    void SetExistsEventSeasonRewardId(std::string id) override { ExistsEventSeasonRewardId = std::move(id); }
};

class WorldMapBannerHolder final : public Object, public Implements<remote::IWorldMapBannerHolder> {
public:
    // Refers to the holder's own list, so the next SetBanners changes what it shows.
    const std::vector<data::Banner>& Banners() const { return _banners; }
    void SetBanners(std::vector<data::Banner> banners) override { _banners = std::move(banners); }

private:
    std::vector<data::Banner> _banners;
};

class WorldMapBannerCollection final : public Object {
public:
    std::vector<data::Banner> GetValidBannerList(const DateTimeOffset& now) const {  // both ends count
        // Works on a copy, so banners dropped for this moment are still there for a later one.
        auto banners = _holder->Banners();
        std::erase_if(banners, [&](const auto& banner) {
            return now < banner.StartAtOffset() || banner.EndAtOffset() < now;
        });
        return banners;
    }

private:
    Inject<WorldMapBannerHolder> _holder;
};

}  // namespace game::world
