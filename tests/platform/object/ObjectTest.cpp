/*
 * Checks references to objects through their classes and through interfaces, and what remains of
 * them after destruction. A Ref owns its object, while a Ptr tells whether the object still exists
 * without keeping it. Person and Singer give the tests a chain of interfaces and a class derived
 * from another one.
 */
#include "platform/object/Object.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "platform/object/Implements.h"

namespace platform {
namespace {

struct IGreeter {
    virtual ~IGreeter() = default;
    virtual std::string Greet() const = 0;
};
struct ILoudGreeter : Implements<IGreeter> {};

class Person : public Object, public Implements<ILoudGreeter> {
public:
    explicit Person(std::string name) : _name(std::move(name)) {}
    std::string Greet() const override { return "I am " + _name; }
    // Marks the object as destroyed while its memory stays, so that a test can tell the two stages
    // apart.
    void Leave() { MarkDestroyed(); }

private:
    std::string _name;
};

class Singer final : public Implements<Person, IDisposable> {
public:
    using Implements::Implements;
    void Dispose() override {}
};

TEST(Object, IsReachableThroughAnInterfaceUntilItsMemoryIsGone) {
    auto person = New<Person>("Ann");
    Ptr<IGreeter> greeter = person;
    EXPECT_EQ(greeter->Greet(), "I am Ann");

    person->Leave();
    // A destroyed object already counts as none, although calls still reach it until the last
    // owner lets go.
    EXPECT_FALSE(greeter);
    EXPECT_TRUE(greeter == nullptr);
    EXPECT_EQ(greeter->Greet(), "I am Ann") << "an exit sequence may still need it";

    person.Reset();
    EXPECT_THROW(greeter->Greet(), NullReferenceException);
    Ptr<ILoudGreeter> other;
    other = nullptr;
    EXPECT_TRUE(other == greeter) << "both are none";
}

TEST(Object, KeepsItsIdentityAfterDestruction) {
    auto a = New<Person>("a");
    auto b = New<Person>("b");
    Ptr<Person> pa = a;
    Ptr<IGreeter> ia = a;
    const auto hash = std::hash<Ptr<Person>>()(pa);
    a.Reset();
    EXPECT_TRUE(pa == ia);
    EXPECT_FALSE(pa == b);
    // The hash must not change, or a container keyed by such a pointer could no longer find its
    // entry.
    EXPECT_EQ(std::hash<Ptr<Person>>()(pa), hash);
}

TEST(Object, KeepsOthersAsLongAsItLives) {
    auto owner = New<Person>("owner");
    Ptr<Person> kept;
    {
        auto other = New<Person>("other");
        kept = other;
        // From here the owner holds the other object too, which thus outlives the Ref that goes
        // out of scope.
        owner->Keep(other);
    }
    EXPECT_TRUE(kept);
    owner.Reset();
    EXPECT_FALSE(kept);
}

TEST(Object, KnowsTheTypeItWasMadeAs) {
    Ref<Object> object = New<Person>("x");
    EXPECT_EQ(&object->GetType(), &TypeOf<Person>());
    EXPECT_EQ(object->GetType().Name(), "Person");
    EXPECT_EQ(TypeOf<std::vector<Person>>().Name().substr(0, 7), "vector<");
    EXPECT_TRUE(DescribedType<Person>().IsInstance(*object));
    EXPECT_FALSE(DescribedType<Singer>().IsInstance(*object));
}

TEST(Implements, ListsTheInterfacesOfAllBases) {
    std::vector<const Type*> contracts;
    EachContract<Singer>(
        [&](auto contract) { contracts.push_back(&TypeOf<typename decltype(contract)::Interface>()); });
    // An interface comes before those it implements itself, and the bases follow in the order of
    // their declaration.
    EXPECT_EQ(contracts, (std::vector<const Type*>{&TypeOf<ILoudGreeter>(), &TypeOf<IGreeter>(),
                                                   &TypeOf<IDisposable>()}));
}

}  // namespace
}  // namespace platform
