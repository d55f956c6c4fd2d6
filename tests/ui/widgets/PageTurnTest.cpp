#include <gmock/gmock.h>

#include "assets/image/BannerManager.h"
#include "data/records/Notices.h"
#include "data/rows/CharacterRows.h"
#include "data/user/UserDataManager.h"
#include "platform/look/LayoutFile.h"
#include "platform/task/Waits.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/window/Input.h"
#include "tests/support/Sight.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UICarouselGachaBanner.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UISnapScrollPager.h"
#include "ui/widgets/UISnapScrollView.h"
#include "ui/widgets/UISnapScrollViewForInventory.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

constexpr std::string_view s_withPages =
    R"({"children": [{"field": "uiSnapScrollRect", "place": {"anchor": "fill"}}]})";

class PageTurns : public IconStage {
protected:
    template <class T>
    Ptr<T> Make(std::string_view layout = "{}") {
        const auto object = SceneObject::CreateInactive("Pages", canvas);
        Put(object, {200, 200}, {600, 400});
        object->AddComponent<Image>();
        const auto part = object->AddComponent<T>();
        if (const auto plain = object->GetComponent<IPlainWidget>()) plain->AddPlainParts();
        EXPECT_TRUE(ApplyLayout(layout, "pages", *object));
        FillEmptyReferences(*object);
        object->SetActive(true);
        return part;
    }
    void Swipe(float way) {
        player.Drag("Pages", {way, 0});
        player.Wait(0.1f);
    }
    PlacementIcons Crew(int count) {
        PlacementIcons models;
        for (int i = 0; i < count; ++i) {
            models.push_back(std::make_shared<data::UIPlacementIconModel>("", UIIconType::Character,
                                                                          "character_MossHare", 1, i % 7 + 1,
                                                                          i + 1, EnumElementType::Green));
            models.back()->UniqueId = "copy" + std::to_string(i);
        }
        return models;
    }
    Ptr<UIPlacementIconList> MakeList() {
        const auto list =
            Instantiate<UIPlacementIconList>("Prefabs/UI/Common/UI_Parts_PlacementIconList", canvas);
        Put(list->GetSceneObject(), {50, 200}, {980, 1240});
        return list;
    }
    void WaitForPages(const Ptr<UIPlacementIconList>& list) {
        player.WaitFor("the pages", [&] { return !list->IsUISetting(); });
        player.Wait(1.2f);
    }
};

TEST_F(PageTurns, ALongSwipeTurnsOnePageAndTheLastLeadsToTheFirst) {
    const auto pages = Make<UISnapScrollRect>();
    for (int i = 0; i < 3; ++i)
        SceneObject::Create("Page", pages->Content()->GetSceneObject())->AddComponent<Image>();
    std::vector<int> clicked;
    pages->OnClickPage = [&](int page) { clicked.push_back(page); };
    pages->Init(5, 7);
    EXPECT_EQ(pages->CurrentPage(), 0);
    pages->Init();
    EXPECT_EQ(pages->Content()->Width(), 1800);
    for (const auto& [way, page] : {std::pair{-80, 0}, {-160, 1}, {-160, 2}, {-160, 0}, {160, 2}}) {
        Swipe(way);
        EXPECT_EQ(pages->CurrentPage(), page) << way;
    }
    player.Wait(2);
    EXPECT_NEAR(pages->Content()->AnchoredPosition().x, -1200, 1);
    player.Tap("Pages");
    EXPECT_THAT(clicked, ElementsAre(2));

    PointerEvent drag;
    pages->OnBeginDrag(drag);
    pages->GetSceneObject()->SetActive(false);  // in the middle of it
    pages->GetSceneObject()->SetActive(true);
    pages->ChangePage(0);
    player.Wait(2);
    EXPECT_NEAR(pages->Content()->AnchoredPosition().x, 0, 1);
    pages->ChangePage(2);
    pages->SetDragEnable(false);
    EXPECT_NEAR(pages->Content()->AnchoredPosition().x, -1200, 1) << "it doesn't rest between two pages";
    Swipe(160);
    pages->GetSceneObject()->GetComponentInChildren<UISnapScrollPager>()->OnPagerButtonTapped(0);
    EXPECT_EQ(pages->CurrentPage(), 2);
}

