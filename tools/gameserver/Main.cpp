// The game's server on this machine, for playing and trying things out:
//   gameserver [state file]
// It listens where the settings say that the game finds it, until it is interrupted.

#include <csignal>
#include <cstdio>
#include <exception>

#include "platform/file/Directory.h"
#include "platform/settings/Settings.h"
#include "platform/web/Uri.h"
#include "server/game/GameServer.h"
#include "server/game/StartUp.h"

int main(int argc, char** argv) {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // also for the threads to come
    try {
        server::GameServer server({.port = platform::Uri(platform::Settings::Get("hosts.api")).Port(),
                                   .stateFile = argc > 1 ? argv[1] : ""});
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
