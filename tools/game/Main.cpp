// The game:
//   game                     in a window
//   game --frames N [--png FILE]   N frames without one, at once, then what is seen in a picture
// A link as last argument opens it as if the player had followed it.

#include <chrono>
#include <csignal>
#include <cstdio>
#include <string>
#include <thread>

#include "app/startup/GameProgram.h"
#include "platform/audio/AudioOutput.h"
#include "platform/camera/ScenePicture.h"
#include "platform/device/Application.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/CrashReport.h"
#include "platform/log/StandardStreams.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Number.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tools/Commit.h"
#include "tools/game/FailurePage.h"

using namespace platform;

namespace {

struct Wish {
    int frames = 0;  // 0: a window, until the player has enough
    std::string picture;
};

Wish ReadArguments(int count, char** arguments) {
    Wish wish;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        const bool hasValue = i + 1 < count;
        if (argument == "--frames" && hasValue) {
            wish.frames = TryParse<int>(arguments[++i]).value_or(0);
        } else if (argument == "--png" && hasValue) {
            wish.picture = arguments[++i];
        } else if (!argument.starts_with('-') && i + 1 == count) {
            Application::SetOpenedUrl(argument);
        } else {
            throw ArgumentException("game [--frames N [--png FILE]] [LINK]");
        }
    }
    if (!wish.picture.empty() && wish.frames < 1) throw ArgumentException("--png needs --frames N");
    return wish;
}

Bitmap DrawFrame() {
    Bitmap picture(Screen::Width(), Screen::Height());
    ScenePicture::Draw(picture);
    return picture;
}

// Ctrl-C, or the end of its terminal, closes the game as its window's button does.
volatile std::sig_atomic_t s_isInterrupted = 0;

bool GoesOn() {
    if (s_isInterrupted) Application::Quit();
    return !Application::IsQuitting();
}

// A link that the player follows while the game is open comes in a file from ./play,
// and brings it to the front.
void TakeFollowedLink() {
    constexpr int c_framesBetween = 30;
    static int s_frames = 0;
    if (++s_frames % c_framesBetween != 0) return;
    static const auto s_path = Path::Combine(Folders::PersistentData(), "followed.link");
    if (!File::Exists(s_path)) return;
    const auto link = File::ReadAllText(s_path);
    File::Delete(s_path);
    Application::SetOpenedUrl(link);
    Window::BringToFront();
}

void PlayInWindow() {
    AudioOutput::OpenDevice();
    auto last = std::chrono::steady_clock::now();
    while (GoesOn()) {
        Window::PumpEvents();
        TakeFollowedLink();
        const auto now = std::chrono::steady_clock::now();
        FrameLoop::RunFrame(std::chrono::duration<float>(now - last).count());
        last = now;
        ScenePicture::ShowInWindow();
        Window::AwaitFrame();
    }
    AudioOutput::CloseDevice();
}

// Files and servers take real time, so frames do as well.
void PlayUnseen(const Wish& wish) {
    for (int i = 0; i < wish.frames && GoesOn(); ++i) {
        FrameLoop::RunFrame(1.0f / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    if (!wish.picture.empty()) DrawFrame().Save(wish.picture);
}

}  // namespace

int main(int count, char** arguments) {
    GuardStandardStreams();
    ReportCrashes("The game", c_commit);
    try {
        const auto wish = ReadArguments(count, arguments);
        Screen::SetSize(1080, 1920);
        const bool hasWindow = wish.frames < 1;
        const auto icon = Path::Combine(Folders::Content(), "Art/island_lantern.svg");
        if (hasWindow && !Window::Open({"Lantern Isles", 1080, 1920, false, icon}))
            throw InvalidOperationException("There is no display; --frames N plays without one");
        for (const int signal : {SIGINT, SIGTERM, SIGHUP})
            std::signal(signal, [](int) { s_isInterrupted = 1; });
        try {
            const game::app::GameProgram game;
            hasWindow ? PlayInWindow() : PlayUnseen(wish);
        } catch (...) {
            game::app::GameProgram::Fail(std::current_exception());
        }
        const auto failure = game::app::GameProgram::Failure();
        if (hasWindow && failure) ShowFailure(failure, GoesOn);
        if (hasWindow) Window::Close();
        return failure ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
