#include <algorithm>
#include <chrono>
#include <filesystem>
#include <functional>
#include <iostream>
#include <string>
#include <vector>

#include "framework/localization/Localization.h"
#include "platform/audio/AudioOutput.h"
#include "platform/camera/ScenePicture.h"
#include "platform/device/Application.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/locale/Locales.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tools/QuietLog.h"
#include "tools/view/Gallery.h"
#include "tools/view/Overlay.h"
#include "tools/view/Stage.h"

using namespace platform;

namespace {

constexpr const char* c_help =
    "./view ADDRESS                  opens a screen or a thing in a window, and again when a file changes\n"
    "./view FILE.json                the same with any layout file\n"
    "./view ADDRESS --png FILE       draws it into a file\n"
    "./view ADDRESS --film FILE      draws what it does in its first 1.6 seconds, one picture every tenth\n"
    "./view ADDRESS --size 720x1280  on a screen of this size, in a window or a file\n"
    "./view ADDRESS --language ja   with the game's texts in this language; in a window, a file or with "
    "--all\n"
    "./view ADDRESS --turn 90        turns a thing to the right; in the window a finger does\n"
    "./view ADDRESS --overlay        with navigation meshes and colliders, in a window or a file\n"
    "./view --list [PART]            names what there is\n"
    "./view --all FOLDER [PART]      draws all of it, with a page to look it over\n"
    "./view --floor SEED...          shows dungeon floors from above\n";

struct Wish {
    std::string address;
    std::string file;
    std::string film;
    std::string gallery;
    std::string part;
    std::string language = "en";
    int width = 1080, height = 1920;
    float turn = 0;  // degrees
    bool isList = false;
    bool hasOverlay = false;
};

void ReadSize(const std::string& text, Wish& wish) {
    const auto sides = Split(text, "x");
    const auto side = [&](size_t i) { return sides.size() == 2 ? TryParse<int>(sides[i]).value_or(0) : 0; };
    wish.width = side(0);
    wish.height = side(1);
    if (std::min(wish.width, wish.height) < 1 || std::max(wish.width, wish.height) > 8000)
        throw ArgumentException("A size is two numbers up to 8000, as in 720x1280, and not \"" + text + "\"");
}

float ParseAngle(const std::string& text) {
    const auto degrees = TryParse<int>(text);
    if (!degrees) throw ArgumentException("A turn is in degrees, as in --turn 90, and not \"" + text + "\"");
    return static_cast<float>(*degrees);
}

Wish ReadArguments(const std::vector<std::string>& arguments) {
    Wish wish;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const auto& argument = arguments[i];
        const auto next = [&] {
            if (i + 1 == arguments.size() || arguments[i + 1].empty())
                throw ArgumentException("Something is missing after " + argument);
            return arguments[++i];
        };
        if (argument == "--png") {
            wish.file = next();
        } else if (argument == "--film") {
            wish.film = next();
        } else if (argument == "--size") {
            ReadSize(next(), wish);
        } else if (argument == "--language") {
            wish.language = next();
        } else if (argument == "--turn") {
            wish.turn = ParseAngle(next());
        } else if (argument == "--overlay") {
            wish.hasOverlay = true;
        } else if (argument == "--list" || argument == "--all") {
            wish.isList = argument == "--list";
            if (!wish.isList) wish.gallery = next();
            if (i + 1 < arguments.size() && !arguments[i + 1].starts_with('-')) wish.part = next();
        } else if (argument.starts_with('-')) {
            throw ArgumentException("There is no " + argument + "; ./view alone names what there is");
        } else if (!wish.address.empty()) {
            throw ArgumentException("One at a time: " + wish.address + " or " + argument);
        } else {
            wish.address = argument;
        }
    }
    if (!wish.isList && wish.gallery.empty() && wish.address.empty())
        throw ArgumentException("What? ./view --list names all");
    return wish;
}

std::vector<std::string> AddressesLike(const std::string& part) {
    auto found = AllAddresses();
    std::erase_if(found, [&](const auto& address) { return address.find(part) == std::string::npos; });
    if (found.empty()) throw ArgumentException("Nothing is called " + part + "; ./view --list names all");
    return found;
}