TEST_F(PageTurns, PagesFitAWindowThatGetsItsSizeLater) {
    const auto pages = Make<UISnapScrollRect>();
    RectangleOf(*pages)->SetSize({-100, 400});
    pages->Init(3);
    RectangleOf(*pages)->SetSize({600, 400});
    player.Wait(2);
    EXPECT_EQ(pages->Content()->Width(), 1800);
    EXPECT_NEAR(pages->Content()->AnchoredPosition().x, 0, 1);
}

TEST_F(PageTurns, PagesTurnByThemselvesWhenNobodyTouchesThem) {
    const auto pages = Make<UISnapScrollRect>();
    pages->IsAutoScroll = true;
    pages->Init(2);
    player.Wait(9);
    Swipe(20);
    player.Wait(5);
    EXPECT_EQ(pages->CurrentPage(), 0) << "a touch postpones it";
    player.Wait(6.5f);
    EXPECT_EQ(pages->CurrentPage(), 1);
    player.Wait(10.5f);
    EXPECT_EQ(pages->CurrentPage(), 0);
}

TEST_F(PageTurns, AnInventoryHasThreePagesAtMost) {
    const auto list = MakeList();
    std::vector<int> tapped;
    list->OnSelected = [&](int index) { tapped.push_back(index); };
    list->Setup(false);
    list->SetData(Crew(130), "copy45");
    EXPECT_TRUE(list->IsUISetting());
    WaitForPages(list);
    EXPECT_EQ(list->CurrentPage(), 2);
    player.Tap("46");  // its level
    EXPECT_THAT(tapped, ElementsAre(45));

    const auto view = list->GetSceneObject()->GetComponentInChildren<UISnapScrollViewForInventory>();
    const auto rect = view->GetComponent<UISnapScrollRect>();
    const auto shownPages = [&] {
        std::vector<int> pages;
        for (const auto& panel :
             view->GetSceneObject()->GetComponentsInChildren<UISnapScrollPanelForInventory>())
            pages.push_back(panel->PanelIndex());
        std::ranges::sort(pages);
        return pages;
    };
    for (const int page : {3, 4, 5, 6, 5, 0, 1}) {  // faster than they fill
        rect->ChangePage(page);
        player.Wait(0.03f);
        EXPECT_LE(shownPages().size(), 3u);
    }
    WaitForPages(list);
    EXPECT_THAT(shownPages(), ElementsAre(0, 1, 2));
    std::set<SceneObject*> icons;
    for (int i = 0; i < 60; ++i) icons.insert(view->GetIcon(i)->GetSceneObject().Get());
    EXPECT_EQ(icons.size(), 60u) << "no icon twice";
    EXPECT_FALSE(view->GetIcon(100));

    list->SetData(Crew(25), 1);
    WaitForPages(list);
    EXPECT_THAT(shownPages(), ElementsAre(0, 1));
    EXPECT_TRUE(player.Sees("25"));
    EXPECT_FALSE(player.Sees("36")) << "the last page has only five";
    list->SetData({});
    player.Wait(0.2f);
    EXPECT_TRUE(shownPages().empty());
}

TEST_F(PageTurns, IconsThatLeftTheWindowComeBackAfterAShortSwipe) {
    const auto list = MakeList();
    list->Setup(false);
    list->SetData(Crew(60), 0);
    WaitForPages(list);
    const auto icon = list->GetCellRt(0)->GetSceneObject();
    EXPECT_TRUE(IsOn(icon, "Base"));
    player.Drag("snapScrollView", {-95, 0});
    player.Wait(1);
    EXPECT_EQ(list->CurrentPage(), 0);
    EXPECT_TRUE(IsOn(icon, "Base"));
    player.Drag("snapScrollView", {-200, 0});
    player.Wait(1);
    EXPECT_FALSE(IsOn(icon, "Base")) << "it isn't drawn";
}

TEST_F(PageTurns, ADragTakesTheIconThatWasPressed) {
    const auto list = MakeList();
    list->Setup(false);
    list->SetData(Crew(20), 0);
    WaitForPages(list);
    std::vector<int> dragged;
    list->OnItemDragEvent = [&](bool dragging, int index, const auto&) {
        if (dragging) dragged.push_back(index);
    };
    const auto placeOf = [&](int index) {
        return ::test::Screenful().Look(*list->GetCellRt(index)->GetSceneObject()).middle;
    };
    const auto flick = [&](Vector2 from, Vector2 to) {  // faster than a frame
        Input::TouchDown(0, from);
        Input::TouchMove(0, to);
        player.Wait(0.1f);
        Input::TouchUp(0, to);
        player.Wait(0.2f);
    };
    flick(placeOf(6), placeOf(0));
    player.Tap("3");
    flick((placeOf(0) + placeOf(1)) / 2, placeOf(1));
    EXPECT_THAT(dragged, ElementsAre(6, -1)) << "between two icons nobody is pressed, nor the last one again";
}

