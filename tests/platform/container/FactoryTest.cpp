/*
 * Tests factories that make single objects and factories that build a whole page for each product.
 * A page factory gives every Create a container of its own below the scene, offers it the
 * arguments, runs the installer and hands out the product, which then keeps that container alive.
 * The title classes need each other and the arguments, so a finished product shows that all of it
 * was wired inside one page.
 */
#include "platform/container/Factory.h"

#include <gtest/gtest.h>

#include "platform/container/Container.h"
#include "platform/container/Installer.h"

namespace platform {
namespace {

struct ITitleDelegate {
    virtual ~ITitleDelegate() = default;
};
class TitleController final : public Object {
public:
    struct Args {
        std::string text;
        bool broken = false;
    };
    const Args& Arguments() const { return *_args; }
    Ptr<ITitleDelegate> Delegate() const { return _delegate; }

private:
    Inject<Args> _args;
    Inject<ITitleDelegate> _delegate;
};
class TitlePresenter final : public Object, public Implements<ITitleDelegate> {
public:
    Inject<TitleController> controller;
};
class Translator final : public Object {};

int s_eagerlyMade = 0;
class Early final : public Object {
public:
    // Counts constructions, which shows that an eager binding is made although nobody asks for it.
    Early() { ++s_eagerlyMade; }
    Inject<TitleController> controller;
};

class TitleInstaller final : public Installer {
    void InstallBindings() override {
        BindWithInterfaces<TitlePresenter>().Cached();
        Bind<Translator>().Single().IfNotBound();
        Bind<TitleController>().Single();
        Bind<Early>().Single().Eager();
        // Throws after the bindings are made, so a failing page already has contents to discard.
        if (_args->broken) throw InvalidOperationException("broken page");
    }
    Inject<TitleController::Args> _args;
};

class Opener final : public Object {
public:
    Inject<IFactory<TitleController>> titles;
};

TEST(PageFactory, BuildsAPageOfItsOwnEachTimeThatEndsWithItsProduct) {
    const auto scene = New<Container>("Scene");
    scene->BindPageFactory<TitleController, TitleInstaller>();
    const auto opener = scene->Make<Opener>();
    // The counter is shared by all tests in the program, so it starts afresh here.
    s_eagerlyMade = 0;
    auto first = opener->titles->Create({.text = "one"});
    const auto second = opener->titles->Create({.text = "two"});
    EXPECT_EQ(s_eagerlyMade, 2);
    EXPECT_EQ(first->Arguments().text, "one");
    EXPECT_EQ(second->Arguments().text, "two");
    EXPECT_FALSE(first->Delegate() == second->Delegate());
    // The product is bound in the pages only; the scene knows just the factory.
    EXPECT_FALSE(scene->IsBound<TitleController>());

    const auto presenter = first->Delegate();
    EXPECT_TRUE(presenter);
    // Dropping the product ends its page and the presenter in it, while the second page is
    // untouched.
    first.Reset();
    EXPECT_FALSE(presenter);
    EXPECT_TRUE(second->Delegate());
    EXPECT_EQ(scene->Resolve<IFactory<TitleController>>(), scene->Resolve<Factory<TitleController>>());
}

TEST(PageFactory, APageThatFailsLeavesNothingBehind) {
    const auto scene = New<Container>("Scene");
    scene->BindPageFactory<TitleController, TitleInstaller>();
    const auto factory = scene->Resolve<Factory<TitleController>>();
    EXPECT_THROW(factory->Create({.text = "x", .broken = true}), InvalidOperationException);
    // The same factory must work after the failure. The temporary product lives to the end of the
    // statement, and so does the text read from it.
    EXPECT_EQ(factory->Create({.text = "x"})->Arguments().text, "x");
}

TEST(PageFactory, SharesWhatTheSceneBindsAlready) {
    const auto scene = New<Container>("Scene");
    scene->Bind<Translator>().Single();
    Ptr<Translator> seen;
    scene->BindPageFactory<TitleController>([&seen](Container& page) {
        page.Install<TitleInstaller>();
        // Answers in place of the arguments given to Create: the title reads "instead" and not
        // "x".
        page.BindInstance(TitleController::Args{"instead"});
        seen = page.Resolve<Translator>();
    });
    const auto title = scene->Resolve<Factory<TitleController>>()->Create({.text = "x"});
    EXPECT_EQ(seen, scene->Resolve<Translator>());
    EXPECT_EQ(title->Arguments().text, "instead") << "an installer may bind arguments of its own";
}

class Drag final : public Object {
public:
    struct Args {
        float angle, rate;
    };
    // Takes its arguments through the constructor, while TitleController has them injected; the
    // translator is filled in afterwards.
    explicit Drag(const Args& args) : angle(args.angle) {}
    float angle;
    Inject<Translator> translator;
};

TEST(Factory, MakesNewObjectsWithArgumentsAndCollaborators) {
    auto scene = New<Container>("Scene");
    scene->Bind<Translator>().Single();
    scene->BindFactory<Drag>().WithId("Drag");
    scene->BindFactory<Opener>([](Container&) { return New<Opener>(); });
    const auto factory = scene->Resolve<IFactory<Drag>>("Drag");
    const auto drag = factory->Create({40, 0.7f});
    EXPECT_EQ(drag->angle, 40);
    EXPECT_TRUE(drag->translator);
    EXPECT_FALSE(drag == factory->Create({40, 0.7f}));
    // The method builds an Opener without trouble, but filling it fails because no factory for
    // titles is bound.
    EXPECT_THROW(scene->Resolve<Factory<Opener>>()->Create(), BindingException)
        << "its members are filled too";
    // The factory object is still held here, yet without its scene it must refuse to create.
    scene.Reset();
    EXPECT_THROW(factory->Create({40, 0.7f}), ObjectDisposedException);
}

}  // namespace
}  // namespace platform
