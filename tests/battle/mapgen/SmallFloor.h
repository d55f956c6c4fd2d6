/*
 * Sets up what a single generator step works on: a terrain, installations, random streams and
 * parameters, bundled in a context. A test marks cells or a route, changes the parameters, runs
 * the step on the context and counts the flagged cells. The context is built once, in the
 * constructor, and the tests count on it to see parameters that they change afterwards.
 */
#pragma once

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"
#include "tests/battle/mapgen/SampleFloors.h"

namespace test {

// An empty floor with the sample's configuration "Default", for one step of the generator.
struct SmallFloor {
    // The order of the members matters: master comes first because the parameters are filled from
    // its rows, and context comes after the four members that it bundles.
    explicit SmallFloor(int length = 28, const char* seed = "1")
        : master(std::make_shared<SampleMaster>()),
          parameters{
              .Config = {master->Rows.Configs[0].Terrain,
                         master->Rows.Configs[0].FieldObject,
                         master->Rows.Configs[0].Enemy,
                         master->Rows.Configs[0].Gimmick,
                         {},
                         game::battle::HideLotInfo(nullptr, 0, game::battle::HideConditionFactory(master))}},
          context{terrain, installations, environment, parameters} {
        parameters.General.MapLength = length;
        terrain.Create(parameters.Config.Terrain, length);
        // The seed has to be written in digits, as atoi makes 0 of other text. The seeds are set
        // before the stream below is taken from the environment.
        environment.SetupRandomSeeds({SeedText(static_cast<uint32_t>(std::atoi(seed))), "sample key"});
        stream = environment.AutoReleaseRandomType(game::battle::RandomType::Enemy);
    }

    // Marks the areas, and a straight route down a column between them.
    void AddStraightRoute(int x = 3) {
        // With 56 rows the normal area is rows 7 to 51, so the marks cover rows 0 to 6 and the
        // four rows from 52 to 55.
        const auto area = terrain.NormalAreaRect();
        Mark(game::battle::TerrainGridFlag::Route, {0, 0, area.width, area.y});
        Mark(game::battle::TerrainGridFlag::Route, {0, area.y + area.height, area.width, 4});
        for (int y = area.y; y < area.y + area.height; ++y) terrain.AddRoute(x, y, true);
        terrain.FixRoute();
    }
    void Mark(game::battle::TerrainGridFlag flag, const platform::RectInt& area) {
        for (int x = area.x; x < area.x + area.width; ++x) {
            for (int y = area.y; y < area.y + area.height; ++y) terrain.SetGridFlag(x, y, flag);
        }
    }
    // Counts over the whole floor, so the areas before and after the normal one are included.
    int Count(game::battle::TerrainGridFlag flag) const {
        return static_cast<int>(terrain
                                    .QueryPositions({0, 0, terrain.Size().x, terrain.Size().y},
                                                    [flag](const auto& grid) { return grid.IsFlag(flag); })
                                    .size());
    }

    std::shared_ptr<SampleMaster> master;
    game::battle::Terrain terrain;
    game::battle::Installations installations;
    game::battle::Environment environment;
    game::battle::Parameters parameters;
    game::battle::BasicParam context;
    game::battle::Environment::RandomScope stream;  // for what draws from its caller's
};

}  // namespace test
