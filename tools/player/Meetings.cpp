#include "tools/player/Meetings.h"

#include <cstdio>
#include <vector>

#include "platform/record/Json.h"
#include "platform/text/Text.h"
#include "tools/check/NeverMet.cpp"

using namespace platform;

namespace {

constexpr std::pair<const char*, const char*> c_kinds[] = {
    {"characters", "CharacterId"},   {"ornaments", "OrnamentId"},
    {"enemies", "EnemyId"},          {"items", "Id"},
    {"map_gimmicks", "Id"},          {"main_dungeons", "Id"},
    {"event_leagues", "Id"},         {"missions", "Id"},
    {"fixed_location_quests", "Id"}, {"clues", "Id"},
    {"hard_boss_quests", "Id"}};

void PrintMissing(const std::string& kind, const std::vector<std::string>& all,
                  const std::set<std::string>& met) {
    std::string missing;
    size_t count = 0;
    for (const auto& each : all) {
        if (met.contains(each))
            ++count;
        else
            missing += " " + each;
    }
    std::printf("%24s %3zu of %3zu %s\n", kind.c_str(), count, all.size(), missing.c_str());
}

}  // namespace

void Meetings::Hear(const std::string& answer) {
    if (!answer.starts_with('{')) return;
    const auto value = ReadJson<Value>(answer);
    std::lock_guard hold(_lock);
    Note(value);
}

void Meetings::Note(const Value& value) {
    if (const auto* list = value.As<Value::List>()) {
        for (const auto& each : *list) Note(each);
    } else if (const auto* map = value.As<PropertyMap>()) {
        for (const auto& [name, inner] : *map) {
            const auto text = inner.ToText();
            const bool isEmpty = inner.IsNull() || text.empty() || text == "0" || text == "False" ||
                                 text == "false" || text == "[]" || text == "{}";
            if (!isEmpty) _parts.insert(ToUpper(name));
            Note(inner);
        }
    } else if (const auto* text = value.As<std::string>()) {
        _names.insert(*text);
    }
}

void Meetings::Print() const {
    std::lock_guard hold(_lock);
    std::printf("\nMet, and what never was:\n");
    std::vector<std::string> parts;
    std::set<std::string> met;
    for (const auto& part : content::FindAnswers(".")) {
        parts.push_back(part);
        if (_parts.contains(ToUpper(part.substr(part.find('.') + 1)))) met.insert(part);
    }
    PrintMissing("parts of answers", parts, met);
    for (const auto& [table, key] : c_kinds) {
        const std::string path = std::string("content/master/master_") + table + ".json";
        if (!File::Exists(path)) continue;
        std::vector<std::string> names;
        for (const auto& row : ReadJsonFile<Value::List>(path)) names.push_back(row[key].ToText());
        PrintMissing(table, names, _names);
    }
}
