/*
 * Runs the probe's scene object and asks it twice for the same prefab. The probe has to offer one
 * button for each of its keys and keep a single instance of what it loaded.
 */
#include "assets/catalog/AssetLoadProbe.h"

#include <gtest/gtest.h>

#include "platform/content/Catalogs.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "tests/assets/catalog/ContentHost.h"

namespace game::assets::test {
namespace {

class ProbedThing : public Component {};
const Template<ProbedThing> s_probedThing{"Prefabs/ProbedThing"};
const Template<AssetLoadProbe> s_probeTemplate{"Prefabs/AssetLoadProbe"};

TEST(AssetLoadProbe, ShowsOneInstanceOfWhatIsTapped) {
    const ::test::TemporaryFolder content;
    const ::test::Environment contentFolder("GAME_CONTENT_FOLDER", content.Path());
    const auto probe = Instantiate<AssetLoadProbe>("Prefabs/AssetLoadProbe");
    FrameLoop::RunFrames(2);
    std::vector<Ptr<Button>> buttons;
    // Counts only the buttons cloned from the template; any other button in the scene would spoil
    // the comparison with the keys.
    for (const auto& label : FindAll<Button>()) {
        if (label->Name() == "buttonTemplate(Clone)") buttons.push_back(label);
    }
    EXPECT_EQ(buttons.size(), probe->Keys().size());
    Await(probe->ReplaceCurrentSceneObject("Prefabs/ProbedThing"));
    // The second call replaces the instance of the first, so one ProbedThing is left and not two.
    Await(probe->ReplaceCurrentSceneObject("Prefabs/ProbedThing"));
    FrameLoop::RunFrames(2);
    EXPECT_EQ(FindAll<ProbedThing>().size(), 1u);
    EXPECT_TRUE(probe->GetSceneObject()->GetComponentInChildren<Label>()) << "shows the time";
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
    // The loop walks a copy, because Remove changes the list of locators.
    for (const auto& locator : std::vector(Catalogs::Locators())) Catalogs::Remove(*locator);
}

}  // namespace
}  // namespace game::assets::test
