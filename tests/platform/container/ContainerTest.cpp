/*
 * Exercises the container from binding to teardown with a small cast of shops, views and
 * customers. A test binds contracts in root, in its child page or in both, resolves or makes
 * objects, and then checks which object answered and who keeps it alive. Requests start at the
 * container that was asked and climb to its parent, so many cases differ only in where something
 * is bound. Ref keeps an object alive while Ptr merely observes it, and the tests read a Ptr that
 * has turned false as proof that its object has ended.
 */
#include "platform/container/Container.h"

#include <gtest/gtest.h>

#include "platform/container/Installer.h"
#include "platform/task/Waits.h"

namespace platform {
namespace {

struct IShop {
    virtual ~IShop() = default;
    virtual std::string Sell() const = 0;
};
struct ISign {
    virtual ~ISign() = default;
};

class ShopView;

class ShopPresenter final : public Object, public Implements<IShop, ISign> {
public:
    std::string Sell() const override { return "bread"; }
    Ptr<ShopView> View() const { return _view; }
    bool sawWholeView = false;

protected:
    void OnInjected() override;

private:
    Inject<ShopView> _view;
};

class ShopView final : public Object {
public:
    Ptr<IShop> Shop() const { return _shop; }

private:
    Inject<IShop> _shop;
};

// Comparing through the view holds only if the view has its shop already, so the flag shows that
// this call waits until the whole cycle is filled.
void ShopPresenter::OnInjected() { sawWholeView = _view->Shop() == this; }

class OtherShop final : public Object, public Implements<IShop> {
public:
    std::string Sell() const override { return "milk"; }
};

// Catches binding failures only; another exception passes through and fails the calling test.
std::string MessageFrom(const std::function<void()>& action) {
    try {
        action();
    } catch (const BindingException& e) {
        return e.Message();
    }
    return "no failure";
}

class Containers : public testing::Test {
protected:
    // Has to be declared before page, whose initializer takes it as the parent.
    Ref<Container> root = New<Container>("Root");
    Ref<Container> page = New<Container>("Page", root);
};

TEST_F(Containers, FillTwoObjectsThatNeedEachOther) {
    root->BindWithInterfaces<ShopPresenter, ShopView>().Single();
    for (const bool viewFirst : {true, false}) {
        const auto container = New<Container>("Shop");
        container->BindWithInterfaces<ShopPresenter, ShopView>().Single();
        // The cycle is entered once from the view and once from the presenter; both ways have to
        // end in the same pair.
        if (viewFirst) container->Resolve<ShopView>();
        const auto presenter = container->Resolve<ShopPresenter>();
        EXPECT_EQ(presenter->View()->Shop(), presenter);
        EXPECT_TRUE(presenter->sawWholeView) << "told only when all are filled";
    }
}

TEST_F(Containers, AMissingBindingNamesWhoNeedsWhatAndWhere) {
    page->BindWithInterfaces<ShopPresenter>().Single();
    EXPECT_EQ(
        MessageFrom([&] { page->Resolve<IShop>(); }),
        "platform::(anonymous namespace)::ShopPresenter needs platform::(anonymous namespace)::ShopView, "
        "which is not bound in Page < Root");
    EXPECT_EQ(MessageFrom([&] { page->Resolve<ShopView>("Left"); }),
              "Nothing is bound to platform::(anonymous namespace)::ShopView under \"Left\" in Page < Root");
    EXPECT_FALSE(page->TryResolve<ShopView>());

    // The failed request above must not leave its presenter behind as the Single one. With the
    // view bound, this request has to build a complete pair.
    page->Bind<ShopView>().Single();
    const auto presenter = page->Resolve<ShopPresenter>();
    EXPECT_EQ(presenter->View()->Shop(), presenter) << "nothing half-made has stayed behind";
}

TEST_F(Containers, ScopesSayHowManyObjectsThereAre) {
    root->BindWithInterfaces<OtherShop>().Single();
    EXPECT_EQ(root->Resolve<IShop>(), root->Resolve<OtherShop>());
    EXPECT_EQ(root->Resolve<IShop>(), page->Resolve<IShop>());

    // Cached keeps one object for this binding, apart from the Single one of the same type.
    root->Bind<OtherShop>().Cached().WithId("cached");
    EXPECT_EQ(root->Resolve<OtherShop>("cached"), root->Resolve<OtherShop>("cached"));
    EXPECT_FALSE(root->Resolve<OtherShop>("cached") == root->Resolve<OtherShop>()) << "one for each binding";

    root->Bind<OtherShop>().Transient().WithId("new");
    const auto first = root->Resolve<OtherShop>("new");
    EXPECT_FALSE(first == root->Resolve<OtherShop>("new"));

    // A second Single of one type in the same container is refused while binding and leaves no
    // trace under its identifier. A child container may have a Single of its own.
    EXPECT_THROW(root->Bind<OtherShop>().Single().WithId("again"), BindingException);
    EXPECT_FALSE(root->IsBound<OtherShop>("again"));
    EXPECT_NO_THROW(page->Bind<OtherShop>().Single());
}

class Customer final : public Object {
public:
    Inject<IShop> shop;
    Inject<IShop> own{"own", Optional};
    Inject<IShop> another{"own", Optional};
};

TEST_F(Containers, ATransientObjectBelongsToWhoeverAskedForIt) {
    root->Bind<IShop, OtherShop>().Single();
    root->Bind<IShop, OtherShop>().Transient().WithId("own");
    auto customer = root->Make<Customer>();
    const Ptr<IShop> own = customer->own;
    const Ptr<IShop> shared = customer->shop;
    EXPECT_EQ(own->Sell(), "milk");
    EXPECT_FALSE(own == customer->another);
    // The transient shops were made for this customer and end with it, while the Single one stays
    // with root.
    customer.Reset();
    EXPECT_FALSE(own);
    EXPECT_TRUE(shared);
}

class Usher final : public Object, public Implements<ISign, IDisposable> {
public:
    void Dispose() override {}
};

TEST_F(Containers, IfNotBoundIsTestedByContractOverTheWholeChain) {
    root->Bind<ISign, Usher>().Single();
    root->Bind<IDisposable, Usher>().Cached();
    // The test is made for each contract: ISign is taken in root and left out here, while IShop is
    // free and gets bound.
    page->BindWithInterfaces<ShopPresenter>().Single().IfNotBound();
    page->Bind<ShopView>().Single();
    EXPECT_EQ(page->Resolve<ISign>(), root->Resolve<ISign>()) << "keeps the ancestor's";
    EXPECT_EQ(page->Resolve<IShop>()->Sell(), "bread") << "was free";

    page->Bind<IShop, OtherShop>().Single().IfNotBound();
    EXPECT_EQ(page->Resolve<IShop>()->Sell(), "bread");
    // The identifier counts in the test, so the IShop that is bound without one does not stand in
    // the way.
    page->Bind<IShop, OtherShop>().Single().WithId("Other").IfNotBound();
    EXPECT_EQ(page->Resolve<IShop>("Other")->Sell(), "milk") << "another identifier is another binding";
}

TEST_F(Containers, TwoBindingsOfOneContractAreAMistakeOnlyInTheSameContainer) {
    root->Bind<IShop, OtherShop>().Single();
    page->BindWithInterfaces<ShopPresenter, ShopView>().Cached();
    EXPECT_EQ(page->Resolve<IShop>()->Sell(), "bread") << "the nearest one answers";
    // Binding the contract a second time is accepted; the mistake shows when somebody asks for it.
    page->Bind<IShop, OtherShop>().Single();
    EXPECT_EQ(MessageFrom([&] { page->Resolve<IShop>(); }),
              "platform::(anonymous namespace)::IShop is bound more than once in Page < Root");
}

class Street final : public Object {
public:
    Inject<std::vector<IShop>> shops;
    Inject<std::vector<ISign>> signs{Optional};
};

TEST_F(Containers, AListTakesAllBindingsOfAContractInTheirOrder) {
    // With no shop bound the list would be empty, which is a failure for shops because it is not
    // Optional.
    EXPECT_THROW(root->Make<Street>(), BindingException);
    root->Bind<IShop, OtherShop>().Single();
    page->BindWithInterfaces<OtherShop>().Single().Eager();
    page->Bind<IShop, OtherShop>().Cached().WithId("hidden");
    page->Bind<IShop, OtherShop>().Transient();
    const auto street = page->Make<Street>();
    // Two of the four bindings count. Page has shops of its own, so root's is not added, and the
    // one under an identifier is not part of a list that asks without one.
    ASSERT_EQ(street->shops.size(), 2u);
    EXPECT_EQ(street->shops[0], page->Resolve<OtherShop>());
    EXPECT_EQ(street->shops[1]->Sell(), "milk");
    EXPECT_TRUE(street->signs.empty());
}

enum class Side { Player = 1, Enemy = 2 };
struct Price {
    int coins;
};

class Market final : public Object {
public:
    explicit Market(int stalls) : stalls(stalls) {}
    Ptr<IShop> Best() const { return _best; }
    int stalls;

private:
    Inject<IShop> _best;
};

class Visitor final : public Object {
public:
    Inject<IShop> enemy{Side::Enemy};
    Inject<Price> price;
    Inject<Market> market{Optional};
    Inject<Container> container;
};

TEST_F(Containers, InstancesMayBeValuesOrNull) {
    root->Bind<IShop>().Instance(New<OtherShop>()).WithId(Side::Player);
    // A bound null is an answer, so Visitor::enemy accepts it without being Optional. Its market
    // needs Optional because nothing is bound for it.
    root->Bind<IShop>().Instance(nullptr).WithId(Side::Enemy);
    root->BindInstance(Price{7});
    EXPECT_EQ(root->Resolve<IShop>(Side::Player)->Sell(), "milk") << "the container owns it";

    const auto visitor = page->Make<Visitor>();
    EXPECT_FALSE(visitor->enemy);
    EXPECT_FALSE(visitor->market);
    EXPECT_EQ(visitor->price->coins, 7);
    // The other bindings are in root, but the visitor gets the container that made it.
    EXPECT_EQ(visitor->container, page);
}

TEST_F(Containers, AContractCanBeAnsweredByAnotherOrByAPartOfIt) {
    root->BindWithInterfaces<OtherShop>().Single();
    root->Bind<Market>().WithArguments(3).Single();
    root->Bind<IShop>().From<OtherShop>().WithId("same");
    root->Bind<IShop>().From<Market>(&Market::Best).WithId("best");
    // From can take a method or a field of its source. Here the field gives 3, and the method
    // bound next makes 3 + 1 = 4.
    root->Bind<Price>().From<Market>(&Market::stalls).WithId("price");
    root->Bind<Price>()
        .FromMethod([](Container& c) { return Price{c.Resolve<Market>()->stalls + 1}; })
        .Cached();
    for (const auto id : {Identifier("same"), Identifier("best")}) {
        EXPECT_EQ(root->Resolve<IShop>(id), root->Resolve<OtherShop>());
    }
    EXPECT_EQ(root->Resolve<Price>("price")->coins, 3);
    EXPECT_EQ(root->Resolve<Price>()->coins, 4);

    // With a null source the answer is null too, and there is no object to call Best on.
    page->Bind<Market>().Instance(nullptr);
    page->Bind<IShop>().From<Market>(&Market::Best);
    EXPECT_FALSE(page->Resolve<IShop>()) << "nothing has no parts";

    // The method asks for the very contract it is answering, which has to end in an exception
    // instead of endless recursion.
    page->Bind<Customer>().FromMethod([](Container& c) { return c.Resolve<Customer>(); }).Cached();
    EXPECT_THROW(page->Resolve<Customer>(), BindingException) << "it would take itself";
}

TEST_F(Containers, AnObjectFromOutsideIsFilledOnceAndKeepsWhatItsOwnContainerGaveIt) {
    root->Bind<IShop, OtherShop>().Single();
    const auto market = New<Market>(1);
    root->Bind<Market>().Instance(Ptr<Market>(market));
    EXPECT_EQ(root->Resolve<Market>()->Best()->Sell(), "milk");

    page->BindWithInterfaces<ShopPresenter, ShopView>().Single();
    page->Bind<Market>().Instance(Ptr<Market>(market));
    // Page finds the market filled by root and leaves it so. A shop from page would vanish while
    // the market and root live on.
    EXPECT_EQ(page->Resolve<Market>()->Best()->Sell(), "milk") << "the inner container ends earlier";
    // Only notes the request: the market keeps root's shop until ResolveRoots runs, which then
    // replaces it.
    page->QueueForInjection(market);
    EXPECT_EQ(market->Best()->Sell(), "milk");
    page->ResolveRoots();
    EXPECT_EQ(market->Best()->Sell(), "bread") << "asked for by name";
    // The presenter ends with page, which leaves the member empty until root is told to fill it
    // again.
    page.Reset();
    EXPECT_FALSE(market->Best());
    root->InjectNow(market);
    EXPECT_EQ(market->Best()->Sell(), "milk");
}

TEST_F(Containers, ABindingCanBeRepeatedInAllChildren) {
    root->Bind<IShop, OtherShop>().Cached().CopiedIntoChildren();
    // A container made after the binding gets a copy that caches an object of its own, and hands
    // the binding on to its children. Page was made by the fixture before that, so it still asks
    // root.
    const auto child = New<Container>("Child", root);
    const auto grandchild = New<Container>("Grandchild", child);
    EXPECT_FALSE(root->Resolve<IShop>() == child->Resolve<IShop>());
    EXPECT_FALSE(child->Resolve<IShop>() == grandchild->Resolve<IShop>());
    EXPECT_EQ(page->Resolve<IShop>(), root->Resolve<IShop>()) << "was there before the binding";
}

class GreengrocerInstaller final : public Installer {
public:
    explicit GreengrocerInstaller(bool open) : _open(open) {}
    void InstallBindings() override {
        // The member is filled before this call, from the Price that StreetInstaller binds just
        // before it installs this one.
        Bind<Price>().Instance(*_price).WithId("seen");
        if (_open) BindWithInterfaces<OtherShop>().Single().Eager().IfNotBound();
    }

private:
    bool _open;
    Inject<Price> _price;
};
class StreetInstaller final : public AssetInstaller {
public:
    void InstallBindings() override {
        BindInstance(Price{5});
        Install<GreengrocerInstaller>(true);
        // Reads _stalls when the market is requested, after InstallBindings has returned, so the
        // installer has to outlive its own call.
        Bind<Market>().FromMethod([this](Container&) { return New<Market>(_stalls); }).Single();
    }

private:
    int _stalls = 8;
};
const InstallerAsset<StreetInstaller> s_street{"Installers/StreetInstaller"};

TEST_F(Containers, InstallersRunInOrderAndSeeWhatIsBoundBefore) {
    root->Install(AssetInstaller::Load("Installers/StreetInstaller"));
    EXPECT_EQ(root->Resolve<Price>("seen")->coins, 5);
    EXPECT_EQ(root->Resolve<Market>()->stalls, 8) << "the installer is still there";
    EXPECT_THROW(AssetInstaller::Load("Installers/Nothing"), ArgumentException);
}

class Clerk final : public Object {
public:
    Task<std::string> SellLater(int frames) {
        // The shop is read only after this wait, so the clerk and its shop must both survive the
        // suspension.
        co_await wait::Frames(frames);
        co_return _shop->Sell();
    }

private:
    Inject<IShop> _shop;
};

TEST_F(Containers, ATaskKeepsItsCollaboratorsAfterTheContainerIsGone) {
    root->Bind<IShop, OtherShop>().Single();
    page->Bind<Clerk>().Single();
    auto sale = page->Resolve<Clerk>()->SellLater(2);
    const Ptr<Container> pageSeen = page;
    const Ptr<Container> rootSeen = root;
    root.Reset();
    page.Reset();
    // The test has dropped both of its references, so it is the unfinished sale that still holds
    // the containers.
    EXPECT_TRUE(rootSeen);
    // The sale waits two frames. Once it has finished, nothing holds the containers any longer.
    FrameLoop::RunFrames(4);
    EXPECT_EQ(sale.GetResult(), "milk");
    EXPECT_FALSE(pageSeen);
    EXPECT_FALSE(rootSeen);
}

}  // namespace
}  // namespace platform
