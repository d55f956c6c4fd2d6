#include <algorithm>
#include <chrono>
#include <cstdio>
#include <iostream>
#include <string>
#include <thread>

#include "platform/audio/AudioOutput.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/camera/ScenePicture.h"
#include "platform/device/Application.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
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

bool ReadArguments(int count, char** arguments, Wish& wish) {
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "--png") {
            if (++i == count) return false;
            wish.file = arguments[i];
        } else if (argument == "--size") {
            const bool isSize =
                ++i < count && std::sscanf(arguments[i], "%dx%d", &wish.width, &wish.height) == 2;
            if (!isSize || wish.width < 1 || wish.height < 1 || std::max(wish.width, wish.height) > 8000)
                return false;
        } else if (argument == "--overlay") {
            wish.hasOverlay = true;
        } else if (argument == "--list") {
            wish.isList = true;
            if (i + 1 < count) wish.part = arguments[++i];
        } else if (argument.starts_with("--") || !wish.address.empty()) {
            return false;
        } else {
            wish.address = argument;
        }
    }
    return wish.isList || !wish.address.empty();
}

void ListTemplates(const std::string& part) {
    for (const auto* info : TemplateInfo::All()) {
        if (info->Address().find(part) != std::string::npos) std::cout << info->Address() << '\n';
    }
}

// The whole address, or a part of it that only one template has.
const TemplateInfo* FindTemplate(const std::string& wanted) {
    if (const auto* exact = TemplateInfo::Find(wanted)) return exact;
    const TemplateInfo* found = nullptr;
    for (const auto* info : TemplateInfo::All()) {
        if (info->Address().find(wanted) == std::string::npos) continue;
        if (found) {
            std::cerr << "Several templates match; ./view --list " << wanted << " names them.\n";
            return nullptr;
        }
        found = info;
    }
    if (!found) std::cerr << "No template is called " << wanted << "; ./view --list names all.\n";
    return found;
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
    if (wish.file.empty() && !Window::Open({info.Address(), wish.width, wish.height}))
        throw InvalidOperationException("There is no display; --png FILE draws the template into a file.");
    BuildStage(info);
    if (wish.hasOverlay) ShowOverlay();
    if (wish.file.empty()) {
        ShowWindow();
    } else {
        FrameLoop::RunFrames(30);
        DrawFrame().Save(wish.file);
    }
}

}  // namespace

int main(int count, char** arguments) {
    Wish wish;
    if (!ReadArguments(count, arguments, wish)) {
        std::cerr << c_help;
        return 2;
    }
    if (wish.isList) {
        ListTemplates(wish.part);
        return 0;
    }
    const auto* info = FindTemplate(wish.address);
    if (!info) return 1;

    PlainLook::Install();
    Screen::SetSize(wish.width, wish.height);
    int result = 0;
    try {
        Show(*info, wish);
    } catch (const Exception& error) {
        std::cerr << error.Message() << '\n';
        result = 1;
    }
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
    Window::Close();
    return result;
}
