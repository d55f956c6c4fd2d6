#include "data/master/MasterAccessorInstaller.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "screens/title/CollaborationTitleController.h"
#include "screens/title/UILayoutMenu.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {
namespace {

struct AnOrdinaryDay final : Object, Implements<net::ITimeProvider> {
    bool IsValid() const override { return true; }
    DateTime Time() const override { return {2026, 6, 15, 12, 0, 0, DateKind::Utc}; }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset(Time()); }
};

class TitleLayout : public ui::IconStage {};

TEST_F(TitleLayout, KeepsItsOwnLogoAndCopyrightWithoutGuests) {
    const auto container = New<Container>("Title");
    container->Install<data::MasterAccessorInstaller>();
    container->BindInterfaces<AnOrdinaryDay>().Cached();
    container->Bind<usecases::CollaborationTitleUseCase>().Cached();
    const auto theme = container->Make<CollaborationTitleController>();
    const auto layout = ::test::Await(UILayoutMenu::Create(canvas, theme));
    ASSERT_TRUE(layout);
    const auto copyright = layout->GetSceneObject()->FindDeep("Copyright");
    SceneObject::Create("Notice", copyright);
    ::test::Await(layout->LoadAndSetupCollaborationAssets(theme));
    EXPECT_EQ(copyright->ChildCount(), 1);
    EXPECT_TRUE(IsOn(layout->GetSceneObject(), "Logo"));
}

}  // namespace
}  // namespace game::screens
