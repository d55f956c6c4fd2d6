#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "net/storage/UserDataRepository.h"
#include "platform/container/Container.h"
#include "usecases/common/LevelUpChecker.h"
#include "usecases/home/Stamina.h"

namespace game::usecases {
namespace {

using namespace data;

struct Clock final : Object, Implements<net::ITimeProvider> {
    bool IsValid() const override { return true; }
    DateTime Time() const override { return DateTime::UtcNow(); }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset::UtcNow(); }
};

// Each frame of the home screen. It allocates nothing.
void StaminaTick(benchmark::State& state) {
    UserManager::GetInstance()->Parameter =
        UserParameter{.Stamina = 5, .StaminaUpdatedAt = DateTime::UtcNow()};
    const auto container = New<Container>("Bench");
    container->BindWithInterfaces<Clock, StaminaModule>().Cached();
    container->Bind<MstConst>().Cached();
    const auto stamina = container->Resolve<StaminaModule>();
    stamina->Tick();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) stamina->Tick();
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
}
BENCHMARK(StaminaTick);

// The badge of the training menu. Ten times the materials take at most twelve times as long.
void LevelUpBadge(benchmark::State& state) {
    Master<CharacterMasterData>().SetAll(
        {{.CharacterId = "wolf", .ElementType = 1},
         {.TrainingType = EnumTrainingType::LevelUp, .CharacterId = "berry", .TrainingExpAmount = 100}});
    auto& player = *UserDataManager::GetInstance();
    player.UserCharacterData.SetInterface(New<net::UserDataRepository<UserCharacterData, UserCharacter>>());
    std::vector<UserCharacter> characters{{.Id = "hero", .CharacterId = "wolf", .Rank = 1, .Level = 1}};
    for (int i = 0; i < state.range(0); ++i)
        characters.push_back({.Id = std::to_string(i), .CharacterId = "berry", .Rank = 1, .Level = 1});
    UserCharacters().Put(std::move(characters));
    UserFormation team;
    team.FormationNo = 1;
    team.UserCharacterIds = {"hero"};
    player.UserFormationData.SetAll({team});

    const auto container = New<Container>("Bench");
    container->Bind<MstConst>().Cached();
    container->Bind<UserCharacters>().Cached();
    container->Bind<UserOrnaments>().Cached();
    container->Bind<UserFormations>().Cached();
    container->Bind<TrainingMaterialReinforceExpCalculator>().Cached();
    container->Bind<LevelUpChecker>().Cached();
    const auto checker = container->Resolve<LevelUpChecker>();
    for (auto _ : state) benchmark::DoNotOptimize(checker->IsShowBadge());
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
}
BENCHMARK(LevelUpBadge)->Arg(200)->Arg(2000);

}  // namespace
}  // namespace game::usecases
