#include <gtest/gtest.h>

#include "data/master/ConstAccessors.h"
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/container/Container.h"
#include "screens/formation/TutorialInventory.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::screens {
namespace {

struct Lessons final : Object, Implements<ui::ITutorialFreeTrigger> {
    bool isOver = false;
    bool IsActiveFreeTutorial(Free) const override { return !isOver; }
    bool IsCompleteFreeTutorial(Free) const override { return isOver; }
};

class TeamList : public testing::Test {
protected:
    TeamList() {
        container->Bind<data::MstConst>().Single();
        container->Bind<ui::ITutorialFreeTrigger>().Instance(Ptr<ui::ITutorialFreeTrigger>(lessons));
        container->Bind<FormationSort>().Single();
        data::Master<data::ConstMasterData>().SetAll(
            {{.Key = "TUTORIAL_RANKUP_ADD_CHARACTER_ID", .Value = "hare"},
             {.Key = "TUTORIAL_RANKUP_TARGET_RANK", .Value = "2"},
             {.Key = "TUTORIAL_FORMATION_ADD_ORNAMENT_ID", .Value = "lamp"}});
    }
    ~TeamList() override { data::MasterDataManager::Destroy(); }

    void Add(const char* id, int day, int order, int level, int rank) {
        const auto& icon = icons.emplace_back(std::make_shared<data::UIPlacementIconModel>());
        icon->MasterId = id;
        icon->CreatedAt = DateTimeOffset(DateTime(2026, 1, day, 0, 0, 0, DateKind::Utc));
        icon->Order = order;
        icon->Level = level;
        icon->Rank = rank;
    }
    template <class Sort>
    std::string Sorted() {
        std::string order;
        for (const auto& icon : container->Make<Sort>()->SortDefault(icons)) order += icon->MasterId + " ";
        return order;
    }

    Ref<Container> container = New<Container>("Teams");
    Ref<Lessons> lessons = New<Lessons>();
    PlacementIcons icons;
};

TEST_F(TeamList, WhomALessonIsAboutStandsInFront) {
    Add("old", 1, 0, 90, 5);
    Add("hare", 2, -1, 1, 2);  // not of the rank
    Add("member", 3, 2, 5, 1);
    Add("strong", 3, -1, 50, 1);
    Add("hare", 1, -1, 1, 3);
    Add("new", 9, -1, 1, 1);
    Add("lamp", 1, -1, 1, 1);
    EXPECT_EQ(Sorted<FormationSort>(), "old member strong hare hare new lamp ");
    EXPECT_EQ(Sorted<FormationSort_Tutorial>(), "hare lamp new member strong hare old ");
    EXPECT_EQ(Sorted<FormationSort_TutorialFreeFormation>(), "new member strong hare old hare lamp ");
    lessons->isOver = true;
    EXPECT_EQ(Sorted<FormationSort_TutorialFreeFormation>(), Sorted<FormationSort>());
}

}  // namespace
}  // namespace game::screens
