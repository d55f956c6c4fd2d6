#include "platform/window/Window.h"

#include <SDL.h>
#include <SDL_image.h>
#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <map>
#include <memory>
#include <optional>
#include <string_view>
#include <thread>

#include "platform/audio/AudioOutput.h"
#include "platform/card/Card.h"
#include "platform/device/Application.h"
#include "platform/device/Device.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"
#include "platform/log/Log.h"
#include "platform/scene/SceneLoop.h"
#include "platform/settings/Settings.h"
#include "platform/task/Time.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"

namespace platform {

namespace {

constexpr Vector2Int c_largestInMemory{1440, 2560};
constexpr Color32 c_besidePicture{12, 31, 66};
std::optional<Vector2Int> s_largestPicture;  // its short and its long side

struct OpenWindow {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;  // while the graphics card draws; else the window takes pixels
    int framesInContext = 0;
    Vector2Int widest;      // shape of the picture: the one that was asked for
    int wholePictures = 2;  // to come, since pixels were lost; the first may still miss a new size
    SDL_Rect textPlace{};   // of the field that is typed into, on the display

    OpenWindow() = default;
    OpenWindow(const OpenWindow&) = delete;
    ~OpenWindow() {
        CloseWindow();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    bool MakeWindow(const WindowOptions& options, uint32_t flags);
    void CloseWindow();
    void StartCard();
    void StopCard();
};
// Who ends the program from within leaves the window to the system: to close it could wait for ever.
auto& s_open = *new std::unique_ptr<OpenWindow>;
std::map<SDL_FingerID, int> s_fingers;  // small numbers for the system's finger ids

// Where the picture lies in a window of this size.
SDL_Rect PictureIn(int width, int height) {
    const Vector2Int widest = s_open->widest;
    const int shown = std::min(width, (height * widest.x + widest.y - 1) / widest.y);
    return {(width - shown) / 2, 0, shown, height};
}

void TakeSize() {
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(s_open->window, &width, &height);
    if (width <= 0 || height <= 0) return;
    width = PictureIn(width, height).w;
    if (s_largestPicture || !s_open->context) {
        const Vector2Int largest = s_largestPicture.value_or(c_largestInMemory);
        const float share = std::min(
            {1.0f, float(largest.x) / std::min(width, height), float(largest.y) / std::max(width, height)});
        // To enlarge a picture by little blurs it, and in memory costs more than to draw the whole.
        const float leastShare = s_open->context ? 0.95f : 0.7f;
        if (share < leastShare) {
            width = static_cast<int>(width * share);
            height = static_cast<int>(height * share);
        }
    }
    Screen::SetSize(width, height);

    const int display = std::max(SDL_GetWindowDisplayIndex(s_open->window), 0);
    SDL_DisplayMode mode{};
    float dpi = 0;
    if (SDL_GetDesktopDisplayMode(display, &mode) != 0) return;
    if (SDL_GetDisplayDPI(display, &dpi, nullptr, nullptr) != 0) dpi = 0;
    Screen::SetDisplay({mode.w, mode.h}, dpi);
}

SDL_Point SizeInPoints() {
    SDL_Point size{1, 1};
    SDL_GetWindowSize(s_open->window, &size.x, &size.y);
    return {std::max(size.x, 1), std::max(size.y, 1)};
}

// From the window's points, whose y goes down, to the screen's pixels.
Vector2 ToScreen(float x, float y) {
    const auto size = SizeInPoints();
    const SDL_Rect picture = PictureIn(size.x, size.y);
    return {(x - picture.x) * Screen::Width() / picture.w,
            Screen::Height() - y * Screen::Height() / picture.h};
}

// What goes down there touches nothing.
bool IsBesideScreen(Vector2 position) { return position.x < 0 || position.x > Screen::Width(); }

int SmallFingerId(SDL_FingerID finger) {
    if (const auto known = s_fingers.find(finger); known != s_fingers.end()) return known->second;
    int id = 0;
    const auto isTaken = [&] {
        return std::ranges::any_of(s_fingers, [&](const auto& f) { return f.second == id; });
    };
    while (isTaken()) ++id;
    return s_fingers[finger] = id;
}

// Where the keys write Thai or Greek, the shortcuts stay on those that elsewhere have the letter.
SDL_Keycode LatinCodeOf(const SDL_Keysym& key) {
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return isLetter && key.sym > 0x7f ? SDLK_a + key.scancode - SDL_SCANCODE_A : key.sym;
}

Key KeyOf(const SDL_Keysym& key) {
    switch (LatinCodeOf(key)) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_TAB:
            return Key::Tab;
        case SDLK_SPACE:
            return Key::Space;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_PAGEUP:
            return Key::PageUp;
        case SDLK_PAGEDOWN:
            return Key::PageDown;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT:
            return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL:
            return Key::Control;
        case SDLK_a:
            return Key::A;
        case SDLK_c:
            return Key::C;
        case SDLK_v:
            return Key::V;
        case SDLK_x:
            return Key::X;
        case SDLK_F5:
            return Key::F5;
        case SDLK_F11:
            return Key::F11;
        case SDLK_F12:
            return Key::F12;
        default:
            return Key::None;
    }
}

void TakeFinger(const SDL_TouchFingerEvent& event) {
    const auto size = SizeInPoints();
    const Vector2 position = ToScreen(event.x * size.x, event.y * size.y);
    const int id = SmallFingerId(event.fingerId);
    if (event.type == SDL_FINGERDOWN && !IsBesideScreen(position)) Input::TouchDown(id, position);
    if (event.type == SDL_FINGERMOTION) Input::TouchMove(id, position);
    if (event.type != SDL_FINGERUP) return;
    Input::TouchUp(id, position);
    s_fingers.erase(event.fingerId);
}

void SetFocus(bool hasFocus) {
    Application::SetFocus(hasFocus);
    SceneLoop::ApplicationFocused(hasFocus);
}

void TakeWindowEvent(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            s_open->wholePictures = 2;
            TakeSize();
            break;
        case SDL_WINDOWEVENT_EXPOSED:
            s_open->wholePictures = 2;
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            SetFocus(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::ReleaseAll();
            SetFocus(false);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
            AudioOutput::SetHidden(true);
            SceneLoop::ApplicationPaused(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
            AudioOutput::SetHidden(false);
            SceneLoop::ApplicationPaused(false);
            break;
        case SDL_WINDOWEVENT_CLOSE:
            Application::Quit();
            break;
    }
}

void ChangeFullScreen() {
    const bool isFull = SDL_GetWindowFlags(s_open->window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(s_open->window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void TakeEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            Application::Quit();
            break;
        case SDL_WINDOWEVENT:
            TakeWindowEvent(event.window);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            TakeFinger(event.tfinger);
            break;
        case SDL_MOUSEMOTION:
            Input::MouseMove(ToScreen(float(event.motion.x), float(event.motion.y)));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.button != SDL_BUTTON_LEFT) break;
            const Vector2 position = ToScreen(float(event.button.x), float(event.button.y));
            if (event.type == SDL_MOUSEBUTTONUP)
                Input::MouseUp(position);
            else if (!IsBesideScreen(position))
                Input::MouseDown(position);
            break;
        }
        case SDL_MOUSEWHEEL:
            Input::Scroll({event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) ChangeFullScreen();
            if (const Key key = KeyOf(event.key.keysym); key != Key::None)
                Input::KeyDown(key, event.key.repeat != 0);
            break;
        case SDL_KEYUP:
            if (const Key key = KeyOf(event.key.keysym); key != Key::None) Input::KeyUp(key);
            break;
        case SDL_TEXTINPUT:
            Input::Type(event.text.text);
            break;
        case SDL_TEXTEDITING:
            Input::Compose(event.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:  // of more than ten signs
            Input::Compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
    }
}

// Without a display the library may choose one that nobody sees, which only counts when it was asked for.
bool OpenDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const char* wanted = std::getenv("SDL_VIDEODRIVER");
    if ((wanted && *wanted) || std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen") return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

// When the display goes, the window system's library ends the program from within one of its calls. This is
// the last moment at which the game can keep anything.
int OnDisplayLost(void*) {
    static bool s_isEnding = false;
    if (!std::exchange(s_isEnding, true)) {
        // Others would keep it for a next frame.
        Log::DefaultHandler()->Handle(
            {.type = LogType::Warning, .format = "The display has gone, so the game ends."});
        SceneLoop::ApplicationQuit();
    }
    std::_Exit(1);
}

// Before each look at the events, since other libraries on the same display set themselves in its place.
void WatchDisplay() {
    using Handler = int (*)(void*);
    using SetHandler = Handler (*)(Handler);
    static const auto s_set = []() -> SetHandler {
        if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return nullptr;  // others send an event
        void* library = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD);
        return library ? reinterpret_cast<SetHandler>(dlsym(library, "XSetIOErrorHandler")) : nullptr;
    }();
    if (s_set) s_set(OnDisplayLost);
}

// The wished size, or one of its proportion that fits on the display with a frame around it.
SDL_Point FittingSize(const WindowOptions& options) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {options.width, options.height};
    const float scale = std::min({1.0f, 0.95f * room.w / options.width, 0.95f * room.h / options.height});
    return {int(options.width * scale), int(options.height * scale)};
}

// Which of the two draws what the window shows: the setting display.renderer forces one of them, "card" or
// "memory". Otherwise it is the card, unless the processor would only play it.
enum class Drawing { Automatic, Card, Memory };
Drawing WantedDrawing() {
    const auto wanted = Settings::Find("display.renderer");
    if (wanted == "card") return Drawing::Card;
    if (wanted == "memory") return Drawing::Memory;
    if (!wanted.empty() && wanted != "automatic")
        Log::Warning("display.renderer is \"card\", \"memory\" or \"automatic\", and not \"" + wanted +
                     "\".");
    return Drawing::Automatic;
}

// By these the desktop names the program in its task bar, its mixer and what keeps the screen awake.
void TellName(const std::string& title) {
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    for (const char* name : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
        setenv(name, title.c_str(), 0);
}

void ShowIcon(SDL_Window* window, const std::string& file) {
    constexpr int c_size = 128;
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> reader(SDL_RWFromFile(file.c_str(), "rb"),
                                                                    SDL_RWclose);
    if (!reader) return;
    SDL_Surface* icon = IMG_LoadSizedSVG_RW(reader.get(), c_size, c_size);
    if (!icon) return;
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

bool OpenWindow::MakeWindow(const WindowOptions& options, uint32_t flags) {
    CloseWindow();
    flags |= SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
             (options.isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0u);
    widest = {options.width, options.height};
    const auto size = FittingSize(options);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                              size.y, flags);
    if (!window) return false;
    SDL_SetWindowMinimumSize(window, size.x / 4, size.y / 4);  // to be found again
    if (!options.icon.empty()) ShowIcon(window, options.icon);
    return true;
}

void OpenWindow::CloseWindow() {
    StopCard();
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
}

void OpenWindow::StartCard() {
    // Not every driver can tell that a context is lost.
    for (const int notification : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, notification);
        if (!context) context = SDL_GL_CreateContext(window);
    }
    if (!context) throw InvalidOperationException(SDL_GetError());
    Card::Start(&SDL_GL_GetProcAddress);
    framesInContext = 0;
    if (SDL_GL_SetSwapInterval(-1) != 0) SDL_GL_SetSwapInterval(1);  // a late picture needn't wait once more
}

void OpenWindow::StopCard() {
    if (!context) return;
    Card::Stop();
    SDL_GL_DeleteContext(std::exchange(context, nullptr));
}

// Opens a window that the card draws; false when it is not to, or can't.
bool OpenOnCard(OpenWindow& open, const WindowOptions& options) {
    const auto wanted = WantedDrawing();
    if (wanted == Drawing::Memory) return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    try {
        if (!open.MakeWindow(options, SDL_WINDOW_OPENGL)) throw InvalidOperationException(SDL_GetError());
        open.StartCard();
        if (wanted == Drawing::Card || !Card::Current()->IsSoftware()) return true;
    } catch (const Exception& error) {
        Log::Warning("The graphics card can't draw, so the processor does: " + error.Message());
    }
    open.StopCard();
    return false;
}

// A lost context is built anew. A card that fails again at once, or refuses to draw something, is left alone.
void RecoverCard() {
    constexpr int c_fewFrames = 100;
    const bool isHopeless = s_open->framesInContext < c_fewFrames;
    const std::string refusal = Card::Current()->Refusal();
    if (!refusal.empty()) CardPictures::Instance().ReadAll();
    s_open->StopCard();
    try {
        if (!refusal.empty()) throw InvalidOperationException(refusal);
        if (isHopeless) throw InvalidOperationException("It has hardly begun");
        s_open->StartCard();
        return Log::Warning("The graphics card had lost its pictures; they are made anew.");
    } catch (const Exception& error) {
        Log::Warning("The graphics card fails, so the processor draws: " + error.Message());
    }
    s_open->StopCard();
    TakeSize();
}

}  // namespace

bool Window::Open(const WindowOptions& options) {
    Close();
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // Input derives the mouse from fingers itself
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    TellName(options.title);
    if (!OpenDisplay()) {
        Log::Info(std::string("No display: the game runs without a window. ") + SDL_GetError());
        return false;
    }
    // Pixels go straight to the window, where the display takes them: a card that the processor plays would
    // draw them once more.
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "wayland")
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    auto open = std::make_unique<OpenWindow>();
    if (!OpenOnCard(*open, options) && !open->MakeWindow(options, 0)) {
        Log::Info(std::string("The window can't be opened: ") + SDL_GetError());
        return false;
    }
    s_open = std::move(open);
    WatchDisplay();
    SDL_StopTextInput();  // the library begins it at once, and an input method would take the keys
    Texture::SetWaiting(false);
    TakeSize();
    AwakeScreen::Apply();
    return true;
}

void Window::Close() {
    s_open = nullptr;
    s_fingers.clear();
}

bool Window::IsOpen() { return s_open != nullptr; }

void Window::BringToFront() {
    if (!s_open) return;
    if (SDL_GetWindowFlags(s_open->window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(s_open->window);
    SDL_RaiseWindow(s_open->window);
}

void Window::LimitPicture(Vector2Int largest) {
    s_largestPicture = Vector2Int{std::min(largest.x, largest.y), std::max(largest.x, largest.y)};
    if (s_open) TakeSize();
}

void Window::PumpEvents() {
    if (!s_open) return;
    WatchDisplay();
    SDL_Event event;
    while (s_open && SDL_PollEvent(&event)) TakeEvent(event);
}

void Window::Present(RenderTexture& picture) {
    if (!s_open || !picture.IsCreated()) return;
    Card* card = Card::Current();
    if (!card) return Present(picture.Picture());
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(s_open->window, &width, &height);
    const SDL_Rect place = PictureIn(width, height);
    card->ShowInWindow(picture, width, height, {place.x, place.y, place.w, place.h}, c_besidePicture);
    SDL_GL_SwapWindow(s_open->window);
    ++s_open->framesInContext;
    if (card->HasFailed() || !card->Refusal().empty()) RecoverCard();
}

void Window::Present(const Bitmap& picture) {
    const PixelArea all{0, 0, picture.Width(), picture.Height()};
    Present(picture, {&all, 1});
}

void Window::Present(const Bitmap& picture, std::span<const PixelArea> changed) {
    if (!s_open || picture.IsEmpty()) return;
    if (Card::Current()) {
        static const auto shown = New<RenderTexture>();
        shown->SetPicture(picture);
        return Present(*shown);
    }
    SDL_Surface* window = SDL_GetWindowSurface(s_open->window);
    if (!window) return Log::Warning(std::string("The window shows nothing: ") + SDL_GetError());
    const PixelArea all{0, 0, picture.Width(), picture.Height()};
    const SDL_Rect whole = PictureIn(window->w, window->h);
    const bool isSameSize = whole.w == all.right && whole.h == all.bottom;
    const bool isNew = s_open->wholePictures > 0;
    if (isNew) --s_open->wholePictures;
    if (isNew || (!isSameSize && !changed.empty())) changed = {&all, 1};
    std::vector<SDL_Rect> places;
    for (const auto& area : changed)
        places.push_back({whole.x + area.left, area.top, area.right - area.left, area.bottom - area.top});
    if (places.empty()) return;

    SDL_Surface* shown =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(picture.Row(0)), all.right, all.bottom, 32,
                                           all.right * int(sizeof(Pixel)), SDL_PIXELFORMAT_RGB888);
    if (isNew)
        SDL_FillRect(window, nullptr,
                     SDL_MapRGB(window->format, c_besidePicture.r, c_besidePicture.g, c_besidePicture.b));
    if (isSameSize) {
        for (SDL_Rect place : places) {
            const SDL_Rect part{place.x - whole.x, place.y, place.w, place.h};
            SDL_BlitSurface(shown, &part, window, &place);
        }
    } else {
        places = {whole};
        if (SDL_SoftStretchLinear(shown, nullptr, window, &whole) != 0)
            SDL_BlitScaled(shown, nullptr, window, &places.front());  // its pixels are of another kind
    }
    if (isNew) places = {{0, 0, window->w, window->h}};
    SDL_FreeSurface(shown);
    SDL_UpdateWindowSurfaceRects(s_open->window, places.data(), int(places.size()));
}

void Window::AwaitFrame() {
    using Clock = std::chrono::steady_clock;
    constexpr int c_usualRate = 60;
    constexpr double c_early = 0.95;  // so that a display that is waited for is not missed
    static Clock::time_point s_last;
    SDL_DisplayMode mode{};
    const int display = s_open ? std::max(SDL_GetWindowDisplayIndex(s_open->window), 0) : 0;
    const bool knowsRate = Card::Current() && SDL_GetCurrentDisplayMode(display, &mode) == 0;
    const int displayRate = knowsRate && mode.refresh_rate > 0 ? mode.refresh_rate : c_usualRate;
    const int wanted = Time::TargetFrameRate();
    const int rate = wanted > 0 ? std::min(wanted, displayRate) : displayRate;
    const auto after = [](double seconds) {
        return s_last + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    };
    if (Card::Current()) {
        std::this_thread::sleep_until(after(c_early / rate));
        s_last = Clock::now();
        return;
    }
    const auto due = after(1.0 / rate);
    std::this_thread::sleep_until(due);
    s_last = std::max(due, Clock::now() - std::chrono::milliseconds(5));
}

void Window::BeginTextInput(const Rect& field) {
    if (!s_open) return;
    SDL_StartTextInput();
    // Only now the library tells how the input method ended the last field's text, which stands there
    // already.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
    s_open->textPlace = {};
    PlaceTextInput(field);
}

void Window::PlaceTextInput(const Rect& field) {
    if (!s_open) return;
    const auto size = SizeInPoints();
    const SDL_Rect picture = PictureIn(size.x, size.y);
    const float x = float(picture.w) / Screen::Width(), y = float(picture.h) / Screen::Height();
    const SDL_Rect place{picture.x + int(field.x * x), int((Screen::Height() - field.y - field.height) * y),
                         int(field.width * x), int(field.height * y)};
    SDL_Point corner{};
    SDL_GetWindowPosition(s_open->window, &corner.x, &corner.y);
    const SDL_Rect onDisplay{corner.x + place.x, corner.y + place.y, place.w, place.h};
    if (SDL_RectEquals(&onDisplay, &s_open->textPlace)) return;
    s_open->textPlace = onDisplay;
    SDL_SetTextInputRect(&place);
}

void Window::EndTextInput() {
    Input::Compose({});  // the input method is no longer heard
    if (s_open) SDL_StopTextInput();
}

}  // namespace platform
