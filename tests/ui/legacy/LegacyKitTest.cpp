/*
 * Covers the older kit of view controllers and widgets: a navigation stack, tabs, paging, safe
 * areas, view bundles and clips. The controller tests use pages that write their appearing and
 * disappearing into a shared log, which is then compared as a whole, so a missing, doubled or
 * misplaced call shows. Widgets are built from bare objects with their empty references filled in.
 * Files that a game build would bring are served from memory.
 */
#include <gmock/gmock.h>

#include "platform/animation/Callable.h"
#include "platform/content/ContentFiles.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"
#include "tests/ui/UIStage.h"
#include "ui/legacy/UIPageView.h"
#include "ui/legacy/UITab.h"
#include "ui/legacy/UIViewBundle.h"
#include "ui/legacy/Widgets.h"

namespace game::ui::legacy {
namespace {

using testing::ElementsAre;

std::vector<std::string> s_log;
int s_loads = 0;  // of pages

// A controller that logs each step of its appearance under its own name and counts how often its
// view is loaded.
class Page final : public UIViewControllerOf<UIView> {
public:
    explicit Page(std::string name) : _name(std::move(name)) {}

protected:
    void ViewDidLoad() override {
        // The title is set on loading, so the bar can show it once the page is on top.
        NavigationItem->SetTitle(_name);
        ++s_loads;
    }
    void ViewWillAppear(bool) override { s_log.push_back(_name + " will appear"); }
    void ViewDidAppear() override { s_log.push_back(_name + " did appear"); }
    void ViewWillDisappear(bool) override { s_log.push_back(_name + " will disappear"); }
    void ViewDidDisappear() override { s_log.push_back(_name + " did disappear"); }

private:
    std::string _name;
};

class LegacyKit : public UIStage {
protected:
    LegacyKit() {
        // Both are static and outlive a test, so each test starts by clearing them.
        s_log.clear();
        s_loads = 0;
    }

