/*
 * Checks how events and observable values treat subscribers that come, go or destroy the sender
 * while a call is under way. Raise calls the subscribers in order before it returns. A value also
 * calls a new subscriber straight away, and a Set from another thread takes effect when the posted
 * calls are run.
 */
#include "platform/object/Event.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/task/Cancellation.h"

namespace platform {
namespace {

TEST(Event, TellsTheListAsItWasWhenTheCallBegan) {
    std::string log;
    auto event = std::make_unique<Event<int>>();
    auto owner = New<Object>();
    Subscription second;
    event->Subscribe([&](int) {
        log += "a";
        // Ends b while the event is being raised: b still gets this call, as the list was fixed
        // when it began, and the new subscriber waits for the next one.
        second.Dispose();
        event->Subscribe([&](int) { log += "new"; });
    });
    second = event->Subscribe([&](int) { log += "b"; });
    event->Subscribe(owner, [&](int) { log += "c"; });
    event->Raise(1);
    EXPECT_EQ(log, "abc");
    owner.Reset();
    log.clear();
    event->Raise(2);
    EXPECT_EQ(log, "anew");

    // The sender may go inside its own event, and a subscription may end after its event.
    auto late = event->Subscribe([&](int) { event.reset(); });
    event->Raise(3);
    late.Dispose();
}

TEST(Event, ASubscriptionCanEndWithAToken) {
    int calls = 0;
    Event<> event;
    CancellationTokenSource source;
    event.Subscribe([&] { ++calls; }).EndWith(source.Token());
    event.Raise();
    source.Cancel();
    event.Raise();
    // The token is already canceled, so this subscription ends before the next Raise.
    event.Subscribe([&] { ++calls; }).EndWith(source.Token());
    event.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(ObservableValue, TellsOnTheMainThreadWhatAWorkerSet) {
    std::vector<int> seen;
    auto value = std::make_unique<ObservableValue<int>>(1);
    const auto& readOnly = *value;
    readOnly.Subscribe([&](const int& v) { seen.push_back(v); });
    std::thread([&] { value->Set(2); }).join();
    EXPECT_EQ(readOnly.Get(), 1);
    RunPostedCalls();
    EXPECT_EQ(seen, (std::vector<int>{1, 2}));

    // The posted call outlives the value and must cope with finding it gone.
    std::thread([&] { value->Set(3); }).join();
    value.reset();
    RunPostedCalls();
}

TEST(ObservableValue, TellsAtOnceAndOnChangesOnly) {
    std::vector<int> seen;
    ObservableValue<int> value(1);
    value.Subscribe([&](const int& v) { seen.push_back(v); });
    value.Set(1);
    value.Set(2);
    EXPECT_EQ(seen, (std::vector<int>{1, 2}));
}

TEST(ObservableValue, MayBeSetAndEndedByItsSubscribers) {
    std::string log;
    auto value = std::make_unique<ObservableValue<std::string>>("a text that is too long for its limit");
    value->Subscribe([&](const auto& text) {
        log += text.substr(0, 6) + ",";
        if (text.size() > 10) value->Set(text.substr(0, 6));
    });
    EXPECT_EQ(log, "a text,a text,") << "the first call sets it as well";
    value->Subscribe([&](const auto& text) {
        if (text == "end") value.reset();
    });
    value->Subscribe([&](const auto& text) { log += text; });
    // The first subscriber logs "end,", the second destroys the value, and the third still gets
    // its call and adds "end".
    value->Set("end");
    EXPECT_EQ(log, "a text,a text,a textend,end");
}

}  // namespace
}  // namespace platform
