#include "platform/window/Input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "platform/draw/Bitmap.h"
#include "platform/task/FrameLoop.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

class InputTest : public testing::Test {
protected:
    InputTest() { Input::MouseMove({}); }
    ~InputTest() override {
        Input::ReleaseAll();
        FrameLoop::RunFrames(3);
    }

    std::vector<TouchPhase> PhasesOf(int fingerId, int frames) {
        std::vector<TouchPhase> phases;
        for (int i = 0; i < frames; ++i) {
            FrameLoop::RunFrame(0.016f);
            for (const Touch& touch : Input::Touches()) {
                if (touch.fingerId == fingerId) phases.push_back(touch.phase);
            }
        }
        return phases;
    }
};

using enum TouchPhase;

}  // namespace

TEST_F(InputTest, AFingerGoesThroughItsPhases) {
    Input::TouchDown(3, {10, 20});
    EXPECT_EQ(PhasesOf(3, 2), (std::vector{Began, Stationary}));
    Input::TouchMove(3, {12, 20});
    Input::TouchMove(3, {15, 26});
    EXPECT_EQ(PhasesOf(3, 1), std::vector{Moved});
    EXPECT_EQ(Input::Touches()[0].delta, (Vector2{5, 6}));
    Input::TouchUp(3, {15, 26});
    EXPECT_EQ(PhasesOf(3, 2), std::vector{Ended});
    EXPECT_EQ(Input::TouchCount(), 0);
}

TEST_F(InputTest, ATapWithinOneFrameIsSeenDownAndUp) {
    for (int i = 0; i < 2; ++i) {
        Input::TouchDown(0, {1, 1});
        Input::TouchUp(0, {1, 1});
    }
    EXPECT_EQ(PhasesOf(0, 6), (std::vector{Began, Ended, Began, Ended}));

    Input::KeyDown(Key::Escape);
    Input::KeyUp(Key::Escape);
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsKeyPressed(Key::Escape));
    EXPECT_FALSE(Input::IsBackReleased());
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsBackReleased());
    FrameLoop::RunFrame(0.016f);
    EXPECT_FALSE(Input::IsBackReleased());
}

TEST_F(InputTest, WhatIsTypedAfterAKeyNeverOvertakesIt) {
    for (int i = 0; i < 3; ++i) {
        Input::KeyDown(Key::Backspace);
        Input::KeyUp(Key::Backspace);
    }
    Input::Type("a");
    std::string order;
    for (int i = 0; i < 10; ++i) {
        FrameLoop::RunFrame(0.016f);
        EXPECT_FALSE(Input::IsKeyPressed(Key::Backspace) && !Input::TypedText().empty());
        if (Input::IsKeyPressed(Key::Backspace)) order += "<";
        order += Input::TypedText();
    }
    EXPECT_EQ(order, "<<<a");
}

TEST_F(InputTest, TheFirstFingerMovesTheMouse) {
    Input::TouchDown(5, {100, 50});
    Input::TouchDown(6, {300, 50});
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsMousePressed());
    EXPECT_EQ(Input::MousePosition(), (Vector2{100, 50}));
    Input::TouchUp(6, {300, 50});
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsMouseHeld());
    Input::TouchCancel(5);
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsMouseReleased());
    EXPECT_EQ(Input::Touches()[0].phase, Canceled);
}

// However quick it is: what lies there is what the player means.
TEST_F(InputTest, APressAndAReleaseAreSeenWhereTheyHappened) {
    const Vector2 from{10, 20}, to{10, 90}, on{60, 90};
    Input::TouchDown(0, from);
    Input::TouchMove(0, to);
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::Touches()[0].position, from);
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::Touches()[0].position, to);
    Input::TouchCancel(0);
    FrameLoop::RunFrames(2);

    Input::MouseDown(from);
    Input::MouseMove(to);
    Input::MouseUp(to);
    Input::MouseMove(on);
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsMousePressed());
    EXPECT_EQ(Input::MousePosition(), from);
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(Input::IsMouseReleased());
    EXPECT_EQ(Input::MousePosition(), to);
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::MousePosition(), on);
}

TEST_F(InputTest, LosingTheFocusLetsEverythingGo) {
    Input::TouchDown(0, {1, 1});
    for (const Key key : {Key::Shift, Key::Escape}) Input::KeyDown(key);
    FrameLoop::RunFrame(0.016f);
    Input::KeyUp(Key::Escape);  // as the window system does it first
    Input::ReleaseAll();
    EXPECT_EQ(PhasesOf(0, 1), std::vector{Canceled});
    EXPECT_FALSE(Input::IsBackReleased()) << "nobody has gone back";
    FrameLoop::RunFrame(0.016f);
    EXPECT_FALSE(Input::IsKeyHeld(Key::Shift) || Input::IsKeyHeld(Key::Escape));
    EXPECT_FALSE(Input::IsMouseHeld());
}

TEST_F(InputTest, TextComesAsItWasTyped) {
    Input::Compose("たから");
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::ComposedText(), "たから");
    EXPECT_EQ(Input::TypedText(), "");
    Input::Type("宝");
    Input::Type("!");
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::TypedText(), "宝!");
    EXPECT_EQ(Input::ComposedText(), "");
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::TypedText(), "");
}

