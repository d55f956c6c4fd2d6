#include <benchmark/benchmark.h>

#include <deque>
#include <mutex>

#include "services/errors/ErrorCoordinator.h"

// A message that nobody reads costs at most five times as much as keeping its text.
namespace game::services {

const std::string c_line = "[BattleUseCase] The party has reached the next room of the dungeon";

void KeepTextInLockedQueue(benchmark::State& state) {
    std::mutex lock;
    std::deque<std::string> texts;
    for (auto _ : state) {
        std::string text = c_line;
        std::lock_guard guard(lock);
        texts.push_back(std::move(text));
        if (texts.size() > 100) texts.pop_front();
    }
}
BENCHMARK(KeepTextInLockedQueue);

void LogMessageThatNobodyReads(benchmark::State& state) {
    const auto handler = New<DefaultErrorLogHandler>();
    Log::SetHandler(handler);
    int logged = 0;
    for (auto _ : state) {
        Log::Info(c_line);
        if (++logged % 100 == 0) benchmark::DoNotOptimize(handler->TakeNext());
    }
    Log::SetHandler(nullptr);
}
BENCHMARK(LogMessageThatNobodyReads);

}  // namespace game::services
