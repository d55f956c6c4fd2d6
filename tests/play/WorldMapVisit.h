/*
 * Gives play tests a way to work on the world map: finding the running scene and its controllers,
 * turning places in the world into taps, and tapping through the talks that follow. The lookups
 * start from Scene(), so a test has to bring up a map before it uses them. Points are projected
 * through the camera as it stands at that moment, hence LookAt comes before a tap on something out
 * of view. Helpers that assert end only themselves when they fail, and the calling test runs on.
 */
#pragma once

#include "platform/camera/Camera.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/Home.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/ShipLabel.h"
#include "tests/play/Visit.h"
#include "ui/viewkit/PageNavigationController.h"
#include "world/common/EntrySceneController.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/ShipController.h"

namespace game::play {

// Touches what lies on the map.
class WorldMapVisit : public Visit {
protected:
    static Ptr<scenes::WorldMap> Scene() {
        return GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
    }
    // Asks the current scene's container at each call, so a result from before EnterMapAnew
    // belongs to the map that was left.
    template <class T>
    static Ref<T> OnMap() {
        return Scene()->GetContainer()->Resolve<T>();
    }
    static Ptr<scenes::Home> HomeScene() {
        return Scene()->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Home>();
    }
    // These come from the container of the home scene, which sits two levels below the map, and
    // not from the one OnMap asks.
    static Ref<screens::IHomeWireFrame> Routes() {
        return HomeScene()->GetContainer()->Resolve<screens::IHomeWireFrame>();
    }
    static Ptr<Camera> MapCamera() {
        return OnMap<world::WorldMapManager>()->WorldMapCameraController()->WorldCamera();
    }
    static Vector3 PlaceOf(const char* dungeon,
                           const char* area = world::WorldMapManager::FirstWorldMapAreaId) {
        return OnMap<world::WorldMapAreaList>()->GetDungeon(area, dungeon)->GetTransform()->Position();
    }
    // Viewport coordinates run from 0 to 1 over the screen, so the smaller must exceed 0 and the
    // larger stay below 1: (0.5, 1.2) is out because of its 1.2. A place under a cloud counts as
    // unseen too.
    static bool IsSeen(const Vector3& place) {
        const auto point = MapCamera()->WorldToViewportPoint(place);
        return std::min(point.x, point.y) > 0 && std::max(point.x, point.y) < 1 &&
               !OnMap<world::CloudManager>()->IsValidCloudView(place);
    }

    // Two islands lie behind the player, and what the map tells him of the third is over.
    void EnterMapBeforeDripCave() {
        PrepareVisit({"Gacha", "FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu", "InvitationBonus"});
        Clear({"MD_001_001", "MD_001_002"});
        SetSail();
        ASSERT_TRUE(player.WaitToSee("Drip Cave", c_patience));
        player.Wait(8);
        EnterMapAnew();
    }
    // As after a battle, without a title.
    void EnterMapAnew() {
        // Held only to watch it: the pointer turns empty once the scene is gone. Without that
        // wait, WaitForMap might be content with the old map.
        const auto before = Scene();
        before->ExitForget(world::MakeEntrySceneController<scenes::WorldMap>());
        player.WaitFor("the end of the map before", [&] { return !before; });
        WaitForMap();
    }
    // They sail by, and what they have to tell floats over them.
    void HideOtherShips() {
        // Labels go whoever they belong to, but of the ships the player's own stays. This is a
        // single pass, so a ship that appears later is not hidden.
        for (const auto& label : FindAll<screens::UILayoutArkInformation>())
            label->GetSceneObject()->SetActive(false);
        for (const auto& ship : FindAll<world::ShipController>()) {
            if (!ship->IsPlayer()) ship->GetSceneObject()->SetActive(false);
        }
    }
    void LookAt(const Vector3& place) {
        OnMap<world::WorldMapManager>()->WorldMapCameraController()->MoveToTargetImmediate(place);
        player.Wait(1);
    }
    void TapDungeon(const char* dungeon) { TapPlace(PlaceOf(dungeon)); }
    void TapPlace(const Vector3& place) {
        const auto point = MapCamera()->WorldToScreenPoint(place);
        player.TapAt({point.x, point.y});
    }
    // Somebody of the first visit says what he thinks of it, and the player is asked.
    void RunAfter(std::string_view characterId, const Vector3& beside = Vector3::Up) {
        const auto wanderers = FindAll<world::QuestDiscovererController>();
        const auto wanderer = std::ranges::find_if(wanderers, [&](const auto& each) {
            return each->UserDungeon()->WanderingObjectId == characterId;
        });
        // Guards the dereference below, as find_if gives end() when nobody has this id.
        ASSERT_NE(wanderer, wanderers.end());
        for (const auto& each : wanderers) {  // he may be behind an island by now, or another before him
            each->StopAutoMove();
            each->Warp(each->UserDungeon()->VPosition());
        }
        // Read after the warp, so that camera and tap both aim at where he stands now.
        const auto transform = (*wanderer)->GetTransform();
        LookAt(transform->Position());
        TapPlace(transform->Position() + beside);
        player.Wait(2);
        // Each tap moves the talk on. The question is looked for before every tap, so none falls
        // on it once it shows.
        for (int i = 0; i < 20 && !player.Sees("Run after it?"); ++i) {
            player.TapAt({540, 400});
            player.Wait(1);
        }
        ASSERT_TRUE(player.WaitToSee("Run after it?"));
        player.Wait(1);
    }
    // From a captain's card; it tells what he has found.
    void OpenLog(const char* button) {
        player.WaitFor("the card", [&] { return player.CanTap(button); });
        player.Wait(2);
        player.Tap(button);
        player.WaitFor("the log", [this] { return player.CanTap("To my map"); });
        player.Wait(1);
    }
    void SeeDiscovery() {
        ASSERT_TRUE(player.WaitToSee("Discovered!", c_patience));
        player.Wait(3);
        // Only an EXPECT, so the discovery is still tapped away when a menu covers it.
        EXPECT_FALSE(player.Sees("Missions") || player.Sees("Shells")) << "menus lie over it";
        player.TapAt({540, 960});
        player.WaitFor("the end of the discovery", [this] { return !player.Sees("Discovered!"); });
    }
    // Until she has said all.
    void ListenToTheCaptain() {
        ASSERT_TRUE(player.WaitToSee("Bell Captain", c_patience));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            player.TapAt({540, 400});
            player.Wait(1);
        }
        // The loop also ends after 20 taps, and this tells that from a captain who has finished.
        EXPECT_FALSE(player.Sees("Bell Captain"));
    }
};

}  // namespace game::play
