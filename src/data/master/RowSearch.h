#pragma once

#include <algorithm>

#include "data/master/BaseData.h"

// What several accessors look for in the same way.
namespace game::data {

// The matching row of the highest rank; the first among equals.
template <class Row, class Match>
const Row* HighestRank(const Rows<Row>& rows, Match match) {
    const Row* highest = nullptr;
    for (const auto& row : rows) {
        if (match(row) && (!highest || row.Rank > highest->Rank)) highest = &row;
    }
    return highest;
}

// The values of a text field, each once, in the order in which they first come.
template <class Row, class Match>
std::vector<std::string> Distinct(const Rows<Row>& rows, std::string Row::*field, Match match) {
    std::vector<std::string> values;
    for (const auto& row : rows) {
        if (match(row) && std::ranges::find(values, row.*field) == values.end()) values.push_back(row.*field);
    }
    return values;
}

}  // namespace game::data
