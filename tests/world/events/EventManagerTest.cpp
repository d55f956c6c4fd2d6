/*
 * Runs the event manager frame by frame and watches events from entry to end, and tests the script
 * preprocessor on its own. The fixture binds a counting input service, enters events with or
 * without a script, and hands back weak pointers, which turn false once an event is gone. Owner,
 * Watcher, InputService and Effects stand at the places where the manager reaches out, and record
 * or steer what happens there. Work moves on only through frames, so most checks follow a call to
 * Frames or a wait for a condition.
 */
#include "world/events/EventManager.h"

#include "framework/core/ServiceLocator.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/ui/ContentStage.h"
#include "tests/ui/input/SilentInput.h"
#include "ui/effects/EffectInfo.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"
#include "world/events/EventPreprocessor.h"

namespace game::world {
namespace {

using data::ScriptSourceFlag;
using ::test::Await;

// An owner whose validity, position and consent the tests change while its events run. The node is
// what effects can be attached to, and is null unless a test sets it.
struct Owner final : Object, Implements<IEventOwner> {
    bool isValid = true, mayPlay = true;
    Vector3 position{1, 0, 0};
    Ptr<SceneObject> node;
    bool IsValidEventOwner() const override { return isValid; }
    Vector3 EventOwnerPosition() const override { return position; }
    Quaternion EventOwnerRotation() const override { return {}; }
    Ptr<Transform> EventOwnerNode() const override { return nullptr; }
    ui::EffectTarget EventOwnerEffectTarget() const override {
        ui::EffectTarget target;
        target.Target = node;
        return target;
    }
    // The same answer is given whatever is asked, so mayPlay decides for all queries.
    std::optional<data::MultiValue> QueryEventOwer(QueryEventOwerType) const override {
        return data::MultiValue(mayPlay);
    }
};

// Writes down the callbacks in the order they come. With fails set, the end is noted before it
// throws, so the record stays complete.
struct Watcher final : Object, Implements<IEventAction> {
    std::string seen;
    bool fails = false;
    void OnEntry(EventHandle&) override { seen += "entry "; }
    void OnSetup(EventHandle&) override { seen += "setup "; }
    void OnActive(EventHandle&) override { seen += "active "; }
    void OnDispose(EventHandle&) override {
        seen += "end ";
        if (fails) throw InvalidOperationException("no end");
    }
};

// Counts the holds on the player's control that are open now. leastStops keeps the lowest count
// ever left by a release, so a gap shows even if control was taken away again at once.
struct InputService final : Object, Implements<ui::SilentInput> {
    int stops = 0, leastStops = 1;
    AutoReleaseHandle AutoReleaseDisableControll() override {
        ++stops;
        // The handle captures this, so the service must outlive it. The fixture's destructor ends
        // the manager before the member input is released.
        return OnRelease([this] { leastStops = std::min(leastStops, --stops); });
    }
};

// Tells what is played, and where.
class Effects final : public ui::EffectManager {
public:
    std::string played;
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int) override {
        co_return nullptr;
    }
    Task<ui::EffectInfoRef> Create(ui::EffectType type, std::string name, Target, SetupParam,
                                   CancellationToken) override {
        played += name + " attached ";
        // Attached effects get the id "1" and placed ones "2", so that the id told to a script
        // shows which way was taken.
        co_return std::make_shared<ui::EffectInfo>("1", type, nullptr, name);
    }
    Task<ui::EffectInfoRef> Play(ui::EffectType type, std::string path, Vector3 position, Quaternion, Target,
                                 SetupParam, CancellationToken) override {
        played += path + " at " + std::to_string(int(position.x)) + " ";
        co_return std::make_shared<ui::EffectInfo>("2", type, nullptr, path);
    }
};
const ComponentType<Effects> s_effects;

class Events : public ui::ContentStage {
protected:
    Events() : ContentStage("content") {
        // Members are built before this body runs, so input exists when it is bound. It has to be
        // there before the first event with StopFlag::Input, which takes its hold at entry.
        events = EventManager::GetInstance();
        Await(events->Initialize());
        ServiceLocator<ui::IGameInputService>::Bind(Ptr<InputService>(input));
    }
    ~Events() override {
        ServiceLocator<ui::IGameInputService>::Unbind();
        // One test has already destroyed the manager by now, so this may be a second call.
        EventManager::Destroy();
    }

