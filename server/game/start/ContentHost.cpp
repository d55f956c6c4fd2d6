#include "server/game/start/ContentHost.h"

#include <map>
#include <memory>
#include <mutex>

#include "assets/pack/ContentPacker.h"
#include "data/requests/GameRequests.h"
#include "platform/crypto/Hash.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/settings/Settings.h"
#include "server/game/GameServer.h"

namespace server {
namespace {

using game::assets::ContentPacker;
using game::assets::ContentRelease;

constexpr const char* c_contentPath = "/assets/";

class ContentReleases {
public:
    ContentReleases(std::string folder, std::string password)
        : _folder(std::move(folder)), _password(std::move(password)) {}

    std::shared_ptr<const ContentRelease> Refresh() {
        std::lock_guard hold(_lock);
        auto state = FolderState();
        if (!_latest || state != _packedState) {
            _latest = PackOnce(state);
            for (const auto& mistake : _latest->Mistakes) platform::Log::Warning(_folder + "/" + mistake);
            _packedState = std::move(state);
            _releases.emplace(_latest->Hash, _latest);
        }
        return _latest;
    }
    // A game may have begun to download before the server was started again.
    std::shared_ptr<const ContentRelease> Find(const std::string& hash) {
        if (!HasPacked()) Refresh();
        std::lock_guard hold(_lock);
        const auto found = _releases.find(hash);
        return found == _releases.end() ? nullptr : found->second;
    }

private:
    bool HasPacked() const {
        std::lock_guard hold(_lock);
        return _latest != nullptr;
    }
    std::string FolderState() const {
        platform::Hash hash(platform::HashKind::Sha256);
        hash.Add(platform::BytesOf(_password));
        for (const auto& name : ContentPacker::FilesIn(_folder)) {
            const auto path = platform::Path::Combine(_folder, name);
            const auto time = platform::File::LastWriteTime(path).time_since_epoch().count();
            hash.Add(platform::BytesOf("\n" + name + ":" + std::to_string(platform::File::Size(path)) + ":" +
                                       std::to_string(time)));
        }
        return platform::ToHex(hash.Finish());
    }
    // The next server of this program may offer a copy of the same files.
    std::shared_ptr<const ContentRelease> PackOnce(const std::string& state) const {
        static std::mutex s_lock;
        static std::pair<std::string, std::shared_ptr<const ContentRelease>> s_last;
        std::lock_guard hold(s_lock);
        if (s_last.first != state)
            s_last = {state, std::make_shared<const ContentRelease>(ContentPacker::Pack(_folder, _password))};
        return s_last.second;
    }

    const std::string _folder, _password;
    mutable std::mutex _lock;
    std::string _packedState;
    std::shared_ptr<const ContentRelease> _latest;
    std::map<std::string, std::shared_ptr<const ContentRelease>> _releases;
};

}  // namespace

void ServeContent(GameServer& server, const std::string& contentFolder) {
    const auto releases =
        std::make_shared<ContentReleases>(contentFolder, platform::Settings::Get("keys.CatalogPassword"));
    server.Handle("GET", "/api/resource/asset", [releases](const auto&) {
        const auto hash = releases->Refresh()->Hash;
        return ApiAnswer::Json(game::data::ResourceAssetGetDefaultResponse{
            .Hash = hash, .Url = c_contentPath + hash, .VersionNo = "1"});
    });
    // "/assets/RELEASE/PLATFORM/FILE": the content is the same for all platforms.
    server.Handle("GET", c_contentPath + std::string("*"), [releases](const ApiRequest& request) {
        const auto begin = std::string_view(c_contentPath).size();
        const auto release =
            releases->Find(request.path.substr(begin, request.path.find('/', begin) - begin));
        if (!release) return ApiAnswer::Plain("", "text/plain", 404);
        const auto file = release->Files.find(request.path.substr(request.path.rfind('/') + 1));
        if (file == release->Files.end()) return ApiAnswer::Plain("", "text/plain", 404);
        return ApiAnswer::Plain({file->second.begin(), file->second.end()}, "application/octet-stream");
    });
}

}  // namespace server
