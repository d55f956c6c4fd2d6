#include "framework/localization/Localization.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"

namespace game::usecases {
namespace {

// Gives a text's key for the text.
struct Keys final : ITextMaster {
    mutable std::string text;
    const std::string* FindText(std::string_view key) const override {
        text = key == "fmt_discovered_area_with_direction" ? "{0} {1}" : key;
        return &text;
    }
};

struct FreeQuests final : Object, Implements<world::IWorldMapFreeQuestInfoGetter> {
    std::pair<int, std::string> GetFreeQuestParam(const std::string&,
                                                  const std::string& biome) const override {
        return {5, "quest_" + biome};
    }
};

class DiscoveredAreaTest : public UseCaseStage {
protected:
    DiscoveredAreaTest() { Localization::SetTextMaster(&_keys); }
    ~DiscoveredAreaTest() override { Localization::SetTextMaster(nullptr); }
    Keys _keys;
};

TEST_F(DiscoveredAreaTest, LandmarksComeBeforeBiomesInTwoLines) {
    using namespace data;
    Master<CharacterMasterData>().SetAll({{.CharacterId = "wolf", .UsePictureBookDescription = true}});
    Master<LandmarkMasterData>().SetAll(
        {{.Id = "bay", .NameTextId = "Bay"}, {.Id = "cape", .NameTextId = "Cape"}});
    _container->BindWithInterfaces<FreeQuests>().Cached();
    Bind<MstLandmarks, MstVignetteItemDiscoveryDataList, MstOverrideVignetteItemDiscoveryData,
         VignetteItemDiscoveredAreaGetter>();

    const struct {
        const char *landmark1, *landmark2, *biome, *direction, *text;
    } cases[] = {{"bay", "cape", "sea", "", "Bay\nCape"},
                 {"bay", "bay", "sea", "", "Bay\nquest_sea"},
                 {"", "", "sea", "East", "dlg_cmn_direction_east quest_sea"},
                 {"sunk", "", "sea", "", "\nquest_sea"}};  // the line of an unknown landmark stays free
    for (const auto& place : cases) {
        Master<VignetteItemDiscoveryDataMasterData>().SetAll({{.VignetteItemId = "wolf",
                                                               .AreaId = "area",
                                                               .BiomeName1 = place.biome,
                                                               .Direction1 = place.direction,
                                                               .LandmarkId1 = place.landmark1,
                                                               .LandmarkId2 = place.landmark2}});
        EXPECT_EQ(Get<VignetteItemDiscoveredAreaGetter>()->GetVignetteDiscoveryDataString(
                      EnumVignetteItemType::Character, "wolf", "area"),
                  place.text);
    }
}

}  // namespace
}  // namespace game::usecases
