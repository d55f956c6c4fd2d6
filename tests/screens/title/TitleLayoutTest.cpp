#include "data/master/MasterAccessorInstaller.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Container.h"
#include "screens/title/CollaborationTitleController.h"
#include "screens/title/UILayoutMenu.h"
#include "tests/support/StandingClock.h"
#include "tests/ui/widgets/IconStage.h"
#include "usecases/login/TitleUseCases.h"

namespace game::screens {
namespace {

class TitleLayout : public ui::IconStage {
protected:
    TitleLayout() {
        container->Install<data::MasterAccessorInstaller>();
        container->BindWithInterfaces<test::StandingClock>().Cached();
        // Noon on 15 June lies within the guests' period below, which runs from 1 June to 1 July.
        container->Resolve<test::StandingClock>()->now = {2026, 6, 15, 12, 0, 0, DateKind::Utc};
        container->Bind<usecases::CollaborationTitleUseCase>().Cached();
        container->Bind<usecases::TitleInfoStorage>().Cached();
        container->Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(files));
    }
    Ptr<SceneObject> Create() {
        // The layout is created with the theme, so whatever the theme is to find in the master
        // tables must be set before this call.
        theme = container->Make<CollaborationTitleController>();
        layout = ::test::Await(UILayoutMenu::Create(canvas, theme));
        return layout->GetSceneObject();
    }

    Ref<net::LocalFileManager> files = New<net::LocalFileManager>();
    Ref<Container> container = New<Container>("Title");
    Ref<CollaborationTitleController> theme;
    Ptr<UILayoutMenu> layout;
};

TEST_F(TitleLayout, KeepsItsOwnLogoAndCopyrightWithoutGuests) {
    const auto title = Create();
    const auto copyright = title->FindDeep("Copyright");
    // The added child is a marker: loading the assets again without guests must neither remove it
    // nor put another beside it.
    SceneObject::Create("Notice", copyright);
    ::test::Await(layout->LoadAndSetupCollaborationAssets(theme));
    EXPECT_EQ(copyright->ChildCount(), 1);
    EXPECT_TRUE(player.Sees("描きかけの海図"));
}

TEST_F(TitleLayout, GuestsBringTheirOwnPictureAndCopyright) {
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "COLLAB_TITLE_START_DATE", .Value = "2026/06/01 4:00:00"},
         {.Key = "COLLAB_TITLE_END_DATE", .Value = "2026/07/01 3:59:59"}});
    // Nothing else is loaded afterwards, so creating the layout must already bring in the guests'
    // assets.
    Create();
    player.TakePicture("build/pictures/title_guests.png");
    EXPECT_TRUE(player.Sees("Guests from Afar"));
    EXPECT_TRUE(player.Sees("© Guests from Afar"));
    EXPECT_FALSE(player.Sees("描きかけの海図"));
}

}  // namespace
}  // namespace game::screens
