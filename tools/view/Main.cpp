#include <algorithm>
#include <chrono>
#include <iostream>
#include <string>
#include <thread>
#include <vector>

#include "platform/audio/AudioOutput.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/device/Application.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"
#include "tools/view/Overlay.h"

using namespace platform;

namespace {

constexpr const char* c_help =
    "./view ADDRESS                  opens a template in a window\n"
    "./view ADDRESS --png FILE       draws it into a file\n"
    "./view ADDRESS --size 720x1280  on a screen of this size, in a window or a file\n"
    "./view ADDRESS --overlay        with navigation meshes and colliders, in a window or a file\n"
    "./view --list [PART]            names the templates\n"
    "./view --floor SEED...          shows dungeon floors from above\n";

struct Wish {
    std::string address;
    std::string file;
    std::string part;
    int width = 1280, height = 720;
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
        } else if (argument == "--size") {
            ReadSize(next(), wish);
        } else if (argument == "--overlay") {
            wish.hasOverlay = true;
        } else if (argument == "--list") {
            wish.isList = true;
            if (i + 1 < arguments.size()) wish.part = next();
        } else if (argument.starts_with('-')) {
            throw ArgumentException("There is no " + argument + "; ./view alone names what there is");
        } else if (!wish.address.empty()) {
            throw ArgumentException("One template at a time: " + wish.address + " or " + argument);
        } else {
            wish.address = argument;
        }
    }
    if (!wish.isList && wish.address.empty())
        throw ArgumentException("Which template? ./view --list names all");
    return wish;
}

std::vector<const TemplateInfo*> TemplatesLike(const std::string& part) {
    auto found = TemplateInfo::All();
    std::erase_if(found, [&](const auto* info) { return info->Address().find(part) == std::string::npos; });
    if (found.empty()) throw ArgumentException("No template is called " + part + "; ./view --list names all");
    return found;
}

// The whole address, its end, or a part of it that only one template has.
const TemplateInfo& FindTemplate(const std::string& wanted) {
    if (const auto* exact = TemplateInfo::Find(wanted)) return *exact;
    auto found = TemplatesLike(wanted);
    const auto isEnd = [&](const auto* info) { return info->Address().ends_with("/" + wanted); };
    if (std::ranges::count_if(found, isEnd) == 1) return **std::ranges::find_if(found, isEnd);
    if (found.size() > 1)
        throw ArgumentException("Several templates match; ./view --list " + wanted + " names them");
    return *found.front();
}

// A quiet stage: a sky, and a ground for what is no part of the screen.
void BuildStage(const TemplateInfo& info) {
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetSceneObject()->SetTag("MainCamera");
    camera->GetSceneObject()->AddComponent<ColliderRaycaster>();
    camera->GetTransform()->SetPosition({0, 3.5f, -7});
    camera->GetTransform()->SetEulerAngles({20, 0, 0});
    camera->SetBackgroundColor({0.62f, 0.72f, 0.84f});
    const auto events = SceneObject::Create("EventSystem");
    events->AddComponent<EventSystem>();
    events->AddComponent<PointerInput>();

    const auto canvas = Canvas::Create("Canvas");
    const bool isUpright = Screen::Height() > Screen::Width();
    canvas->GetSceneObject()->AddComponent<CanvasScaler>()->SetReferenceResolution(
        isUpright ? Vector2{720, 1280} : Vector2{1280, 720});
    if (PlainLook::IsScreenPart(info)) {
        Instantiate(info.Address(), canvas->GetSceneObject());
        return;
    }
    Instantiate(info.Address())->GetTransform()->SetLocalPosition({0, 1, 0});
    const auto ground = SceneObject::Create("Ground")->AddComponent<Renderer>();
    ground->SetShape(PlainShape::Plane);
    ground->SetColor({0.55f, 0.68f, 0.46f});
}

Bitmap DrawFrame() {
    Bitmap picture(Screen::Width(), Screen::Height());
    ScenePicture::Draw(picture);
    return picture;
}

void ShowWindow() {
    AudioOutput::OpenDevice();
    auto last = std::chrono::steady_clock::now();
    while (!Application::IsQuitting()) {
        Window::PumpEvents();
        const auto now = std::chrono::steady_clock::now();
        FrameLoop::RunFrame(std::chrono::duration<float>(now - last).count());
        last = now;
        Window::Present(DrawFrame());
        std::this_thread::sleep_until(now + std::chrono::milliseconds(16));
    }
    AudioOutput::CloseDevice();
}

void Show(const TemplateInfo& info, const Wish& wish) {
    PlainLook::Install();
    Screen::SetSize(wish.width, wish.height);
    if (wish.file.empty() && !Window::Open({info.Address(), wish.width, wish.height}))
        throw InvalidOperationException("There is no display; --png FILE draws the template into a file");
    BuildStage(info);
    if (wish.hasOverlay) ShowOverlay();
    if (wish.file.empty()) return ShowWindow();
    FrameLoop::RunFrames(30);
    DrawFrame().Save(wish.file);
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 1 || arguments[1] == std::string("--help")) {
        std::cout << c_help;
        return 0;
    }
    // What is wrong with the content stands in the log, and in the end of a program that draws a picture.
    int result = 0;
    Log::AddListener([&](const LogEntry& entry) {
        if (entry.type != LogType::Log) result = 1;
        return false;
    });
    try {
        const auto wish = ReadArguments({arguments + 1, arguments + count});
        if (wish.isList) {
            for (const auto* info : TemplatesLike(wish.part)) std::cout << info->Address() << '\n';
        } else {
            Show(FindTemplate(wish.address), wish);
        }
    } catch (const Exception& error) {
        std::cerr << error.Message() << '\n';
        result = 1;
    }
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
    Window::Close();
    return result;
}
