#include "server/game/DeviceLinks.h"

#include <map>
#include <memory>
#include <mutex>

#include "data/requests/DeviceLinkRequests.h"
#include "platform/crypto/Hash.h"
#include "platform/text/Guid.h"
#include "server/game/GameServer.h"
#include "server/game/Player.h"

namespace server {
namespace {

using namespace game::data;

constexpr int c_noSuchGame = 5;
constexpr int c_refusedPassword = 6;
constexpr int c_sameAccount = 7;

// By the id that the player is told. Any thread may ask.
class Links {
public:
    void Register(const std::string& id, const std::string& playerId, const std::string& password) {
        std::lock_guard hold(_lock);
        _links[id] = {playerId, HashOfLink(id, password)};
    }
    std::string Find(const std::string& id, const std::string& password) const {  // empty without such a link
        std::lock_guard hold(_lock);
        const auto link = _links.find(id);
        const bool isRight = link != _links.end() && link->second.passwordHash == HashOfLink(id, password);
        return isRight ? link->second.playerId : std::string();
    }

private:
    struct Link {
        std::string playerId;
        std::string passwordHash;
    };
    static std::string HashOfLink(const std::string& id, const std::string& password) {
        return platform::ToHex(platform::Sha256(platform::BytesOf(id + "_" + password)));
    }

    mutable std::mutex _lock;
    std::map<std::string, Link> _links;
};

template <class Request>
Request Question(const ApiRequest& request) {
    return request.body.empty() ? Request() : platform::ReadJson<Request>(request.body);
}

}  // namespace

void ServeDeviceLinks(GameServer& server) {
    const auto links = std::make_shared<Links>();
    server.Handle("POST", "/api/device-link/password-register", [&server, links](const ApiRequest& request) {
        const auto password = Question<DeviceLinkPasswordRegisterPostRequest>(request).Password;
        if (password.empty()) return ApiAnswer::Error(c_refusedPassword);
        const auto id = ToText(platform::Guid::New(), "N").substr(0, 10);
        links->Register(id, server.PlayerId(request), password);
        return ApiAnswer::Json(DeviceLinkPasswordRegisterPostDefaultResponse{
            EnumDeviceLinkRegisterStatus::Registered, id, password});
    });
    server.Handle("POST", "/api/device-link/password-link-confirm",
                  [&server, links](const ApiRequest& request) {
                      const auto question = Question<DeviceLinkPasswordLinkConfirmPostRequest>(request);
                      const auto playerId = links->Find(question.Id, question.Password);
                      if (playerId.empty()) return ApiAnswer::Error(c_noSuchGame);
                      if (playerId == server.PlayerId(request)) return ApiAnswer::Error(c_sameAccount);
                      Player player;
                      if (const auto memory = server.Memory(playerId); !memory.empty())
                          platform::ReadJson(memory, player);
                      return ApiAnswer::Json(DeviceLinkPasswordLinkConfirmPostDefaultResponse{
                          EnumDeviceLinkRegisterStatus::Registered,
                          AccountInfo{player.User.UserId, player.User.Name, player.Wallet.SurveyRank,
                                      player.Wallet.ExplorerPower}});
                  });
    server.Handle("POST", "/api/device-link/password-link", [&server, links](const ApiRequest& request) {
        const auto question = Question<DeviceLinkPasswordLinkPostRequest>(request);
        const auto playerId = links->Find(question.Id, question.Password);
        if (playerId.empty()) return ApiAnswer::Error(c_noSuchGame);
        if (playerId == server.PlayerId(request)) return ApiAnswer::Error(c_sameAccount);
        return ApiAnswer::Json(DeviceLinkPasswordLinkPostDefaultResponse{server.MoveToNewDevice(playerId)});
    });
}

}  // namespace server