    // With a plain part for each field.
    template <class T>
    Ptr<T> Make() {
        // The object stays inactive until its references are filled; otherwise the component would
        // wake up with empty fields.
        const auto object = SceneObject::CreateInactive("Part", canvas);
        const auto part = object->AddComponent<T>();
        FillEmptyReferences(*object);
        object->SetActive(true);
        return part;
    }
};

TEST_F(LegacyKit, TheBarTellsOfTheTopOfTheStack) {
    const auto stack = New<UINavigationController>();
    const auto bar = stack->ActualView()->NavigationBar();
    const auto first = New<Page>("first"), second = New<Page>("second"), third = New<Page>("third");
    stack->Push(first);
    EXPECT_FALSE(bar->BackButtonActive());
    stack->Push(second);
    stack->Push(third);
    EXPECT_EQ(bar->Title(), "third");
    // The bar must follow a change made while the page is already on top, not just read the title
    // on a push.
    third->NavigationItem->SetTitle("new");
    EXPECT_EQ(bar->Title(), "new");

    bool isDone = false;
    // Takes a page out of the middle of the stack: its view is unloaded and the callback has run
    // by the time the call returns, while the top stays the same.
    second->Dismiss(true, [&] { isDone = true; });
    EXPECT_TRUE(isDone);
    EXPECT_FALSE(second->IsViewLoaded());
    EXPECT_EQ(stack->TopViewController(), third);
    s_log.clear();
    bar->BackButtonOnClickEvent().Raise();
    // Only the first press counts. The log holds one change, from third straight to first, because
    // second has already left the stack.
    bar->BackButtonOnClickEvent().Raise();  // in the same frame
    EXPECT_THAT(s_log, ElementsAre("third will disappear", "third did disappear", "first will appear",
                                   "first did appear"));
    EXPECT_EQ(bar->Title(), "first");
    EXPECT_FALSE(bar->BackButtonActive());
    EXPECT_TRUE(stack->ActualView()->UserInteraction());
    stack->UnloadView();
}

TEST_F(LegacyKit, ATapOnATabChangesTheScreen) {
    const auto tabs = New<UITabController>();
    const auto a = New<Page>("a"), b = New<Page>("b");
    tabs->SetViewControllers({a, b});
    // Setting the controllers has already shown the first tab, which the log should not contain.
    s_log.clear();
    const auto bar = tabs->ActualView()->TabBar();
    bar->ButtonItems()[1]->GetButton()->Click();
    EXPECT_THAT(s_log, ElementsAre("a will disappear", "a did disappear", "b will appear", "b did appear"));
    EXPECT_TRUE(a->View()->Hidden());
    EXPECT_FALSE(b->View()->Hidden());
    // The second tap comes in a frame of its own, so it is the selection that makes it do nothing.
    FrameLoop::RunFrames(1);
    bar->ButtonItems()[1]->GetButton()->Click();
    EXPECT_EQ(s_log.size(), 4u) << "the selected one";
    tabs->UnloadView();
}

TEST_F(LegacyKit, AControllerWhoseViewIsDestroyedLeavesItsFamily) {
    const auto parent = New<Page>("parent"), child = New<Page>("child");
    // Asking for the view loads it. Neither page is shown by this, so the log stays empty until
    // the destruction.
    parent->View();
    child->View();
    parent->AddChild(child);
    // The child's view goes down with the parent's. In each phase the parent is told before the
    // child, and both hear the first phase before either hears the second.
    DestroyNow(parent->View()->GetSceneObject());
    EXPECT_FALSE(parent->IsViewLoaded() || child->IsViewLoaded());
    EXPECT_FALSE(child->Parent);
    EXPECT_THAT(s_log, ElementsAre("parent will disappear", "child will disappear", "parent did disappear",
                                   "child did disappear"));
}

TEST_F(LegacyKit, APageWhoseViewIsDestroyedIsPoppedWithoutANewView) {
    const auto stack = New<UINavigationController>();
    const auto first = New<Page>("first"), second = New<Page>("second");
    stack->Push(first);
    stack->Push(second);
    DestroyNow(second->View()->GetSceneObject());
    // One load for each page. Popping must not ask the destroyed page for its view, since that
    // would load a new one and make it 3.
    EXPECT_EQ(s_loads, 2);
    EXPECT_FALSE(second->IsViewLoaded());
    EXPECT_EQ(stack->TopViewController(), first);
    EXPECT_TRUE(first->View()->GetSceneObject()->IsActiveInHierarchy());
    stack->UnloadView();
}

TEST_F(LegacyKit, ButtonsThatOutliveTheirTabBarDoNothing) {
    const auto bar = Ref<UITabBar>::Share(Make<UITabBar>());
    bar->SetItems({New<UITabItem>("a")});
    int taps = 0;
    bar->ItemTapEvent().Subscribe([&](int) { ++taps; });
    // Held past the life of the bar, so that its button can still be clicked afterwards.
    const auto button = bar->ButtonItems().front();
    button->GetButton()->Click();
    FrameLoop::RunFrames(1);
    DestroyNow(bar);
    button->GetButton()->Click();
    // The one tap is from before the destruction; the click after it must not reach the
    // subscriber.
    EXPECT_EQ(taps, 1);
}

TEST_F(LegacyKit, AGestureMovesAtMostOnePage) {
    const auto pages = Make<UIPageView>();
    const auto rectangle = RectangleOf(*pages);
    rectangle->SetSizeDelta({400, 400});
    for (const auto name : {"viewport", "content"})
        RectangleOf(*pages->GetSceneObject()->Find(name))->SetSizeDelta({400, 400});
    // Gives the drag a surface to hit.
    pages->GetSceneObject()->AddComponent<Image>();
    for (int i = 0; i < 3; ++i) pages->LayoutView(i, SceneObject::Create("Page")->AddComponent<UIView>());

    // The cases run on from one another, with pages 400 wide. A slow drag of 160 is less than half
    // and springs back, while 240 turns the page. A quick flick of 60 turns one page too, but not
    // past the last. Even 390 to the right goes back by one only.
    const struct {
        float way, seconds;
        int page;
    } cases[] = {{-160, 2, 0}, {-240, 2, 1}, {-60, 0.05f, 2}, {-60, 0.05f, 2}, {390, 2, 1}};
    for (const auto& [way, seconds, page] : cases) {
        player.Drag("Part", {way, 0}, seconds);
        // Time for the page to settle after the release.
        player.Wait(0.5f);
        EXPECT_FLOAT_EQ(pages->PagePosition(), static_cast<float>(page)) << way;
    }
}

TEST_F(LegacyKit, DotsFollowTheNumberOfPages) {
    const auto dots = Make<UIPageControl>();
    dots->SetCurrentPage(-1);  // no page yet
    dots->SetNumberOfPages(5);
    dots->SetCurrentPage(-1);
    // Numbers wrap around: -1 of 5 pages is the last one, 4.
    EXPECT_EQ(dots->CurrentPage(), 4);
    dots->SetNumberOfPages(3);
    // The current page is wrapped, not clamped, when pages go away: 4 modulo 3 is 1.
    EXPECT_EQ(dots->CurrentPage(), 1);
}

TEST_F(LegacyKit, ASafeAreaLeavesTheNotchFree) {
    Screen::SetInsets(0, 0, 72, 36);
    const auto part = SceneObject::Create("Safe", canvas)->AddComponent<SafeAreaLayout>();
    const auto rectangle = RectangleOf(*part);
    // The insets are 72 at the top and 36 at the bottom. On a height of 720 that leaves 1 - 72 /
    // 720 = 0.9 and 36 / 720 = 0.05.
    EXPECT_FLOAT_EQ(rectangle->AnchorMax().y, 0.9f);
    EXPECT_FLOAT_EQ(rectangle->AnchorMin().y, 0.05f);
    // The insets are global and would shift the layouts of later tests.
    Screen::SetInsets(0, 0, 0, 0);
}

// Both the screen and the resolver of its safe area, with round sizes that make the anchors easy
// to work out.
struct FoldingScreen final : Object, Implements<IUIScreen, ISafeAreaResolver> {
    float width() const override { return 200; }
    float height() const override { return 100; }
    Rect GetSafeArea() const override { return {20, 0, 100, 50}; }
};

TEST_F(LegacyKit, ASafeAreaMayBeThatOfAnotherScreen) {
    const auto part = SceneObject::Create("Safe", canvas)->AddComponent<SafeAreaLayout>();
    const auto other = New<FoldingScreen>();
    part->SetScreen(other);
    part->SetResolver(other);
    part->UpdateSafeArea();
    EXPECT_EQ(RectangleOf(*part)->AnchorMin(), Vector2(0.1f, 0));
    // The far corner is the start plus the size, as a share of the screen: (20 + 100) / 200 = 0.6
    // and 50 / 100 = 0.5.
    EXPECT_EQ(RectangleOf(*part)->AnchorMax(), Vector2(0.6f, 0.5f));
}

// What a build of the game brings along.
struct KitFiles final : Object, Implements<IContentFiles> {
    // Knows two paths; for any other it returns nullopt, which means no such file and not an empty
    // one.
    std::optional<Bytes> ReadFile(const std::string& path) override {
        std::string_view text;
        if (path == "UI/UIViewRepository.json") text = R"({"components": ["Kit/Other", "Kit/Card"]})";
        if (path == "Kit/Grow.anim")
            text = R"({"length": 1, "curves": [{"property": "alpha", "keys": [[0, 0], [1, 1]]}]})";
        if (text.empty()) return std::nullopt;
        return Bytes(text.begin(), text.end());
    }
};
const Template<UIView> s_card{"Kit/Card"};

TEST_F(LegacyKit, ABundleMakesTheViewsOfItsRepository) {
    const auto files = New<KitFiles>();
    ContentFiles::Add(files);
    // No repository is served for the second bundle, so its search finds an empty path instead of
    // throwing.
    UIViewBundle bundle, unknown(UIViewBundleMode::ContentCatalog, "Nowhere");
    const auto view = bundle.InstantiateView("Card");
    EXPECT_TRUE(view->GetComponent<UIView>());
    EXPECT_EQ(unknown.FindView("Card"), "");
    try {
        // The beginning of a name is not enough: Car must not find Kit/Card, and the message names
        // what was asked for.
        bundle.InstantiateView("Car");
        FAIL();
    } catch (const Exception& error) {
        EXPECT_STREQ(error.what(), "UIViewAsset : Car is not found.");
    }
}

TEST_F(LegacyKit, AClipOfTheTemplateKeepsStepWithPhysics) {
    const auto files = New<KitFiles>();
    ContentFiles::Add(files);
    const auto object = SceneObject::CreateInactive("Clip", canvas);
    const auto group = object->AddComponent<CanvasGroup>();
    const auto animation = object->AddComponent<UIAnimation>();
    // Fills the fields by name, as a template would. The casts are unchecked, so each name must
    // belong to a field of exactly that type.
    for (auto* member = animation->FirstMember(); member; member = member->Next()) {
        auto& field = static_cast<SerializedField&>(*member);
        // The path goes without its extension; the file is served as Kit/Grow.anim.
        if (field.Name() == "animationClip") *static_cast<std::string*>(field.Value()) = "Kit/Grow";
        if (field.Name() == "animatePhysics" || field.Name() == "playAutomatically")
            *static_cast<bool*>(field.Value()) = true;
    }
    // The fields must be set before this, because activation is what starts the clip.
    object->SetActive(true);
    EXPECT_TRUE(animation->IsPlaying());
    FrameLoop::RunFrames(7, 0.033f);
    // Alpha grows from 0 to 1 in one second, so it equals the time played. Divided by the fixed
    // step it must be a whole number, although the frames of 0.033 seconds are not.
    const float steps = group->Alpha() / Time::FixedDelta();
    EXPECT_GT(steps, 5);
    EXPECT_NEAR(steps, std::round(steps), 0.01f);
    player.Wait(1);
    EXPECT_FALSE(animation->IsPlaying());
}

TEST_F(LegacyKit, AClipTellsOfItsEnd) {
    const auto animation = SceneObject::Create("Clip", canvas)->AddComponent<UIAnimation>();
    int plays = 0, ends = 0;
    animation->OnPlay = [&] { ++plays; };
    animation->OnDone = [&] { ++ends; };
    animation->SetAnimationClip(New<AnimationClip>(AnimationData{.length = 0.2f}));
    // Each wait outlasts the clip of 0.2 seconds, so the second Play starts after the first has
    // ended.
    for (int i = 0; i < 2; ++i) {
        animation->Play();
        player.Wait(0.5f);
    }
    // Both counts in one number: two plays and two ends give 2 * 10 + 2.
    EXPECT_EQ(plays * 10 + ends, 22);
}

}  // namespace
}  // namespace game::ui::legacy
