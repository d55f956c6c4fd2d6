#include "server/game/start/DeviceLinks.h"

#include <algorithm>
#include <chrono>
#include <map>

#include "platform/crypto/Hash.h"
#include "platform/record/Json.h"
#include "platform/text/Guid.h"
#include "server/game/GameServer.h"

namespace server {

using namespace game::data;
using namespace game::net;

namespace {

// All that is kept of what opens a game.
std::string HashOfKey(EnumDeviceLinkAuthType type, const std::string& key) {
    return platform::ToHex(platform::Sha256(platform::BytesOf(game::EnumText(type) + "_" + key)));
}
std::string KeyOf(const DeviceLinkPasswordLinkConfirmPostRequest& request) {
    return HashOfKey(EnumDeviceLinkAuthType::Password, request.Id + "_" + request.Password);
}
std::string KeyOf(const DeviceLinkPasswordLinkPostRequest& request) {
    return HashOfKey(EnumDeviceLinkAuthType::Password, request.Id + "_" + request.Password);
}
template <class Request>
std::string KeyOf(const Request& request) {
    return request.AuthToken.empty() ? std::string() : HashOfKey(request.AuthType, request.AuthToken);
}

// The game that the key opens; none without one. Nothing but a link contains such a hash.
std::optional<Player> GameWith(const Visit& visit, const std::string& keyHash) {
    const auto memory = keyHash.empty() ? std::string() : visit.server->FindMemory(keyHash);
    return memory.empty() ? std::nullopt : std::optional(platform::ReadJson<Player>(memory));
}

std::optional<Player> LinkedGame(const Visit& visit, const auto& request) {
    return GameWith(visit, KeyOf(request));
}
// Nobody finds a password by trying: after some wrong ones, none opens this game for a minute.
template <class Request>
requires requires(Request request) { request.Password; }
std::optional<Player> LinkedGame(const Visit& visit, const Request& request) {
    using Clock = std::chrono::steady_clock;
    constexpr size_t c_tries = 5;
    static std::map<std::string, std::vector<Clock::time_point>> s_failures;  // answers come one at a time
    const auto now = Clock::now();
    std::erase_if(s_failures,
                  [&](const auto& each) { return each.second.back() + std::chrono::minutes(1) <= now; });
    auto& failures = s_failures[request.Id];
    if (failures.size() >= c_tries) return std::nullopt;
    failures.push_back(now);
    auto game = GameWith(visit, KeyOf(request));
    if (game) s_failures.erase(request.Id);
    return game;
}

// A game has one link of each kind.
void Link(Player& player, EnumDeviceLinkAuthType type, const std::string& keyHash) {
    std::erase_if(player.Links, [type](const DeviceLink& link) { return link.AuthType == type; });
    player.Links.push_back({type, keyHash});
}
LinkStatus StatusOf(const Player& player, EnumDeviceLinkAuthType type) {
    const bool isLinked = std::ranges::count(player.Links, type, &DeviceLink::AuthType) > 0;
    return {isLinked ? EnumDeviceLinkRegisterStatus::Registered : EnumDeviceLinkRegisterStatus::Unregistered};
}
bool IsOwn(const Visit& visit, const Player& game) { return game.User.UserId == visit.player.User.UserId; }

}  // namespace

DeviceLinkPasswordRegisterPostDefaultResponse RegisterPassword(
    Visit& visit, const DeviceLinkPasswordRegisterPostRequest& request) {
    if (request.Password.empty()) Refuse<DeviceLinkPasswordInvalidException>();
    const auto id = ToText(platform::Guid::New(), "N").substr(0, 10);
    Link(visit.player, EnumDeviceLinkAuthType::Password,
         KeyOf(DeviceLinkPasswordLinkConfirmPostRequest{id, request.Password}));
    return {EnumDeviceLinkRegisterStatus::Registered, id, request.Password};
}

// An account that leads nowhere may still be linked; a wrong password is refused.
template <class Request>
DeviceLinkPasswordLinkConfirmPostDefaultResponse FindLinkedGame(Visit& visit, const Request& request) {
    constexpr bool isPassword = std::is_same_v<Request, DeviceLinkPasswordLinkConfirmPostRequest>;
    const auto game = LinkedGame(visit, request);
    if (!game) {
        if (isPassword) Refuse<DeviceLinkAuthFailedException>();
        return {EnumDeviceLinkRegisterStatus::Unregistered, {}};
    }
    if (isPassword && IsOwn(visit, *game)) Refuse<DeviceLinkTargetIsSameAccountException>();
    return {
        EnumDeviceLinkRegisterStatus::Registered,
        AccountInfo{game->User.UserId, game->User.Name, game->Wallet.SurveyRank, game->Wallet.ExplorerPower}};
}
template DeviceLinkPasswordLinkConfirmPostDefaultResponse FindLinkedGame(
    Visit&, const DeviceLinkPasswordLinkConfirmPostRequest&);
template DeviceLinkPasswordLinkConfirmPostDefaultResponse FindLinkedGame(
    Visit&, const DeviceLinkSocialLinkConfirmPostRequest&);

template <class Request>
DeviceLinkPasswordLinkPostDefaultResponse TakeLinkedGame(Visit& visit, const Request& request) {
    const auto game = LinkedGame(visit, request);
    if (!game) Refuse<DeviceLinkAuthFailedException>();
    if (IsOwn(visit, *game)) Refuse<DeviceLinkTargetIsSameAccountException>();
    return {visit.server->MoveToNewDevice(game->User.UserId)};
}
template DeviceLinkPasswordLinkPostDefaultResponse TakeLinkedGame(Visit&,
                                                                  const DeviceLinkPasswordLinkPostRequest&);
template DeviceLinkPasswordLinkPostDefaultResponse TakeLinkedGame(Visit&,
                                                                  const DeviceLinkSocialLinkPostRequest&);

LinkStatus IsLinked(Visit& visit, const DeviceLinkSocialRegisterConfirmPostRequest& request) {
    return StatusOf(visit.player, request.AuthType);
}

GamePlayGameGetDefaultResponse IsLinkedWithPlayGames(Visit& visit, const GamePlayGameGetRequest&) {
    const auto status = StatusOf(visit.player, EnumDeviceLinkAuthType::GooglePlayGames).RegisterStatus;
    return {status == EnumDeviceLinkRegisterStatus::Registered};
}

// One that opens another game has to be unlinked there first.
LinkStatus LinkAccount(Visit& visit, const DeviceLinkSocialRegisterPostRequest& request) {
    const auto key = KeyOf(request);
    const auto game = GameWith(visit, key);
    if (key.empty() || (game && !IsOwn(visit, *game))) Refuse<DeviceLinkAuthFailedException>();
    Link(visit.player, request.AuthType, key);
    return StatusOf(visit.player, request.AuthType);
}

LinkStatus UnlinkAccount(Visit& visit, const DeviceLinkSocialRevokePostRequest& request) {
    std::erase_if(visit.player.Links,
                  [&](const DeviceLink& link) { return link.AuthType == request.AuthType; });
    return StatusOf(visit.player, request.AuthType);
}

LinkStatus UnlinkFromOther(Visit& visit, const DeviceLinkSocialRevokeOtherPostRequest& request) {
    const auto key = KeyOf(request);
    auto game = GameWith(visit, key);
    if (!game) Refuse<DeviceLinkAuthFailedException>();
    auto& player = IsOwn(visit, *game) ? visit.player : *game;
    std::erase_if(player.Links, [&](const DeviceLink& link) { return link.KeyHash == key; });
    if (!IsOwn(visit, *game)) visit.server->Remember(game->User.UserId, platform::WriteJson(*game));
    return StatusOf(player, request.AuthType);
}

}  // namespace server
