#pragma once

#include "data/master/MasterDataManager.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"

namespace game::data {

// Puts the rows of the sample world into their table. Each can be changed before.
template <class Table, class Change>
void LoadWorldRows(const std::string& name, Change change) {
    auto rows = ReadJson<std::vector<typename Table::Row>>(
        File::ReadAllText("content/master/master_" + name + ".json"));
    for (auto& row : rows) {
        change(row);
        if constexpr (requires { row.Buildup(); }) row.Buildup();
    }
    Master<Table>().SetAll(std::move(rows));
}
template <class Table>
void LoadWorldRows(const std::string& name) {
    LoadWorldRows<Table>(name, [](auto&) {});
}

}  // namespace game::data
