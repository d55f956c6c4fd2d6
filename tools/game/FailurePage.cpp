#include "tools/game/FailurePage.h"

#include "platform/device/Application.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/draw/TextBlock.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/locale/Locales.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "platform/text/Format.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"

using namespace platform;

namespace {

bool IsAboutFiles(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const IOException&) {
        return true;
    } catch (const UnauthorizedAccessException&) {
        return true;
    } catch (...) {
        return false;
    }
}

// The content lies there like the program, whatever else is missing.
std::string TextOf(const std::exception_ptr& failure) {
    const auto file =
        Path::Combine(Folders::Content(), "strings/DebugLocalization", Locales::Selected().Code + ".json");
    const auto texts = ReadJson<Value>(File::ReadAllText(file));
    const auto* text = IsAboutFiles(failure) ? "start_failed_for_files" : "start_failed";
    return Format(texts[text].ToText(), MessageOf(failure));
}

void Draw(const std::string& text) {
    const float width = Screen::Width(), height = Screen::Height(), border = width / 10;
    Bitmap picture(Screen::Width(), Screen::Height());
    Painter painter(picture);
    painter.Clear(Color(0.07f, 0.25f, 0.49f));
    TextBlock letters;
    letters.Set(text,
                {.size = width / 24,
                 .horizontal = HorizontalAlignment::Center,
                 .vertical = VerticalAlignment::Middle,
                 .isRich = false},
                {width - 2 * border, height - 2 * border});
    painter.DrawText(letters, {border, border}, Color(1, 0.96f, 0.85f));
    Window::Present(picture);
}

}  // namespace

void ShowFailure(const std::exception_ptr& failure, bool (*goesOn)()) {
    const auto text = TextOf(failure);
    Application::Begin();
    while (goesOn()) {
        Window::PumpEvents();
        Input::BeginFrame();
        if (Input::IsBackReleased()) Application::Quit();
        Draw(text);
        Window::AwaitFrame();
    }
}