TEST(Screen, TheSafeAreaLeavesTheEdgesOut) {
    const int width = Screen::Width(), height = Screen::Height();
    Screen::SetSize(1000, 500);
    Screen::SetInsets(40, 30, 20, 10);
    EXPECT_EQ(Screen::SafeArea(), (Rect{40, 10, 930, 470}));
    Screen::SetInsets(0, 0, 0, 0);
    Screen::SetSize(width, height);
}

TEST(Window, WorksWithTheDummyDisplay) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const int width = Screen::Width(), height = Screen::Height();
    ASSERT_TRUE(Window::Open({"Test", 320, 200}));
    EXPECT_EQ(Screen::Width(), 320);
    Window::PumpEvents();
    Window::Present(Bitmap(320, 200, Color::Red));
    Window::Present(Bitmap(100, 100, Color::Red));
    ASSERT_TRUE(Window::Open({"Higher than the display", 5000, 10000}));
    EXPECT_LT(Screen::Height(), 1000);
    EXPECT_NEAR(Screen::Height(), 2 * Screen::Width(), 2);
    Window::Close();
    EXPECT_FALSE(Window::IsOpen());
    Window::Present(Bitmap(100, 100, Color::Red));
    Screen::SetSize(width, height);

    setenv("SDL_VIDEODRIVER", "no such driver", 1);
    EXPECT_FALSE(Window::Open({"Test", 320, 200}));
    unsetenv("SDL_VIDEODRIVER");
}

TEST_F(InputTest, ATapInAWideWindowHitsWhatIsSeenThere) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const int width = Screen::Width(), height = Screen::Height();
    ASSERT_TRUE(Window::Open({"Upright on a wide display", 300, 400, true}));
    Bitmap picture(Screen::Width(), Screen::Height());
    picture.Row(60)[50] = ToPixel(Color::Red);
    Window::Present(picture);

    const SDL_Surface* window = SDL_GetWindowSurface(SDL_GetWindowFromID(1));
    ASSERT_GT(window->w, window->h);
    const auto* row = static_cast<const Pixel*>(window->pixels) + 60 * window->w;
    const auto isRed = [](Pixel pixel) { return (pixel & 0xffffff) == 0xff0000; };
    const int x = int(std::find_if(row, row + window->w, isRed) - row);

    const auto isPressed = [](SDL_Event event) {
        SDL_PushEvent(&event);
        Window::PumpEvents();
        FrameLoop::RunFrame(0.016f);
        return Input::IsMousePressed();
    };
    const auto mouse = [](int x) {
        return SDL_Event{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = x, .y = 60}};
    };
    const auto finger = [&](int x) {
        return SDL_Event{.tfinger = {.type = SDL_FINGERDOWN,
                                     .x = float(x) / float(window->w),
                                     .y = 60 / float(window->h)}};
    };
    EXPECT_FALSE(isPressed(mouse(10)) || isPressed(finger(10))) << "nothing is seen there";
    const Vector2 spot{50, float(Screen::Height() - 60)};
    EXPECT_TRUE(isPressed(mouse(x)));
    EXPECT_EQ(Input::MousePosition(), spot);
    Input::ReleaseAll();
    FrameLoop::RunFrame(0.016f);
    EXPECT_TRUE(isPressed(finger(x)));
    EXPECT_LT(Vector2::Distance(Input::MousePosition(), spot), 0.1f);
    Window::Close();
    Screen::SetSize(width, height);
    unsetenv("SDL_VIDEODRIVER");
}

TEST_F(InputTest, TheDesktopsKeyboardsAndInputMethodsAreUnderstood) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    const int width = Screen::Width(), height = Screen::Height();
    ASSERT_TRUE(Window::Open({"Test", 320, 200}));
    EXPECT_FALSE(SDL_IsTextInputActive()) << "nobody types yet, and an input method would take the keys";
    const auto send = [](SDL_Event event) {
        SDL_PushEvent(&event);
        Window::PumpEvents();
        FrameLoop::RunFrame(0.016f);
    };
    SDL_Event late{.text = {.type = SDL_TEXTINPUT, .text = "글"}};
    SDL_PushEvent(&late);
    Window::BeginTextInput({0, 0, 100, 20});
    send({});
    EXPECT_EQ(Input::TypedText(), "") << "it belongs to the field before";
    const std::string sentence = "わたしはまいにちおおきなぼうしをかぶります";
    send({.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(sentence.c_str())}});
    EXPECT_EQ(Input::ComposedText(), sentence);

    constexpr SDL_Keycode c_thaiLetterOnV = 0x0e2d;
    send({.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_V, .sym = c_thaiLetterOnV}}});
    EXPECT_TRUE(Input::IsKeyPressed(Key::V));
    Window::EndTextInput();
    FrameLoop::RunFrame(0.016f);
    EXPECT_EQ(Input::ComposedText(), "");
    Window::Close();
    Screen::SetSize(width, height);
    unsetenv("SDL_VIDEODRIVER");
}

}  // namespace platform
