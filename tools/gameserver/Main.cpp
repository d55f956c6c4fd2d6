// The game's server on this machine, for playing and trying things out:
//   gameserver [state folder]
// It listens where the settings say that the game finds it, until it is interrupted. Players are kept in the
// state folder, or else beside the game's own data: deleted together, both begin anew.

#include <csignal>
#include <cstdio>
#include <exception>

#include "net/api/ExternalHost.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "server/game/GameServer.h"
#include "server/game/StartUp.h"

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
        server::GameServer server(
            {.port = game::net::ProductionHostResolver().Host().Port(),
             .stateFolder =
                 argc > 1 ? argv[1]
                          : platform::Path::Combine(platform::Folders::PersistentData(), "gameserver")});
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
