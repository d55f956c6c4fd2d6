#pragma once

#include <string>
#include <vector>

#include "platform/record/Json.h"

namespace server {

// The rows of a file in content/master, as a list in JSON. They stay as they were written, so that a mistake
// can be named with its line, but for two things that nobody wants to write by hand:
// - a member whose name ends in "Json" is a text with JSON in it, and may stand there as an object;
// - a row with "EveryDays" comes again and again, and stands for all its periods of this year and the next;
//   with "KeepsId", since others name it, for the one that isn't over yet.
std::string ReadTable(const std::string& path);

template <class Row>
std::vector<Row> ReadRows(const std::string& path) {
    const auto text = ReadTable(path);
    try {
        return platform::ReadJson<std::vector<Row>>(text);
    } catch (const platform::JsonException& error) {
        throw platform::JsonException(path + ": " + error.Message(), std::current_exception());
    }
}

}  // namespace server