    // Enters an event without a script, so that nothing has to be loaded and only the action and
    // the flags count. The id tells events of one name apart.
    Ptr<EventHandle> Enter(const std::string& name, const Ptr<Owner>& whose = nullptr, EventFlag flags = {},
                           const std::string& id = "", Ptr<IEventAction> action = nullptr,
                           StopFlag stops = {}) {
        return events->EntryEvent(EventType::Object,
                                  {name, data::DynamicId{id}, flags, stops, ScriptSourceFlag::NoScript},
                                  whose, std::move(action));
    }
    Ptr<EventHandle> Run(const std::string& script, ScriptSourceFlag flags = {}) {
        return events->EntryEvent(EventType::Object, {script, {}, {}, {}, flags}, nullptr);
    }
    void Frames(int count = 1) {
        for (int i = 0; i < count; ++i) {
            // The frame loop goes first, so that work finished in this frame is seen by the
            // manager's update.
            FrameLoop::RunFrame(0.02f);
            events->UpdateScene();
        }
    }

    Ref<InputService> input = New<InputService>();
    Ref<Owner> owner = New<Owner>(), other = New<Owner>();
    Ptr<EventManager> events;
};

}  // namespace

TEST_F(Events, AnEventIsEnteredOnceUnlessItsFlagsSayOtherwise) {
    const auto first = Enter("a", owner, {}, "1");
    ASSERT_TRUE(first);
    EXPECT_FALSE(Enter("", owner));
    EXPECT_FALSE(Enter("a", owner, {}, "1"));
    EXPECT_TRUE(Enter("a", owner, {}, "2"));
    EXPECT_TRUE(Enter("a", owner, EventFlag::AllowSame, "1"));
    // The id is new, but this owner already has events named "a", and that is enough for a
    // refusal. Another owner gets in with the same flag, while DenySameEventName refuses whoever
    // the owner is.
    EXPECT_FALSE(Enter("a", owner, EventFlag::DenySameEventDynamicId, "3"));
    EXPECT_TRUE(Enter("a", other, EventFlag::DenySameEventDynamicId, "3"));
    EXPECT_FALSE(Enter("a", nullptr, EventFlag::DenySameEventName, "4"));
    // An event can be found before its first update too, so a second entry in the same frame is
    // noticed.
    EXPECT_EQ(events->FindEventFirst({owner, "a"}), first);
    Frames();
    EXPECT_EQ(events->FindEventFirst({owner, "a"}), first);
    // These are the first one, the one with id "2" and the copy let in by AllowSame.
    EXPECT_EQ(events->EnumerateEvent({owner, "a"}).size(), 3u);
    for (const auto& handle : events->EnumerateEvent({owner, "a"})) events->StopEvent(handle);
    // Stopping works at once: with no frame in between, nothing is found and the same name and id
    // may be entered again.
    EXPECT_FALSE(events->FindEventFirst({owner, "a"}));
    EXPECT_TRUE(Enter("a", owner, {}, "1"));
}

TEST_F(Events, AnEventEndsWithItsOwnerUnlessItMayOutliveHim) {
    const auto watcher = New<Watcher>();
    const auto mortal = Enter("mortal", owner, {}, "", Ptr<Watcher>(watcher));
    const auto lasting = Enter("lasting", owner, EventFlag::AllowInvalidOwner);
    Frames();
    EXPECT_EQ(watcher->seen, "entry setup active ");
    // While the owner is valid his position is read afresh. Once he isn't, the event falls back to
    // the place noted at entry, x = 1, and not to the last one seen, x = 5.
    owner->position = {5, 0, 0};
    EXPECT_EQ(lasting->OwnerPosition()->x, 5);
    owner->isValid = false;
    Frames();
    EXPECT_EQ(watcher->seen, "entry setup active end ");
    EXPECT_FALSE(mortal);
    ASSERT_TRUE(lasting);
    EXPECT_EQ(lasting->OwnerPosition()->x, 1) << "where he was at entry";
}

TEST_F(Events, ThePlayerHasNoControlUntilTheLastSuchEventEnds) {
    const auto first = Enter("a", nullptr, {}, "", nullptr, StopFlag::Input);
    EXPECT_EQ(input->stops, 1) << "in the same frame";
    const auto second = Enter("b", nullptr, {}, "", nullptr, StopFlag::Input);
    Frames(3);
    events->StopEvent(first);
    // The extra frames give a late release time to show. The second event still needs its hold, so
    // the count must not have touched 0 on the way.
    Frames(2);
    EXPECT_EQ(input->leastStops, 1);
    events->StopEvent(second);
    Frames();
    EXPECT_EQ(input->stops, 0);
}

