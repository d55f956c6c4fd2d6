/*
 * Holds one flag for each menu entry, read and written directly by its users, and starts with no
 * marks. SetBadgeFromServer replaces the flags the server knows about, so an answer can clear a
 * mark as well as set one, and leaves the rest alone.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "remote/worldmap/WorldMapModels.h"
#include "ui/common/CommonPresentReceiver.h"

namespace game::world {

// Which entries of the home screen's menus have a mark.
class WorldMapBadgeCollection final : public Object, public Implements<ui::IWorldMapBadgeSetter> {
public:
    bool InformationBadge = false;
    bool PresentBadge = false;
    bool MissionBadge = false;
    bool FriendBadge = false;
    bool ShopBadge = false;
    bool PictureBookBadge = false;
    bool GachaBadge = false;
    bool DigMileageBadge = false;
    bool TradeBadge = false;
    bool ExplorerTrainingBadge = false;
    bool SevenDaysMissionBadge = false;
    bool TrainingBadge = false;
    bool ArenaBadge = false;
    bool EngagementBadge = false;
    bool TermEventMissionBadge = false;
    bool QuickDigBadge = false;

    // Lets code that knows only the interface change this one flag between two answers.
    void SetPresentBadge(bool isShown) override { PresentBadge = isShown; }
    // The others are the client's own to decide.
    void SetBadgeFromServer(const remote::WorldMapBadge& badge) {
        InformationBadge = badge.InformationBadge;
        PresentBadge = badge.PresentBadge;
        MissionBadge = badge.MissionBadge;
        FriendBadge = badge.FriendBadge;
        GachaBadge = badge.GachaBadge;
        DigMileageBadge = badge.DigMileageBadge;
        TradeBadge = badge.TradeBadge;
        SevenDaysMissionBadge = badge.SevenDayMissionBadge;
        TermEventMissionBadge = badge.TermEventMissionBadge;
        // Joined with the old value instead of replacing it: a mark that is already there stays
        // when the answer has none, so it must be cleared elsewhere.
        EngagementBadge |= badge.TermEventMissionBadge;
    }
};
using IWorldMapBadgeSetter = WorldMapBadgeCollection;

}  // namespace game::world
