#include "platform/device/Application.h"

#include <spawn.h>
#include <strings.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <thread>

#include "platform/log/Log.h"
#include "platform/settings/Settings.h"

namespace platform {

namespace {

struct ApplicationState {
    bool isQuitting = false;
    bool hasFocus = true;
    std::string openedUrl;
    Event<bool> focusChanged;
    Event<const std::string&> urlOpened;
};
ApplicationState& TheApplication() {
    static auto* state = new ApplicationState;  // destructors ask for the quit flag until the very end
    return *state;
}

bool IsWebPage(const std::string& url) {
    for (const std::string_view scheme : {"https://", "http://"}) {
        if (url.size() > scheme.size() && strncasecmp(url.c_str(), scheme.data(), scheme.size()) == 0) {
            return std::none_of(url.begin(), url.end(),
                                [](unsigned char c) { return c <= ' ' || c == 0x7f; });
        }
    }
    return false;
}

}  // namespace

std::string Application::Version() { return Settings::Get("application.version"); }
std::string Application::PackageId() { return Settings::Get("application.packageId"); }

void Application::Quit() { TheApplication().isQuitting = true; }
void Application::Begin() { TheApplication().isQuitting = false; }
bool Application::IsQuitting() { return TheApplication().isQuitting; }

bool Application::HasFocus() { return TheApplication().hasFocus; }
void Application::SetFocus(bool hasFocus) {
    auto& application = TheApplication();
    if (application.hasFocus == hasFocus) return;
    application.hasFocus = hasFocus;
    application.focusChanged.Raise(hasFocus);
}
Event<bool>& Application::FocusChanged() { return TheApplication().focusChanged; }

const std::string& Application::OpenedUrl() { return TheApplication().openedUrl; }
void Application::SetOpenedUrl(std::string url) {
    auto& application = TheApplication();
    application.openedUrl = std::move(url);
    application.urlOpened.Raise(application.openedUrl);
}
Event<const std::string&>& Application::UrlOpened() { return TheApplication().urlOpened; }

bool Application::OpenUrl(const std::string& url) {
    if (!IsWebPage(url)) {
        Log::Warning("A link was not opened: it is neither http nor https");
        return false;
    }
    // Started without a shell, so nothing in the address is ever read as a command.
    char name[] = "xdg-open";
    std::string address = url;
    char* const arguments[] = {name, address.data(), nullptr};
    // A browser stays open for longer than the game, and whatever it holds of it as well.
    posix_spawn_file_actions_t nothingElse;
    posix_spawn_file_actions_init(&nothingElse);
    posix_spawn_file_actions_addclosefrom_np(&nothingElse, STDERR_FILENO + 1);
    pid_t process = 0;
    const int error = posix_spawnp(&process, name, &nothingElse, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&nothingElse);
    if (error != 0) {
        Log::Warning(std::string("No browser can be started: ") + std::strerror(error));
        return false;
    }
    // Not the pool's: the end of the game would wait for that of the browser.
    std::thread([process] {
        int status = 0;
        while (waitpid(process, &status, 0) < 0 && errno == EINTR) {
        }
        if (status != 0) Log::Warning("The browser did not open the page");
    }).detach();
    return true;
}

}  // namespace platform
