#include "data/rows/ProgressionRows.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "usecases/common/Items.h"

namespace game::screens {
namespace {

class HomeMission : public BattleScreenStage {
protected:
    HomeMission() {
        using namespace data;
        Bind<usecases::ItemIconNameGetter, HomeContentMissionDataCache>();
        cache = container->Resolve<HomeContentMissionDataCache>();
        const DateTime start(2020, 1, 1, 0, 0, 0, DateKind::Utc), end(2030, 1, 1, 0, 0, 0, DateKind::Utc);
        Master<MissionGroupMasterData>().SetAll({{.Id = "group", .StartAt = start, .EndAt = end},
                                                 {.Id = "over", .StartAt = start, .EndAt = start}});
        const auto mission = [](const char* id, Trigger trigger, int priority, const char* condition = "") {
            Mission row;
            row.Id = id;
            row.TriggerType = static_cast<int>(trigger);
            row.WorldDisplayPriority = priority;
            row.TriggerCondition1 = condition;
            return row;
        };
        Master<MissionMasterData>().SetAll(
            {mission("fight", Trigger{}, 5), mission("train", Trigger::TrainingCount, 9),
             mission("read", Trigger::ReadLandmark, 7, "tower"), mission("hidden", Trigger{}, 0)});
    }
    using Trigger = EnumMissionTriggerType;
    void Put(std::vector<data::UserMission> missions, const char* group = "group") {
        cache->PutUserMissionGroups({{.Id = group, .MissionList = std::move(missions)}});
    }
    std::string Shown() const {
        const auto mission = cache->GetUIMissionViewModel();
        return mission ? mission->Id : "";
    }
    Ptr<HomeContentMissionDataCache> cache;
};

TEST_F(HomeMission, TheMostImportantOpenMissionIsShownAndChangesOnlyWithWhatIsSeen) {
    Put({{"fight", false, 1, 4}, {"train", true, 4, 4}, {"hidden", false, 0, 4}, {"unknown", false, 0, 4}});
    EXPECT_EQ(Shown(), "fight");
    EXPECT_TRUE(cache->NeedHideMission);
    const auto shown = cache->GetUIMissionViewModel();
    Put({{"fight", false, 1, 4}});
    EXPECT_FALSE(cache->NeedHideMission);
    EXPECT_EQ(cache->GetUIMissionViewModel(), shown);
    Put({{"fight", false, 4, 4}});
    EXPECT_TRUE(cache->NeedHideMission && cache->HasReceivableMission());
    Put({{"hidden", false, 0, 4}});
    EXPECT_EQ(Shown(), "");
    Put({{"fight", false, 0, 4}}, "over");
    EXPECT_EQ(Shown(), "");
}

TEST_F(HomeMission, OnlyWhatCountsForItAsksForTheListAnew) {
    const struct {
        const char* mission;
        bool training, battle;
    } cases[] = {{"fight", false, true}, {"train", true, false}, {"read", false, false}};
    for (const auto& each : cases) {
        Put({{each.mission, false, 0, 4}});  // nobody has shown it yet
        const auto asks = [&](auto operation) {
            cache->NeedUpdateMissionList = false;
            (cache.Get()->*operation)();
            return cache->NeedUpdateMissionList;
        };
        EXPECT_EQ(asks(&HomeContentMissionDataCache::UpdateIfMissionTriggerIsTraining), each.training);
        EXPECT_EQ(asks(&HomeContentMissionDataCache::UpdateIfMissionTriggerIsBattle), each.battle);
        EXPECT_FALSE(asks(&HomeContentMissionDataCache::UpdateIfMissionTriggerIsIaa));
    }
}

TEST_F(HomeMission, AListThatWasAskedForBeforeAFightIsNotShownAfterIt) {
    cache->EnqueueMissionListHandler(New<remote::IMissionListHandler>());
    cache->UpdateIfMissionTriggerIsBattle();
    EXPECT_FALSE(cache->HasMissionListHandler());
}

TEST_F(HomeMission, ALandmarkCountsAsSoonAsItIsRead) {
    std::string told;
    cache->OnHomeMissionUpdateNotify = [&](const auto& mission) { told += mission->Id; };
    Put({{"read", false, 0, 1}});
    EXPECT_FALSE(cache->IsTargetLandmarkMission("well"));
    cache->ClearLandmarkMission("well");
    EXPECT_FALSE(cache->IsClearedLandmarkMission("tower"));
    cache->ClearLandmarkMission("tower");
    EXPECT_EQ(told, "read");
    EXPECT_TRUE(cache->HasReceivableMission());
    Put({{"read", false, 0, 1}});
    EXPECT_TRUE(cache->IsClearedLandmarkMission("tower")) << "though the server doesn't know it yet";
}

}  // namespace
}  // namespace game::screens
