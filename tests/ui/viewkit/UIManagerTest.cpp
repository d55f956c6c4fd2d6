#include "ui/viewkit/UIManager.h"

#include <gmock/gmock.h>

#include "platform/ui/Image.h"
#include "platform/widget/Button.h"
#include "platform/widget/Toggle.h"
#include "tests/ui/UIStage.h"
#include "ui/audio/HeardTaps.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/audio/UIButtonSePlayer.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class Question final : public DialogBase {
protected:
    void InitializeObject() override {
        DialogBase::InitializeObject();
        SetCallbackFilter(Opened | Action | Canceled | Closed);
    }
};

class Asking final : public GameUIManager {
public:
    Ptr<DialogBase> CreateAndOpenDialog(const data::UIDialogModel& model, DialogBase::Callback callback,
                                        CreateDialogFlag, Ptr<SceneObject> parent) override {
        const auto dialog = Base()->CreateDialog<Question>(look, parent, 0, std::move(callback));
        dialog->GetSceneObject()->SetName(model.Title);
        Base()->OpenDialog(dialog);
        return dialog;
    }
    Task<Ptr<ICmnToastPresenter>> CreateCmnToast() override {
        ++toasts;
        co_return nullptr;
    }
    Ptr<SceneObject> look;
    int toasts = 0;
};

class Manager : public UIStage {
protected:
    Manager() {
        for (int i = 0; i < 3; ++i) buttons.push_back(MakeButton("button" + std::to_string(i), i));
        Singleton<GameUIManager>::SetCreator<Asking>();
        test::Await(game()->Initialize());
        game()->look = MakePlace("look");
        game()->look->SetActive(false);
        base = UIManager::GetInstance();
    }
    static Ptr<Asking> game() { return GameUIManager::GetCastInstance<Asking>(); }
    Ptr<Button> MakeButton(const std::string& name, int place) {
        const auto object = MakePlace(name);
        RectangleOf(*object)->SetAnchors({place / 3.0f, 0}, {(place + 1) / 3.0f, 1});
        object->AddComponent<Image>();
        return object->AddComponent<Button>();
    }
    std::function<void()> Say(std::string text) {
        return [this, text] { said.push_back(text); };
    }
    std::vector<std::string> PressBack() {
        said.clear();
        player.Wait(0.2f);
        player.PressBack();
        player.Wait(0.1f);
        return said;
    }

    std::vector<Ptr<Button>> buttons;
    Ptr<UIManager> base;
    std::vector<std::string> said;
};

TEST_F(Manager, TheBackKeyGoesToWhoeverCameLastAndCanAnswer) {
    game()->SetButtonEventWithCancel(buttons[0], Say("0"), "zero");
    game()->SetButtonEventWithCancel(buttons[1], Say("1"), "one");
    EXPECT_THAT(PressBack(), ElementsAre("1"));
    buttons[1]->SetInteractable(false);
    EXPECT_THAT(PressBack(), ElementsAre("0"));

    auto top = game()->SetButtonEventWithCancelTopPriority(buttons[2], Say("2"), "two");
    EXPECT_THAT(PressBack(), ElementsAre("2"));
    buttons[2]->SetInteractable(false);
    EXPECT_THAT(PressBack(), ElementsAre()) << "it is swallowed";
    top.reset();
    EXPECT_THAT(PressBack(), ElementsAre("0"));
    buttons[2]->SetInteractable(true);
    player.Tap("button2");
    EXPECT_THAT(said, ElementsAre("0", "2")) << "the button works on";

    const auto dialog = base->CreateDialog<Question>(game()->look, canvas, 0, nullptr);
    base->OpenDialog(dialog);
    EXPECT_THAT(PressBack(), ElementsAre());
    EXPECT_FALSE(dialog);
    Destroy(buttons[0]->GetSceneObject());
    const int toasts = game()->toasts;
    game()->CanCreateCmnToast = true;
    EXPECT_THAT(PressBack(), ElementsAre());
    EXPECT_EQ(game()->toasts, toasts + 1);
}

