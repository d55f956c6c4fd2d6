// The game's server on this machine, for playing and trying things out:
//   gameserver [--own-port] [state folder]
// It listens where the settings say that the game finds it, until it is interrupted. Players are kept in the
// state folder, or else beside the game's own data: deleted together, both begin anew.
//   --own-port  listens where it did the last time, or at another port that is free, and says where. While
//               another server keeps the same players, it names that one, and waits to take its place.

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <system_error>
#include <thread>

#include "net/api/ExternalHost.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/CrashReport.h"
#include "platform/log/StandardStreams.h"
#include "platform/web/Uri.h"
#include "server/game/GameServer.h"
#include "server/game/start/StartUp.h"
#include "tools/Commit.h"

namespace {

using platform::File, platform::Uri;

void Say(const std::string& what) {
    std::printf("%s\n", what.c_str());
    std::fflush(stdout);
}

// One server keeps the players of a folder. Its lock says where it listens, also to the next one.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder) : _path(platform::Path::Combine(folder, ".lock")) {
        platform::Directory::Create(folder);
        _file = open(_path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    }

    // Until the program ends, however it does.
    bool Take() { return _file < 0 || flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; }
    std::string Address() const { return File::ReadAllText(_path); }  // empty until it is known
    void SetAddress(const std::string& address) {
        File::WriteAllBytes(_path, platform::BytesOf(address));  // the same file, or the lock would be lost
    }

private:
    std::string _path;
    int _file;
};

void AwaitTurn(FolderLock& lock) {
    std::string told;
    while (!lock.Take()) {
        const auto address = lock.Address();
        if (!address.empty() && address != told) Say("The game's server listens at " + address);
        told = address;
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
}

// A game that is open asks again and again while its server starts anew.
std::unique_ptr<server::GameServer> Open(const std::string& folder, int port) {
    return std::make_unique<server::GameServer>(server::GameServer::Setup{
        .port = port, .stateFolder = folder, .prepare = [](server::GameServer& server) {
            ServeStartUp(server, platform::Folders::Content());
        }});
}

// A game that is open finds its server again.
std::unique_ptr<server::GameServer> OpenAtOwnPort(const std::string& folder, const std::string& lastAddress) {
    const auto last = Uri::TryParse(lastAddress);
    try {
        if (last) return Open(folder, last->Port());
    } catch (const std::system_error&) {
        // Somebody else listens there by now.
    }
    return Open(folder, 0);
}

}  // namespace

int main(int argc, char** argv) {
    const bool hasOwnPort = argc > 1 && argv[1] == std::string("--own-port");
    const int folderAt = hasOwnPort ? 2 : 1;
    if (argc > folderAt + 1 || (argc > folderAt && argv[folderAt][0] == '-')) {
        std::fprintf(stderr, "gameserver [--own-port] [state folder]\n");
        return 2;
    }
    platform::GuardStandardStreams();
    platform::ReportCrashes("The game's server", c_commit);
    try {
        const std::string folder =
            argc > folderAt ? argv[folderAt]
                            : platform::Path::Combine(platform::Folders::PersistentData(), "gameserver");
        FolderLock lock(folder);
        if (hasOwnPort) {
            AwaitTurn(lock);
        } else if (!lock.Take()) {
            std::fprintf(stderr, "The game is open already: another server keeps its players in %s\n",
                         folder.c_str());
            return 1;
        }
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGINT);
        sigaddset(&ends, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // also for the threads to come
        const auto lastAddress = lock.Address();
        lock.SetAddress("");
        const auto server = hasOwnPort ? OpenAtOwnPort(folder, lastAddress)
                                       : Open(folder, game::net::ProductionHostResolver().Host().Port());
        lock.SetAddress(server->Url(""));
        Say("The game's server listens at " + server->Url(""));
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
