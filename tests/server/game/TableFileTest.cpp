/*
 * Checks how ReadRows turns JSON from a file into typed rows: recurring dates are shifted or
 * repeated around the present, and a nested object becomes text. The fixture writes the rows into
 * a temporary folder and passes on the path. The date tests read the clock, so what they expect is
 * reckoned from the current day.
 */
#include "server/game/TableFile.h"

#include <gtest/gtest.h>

#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/file/File.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

class TableFile : public testing::Test {
protected:
    std::string Write(std::string_view rows) {
        platform::File::WriteAllBytes(_folder / "rows.json", platform::BytesOf(rows));
        return _folder / "rows.json";
    }
    test::TemporaryFolder _folder;
};

TEST_F(TableFile, WhatComesAgainIsNeverFarAway) {
    const auto rows = ReadRows<game::data::Campaign>(
        Write(R"([{"Id": "CA", "StartAt": "2020-01-06T04:00:00Z", "EndAt": "2020-01-13T04:00:00Z",
                   "EveryDays": 21}])"));
    // The single row from 2020 must have become a series: its first start has passed, and its last
    // lies within 21 days of the end of the coming year.
    const auto now = platform::DateTime::UtcNow();
    const auto until = now + platform::TimeSpan::FromDays(365);
    EXPECT_LE(rows.front().StartAt, now);
    EXPECT_GT(rows.back().StartAt, until - platform::TimeSpan::FromDays(21));
    for (size_t i = 0; i + 1 < rows.size(); ++i) {
        EXPECT_EQ((rows[i].EndAt - rows[i].StartAt).TotalDays(), 7);
        EXPECT_EQ((rows[i + 1].StartAt - rows[i].StartAt).TotalDays(), 21);
        EXPECT_NE(rows[i + 1].Id, rows[i].Id);
    }
}

// The start stays while what has begun goes on.
TEST_F(TableFile, AConstantsPeriodMovesAsAWhole) {
    const auto today = platform::DateTime::UtcNow().Date();
    const auto date = [&](int days) {
        return ToText(today + platform::TimeSpan::FromDays(days), "yyyy/MM/dd H:mm:ss");
    };
    for (const int begin : {-45, -3, 5}) {
        const auto rows = ReadRows<game::data::Const>(
            Write(R"([{"Key": "START", "Value": ")" + date(begin) +
                  R"(", "EveryDays": 42, "KeepsId": true, "Lasts": 7}, {"Key": "END", "Value": ")" +
                  date(begin + 7) + R"(", "EveryDays": 42, "KeepsId": true}])"));
        // A period begun 45 days ago ended 38 days ago, so it moves by 42 and runs from -3 to 4.
        // Those beginning at -3 and 5 are not over and stay.
        const int now = begin < -7 ? begin + 42 : begin;
        EXPECT_EQ(rows[0].Value, date(now));
        EXPECT_EQ(rows[1].Value, date(now + 7));
    }
}

TEST_F(TableFile, RecordsTravelAsTexts) {
    const auto rows = ReadRows<game::data::InGameTutorialQuest>(
        Write(R"([{"Id": "FT", "UserDungeonJson": {"Level": 2}}])"));
    // The space after the colon is gone, so the text is written anew and not cut out of the file.
    EXPECT_EQ(rows.front().UserDungeonJson, R"({"Level":2})");
}

}  // namespace
}  // namespace server
