/*
 * Checks when singletons and services come into being, who replaces them and what ends them. A
 * type's Declare gives its policy: the event that resets it, and whether it may be made freely or
 * needs permission or a creator. The fixture sends only "Reboot" and clears the scene, so a test
 * has to reset a type tied to another event itself. The service tests bind objects by hand and
 * watch the slot as those objects are replaced, destroyed or unbound.
 */
#include "framework/core/Singleton.h"

#include <gtest/gtest.h>

#include <thread>

#include "framework/core/LifeComponents.h"
#include "framework/core/ServiceLocator.h"
#include "platform/scene/EngineScene.h"

namespace game {
namespace {

class Plain : public Singleton<Plain>, public Implements<ISingleton> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }
    void OnAwake() override { ++awakes; }
    static inline int awakes = 0;
};

class Denied : public SingletonGO<Denied> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().DenyCreate().ResetOn("ExitInGame"); }
};

class Manager : public Singleton<Manager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().NeedCreator(); }
};
class MainManager : public Manager {
public:
    // Extends the base's policy, so a creator is still needed, while the reset event belongs to
    // the derived type alone.
    static SingletonPolicy Declare() { return Manager::Declare().ResetOn("Reboot"); }
};

class Singletons : public testing::Test {
protected:
    void TearDown() override {
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
        EngineScene::EndAll();
    }
};

TEST_F(Singletons, ArePlainObjectsMadeOnceAndEndedByTheirEvent) {
    // Instance only looks, while GetInstance makes the object when there is none.
    EXPECT_FALSE(Plain::Instance());
    const auto first = Plain::GetInstance();
    // Joined at once, so the count of awakes is read after the other thread has ended.
    std::thread([&] { EXPECT_EQ(Plain::GetInstance(), first); }).join();
    EXPECT_EQ(Plain::awakes, 1);
    const auto token = first->GetCancellationToken();
    SingletonHelper::CallEvent_DestroyAndReset("reboot");
    EXPECT_TRUE(Plain::IsInstance()) << "names are exact";
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    EXPECT_FALSE(Plain::IsInstance());
    EXPECT_TRUE(token.IsCancellationRequested());
    // The pointer turns null when its object ends, while the token taken before can still be
    // asked.
    EXPECT_FALSE(first);
}

TEST_F(Singletons, AreNotMadeWhileDenied) {
    EXPECT_FALSE(Denied::GetInstance());
    // A refused request must not leave an empty holder in the scene either.
    EXPECT_FALSE(FindSceneObject("/Singleton"));
    Denied::AllowCreate();
    const auto instance = Denied::GetInstance();
    ASSERT_TRUE(instance);
    EXPECT_EQ(instance->GetSceneObject()->Name(), "Denied");
    DestroyNow(instance->GetSceneObject());
    EXPECT_FALSE(Denied::IsInstance());
    // The permission outlasts the object's destruction. Only the reset below withdraws it, so the
    // last GetInstance is refused again.
    EXPECT_TRUE(Denied::Create()) << "made anew after somebody destroyed its object";
    SingletonHelper::CallEvent_DestroyAndReset("ExitInGame");
    EXPECT_FALSE(Denied::GetInstance());
}

TEST_F(Singletons, MadeAnewInTheFrameOfTheirResetLiveOn) {
    Denied::AllowCreate();
    const auto first = Denied::GetInstance();
    SingletonHelper::CallEvent_DestroyAndReset("ExitInGame");
    // The reset has withdrawn the permission, so it is given once more. Old and new now meet in
    // one frame, and the end of the first must not clear the slot that holds the second.
    Denied::AllowCreate();
    const auto second = Denied::GetInstance();
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    // The fixture's "Reboot" does not reach this type, and a leftover would disturb other tests.
    Denied::DestroyAndReset();
}

TEST_F(Singletons, OfABaseTypeAreMadeAsTheDerivedOne) {
    // No creator is set yet, so the request gives null.
    EXPECT_FALSE(Manager::GetInstance());
    SingletonHelper::SetupDerived<MainManager, Manager>();
    EXPECT_TRUE(Manager::GetCastInstance<MainManager>());
    // Only MainManager names this event, so the reset works only if the derived type's policy is
    // in force.
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    EXPECT_FALSE(Manager::IsInstance());
    // The creator now makes the plain base, and the cast to the derived type must throw instead of
    // giving null.
    Singleton<Manager>::SetCreator<Manager>();
    EXPECT_THROW(Manager::GetCastInstance<MainManager>(), InvalidCastException);
}

struct IService {
    virtual ~IService() = default;
};
class Provider : public Component, public Implements<IService, IServiceLocator> {
public:
    void OnBind() override { log += "+"; }
    void OnUnbind() override { log += "-"; }
    static inline std::string log;
};

TEST_F(Singletons, AServiceIsBoundAsLongAsItsObjectLivesUnlessReplaced) {
    using Slot = ServiceLocatorGO<IService>;
    const auto a = SceneObject::Create("a")->AddComponent<Provider>();
    const auto b = SceneObject::Create("b")->AddComponent<Provider>();
    Slot::Provide(a);
    Slot::Provide(b);
    // The first service was already replaced, so its end must leave the second one bound.
    DestroyNow(a->GetSceneObject());
    EXPECT_EQ(Slot::Instance(), b);
    DestroyNow(b->GetSceneObject());
    EXPECT_FALSE(Slot::Instance());
    // Two services were bound and both are destroyed, but OnUnbind has been called only once.
    EXPECT_EQ(Provider::log, "++-");
    EXPECT_FALSE(ServiceLocator<IService>::Instance());
}

// Puts another service in its place when it leaves.
class Retiring final : public Object, public Implements<IService, IServiceLocator> {
public:
    void OnBind() override {}
    // Binds from within Unbind, so Unbind must not empty the slot after this call, or the
    // successor would be lost.
    void OnUnbind() override { ServiceLocator<IService>::Bind(successor); }
    Ptr<IService> successor;
};

TEST_F(Singletons, AServiceMayBindItsSuccessor) {
    const auto successor = New<Retiring>();
    const auto service = New<Retiring>();
    service->successor = successor;
    ServiceLocator<IService>::Bind(service);
    ServiceLocator<IService>::Unbind(service);
    EXPECT_EQ(ServiceLocator<IService>::Instance(), successor);
    // The successor has none of its own, so its OnUnbind binds a null pointer and the slot ends up
    // empty.
    ServiceLocator<IService>::Unbind(successor);
    EXPECT_FALSE(ServiceLocator<IService>::Instance());
}

TEST_F(Singletons, SleepersWakeTogether) {
    const auto sleeper = SceneObject::Create("sleeper");
    // Adding the component puts its object to sleep at once, without a frame.
    sleeper->AddComponent<AwakeInactive>();
    EXPECT_FALSE(sleeper->IsActiveSelf());
    AwakeInactive::ActiveAll();
    EXPECT_TRUE(sleeper->IsActiveInHierarchy());
}

}  // namespace
}  // namespace game
