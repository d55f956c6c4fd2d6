/*
 * Checks which renderers an ObjectRendererPresenter collects below its object and when it switches
 * them on or off. AsSetup takes the kind of object, a source of culling planes that may be null,
 * and the rules for collecting. After that SetEnable and the object's position decide together
 * what is shown. The tests call ResetRenderers and run a frame when the tree or a shape has
 * changed.
 */
#include "platform/animation/Animator.h"
#include "screens/staging/ObjectRendererPresenter.h"
#include "tests/screens/staging/StagedEffects.h"

namespace game::screens {
namespace {

using Flag = ObjectRendererCollectFlag;

// Sees what lies to the right of the middle.
struct Sight final : Object, Implements<battle::IFrustumCullingMediator> {
    // The plane goes through the origin with its normal along x, so larger x lies inside. The
    // getter returns a reference, so a test's change to info reaches the next caller.
    world::FrustumCullingInfo info{{Plane::Through({0, 0, 0}, {1, 0, 0})}};
    const world::FrustumCullingInfo& GetFrustumCullingInfo(bool) override { return info; }
};

class RendererTest : public StagingTest {
protected:
    Ptr<Renderer> Add(const std::string& name, Ptr<SceneObject> parent = nullptr) {
        const auto renderer = SceneObject::Create(name, parent ? parent : root)->AddComponent<Renderer>();
        renderer->SetShape(PlainShape::Box);
        return renderer;
    }
    Ptr<SceneObject> root = SceneObject::Create("Object");
    Ptr<ObjectRendererPresenter> presenter = root->AddComponent<ObjectRendererPresenter>();
    Ref<Sight> sight = New<Sight>();
};

}  // namespace

TEST_F(RendererTest, SwitchesWhatBelongsToTheObjectAndWasOn) {
    const auto body = Add("model"), head = Add("model"), sword = Add("sword");
    // Off before the setup, so it counts as off by default, and switching the object on must not
    // light it up.
    head->SetEnabled(false);
    presenter->AsSetup(ui::ObjectRendererType::Object, nullptr,
                       {nullptr, nullptr, Flag::CollectOnlyNameOfModelObject});
    presenter->SetEnable(false, false);
    presenter->SetEnable(true, false);
    EXPECT_TRUE(body->IsEnabled());
    EXPECT_FALSE(head->IsEnabled());
    // This is body alone: head was off and sword has another name.
    EXPECT_EQ(presenter->Renderers().size(), 1u);
    // The default is known for renderers that were there at the setup, collected or not; one added
    // later gives nullopt.
    EXPECT_EQ(presenter->IsDefaultRendererEnabled(sword), true);
    EXPECT_EQ(presenter->IsDefaultRendererEnabled(head), false);
    EXPECT_EQ(presenter->IsDefaultRendererEnabled(Add("model")), std::nullopt);

    presenter->ResetRenderers();
    Pass(0.05f);
    // The model added just above has joined body, while head is still off and stays out.
    EXPECT_EQ(presenter->Renderers().size(), 2u);
    presenter->SetEnable(false, false);
    body->SetEnabled(true);
    // The same value again writes nothing, so the renderer switched on by hand stays on. With true
    // as the second argument it is written regardless.
    presenter->SetEnable(false, false);
    EXPECT_TRUE(body->IsEnabled());
    presenter->SetEnable(false, true);
    EXPECT_FALSE(body->IsEnabled());
}

TEST_F(RendererTest, AModelVanishesWithAllItsPartsButNotWithWhatLiesOnIt) {
    const auto model = SceneObject::Create("model", root);
    const auto head = Add("Head", SceneObject::Create("Figure", model));
    Add("Spark", SceneObject::Create("loc_effect", model));
    // Head lies two levels below "model" and is taken, while the branch under "loc_effect" is
    // passed over.
    presenter->AsSetup(ui::ObjectRendererType::Object, nullptr,
                       {nullptr, nullptr, Flag::CollectOnlyNameOfModelObject});
    EXPECT_EQ(presenter->Renderers(), std::vector{head});
}

TEST_F(RendererTest, LeavesOutWhatBelongsToAnotherObject) {
    const auto own = root->AddComponent<Animator>();
    const auto ground = Add("ground");
    const auto other = SceneObject::Create("Chest", root);
    other->AddComponent<Animator>();
    Add("lid", other);
    // An Animator marks here where an object begins. The root's own one is passed in, so ground
    // belongs to it, and lid falls to the chest.
    presenter->AsSetup(ui::ObjectRendererType::Map, nullptr, {&DescribedType<Animator>(), own, {}});
    EXPECT_EQ(presenter->Renderers(), std::vector{ground});
}

TEST_F(RendererTest, HidesWhatIsFarFromThePicture) {
    const auto renderer = Add("model");
    presenter->AsSetup(ui::ObjectRendererType::Object, sight);
    const auto isSeenAt = [&](float x) {
        root->GetTransform()->SetPosition({x, 0, 0});
        Pass(0.05f);
        return renderer->IsEnabled();
    };
    EXPECT_TRUE(isSeenAt(2));
    // The reach is 0.5 + 0.25 + 1 = 1.75, so at -1.7 it still crosses the plane by 0.05, and at
    // -1.8 it falls short by 0.05.
    EXPECT_TRUE(isSeenAt(-1.7f));  // half its width, half of that again, and a border of one
    EXPECT_FALSE(isSeenAt(-1.8f));
    EXPECT_TRUE(isSeenAt(0));
    presenter->SetEnable(false, false);
    EXPECT_FALSE(isSeenAt(1));
    presenter->SetEnable(true, false);
    // Switching on doesn't overrule the culling, just as lying in the picture at 1 didn't overrule
    // the switch.
    EXPECT_FALSE(isSeenAt(-9));
    sight->info.Planes.clear();
    // The object doesn't move this time, so it is marked dirty to have it measured against the
    // changed planes.
    presenter->SetDirty(true);
    EXPECT_TRUE(isSeenAt(-9));
}

TEST_F(RendererTest, ShowsEveryKindOfShapeAsSoonAsItReachesIntoThePicture) {
    const auto renderer = Add("model");
    renderer->GetTransform()->SetLocalScale({20, 20, 20});
    presenter->AsSetup(ui::ObjectRendererType::Object, sight);
    // With a scale of 20 a box reaches 10 to either side, here from -9 to 1. If the scale were
    // ignored, the reach of 1.75 would end at -7.25 and the box would be hidden.
    root->GetTransform()->SetPosition({-9, 0, 0});
    // Goes through the enum by number, so a kind placed after SquarePatch isn't covered until the
    // bound is moved.
    for (int i = int(PlainShape::Box); i <= int(PlainShape::SquarePatch); ++i) {
        renderer->SetShape(PlainShape(i));
        presenter->ResetRenderers();
        Pass(0.05f);
        EXPECT_TRUE(renderer->IsEnabled()) << EnumText(PlainShape(i));
    }
}

}  // namespace game::screens