// The whole address, its end, or a part of it that only one has; or a file, inside or outside of the content.
std::string FindAddress(std::string wanted) {
    if (wanted.ends_with(".json") && File::Exists(wanted)) {
        const auto content = std::filesystem::weakly_canonical(Folders::Content()).string() + "/";
        const auto path = std::filesystem::weakly_canonical(wanted).string();
        if (!path.starts_with(content)) return path;
        return std::string(Path::WithoutExtension(path.substr(content.size())));
    }
    auto found = AddressesLike(wanted);
    const auto isThing = [](const auto& address) { return !address.starts_with("Image/"); };
    if (std::ranges::any_of(found, isThing)) std::erase_if(found, std::not_fn(isThing));  // not its portrait
    const auto isEnd = [&](const auto& address) { return address.ends_with("/" + wanted); };
    if (std::ranges::find(found, wanted) != found.end()) return wanted;
    if (std::ranges::count_if(found, isEnd) == 1) return *std::ranges::find_if(found, isEnd);
    if (found.size() > 1) throw ArgumentException("Several match; ./view --list " + wanted + " names them");
    return found.front();
}

// Captions show their texts from the game's tables.
void LoadTexts(const std::string& language) {
    Locales::Select(language);
    const auto loading = game::Localization::InitializeLocalization({});
    while (!loading.IsCompleted()) FrameLoop::RunFrame(0.01f);
    loading.GetResult();
}

void ShowWindow(Stage& stage) {
    constexpr auto look = std::chrono::milliseconds(400);
    AudioOutput::OpenDevice();
    constexpr float c_degreesAPixel = 0.4f;
    auto last = std::chrono::steady_clock::now(), lastLook = last;
    float finger = 0;
    while (!Application::IsQuitting()) {
        Window::PumpEvents();
        const auto now = std::chrono::steady_clock::now();
        if (now - lastLook > look) {
            lastLook = now;
            if (stage.HasChanged()) stage.Show();
        }
        FrameLoop::RunFrame(std::chrono::duration<float>(now - last).count());
        last = now;
        const float x = Input::MousePosition().x, way = x - std::exchange(finger, x);
        if (Input::IsMouseHeld() && !Input::IsMousePressed()) stage.Turn(way * c_degreesAPixel);
        ScenePicture::ShowInWindow();
        Window::AwaitFrame();
    }
    AudioOutput::CloseDevice();
}

void Show(const std::string& address, const Wish& wish) {
    if (wish.file.empty() && wish.film.empty() && !Window::Open({address, wish.width, wish.height}))
        throw InvalidOperationException("There is no display; --png FILE draws it into a file");
    Stage stage(address);
    stage.Turn(wish.turn);
    if (wish.hasOverlay) ShowOverlay();
    if (!wish.film.empty()) return stage.Draw().Save(wish.film);
    if (wish.file.empty()) return ShowWindow(stage);
    FrameLoop::RunFrames(30);
    DrawFrame().Save(wish.file);
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 1 || arguments[1] == std::string("--help")) {
        std::cout << c_help;
        return 0;
    }
    // Nothing that a player has chosen and stored plays a part, nor is it changed.
    const auto data = std::filesystem::temp_directory_path() / "view";
    setenv("GAME_DATA_FOLDER", data.c_str(), 0);
    int result = 0;
    const auto log = New<QuietLog>(true);
    Log::SetHandler(log);
    try {
        const auto wish = ReadArguments({arguments + 1, arguments + count});
        PlainLook::Install();
        LoadTexts(wish.language);
        Screen::SetSize(wish.width, wish.height);
        if (wish.isList) {
            for (const auto& address : AddressesLike(wish.part)) std::cout << address << '\n';
        } else if (!wish.gallery.empty()) {
            if (!DrawGallery(wish.gallery, AddressesLike(wish.part))) result = 1;
        } else {
            Show(FindAddress(wish.address), wish);
        }
    } catch (const Exception& error) {
        std::cerr << error.Message() << '\n';
        result = 1;
    }
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
    Window::Close();
    return log->HasTold() ? 1 : result;
}
