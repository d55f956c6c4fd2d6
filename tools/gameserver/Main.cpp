// The game's server on this machine, for playing and trying things out:
//   gameserver [state folder]
// It listens where the settings say that the game finds it, until it is interrupted. Players are kept in the
// state folder, or else beside the game's own data: deleted together, both begin anew.

#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <exception>

#include "net/api/ExternalHost.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "server/game/GameServer.h"
#include "server/game/start/StartUp.h"

// Until the program ends, however it does.
static bool Lock(const std::string& folder) {
    platform::Directory::Create(folder);
    const int file =
        open(platform::Path::Combine(folder, ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

int main(int argc, char** argv) {
    if (argc > 2 || (argc == 2 && argv[1][0] == '-')) {
        std::fprintf(stderr, "gameserver [state folder]\n");
        return 2;
    }
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // also for the threads to come
    try {
        const std::string folder =
            argc > 1 ? argv[1] : platform::Path::Combine(platform::Folders::PersistentData(), "gameserver");
        if (!Lock(folder)) {
            std::fprintf(stderr, "The game is open already: another server keeps its players in %s\n",
                         folder.c_str());
            return 1;
        }
        server::GameServer server(
            {.port = game::net::ProductionHostResolver().Host().Port(), .stateFolder = folder});
        ServeStartUp(server, platform::Folders::Content());
        std::printf("The game's server listens at %s\n", server.Url().c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
