#include <gmock/gmock.h>

#include "framework/core/TimeEx.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "tests/ui/UIStage.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UISnapScrollPager.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class Buttons : public PaintedStage {
protected:
    Buttons() {
        TimeEx::SetGameTimeFunc([] { return false; });
    }

    template <class T = ExButton>
    Ptr<T> MakeButton(const std::string& name) {
        const auto object = MakePlace(name);
        object->AddComponent<Image>();
        object->AddComponent<Animator>();
        return object->AddComponent<T>();
    }
    static std::string StateOf(const Ptr<Button>& button) {
        for (const char* state : {"Normal", "Pressed", "Disabled", "DisabledPressed", "NormalOn", "OfftoOn",
                                  "ReleaseOn", "OntoOff", "NormalOff"}) {
            if (button->GetComponent<Animator>()->CurrentState().IsName(state)) return state;
        }
        return "";
    }
    std::vector<std::string> said;
};

TEST_F(Buttons, TellOfALongPressOnce) {
    const auto button = MakeButton("button");
    button->OnDown().Subscribe([this] { said.push_back("down"); });
    button->OnLongPressed().Subscribe([this] { said.push_back("long"); });
    button->OnClickUp().Subscribe([this] { said.push_back("up"); });
    player.Wait(0.1f);
    player.Hold("button", 0.8f);
    EXPECT_THAT(said, ElementsAre("down", "long", "up"));
    player.Wait(0.2f);
    player.Tap("button");
    EXPECT_THAT(said, ElementsAre("down", "long", "up", "down", "up"));
    button->SetInteractable(false);
    button->OnPointerDown(*New<PointerEvent>());
    EXPECT_EQ(said.size(), 5u);
}

TEST_F(Buttons, SwitchedOffWhileHeldTheyCanBePressedAgain) {
    const auto button = MakeButton("button");
    int downs = 0;
    button->OnDown().Subscribe([&] { ++downs; });
    player.Wait(0.1f);
    const auto finger = New<PointerEvent>();
    button->OnPointerDown(*finger);
    button->SetInteractable(false);
    button->OnPointerUp(*finger);
    button->SetInteractable(true);
    EXPECT_EQ(StateOf(button), "Normal");
    button->OnPointerDown(*finger);
    button->GetSceneObject()->SetActive(false);
    button->GetSceneObject()->SetActive(true);
    player.Wait(0.1f);
    player.Tap("button");
    EXPECT_EQ(downs, 3);
}

TEST_F(Buttons, GreyedOutTheyLookDisabledAndStillWork) {
    const auto button = MakeButton("button")->GetSceneObject()->AddComponent<UIButton>();
    button->SetButtonEvent([this] { said.push_back("old"); });
    button->SetButtonEvent([this] { said.push_back("new"); });
    button->SetGrayOut(true);
    EXPECT_EQ(StateOf(button->Button()), "Disabled");
    player.Tap("button");
    EXPECT_THAT(said, ElementsAre("new"));
    button->SetGrayOut(false);
    EXPECT_EQ(StateOf(button->Button()), "Normal");
}

TEST_F(Buttons, ASwitchShowsWhatItBecomes) {
    const auto button = MakeButton<ExSwitchButton>("switch");
    button->Setup(false);
    EXPECT_EQ(StateOf(button), "NormalOff");
    button->ChangeState(true);
    EXPECT_EQ(StateOf(button), "OfftoOn");
    button->ChangeState(true, false, false);
    EXPECT_EQ(StateOf(button), "OfftoOn");
    button->ChangeState(true);
    EXPECT_EQ(StateOf(button), "ReleaseOn");
    button->ChangeState(false);
    EXPECT_EQ(StateOf(button), "OntoOff");
}

