#include "data/master/PictureBookAccessors.h"
#include "screens/book/PictureBookAreaViewModels.h"
#include "screens/book/PictureBookViewController.h"
#include "tests/usecases/UseCaseStage.h"

namespace game::screens {
namespace {

using data::EnumPictureBookCategory, data::EnumVignetteItemType;

class BookAreas : public usecases::UseCaseStage {};

TEST_F(BookAreas, ASecretCountsOnceItIsKnown) {
    using namespace data;
    Master<CharacterMasterData>().SetAll(
        {{.CharacterId = "wolf"}, {.CharacterId = "ghost", .SecretFlag = true}, {.CharacterId = "fox"}});
    UserManager::GetInstance()->Parameter->DifficultyLevel = 1;
    std::vector<PictureBookContent> contents;
    for (const char* id : {"wolf", "ghost", "fox"}) {
        auto& content = contents.emplace_back();
        content.Id = id;
        content.PictureBookId = "sea";
        content.VignetteItemType = EnumVignetteItemType::Character;
        content.VignetteItemId = id;
    }
    Master<PictureBookContentMasterData>().SetAll(contents);
    Bind<MstPictureBooks, MstPictureBookVignettes, MstPictureBookContents, MstEnemies,
         PictureBookAreaViewModelCreator>();
    const auto counted = [this] {
        const auto rate = Get<PictureBookAreaViewModelCreator>()->CalcCharacterRate("sea");
        return std::pair(rate.DiscoveredCount, rate.TotalCount);
    };
    const auto meet = [this](const char* id) {
        Get<UserPictureBookCharacters>()->AddAndUpdate({{.CharacterId = id, .CaptureMaxRank = 2}});
    };
    meet("wolf");
    EXPECT_EQ(counted(), std::pair(1, 2));
    meet("ghost");
    EXPECT_EQ(counted(), std::pair(2, 3));
    EXPECT_EQ(Get<PictureBookAreaViewModelCreator>()->CalcStarCount("sea"), 4);
}

TEST_F(BookAreas, ThoseThatEndComeLast) {
    using enum EnumPictureBookCategory;
    std::vector<PictureBookAreaViewModel> areas{
        {.PictureBookId = "ends", .HasEndDate = true, .Priority = 9, .Category = Event},
        {.PictureBookId = "less", .Priority = 1, .Category = Main},
        {.PictureBookId = "more", .Priority = 2, .Category = Main},
        {.PictureBookId = "event", .Category = Event}};
    PictureBookViewController::SortList(areas);
    std::string order;
    for (const auto& area : areas) order += area.PictureBookId + " ";
    EXPECT_EQ(order, "event more less ends ");
}

}  // namespace
}  // namespace game::screens
