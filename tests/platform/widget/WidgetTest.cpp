#include <gtest/gtest.h>

#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "platform/widget/InputField.h"
#include "platform/widget/ScrollArea.h"
#include "platform/widget/Slider.h"
#include "platform/widget/Toggle.h"
#include "platform/widget/VirtualStick.h"
#include "platform/window/Input.h"

namespace platform {

namespace {

class WidgetTest : public testing::Test {
protected:
    WidgetTest() : canvas(Canvas::Create("Canvas")) {
        system = SceneObject::Create("EventSystem")->AddComponent<EventSystem>();
        system->GetSceneObject()->AddComponent<PointerInput>();
    }
    ~WidgetTest() override {
        Input::ReleaseAll();
        FrameLoop::RunFrames(3);
        EngineScene::EndAll();
    }

    // A touchable plate with a widget on it; positions count from the middle of the screen.
    template <class T>
    Ptr<T> Add(Rect place, Ptr<SceneObject> parent = nullptr) {
        const auto object = SceneObject::Create("Widget", parent ? parent : canvas->GetSceneObject());
        object->AddComponent<Image>();
        RectangleOf(*object)->SetSizeDelta(place.Size());
        RectangleOf(*object)->SetAnchoredPosition(place.Position());
        if constexpr (std::is_same_v<T, Image>) {
            return object->GetComponent<Image>();
        } else {
            return object->AddComponent<T>();
        }
    }
    static void Down(float x, float y, int finger = 0) {
        Input::TouchDown(finger, {640 + x, 360 + y});
        FrameLoop::RunFrame(0.02f);
    }
    static void Move(float x, float y, int finger = 0) {
        Input::TouchMove(finger, {640 + x, 360 + y});
        FrameLoop::RunFrame(0.02f);
    }
    static void Up(float x, float y, int finger = 0) {
        Input::TouchUp(finger, {640 + x, 360 + y});
        FrameLoop::RunFrame(0.02f);
    }
    static void Tap(float x, float y) {
        Down(x, y);
        Up(x, y);
    }