// A page below a window may still have its handlers.
TEST_F(Manager, TheBackKeyStaysWithWhatIsSeenOnTop) {
    game()->SetButtonEventWithCancel(buttons[0], Say("page"), "page");
    const auto window = MakePlace("window");
    BackKeyCover::Prepare(*window);
    BackKeyCover::Put(window);
    EXPECT_THAT(PressBack(), ElementsAre()) << "the window has no answer";
    game()->SetButtonEventWithCancel(buttons[1], Say("window"), "window");
    EXPECT_THAT(PressBack(), ElementsAre("window"));
    buttons[1]->GetSceneObject()->SetActive(false);
    EXPECT_THAT(PressBack(), ElementsAre()) << "a hidden button doesn't answer";
    DestroyNow(window);
    EXPECT_THAT(PressBack(), ElementsAre("page"));
}

// A login, a lesson or a battle's result asks something while it keeps the player from going back.
TEST_F(Manager, WhatOpensLaterHasTheBackKeyWhoeverHoldsItOff) {
    game()->SetButtonEventWithCancel(buttons[0], Say("page"), "page");
    auto hold = std::make_optional<BackButtonHold>();
    const auto window = MakePlace("window");
    BackKeyCover::Prepare(*window);
    BackKeyCover::Put(window);
    buttons[1]->GetSceneObject()->SetParent(window);
    game()->SetButtonEventWithCancel(buttons[1], Say("window"), "window");
    EXPECT_THAT(PressBack(), ElementsAre("window"));
    {
        const BackButtonHold closing;
        EXPECT_THAT(PressBack(), ElementsAre()) << "the window's own hold counts";
        const auto dialog = base->CreateDialog<Question>(game()->look, canvas, 0, nullptr);
        base->OpenDialog(dialog);
        EXPECT_THAT(PressBack(), ElementsAre());
        EXPECT_FALSE(dialog);
    }
    EXPECT_THAT(PressBack(), ElementsAre("window"));
    DestroyNow(window);
    EXPECT_THAT(PressBack(), ElementsAre()) << "below nothing has changed";
    hold.reset();
    EXPECT_THAT(PressBack(), ElementsAre("page"));
}

TEST_F(Manager, EachTapIsHeardOnce) {
    struct Ear final : Object, Implements<ISystemSePlayer> {
        Ear() { ServiceLocator<ISystemSePlayer>::Bind(this); }
        ~Ear() override { ServiceLocator<ISystemSePlayer>::Unbind(this); }
        Task<PlaybackSeHandlerRef> PlaySe(std::string cueName, SystemSePlayOption) override {
            HeardTaps::NoteSound();
            heard.push_back(std::move(cueName));
            return Task<PlaybackSeHandlerRef>::FromResult(EmptyPlaybackSeHandler::Shared());
        }
        void SetSeVolume(float) override {}
        void StopSe() override {}
        std::vector<std::string> heard;
    };
    const auto ear = New<Ear>();
    game()->SetButtonEvent(buttons[0], Say("silent"));
    game()->SetButtonEvent(buttons[1], [] { PlaySystemSe("team_window"); });
    game()->SetButtonEvent(buttons[2], [this, taps = 0]() mutable {
        buttons[2]->GetSceneObject()->SetActive(++taps < 2);  // the second one hides it
    });
    buttons[2]->GetSceneObject()->AddComponent<UIButtonSePlayer>();
    for (const auto* name : {"button0", "button1", "button2", "button2"}) {
        player.Tap(name);
        player.Wait(0.2f);
    }
    EXPECT_THAT(ear->heard, ElementsAre("sys_tap_01", "team_window", "sys_tap_01", "sys_tap_01"));
}

TEST_F(Manager, ALockHoldsUntilTheLastOneGivesIt) {
    game()->SetButtonEventWithCancel(buttons[0], Say("0"), "zero");
    auto first = base->AutoReleaseBackButtonDisable();
    auto second = base->AutoReleaseBackButtonDisable();
    first.reset();
    EXPECT_THAT(PressBack(), ElementsAre());
    second.reset();
    EXPECT_THAT(PressBack(), ElementsAre("0"));

    base->SetBackButtonEnabled(false);
    base->SetEventEnabled(false);
    test::Player::SetGate(nullptr);  // taps although the game is locked
    player.Tap("button0");
    EXPECT_THAT(said, ElementsAre("0"));
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    EXPECT_TRUE(UIManager::GetInstance()->BackButtonEnabled()) << "a restart forgets every lock";
    EXPECT_TRUE(UIManager::GetInstance()->EventEnabled());
}

