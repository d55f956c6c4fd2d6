#include "data/master/PictureBookAccessors.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/book/PictureBookUseCases.h"

namespace game::usecases {
namespace {

using data::EnumPictureBookVignetteCategory, data::EnumVignetteItemType;

// Four pictures of a sea: "first", then two that open together, then a difficult one.
// Each wants one wolf more.
class BookPictures : public UseCaseStage {
protected:
    BookPictures() {
        using namespace data;
        const auto picture = [](const char* id, EnumPictureBookVignetteCategory category, int priority) {
            return data::PictureBookVignette{.Category = category,
                                             .Id = id,
                                             .PictureBookId = "sea",
                                             .DioramaId = "board",
                                             .Rank = 1,
                                             .PriorityAsc = priority};
        };
        Master<PictureBookVignetteMasterData>().SetAll(
            {picture("hard", EnumPictureBookVignetteCategory::Difficult, 1),
             picture("second", EnumPictureBookVignetteCategory::Normal, 2),
             picture("third", EnumPictureBookVignetteCategory::Normal, 2),
             picture("first", EnumPictureBookVignetteCategory::Normal, 1)});
        std::vector<PictureBookVignetteItem> items;
        for (const char* id : {"first", "second", "third", "hard"})
            items.push_back({.VignetteItemType = EnumVignetteItemType::Character,
                             .Id = id,
                             .PictureBookVignetteId = id,
                             .VignetteItemId = std::string("wolf_") + id,
                             .DioramaHoleId = "0"});
        Master<PictureBookVignetteItemMasterData>().SetAll(items);
        Master<DioramaMasterData>().SetAll({{.DioramaId = "board", .CharacterAnchorCount = 2}});
        Bind<MstDioramas, MstPictureBookVignettes, MstPictureBookVignetteItems,
             remote::PictureBookRemoteLogic, PictureBookVignetteListUseCase>();
    }
    void Meet(const char* characterId, int rank) {
        data::UserPictureBookCharacter entry{.CharacterId = characterId};
        entry.Details = {{.ColorFlag = 0, .Rank = rank}};
        Get<data::UserPictureBookCharacters>()->AddAndUpdate({entry});
    }
    std::string Open() {
        std::string open;
        for (const auto& picture : Get<PictureBookVignetteListUseCase>()->GetPictureBookVignettes("sea"))
            open += picture->VignetteId + (picture->IsVisible ? "+ " : "- ");
        return open;
    }
};

TEST_F(BookPictures, OpenWhenAllOfTheOneBeforeAreMet) {
    EXPECT_EQ(Open(), "first+ second- third- hard- ");
    Meet("wolf_first", 1);
    EXPECT_EQ(Open(), "first+ second+ third+ hard- ");
    Meet("wolf_third", 1);
    EXPECT_EQ(Open(), "first+ second+ third+ hard+ ");
}

}  // namespace
}  // namespace game::usecases
