/*
 * Puts one player's whole sea on the map, with islands, quests, finds, landmarks, people and event
 * symbols, and checks that no two of them overlap. The constructor shifts the clock, loads prefabs
 * and rows and fills the player's records. The test then has the map generate its objects, builds
 * the navigation mesh and finishes the initialization, in that order, before it measures
 * footprints. The parameter is a number of days, which moves the clock and also names the player,
 * so each run has another day and another user.
 */
#include <cmath>

#include "data/rows/AllRows.h"
#include "platform/camera/Renderer.h"
#include "platform/text/ShiftedClock.h"
#include "server/game/friends/Captains.h"
#include "server/game/map/Encounters.h"
#include "server/game/survey/Dungeons.h"
#include "server/game/survey/Surveys.h"
#include "tests/world/manager/SampleMapStage.h"
#include "world/map/WorldMapNpcController.h"

namespace game::world {
namespace {

// The three waters on some day, for somebody who has been everywhere and never clears a quest.
class FullSea : public SampleMapStage, public testing::WithParamInterface<int> {
protected:
    FullSea() {
        // The shift precedes the loading and the survey below, so whatever asks for the time
        // during those steps gets the shifted day. The destructor takes it back, or the next test
        // would start on this one's day.
        ShiftClock(TimeSpan::FromDays(GetParam()));
        around->searchQuest = LoadPart("Wor_QuestBaseS_Green");
        around->rewardQuest = LoadPart("Wor_QuestBaseL_Green");
        around->questDiscoverer = LoadPart("QuestDiscovererController");
        data::LoadWorldRows<data::LotWorldMapPositionMasterData>("lot_world_map_positions");
        data::LoadWorldRows<data::EventSummaryMasterData>("event_summaries");
        data::LoadWorldRows<data::EventLandmarkSymbolMasterData>("event_landmark_symbols", [](auto& row) {
            // A window of a century keeps the symbols on display whatever day the parameter leads
            // to, so a run doesn't depend on which events happen to be on.
            row.DisplayStartAt = DateTime(2000, 1, 1);
            row.DisplayEndAt = DateTime(2100, 1, 1);
        });
        // Both captures are static and outlive the fixture, which is why the destructor sets them
        // to null again.
        WorldMapManager::TempShareCapture = WorldMapManager::DefaultFriendShareCapture =
            New<Texture>(Bitmap());
        SurveyEverything();
    }
    ~FullSea() override {
        WorldMapManager::TempShareCapture = WorldMapManager::DefaultFriendShareCapture = nullptr;
        ShiftClock({});
    }