TEST_F(Buttons, TouchesComeBackWithTheLastActivity) {
    const auto layers = New<StageLayers>(canvas);
    const auto taps = New<TapInterrupter>();
    taps->TapArea = Ptr<ITapGuard>(layers);
    const auto control = New<ScreenInteractionControl>();
    control->Interrupter = Ptr<ITapInterrupter>(taps);
    SetUnobservedFailureHandler([](std::exception_ptr) {});
    const auto fail = []() -> Task<> {
        co_await wait::Yield();
        throw InvalidOperationException("It went wrong");
    };
    AsyncFlow::Run(AsyncFlow::TaskFunction(fail), control);
    auto lock = control->Lock();
    EXPECT_EQ(layers->guards, 2);
    player.Wait(0.1f);
    EXPECT_EQ(layers->guards, 1);
    lock.reset();
    control->ActivityEnd();
    EXPECT_EQ(layers->guards, 0);
    SetUnobservedFailureHandler(nullptr);
}

TEST_F(Buttons, TabsTellWhatIsWantedAndTheScreenDecides) {
    const auto tabs = Instantiate<UIGroupTab>("Tests/Tabs", canvas);
    ASSERT_TRUE(tabs && tabs->Setup());
    tabs->Init(0);
    int wanted = -1;
    tabs->OnSelected = [&](int index) { wanted = index; };
    tabs->Buttons()[0]->Click();
    EXPECT_EQ(wanted, -1) << "it is open";
    player.Wait(0.1f);
    tabs->Buttons()[1]->Click();
    EXPECT_EQ(wanted, 1);
    EXPECT_EQ(tabs->CurrentIndex(), 0);
    tabs->Change(1, true);
    EXPECT_EQ(tabs->CurrentIndex(), 1);
}
const Template<UIGroupTab> s_tabs{"Tests/Tabs"};

TEST_F(Buttons, ManyPagesHaveFewDots) {
    const auto pager = Instantiate<UISnapScrollPager>("Tests/Pager", canvas);
    ASSERT_TRUE(pager);
    const auto seen = [&] {
        player.Wait(0.2f);
        int count = 0, lit = -1, at = 0;
        for (const auto& dot : pager->GetSceneObject()->GetComponentsInChildren<UISnapScrollPagerDot>()) {
            ++count;
            if (dot->IsEnable()) lit = at;
            ++at;
        }
        return std::pair(count, lit);
    };
    pager->CreateDots(3);
    pager->SetPage(1);
    EXPECT_EQ(seen(), std::pair(3, 1));
    pager->CreateDots(30);
    pager->SetPage(15);
    EXPECT_EQ(seen().first, 22);
    pager->SetPage(29);
    EXPECT_EQ(seen().second, seen().first - 1);
    pager->CreateDots(1);
    EXPECT_EQ(seen().first, 0);
}
const Template<UISnapScrollPager> s_pager{"Tests/Pager"};

TEST_F(Buttons, ATimelineEndsInAnyCase) {
    const auto object = MakePlace("Timeline");
    const auto director = object->AddComponent<Timeline>();
    director->SetAsset(New<TimelineAsset>(TimelineData{.duration = 100}));
    CancellationTokenSource skip, leave;
    const auto skipped = TimelineHelper::PlayTimeline(director, skip.Token());
    player.Wait(0.1f);
    skip.Cancel();
    player.Wait(0.1f);
    EXPECT_TRUE(skipped.IsSucceeded());
    EXPECT_GE(director->Time(), 99);
    director->SetTime(0);
    const auto left = TimelineHelper::PlayTimeline(director, skip.Token(), false, leave.Token());
    leave.Cancel();
    player.Wait(0.1f);
    EXPECT_TRUE(left.IsSucceeded());
    EXPECT_LT(director->Time(), 99);
    object->SetActive(false);
    EXPECT_TRUE(TimelineHelper::PlayTimeline(director, {}).IsSucceeded()) << "hidden, it never stops";
    object->SetActive(true);
    const auto lost = TimelineHelper::PlayTimeline(director, {});
    DestroyNow(object);
    player.Wait(0.1f);
    EXPECT_TRUE(lost.IsSucceeded());
}

}  // namespace
}  // namespace game::ui
