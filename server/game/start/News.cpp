#include "server/game/start/News.h"

#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "platform/file/JsonFile.h"
#include "server/game/GameServer.h"
#include "server/game/TableFile.h"

namespace server {

using platform::DateTime;
using platform::PropertyMap;
using platform::Value;

namespace {

class News {
public:
    explicit News(const std::string& contentFolder) : _master(contentFolder + "/master/master_") {}

    Value::List For(const std::string& language) const {
        const auto texts = ReadRows<game::data::Text>(_master + "texts.json");
        const auto title = [&](const std::string& id) {
            const auto text = std::ranges::find(texts, id, &game::data::Text::Id);
            return text == texts.end() ? id : text->In(language);
        };
        Value::List news{
            Item("play_money", title("news_play_money"), "Important", "transaction.html", "", c_opening)};
        for (const auto& event : Events())
            news.push_back(Item(event.Id, title(event.NameTextId), "Event", event.RuleUrl, event.BannerUrl,
                                event.StartAt));
        return news;
    }
    PropertyMap LastChanges() const {
        DateTime events;
        for (const auto& event : Events()) events = std::max(events, event.StartAt);
        return {{"containts", ToText(events, c_time)}, {"operation", ToText(c_opening, c_time)}};
    }

private:
    static constexpr const char* c_time = "yyyy-MM-ddTHH:mm:ssZ";
    static inline const DateTime c_opening{2024, 1, 1, 0, 0, 0, platform::DateKind::Utc};

    static PropertyMap Item(const std::string& id, const std::string& title, const char* category,
                            const std::string& page, const std::string& banner, const DateTime& since) {
        return {{"informationId", id},
                {"title", title},
                {"category", category},
                {"contentsUrl", page},
                {"bannerUrl", banner},
                {"startAt", ToText(since, c_time)},
                {"lastUpdatedAt", ToText(since, c_time)}};
    }
    std::vector<game::data::EventSummary> Events() const {
        auto events = ReadRows<game::data::EventSummary>(_master + "event_summaries.json");
        const auto now = game::data::Utc(DateTime::UtcNow());
        std::erase_if(events, [&](const auto& event) { return !event.IsValidDate(now); });
        // What never ends is told anew each month.
        const DateTime month(now.Year(), now.Month(), 1, 0, 0, 0, platform::DateKind::Utc);
        for (auto& event : events) event.StartAt = std::max(event.StartAt, month);
        return events;
    }

    const std::string _master;
};

}  // namespace

void ServeNews(GameServer& server, const std::string& contentFolder) {
    const News news(contentFolder);
    server.Handle("GET", "/information/index", [news](const ApiRequest& request) {
        const PropertyMap answer{{"informations", news.For(request.Header("X-Language"))}};
        return ApiAnswer::Plain(platform::WriteJson(Value(answer)), "application/json");
    });
    server.Handle("GET", "/information/last-updated", [news](const ApiRequest&) {
        return ApiAnswer::Plain(platform::WriteJson(Value(news.LastChanges())), "application/json");
    });
}

static constexpr struct {
    const char *firstAfter,  // a main dungeon
        *id, *title, *text, *picture, *clientPath;
} c_notices[] = {{"MD_002_001", "whale", "event_name_whale", "notice_whale", "event/whale.png", "CP_Whale"}};

std::vector<game::data::InGameNotice> NoticesFor(const Visit& visit) {
    const auto& [cleared, read] = std::tie(visit.player.ClearedDungeons, visit.player.ReadNotices);
    std::vector<game::data::InGameNotice> notices;
    for (const auto& notice : c_notices) {
        if (std::ranges::find(cleared, notice.firstAfter, &Cleared::DungeonId) == cleared.end() ||
            std::ranges::find(read, notice.id) != read.end())
            continue;
        const auto texts = visit.Table<game::data::Text>("texts");
        const auto& title = *std::ranges::find(texts, notice.title, &game::data::Text::Id);
        const auto& text = *std::ranges::find(texts, notice.text, &game::data::Text::Id);
        notices.push_back({.Id = notice.id,
                           .TitleJp = title.Text_jp,
                           .TitleEn = title.Text_en,
                           .TitleZh = title.Text_zh,
                           .TitleKo = title.Text_ko,
                           .TitleTh = title.Text_th,
                           .TitleFr = title.Text_fr,
                           .BannerUrl = notice.picture,
                           .BannerSize = "L",
                           .TextJp = text.Text_jp,
                           .TextEn = text.Text_en,
                           .TextZh = text.Text_zh,
                           .TextKo = text.Text_ko,
                           .TextTh = text.Text_th,
                           .TextFr = text.Text_fr,
                           .ClientPathId = notice.clientPath});
    }
    return notices;
}
game::data::IgnListGetDefaultResponse GetNotices(Visit& visit, const game::data::IgnListGetRequest&) {
    return {NoticesFor(visit)};
}
game::data::EmptyResponse ReadNotices(Visit& visit, const game::data::IgnReadPostRequest& request) {
    for (const auto& notice : NoticesFor(visit)) {
        if (std::ranges::count(request.InGameNoticeIds, notice.Id) > 0)
            visit.player.ReadNotices.push_back(notice.Id);
    }
    return {};
}

}  // namespace server
