#include "server/game/WebPages.h"

#include "platform/draw/VectorFile.h"
#include "platform/file/Bytes.h"
#include "server/game/GameServer.h"

namespace server {

static constexpr struct {
    const char *path, *title, *text;
} c_pages[] = {
    {"/help", "Help",
     "Tap an island to plan a survey. Clues say what waits there. Whoever is tired eats, or waits for the "
     "stamina to come back."},
    {"/contact", "Contact", "Write to harbour@example.com, and tell your player number."},
    {"/terms.html", "Terms of use", "Be kind to each other, and leave the islands as you found them."},
    {"/privacy.html", "Privacy",
     "This server keeps your name, your crew and what you found. Nothing leaves it."},
    {"/license.html", "Licences",
     "The program is built with packages that their makers gave away. Thank you!"},
    {"/settlement.html", "Payment services", "Nothing costs money on this server."},
    {"/transaction.html", "Commercial transactions", "Nothing is sold on this server."},
    {"/device-link.html", "How a data link works",
     "Choose a password on this device. Type it on the other one, together with the id that you got."},
    {"/delete/index_*", "Before you delete your account",
     "Your name, your crew and all that you found will be gone, and nobody can bring them back."},
    {"/gacha/*", "Shells",
     "Somebody waits in every shell, and joins your crew. The tenth of ten holds a good one, and the "
     "hundredth "
     "of all the best."},
};

// Stars on both sides of a title.
static constexpr const char* c_banner =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="170" viewBox="0 0 1080 170">
<path fill="#fff2c4" d="M60 20 L68 48 L96 56 L68 64 L60 92 L52 64 L24 56 L52 48 Z"/>
<path fill="#fff2c4" d="M1010 70 L1018 98 L1046 106 L1018 114 L1010 142 L1002 114 L974 106 L1002 98 Z"/>
</svg>)";

void ServeWebPages(GameServer& server) {
    server.Handle("GET", "/banner/*", [](const ApiRequest&) {
        const auto picture = platform::DrawVectorFile(platform::BytesOf(c_banner))->ToPng();
        return ApiAnswer::Plain({picture.begin(), picture.end()}, "image/png");
    });
    for (const auto& page : c_pages) {
        server.Handle("GET", page.path, [page](const ApiRequest&) {
            return ApiAnswer::Plain("<html><head><title>" + std::string(page.title) +
                                        "</title></head><body><h1>" + page.title + "</h1><p>" + page.text +
                                        "</p></body></html>",
                                    "text/html; charset=utf-8");
        });
    }
}

}  // namespace server
