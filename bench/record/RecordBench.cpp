#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Records.h"

namespace sample {

struct BenchRow {
    std::string Id;
    int Rank = 0;
    int64_t ReleaseKey = 0;
    float Power = 0;
    bool IsSecret = false;
    std::string NameTextId;
    std::vector<int> Rarities;
    std::optional<int> Limit;
    FIELDS(BenchRow, Id, Rank, ReleaseKey, Power, IsSecret, NameTextId, Rarities, Limit)
};
struct BenchTable {
    std::vector<BenchRow> Data;
    FIELDS(BenchTable, Data)
};
RECORDS(BenchRow, BenchTable)

const BenchTable& Rows() {
    static const auto table = [] {
        BenchTable made;
        for (int i = 0; i < 100000; ++i) {
            const auto number = std::to_string(i);
            made.Data.push_back({"row_" + number,
                                 i % 9,
                                 i * 1000LL,
                                 i * 0.5f,
                                 i % 2 == 0,
                                 "text_of_the_row_" + number,
                                 {1, 2, 3},
                                 i % 3 == 0 ? std::optional(i) : std::nullopt});
        }
        return made;
    }();
    return table;
}

void ReadRowsByHand(benchmark::State& state) {
    const simdjson::padded_string text(platform::WriteJson(Rows()));
    simdjson::ondemand::parser parser;
    for (auto _ : state) {
        std::vector<BenchRow> rows;
        auto document = parser.iterate(text);
        for (simdjson::ondemand::object object : document["Data"]) {
            auto& row = rows.emplace_back();
            row.Id = std::string_view(object["Id"]);
            row.Rank = static_cast<int>(int64_t(object["Rank"]));
            row.ReleaseKey = object["ReleaseKey"];
            row.Power = static_cast<float>(double(object["Power"]));
            row.IsSecret = object["IsSecret"];
            row.NameTextId = std::string_view(object["NameTextId"]);
            for (int64_t rarity : object["Rarities"]) row.Rarities.push_back(static_cast<int>(rarity));
            auto limit = object["Limit"];
            if (!limit.is_null()) row.Limit = static_cast<int>(int64_t(limit));
        }
        benchmark::DoNotOptimize(rows);
    }
}
BENCHMARK(ReadRowsByHand)->Unit(benchmark::kMillisecond);

void ReadRowsByDescription(benchmark::State& state, platform::KeyStyle keys) {
    const auto text = platform::WriteJson(Rows(), {.keys = keys});
    for (auto _ : state) benchmark::DoNotOptimize(platform::ReadJson<BenchTable>(text));
}
BENCHMARK_CAPTURE(ReadRowsByDescription, DeclaredKeys, platform::KeyStyle::Declared)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadRowsByDescription, LowerKeys, platform::KeyStyle::LowerFirst)
    ->Unit(benchmark::kMillisecond);

void ReadRowsFromMsgPack(benchmark::State& state) {
    const auto bytes = platform::WriteMsgPack(Rows(), platform::KeyStyle::LowerFirst);
    for (auto _ : state) benchmark::DoNotOptimize(platform::ReadMsgPack<BenchTable>(bytes));
}
BENCHMARK(ReadRowsFromMsgPack)->Unit(benchmark::kMillisecond);

void WriteRows(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(platform::WriteJson(Rows()));
}
BENCHMARK(WriteRows)->Unit(benchmark::kMillisecond);

}  // namespace sample
