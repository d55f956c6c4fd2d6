#include "server/game/start/StartUp.h"

#include <algorithm>

#include "data/requests/GameRequests.h"
#include "platform/draw/VectorFile.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "server/game/GameServer.h"
#include "server/game/PlayerData.h"
#include "server/game/friends/Pictures.h"
#include "server/game/start/ContentHost.h"
#include "server/game/start/MasterRelease.h"
#include "server/game/start/News.h"
#include "server/game/start/WebPages.h"

namespace server {
namespace {

using platform::PropertyMap;
using platform::Value;

// The tables as they are on the disk at the time of the question;
// a download that has begun keeps its release.
class Releases {
public:
    Releases(std::string folder, std::string password)
        : _folder(std::move(folder)), _password(std::move(password)) {}

    std::shared_ptr<const MasterRelease> Refresh() {
        auto release = std::make_shared<const MasterRelease>(_folder, _password);
        std::lock_guard hold(_lock);
        std::erase_if(_releases, [&](const auto& other) { return other->Hash() == release->Hash(); });
        _releases.push_back(release);
        if (_releases.size() > c_releasesKept) _releases.erase(_releases.begin());
        return release;
    }
    std::shared_ptr<const MasterRelease> Find(const std::string& hash) const {
        std::lock_guard hold(_lock);
        const auto found =
            std::ranges::find_if(_releases, [&](const auto& release) { return release->Hash() == hash; });
        return found == _releases.end() ? nullptr : *found;
    }

private:
    std::string _folder;
    std::string _password;
    mutable std::mutex _lock;
    static constexpr size_t c_releasesKept = 4;  // each day has its own
    std::vector<std::shared_ptr<const MasterRelease>> _releases;
};

std::string LastSegment(const std::string& path) { return path.substr(path.rfind('/') + 1); }

ApiAnswer NotFound() { return ApiAnswer::Plain("", "text/plain", 404); }

Value Environments(const GameServer& server) {
    const auto url = server.Url();
    return Value::List{PropertyMap{{"env", "local"},
                                   {"name", "Local"},
                                   {"description", "This machine"},
                                   {"api_url", url},
                                   {"master_url", url},
                                   {"asset_url", url},
                                   {"banner_url", url},
                                   {"information_url", url},
                                   {"web_url", url},
                                   {"dungeon_screenshot_url", url},
                                   {"is_end", false}}};
}

}  // namespace

void ServeStartUp(GameServer& server, const std::string& contentFolder) {
    if (!platform::Directory::Exists(contentFolder))
        throw platform::DirectoryNotFoundException("There is no content folder '" + contentFolder + "'");
    server.Handle("GET", "/v*/env.data", [&server](const auto&) {
        auto answer = ApiAnswer::Json(Environments(server));
        answer.contentType = "application/octet-stream";
        return answer;
    });

    const auto releases = std::make_shared<Releases>(contentFolder + "/master", server.Password());
    server.Handle("GET", "/api/resource/master", [releases](const auto&) {
        const auto release = releases->Refresh();
        return ApiAnswer::Json(
            game::data::ResourceMasterGetDefaultResponse{.ReleaseKey = MasterRelease::Key,
                                                         .Hash = release->Hash(),
                                                         .Url = "/master/manifest/" + release->Hash(),
                                                         .VersionNo = "1",
                                                         .Salt = "manifest_" + release->Hash()});
    });
    server.Handle("GET", "/master/manifest/*", [releases](const auto& request) {
        const auto release = releases->Find(LastSegment(request.path));
        return release ? ApiAnswer::Json(release->Manifest()) : NotFound();
    });
    const auto fileFolder = "/" + std::to_string(MasterRelease::Key) + "/";
    server.Handle("GET", fileFolder + "*", [releases, fileFolder](const auto& request) {
        const auto end = request.path.find('/', fileFolder.size());
        const auto release = releases->Find(request.path.substr(fileFolder.size(), end - fileFolder.size()));
        const auto* file = release ? release->Find(LastSegment(request.path)) : nullptr;
        return file ? ApiAnswer::Plain({file->begin(), file->end()}, "application/octet-stream") : NotFound();
    });

    ServeContent(server, contentFolder);
    ServePlayerData(server, contentFolder);
    ServeWebPages(server, contentFolder);
    ServePictures(server, contentFolder);
    ServeNews(server, contentFolder);

    // Pictures of wares, which are the same in every language.
    server.Handle("GET", "/goods/*", [contentFolder](const auto& request) {
        const auto name = LastSegment(request.path);
        const auto path = contentFolder + "/Image/ItemIcon/" + name.substr(0, name.rfind('_')) + ".svg";
        if (!platform::File::Exists(path)) return NotFound();
        const auto picture = platform::DrawVectorFile(platform::File::ReadAllBytes(path));
        if (!picture) return NotFound();
        const auto file = picture->ToPng();
        return ApiAnswer::Plain({file.begin(), file.end()}, "image/png");
    });
    server.Handle("GET", "/api/game/server-time", [](const auto&) {
        return ApiAnswer::Json(
            game::data::GameServerTimeGetDefaultResponse{.ServerTime = platform::DateTime::UtcNow()});
    });
}

}  // namespace server
