/*
 * Exercises the free functions for scene objects, components, release handles, sorting, text and
 * vectors. The fixture gives its tests one root object, and Add hangs further objects below it, so
 * that searches and counts start from a known tree. Where a test destroys an object, it runs a
 * frame of FrameLoop before it looks at the outcome. The four tests at the end use neither the
 * fixture nor a scene.
 */
#include <gtest/gtest.h>

#include <thread>

#include "framework/math/VectorExtension.h"
#include "framework/objects/ComponentExtension.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/rendering/EffectComponents.h"
#include "framework/rendering/FontBatcher.h"
#include "framework/text/StringExtension.h"
#include "platform/camera/Material.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Label.h"

namespace game {
namespace {

class Marker final : public Component {};
class Lamp final : public Component {};

class SceneUtility : public testing::Test {
protected:
    // Scenes and waits belong to the process and not to the fixture, so they are ended here before
    // the next test builds its own root.
    ~SceneUtility() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    // Without a parent the object goes below root, not to the top of the scene. A test that wants
    // a second top object has to call SetParent with null afterwards.
    Ptr<SceneObject> Add(const char* name, Ptr<SceneObject> parent = nullptr) {
        return SceneObject::Create(name, parent ? parent : root);
    }
    Ptr<SceneObject> root = SceneObject::Create("Root");
};

TEST_F(SceneUtility, ADeepSearchLooksAmongAnObjectsOwnChildrenFirst) {
    // The order of creation matters: A and its child n exist before the n directly below root. A
    // plain depth-first walk would meet A/n first, so finding near shows that direct children are
    // compared before deeper ones.
    const auto a = Add("A"), deep = Add("n", a), near = Add("n");
    EXPECT_EQ(FindDeepChild(root, "n"), near);
    EXPECT_EQ(FindDeepChild(root->GetTransform(), "A/n"), deep);
    EXPECT_EQ(FindDeepParent(deep, "n"), nullptr) << "it is not above itself";
    EXPECT_EQ(FindDeepParent(deep, "Root"), root);
    EXPECT_EQ(GetFullName(deep), "Root/A/n");
    EXPECT_EQ(GetFullName(deep, 1), "A/n");
    EXPECT_EQ(GetRoot(deep), root);
    // The three are A, A/n and the n below root; root itself is not counted.
    EXPECT_EQ(GetAllChild(root).size(), 3u);
    near->SetActive(false);
    // Root has two direct children, A and n. With n switched off only A is left, and A/n is not
    // counted since it is a grandchild.
    EXPECT_EQ(GetChildrenWithoutGrandchildren(root).size(), 1u);
    EXPECT_EQ(GetChildren(root, true).size(), 3u);
}

TEST_F(SceneUtility, AddsAComponentOnceAndTellsAroundIt) {
    std::string log;
    // Adds "before " only while the object has no Marker yet. Were it called after the component
    // was added, the log would show "?" instead.
    const auto before = [&](const Ptr<SceneObject>& object) {
        log += HasComponent<Marker>(object) ? "?" : "before ";
    };
    const auto after = [&](const Ptr<Marker>& marker) { log += marker->Name(); };
    const auto marker = GetAddComponent<Marker>(root, before, after);
    // A component can stand in for its object. The Marker is found, so neither callback runs again
    // and the log stays "before Root".
    EXPECT_EQ(GetAddComponent<Marker>(marker, before, after), marker);
    EXPECT_EQ(log, "before Root");
    EXPECT_EQ(GetAddComponent(root, platform::DescribedType<Marker>()), marker);

    const auto child = Add("Child");
    const auto below = GetAddComponent<Marker>(child);
    // The Marker on root is left out although the search starts there, so only the one on Child
    // comes back.
    EXPECT_EQ(GetComponentsInChildrenWithoutSelf<Marker>(marker), std::vector<Ptr<Marker>>{below});
    child->SetActive(false);
    EXPECT_TRUE(GetComponentsInChildrenWithoutSelf<Marker>(root).empty());
    EXPECT_EQ(GetAddComponent<Marker>(Ptr<SceneObject>()), nullptr);
}

TEST_F(SceneUtility, WhatIsGoneIsNoTarget) {
    const auto object = Add("Gone");
    const auto marker = object->AddComponent<Marker>();
    EXPECT_TRUE(IsActiveComponent(marker));
    // The join makes the order certain: the request from the other thread is over before the frame
    // runs, so a Marker that is still valid afterwards was really refused and not just late.
    std::thread([&] { SafeDestroySceneObject(marker); }).join();
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(IsValidComponent(marker)) << "only the main thread destroys";
    SafeDestroySceneObject(marker);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(IsValidComponent(marker));
    EXPECT_TRUE(IsNullObject(object));
    // From here on the calls get a component and an object that are gone. They have to return an
    // empty result or do nothing, without throwing.
    EXPECT_EQ(GetFullName(marker), "");
    SetPositionY(marker, 3);
    DestroySelf(object);
    EXPECT_EQ(GetComponentIfValid(marker), nullptr);
}

class Configured final : public Component {
public:
    Serialized<int> count{"count"};
    // A reference to another component, beside the plain value above, so that the copy is checked
    // for both kinds of field.
    Serialized<Marker> marker{"marker"};
};

TEST_F(SceneUtility, CopiesWhatAComponentWasSetUpWith) {
    const auto source = Add("Source")->AddComponent<Configured>();
    source->count = 3;
    source->marker = source->GetSceneObject()->AddComponent<Marker>();
    const auto copy = CopyComponent<Configured>(Add("Copy"), source);
    EXPECT_EQ(copy->count, 3);
    // The reference is copied as it is: both components point to the one Marker on Source, and no
    // second Marker is made for the copy.
    EXPECT_EQ(copy->marker, source->marker);
    EXPECT_EQ(CopyComponent<Configured>(copy, nullptr), nullptr);
}

TEST_F(SceneUtility, KeepsOneOfEachKind) {
    const auto first = Add("1")->AddComponent<Lamp>(), second = Add("2")->AddComponent<Lamp>();
    const auto other = Add("3")->AddComponent<Marker>();
    // The argument is the one to keep, even though it is the younger. The other Lamp goes, and the
    // Marker stays because it is of another type.
    DestroyDuplicatedBehaviour<Lamp>(second);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    EXPECT_TRUE(other);
}

TEST_F(SceneUtility, APlaceIsRestoredAlsoAfterAFailure) {
    const auto transform = root->GetTransform();
    transform->SetPosition({1, 2, 3});
    // The action sees the transform at zero and then throws. The exception has to reach the
    // caller, and the place (1, 2, 3) has to be back by then.
    EXPECT_THROW(LocalBaseAction(transform,
                                 [&] {
                                     EXPECT_EQ(transform->Position(), Vector3::Zero);
                                     throw InvalidOperationException("no");
                                 }),
                 InvalidOperationException);
    EXPECT_EQ(transform->Position(), (Vector3{1, 2, 3}));

    const auto child = Add("Child");
    // Below a parent at (1, 2, 3), the local place (0, 1, 0) is (1, 3, 3) in the world. That world
    // place has to survive the loss of the parent, although false is passed.
    SetLocalPosition(child, 0, 1, 0);
    SetParent(child, nullptr, false);
    EXPECT_EQ(child->GetTransform()->Position(), (Vector3{1, 3, 3})) << "a new root stays where it is";
}

TEST_F(SceneUtility, LayersSkipWhatTheCheckRefusesButNotItsChildren) {
    const auto child = Add("Child");
    // The check refuses root alone. Root keeps layer 0, but the walk still goes on to Child and
    // gives it 7.
    SetLayerRecursively(root, 7, [&](SceneObject& object) { return &object != root.Get(); });
    EXPECT_EQ(root->Layer(), 0);
    EXPECT_EQ(child->Layer(), 7);
    EXPECT_THROW(SetLayerRecursively(root, "no such layer"), ArgumentException);
}

TEST_F(SceneUtility, TextsGoBackToTheParentsThatTheyHadFirst) {
    const auto batcher = Add("Batcher")->AddComponent<FontBatcher>();
    const auto contents = Add("Contents"), home = Add("Home"), text = Add("Text", home);
    text->AddComponent<Label>();
    // Fills the batcher's fields by walking its member list. The cast is unchecked, so each member
    // must be a SerializedField; "contents" gets a transform and the others get the Label.
    for (Member* member = batcher->FirstMember(); member; member = member->Next()) {
        auto& field = static_cast<SerializedField&>(*member);
        const bool isParent = field.Name() == "contents";
        field.SetReferences({isParent ? Ptr<Object>(contents->GetTransform()) : text->GetComponent<Label>()});
    }
    // Nothing was batched yet, so there is no parent to go back to and the text must stay where it
    // is.
    batcher->UnBatch();
    EXPECT_EQ(text->Parent(), home);
    batcher->Batch();
    EXPECT_EQ(text->Parent(), contents);
    // The text is moved between two calls of Batch. The second call must not take root as the
    // parent to return to, since Home was noted first.
    text->SetParent(root);
    batcher->Batch();
    batcher->UnBatch();
    EXPECT_EQ(text->Parent(), home);
}

TEST_F(SceneUtility, AWipeFollowsTheGraphicThatIsThere) {
    const auto wipe = Add("Wipe")->AddComponent<ControlWipeValue>();
    // A frame without a graphic must pass quietly. The Label comes only afterwards, and the next
    // frame has to find it and replace the 5 with 0.
    FrameLoop::RunFrame(0.1f);
    const auto material = New<Material>();
    wipe->GetSceneObject()->AddComponent<Label>()->SetMaterial(material);
    material->SetFloat("_Value", 5);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(material->GetFloat("_Value"), 0);
}

TEST(ObjectUtility, HandlesAreReleasedOnceAndBeforeTheNextIsStored) {
    std::string log;
    const auto take = [&](const char* name) -> AutoReleaseHandle {
        // The provider is a temporary here, so the returned handle is what keeps it alive until
        // its release writes the name.
        return std::make_shared<AutoReleaseProvider<>>(nullptr, nullptr, [&log, name] { log += name; })
            ->CreateAutoRelease();
    };
    AutoReleaseHandle field = take("a");
    SetDispose(field, take("b"));
    // Storing a handle over itself must not release it, so the log still holds only "a".
    SetDispose(field, field);
    EXPECT_EQ(log, "a");
    DisposeAndNull(field);
    DisposeAndNull(field);
    EXPECT_EQ(log, "ab");

    CancellationTokenSource source;
    const auto token = source.Token();
    CancelDisposeAndNull(source);
    CancelDisposeAndNull(source);
    EXPECT_TRUE(token.IsCancellationRequested());
    EXPECT_FALSE(source);
    // With one empty token there is nothing to link, so the other token itself comes back.
    EXPECT_EQ(CreateOptimizedLinkedTokenSource({}, token), token);
}

TEST(ObjectUtility, ASortOutlivesItsComparison) {
    std::vector<int> list{3, 1, 2};
    // The exception is swallowed. Only the number of elements is checked, as the order after a
    // broken sort is not promised.
    SafeSortList(list, [](int, int) -> int { throw InvalidOperationException("no"); });
    EXPECT_EQ(list.size(), 3u);
    SafeSortList(list, [](int a, int b) { return a - b; });
    EXPECT_EQ(list, (std::vector<int>{1, 2, 3}));
    EXPECT_EQ(SafeCast<int>(std::any(1.5f)), 0);
    EXPECT_EQ(AsyncNop(5).GetResult(), 5);
}

TEST(StringExtension, CountsLettersAsAReaderDoes) {
    EXPECT_EQ(TrancationString("abcdef", 3, "..."), "abc...");
    EXPECT_EQ(TrancationString("abcdef", 6, "..."), "abcdef");
    // The letter e with its combining accent counts as one, so a limit of 2 keeps three code
    // points.
    EXPECT_EQ(TrancationString("e\u0301a\u3042", 2), "e\u0301a");
    EXPECT_THROW(TrancationString("a", -1), ArgumentException);
    EXPECT_EQ(InsertAllBetween("a\u3042c", ", "), "a, \u3042, c");
    EXPECT_EQ(ReplaceFirst("aXbX", "X", ""), "abX");
    EXPECT_EQ(LowerHead("ABC") + UpperHead("1abc") + UpperHead("a") + LowerHead(""), "aBC1abcA");
    int number = 7;
    EXPECT_FALSE(ParseTo("12x", number));
    // A failed parse overwrites the 7 with 0 and does not leave the old value.
    EXPECT_EQ(number, 0);
    EXPECT_EQ(ToNumberFixedCultureString(1234567) + ToNumberFixedCultureString(-1000.0), "1,234,567-1,000");
    EXPECT_FALSE(IsNullOrEmpty(" "));
    EXPECT_TRUE(IsNullOrEmpty(std::string()) && IsNullOrEmpty(std::optional<std::string>()));
}

TEST(VectorExtension, NamesSayWhereThePartsGo) {
    EXPECT_TRUE(ToVector3_x0y({1, 2}).Equals({1, 0, 2}));
    // The 9 takes the place that the name marks with 0.
    EXPECT_TRUE(ToVector3_0yz(Vector3{1, 2, 3}, 9).Equals({9, 2, 3}));
    EXPECT_TRUE(ToVector2_xz(Vector3{1, 2, 3}).Equals({1, 3}));
    EXPECT_TRUE(OverwriteY(Vector3{1, 2, 3}, Vector3{7, 8, 9}).Equals({1, 8, 3}));
    EXPECT_TRUE(OverwriteX(Multiply(Vector2{1, 2}, Vector2{3, 4}), 5).Equals({5, 8}));
    EXPECT_TRUE(EqualZero(Vector2{0, 0}));
    EXPECT_TRUE(EqualZero(Vector3{0, -0.0f, 0}));
    // The comparison with zero is exact: negative zero passes, but even 1e-30 does not.
    EXPECT_FALSE(EqualZero(Vector3{0, 1e-30f, 0}));
}

}  // namespace
}  // namespace game