TEST_F(PageTurns, AListChangesItsEntriesAndKeepsTheChanges) {
    const auto list = MakeList();
    list->Setup(false);
    const auto crew = Crew(25);
    list->SetData(crew, 0);
    WaitForPages(list);
    list->SetSelect(0, true);
    list->SetCheck(1, true, false);
    list->SetFavorite(2, true);
    list->SetNewBadge(3, true);
    list->SetViewDetail(4, true);
    list->SetSelect(99, true);
    EXPECT_TRUE(list->HasNewBadge());
    EXPECT_TRUE(crew[0]->IsUsed && crew[0]->IsSelected && crew[1]->IsChecked && crew[2]->Favorite);
    const auto marks = [&](int index) {
        std::string seen;
        for (const auto* name :
             {"tapMask", "selectedFrame", "selectedDetailFrame", "checkMark", "favorite", "newBadge"})
            seen += IsOn(list->GetCellRt(index)->GetSceneObject(), name) ? '1' : '0';
        return seen;
    };
    EXPECT_EQ(marks(0), "110000");
    EXPECT_EQ(marks(1), "000100");
    EXPECT_EQ(marks(2), "000010");
    EXPECT_EQ(marks(3), "000001");
    EXPECT_EQ(marks(4), "101000");

    data::Character row;
    const data::UIPlacementIconModel model(row, 1, 1, 5'000'000'000, 12345, 2, 3, 4, 5, EnumElementType::Red,
                                           false);
    EXPECT_THAT(UIPlacementIconList::GetStatusText(model, SortType::Attack), testing::EndsWith(">12,345"));
    EXPECT_THAT(UIPlacementIconList::GetStatusText(model, SortType::HP), testing::EndsWith(">5,000,000,000"));
    EXPECT_EQ(UIPlacementIconList::GetStatusText(model, SortType::Level), "");
}

TEST_F(PageTurns, AScrollingListUsesItsIconsAgainWithoutTraces) {
    const auto list = SceneObject::CreateInactive("List", canvas)->AddComponent<UIPlacementIconList>();
    FillEmptyReferences(*list->GetSceneObject());
    const auto view = list->GetSceneObject()->GetComponentInChildren<RZUICollectionView>(true);
    Put(list->GetSceneObject(), {100, 100}, {300, 600});
    Put(view->GetSceneObject(), {0, 0}, {300, 600});
    list->GetSceneObject()->SetActive(true);
    auto& player_ = data::UserDataManager::GetInstance()->UserCharacterData;
    player_.Add(data::UserCharacter::Create("hare", 2, "copy1", 5, EnumElementType::Red));

    std::vector<std::string> held;
    std::vector<int> tapped;
    list->OnLongTapPlacementIcon = [&](auto, const auto& id) { held.push_back(id); };
    list->OnSelected = [&](int index) { tapped.push_back(index); };
    list->Setup(false);
    auto crew = Crew(2);
    crew[0]->IsShowAmount = true;
    crew[0]->Amount = 77;
    list->SetData(crew, 0);
    player.Wait(0.5f);
    EXPECT_TRUE(list->IsUISetting()) << "there are no pages to wait for";
    const auto icon = [&](int index) { return list->GetCellFromCollectionView(index)->GetSceneObject(); };
    EXPECT_TRUE(IsOn(icon(0), "amountText"));
    for (int i : {0, 1}) Cast<UIPlacementIcon>(list->GetCellFromCollectionView(i))->OnLongPressed();
    EXPECT_THAT(held, ElementsAre("copy1")) << "the player has no other";

    std::swap(crew[0], crew[1]);
    list->SetData(crew, 0);
    player.Wait(0.5f);
    EXPECT_FALSE(IsOn(icon(0), "amountText"));
    list->SetData({}, 0);
    player.Wait(0.2f);
    EXPECT_FALSE(list->GetCellFromCollectionView(0));
}

struct Item final : Object, Implements<IUISnapScrollViewDataSource> {};

