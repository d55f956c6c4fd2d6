#pragma once

#include <string>
#include <unordered_map>
#include <vector>

namespace game::data {

// The base rows, each replaced by the last overwriting row of the same id; then the overwriting rows without
// an id. With nothing to overwrite, or nothing to be overwritten, the other rows as they are.
template <class Row, class GetId>
std::vector<Row> MergeArray(const std::vector<Row>& baseArray, const std::vector<Row>& overwriteArray,
                            GetId getId) {
    if (overwriteArray.empty()) return baseArray;
    if (baseArray.empty()) return overwriteArray;
    std::unordered_map<std::string, const Row*> overwriteWithId;
    for (const auto& row : overwriteArray) {
        if (const std::string& id = getId(row); !id.empty()) overwriteWithId[id] = &row;
    }
    std::vector<Row> merged;
    for (const auto& row : baseArray) {
        const auto found = overwriteWithId.find(getId(row));
        merged.push_back(found == overwriteWithId.end() ? row : *found->second);
    }
    for (const auto& row : overwriteArray) {
        if (getId(row).empty()) merged.push_back(row);
    }
    return merged;
}

template <class Row>
void MergeById(std::vector<Row>& rows, const std::vector<Row>& others) {
    rows = MergeArray(rows, others, [](const Row& row) -> const std::string& { return row.Id; });
}

}  // namespace game::data
