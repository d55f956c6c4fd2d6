/*
 * Fills the master tables and the player's picture books by hand, then asks
 * WorldMapAreaViewModelCreator for the stars of an area and for its campaign texts. The fixture
 * only does the binding; each test supplies its own rows before it resolves the creator.
 */
#include "screens/worldmap/AreaListModels.h"

#include "data/records/User.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "tests/usecases/UseCaseStage.h"
#include "world/manager/WorldMapManager.h"

namespace game::screens {
namespace {

using namespace data;

class AreaListModels : public usecases::UseCaseStage {
protected:
    AreaListModels() {
        Bind<MstAreaList, MstCampaign, MstPictureBooks, MstPictureBookContents,
             WorldMapAreaViewModelCreator>();
        // Bound to null, which is enough to build the creator. The two calculations tested here do
        // without the map.
        _container->Bind<world::WorldMapManager>().Instance(Ptr<world::WorldMapManager>());
    }
};

TEST_F(AreaListModels, ASeaHasAStarForEachRankOfAllWhoWereMetThere) {
    Master<PictureBookMasterData>().SetAll({{.Id = "book", .WorldMapAreaId = "sea"}});
    // The wolf adds 3 and the lamp 2, which makes 5. The second character has no record with the
    // player and adds nothing, and the fox's 5 stays out because its book does not belong to the
    // sea.
    Master<PictureBookContentMasterData>().SetAll(
        {{EnumVignetteItemType::Character, "1", "book", "wolf"},
         {EnumVignetteItemType::Character, "2", "book", "whom nobody knows"},
         {EnumVignetteItemType::Ornament, "3", "book", "lamp"},
         {EnumVignetteItemType::Character, "4", "another book", "fox"}});
    Get<UserPictureBookCharacters>()->Put(
        {{.CharacterId = "wolf", .CaptureMaxRank = 3}, {.CharacterId = "fox", .CaptureMaxRank = 5}});
    Get<UserPictureBookOrnaments>()->Put({{.OrnamentId = "lamp", .CaptureMaxRank = 2}});
    const auto creator = Get<WorldMapAreaViewModelCreator>();
    EXPECT_EQ(creator->CalcAreaPictureBookStarCount({.AreaId = "sea"}), 5);
    EXPECT_EQ(creator->CalcAreaPictureBookStarCount({.AreaId = "a sea without a book"}), 0);
}

TEST_F(AreaListModels, TellsOfTheCampaignsOfASea) {
    test::Await(Localization::InitializeLocalization({}));
    // The id joins areas and value, which keeps the four rows below distinct.
    const auto campaign = [](EnumCampaignType type, const char* areas, const char* value) {
        return Campaign{.CampaignType = type,
                        .Id = std::string(areas) + value,
                        .CampaignTarget1 = areas,
                        .CampaignValue = value,
                        .StartAt = {2025, 6, 1},
                        .EndAt = {2025, 7, 1}};
    };
    // The first row names two areas and still counts for the sea. Its value 2 becomes "1/2", while
    // "half" is no number and falls back to "1/1". The ticket campaign has an empty text but keeps
    // its entry, and the lake's row is left out, so three texts remain.
    Master<CampaignMasterData>().SetAll({campaign(EnumCampaignType::Stamina, "lake, sea", "2"),
                                         campaign(EnumCampaignType::Stamina, "sea", "half"),
                                         campaign(EnumCampaignType::ShareTicket, "sea", ""),
                                         campaign(EnumCampaignType::CharacterPopRate, "lake", "")});
    const auto texts =
        Get<WorldMapAreaViewModelCreator>()->GetCampaigns("sea", test::StandingClock().TimeOffset());
    EXPECT_EQ(texts, (std::vector<std::string>{"Only 1/2 of the stamina", "Only 1/1 of the stamina", ""}));
}

}  // namespace
}  // namespace game::screens