TEST_F(PageTurns, CellsStandSoManyToAPage) {
    const auto view = Make<UISnapScrollView>(s_withPages);
    std::vector<Ref<Item>> items;
    std::vector<Ptr<IUISnapScrollViewDataSource>> data;
    for (int i = 0; i < 7; ++i) data.push_back(items.emplace_back(New<Item>()));
    std::vector<int> tapped;
    view->OnSelected = [&](int index) { tapped.push_back(index); };
    view->Setup(data);
    const auto cells = view->Setup(data);
    const auto rect = view->GetSceneObject()->GetComponentInChildren<UISnapScrollRect>(true);
    EXPECT_EQ(rect->Content()->GetSceneObject()->ChildCount(), 2u) << "six and one, also the second time";
    EXPECT_EQ(rect->Content()->Width(), 1200);
    cells[4]->GetSceneObject()->GetComponentInChildren<Button>(true)->Click();
    EXPECT_THAT(tapped, ElementsAre(4));
}

// Every banner is the same picture.
struct Banners final : Object, Implements<assets::IBannerSource> {
    std::vector<std::string> asked;
    assets::AssetReferenceRef picture =
        std::make_shared<assets::AssetReference>("banner", New<Texture>(Bitmap(40, 20, Color::Red)), nullptr);

    bool IsInMemoryCached(const std::string&) const override { return true; }
    Task<assets::AssetReferenceRef> GetBanner(CancellationToken, std::string path,
                                              assets::LoadProgress) override {
        asked.push_back(path);
        co_await wait::Yield();
        co_return picture;
    }
    Task<assets::AssetReferenceRef> GetDungeonScreenshot(CancellationToken, std::string,
                                                         assets::LoadProgress) override {
        co_return nullptr;
    }
};

TEST_F(PageTurns, BannersTurnAndTellWhichWasTapped) {
    const auto view =
        Instantiate<UIBannerSnapScrollView>("Prefabs/UI/Common/UI_Parts_BannerSnapScrollView", canvas);
    Put(view->GetSceneObject(), {50, 200}, {980, 340});
    const auto rect = view->GetSceneObject()->GetComponentInChildren<UISnapScrollRect>(true);
    const auto source = New<Banners>();
    std::vector<std::string> tapped;
    view->OnClickBanner = [&](const auto& banner) { tapped.push_back(banner.Id); };
    view->SetUp();
    view->SetUpCells(std::vector<IGachaBannerViewModel>{{"shell.png", "Shells"}}, source);
    rect->OnClickPage(0);  // has no banner to tell of
    view->SetUpCells(std::vector<data::Banner>{{.Id = "a"}, {.Id = "b"}, {.Id = "c"}}, source);
    EXPECT_EQ(rect->Content()->GetSceneObject()->ChildCount(), 3u);
    player.Wait(10.5f);
    rect->OnClickPage(rect->CurrentPage());
    EXPECT_THAT(tapped, ElementsAre("b"));
    view->RemovePage(5);
    view->RemovePage(0);
    player.Wait(0.1f);
    EXPECT_EQ(rect->Content()->GetSceneObject()->ChildCount(), 2u);
}

TEST_F(PageTurns, TheCarouselShowsTheTitleWithItsBanner) {
    const auto carousel =
        Instantiate<UICarouselGachaBanner>("Prefabs/UI/Common/UI_Parts_CarouselGachaBanner", canvas);
    Put(carousel->GetSceneObject(), {20, 200}, {1040, 640});
    const auto source = New<Banners>();
    int next = 0;
    carousel->OnRightButtonClicked = [&] { ++next; };
    carousel->Init();
    carousel->SetUpCells({}, source);
    EXPECT_FALSE(player.Sees("centerBanner"));
    carousel->SetUpCells({{"a.png", "Summer shells"}, {"b.png", "Star shells"}, {"", "Lost"}}, source);
    EXPECT_FALSE(player.Sees("Summer shells")) << "its picture isn't there yet";
    player.WaitToSee("Summer shells");
    player.Tap("rightButton");
    EXPECT_EQ(next, 1);
    const auto swipe = carousel->PlaySwipeNext();
    player.Wait(0.5f);
    EXPECT_TRUE(swipe.IsCompleted());
    carousel->ChangePage(1);
    player.WaitToSee("Star shells");
    EXPECT_EQ(source->asked.size(), 2u);
    carousel->ChangePage(2);
    player.Wait(0.5f);
    EXPECT_FALSE(player.Sees("Lost")) << "it has no picture to wait for";
    EXPECT_TRUE(player.Sees("loading"));
    for (int i : {9, 0, 0, 0}) carousel->RemovePage(i);
    EXPECT_FALSE(player.Sees("centerBanner"));
}

}  // namespace
}  // namespace game::ui
