#include "server/game/WebPages.h"

#include <algorithm>
#include <cctype>

#include "framework/localization/Localization.h"
#include "platform/draw/VectorFile.h"
#include "platform/file/Bytes.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/text/Text.h"
#include "server/game/GameServer.h"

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
    {"/tips/place*", "map_piece"},        {"/tips/friends*", "friend"},
    {"/tips/films*", "ticket"},           {"/tips/raid*", "boss_lamp_whale"},
    {"/tips/ranks*", "rank_mark_6"},      {"/tips/power*", "tab_explorer"},
    {"/tips/sea_*", "banner_wild_sea"},   {"/event/whale*", "banner_whale"},
    {"/event/feast*", "banner_feast"},    {"/other/UI_Defeat*", "banner_elements"},
    {"/other/Event_*", "boss_lamp_whale"}};

static ApiAnswer PictureOf(platform::ByteView drawing) {
    const auto picture = platform::DrawVectorFile(drawing)->ToPng();
    return ApiAnswer::Plain({picture.begin(), picture.end()}, "image/png");
}

static platform::PropertyMap TextsFor(const std::string& contentFolder, const std::string& page) {
    const auto name = page.substr(0, page.rfind('.'));
    const auto code =
        game::LocalizeUtility::ConvertToLocaleCodeFromFilenameSuffix(name.substr(name.rfind('_') + 1));
    return platform::ReadJsonFile<platform::PropertyMap>(contentFolder + "/strings/DebugLocalization/" +
                                                         (code.empty() ? "en" : code) + ".json");
}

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
                const auto texts = TextsFor(contentFolder, request.path);
                const auto title = texts.At("page_" + key + "_title").ToText();
                const auto text = platform::Replace(texts.At("page_" + key + "_text").ToText(), "{0}",
                                                    InviteCodeIn(request.query));
                return ApiAnswer::Plain("<html><head><title>" + title + "</title></head><body><h1>" + title +
                                            "</h1><p>" + text + "</p></body></html>",
                                        "text/html; charset=utf-8");
            });
    }
}

}  // namespace server
