#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "bench/KeptMemory.h"
#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Records.h"

namespace sample {

// A row with the mixture of fields that master tables have.
struct BenchRow {
    std::string Id;
    std::string ParameterId;
    int Element = 0;
    int Rarity = 0;
    bool IsSecret = false;
    std::string DropId;
    int64_t SalesAmount = 0;
    std::string ModelName;
    float Radius = 0;
    int64_t ReleaseKey = 0;
    std::string NameTextId;
    std::string DescriptionTextId;
    std::vector<int> Ranks;
    std::optional<int> Limit;
    FIELDS(BenchRow, Id, ParameterId, Element, Rarity, IsSecret, DropId, SalesAmount, ModelName, Radius,
           ReleaseKey, NameTextId, DescriptionTextId, Ranks, Limit)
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
                                 "parameter_" + number,
                                 i % 7,
                                 i % 4,
                                 i % 9 == 0,
                                 "drop_" + number,
                                 i * 10LL,
                                 "model_" + number,
                                 i * 0.5f,
                                 1700000000LL + i,
                                 "name_text_" + number,
                                 "description_text_" + number,
                                 {1, 2},
                                 i % 3 ? std::nullopt : std::optional(i)});
        }
        return made;
    }();
    return table;
}

void ReadRowsByHand(benchmark::State& state) {
    const auto text = platform::WriteJson(Rows());
    simdjson::ondemand::parser parser;
    for (auto _ : state) {
        const simdjson::padded_string padded(text);
        std::vector<BenchRow> rows;
        auto document = parser.iterate(padded);
        for (simdjson::ondemand::object object : document["Data"]) {
            auto& row = rows.emplace_back();
            row.Id = std::string_view(object["Id"]);
            row.ParameterId = std::string_view(object["ParameterId"]);
            row.Element = static_cast<int>(int64_t(object["Element"]));
            row.Rarity = static_cast<int>(int64_t(object["Rarity"]));
            row.IsSecret = object["IsSecret"];
            row.DropId = std::string_view(object["DropId"]);
            row.SalesAmount = object["SalesAmount"];
            row.ModelName = std::string_view(object["ModelName"]);
            row.Radius = static_cast<float>(double(object["Radius"]));
            row.ReleaseKey = object["ReleaseKey"];
            row.NameTextId = std::string_view(object["NameTextId"]);
            row.DescriptionTextId = std::string_view(object["DescriptionTextId"]);
            for (int64_t rank : object["Ranks"]) row.Ranks.push_back(static_cast<int>(rank));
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