TEST_F(Events, WhatAnEventMadeEndsWithItWhateverFails) {
    const auto watcher = New<Watcher>();
    watcher->fails = true;
    // A shared Ref keeps the handle after its end, so that it can still be asked and disposed of
    // again.
    const auto handle = Ref<EventHandle>::Share(Enter("a", nullptr, {}, "", Ptr<Watcher>(watcher)));
    std::string ended;
    const auto thing = [&](const std::string& name, bool fails = false) {
        return OnRelease([&ended, name, fails] {
            ended += name;
            if (fails) throw InvalidOperationException(name);
        });
    };
    handle->RegisterManagedDisposableObject(thing("1"), "x");
    handle->RegisterManagedDisposableObject(thing("2", true));
    handle->RegisterManagedDisposableObject(thing("3"), "x");
    handle->RegisterManagedDisposableObject(thing("4"));
    // Registers something new while the handle is being disposed of. It must be released as well,
    // or it would stay behind.
    handle->RegisterManagedDisposableObject(
        OnRelease([&] { handle->RegisterManagedDisposableObject(thing("!")); }));
    // Releases just the things registered under "x", in the order of their registration, and
    // leaves the event running.
    handle->DisposeManagedCollector("x");
    EXPECT_EQ(ended, "13");
    // Thing 2 and the watcher both throw, yet 4 and the late "!" are still released. The exception
    // comes out only after all that.
    EXPECT_THROW(handle->Dispose(), InvalidOperationException);
    EXPECT_EQ(ended, "1324!");
    EXPECT_FALSE(handle->IsValid());
    // A second call does nothing: neither the things nor the watcher are ended twice.
    handle->Dispose();
    handle->RegisterManagedDisposableObject(thing("5"));
    EXPECT_EQ(ended, "1324!5") << "too late to live";
    // No frame has run, so the event was never active, but it gets its end all the same.
    EXPECT_EQ(watcher->seen, "entry setup end ");
}

TEST_F(Events, AScriptCallsAnotherAndWaitsForItsAnswer) {
    // Watch is entered before Bell, so it can't count on the other script being there already.
    const auto watch = Run("Harbour/Watch");
    const auto bell = Run("Harbour/Bell", ScriptSourceFlag::AddEventHandler);
    ASSERT_TRUE(::test::RunFramesUntil([&] {
        events->UpdateScene();
        return !watch;
    }));
    // The answer is read from the manager's parameters, because the event that wrote it is gone by
    // now.
    EXPECT_EQ(events->EventKVExParam().DynamicParam.GetParam_Int("strokes"), 4);

    ASSERT_TRUE(bell);
    auto call = bell->GetWaitInvokeFunction({.FunctionName = "RingBell", .Argument = script::Value("dusk")});
    Frames(5);
    ASSERT_TRUE(call.IsCompleted());
    EXPECT_EQ(call.GetResult()->Number(), 8);
    // This call is still open when its event is stopped. It must be canceled, or whoever awaits it
    // would wait forever.
    auto late = bell->WaitInvokeFunction({.FunctionName = "RingBell"});
    events->StopEvent(bell);
    Frames(3);
    EXPECT_TRUE(late.IsCanceled());
}

TEST_F(Events, NobodyWaitsForAnEventThatEndedWithAllOthers) {
    const auto bell = Run("Harbour/Bell", ScriptSourceFlag::AddEventHandler);
    const auto watcher = New<Watcher>();
    Enter("next", nullptr, {}, "", Ptr<Watcher>(watcher));
    auto call = bell->WaitInvokeFunction({.FunctionName = "RingBell"});
    EventManager::Destroy();
    EXPECT_EQ(watcher->seen, "entry setup end ");
    // Plain frames, as Frames would call the manager that has just been destroyed.
    FrameLoop::RunFrames(3, 0.02f);
    EXPECT_TRUE(call.IsCanceled());
    EXPECT_FALSE(bell) << "nothing keeps it";
}

