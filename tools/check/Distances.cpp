#include "tools/check/Distances.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/file/JsonFile.h"
#include "platform/math/Vector2.h"
#include "platform/record/Value.h"
#include "platform/text/Format.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace content {

using namespace platform;

namespace {

// A circle on the sea.
struct Spot {
    std::string name;
    Vector2 place;
    float radius;
};
constexpr float c_island = 9, c_other = 4;  // an anchored ship needs as much as a quest or a sight

Vector2 PlaceOf(const std::vector<float>& position) { return {position.at(0), position.at(2)}; }
Vector2 PlaceOf(const Value& node) {
    const auto& position = *node["at"]["position"].As<Value::List>();
    return {static_cast<float>(position.at(0).ToDouble()), static_cast<float>(position.at(2).ToDouble())};
}
Vector2 ShipPlaceOf(const game::data::ClientPath& path) {
    const auto parts = Split(path.Value, ",");
    return {Parse<float>(parts.at(0)), Parse<float>(parts.at(1))};
}

class Sea {
public:
    explicit Sea(std::string folder) : _folder(std::move(folder)) {
        _islands = Rows<game::data::MainDungeon>("main_dungeons");
        for (const auto& island : _islands) {
            if (island.DifficultyLevel == 1) Add(island.Id, PlaceOf(island.Position), c_island);
        }
        for (const auto& quest : Rows<game::data::FixedLocationQuest>("fixed_location_quests"))
            Add(quest.Id, PlaceOf(quest.Position), c_other);
        for (const auto& event : Rows<game::data::LotWorldMapPosition>("lot_world_map_positions"))
            Add(event.Id, PlaceOf(event.Position), c_other);
        for (const char* water : {"area_001", "area_002", "area_003"}) AddWater(water);
    }

    std::vector<std::string> Collisions() const {
        std::vector<std::string> lines;
        for (size_t i = 0; i < _spots.size(); ++i) {
            for (size_t other = 0; other < i; ++other) {
                const auto &a = _spots[other], &b = _spots[i];
                if (Vector2::Distance(a.place, b.place) < a.radius + b.radius)
                    lines.push_back(Format("{0} and {1} stand in each other", a.name, b.name));
            }
        }
        for (const auto& path : Rows<game::data::ClientPath>("client_paths")) {
            if (path.Path != "WorldMap") continue;
            for (const auto& spot : _spots) {
                if (Vector2::Distance(ShipPlaceOf(path), spot.place) < spot.radius)
                    lines.push_back(Format("{0} leads the ship into {1}", path.Id, spot.name));
            }
        }
        return lines;
    }

private:
    template <class Row>
    std::vector<Row> Rows(const char* table) const {
        return ReadJsonFile<std::vector<Row>>(_folder + "/master/master_" + table + ".json");
    }
    void Add(std::string name, Vector2 place, float radius) {
        _spots.push_back({std::move(name), place, radius});
    }

    // Its file counts from the middle of the water, the tables from that of the map.
    void AddWater(const std::string& name) {
        const auto water = ReadJsonFile<Value>(_folder + "/Prefabs/World/" + name + ".json");
        const auto& parts = *water["children"].As<Value::List>();
        const auto root =
            std::ranges::find(parts, "DungeonRoot", [](auto& part) { return part["name"].ToText(); });
        const Value& first = (*root)["children"].As<Value::List>()->front();
        const auto row = std::ranges::find(_islands, first["name"].ToText(), &game::data::MainDungeon::Id);
        const Vector2 middle = PlaceOf(row->Position) - PlaceOf(first);
        for (const auto& part : parts) {
            const bool isThing = part["like"].ToText().starts_with("Prefabs/World/");
            if (isThing || part["name"].ToText() == "WarpPoint")
                Add(name + " " + part["name"].ToText(), middle + PlaceOf(part), c_other);
        }
    }

    const std::string _folder;
    std::vector<game::data::MainDungeon> _islands;
    std::vector<Spot> _spots;
};

}  // namespace

std::vector<std::string> FindCollisions(const std::string& folder) { return Sea(folder).Collisions(); }

}  // namespace content
