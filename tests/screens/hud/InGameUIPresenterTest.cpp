#include "screens/hud/InGameUIPresenters.h"

#include "data/master/EnemyAccessors.h"
#include "data/rows/DungeonObjectRows.h"
#include "platform/container/Container.h"
#include "tests/screens/hud/HudStage.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::screens {
namespace {

// What a battle's scene has around its display.
class TestScene final : public Object, public Implements<ui::IUILockRegister, ui::IUILayerSafeAreaRoot> {
public:
    class Place final : public ui::IUISafeRootHolder {
    public:
        explicit Place(Ptr<SceneObject> root) : _root(std::move(root)) {}
        Ptr<SceneObject> Root() const override { return _root; }
        Ptr<SceneObject> UnsafeRoot() const override { return _root; }
        void Dispose() override {}

    private:
        Ptr<SceneObject> _root;
    };
    ui::UISafeRootHolderRef RequestPostCanvasSafeRoot() override { return std::make_shared<Place>(root); }
    ui::UISafeRootHolderRef RequestCanvasSafeRoot() override { return std::make_shared<Place>(root); }

    void RegisterGlobalUI(Items<ui::IGlobalMenuItemLockable>) override {}
    void RegisterHeader(Ptr<ui::ILockable>, Ptr<ui::ILockable>) override {}
    void RegisterContents(Items<ui::IHomeContentsLockable>) override {}
    void RegisterBattle(Ptr<ui::ILockable> battleMenu, Ptr<ui::ILockable> battleAuto,
                        Ptr<ui::ILockable> battleRetire) override {
        locks = {battleMenu, battleAuto, battleRetire};
    }
    void RegisterWorldMap(Ptr<ui::ILockable>) override {}
    void RegisterDungeonLabel(Ptr<ui::ILockable>) override {}

    Ptr<SceneObject> root;
    std::vector<Ptr<ui::ILockable>> locks;
};

class DisplayOfABattle : public HudStage {
protected:
    DisplayOfABattle() {
        scene->root = canvas;
        data::Master<data::SurveyPointGradeMasterData>().SetAll(
            {Grade("b", 30), Grade("c", 80), Grade("a", 0)});
        container->BindInterfaces<HudResources>().Instance(Ptr<HudResources>(resources));
        container->BindInterfaces<TestScene>().Instance(Ptr<TestScene>(scene));
        container->BindWithInterfaces<battle::InGameTimer, battle::InGameTimeLimitTimer>().Cached();
        container->BindWithInterfaces<VirtualPad>().Cached();
        container->Bind<data::MstSurveyPointGrade>().Cached();
    }
    static data::SurveyPointGrade Grade(std::string id, int points) {
        data::SurveyPointGrade grade;
        grade.Id = std::move(id);
        grade.SurveyPoint = points;
        return grade;
    }
    template <class T>
    Ref<T> Make() {
        auto presenter = container->Make<T>();
        presenter->Initialization();
        presenter->PlayStartInUpper();
        player.Wait(0.5f);
        return presenter;
    }

    Ref<Container> container = New<Container>("Test");
    Ref<TestScene> scene = New<TestScene>();
};

TEST_F(DisplayOfABattle, OfADungeonCountsPointsAndObeysTheTutorials) {
    const auto presenter = Make<InGameUIAdventurePresenter>();
    container->Resolve<battle::IInGameTimeLimitTimer>()->Setup(102);
    presenter->SetupTimer();
    presenter->SetAcquiredSurveyPoint(34);
    presenter->EnableCloud(true);
    int menus = 0;
    presenter->SetOnOpenMenuInfo([&] { ++menus; });
    presenter->SetOnClickAutoButton([] { return true; });
    player.Wait(2);
    EXPECT_TRUE(player.Sees("34") && player.Sees("01:42") && player.Sees("Fog"));
    EXPECT_FALSE(player.CanTap("Menu")) << "the start hasn't ended";
    presenter->OnCompleteInGameStart();
    player.Tap("Menu");
    player.Tap("AUTO");
    EXPECT_EQ(menus, 1);

    std::vector<battle::VirtualPadState> states;
    container->Resolve<battle::IVirtualPad>()->EventAction().Subscribe(
        [&](const auto& event) { states.push_back(event.State); });
    player.Tap("Base");
    EXPECT_EQ(states.size(), 2u);

    ASSERT_EQ(scene->locks.size(), 3u);
    EXPECT_FALSE(presenter->IsLockRetireButton());
    for (const auto& lock : scene->locks) lock->SetIsLock(true);
    player.Wait(0.1f);
    EXPECT_TRUE(presenter->IsLockRetireButton());
    EXPECT_FALSE(player.CanTap("Menu") || player.CanTap("AUTO"));
    presenter->PlayStartAnnounce("");
    presenter->OnQuitUI();
    player.Wait(0.5f);
    EXPECT_FALSE(player.Sees("01:42"));
}

TEST_F(DisplayOfABattle, OfARaidHasNeitherPointsNorFog) {
    const auto presenter = Make<InGameUIRaidPresenter>();
    presenter->SetAcquiredSurveyPoint(34);
    presenter->EnableCloud(true);
    presenter->SetupTimer();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("34") || player.Sees("Fog") || player.Sees("Time"));
    EXPECT_TRUE(scene->locks.empty());
    presenter->DisableAutoButton();
    EXPECT_FALSE(player.CanTap("AUTO"));
}

TEST_F(DisplayOfABattle, OfADuelShowsItsTimeFromTheBeginning) {
    const auto presenter = Make<InGameUIPvPPresenter>();
    presenter->SetupOpponentName("Mira");
    presenter->SetOnClickAutoButton(
        []() -> bool { throw InvalidOperationException("There is no such button"); });
    presenter->SetAuto(true);
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("Mira") && player.Sees("00:00"));
    EXPECT_FALSE(presenter->IsLockRetireButton() || player.CanTap("AUTO"));
}

}  // namespace
}  // namespace game::screens