TEST_F(Events, ScriptsPlayEffectsWhereTheirOwnerIs) {
    // Puts the recording effects in place of the real manager before the first request is made.
    // The fixture doesn't know of it, so the test destroys it itself.
    SingletonHelper::SetupDerivedGO<Effects, ui::EffectManager>();
    const auto effects = ui::EffectManager::GetCastInstance<Effects>();
    // Gives one of three kinds of answer: "refused" if PlayEffect returns false, "nothing" if it
    // starts but never calls back, or else the id it told. AllowSame is needed because the events
    // of earlier calls still run under the same name.
    const auto play = [&](const Ptr<Owner>& whose, const script::EffectRequest& request) {
        const auto event = Enter("e", whose, EventFlag::AllowSame);
        const auto source = std::make_shared<script::ScriptSource>();
        source->Initialize("e", "wait 100", {});
        const auto module = New<script::ScriptModule>();
        module->Initialize(source, event);
        std::string told = "nothing";
        const auto functions = New<FunctionImplimentation>(events);
        const bool isStarted =
            functions->PlayEffect(module, request, [&](const std::string& id) { told = id; });
        Frames();
        return isStarted ? told : "refused";
    };
    owner->node = SceneObject::Create("Owner");
    using enum script::PlayEffectFlag;
    EXPECT_EQ(play(owner, {.Path = "fire"}), "2");
    EXPECT_EQ(play(owner, {.Path = "fire", .Position = Vector3(7, 0, 0)}), "2");
    EXPECT_EQ(play(owner, {.Path = "ring", .Flags = Attach}), "1");
    // Without an owner or a position the request is taken, but ends with an empty id and plays
    // nothing. To attach, a target is needed from the start, so that is refused.
    EXPECT_EQ(play(nullptr, {.Path = "fire"}), "") << "nowhere";
    EXPECT_EQ(play(nullptr, {.Path = "ring", .Flags = Attach}), "refused");
    EXPECT_EQ(play(owner, {}), "refused");
    // The owner now says no. IgnoreState goes past his answer.
    owner->mayPlay = false;
    EXPECT_EQ(play(owner, {.Path = "ring", .Flags = Attach}), "refused");
    EXPECT_EQ(play(owner, {.Path = "ring", .Flags = WithFlags(Attach, IgnoreState)}), "1");
    // Two effects were placed and two attached. The requests that were refused or had no place
    // left no trace.
    EXPECT_EQ(effects->played, "fire at 1 fire at 7 ring attached ring attached ");
    ui::EffectManager::Destroy();
}

TEST_F(Events, AnEventWithoutAScriptDoesntHoldUpTheOthers) {
    const auto missing = Run("Harbour/Nowhere");
    const auto again = Run("Harbour/Nowhere", ScriptSourceFlag::AddEventHandler);
    const auto next = Enter("next");
    // The events whose script can't be loaded must end by themselves, or next would never become
    // active.
    ASSERT_TRUE(::test::RunFramesUntil([&] {
        events->UpdateScene();
        return next->IsActive();
    }));
    EXPECT_FALSE(missing);
    EXPECT_FALSE(again);
}

namespace {

// Serves includes from a map. A path that isn't in it gives nullopt, which stands for a missing
// script.
struct Library final : Object, Implements<IEventPreprocessorExecutor> {
    std::map<std::string, std::string> texts;
    Task<std::optional<std::string>> LoadInclude(std::string, std::string path) override {
        const auto found = texts.find(path);
        co_return found == texts.end() ? std::nullopt : std::optional(found->second);
    }
};

}  // namespace

TEST(EventPreprocessor, PutsOtherScriptsInThePlaceOfTheirNames) {
    const auto library = New<Library>();
    library->texts = {{"a", "A"}, {"b", "  B\n#include_once \"a\""}, {"loop", "L\n#include \"loop\""}};
    // Each pair is a source and its result. A text without # comes back untouched, line ends and
    // indents included. With one, even inside a string, lines are trimmed and each ends in \n.
    // include_once yields to an earlier include, but doesn't stop a later one. Directives may
    // differ in case and use brackets. Lines that start with # and lead to no script are dropped,
    // as is one with a space after the #.
    const std::pair<const char*, const char*> cases[]{
        {"  x = 1\r\n  y", "  x = 1\r\n  y"},
        {"  x = \"#\"\r\n\r\n  y", "x = \"#\"\n\ny\n"},
        {"#include \"a\"\n#include \"a\"\n#include_once \"a\"", "A\nA\n"},
        {"#INCLUDE_once(\"a\")\n#include( \"a\" )", "A\nA\n"},
        {"#include \"b\"\n#include \"a\"", "B\nA\n"},
        {"# include \"a\"\n#define x\n#include\n#include \"nobody\"\nend", "end\n"}};
    for (const auto& [source, expected] : cases) {
        // Each case gets a new preprocessor, so that include_once remembers nothing from the one
        // before.
        const auto preprocessor = New<EventPreprocessor>("test", Ptr<Library>(library));
        EXPECT_EQ(Await(preprocessor->Preprocess(source)), expected) << source;
    }
    const auto preprocessor = New<EventPreprocessor>("test", Ptr<Library>(library));
    // Includes are resolved in passes over the whole text, here at most 3. Each pass adds one L
    // and leaves a new include behind, so the last one stays as text. Passes also explain the case
    // with "b" above: the outer "a" is put in first, and the include_once from "b" then finds it
    // done.
    EXPECT_EQ(Await(preprocessor->Preprocess("#include \"loop\"", 3)), "L\nL\nL\n#include \"loop\"\n");
}

}  // namespace game::world
