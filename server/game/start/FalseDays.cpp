#include "server/game/start/FalseDays.h"

#include <algorithm>

#include "data/rows/GeneralRows.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "server/game/GameServer.h"
#include "server/game/rewards/Missions.h"

namespace server {

using platform::DateTime;

namespace {

std::string NameOfDay(const DateTime& time) { return ToText(time, "yyyy-MM-dd"); }

bool HasOnlyLooked(const Player& before, const Player& now) {
    const auto deeds = [](const Player& player) {
        return std::tie(player.Surveys, player.Receipts, player.Characters, player.Ornaments,
                        player.Formations, player.Play, player.Duel, player.User.Name,
                        player.Tutorial.TutorialProgress);
    };
    return deeds(before) == deeds(now);
}

// All that ends or begins anew with a day, a week or a season.
void GiveBackWhatTimeTook(const Player& before, Player& now) {
    now.Wallet.RotationPvpRankingIconLeagueId = before.Wallet.RotationPvpRankingIconLeagueId;
    now.Contests = before.Contests;
    now.Roulettes = before.Roulettes;
    now.SevenDaysStart = before.SevenDaysStart;
    if (now.Receipts != before.Receipts) return;  // he may have bought a pass
    now.FundPasses = before.FundPasses;
    now.RewardsOfLastMonth = before.RewardsOfLastMonth;
}

// What a pass from those days still brings comes from now on.
void BeginPassesNow(const Visit& visit) {
    for (auto& bought : visit.player.Purchases) {
        if (bought.DaysToCome == 0 || bought.Since <= DateTime::UtcNow()) continue;
        bought.Since = DateTime::UtcNow();
        bought.LastGifts = StartOfDay(visit);
    }
}

// The news stands in the game's texts, in all its languages.
[[noreturn]] void RefuseWith(const Visit& visit, std::string_view news) {
    const auto texts = visit.Table<game::data::Text>("texts");
    const auto text = std::ranges::find(texts, news, &game::data::Text::Id);
    if (text == texts.end()) Refuse<game::net::MaintenanceAllErrorException>();
    Refuse<game::net::MaintenanceAllErrorException>(
        platform::WriteJson(platform::Value(platform::PropertyMap{{"text_jp", text->Text_jp},
                                                                  {"text_en", text->Text_en},
                                                                  {"text_zh", text->Text_zh},
                                                                  {"text_ko", text->Text_ko},
                                                                  {"text_fr", text->Text_fr},
                                                                  {"text_th", text->Text_th}})));
}

}  // namespace

void KeepLastDay(Visit& visit) {
    auto& player = visit.player;
    const auto today = DateTime::UtcNow().Date();
    if (player.SavedOn >= today) return;
    visit.server->EndDay(player.User.UserId, NameOfDay(player.SavedOn));
    player.SavedOn = today;
}

bool WasHereTooEarly(const Visit& visit) { return visit.player.SavedOn > DateTime::UtcNow().Date(); }

void TakeBackFalseDays(Visit& visit) {
    if (!WasHereTooEarly(visit)) return;
    auto& player = visit.player;
    const auto today = DateTime::UtcNow().Date();
    const auto days = visit.server->LatestDays(player.User.UserId);
    const auto late = days.upper_bound(NameOfDay(today));
    if (late != days.begin()) {
        const auto before = platform::ReadJson<Player>(std::prev(late)->second);
        const auto duels = std::max(before.Duels, player.Duels, [](const Duels& a, const Duels& b) {
            return a.Score < b.Score;  // a score is lost by nobody
        });
        if (HasOnlyLooked(before, player)) {
            player = before;
        } else {
            GiveBackWhatTimeTook(before, player);
        }
        player.Duels = duels;
    }
    BeginPassesNow(visit);
    player.SavedOn = today;
    visit.server->ForgetDaysAfter(player.User.UserId, NameOfDay(today));
}

void TellOfDamage(Visit& visit) {
    auto& player = visit.player;
    const auto damage = std::exchange(player.Damage, FileDamage::None);
    if (damage == FileDamage::None) return;
    visit.server->Remember(player.User.UserId, platform::WriteJson(player));
    RefuseWith(visit, damage == FileDamage::DayLost ? "damaged_day_lost" : "damaged_all_lost");
}

void TellOfFullDisk(const Visit& visit) { RefuseWith(visit, "disk_full"); }

}  // namespace server
