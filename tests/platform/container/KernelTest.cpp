/*
 * Tests how kernels drive the objects of a container through initializing, ticking, late ticking
 * and disposal. Workers, sirens and installers append to one shared log, and Taken returns the log
 * and empties it, so each check sees only what happened since the one before. The first test calls
 * a Kernel by hand; the others tie containers to scene objects and let the frame loop and the
 * destruction of those objects do the driving.
 */
#include "platform/container/Kernel.h"

#include <gtest/gtest.h>

#include "platform/container/Container.h"
#include "platform/container/SceneContext.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace platform {
namespace {

std::string s_steps;

// Each letter makes a type of its own, so workers can be bound side by side and told apart in the
// log. The marks are + for Initialize, a dot for Tick, a comma for LateTick and - for Dispose.
template <char name>
class Worker : public Object, public Implements<IInitializable, ITickable, ILateTickable, IDisposable> {
public:
    void Initialize() override { Note("+"); }
    void Tick() override {
        Note(".");
        // Notes first and throws afterwards, so the log shows that the tick was reached.
        if (name == 'a') throw InvalidOperationException("on purpose");
    }
    void LateTick() override { Note(","); }
    void Dispose() override { Note("-"); }

private:
    void Note(const char* step) { s_steps += std::string(1, name) + step + " "; }
};

struct IHorn {
    virtual ~IHorn() = default;
};
class Siren final : public Component, public Implements<IHorn> {
public:
    Inject<Worker<'a'>> worker;

protected:
    // Tells whether the worker was there before this call, so the log gives away the order of
    // filling and creating.
    void OnCreated() override { s_steps += worker ? "filled " : "empty "; }
    void OnDestroyed() override { s_steps += "gone "; }
};
class Tower final : public Component {
public:
    Serialized<Siren> siren{"siren"};
};
const Template<Tower> s_tower{"Prefabs/Tower"};

class Kernels : public testing::Test {
protected:
    void SetUp() override { s_steps.clear(); }
    // Scene objects and waits belong to the whole program and would otherwise reach into the next
    // test.
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    static std::string Taken() { return std::exchange(s_steps, {}); }
};

TEST_F(Kernels, DriveWhatIsBoundInTheOrderOfTheBindings) {
    const auto outer = New<Container>("Outer");
    outer->BindWithInterfaces<Worker<'o'>>().Single();
    auto container = New<Container>("Inner", outer);
    container->BindWithInterfaces<Worker<'a'>>().Single();
    container->BindWithInterfaces<Worker<'o'>>().Single().IfNotBound();  // that one is the outer kernel's
    // The second round finds the interfaces bound and adds nothing, so b appears once in each
    // step.
    for (int i = 0; i < 2; ++i) container->BindInterfaces<Worker<'b'>>().Single().IfNotBound();
    // Bound as itself only, without its interfaces, so the kernel never drives it.
    container->Bind<Worker<'c'>>().Single();
    // Nothing is made for a transient binding until somebody asks, so t is missing from the first
    // steps.
    container->BindWithInterfaces<Worker<'t'>>().Transient();
    Kernel kernel(*container);
    EXPECT_EQ(Taken(), "");
    kernel.Initialize();
    EXPECT_EQ(Taken(), "a+ b+ ");
    kernel.Tick();
    kernel.LateTick();
    EXPECT_EQ(Taken(), "a. b. a, b, ") << "one that throws stops nobody";

    container->Resolve<Worker<'t'>>();
    kernel.Tick();
    // The newcomer is initialized before the next round of ticks and then takes its turn at the
    // end.
    EXPECT_EQ(Taken(), "t+ a. b. t. ") << "joins when somebody asked for it";
    const Ptr<Container> seen = container;
    container.Reset();
    // The kernel keeps the container alive until Dispose, which ends the workers in reverse order
    // and lets go of it.
    EXPECT_TRUE(seen);
    kernel.Dispose();
    EXPECT_EQ(Taken(), "t- b- a- ");
    EXPECT_FALSE(seen);
    // After Dispose both calls do nothing, so no worker is disposed twice.
    kernel.Tick();
    kernel.Dispose();
    EXPECT_EQ(Taken(), "");
}

class Yard : public Component, public IInstaller {
public:
    void InstallBindings() override { s_steps += "component "; }
};
class GateAsset : public AssetInstaller {
public:
    void InstallBindings() override { s_steps += "asset "; }
};
class Gate : public Installer {
public:
    void InstallBindings() override {
        s_steps += "plain ";
        BindWithInterfaces<Worker<'a'>>().Single();
        BindWithInterfaces<Siren>().OnNewSceneObject().Single().Eager();
        Bind<Siren>().FromTemplate("Prefabs/Tower").Cached().WithId("tower");
        BindFactoryFromTemplate<Tower>("Prefabs/Tower");
    }
};

TEST_F(Kernels, ASceneContextRunsItsInstallersByKindAndEndsWithItsSceneObject) {
    const auto project = New<Container>("Project");
    const auto scene = SceneObject::Create("Scene");
    const auto context = scene->AddComponent<SceneContext>();
    const auto yard = SceneObject::Create("Yard")->AddComponent<Yard>();
    context->Add(yard);
    context->Add(New<GateAsset>());
    context->Add(New<Gate>());
    context->Add(yard);
    context->WhenBuilt([](Container&) { s_steps += "built "; });
    context->Build(project);
    // Installers run by kind and not in the order of adding, and the yard runs once although it
    // was added twice. The eager siren is made next, with its worker in place, and the callback
    // comes last.
    EXPECT_EQ(Taken(), "plain asset component filled built ");
    EXPECT_THROW(context->Build(project), InvalidOperationException);

    const auto container = context->GetContainer();
    const auto horn = container->Resolve<IHorn>();
    EXPECT_EQ(Cast<Component>(horn)->GetSceneObject()->Parent(), scene);
    // The siren sits on an object below the root of the template, so its parent is the Tower.
    EXPECT_EQ(container->Resolve<Siren>("tower")->GetSceneObject()->Parent()->Name(), "Tower");
    EXPECT_TRUE(container->Resolve<IFactory<Tower>>()->Create()->siren->worker)
        << "filled below the root too";
    // One siren came with the binding under "tower", the other with the tower from the factory.
    EXPECT_EQ(Taken(), "filled filled ");

    // Building did not initialize the worker; the first frame does so and then ticks it.
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(Taken(), "a+ a. a, ");
    DestroyNow(scene);
    // The worker has to be disposed before the sirens report their end; the rest of the order is
    // left open.
    EXPECT_TRUE(s_steps.starts_with("a- ")) << s_steps;
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(horn);
    EXPECT_FALSE(container);
}

TEST_F(Kernels, AViewThatWasNeverShownStillDisposesItsPage) {
    auto page = New<Container>("Page");
    page->BindWithInterfaces<Worker<'p'>>().Single();
    page->Bind<Siren>().OnNewSceneObject().Single();
    // Bound without interfaces, because the siren needs it but the log should show only p being
    // disposed.
    page->Bind<Worker<'a'>>().Single();
    const auto siren = page->Resolve<Siren>();
    const auto view = SceneObject::CreateInactive("View");
    SceneKernel::Attach(*view, *page);
    page.Reset();
    // Drops what the siren noted when it was created.
    Taken();
    DestroyNow(view);
    FrameLoop::RunFrames(2);
    // There is no p+ before: Dispose comes even for a worker that was never initialized.
    EXPECT_EQ(Taken(), "p- gone ") << "scene objects that were made for bindings end with them";
    EXPECT_FALSE(siren);
}

class Page final : public Object {
public:
    Ptr<SceneObject> View() {
        // Creates the view on first use, so the binder and the test get the same one.
        if (!_view) _view = SceneObject::Create("View");
        return _view;
    }

private:
    Ptr<SceneObject> _view;
    Inject<Worker<'p'>> _presenter;
};
class PageKernelBinder final : public Object {
protected:
    // Being eager, the binder runs while the page is built and ties the container to the view
    // without being asked for.
    void OnInjected() override { SceneKernel::Attach(*_page->View(), *_container); }

private:
    Inject<Page> _page;
    Inject<Container> _container;
};

TEST_F(Kernels, APageIsDrivenByItsViewAndGoneWhenBothViewAndProductAre) {
    const auto scene = New<Container>("Scene");
    scene->BindPageFactory<Page>([](Container& page) {
        page.BindWithInterfaces<Worker<'p'>>().Cached();
        page.BindWithInterfaces<Page>().Single();
        page.Bind<PageKernelBinder>().Single().Eager();
    });
    for (const bool viewFirst : {true, false}) {
        auto page = scene->Resolve<IFactory<Page>>()->Create();
        const auto view = page->View();
        const Ptr<Object> container = page->GetHome();
        FrameLoop::RunFrame(0.1f);
        EXPECT_EQ(Taken(), "p+ p. p, ");
        if (!viewFirst) page.Reset();
        DestroyNow(view);
        EXPECT_EQ(Taken(), "p- ");
        // Disposal comes with the view in both rounds, but the container stays as long as the
        // product is held. With the product dropped first, it is the view that keeps the container
        // until its own end.
        EXPECT_EQ(static_cast<bool>(container), viewFirst);
        page.Reset();
        EXPECT_FALSE(container);
    }
}

}  // namespace
}  // namespace platform
