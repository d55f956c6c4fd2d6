#pragma once

#include <atomic>
#include <deque>
#include <map>
#include <set>

#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/web/Headers.h"
#include "server/host/HttpHost.h"

namespace server {

// A request as the client wrote it, before encryption.
struct ApiRequest {
    std::string method;
    std::string path;
    std::string query;
    platform::Headers headers;
    std::string body;

    std::string Header(std::string_view name) const;  // empty without one
    platform::Value Json() const;                     // null when the body is none
};

struct ApiAnswer {
    int status = 200;
    std::string contentType = "application/json";
    std::string body;
    bool isEncrypted = true;  // under the request's identifier

    static ApiAnswer Json(const platform::Value& value);
    template <class Record>
    requires requires { Record::DescribeRecord(); }
    static ApiAnswer Json(const Record& record) {
        return {.body = platform::WriteJson(record, {.keys = platform::KeyStyle::LowerFirst})};
    }
    static ApiAnswer MsgPack(const platform::Value& value);
    static ApiAnswer Plain(std::string body, std::string contentType, int status = 200);
    // A refusal for a reason of the game.
    static ApiAnswer Error(int errorCode, const std::string& message = {}, const std::string& startAt = {},
                           const std::string& endAt = {});
};

// What happens to the next requests instead of a proper answer.
struct Fault {
    std::string path = "/";  // of those that begin so
    int times = 1;
    std::chrono::milliseconds delay{0};
    std::optional<ApiAnswer> answer;  // none: the proper one, when it is only late or cut short
    bool isCutShort = false;          // the connection closes in the middle of the body
};

// The game's server, small enough to run beside the game: it signs players up and in, keeps what they do in
// memory, and answers by the real one's rules. Any thread may ask and change it.
class GameServer {
public:
    using Handler = std::function<ApiAnswer(const ApiRequest&)>;

    struct Setup {
        int port = 0;                  // 0 takes a free one
        std::string password = {};     // of request and response bodies; the client's own unless given
        std::string stateFolder = {};  // has a file for each player between runs; none: in memory alone
        bool keepsRequests = false;    // for tests that ask what was sent
        std::function<void(GameServer&)> prepare = {};  // adds handlers before anybody is answered
    };
    GameServer();  // on a free port, for tests
    explicit GameServer(Setup setup);
    ~GameServer();

    std::string Url(const std::string& path = "/") const { return _host.Url(path); }
    const std::string& Password() const { return _password; }
    const std::string& StateFolder() const { return _stateFolder; }  // empty without one

    // Answers a method and path; the last handler counts. Paths that begin with "/api/" need a signed-in
    // player.
    void Handle(const std::string& method, const std::string& path, Handler handler);
    // For who tries things out: every island is open to all, and nobody tires.
    void OpenTheWorld() { _isWorldOpen = true; }
    bool IsWorldOpen() const { return _isWorldOpen; }
    void Fail(Fault fault);
    void ForgetFaults();

    ApiAnswer Answer(const ApiRequest& request);  // as if it had come over the net

    std::string PlayerId(const ApiRequest& request) const;  // the same at every sign-in; empty without one

    // What answers keep of a player, as JSON; empty for a new one. It survives a restart.
    std::string Memory(const std::string& playerId) const;
    std::string FindMemory(std::string_view part) const;  // the first that contains this; empty without one
    void Remember(const std::string& playerId, const std::string& memory);

    // What was remembered at the end of each of his latest days.
    using Days = std::map<std::string, std::string>;  // by their names, "2026-12-25"
    Days LatestDays(const std::string& playerId) const;
    void EndDay(const std::string& playerId, const std::string& day);  // keeps what is remembered now
    void ForgetDaysAfter(const std::string& playerId, const std::string& day);

    // The id token with which another device signs in as this player; his old one no longer does. What is
    // remembered of him stays. Empty for an unknown player.
    std::string MoveToNewDevice(const std::string& playerId);

    std::vector<ApiRequest> Requests() const;  // all that were kept, in their order
    void ForgetRequests();
    void Listen(std::function<void(const std::string& answer)> listener);  // to all answers, on any thread
    void ExpireAccessTokens();
    void ForgetPlayers();

private:
    struct Player {
        explicit Player(std::string hash) : id(hash.substr(0, 12)), idTokenHash(std::move(hash)) {}

        std::string id;           // for good, of the first token
        std::string idTokenHash;  // the token itself is the player's alone
        std::string accessToken;  // empty until a sign-in
        std::string memory;
        Days days;
    };
    struct Route {
        std::string method;
        std::string pattern;
        Handler handler;
    };

    std::function<void(const std::string& answer)> Listener() const;
    void Serve(const httplib::Request& request, httplib::Response& response);
    ApiRequest Understand(const httplib::Request& request) const;
    std::optional<Fault> TakeFault(const std::string& path);
    Handler FindHandler(const ApiRequest& request) const;
    void LoadKey();
    void LoadPlayers();
    bool IsLeftBehind(const ApiRequest& request) const;
    std::string AccessTokenOf(const Player& player) const;
    std::string FileOf(const Player& player) const;
    std::string FileOf(const Player& player, const std::string& day) const;
    void Save(const Player& player) const;
    void Repair(Player& player) const;
    ApiAnswer SignUp();
    ApiAnswer SignIn(const ApiRequest& request);
    void Send(const ApiRequest& request, const ApiAnswer& answer, bool isCutShort,
              httplib::Response& response) const;

    std::string _password;
    std::string _stateFolder;
    std::string _key;  // of the access tokens
    bool _keepsRequests;
    std::atomic<bool> _isWorldOpen = false;
    mutable std::mutex _lock;
    std::vector<Route> _routes;
    std::deque<Fault> _faults;
    std::vector<ApiRequest> _requests;
    std::function<void(const std::string& answer)> _listener;
    std::vector<Player> _players;
    std::set<std::string> _leftBehind;  // access tokens of devices whose game has moved
    HttpHost _host;                     // last: its threads use the others
};

}  // namespace server
