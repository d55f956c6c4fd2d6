#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <random>
#include <unordered_map>

#include "data/master/MasterTables.h"
#include "data/master/TableInfo.h"
#include "data/rows/AllRows.h"
#include "net/http/AesEncryption.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/record/Json.h"
#include "server/game/start/MasterRelease.h"
#include "tests/data/master/ReleaseFolder.h"
#include "tests/support/TemporaryFolder.h"

// Loads and asks the tables of a game that is 20 times as large as the sample, and does the same by hand; the
// ratio of the two is what counts.
namespace game::data {
namespace {

constexpr int c_times = 20;

// The content's rows many times, each copy with keys of its own.
class LargeRelease {
public:
    LargeRelease() {
        const auto password = Settings::Get("credentials.Encryption_Settings_PRODUCTION");
        for (const auto& path : Directory::GetFiles("content/master", "*.json"))
            File::WriteAllBytes(_folder / Path::FileName(path), BytesOf(Enlarged(path)));
        const server::MasterRelease made(_folder / "", password);
        release->manifest.release_key = made.Manifest()["release_key"].ToText();
        release->manifest.hash = made.Hash();
        for (const auto& info : MasterTableInfos()) {
            const auto name = MasterFineNameGetter::GetFileName(info.row.Name());
            const auto* content = made.Find(name);
            if (!content) continue;
            release->WriteEncrypted(name, *content);
            _files[&info.row] = *content;
        }
        if (!release->Load().empty()) std::abort();
    }

    Bytes Decrypt(const Type& row) const {  // the file of such rows
        static const auto s_password = Settings::Get("credentials.Encryption_Settings_PRODUCTION");
        const auto& manifest = release->manifest;
        return net::AesEncryption::Decrypt(_files.At(&row), s_password,
                                           manifest.release_key + "_" + manifest.hash);
    }

    Ref<test::ReleaseFolder> release = New<test::ReleaseFolder>();

private:
    static std::string Enlarged(const std::string& path) {
        const auto rows = ReadJson<std::vector<PropertyMap>>(File::ReadAllText(path));
        std::vector<PropertyMap> all;
        for (int copy = 0; copy < c_times; ++copy) {
            for (const auto& row : rows) {
                const auto& key = row.Contains("Id") ? row.At("Id") : row.begin()->value;
                auto& made = all.emplace_back();
                for (const auto& [name, value] : row) {
                    const bool isKey = copy > 0 && value == key && value.As<std::string>();
                    made[name] = isKey                     ? value.ToText() + "_" + std::to_string(copy)
                                 : value.As<PropertyMap>() ? WriteJson(value)
                                                           : value;
                }
            }
        }
        return WriteJson(all);
    }

    test::TemporaryFolder _folder;
    HashMap<const Type*, Bytes> _files;
};

const LargeRelease& Large() {
    static const LargeRelease s_release;
    return s_release;
}

// Reads a type of rows as one would write it by hand: asks an object for each field that the file has, in
// their order.
class HandReader {
public:
    explicit HandReader(std::string_view text) : _text(text) {}

    template <class Row>
    std::vector<Row> ReadAll() {
        simdjson::ondemand::parser parser;
        const simdjson::padded_string padded(_text);
        auto document = parser.iterate(padded);
        std::vector<Row> rows;
        for (simdjson::ondemand::object object : document["Data"]) Read(object, rows.emplace_back());
        return rows;
    }

private:
    using Names = std::vector<std::string>;

    template <class Row>
    void Read(simdjson::ondemand::object& object, Row& row) {
        static const Names s_names = NamesInFile<Row>();  // an empty one isn't there
        size_t at = 0;
        const auto read = [&](const char*, auto&... fields) {
            ((s_names[at].empty() ? void() : ReadField(object, s_names[at], fields), ++at), ...);
        };
        row.EachField(read);
    }
    template <class T>
    void ReadField(simdjson::ondemand::object& object, const std::string& name, T& field) {
        simdjson::ondemand::value value;
        if (!object[name].get(value)) Read(value, field);
    }
    template <class T>
    void Read(simdjson::ondemand::value& value, T& target) {
        if constexpr (std::is_same_v<T, std::string>) {
            target = std::string_view(value.get_string());
        } else if constexpr (std::is_same_v<T, bool>) {
            target = value.get_bool();
        } else if constexpr (std::is_enum_v<T>) {
            target = static_cast<T>(int64_t(value.get_int64()));
        } else if constexpr (std::is_integral_v<T>) {
            target = static_cast<T>(int64_t(value.get_int64()));
        } else if constexpr (std::is_floating_point_v<T>) {
            target = static_cast<T>(double(value.get_double()));
        } else if constexpr (requires { typename StoredAs<T>::Form; }) {
            typename StoredAs<T>::Form form{};
            Read(value, form);
            target = StoredAs<T>::Read(std::move(form));
        } else if constexpr (DescribedRecord<T>) {
            simdjson::ondemand::object object = value.get_object();
            Read(object, target);
        } else if constexpr (requires { target.emplace_back(); }) {
            for (simdjson::ondemand::value element : value.get_array()) Read(element, target.emplace_back());
        } else {
            if (!value.is_null()) Read(value, target.emplace());
        }
    }

