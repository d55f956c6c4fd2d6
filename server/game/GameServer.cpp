#include "server/game/GameServer.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "net/api/Endpoints.h"
#include "net/http/AesEncryption.h"
#include "platform/crypto/Hash.h"
#include "platform/crypto/KeyDerivation.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/record/MsgPack.h"
#include "platform/settings/Settings.h"
#include "platform/text/Text.h"
#include "server/game/Player.h"

namespace server {
namespace {

using game::net::AesEncryption;
using platform::PropertyMap;
using platform::Value;

const std::string c_nothing = "null";
constexpr size_t c_longestRequest = 8 << 20;  // battles write long logs

std::string HashOf(const std::string& token) {
    return platform::ToHex(platform::Sha256(platform::BytesOf(token)));
}
std::string NewToken() { return platform::ToHex(platform::SecureRandom(24)); }

// Requests that the client knows and never makes are answered with an empty record.
bool IsKnown(const ApiRequest& request) {
    const auto endpoints = game::net::AllEndpoints();
    return std::any_of(endpoints.begin(), endpoints.end(), [&](const auto& endpoint) {
        return endpoint.path == request.path &&
               platform::ToUpper(platform::EnumText(endpoint.type)) == request.method;
    });
}

ApiAnswer Refusal(int status, const std::string& reason) {
    auto answer = ApiAnswer::Error(-1, reason);
    answer.status = status;
    return answer;
}

bool IsWhole(const std::string& memory) {
    try {
        platform::ReadJson<server::Player>(memory);
        return true;
    } catch (const platform::Exception&) {
        return false;
    }
}

std::string TextFrom(const platform::Bytes& bytes) { return {bytes.begin(), bytes.end()}; }

}  // namespace

std::string ApiRequest::Header(std::string_view name) const {
    const auto* value = headers.Find(name);
    return value ? *value : std::string();
}

Value ApiRequest::Json() const { return body.empty() ? Value() : platform::ReadJson<Value>(body); }

ApiAnswer ApiAnswer::Json(const Value& value) { return {.body = platform::WriteJson(value)}; }
ApiAnswer ApiAnswer::MsgPack(const Value& value) {
    return {.contentType = "application/msgpack", .body = TextFrom(platform::WriteMsgPack(value))};
}
ApiAnswer ApiAnswer::Plain(std::string body, std::string contentType, int status) {
    return {.status = status,
            .contentType = std::move(contentType),
            .body = std::move(body),
            .isEncrypted = false};
}
ApiAnswer ApiAnswer::Error(int errorCode, const std::string& message, const std::string& startAt,
                           const std::string& endAt) {
    auto answer = Json(
        PropertyMap{{"errorCode", errorCode}, {"message", message}, {"startAt", startAt}, {"endAt", endAt}});
    answer.status = 299;
    return answer;
}

GameServer::GameServer() : GameServer(Setup{.keepsRequests = true}) {}

GameServer::GameServer(Setup setup)
    : _password(setup.password.empty() ? platform::Settings::Get("credentials.Encryption_Settings_PRODUCTION")
                                       : std::move(setup.password)),
      _stateFolder(std::move(setup.stateFolder)),
      _keepsRequests(setup.keepsRequests),
      _host(
          [&](httplib::Server& http) {
              LoadKey();
              LoadPlayers();
              if (setup.prepare) setup.prepare(*this);
              http.set_payload_max_length(c_longestRequest);
              const auto serve = [this](const auto& request, auto& response) { Serve(request, response); };
              http.Get(".*", serve).Post(".*", serve).Put(".*", serve).Patch(".*", serve).Delete(".*", serve);
          },
          setup.port) {}

GameServer::~GameServer() = default;

void GameServer::Handle(const std::string& method, const std::string& path, Handler handler) {
    std::lock_guard hold(_lock);
    _routes.push_back({method, path, std::move(handler)});
}

GameServer::Handler GameServer::FindHandler(const ApiRequest& request) const {
    std::lock_guard hold(_lock);
    for (auto route = _routes.rbegin(); route != _routes.rend(); ++route) {
        const bool fits = route->method == request.method &&
                          fnmatch(route->pattern.c_str(), request.path.c_str(), FNM_NOESCAPE) == 0;
        if (fits) return route->handler;
    }
    return nullptr;
}

void GameServer::Fail(Fault fault) {
    std::lock_guard hold(_lock);
    _faults.push_back(std::move(fault));
}

void GameServer::ForgetFaults() {
    std::lock_guard hold(_lock);
    _faults.clear();
}

std::vector<ApiRequest> GameServer::Requests() const {
    std::lock_guard hold(_lock);
    return _requests;
}

void GameServer::ForgetRequests() {
    std::lock_guard hold(_lock);
    _requests.clear();
}

void GameServer::ExpireAccessTokens() {
    std::lock_guard hold(_lock);
    for (auto& player : _players) player.accessToken.clear();
}

void GameServer::ForgetPlayers() {
    std::lock_guard hold(_lock);
    _players.clear();
}

void GameServer::Serve(const httplib::Request& httpRequest, httplib::Response& response) {
    const auto request = Understand(httpRequest);
    if (_keepsRequests) {
        std::lock_guard hold(_lock);
        _requests.push_back(request);
    }
    const auto fault = TakeFault(request.path).value_or(Fault());
    if (fault.delay.count() > 0 && !_host.Pause(fault.delay)) return;
    const auto answer = fault.answer ? *fault.answer : Answer(request);
    const auto listener = Listener();
    if (listener && answer.contentType == "application/json") listener(answer.body);
    Send(request, answer, fault.isCutShort, response);
}

void GameServer::Listen(std::function<void(const std::string& answer)> listener) {
    std::lock_guard hold(_lock);
    _listener = std::move(listener);
}
std::function<void(const std::string& answer)> GameServer::Listener() const {
    std::lock_guard hold(_lock);
    return _listener;
}

ApiRequest GameServer::Understand(const httplib::Request& http) const {
    ApiRequest request{.method = http.method, .path = http.path, .body = http.body};
    if (const size_t mark = http.target.find('?'); mark != http.target.npos)
        request.query = http.target.substr(mark + 1);
    for (const auto& [name, value] : http.headers) request.headers.Append(name, value);
    const auto requestId = request.Header("Unique-Request-Identifier");
    if (!request.body.empty() && !requestId.empty()) {
        try {
            request.body =
                TextFrom(AesEncryption::Decrypt(platform::BytesOf(http.body), _password, requestId));
        } catch (const platform::CryptographicException&) {
            // It came as plain text.
        }
    }
    return request;
}

std::optional<Fault> GameServer::TakeFault(const std::string& path) {
    std::lock_guard hold(_lock);
    const auto fault = std::find_if(_faults.begin(), _faults.end(),
                                    [&](const Fault& candidate) { return path.starts_with(candidate.path); });
    if (fault == _faults.end()) return std::nullopt;
    const auto taken = *fault;
    if (--fault->times <= 0) _faults.erase(fault);
    return taken;
}

ApiAnswer GameServer::Answer(const ApiRequest& request) {
    if (request.path == "/auth/sign_up") return SignUp();
    if (request.path == "/auth/sign_in") return SignIn(request);
    const bool isForAll = request.path.starts_with("/api/resource/");  // asked for at the title
    if (request.path.starts_with("/api/") && !isForAll && PlayerId(request).empty()) {
        constexpr int isOnOtherDevice = 2001;
        if (IsLeftBehind(request)) return ApiAnswer::Error(isOnOtherDevice, "The game has moved.");
        return Refusal(401, "Nobody is signed in with this access token.");
    }

    const auto handler = FindHandler(request);
    if (!handler) {
        return IsKnown(request) ? ApiAnswer::Json(PropertyMap())
                                : Refusal(404, "There is no " + request.method + " " + request.path + ".");
    }
    try {
        return handler(request);
    } catch (const std::exception& error) {
        platform::Log::Warning(request.method + " " + request.path + " fails: " + error.what());
        return ApiAnswer::Plain("The server couldn't do that.", "text/plain", 500);
    }
}

std::string GameServer::PlayerId(const ApiRequest& request) const {
    const auto token = request.Header("Access-Token");
    std::lock_guard hold(_lock);
    for (const auto& player : _players) {
        if (!token.empty() && player.accessToken == token) return player.id;
    }
    return {};
}

bool GameServer::IsLeftBehind(const ApiRequest& request) const {
    std::lock_guard hold(_lock);
    return _leftBehind.contains(request.Header("Access-Token"));
}

std::string GameServer::Memory(const std::string& playerId) const {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    return player == _players.end() ? std::string() : player->memory;
}

std::string GameServer::FindMemory(std::string_view part) const {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find_if(_players, [part](const Player& candidate) {
        return candidate.memory.find(part) != std::string::npos;
    });
    return player == _players.end() ? std::string() : player->memory;
}

void GameServer::Remember(const std::string& playerId, const std::string& memory) {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    if (player == _players.end() || player->memory == memory) return;
    auto changed = *player;
    changed.memory = memory;
    Save(changed);  // what can't be written hasn't happened
    *player = std::move(changed);
}

GameServer::Days GameServer::LatestDays(const std::string& playerId) const {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    return player == _players.end() ? Days() : player->days;
}

void GameServer::EndDay(const std::string& playerId, const std::string& day) {
    constexpr size_t c_daysKept = 3;
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    if (player == _players.end()) return;
    if (!_stateFolder.empty())
        platform::File::WriteSafely(FileOf(*player, day), platform::BytesOf(player->memory));
    player->days[day] = player->memory;
    while (player->days.size() > c_daysKept) {
        if (!_stateFolder.empty()) platform::File::Delete(FileOf(*player, player->days.begin()->first));
        player->days.erase(player->days.begin());
    }
}

void GameServer::ForgetDaysAfter(const std::string& playerId, const std::string& day) {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    if (player == _players.end()) return;
    const auto first = player->days.upper_bound(day);
    for (auto late = first; late != player->days.end() && !_stateFolder.empty(); ++late)
        platform::File::Delete(FileOf(*player, late->first));
    player->days.erase(first, player->days.end());
}

std::string GameServer::MoveToNewDevice(const std::string& playerId) {
    std::lock_guard hold(_lock);
    const auto player = std::ranges::find(_players, playerId, &Player::id);
    if (player == _players.end()) return {};
    const auto idToken = NewToken();
    const auto old = *player;
    player->idTokenHash = HashOf(idToken);
    if (!player->accessToken.empty()) _leftBehind.insert(std::exchange(player->accessToken, {}));
    if (_stateFolder.empty()) return idToken;
    platform::File::Move(FileOf(old), FileOf(*player));
    for (const auto& [day, memory] : old.days) platform::File::Move(FileOf(old, day), FileOf(*player, day));
    return idToken;
}

// A session goes on after a restart of the server, so the token follows from the player's identity and a key
// of the server alone.
std::string GameServer::AccessTokenOf(const Player& player) const {
    return HashOf(_key + player.idTokenHash).substr(0, 48);
}

void GameServer::LoadKey() {
    if (_stateFolder.empty()) {
        _key = NewToken();
        return;
    }
    platform::Directory::Create(_stateFolder);
    const auto path = platform::Path::Combine(_stateFolder, "access.key");
    if (platform::File::Exists(path)) _key = platform::File::ReadAllText(path);
    if (!_key.empty()) return;
    _key = NewToken();
    platform::File::WriteSafely(path, platform::BytesOf(_key));
    std::filesystem::permissions(path,
                                 std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

// A player's file has the name of his token's hash, and his own before it once he has moved. It holds what is
// remembered; those of his latest days lie beside it.
void GameServer::LoadPlayers() {
    if (_stateFolder.empty()) return;
    platform::Directory::Create(_stateFolder);
    for (const auto& path : platform::Directory::GetFiles(_stateFolder, "*.json")) {
        const auto memory = platform::File::ReadAllText(path);
        const std::string name(platform::Path::NameOnly(path));
        const size_t end = name.find('_');
        auto& player = _players.emplace_back(end == name.npos ? name : name.substr(end + 1));
        if (end != name.npos) player.id = name.substr(0, end);
        if (memory != c_nothing) player.memory = memory;
        player.accessToken = AccessTokenOf(player);
        for (const auto& day : platform::Directory::GetFiles(_stateFolder, name + ".*-*-*"))
            player.days[day.substr(day.rfind('.') + 1)] = platform::File::ReadAllText(day);
        if (memory != c_nothing && !IsWhole(memory)) Repair(player);
    }
    const auto formerFile = _stateFolder + ".json";  // of a time when all were in one
    if (!_players.empty() || !platform::File::Exists(formerFile)) return;
    const auto players = platform::ReadJsonFile<PropertyMap>(formerFile);
    for (const auto& [hash, memory] : players) {
        auto& player = _players.emplace_back(hash);
        if (!memory.IsNull()) player.memory = platform::WriteJson(memory);
        Save(player);
    }
}

// The latest day that is whole takes the place of a damaged file, of which a copy is set aside. Until then
// the file stays: without one there would be no player.
void GameServer::Repair(Player& player) const {
    const auto file = FileOf(player);
    const auto aside = file + ".damaged-" + ToText(platform::DateTime::UtcNow(), "yyyyMMddHHmmss");
    platform::Log::Warning("A player's file is damaged. It lies in " + aside + " now.");
    platform::File::WriteSafely(aside, platform::File::ReadAllBytes(file));
    server::Player latest;
    const auto whole = std::find_if(player.days.rbegin(), player.days.rend(),
                                    [](const auto& day) { return IsWhole(day.second); });
    if (whole != player.days.rend()) platform::ReadJson(whole->second, latest);
    latest.Damage = whole != player.days.rend() ? FileDamage::DayLost : FileDamage::AllLost;
    player.memory = platform::WriteJson(latest);
    try {
        Save(player);
    } catch (...) {
        platform::File::Delete(aside);  // the next start tries again
        throw;
    }
}

std::string GameServer::FileOf(const Player& player, const std::string& day) const {
    return std::string(platform::Path::WithoutExtension(FileOf(player))) + "." + day;
}

std::string GameServer::FileOf(const Player& player) const {
    const bool hasMoved = !player.idTokenHash.starts_with(player.id);
    return platform::Path::Combine(_stateFolder,
                                   (hasMoved ? player.id + "_" : "") + player.idTokenHash + ".json");
}

void GameServer::Save(const Player& player) const {
    if (_stateFolder.empty()) return;
    platform::File::WriteSafely(FileOf(player),
                                platform::BytesOf(player.memory.empty() ? c_nothing : player.memory));
}

ApiAnswer GameServer::SignUp() {
    const auto idToken = NewToken();
    std::lock_guard hold(_lock);
    Save(_players.emplace_back(HashOf(idToken)));
    return ApiAnswer::Json(PropertyMap{{"id_token", idToken}});
}

ApiAnswer GameServer::SignIn(const ApiRequest& request) {
    constexpr int userNotFound = 9;
    const auto hash = HashOf(request.Json()["id_token"].ToText());
    std::lock_guard hold(_lock);
    const auto player = std::find_if(_players.begin(), _players.end(),
                                     [&](const Player& candidate) { return candidate.idTokenHash == hash; });
    if (player == _players.end()) return ApiAnswer::Error(userNotFound, "The player does not exist.");
    player->accessToken = AccessTokenOf(*player);  // the same each time: a late sign-in ends nobody's session
    return ApiAnswer::Json(PropertyMap{{"access_token", player->accessToken}});
}

void GameServer::Send(const ApiRequest& request, const ApiAnswer& answer, bool isCutShort,
                      httplib::Response& response) const {
    auto body = answer.body;
    const auto requestId = request.Header("Unique-Request-Identifier");
    if (answer.isEncrypted && !requestId.empty()) {
        body = TextFrom(AesEncryption::Encrypt(platform::BytesOf(body), _password, requestId));
    }
    response.status = answer.status;
    if (!isCutShort) {
        response.set_content(std::move(body), answer.contentType);
        return;
    }
    response.set_content_provider(body.size() + 100, answer.contentType,
                                  [body](size_t offset, size_t, auto& sink) {
                                      return offset == 0 && sink.write(body.data(), body.size());
                                  });
}

}  // namespace server
