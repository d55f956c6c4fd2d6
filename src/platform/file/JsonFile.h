#pragma once

#include "platform/file/File.h"
#include "platform/record/Json.h"

namespace platform {

// A file that people write: a mistake in it is named with the file and, as always, its line.
template <class T>
T ReadJsonFile(const std::string& path) {
    const auto text = File::ReadAllText(path);
    try {
        return ReadJson<T>(text);
    } catch (const JsonException& error) {
        throw JsonException(path + ": " + error.Message(), std::current_exception());
    }
}

}  // namespace platform
