#include "server/game/TableFile.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/text/DateTime.h"

namespace server {

using platform::DateTime;
using platform::PropertyMap;
using platform::Value;

static constexpr const char* c_date = "yyyy-MM-ddTHH:mm:ssZ";
static constexpr const char* c_dateOfConst = "yyyy/MM/dd H:mm:ss";

// Some records travel as a text with JSON in it. People write them as they are.
static void PackRecords(PropertyMap& row) {
    for (const auto& [name, value] : PropertyMap(row)) {
        if (name.ends_with("Json") && value.As<PropertyMap>()) row[name] = platform::WriteJson(value);
    }
}

// What comes again "EveryDays" is written once, and travels with all its periods of this year and the next.
// What other tables name "KeepsId", and travels with the period that isn't over yet: it "Lasts" some days, if
// it doesn't say when it ends.
static void AddPeriods(PropertyMap row, Value::List& rows) {
    const double days = row["EveryDays"].ToDouble();
    const bool keepsId = row.Contains("KeepsId");
    const auto rest = platform::TimeSpan::FromDays(row["Lasts"].ToDouble());
    row.Remove("Lasts");
    row.Remove("EveryDays");
    row.Remove("KeepsId");
    std::map<std::string, DateTime> dates;
    for (const auto& [name, value] : row) {
        if (const auto date = platform::TryParseExact(value.ToText(), c_date)) dates.emplace(name, *date);
    }
    const auto* constant = row.Find("Value");
    const auto ofConst = constant ? platform::TryParseExact(constant->ToText(), c_dateOfConst) : std::nullopt;
    if (ofConst) dates.emplace("Value", *ofConst);
    if (dates.empty() || days <= 0) throw platform::FormatException("\"EveryDays\" needs dates and a number");
    const auto start =
        std::ranges::min_element(dates, {}, [](const auto& date) { return date.second; })->second;
    const auto add = [&](double n) {
        for (const auto& [name, date] : dates)
            row[name] =
                ToText(date + platform::TimeSpan::FromDays(n * days), ofConst ? c_dateOfConst : c_date);
        rows.push_back(row);
    };
    const auto now = DateTime::UtcNow();
    if (keepsId) {
        const auto end =
            std::ranges::max_element(dates, {}, [](const auto& date) { return date.second; })->second + rest;
        return add(std::max(0.0, std::floor((now - end).TotalDays() / days) + 1));
    }
    const int year = now.Year();
    const auto id = row["Id"].ToText();
    for (auto n = std::floor((DateTime(year, 1, 1) - start).TotalDays() / days);; ++n) {
        const auto shift = platform::TimeSpan::FromDays(n * days);
        if ((start + shift).Year() > year + 1) break;
        row["Id"] = id + "_" + ToText(start + shift, "yyyyMMdd");
        add(n);
    }
}

static std::string PackRows(const Value::List& written) {
    Value::List rows;
    for (auto row : written) {
        auto* members = row.As<PropertyMap>();
        if (members) PackRecords(*members);
        if (members && members->Contains("EveryDays")) {
            AddPeriods(*members, rows);
        } else {
            rows.push_back(std::move(row));
        }
    }
    return platform::WriteJson(rows);
}

std::string ReadTable(const std::string& path) {
    try {
        auto text = platform::File::ReadAllText(path);
        const auto rows = platform::ReadJson<Value::List>(text);
        if (text.find("Json\"") != text.npos || text.find("\"EveryDays\"") != text.npos)
            text = PackRows(rows);
        return text.substr(text.find('['));
    } catch (const platform::JsonException& error) {
        throw platform::FormatException(path + ": " + error.Message());
    }
}

}  // namespace server
