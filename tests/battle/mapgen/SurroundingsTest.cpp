/*
 * Draws built floors through the battle camera and counts the pixels where nothing was drawn. Each
 * map resource of the master file is built with 24 seeds, which also choose the screen, the length
 * and the side that the camera stands on. Three pictures are taken of each floor, at the start,
 * halfway and at the end, and none may show the background.
 */
#include "assets/loader/ResourceLoader.h"
#include "battle/flow/BattleCameraController.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/window/Screen.h"
#include "tests/battle/mapgen/BuiltFloor.h"

namespace game::battle {
namespace {

struct ResourceRow {
    std::string Id;
    data::MapResource Json;
    FIELDS(ResourceRow, Id, Json)
};
RECORDS(ResourceRow)

// Looks at the game's floors as a fight does, over a colour that nothing has.
class Surroundings : public BuiltFloor {
protected:
    Surroundings() {
        // The prefab is the one that fights use, so its own nodes and camera settings take part in
        // the test.
        rig = ::test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/Camera/BattleCamera"));
        camera = rig->GetComponentInChildren<Camera>(true);
        camera->SetBackgroundColor(nothing);
    }

    // Leaves the tested row as the sole map resource, so the generator has no other to choose. The
    // rest of the dungeon is that of the first sample.
    void Build(const ResourceRow& row, int length, uint32_t seed) {
        auto rows = test::SampleRows::Read();
        rows.MapResources = {row.Json};
        // The row keeps its id beside the JSON, and the dungeon below asks for the resource by
        // that id.
        rows.MapResources.front().Id = row.Id;
        floor.SetMaster(std::make_shared<test::SampleMaster>(std::move(rows)));
        auto dungeon = test::SampleDungeon::Read().front();
        dungeon.MapResourceIds = {row.Id};
        dungeon.General.MapLength = length;
        BuiltFloor::Build(dungeon, seed);
    }

    // How many pixels show nothing.
    int CountHoles(const Vector3& place, float pitch) {
        rig->GetTransform()->SetPosition(place);
        rig->Find("Frame/Root/LookAt")->GetTransform()->SetLocalRotation(Quaternion::Euler(pitch, 0, 0));
        // Worked out again for each picture, because the test changes the size of the screen
        // between floors.
        camera->SetFieldOfView(BattleCameraFOVCalculator::CalculateFOV());
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::DrawCamera(*camera, picture);
        int holes = 0;
        // Compares whole pixels, so a background pixel that is blended with something drawn
        // doesn't count as a hole.
        for (int y = 0; y < picture.Height(); ++y)
            holes += int(std::count(picture.Row(y), picture.Row(y) + picture.Width(), ToPixel(nothing)));
        return holes;
    }

    // Pure magenta. A surface drawn in exactly this colour would be taken for a hole.
    const Color nothing{1, 0, 1, 1};
    Ptr<SceneObject> rig;
    Ptr<Camera> camera;
};

TEST_F(Surroundings, GoOnToTheEdgeOfEveryPicture) {
    constexpr Vector2Int c_screens[] = {{90, 120}, {90, 160}, {90, 220}};
    constexpr int c_lengths[] = {14, 21, 42, 56};
    constexpr float c_fight = 53, c_entrance = 34;  // how far the camera looks down
    const auto text = File::ReadAllText("content/master/master_map_resources.json");
    for (const auto& row : ReadJson<std::vector<ResourceRow>>(text)) {
        // Three screens and four lengths give 12 pairs, so 24 seeds meet each pair twice. Seed 5,
        // for example, takes the 90 by 220 screen (5 % 3 = 2), length 21 (5 % 4 = 1) and the side
        // -9.
        for (uint32_t seed = 0; seed < 24; ++seed) {
            const auto screen = c_screens[seed % std::size(c_screens)];
            Screen::SetSize(screen.x, screen.y);
            Build(row, c_lengths[seed % std::size(c_lengths)], seed);
            // Both are read after Build, since they belong to the floor that was just made.
            const auto start = manager->PlayerRoot()->Position(), end = floor.DesignInfo().EndPosition;
            // The sample floor's edge lies at 10.5, so 9 is close to it. The picture on the way is
            // taken from the other side, so each floor is seen from both.
            const float side = seed % 2 == 0 ? 9 : -9;
            const auto where = row.Id + " " + std::to_string(seed);
            EXPECT_EQ(CountHoles({side, 0, start.z}, c_fight), 0) << where << " at the start";
            EXPECT_EQ(CountHoles({-side, 0, (start.z + end.z) / 2}, c_fight), 0) << where << " on the way";
            EXPECT_EQ(CountHoles({side, 0, end.z}, c_entrance), 0) << where << " at the end";
        }
    }
}

}  // namespace
}  // namespace game::battle
