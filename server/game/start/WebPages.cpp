#include "server/game/start/WebPages.h"

#include <algorithm>
#include <cctype>

#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/PictureBookRows.h"
#include "framework/localization/Localization.h"
#include "platform/draw/VectorFile.h"
#include "platform/file/Bytes.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "server/game/GameServer.h"
#include "server/game/TableFile.h"

namespace server {

// A page's texts are "page_KEY_title" and "page_KEY_text" of the language that its address ends with, as
// "/terms_ja.html" does.
static constexpr struct {
    const char *path, *key;
} c_pages[] = {{"/help*", "help"},
               {"/invite*", "invite"},
               {"/contact*", "contact"},
               {"/youtube*", "youtube"},
               {"/discord*", "discord"},
               {"/x*", "x"},
               {"/terms*", "terms"},
               {"/privacy*", "privacy"},
               {"/license*", "license"},
               {"/settlement*", "settlement"},
               {"/transaction*", "transaction"},
               {"/device-link*", "device_link"},
               {"/delete/index_*", "delete"},
               {"/event/duels*", "event_duels"},
               {"/event/giants*", "event_giants"},
               {"/event/harvest*", "event_harvest"},
               {"/gacha/*", "gacha"}};

// Stars on both sides of a title.
static constexpr const char* c_banner =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="170" viewBox="0 0 1080 170">
<path fill="#fff2c4" d="M60 20 L68 48 L96 56 L68 64 L60 92 L52 64 L24 56 L52 48 Z"/>
<path fill="#fff2c4" d="M1010 70 L1018 98 L1046 106 L1018 114 L1010 142 L1002 114 L974 106 L1002 98 Z"/>
</svg>)";

// Those of explanations are of the game's own content.
static constexpr std::pair<const char*, const char*> c_tips[] = {
    {"/tips/place*", "map_piece"},
    {"/tips/friends*", "friend"},
    {"/tips/films*", "../Image/ItemIcon/item_quiet_sea"},
    {"/tips/raid*", "boss_lamp_whale"},
    {"/tips/ranks*", "rank_mark_6"},
    {"/tips/power*", "tab_explorer"},
    {"/tips/sea_*", "banner_wild_sea"},
    {"/event/whale*", "banner_whale"},
    {"/event/feast*", "banner_feast"},
    {"/event/strand*", "../Image/BattleArenaBanner/strand"},
    {"/other/UI_Defeat*", "banner_elements"},
    {"/other/Event_*", "boss_lamp_whale"}};

static ApiAnswer PictureOf(platform::ByteView drawing) {
    const auto picture = platform::DrawVectorFile(drawing)->ToPng();
    return ApiAnswer::Plain({picture.begin(), picture.end()}, "image/png");
}

static std::string LanguageOf(const std::string& page) {
    const auto name = page.substr(0, page.rfind('.'));
    const auto code =
        game::LocalizeUtility::ConvertToLocaleCodeFromFilenameSuffix(name.substr(name.rfind('_') + 1));
    return code.empty() ? "en" : code;
}
static platform::PropertyMap TextsIn(const std::string& contentFolder, const std::string& language) {
    return platform::ReadJsonFile<platform::PropertyMap>(contentFolder + "/strings/DebugLocalization/" +
                                                         language + ".json");
}

namespace {

// What an event's page tells beside its rules: a picture, how long it lasts, and what each league wins.
struct EventNews {
    std::string Picture, Dates, Prizes;
};

class EventPages {
public:
    EventPages(const std::string& contentFolder, std::string language, std::string goldenName)
        : _master(contentFolder + "/master/master_"),
          _language(std::move(language)),
          _goldenName(std::move(goldenName)),
          _states(
              ReadRows<game::data::VignetteDeliveryParameter>(_master + "vignette_delivery_parameters.json")),
          _texts(ReadRows<game::data::Text>(_master + "texts.json")) {}

