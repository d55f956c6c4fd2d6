#include "screens/formation/OrnamentGain.h"

#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/UserFormation.h"
#include "data/rows/BuffRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/SkillRows.h"
#include "data/user/UserDataManager.h"

namespace game::screens {
namespace {

using Ids = std::vector<std::string>;

// A board with a green and a red place for lamps, which light up once more on green.
class OrnamentGains : public testing::Test {
protected:
    OrnamentGains() {
        data::Diorama board{.DioramaId = "board", .Elements = {"Green", "Green", "Red"}};
        board.Buildup();
        data::Master<data::DioramaMasterData>().SetAll({board});
        data::Master<data::ConstMasterData>().SetAll({{.Key = "DEFAULT_DIORAMA_ID", .Value = "board"}});
        data::Master<data::CharacterMasterData>().SetAll({{.CharacterId = "hare"}});
        data::Master<data::MaxLevelMasterData>().SetAll(
            {{.Type = data::EnumVignetteItemType::Ornament, .Id = "m", .Rank = 1, .Level = 3}});
        const auto buff = [](const char* id, float least, float most) {
            data::Buff row{.BuffId = id,
                           .EffectType = "Status_Attack",
                           .MinOrnamentEffectValue = least,
                           .MaxOrnamentEffectValue = most,
                           .OverwriteGroup = id,
                           ._EffectReflectType = "PreAdd"};
            row.Buildup();
            return row;
        };
        data::Master<data::BuffMasterData>().SetAll({buff("light", 10, 30), buff("more", 1, 3)});
        data::Ornament lamp{.OrnamentId = "lamp", .BuffIds = {"light"}, .AdditionalBuffIds = {"more"}};
        lamp.TriggerType = "DioramaElement";
        lamp.TriggerTargetId = "Green";
        lamp.Buildup();
        data::Master<data::OrnamentMasterData>().SetAll({lamp, {.OrnamentId = "polish"}});
        auto& user = *data::UserDataManager::GetInstance();
        user.UserCharacterData.Add({.Id = "a", .CharacterId = "hare", .Rank = 1, .Level = 1});
        user.UserOrnamentData.Add({.Id = "new", .OrnamentId = "lamp", .Rank = 1, .Level = 1});
        user.UserOrnamentData.Add({.Id = "old", .OrnamentId = "lamp", .Rank = 1, .Level = 3});
        user.UserOrnamentData.Add({.Id = "polish", .OrnamentId = "polish", .Rank = 1, .Level = 1});
    }
    ~OrnamentGains() override {
        data::MasterDataManager::Destroy();
        data::UserDataManager::Destroy();
    }

    static data::UserFormation Team(Ids ornaments) {
        data::UserFormation team;
        team.UserCharacterIds = {"a"};
        team.UserOrnamentIds = std::move(ornaments);
        team.Build();
        return team;
    }
};

TEST_F(OrnamentGains, AreWhatTheBestOfAKindDoesNotGiveAlready) {
    const struct {
        const char* what;
        const char* id;
        Ids team;
        bool isAny;
        OrnamentGain::Values real;
    } cases[] = {
        {"alone", "new", {"new", ""}, true, {{"light", 10}, {"more", 1}}},
        {"its second power sleeps on red", "new", {"", "new"}, true, {{"light", 10}, {"more", 0}}},
        {"beside a worse one", "old", {"new", "old"}, true, {{"light", 20}, {"more", 0}}},
        {"beside a better one", "new", {"old", "new"}, false, {{"light", 0}, {"more", 0}}},
        {"only its second power helps", "new", {"new", "old"}, true, {{"light", 0}, {"more", 1}}},
        {"it has no power", "polish", {"polish", ""}, true, {}},
    };
    for (const auto& each : cases) {
        const OrnamentGain gain(each.id, Team(each.team));
        EXPECT_EQ(gain.IsAny, each.isAny) << each.what;
        EXPECT_EQ(gain.Real, each.real) << each.what;
    }
}

}  // namespace
}  // namespace game::screens