    Ptr<Canvas> canvas;
    Ptr<EventSystem> system;
};

struct Counter {
    int count = 0;
    std::function<void()> Call() {
        return [this] { ++count; };
    }
};

class TouchSwitch final : public Component, public IPointerDownHandler {
public:
    void OnPointerDown(PointerEvent&) override { EventSystem::Current()->SetEnabled(false); }
};

}  // namespace

TEST_F(WidgetTest, APressedButtonGivesWayAndIsTouchedAsBefore) {
    Counter taps;
    const auto button = Add<Button>({0, 0, 200, 100});
    button->Clicked().Subscribe(taps.Call());
    const auto& scale = RectangleOf(*button)->parts.drawnScale;
    Down(99, 0);
    FrameLoop::RunFrames(6, 0.02f);
    EXPECT_NEAR(scale, 0.94f, 0.001f);
    Bitmap picture(1280, 720, Color::Black);
    ScenePicture::Draw(picture);
    EXPECT_EQ(picture.At(640 + 98, 360), Color::Black);
    Up(99, 0);
    EXPECT_EQ(taps.count, 1) << "at the edge, where nothing is drawn at the moment";
    FrameLoop::RunFrames(3, 0.02f);
    EXPECT_GT(scale, 1);
    FrameLoop::RunFrames(6, 0.02f);
    EXPECT_EQ(scale, 1);
}

TEST_F(WidgetTest, ATapReachesWhatLiesOnTop) {
    Counter back, front;
    Add<Button>({0, 0, 200, 100})->Clicked().Subscribe(back.Call());
    const auto button = Add<Button>({0, 0, 100, 50});
    button->Clicked().Subscribe(front.Call());
    Tap(0, 0);
    EXPECT_EQ(front.count, 1);
    Tap(80, 0);
    EXPECT_EQ(back.count, 1);

    button->SetInteractable(false);
    Tap(0, 0);
    EXPECT_EQ(front.count + back.count, 2) << "a switched-off button still covers what is behind";
    const auto group = button->GetSceneObject()->AddComponent<CanvasGroup>();
    group->SetBlocksTouches(false);
    Tap(0, 0);
    EXPECT_EQ(back.count, 2);

    const auto modal = Canvas::Create("Modal");
    modal->SetSortingOrder(10);
    const auto cover = SceneObject::Create("Cover", modal->GetSceneObject())->AddComponent<Image>();
    cover->GetRectangle()->Stretch();
    Tap(80, 0);
    EXPECT_EQ(back.count, 2);
    modal->GetSceneObject()->AddComponent<CanvasRaycaster>()->SetEnabled(false);
    Tap(80, 0);
    EXPECT_EQ(back.count, 3);
}

TEST_F(WidgetTest, OnlyAReleaseOnTheSameButtonIsAClick) {
    Counter clicks;
    const auto button = Add<Button>({0, 0, 100, 50});
    button->Clicked().Subscribe(clicks.Call());
    Down(0, 0);
    EXPECT_EQ(button->State(), SelectionState::Pressed);
    Move(0, 100);
    Up(0, 100);
    EXPECT_NE(button->State(), SelectionState::Pressed);
    Down(0, 0);
    Input::TouchCancel(0);
    FrameLoop::RunFrame(0.02f);
    Input::MouseDown({640, 360});
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(button->State(), SelectionState::Pressed);
    Input::ReleaseAll();  // the player has gone to another window
    FrameLoop::RunFrames(2, 0.02f);
    EXPECT_NE(button->State(), SelectionState::Pressed);
    EXPECT_EQ(clicks.count, 0);

    const auto group = canvas->GetSceneObject()->AddComponent<CanvasGroup>();
    group->SetInteractable(false);
    Tap(0, 0);
    EXPECT_EQ(clicks.count, 0);
    EXPECT_EQ(button->State(), SelectionState::Disabled);
    group->SetInteractable(true);
    EXPECT_TRUE(EventSystem::Click(button->GetSceneObject()));
    EXPECT_EQ(clicks.count, 1);
    EXPECT_FALSE(EventSystem::Click(canvas->GetSceneObject()));
}

TEST_F(WidgetTest, AMouseHoversButAFingerLeaves) {
    const auto button = Add<Button>({0, 0, 100, 50});
    Down(0, 100);
    Move(0, 0);
    EXPECT_EQ(button->State(), SelectionState::Highlighted);
    Up(0, 0);
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(button->State(), SelectionState::Normal);
    Input::MouseMove({640, 360});
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(button->State(), SelectionState::Highlighted);
}

TEST_F(WidgetTest, WithoutAnEventSystemNothingIsTouched) {
    Counter clicks;
    const auto button = Add<Button>({0, 0, 100, 50});
    button->Clicked().Subscribe(clicks.Call());
    Down(0, 0);
    system->SetEnabled(false);
    EXPECT_EQ(EventSystem::Current(), nullptr);
    EXPECT_NE(button->State(), SelectionState::Pressed) << "nobody would let it go";
    Up(0, 0);
    Tap(0, 0);
    EXPECT_EQ(clicks.count, 0);
    system->SetEnabled(true);
    Tap(0, 0);
    EXPECT_EQ(clicks.count, 1);

    button->GetSceneObject()->AddComponent<TouchSwitch>();
    Down(0, 0);
    EXPECT_NE(button->State(), SelectionState::Pressed) << "also when the press itself switches it off";
}

TEST_F(WidgetTest, ADragKeepsItsPointerAndEndsAnywhere) {
    const auto trigger = Add<EventTrigger>({0, 0, 100, 50});
    std::string log;
    Ptr<PointerEvent> kept;
    trigger->On(PointerEventKind::BeginDrag).Subscribe([&](PointerEvent& event) {
        log += "b";
        kept = &event;
    });
    trigger->On(PointerEventKind::Drag).Subscribe([&](PointerEvent&) { log += "d"; });
    trigger->On(PointerEventKind::EndDrag).Subscribe([&](PointerEvent&) { log += "e"; });
    trigger->On(PointerEventKind::Up).Subscribe([&](PointerEvent&) { log += "u"; });
    trigger->On(PointerEventKind::Exit).Subscribe([&](PointerEvent&) { log += "x"; });
    Down(0, 0, 4);
    Move(5, 0, 4);
    EXPECT_EQ(log, "") << "still a press";
    Move(200, 30, 4);
    EXPECT_EQ(kept->pointerId, 4);
    EXPECT_EQ(kept->position, (Vector2{840, 390}));
    EXPECT_EQ(kept->hit.object, nullptr);
    Up(200, 30, 4);
    EXPECT_EQ(log, "xbdue");
    EXPECT_FALSE(kept);
}

TEST_F(WidgetTest, AFingerTakesOverFromTheMouse) {
    const auto trigger = Add<EventTrigger>({0, 0, 100, 50});
    int drags = 0;
    trigger->On(PointerEventKind::Drag).Subscribe([&](PointerEvent&) { ++drags; });
    Input::MouseDown({640, 360});
    FrameLoop::RunFrame(0.02f);
    Down(300, 300);
    Input::MouseUp({640, 360});
    FrameLoop::RunFrame(0.02f);
    Up(300, 300);
    Input::MouseMove({700, 360});
    FrameLoop::RunFrames(2, 0.02f);
    EXPECT_EQ(drags, 0) << "its button went up while the finger was down";
}

TEST_F(WidgetTest, CollidersAreTouchedBehindTheScreen) {
    const auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetSceneObject()->AddComponent<ColliderRaycaster>();
    const auto box = SceneObject::Create("Box");
    box->GetTransform()->SetPosition({0, 0, 10});
    box->AddComponent<BoxCollider>();
    const auto trigger = box->AddComponent<EventTrigger>();
    Vector3 touched;
    trigger->On(PointerEventKind::Click).Subscribe([&](PointerEvent& event) {
        touched = event.pressHit.point;
    });
    const auto cover = Add<Image>({0, 0, 100, 100});
    Tap(0, 0);
    EXPECT_EQ(touched, Vector3::Zero);
    ASSERT_EQ(EventSystem::HitsAt({640, 360}).size(), 2u);
    cover->SetTouchable(false);
    Tap(0, 0);
    EXPECT_NEAR(touched.z, 9.5f, 0.01f);
}

TEST_F(WidgetTest, ACopiedToggleShowsAMarkOfItsOwn) {
    const auto toggle = Add<Toggle>({0, 0, 80, 80});
    toggle->SetMark(Add<Image>({0, 0, 40, 40}, toggle->GetSceneObject()));
    toggle->SetOn(true);
    const auto copy = Clone(*toggle->GetSceneObject())->GetComponent<Toggle>();
    copy->SetOn(false);
    const auto isMarked = [](const Ptr<Toggle>& each) {
        return each->GetSceneObject()->Child(0)->GetComponent<Image>()->IsEnabled();
    };
    EXPECT_TRUE(isMarked(toggle));
    EXPECT_FALSE(isMarked(copy));
}

TEST_F(WidgetTest, OneToggleOfAGroupIsOn) {
    const auto group = canvas->GetSceneObject()->AddComponent<ToggleGroup>();
    std::string log;
    std::vector<Ptr<Toggle>> toggles;
    for (int i = 0; i < 3; ++i) {
        toggles.push_back(Add<Toggle>({i * 100.0f, 0, 80, 80}));
        toggles[i]->SetGroup(group);
        toggles[i]->Changed().Subscribe([&log, i](bool on) { log += std::to_string(i) + (on ? "+" : "-"); });
    }
    toggles[0]->SetOn(true);
    Tap(100, 0);
    EXPECT_EQ(log, "0+0-1+");
    Tap(100, 0);
    EXPECT_TRUE(toggles[1]->IsOn()) << "the last one stays on";
    EXPECT_EQ(group->ActiveToggle(), toggles[1]);
    toggles[2]->SetOnSilently(true);
    EXPECT_EQ(log, "0+0-1+");
    EXPECT_FALSE(toggles[1]->IsOn());
    group->SetAllOff();
    EXPECT_EQ(group->ActiveToggle(), nullptr);
    EXPECT_EQ(group->Toggles(), toggles);
}

TEST_F(WidgetTest, ASliderFollowsTheFinger) {
    const auto slider = Add<Slider>({0, 0, 200, 20});
    std::vector<float> values;
    slider->Changed().Subscribe([&](float value) { values.push_back(value); });
    Down(0, 0);
    Move(50, 40);
    Move(500, 0);
    Up(500, 0);
    EXPECT_EQ(values, (std::vector{0.5f, 0.75f, 1.0f}));
    slider->SetRange(0, 10, true);
    Tap(-30, 0);
    EXPECT_EQ(slider->Value(), 4);
    slider->SetDirection(BarDirection::RightToLeft);
    Tap(-30, 0);
    EXPECT_EQ(slider->Value(), 7);
}

TEST_F(WidgetTest, AWidgetShowsThatAGroupForbidsIt) {
    const auto outer = SceneObject::Create("Outer", canvas->GetSceneObject());
    const auto group = outer->AddComponent<CanvasGroup>();
    const auto button = Add<Button>({300, 200, 100, 50}, outer);
    const auto tint = [&] {
        FrameLoop::RunFrames(20, 0.02f);
        return button->TargetGraphic()->StateTint();
    };
    EXPECT_EQ(tint(), button->Colors().normal);
    group->SetInteractable(false);
    EXPECT_EQ(button->State(), SelectionState::Disabled);
    EXPECT_EQ(tint(), button->Colors().disabled);
    group->SetEnabled(false);
    EXPECT_EQ(tint(), button->Colors().normal);
    group->SetEnabled(true);
    const auto own = button->GetSceneObject()->AddComponent<CanvasGroup>();
    own->SetIgnoresOuterGroups(true);
    EXPECT_EQ(tint(), button->Colors().normal);
    own->SetIgnoresOuterGroups(false);
    EXPECT_EQ(tint(), button->Colors().disabled);
    button->GetSceneObject()->SetParent(canvas->GetSceneObject());
    EXPECT_EQ(tint(), button->Colors().normal) << "it lies in other groups now";
    group->SetEnabled(false);

    const auto inner = Canvas::Create("Inner", outer);
    inner->SetOwnOrder(true);
    Add<Image>({-300, 200, 100, 50}, inner->GetSceneObject());
    EXPECT_EQ(EventSystem::HitsAt({340, 560}).size(), 1u);
    group->SetEnabled(true);
    group->SetBlocksTouches(false);
    EXPECT_EQ(EventSystem::HitsAt({340, 560}).size(), 0u) << "it holds for a canvas with its own order too";
}

TEST_F(WidgetTest, AStickTellsDragsFromTapsAndCancelledTouches) {
    const auto stick = Add<VirtualStick>({0, 0, 400, 400});
    const auto base = RectangleOf(*SceneObject::Create("Base", stick->GetSceneObject()));
    const auto handle = RectangleOf(*SceneObject::Create("Handle", base->GetSceneObject()));
    stick->SetParts(base, handle);  // a hundred wide: its reach is 50
    base->SetPivot({0.5f, 0});
    std::string log;
    Vector2 direction;
    stick->Pressed().Subscribe([&](PointerEvent&) { log += "p"; });
    stick->Dragged().Subscribe([&](PointerEvent&, Vector2 input) {
        log += "d";
        direction = input;
    });
    stick->Released().Subscribe([&](PointerEvent&, bool isCanceled) { log += isCanceled ? "c" : "r"; });

    Down(100, 50);
    Move(103, 50);
    EXPECT_EQ(base->AnchoredPosition(), (Vector2{100, 0})) << "its middle is under the finger";
    Up(103, 50);
    EXPECT_EQ(log, "pr") << "a finger that trembles is no drag";

    Down(100, 50);
    Move(100, 75);
    EXPECT_EQ(direction, (Vector2{0, 0.5f}));
    Move(-400, 50);
    EXPECT_EQ(direction, (Vector2{-1, 0}));
    EXPECT_EQ(handle->AnchoredPosition(), (Vector2{-50, 0}));
    Down(0, 0, 1);
    Up(0, 0, 1);
    Move(101, 50);
    EXPECT_EQ(direction, Vector2{}) << "back in the middle it steers nowhere";
    stick->Cancel();
    Move(200, 50);
    Up(200, 50);
    EXPECT_EQ(log, "prpdddc");
    EXPECT_EQ(base->AnchoredPosition(), Vector2{});

    Down(0, 0);
    Input::TouchCancel(0);
    FrameLoop::RunFrame(0.02f);
    Down(0, 0);
    stick->GetSceneObject()->SetActive(false);
    EXPECT_EQ(log, "prpdddcpcpc");
    Up(0, 0);
}

TEST_F(WidgetTest, AScrollAreaMovesAndComesToRest) {
    const auto area = Add<ScrollArea>({0, 0, 200, 100});
    area->SetDirections(false, true);
    const auto content = RectangleOf(*SceneObject::Create("Content", area->GetSceneObject()));
    content->SetSizeDelta({200, 500});
    area->SetContent(content);
    Counter clicks;
    const auto button = Add<Button>({0, 0, 200, 500}, content->GetSceneObject());
    button->Clicked().Subscribe(clicks.Call());

    area->SetVerticalPosition(1);
    EXPECT_EQ(content->AnchoredPosition(), (Vector2{0, -200}));
    Down(0, 0);
    for (int y = 10; y <= 60; y += 10) Move(0, float(y));
    EXPECT_NEAR(content->AnchoredPosition().y, -150, 0.1f);
    Up(0, 60);
    EXPECT_EQ(clicks.count, 0) << "the finger moved the list";
    EXPECT_GT(area->Velocity().y, 50);
    FrameLoop::RunFrames(300, 0.02f);
    EXPECT_EQ(area->Velocity().y, 0);
    const float rested = content->AnchoredPosition().y;
    EXPECT_GT(rested, -150);

    // Pulled over its upper end it gives way, and comes back.
    area->SetVerticalPosition(1);
    Down(0, 40);
    Move(0, 20);
    Move(0, -40);
    EXPECT_GT(area->VerticalPosition(), 1.02f);
    EXPECT_GT(content->AnchoredPosition().y, -250);
    Up(0, -40);
    FrameLoop::RunFrames(200, 0.02f);
    EXPECT_NEAR(area->VerticalPosition(), 1, 0.001f);
    Tap(0, 0);
    EXPECT_EQ(clicks.count, 1);

    area->SetMovement(ScrollMovement::Clamped);
    Down(0, 40);
    Move(0, 20);
    Move(0, -40);
    EXPECT_NEAR(area->VerticalPosition(), 1, 0.001f);
    Up(0, -40);
}

TEST_F(WidgetTest, TheWheelGoesOnInAListThatLiesAcross) {
    const auto area = Add<ScrollArea>({0, 0, 200, 100});
    area->SetDirections(true, false);
    const auto content = RectangleOf(*SceneObject::Create("Content", area->GetSceneObject()));
    content->SetSizeDelta({600, 100});
    area->SetContent(content);
    for (const Vector2 turns : {Vector2{0, -1}, Vector2{1, 0}}) {
        area->SetHorizontalPosition(0);
        Input::MouseMove({640, 360});
        Input::Scroll(turns);
        FrameLoop::RunFrame(0.02f);
        EXPECT_GT(area->HorizontalPosition(), 0.1f);
    }
}

TEST_F(WidgetTest, ABarAndItsAreaMoveEachOther) {
    const auto area = Add<ScrollArea>({0, 0, 200, 100});
    const auto content = RectangleOf(*SceneObject::Create("Content", area->GetSceneObject()));
    content->SetSizeDelta({200, 400});
    area->SetContent(content);
    const auto bar = Add<ScrollBar>({150, 0, 20, 100});
    bar->SetDirection(BarDirection::BottomToTop);
    area->SetBars(nullptr, bar);
    area->SetVerticalPosition(1);
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(bar->Value(), 1);
    EXPECT_EQ(bar->HandleSize(), 0.25f);
    Tap(150, -45);
    EXPECT_NEAR(area->VerticalPosition(), 0, 0.001f);
}

TEST_F(WidgetTest, TheCaretStaysWhereAListenerCorrectsWhatIsTyped) {
    const auto field = Add<InputField>({0, 0, 200, 40});
    field->Changed().Subscribe([&](const std::string& text) { field->SetTextSilently(ToUpper(text)); });
    Tap(0, 0);
    Input::Type("ax船");
    FrameLoop::RunFrame(0.02f);
    for (const Key key : {Key::Left, Key::Backspace}) {
        Input::KeyDown(key);
        FrameLoop::RunFrame(0.02f);
        Input::KeyUp(key);
    }
    for (const char* letter : {"b", "c"}) {
        Input::Type(letter);
        FrameLoop::RunFrame(0.02f);
    }
    EXPECT_EQ(field->Text(), "ABC船");
}

TEST_F(WidgetTest, AnInputFieldTakesWhatIsTyped) {
    const auto field = Add<InputField>({0, 0, 200, 40});
    std::vector<std::string> changes;
    field->Changed().Subscribe([&](const std::string& text) { changes.push_back(text); });
    Input::Type("lost");
    FrameLoop::RunFrame(0.02f);
    Tap(0, 0);
    EXPECT_TRUE(field->IsFocused());
    field->SetCharacterLimit(3);
    Input::Type("宝船");
    FrameLoop::RunFrame(0.02f);
    Input::Type("abc");
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(field->Text(), "宝船a");
    Input::KeyDown(Key::Backspace);
    FrameLoop::RunFrame(0.02f);
    Input::KeyUp(Key::Backspace);
    Input::KeyDown(Key::Backspace);
    FrameLoop::RunFrames(2, 0.02f);
    EXPECT_EQ(field->Text(), "宝");
    field->SetText("set");
    field->SetTextSilently("silent");
    EXPECT_EQ(changes, (std::vector<std::string>{"宝船", "宝船a", "宝船", "宝", "set"}));
    Tap(300, 0);
    EXPECT_FALSE(field->IsFocused());

    field->SetKeyboard(KeyboardKind::Ascii);
    field->SetTextSilently("");
    field->Focus();
    Input::Type("a宝\r\n\tb\x7f");
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(field->Text(), "ab");

    const auto press = [](Key key) {
        Input::KeyDown(key);
        Input::KeyUp(key);
        FrameLoop::RunFrames(2, 0.02f);
    };
    field->SetKeyboard(KeyboardKind::Default);
    field->SetCharacterLimit(4);
    field->SetTextSilently("山b川");
    press(Key::Left);
    press(Key::Left);
    press(Key::Backspace);
    Input::Type("xyz");
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(field->Text(), "xyb川") << "only as much as has room";
    field->SetTextSilently("xyb川 and more");
    EXPECT_EQ(field->Text(), "xyb川");
    press(Key::Home);
    press(Key::Delete);
    EXPECT_EQ(field->Text(), "yb川");
}

TEST_F(WidgetTest, WhatIsStillComposedStaysInItsField) {
    const auto name = Add<InputField>({0, 0, 200, 40}), greeting = Add<InputField>({0, 100, 200, 40});
    const auto label = SceneObject::Create("Label", greeting->GetSceneObject())->AddComponent<Label>();
    greeting->SetParts(label, nullptr);
    const auto compose = [](const char* text, std::initializer_list<Key> keys) {
        Input::Compose(text);
        for (const Key key : keys) Input::KeyDown(key);
        FrameLoop::RunFrame(0.02f);
        for (const Key key : keys) Input::KeyUp(key);
        FrameLoop::RunFrame(0.02f);
    };
    Tap(0, 0);
    Input::Type("서");
    compose("우", {Key::Enter, Key::Backspace});
    EXPECT_TRUE(name->IsFocused()) << "the keys belong to the input method";
    EXPECT_EQ(name->Text(), "서");
    compose("울", {});
    Tap(0, 100);
    EXPECT_EQ(name->Text(), "서울");
    EXPECT_TRUE(greeting->IsFocused());
    FrameLoop::RunFrame(0.02f);
    EXPECT_EQ(label->Text(), "|");
}

}  // namespace platform
