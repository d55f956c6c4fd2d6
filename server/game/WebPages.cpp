#include "server/game/WebPages.h"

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
};

void ServeWebPages(GameServer& server) {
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
