#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

// The game's server as a process of its own, on a free port.
class ServerProcess {
public:
    explicit ServerProcess(const std::string& stateFolder) {
        int port[2];
        if (pipe(port) != 0) throw std::runtime_error("no pipe");
        _process = fork();
        if (_process == 0) {
            GameServer server({.stateFolder = stateFolder});
            ServePlayerData(server, "content");
            const auto url = server.Url("");
            if (write(port[1], url.data(), url.size()) != ssize_t(url.size())) _exit(1);
            while (true) pause();
        }
        close(port[1]);
        char text[64] = {};
        if (read(port[0], text, sizeof text - 1) <= 0) throw std::runtime_error("no server");
        close(port[0]);
        _url = text;
    }
    ~ServerProcess() { Kill(); }
    void Kill() {
        if (_process <= 0) return;
        kill(_process, SIGKILL);
        waitpid(std::exchange(_process, 0), nullptr, 0);
    }
    const std::string& Url() const { return _url; }

private:
    pid_t _process = 0;
    std::string _url;
};

struct Sailor {
    std::string idToken = {}, accessToken = {};
    int clouds = 0;  // that the server has said to be open

    // Null without an answer.
    static Value Ask(const std::string& url, const std::string& path, const std::string& json,
                     const httplib::Headers& headers = {}) {
        httplib::Client client(url);
        client.set_read_timeout(120);
        const auto answer = client.Post(path, headers, json, "application/json");
        return answer && answer->status == 200 ? ReadJson<Value>(answer->body) : Value();
    }
    void SignIn(const std::string& url) {
        if (idToken.empty()) idToken = Ask(url, "/auth/sign_up", "{}")["id_token"].ToText();
        accessToken =
            Ask(url, "/auth/sign_in", R"({"id_token": ")" + idToken + "\"}")["access_token"].ToText();
    }
    bool OpenCloud(const std::string& url) {
        const auto place =
            R"({"UserClouds": [{"GridX": )" + std::to_string(clouds + 1) + R"(, "GridY": 7}]})";
        const auto answer =
            Ask(url, "/api/dungeon/set-main-dungeon-infos", place, {{"Access-Token", accessToken}});
        if (!answer.IsNull()) ++clouds;
        return !answer.IsNull();
    }
    int CloudsOnMap(const std::string& url) const {
        const auto world = Ask(url, "/api/world/info", "{}", {{"Access-Token", accessToken}});
        const auto* clouds = world["userClouds"].As<Value::List>();
        return clouds ? int(clouds->size()) : 0;
    }
};

class LongServer : public GameServerTest {};

TEST_F(LongServer, KeepsWhatAHundredPlayersDidWhenItIsKilled) {
    constexpr int c_players = 100, c_requests = 1000;
    std::vector<Sailor> sailors(c_players);
    const auto together = [&](const auto& act) {
        std::vector<std::thread> threads;
        for (auto& sailor : sailors) threads.emplace_back([&] { act(sailor); });
        for (auto& thread : threads) thread.join();
    };

    ServerProcess first(_folder / "state");
    std::atomic<int> answers = 0;
    std::thread killer([&] {
        while (answers < c_requests) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        first.Kill();  // while it answers others
    });
    together([&](Sailor& sailor) {
        sailor.SignIn(first.Url());
        while (sailor.OpenCloud(first.Url())) ++answers;
    });
    EXPECT_GE(answers, c_requests);
    answers = c_requests;
    killer.join();

    ServerProcess second(_folder / "state");
    together([&](Sailor& sailor) {
        sailor.SignIn(second.Url());
        // What it was about to answer may have counted as well.
        const int clouds = sailor.CloudsOnMap(second.Url());
        EXPECT_TRUE(clouds == sailor.clouds || clouds == sailor.clouds + 1)
            << clouds << ", " << sailor.clouds;
    });
}

}  // namespace
}  // namespace server
