#include "platform/task/Channel.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

class Channels : public testing::Test {
protected:
    void TearDown() override { FrameLoop::EndAllWaits(); }

    // Notes what it reads, and after each value does something else for some frames.
    static Task<> Listen(AsyncSequence<int> values, std::string* heard, int framesBetween) {
        while (const auto value = co_await values.Next()) {
            *heard += std::to_string(*value) + " ";
            if (framesBetween > 0) co_await wait::Frames(framesBetween);
        }
        *heard += "end";
    }
};

TEST_F(Channels, GiveEveryReaderEveryValueFromHisFirstMomentOn) {
    auto channel = std::make_unique<Channel<int>>();
    channel->Write(0);
    std::string quick, slow, late;
    const auto first = Listen(channel->Read(), &quick, 0);
    const auto second = Listen(channel->Read(), &slow, 2);
    channel->Write(1);
    channel->Write(2);
    EXPECT_EQ(quick, "1 2 ") << "inside the call";
    EXPECT_EQ(slow, "1 ");
    const auto third = Listen(channel->Read(), &late, 0);
    channel->Write(3);
    channel.reset();
    FrameLoop::RunFrames(10);
    EXPECT_EQ(quick, "1 2 3 end");
    EXPECT_EQ(slow, "1 2 3 end");
    EXPECT_EQ(late, "3 end");
}

TEST_F(Channels, ACancelledReaderLeavesTheOthersAlone) {
    Channel<int> channel;
    CancellationTokenSource source;
    std::string heard, other;
    const auto canceled = Listen(channel.Read(source.Token()), &heard, 0);
    const auto running = Listen(channel.Read(), &other, 0);
    source.Cancel();
    channel.Write(1);
    EXPECT_TRUE(canceled.IsCanceled());
    channel.Close();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(other, "1 end");
}

struct Noted {
    std::string* log;
    ~Noted() { *log += "gone "; }
};

AsyncSequence<int> CountSlowly(std::string* log, int failAt) {
    const Noted noted{log};
    for (int i = 1;; ++i) {
        if (i == failAt) throw InvalidOperationException("enough");
        co_await wait::Yield();
        *log += "made" + std::to_string(i) + " ";
        co_yield i;
    }
}

TEST_F(Channels, SequencesAreMadeOnlyAsFarAsTheyAreRead) {
    static auto readTwo = [](std::string* log) -> Task<> {
        auto numbers = CountSlowly(log, 0);
        *log += "made nothing ";
        for (int i = 0; i < 2; ++i) *log += "read" + std::to_string(*co_await numbers.Next()) + " ";
    };
    std::string log;
    const auto reading = readTwo(&log);
    FrameLoop::RunFrames(5);
    EXPECT_EQ(log, "made nothing made1 read1 made2 read2 gone ");

    static auto readAll = [](AsyncSequence<int> numbers) -> Task<std::string> {
        std::string failure;
        try {
            while (co_await numbers.Next()) {
            }
        } catch (const InvalidOperationException& e) {
            failure = e.Message();
        }
        co_return failure + (co_await numbers.Next() ? " more" : " end");
    };
    const auto failing = readAll(CountSlowly(&log, 3));
    FrameLoop::RunFrames(5);
    EXPECT_EQ(failing.GetResult(), "enough end");
}

}  // namespace
}  // namespace platform