    template <class Row>
    Names NamesInFile() const {
        Names names;
        for (const auto& field : Row::DescribeRecord().Fields()) {
            const std::string name(field.name);
            names.push_back(_text.find("\"" + name + "\"") == std::string_view::npos ? "" : name);
        }
        return names;
    }

    std::string_view _text;
};

template <class Row>
void ReadByHand() {
    const auto content = Large().Decrypt(TypeOf<Row>());
    HandReader reader(TextOf(content));
    std::vector<Row> rows;
    if constexpr (std::is_same_v<Row, LocalizedText>) {
        for (auto& text : reader.ReadAll<Text>()) rows.emplace_back(text.Id, text.Text_en);
    } else if constexpr (std::is_same_v<Row, MapResource> || std::is_same_v<Row, MapGenerateConfig>) {
        for (auto& stored : reader.ReadAll<JsonMasterData>()) {
            rows.push_back(ReadJson<Row>(stored.Json));
            rows.back().Id = stored.Id;
        }
    } else {
        rows = reader.ReadAll<Row>();
    }
    if constexpr (requires(Row & row) { row.Buildup(); }) {
        for (auto& row : rows) row.Buildup();
    }
    static std::vector<Row> s_rows;  // a game keeps them all in memory
    s_rows = std::move(rows);
    benchmark::DoNotOptimize(s_rows);
}

template <class... Rows>
void ReadAllByHand() {
    (ReadByHand<Rows>(), ...);
}

void ReadTablesByHand(benchmark::State& state) {
    Large();
    for (auto _ : state) {
        ReadAllByHand<
            AmountConvertItem, AreaList, Biome, Buff, Character, CharacterParameter,
            CharacterRankContentRelease, Clue, ClueCategory, Const, DifficultyLevel, Diorama,
            ElementCharacter, Enemy, EnemyMultiplierTarget, EnemyMultiplierValue, EventLeague, FieldBreakable,
            FixedLocationQuest, FundPassLevel, FundPassLevelReward, Gimmick, GrowthGroup, InGameTutorialQuest,
            Item, LevelGroup, LocalizedText, MainDungeon, MainDungeonParameter, MapBgm, MapGenerateConfig,
            MapResource, MaxLevel, NormalAttackSkill, Ornament, OverrideVignetteItemDiscoveryData, Skill,
            SkillBehaviorVisual, SkillObjectActionBehavior, SkillObjectActionEffect, SkillSequence,
            SkillSequenceGroup, StageDrop, SurveyPointGrade, Tutorial, WorldMapArea, WorldMapSection>();
    }
}
BENCHMARK(ReadTablesByHand)->Unit(benchmark::kMillisecond);

void LoadTables(benchmark::State& state) {
    const auto& release = Large().release;
    auto& manager = *MasterDataManager::GetInstance();
    for (auto _ : state) {
        state.PauseTiming();
        manager.Binding(release->manifest);
        release->Finish(manager.PreloadMasterFiles());
        state.ResumeTiming();
        manager.Load();
    }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

// As the game does it: from the files, side by side.
void LoadTablesAsync(benchmark::State& state) {
    for (auto _ : state) {
        if (!Large().release->Load().empty()) state.SkipWithError("a file is broken");
    }
}
BENCHMARK(LoadTablesAsync)->Unit(benchmark::kMillisecond)->UseRealTime();

template <class Map>
void LookUp(benchmark::State& state) {
    Large();
    const auto& texts = Master<TextMasterData>();
    std::vector<std::string> keys;
    std::unordered_map<std::string, const LocalizedText*> map;
    for (const auto& row : texts.GetAll()) {
        keys.push_back(row.Id);
        map[row.Id] = &row;
    }
    std::shuffle(keys.begin(), keys.end(), std::mt19937(1));
    for (auto _ : state) {
        for (const auto& key : keys) {
            if constexpr (std::is_same_v<Map, TextMasterData>) {
                benchmark::DoNotOptimize(Master<TextMasterData>().Get(key));
            } else {
                benchmark::DoNotOptimize(map.find(key)->second);
            }
        }
    }
    state.SetItemsProcessed(state.iterations() * keys.size());
}
BENCHMARK(LookUp<TextMasterData>);
BENCHMARK(LookUp<std::unordered_map<std::string, const LocalizedText*>>);

}  // namespace
}  // namespace game::data