    EventNews For(const std::string& page) const {
        const auto events = ReadRows<game::data::EventSummary>(_master + "event_summaries.json");
        const auto event = std::ranges::find_if(events, [&](const auto& row) {
            return page.starts_with("/" + row.RuleUrl.substr(0, row.RuleUrl.rfind('.')));
        });
        if (event == events.end()) return {};
        EventNews news;
        if (!event->BannerUrl.empty()) news.Picture = "<img src=\"/" + event->BannerUrl + "\">";
        const bool isEndless = event->EndAt.Year() > platform::DateTime::UtcNow().Year() + 1;
        if (!isEndless)
            news.Dates = "<p>" +
                         platform::FormatLeniently(Text("cmn_mes_days"), event->StartAt, event->EndAt) +
                         "</p><p></p>";
        for (const auto& league : ReadRows<game::data::EventLeague>(_master + "event_leagues.json")) {
            if (league.GroupId == event->LeagueGroupId) news.Prizes += Describe(league);
        }
        return news;
    }

private:
    std::string Text(const std::string& id) const {
        const auto text = std::ranges::find(_texts, id, &game::data::Text::Id);
        return text == _texts.end() ? id : text->In(_language);
    }
    std::string Describe(const game::data::EventLeague& league) const {
        const auto number = league.IsRanker() ? league.TopN : league.Class;
        const auto name =
            platform::FormatLeniently(Text(league.NameTextId), number ? std::to_string(*number) : "");
        std::string prizes;
        for (const auto& [id, count, state] :
             {std::tuple(league.RewardItemId1, league.RewardItemNum1,
                         league.RewardVignetteDeliveryParameter1),
              {league.RewardItemId2, league.RewardItemNum2, league.RewardVignetteDeliveryParameter2},
              {league.RewardItemId3, league.RewardItemNum3, league.RewardVignetteDeliveryParameter3}}) {
            if (id.empty()) continue;
            auto prize = Text("name_" + id);
            if (IsGolden(state)) prize = platform::FormatLeniently(_goldenName, prize);
            prize = platform::FormatLeniently(Text("cmn_mes_amount"), prize, count.value_or(1));
            prizes = prizes.empty() ? prize : platform::FormatLeniently(Text("cmn_mes_list"), prizes, prize);
        }
        return "<p>" + platform::FormatLeniently(Text("cmn_mes_colon"), name, prizes) + "</p>";
    }

    bool IsGolden(const std::string& state) const {
        const auto found = std::ranges::find(_states, state, &game::data::VignetteDeliveryParameter::Id);
        return found != _states.end() && found->ColorFlag;
    }

    const std::string _master, _language, _goldenName;
    const std::vector<game::data::VignetteDeliveryParameter> _states;
    const std::vector<game::data::Text> _texts;
};

}  // namespace

// What an invitation's link ends with; empty unless it is made of letters and digits.
static std::string InviteCodeIn(const std::string& query) {
    constexpr std::string_view c_slash = "%2F";  // escaped, as the rest of the link
    const auto slash = query.rfind(c_slash);
    if (slash == std::string::npos) return {};
    const auto code = query.substr(slash + c_slash.size());
    const bool isCode = std::ranges::all_of(code, [](unsigned char c) { return std::isalnum(c) != 0; });
    return isCode ? code : std::string();
}

void ServeWebPages(GameServer& server, const std::string& contentFolder) {
    server.Handle("GET", "/banner/*",
                  [](const ApiRequest&) { return PictureOf(platform::BytesOf(c_banner)); });
    for (const auto& [path, drawing] : c_tips) {
        server.Handle("GET", path, [file = contentFolder + "/Art/" + drawing + ".svg"](const ApiRequest&) {
            return PictureOf(platform::File::ReadAllBytes(file));
        });
    }
    for (const auto& page : c_pages) {
        server.Handle(
            "GET", page.path, [contentFolder, key = std::string(page.key)](const ApiRequest& request) {
                const auto language = LanguageOf(request.path);
                const auto texts = TextsIn(contentFolder, language);
                const auto title = texts.At("page_" + key + "_title").ToText();
                const auto text = platform::Replace(texts.At("page_" + key + "_text").ToText(), "{0}",
                                                    InviteCodeIn(request.query));
                constexpr const char* c_mail = "harbour@example.com";
                const auto mail = key == "contact"
                                      ? "<a href=\"mailto:" + std::string(c_mail) + "\">" +
                                            texts.At("friend_record_copy").ToText() + " " + c_mail + "</a>"
                                      : std::string();
                const auto event =
                    key.starts_with("event_")
                        ? EventPages(contentFolder, language, texts.At("event_golden_prize").ToText())
                              .For(request.path)
                        : EventNews();
                const auto prizes =
                    event.Prizes.empty()
                        ? std::string()
                        : "<p></p><h2>" + texts.At("event_rewards").ToText() + "</h2>" + event.Prizes;
                return ApiAnswer::Plain("<html><head><title>" + title + "</title></head><body>" +
                                            event.Picture + "<h1>" + title + "</h1>" + event.Dates + "<p>" +
                                            text + "</p>" + mail + prizes + "</body></html>",
                                        "text/html; charset=utf-8");
            });
    }
}

}  // namespace server
