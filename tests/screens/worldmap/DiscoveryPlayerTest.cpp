/*
 * Plays the effect of an opening cloud over a quest map and checks that the quest below gets its
 * marker while another stays hidden. Both markers are hidden first, the cloud is opened through a
 * callback given to the effect, and the run is then broken off because it would wait for a touch.
 */
#include "data/master/ProgressionAccessors.h"
#include "framework/core/TimeEx.h"
#include "platform/ui/Canvas.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"
#include "tests/ui/UIStage.h"
#include "tests/world/manager/QuestMapStage.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {
namespace {

class OpenedCloud : public world::MapQuestTest {
protected:
    OpenedCloud() {
        ui::GameUIManager::SetCreator<ui::GameUIManager>();
        TimeEx::SetGameTimeFunc([] { return false; });
        _container->Bind<ui::IUILayerRoot>().Instance(Ptr<ui::IUILayerRoot>(_layers));
        BindToNothing<ui::IBgmPlayer, ui::IJinglePlayer, ui::ITutorialFreeTrigger, ui::ITutorialFreeSetter,
                      ICommonWireFrame>();
        Bind<data::MstTutorialTips, WorldMapDiscoveryPlayer>();
    }
    // The UI manager and the game time function are global, so both are undone for the tests that
    // follow.
    ~OpenedCloud() override {
        ui::GameUIManager::Destroy();
        TimeEx::SetGameTimeFunc();
    }

private:
    // Initialized before the constructor body runs, which already binds it.
    Ref<ui::StageLayers> _layers = New<ui::StageLayers>(Canvas::Create("Canvas")->GetSceneObject());
};

TEST_F(OpenedCloud, ShowsTheQuestsThatLayBelow) {
    AddDungeon("below", Vector3{30, 0, 70});
    AddDungeon("still hidden", Vector3{50, 0, 90});
    Start();
    test::Await(InitializeQuests());
    manager->HideQuestUnderCloud();
    // Without this check the wait below could succeed at once on a marker that was never hidden.
    ASSERT_FALSE(MarkerOf("below")->IsActive());

    const auto discovery = Get<WorldMapDiscoveryPlayer>();
    // The map is opened by the callback, so the discovery player chooses the moment within its
    // effect.
    auto playing = discovery->DiscoveryEffectOnlyOpenCloud("Meadow", {30, 0, 70}, [] { Open({{1, 3}}); }, {});
    EXPECT_TRUE(
        test::RunFramesUntil([this] { return MarkerOf("below")->IsActive(); }, std::chrono::seconds(5)));
    EXPECT_FALSE(MarkerOf("still hidden")->IsActive());
    EXPECT_FALSE(playing.IsCompleted());  // it waits for a touch
    discovery->Dispose();
    // Disposing must end the waiting task with a failure rather than leave its caller hanging.
    EXPECT_TRUE(test::FailureOf(std::move(playing)));
}

}  // namespace
}  // namespace game::screens
