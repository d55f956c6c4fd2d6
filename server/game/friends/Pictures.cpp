#include "server/game/friends/Pictures.h"

#include <map>
#include <mutex>
#include <set>

#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/VectorFile.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/text/Text.h"
#include "server/game/GameServer.h"

namespace server {
namespace {

constexpr std::string_view c_folder = "/pictures/";
constexpr size_t c_largestFile = 1 << 20;
constexpr int c_largestSide = 2048;
constexpr const char* c_places[] = {"lantern", "kiln", "fog", "peak"};

// They lie beside the players' files, or in memory where nothing is kept. Whoever has a picture's address may
// see it; only the address that was given for it takes one, and only once.
class PictureShelf {
public:
    void KeepIn(std::string folder) {
        std::lock_guard hold(_lock);
        _folder = std::move(folder);
    }
    std::string Expect() {
        const auto name = platform::ToHex(platform::SecureRandom(16));
        const auto key = platform::ToHex(platform::SecureRandom(16));
        std::lock_guard hold(_lock);
        if (_expected.size() > 1000) _expected.clear();  // of games that never sent theirs
        _expected[name] = key;
        return name + "?key=" + key;
    }
    bool Put(const std::string& name, const std::string& query, const std::string& file) {
        const auto picture =
            file.size() <= c_largestFile ? platform::Bitmap::Decode(platform::BytesOf(file)) : std::nullopt;
        if (!picture || std::max(picture->Width(), picture->Height()) > c_largestSide) return false;
        std::lock_guard hold(_lock);
        const auto expected = _expected.find(name);
        if (expected == _expected.end() || query != "key=" + expected->second) return false;
        _expected.erase(expected);
        const auto own = picture->ToJpeg();  // nothing else that the file may hold
        if (_folder.empty()) {
            _pictures[name] = {own.begin(), own.end()};
        } else {
            platform::Directory::Create(_folder);
            platform::File::WriteSafely(PathOf(name), own);
        }
        return true;
    }
    std::string Get(const std::string& name) const {
        std::lock_guard hold(_lock);
        if (!IsName(name)) return {};
        const auto picture = _pictures.find(name);
        if (picture != _pictures.end()) return picture->second;
        if (_folder.empty() || !platform::File::Exists(PathOf(name))) return {};
        const auto file = platform::File::ReadAllBytes(PathOf(name));
        return {file.begin(), file.end()};
    }
    void Remove(const std::string& name) {
        std::lock_guard hold(_lock);
        _expected.erase(name);
        _pictures.erase(name);
        if (!_folder.empty() && IsName(name) && platform::File::Exists(PathOf(name)))
            platform::File::Delete(PathOf(name));
    }

private:
    static bool IsName(const std::string& name) {
        return name.size() == 32 && name.find_first_not_of("0123456789abcdef") == name.npos;
    }
    std::string PathOf(const std::string& name) const {
        return platform::Path::Combine(_folder, name + ".jpg");
    }

    mutable std::mutex _lock;
    std::string _folder;
    std::map<std::string, std::string> _expected;  // the key that each waits for
    std::map<std::string, std::string> _pictures;
};

PictureShelf& Shelf() {
    static PictureShelf s_shelf;
    return s_shelf;
}

// An island as a captain saw it from his ship.
std::string AtSea(const std::string& island) {
    const auto drawing = platform::File::ReadAllText(island);
    const auto begin = drawing.find('>', drawing.find("<svg")) + 1;
    return R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="960" height="400" viewBox="0 0 960 400">
<path fill="#9bdcf2" d="M0 0 H960 V400 H0 Z"/><circle cx="790" cy="84" r="40" fill="#fff2b8"/>
<path fill="#fffaf0" d="M70 116 Q96 70 146 90 Q180 52 222 92 Q266 88 270 126 H78 Z"/>
<path fill="#45b8cc" d="M0 230 Q60 216 120 230 T240 230 T360 230 T480 230 T600 230 T720 230 T840 230 T960 230 V400 H0 Z"/>
<g transform="translate(310 24) scale(0.68)">)svg" +
           drawing.substr(begin, drawing.rfind("</svg>") - begin) + "</g></svg>";
}

std::string NameIn(const std::string& path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

std::string AskForPicture(Visit& visit) {
    if (!visit.server) return {};
    const auto address = Shelf().Expect();
    visit.player.ExpectedPicture = address.substr(0, address.find('?'));
    return visit.server->Url(std::string(c_folder) + address);
}

void ShowNewPicture(Visit& visit) {
    auto& expected = visit.player.ExpectedPicture;
    if (expected.empty() || Shelf().Get(expected).empty()) return;
    auto& shown = visit.player.Wallet.LastDungeonScreenshot;
    if (!shown.empty()) Shelf().Remove(NameIn(shown));
    shown = std::string(c_folder.substr(1)) + std::exchange(expected, {});
}

void ForgetPictures(const Player& player) {
    Shelf().Remove(NameIn(player.Wallet.LastDungeonScreenshot));
    Shelf().Remove(player.ExpectedPicture);
}

std::string PictureOfCaptain(int number) {
    return "surveys/" + std::string(c_places[static_cast<size_t>(number) % std::size(c_places)]);
}

void ServePictures(GameServer& server, const std::string& contentFolder) {
    const auto& kept = server.StateFolder();
    Shelf().KeepIn(kept.empty() ? kept : platform::Path::Combine(kept, "pictures"));
    const std::string all = std::string(c_folder) + "*";
    server.Handle("PUT", all, [](const ApiRequest& request) {
        const bool isTaken = Shelf().Put(NameIn(request.path), request.query, request.body);
        return ApiAnswer::Plain("", "text/plain", isTaken ? 200 : 403);
    });
    server.Handle("GET", all, [](const ApiRequest& request) {
        auto picture = Shelf().Get(NameIn(request.path));
        return picture.empty() ? ApiAnswer::Plain("", "text/plain", 404)
                               : ApiAnswer::Plain(std::move(picture), "image/jpeg");
    });
    for (const std::string place : c_places) {
        server.Handle("GET", "/surveys/" + place,
                      [file = contentFolder + "/Art/island_" + place + ".svg"](const ApiRequest&) {
                          const auto picture =
                              platform::DrawVectorFile(platform::BytesOf(AtSea(file)))->ToPng();
                          return ApiAnswer::Plain({picture.begin(), picture.end()}, "image/png");
                      });
    }
}

}  // namespace server
