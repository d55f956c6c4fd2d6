#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "net/api/ExternalHost.h"
#include "platform/content/Catalogs.h"
#include "platform/file/File.h"
#include "platform/settings/Settings.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "server/game/GameServer.h"
#include "server/game/start/StartUp.h"
#include "tests/support/TemporaryFolder.h"

namespace game::play {

// A player's machine with nothing but the program, and a server with content that may change.
class GameMachine : public testing::Test {
protected:
    // What comes with the program, beside its texts.
    explicit GameMachine(std::initializer_list<const char*> parts = {"strings", "builtin"}) {
        CopyContent();
        for (const std::string part : parts) {
            std::filesystem::create_directories(
                std::filesystem::path(std::string(_program / part)).parent_path());
            std::filesystem::copy("content/" + part, _program / part,
                                  std::filesystem::copy_options::recursive);
        }
        // The same floors for every player: a wall in another place must not decide about a test.
        const auto floors = _content / "master/master_main_dungeon_parameters.json";
        Write(floors, Replace(File::ReadAllText(floors), "{\"Id\"",
                              "{\"Seed\": \"7d0f3c52-9a41-4e6b-8c1d-2f5e60b7a913\", \"Id\""));
        Write(_content / c_loginBonuses, "[]");  // a window less on the way to the map
        ForgetTheDay();
        server::ServeStartUp(_server, _content.Path());
        const auto settings = File::ReadAllText(Settings::FilePath());
        Write(_program / "settings.json", Replace(settings, "http://127.0.0.1:8732", _server.Url("")));
        _settings.emplace("GAME_SETTINGS", _program / "settings.json");
    }
    // What the program knew of its folder and its server ends with it.
    ~GameMachine() override {
        net::ExternalHostHolder::Initialized = false;
        while (!Catalogs::Locators().empty()) Catalogs::Remove(*Ref(Catalogs::Locators().back()));
    }

    // With its dates, so that the servers of all tests pack it only once.
    void CopyContent() const {
        for (const auto& file : std::filesystem::recursive_directory_iterator("content")) {
            const auto to =
                std::filesystem::path(_content.Path()) / file.path().lexically_relative("content");
            if (file.is_directory()) {
                std::filesystem::create_directory(to);
            } else {
                std::filesystem::copy_file(file.path(), to);
                std::filesystem::last_write_time(to, file.last_write_time());
            }
        }
    }

    // No story of a weekday or a feast, no campaign; storms open next month, and a season of duels and a
    // feast have just begun. A new day, which would lead back to the title, is an hour away.
    void ForgetTheDay() {
        const auto in = [](int days, const char* pattern) {
            return ToText(DateTime::UtcNow() + TimeSpan::FromDays(days), pattern);
        };
        constexpr const char* c_time = "yyyy-MM-ddTHH:mm:ssZ";
        Write(_content / "master/master_fixed_schedules.json", "[]");
        Write(_content / "master/master_event_scenarios.json", "[]");
        Write(_content / "master/master_campaigns.json", "[]");
        Write(_content / "master/master_restrict_clouds.json",
              Format(R"([{{"Id": "Storms", "RestrictCloudAreaId": "storms", )"
                     R"("RestrictCloudStartAt": "{0}", "RestrictCloudEndAt": "{1}"}}])",
                     in(30, c_time), in(40, c_time)));
        for (const char* table :
             {"master/master_event_summaries.json", "master/master_event_landmark_symbols.json"}) {
            auto rows = File::ReadAllText(_content / table);
            rows = Replace(rows, "2026-01-12", in(-1, "yyyy-MM-dd"));
            rows = Replace(rows, "2026-01-26", in(13, "yyyy-MM-dd"));
            rows = Replace(rows, "2026-01-31", in(18, "yyyy-MM-dd"));
            Write(_content / table, Replace(rows, "2026-02-02", in(20, "yyyy-MM-dd")));
        }
        const auto consts = _content / "master/master_consts.json";
        const auto values = Replace(File::ReadAllText(consts), "2024-01-01", in(-71, "yyyy-MM-dd"));
        Write(consts, DateTime::UtcNow().Hour() == 3 ? Replace(values, "04:00:00", "05:00:00") : values);
    }

    static constexpr const char* c_loginBonuses = "master/master_login_bonuses.json";
    static void Write(const std::string& path, const std::string& text) {
        File::WriteAllBytes(path, BytesOf(text));
    }

    test::TemporaryFolder _content, _program, _data;
    test::Environment _contentFolder{"GAME_CONTENT_FOLDER", _program.Path()};
    test::Environment _dataFolder{"GAME_DATA_FOLDER", _data.Path()},
        _cache{"GAME_CACHE_FOLDER", _data / "cache"};
    server::GameServer _server;
    std::optional<test::Environment> _settings;
};

}  // namespace game::play