    Ptr<SceneObject> LoadPart(const std::string& name) const {
        return test::Await(assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/" + name))
            ->GetOriginal(root);
    }

    // Two clues lead on from each island, and friends show what they have found.
    void SurveyEverything() {
        auto& player = books->player;
        player.User.UserId = "player" + std::to_string(GetParam());
        player.Friends = {"captain0", "captain1", "captain4"};
        player.Wallet.DifficultyLevel = 1;
        // Islands of difficulty 1 count as both cleared and placed; the others are left out, in
        // line with the player's own level of 1.
        for (const auto& island : data::MstMainDungeons().GetAll()) {
            if (island.DifficultyLevel != 1) continue;
            player.ClearedDungeons.push_back({island.Id, 1});
            player.PlacedDungeons.push_back(island.Id);
        }
        // Covers cells -7 to 20 both ways, 28 by 28 or 784 in all. Each is opened through the
        // stage and also entered in the player's record, so that the map and the player's books
        // agree on what is uncovered.
        for (int w = -7; w < 21; ++w) {
            for (int h = -7; h < 21; ++h) {
                Open({{w, h}});
                player.Clouds.push_back({w, h});
            }
        }
        // The visit is taken once friends, islands and clouds are in the books, because the server
        // functions below work from it.
        auto visit = books->Visit();
        for (const auto& island : server::AllDungeons(visit)) {
            // The difficulty is part of the loop's condition, so an island of another level gets
            // no quests and one of level 1 gets two.
            for (int i = 0; i < 2 && island.DifficultyLevel == 1; ++i)
                player.Quests.push_back(server::NewPlaceNear(visit, island));
        }
        // A ship without an offer is passed over, since the place to see is named by the id in
        // that offer.
        for (const auto& ship : server::GetShips(visit, {}).OtherShips) {
            const auto& offer = ship.AutoShareableDungeon;
            if (offer)
                server::SeePlace(visit, {.FriendUserId = ship.UserId, .ShareableId = offer->ShareableId});
        }
        // The status is set before the world is read back, and the dungeons from that reading go
        // into the client's records, which the test later hands to AdjustDungeonPosition.
        for (auto& quest : player.Quests) quest.SetStatus(data::EnumDungeonStatus::Playable);
        for (const auto& dungeon : server::GetWorld(visit, {}).UserDungeons)
            Get<data::UserDungeons>()->Add(dungeon);
    }

    // What stands on the water, without its surf.
    struct Footprint {
        std::string name;
        Bounds box;
        // As if all were round.
        bool Touches(const Footprint& other) const {
            // The distance on each axis is divided by the sum of both half sizes, which makes the
            // test one of ellipses; height plays no part. With a reach of 3 both ways, centres 2
            // and 2 apart give about 0.94 and touch, while 2.5 and 2.5 give about 1.18 and don't,
            // though the square boxes would still overlap. Exactly 1 counts as apart.
            const Vector3 away = box.center - other.box.center, reach = box.extents + other.box.extents;
            return std::hypot(away.x / reach.x, away.z / reach.z) < 1;
        }
    };
    static Footprint FootprintOf(const std::string& name, const Ptr<Component>& thing) {
        constexpr float c_afloat = 1;
        std::optional<Bounds> box;
        for (const auto& part : thing->GetSceneObject()->GetComponentsInChildren<Renderer>(true)) {
            const Bounds bounds = part->WorldBounds();
            // A part that is soft or begins higher than 1 takes no room on the water. One that
            // reaches from 0.5 up to 9 counts with its full width.
            if (part->IsSoft() || bounds.Min().y > c_afloat) continue;
            // The first part has to start the box: growing an empty one would stretch it to the
            // origin.
            if (!box) box = bounds;
            box->Encapsulate(bounds);
        }
        constexpr Vector3 c_figure{3, 1, 3};  // one that is only loaded when it's seen
        return {name, box.value_or(Bounds::FromSize(thing->GetTransform()->Position(), c_figure))};
    }
    // A thing may be listed just once, because a second footprint of it would lie at distance 0
    // from the first and be reported as an overlap.
    std::vector<Footprint> Footprints() {
        std::vector<Footprint> all;
        const auto areas = Get<world::WorldMapAreaList>();
        for (const auto& [id, area] : areas->WorldMapAreaControllerMap) {
            for (const auto& [key, marker] : area->DungeonMap())
                all.push_back(FootprintOf(key.Value, marker));
            for (const auto& [key, find] : area->DependentPopupQuestDiscovererMap())
                all.push_back(FootprintOf("the find " + key.Value, find));
            for (const auto& sight : areas->GetLandmarks(id))
                all.push_back(FootprintOf(sight->AssetKey().Value, sight));
            for (const auto& person : area->NpcList())
                all.push_back(FootprintOf(person->GetSceneObject()->Name(), person));
        }
        // The symbols are asked of the map itself and not of an area, so they stay outside the
        // loop or they would be added once per area.
        for (const auto& symbol : map->GetEventSymbolViewModels())
            all.push_back(FootprintOf(symbol.Controller->Id(), symbol.Controller));
        return all;
    }

    // Member initializers run before the constructor's body, so the survey can already use these
    // books. The test reads the quests and the noted moves from them too.
    Ref<SeaBooks> books = Get<SeaBooks>();
};

TEST_P(FullSea, HasAPlaceForEverythingThatLiesThere) {
    test::Await(map->GenerateObject());
    BuildNavMesh({{140, 0, 140}, {280, 20, 280}}, {"Ship", "Quest", "Free Ship"});
    CodeBlockObserver observer("Map");
    test::Await(map->PostInitialize(observer, {}));

    const auto all = Footprints();
    // Comparing with earlier entries alone takes each pair once and keeps a thing from being
    // compared with itself.
    for (size_t i = 0; i < all.size(); ++i) {
        for (size_t other = 0; other < i; ++other)
            EXPECT_FALSE(all[i].Touches(all[other])) << all[i].name << " lies in " << all[other].name;
    }
    // Overlaps alone would not reveal a quest that was never put down. Matching the end of the
    // name also accepts a find, whose name has words before its key.
    for (const auto& quest : books->player.Quests) {
        EXPECT_TRUE(std::ranges::any_of(
            all, [&](const Footprint& thing) { return thing.name.ends_with(quest.UserDungeonId); }))
            << quest.UserDungeonId << " found no room";
    }
    // Moves noted so far are dropped, so that the list shows just what this second adjustment does
    // to a sea that is already in order.
    books->moved.clear();
    map->AdjustDungeonPosition(Get<data::UserDungeons>()->GetAllDungeons(), {});
    EXPECT_EQ(books->moved, std::vector<std::string>()) << "they stay there";
}
// The end of the range is not included, so the days are 0 to 11.
INSTANTIATE_TEST_SUITE_P(Days, FullSea, testing::Range(0, 12));

}  // namespace
}  // namespace game::world
