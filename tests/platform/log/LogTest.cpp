#include "platform/log/Log.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/object/Implements.h"

namespace platform {
namespace {

using Texts = std::vector<std::string>;

struct Listening {
    explicit Listening(Log::Listener listener) : id(Log::AddListener(std::move(listener))) {}
    ~Listening() { Log::RemoveListener(id); }
    int id;
};

TEST(Log, ListenersAreAskedNewestFirstUntilOneTakesTheEntry) {
    Texts heard;
    Listening first([&](const LogEntry& entry) {
        heard.push_back("first " + entry.Text());
        return true;
    });
    Listening second([&](const LogEntry& entry) {
        heard.push_back("second " + entry.Text());
        return entry.type == LogType::Warning;
    });
    Log::Warning("low on memory");
    Log::Exception(std::make_exception_ptr(IOException("disk full")));
    EXPECT_TRUE(heard.empty());
    DeliverLogEntries();
    EXPECT_EQ(heard, (Texts{"second low on memory", "second IOException: disk full",
                            "first IOException: disk full"}));
}

TEST(Log, EntriesOfAllThreadsArriveAndWhatAListenerLogsComesInTheNextFrame) {
    int count = 0;
    Listening listening([&](const LogEntry& entry) {
        if (++count == 1) Log::Info("from the listener");
        return true;
    });
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) threads.emplace_back([] { Log::Info("from a worker"); });
    for (auto& thread : threads) thread.join();
    DeliverLogEntries();
    EXPECT_EQ(count, 4);
    DeliverLogEntries();
    EXPECT_EQ(count, 5);
}

TEST(Log, AFailingOrRemovedListenerDoesNotKeepTheEntryFromTheOthers) {
    Texts heard;
    Listening last([&](const LogEntry& entry) {
        heard.push_back(entry.Text());
        return true;
    });
    Listening removed([&](const LogEntry&) {
        heard.push_back("removed");
        return true;
    });
    Listening failing([&](const LogEntry&) -> bool {
        Log::RemoveListener(removed.id);
        throw InvalidOperationException("broken listener");
    });
    Log::Warning("text");
    DeliverLogEntries();
    EXPECT_EQ(heard, Texts{"text"});
}

class RecordingHandler final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override { texts.push_back(entry.Text()); }
    Texts texts;
};

TEST(Log, AHandlerTakesThePlaceOfTheDefaultOneUntilThatIsRestored) {
    auto handler = New<RecordingHandler>();
    ASSERT_TRUE(Log::Handler() == Log::DefaultHandler());
    Log::SetHandler(handler);
    Log::Error("seen");
    EXPECT_FALSE(Log::Handler() == Log::DefaultHandler());
    Log::SetHandler(nullptr);
    Log::Warning("not seen");
    EXPECT_TRUE(Log::Handler() == Log::DefaultHandler());
    EXPECT_EQ(handler->texts, Texts{"seen"});
}

TEST(Log, ArgumentsFillTheirPlacesAndOtherBracesStay) {
    EXPECT_EQ((LogEntry{LogType::Log, "{1} of {0}, {2} {", {"ten", "{0}"}}).Text(), "{0} of ten, {2} {");
    EXPECT_EQ((LogEntry{LogType::Log, "{\"a\":{0}}"}).Text(), "{\"a\":{0}}");
}

}  // namespace
}  // namespace platform