TEST_F(Manager, TwoButtonsAtOnceAreOneTap) {
    for (int i = 0; i < 2; ++i) game()->SetButtonEvent(buttons[i], Say(std::to_string(i)));
    const auto toggle = MakePlace("toggle")->AddComponent<Toggle>();
    base->SetToggleEvent("", toggle, [this](const auto&, const UIEventParams& params) {
        said.push_back(std::any_cast<bool>(params[0]) ? "on" : "off");
        return true;
    });
    buttons[0]->Click();
    buttons[1]->Click();
    toggle->SetOn(true);
    buttons[0]->Click();
    EXPECT_THAT(said, ElementsAre("0", "on", "0"));
    player.Wait(0.1f);
    buttons[1]->Click();
    EXPECT_EQ(said.back(), "1");
}

TEST_F(Manager, AHandlerMayFailAndItsOwnerMayGo) {
    auto owner = New<Question>();
    int calls = 0;
    game()->SetButtonEvent(buttons[0], [&] {
        ++calls;
        throw InvalidOperationException("This handler is broken");
    });
    game()->SetButtonEvent(buttons[0], {owner, Say("owner")});
    buttons[0]->Click();
    buttons[0]->Click();
    owner.Reset();
    buttons[0]->Click();
    EXPECT_EQ(calls, 3);
    EXPECT_THAT(said, ElementsAre("owner", "owner"));
}

TEST_F(Manager, DialogsWaitBehindTheNewestAndAnswerForThemselves) {
    const auto outer = game()->WaitCreateAndOpenDialog_SelectInt({.Title = "outer"}, {}, canvas);
    const auto inner = game()->WaitCreateAndOpenDialog_SelectInt({.Title = "inner"}, {}, canvas);
    player.Wait(0.2f);
    EXPECT_FALSE(player.Sees("outer"));
    EXPECT_FALSE(outer.IsCompleted()) << "hidden is not answered";
    const auto dialog = base->GetDisplayDialog();
    dialog->InvokeCallback(DialogBase::CallbackType::Action, {DialogAction::Action_No});
    dialog->InvokeCallback(DialogBase::CallbackType::Action, {DialogAction::Action_Yes});  // while it closes
    player.WaitToSee("outer");
    EXPECT_EQ(inner.GetResult(), DialogAction::Action_No);
    player.PressBack();
    player.Wait(0.1f);
    EXPECT_EQ(outer.GetResult(), DialogAction::Action_Canceled);

    const auto lost = game()->WaitCreateAndOpenDialog_SelectInt({.Title = "lost"}, {}, canvas);
    base->DestroyAllDialog();
    player.Wait(0.1f);
    EXPECT_TRUE(lost.IsSucceeded());
    EXPECT_TRUE(base->BackButtonEnabled());
}

TEST_F(Manager, RootsAndPartsAreKnownByTheirNames) {
    const auto root = MakePlace("root"), other = MakePlace("root"), part = MakePlace("part");
    base->AddRootObject(root, part);
    base->AddRootObject(other);
    EXPECT_EQ(base->GetRootContent("root"), part);
    EXPECT_EQ(base->GetRootContent(), part);
    const auto parts = base->AddObject<UIPartsRoot>("part", part);
    EXPECT_EQ(base->GetPartsRoot("part"), parts);
    EXPECT_FALSE(base->AddObject("part", other));
    EXPECT_TRUE(parts->CollectChildComponent<Button>().empty());
    DestroyNow(root);
    player.Wait(0.1f);
    EXPECT_FALSE(base->GetRootContent());
    base->Initialize();
    player.Wait(0.1f);
    EXPECT_FALSE(part);
}

}  // namespace
}  // namespace game::ui
