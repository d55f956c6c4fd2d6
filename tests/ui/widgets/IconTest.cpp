#include <gmock/gmock.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDataManager.h"
#include "data/view/UIPlacementIconModel.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/SmallPictures.h"
#include "ui/widgets/UIChangeTeam.h"
#include "ui/widgets/UICmnItemIconList.h"
#include "ui/widgets/UICmnItemList.h"
#include "ui/widgets/UIPartsCmnBtnItemDisplay.h"
#include "ui/widgets/UIPartsOption.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class Icons : public IconStage {
protected:
    template <class T>
    Ptr<T> Make(const std::string& name, Vector2 place, Vector2 size) {
        const auto part = Instantiate<T>("Prefabs/UI/Common/UI_Parts_" + name, canvas);
        Put(part->GetSceneObject(), place, size);
        return part;
    }
    Ptr<UIPlacementIcon> MakeIcon() {
        const auto icon = Make<UIPlacementIcon>("PlacementIcon", {40, 100}, {182, 250});
        icon->Setup(true, true);
        return icon;
    }
    std::string SpriteOn(const Ptr<SceneObject>& root, std::string_view name) {
        const auto image = root->FindDeep(name)->GetComponent<Image>();
        const bool isSeen = image->IsActiveAndEnabled() && image->GetSprite();
        return isSeen ? image->GetSprite()->name : "";
    }
    // Three copies, the first of which leads a team.
    void HoldCrew() {
        data::MasterDataManager::GetInstance();
        data::Character hare;
        hare.CharacterId = "hare";
        hare.ModelName = "character_MossHare";
        hare.DioramaId = "board";
        data::Master<data::CharacterMasterData>().SetAll({hare});
        data::Diorama board;
        board.DioramaId = "board";
        data::Master<data::DioramaMasterData>().SetAll({board});
        data::Const usualBoard;
        usualBoard.Key = "DEFAULT_DIORAMA_ID";
        usualBoard.Value = "board";
        data::Master<data::ConstMasterData>().SetAll({usualBoard});
        auto& crew = data::UserDataManager::GetInstance()->UserCharacterData;
        for (const auto& [id, level] : {std::pair{"a", 10}, {"b", 11}, {"c", 11}})
            crew.Add(data::UserCharacter::Create("hare", 2, id, level, EnumElementType::Red));
    }
    data::UserFormation Team(const std::vector<std::string>& members) {
        data::UserFormation team;
        team.UserCharacterIds = members;
        team.Build();
        return team;
    }
};

TEST_F(Icons, TheLatestPictureIsSeenAndWhatIsNotOwnedIsAShade) {
    const auto icon = MakeIcon();
    const auto root = icon->GetSceneObject()->FindDeep("Icon");
    icon->SetIcon(UIIconType::Character, "character_MossHare");
    icon->SetIcon(UIIconType::Character, "character_CinderFox");
    player.Wait(0.3f);
    EXPECT_EQ(SpriteOn(root, "icon"), "character_CinderFox");
    icon->SetIcon(UIIconType::Item, "");
    icon->SetIconByMaster(DioramaPlacementType::Character, "");
    EXPECT_EQ(SpriteOn(root, "icon"), "character_CinderFox") << "no name, no change";

    icon->ChangeQuestion(true);
    EXPECT_EQ(SpriteOn(root, "notOwened"), "character_CinderFox");
    EXPECT_EQ(SpriteOn(root, "icon"), "");
    icon->ChangeQuestion(false);
    EXPECT_EQ(SpriteOn(root, "icon"), "character_CinderFox");

    const auto given = root->FindDeep("icon")->GetComponent<Image>()->GetSprite();
    icon->SetIcon(UIIconType::Character, "character_MossHare");
    icon->SetIconSprite(given);
    player.Wait(0.3f);
    EXPECT_EQ(SpriteOn(root, "icon"), "character_CinderFox") << "a given one counts at once";

    icon->SetIcon(std::string("Image/CharacterIcon/nobody"));
    player.Wait(0.3f);
    EXPECT_EQ(SpriteOn(root, "icon"), "") << "a missing picture leaves nothing of the one before";
}

TEST_F(Icons, AGoldenOrnamentLooksGolden) {
    data::MasterDataManager::GetInstance();
    data::Ornament kettle;
    kettle.OrnamentId = "kettle";
    kettle.ModelName = "ornament_TinKettle";
    kettle.ColorModelName = "ornament_TinKettle_rare";
    data::Master<data::OrnamentMasterData>().SetAll({kettle});
    for (const bool isGolden : {false, true}) {
        data::UserOrnament own{.Id = "1", .OrnamentId = "kettle", .ColorFlag = isGolden};
        const auto& looks = isGolden ? kettle.ColorModelName : kettle.ModelName;
        EXPECT_EQ(own.ModelName(), looks);
        const data::UIPlacementIconModel model(std::make_shared<data::UserOrnament>(own));
        EXPECT_THAT(IconNames::GetIconPath(model), testing::EndsWith("[" + looks + "]"));
    }
}

TEST_F(Icons, AFrameFollowsTheLatestRank) {
    const auto icon = MakeIcon();
    icon->SetStatus(true, false, "", "");
    const auto root = icon->GetSceneObject();
    struct Case {
        std::vector<int> ranks;
        std::string frame, mark;
    };
    for (const auto& [ranks, frame, mark] : std::vector<Case>{{{0}, "CharacterIcon_RarityC", "Rank1"},
                                                              {{3, 4, 3}, "CharacterIcon_RarityR", "Rank3"},
                                                              {{9}, "CharacterIcon_RaritySR", "Rank7"},
                                                              {{2, 9}, "CharacterIcon_RaritySR", "Rank7"}}) {
        for (const int rank : ranks) icon->SetRank(rank);
        player.Wait(0.3f);
        EXPECT_EQ(SpriteOn(root, "rankFrame"), frame);
        for (int rank = 1; rank <= 7; ++rank) {
            const auto name = "Rank" + std::to_string(rank);
            EXPECT_EQ(IsOn(root, name), name == mark) << name;
        }
    }
    icon->SetRank(1);
    icon->SetHidden(true);
    player.Wait(0.3f);
    EXPECT_TRUE(icon->Hidden()) << "its list has hidden it meanwhile";
    icon->Clear();
    EXPECT_EQ(SpriteOn(root, "rankFrame"), "");
    icon->SetRank(1);
    player.Wait(0.3f);
    EXPECT_EQ(SpriteOn(root, "rankFrame"), "CharacterIcon_RarityC");
}

TEST_F(Icons, TheBadgeTellsWhatTheListIsSortedBy) {
    const auto icon = MakeIcon();
    const auto root = icon->GetSceneObject();
    const auto status = root->FindDeep("status")->GetComponent<Animator>();
    icon->SetStatus(true, false, "", "second");
    EXPECT_EQ(root->FindDeep("statusParam1")->GetComponent<Label>()->Text(), "second");
    icon->SetStatus(true, true, "first", "second");
    EXPECT_TRUE(status->IsEnabled());
    icon->SetStatus(true, true, "first", "");
    EXPECT_FALSE(status->IsEnabled()) << "it would fade away, with nothing to take its place";

    using enum SortType;
    struct Case {
        SortType first, second;
        bool isRankUp;
        std::string seen, state;  // the rank, the first and the second value
    };
    for (const auto& [first, second, isRankUp, seen, state] :
         {Case{Attack, None, false, "-1-", ""}, Case{None, HP, false, "--2", ""},
          Case{Rank, None, false, "R--", ""}, Case{Level, Exp, false, "R--", ""},
          Case{Rank, HP, false, "R-2", "StatusLoop2"}, Case{HP, Rank, false, "R1-", "StatusLoop"},
          Case{Attack, HP, true, "R12", "StatusLoop3"}, Case{Rank, Luck, true, "R-2", "StatusLoop2"},
          Case{Rank, None, true, "R--", ""}}) {
        icon->SetSortTarget(first, second, isRankUp);
        const std::string shown = {IsOn(root, "Rank") ? 'R' : '-', IsOn(root, "First") ? '1' : '-',
                                   IsOn(root, "Second") ? '2' : '-'};
        EXPECT_EQ(shown, seen) << EnumText(first) << " " << EnumText(second);
        EXPECT_EQ(status->IsEnabled(), !state.empty());
        if (!state.empty()) EXPECT_TRUE(status->CurrentState().IsName(state)) << state;
    }
    icon->SetSortTarget(Rank, HP, false);
    icon->SetVisible(false);
    icon->SetVisible(true);
    EXPECT_TRUE(status->CurrentState().IsName("StatusLoop2")) << "it goes on";
}

TEST_F(Icons, TheEffectsAreThoseOfTheState) {
    const auto icon = MakeIcon();
    const auto isPlaying = [&](std::string_view name) {
        return icon->GetSceneObject()->FindDeep(name)->GetComponentInChildren<Timeline>(true)->State() ==
               PlayState::Playing;
    };
    data::UIPlacementIconModel model;
    for (const auto& [isRankUp, isUsable, rank, isTarget, isMax] : {std::tuple{true, true, 5, true, true},
                                                                    {true, false, 5, false, true},
                                                                    {false, false, 3, false, false}}) {
        model.Rank = rank;
        icon->SetCharacterIconPlayableEffect(isRankUp, isUsable, model);
        EXPECT_EQ(isPlaying("RankUpTarget"), isTarget);
        EXPECT_EQ(isPlaying("RankMax"), isMax);
        player.Wait(0.3f);
    }
    for (const char* effect : {"RankUpTarget", "RankMax"}) {
        const auto glow = icon->GetSceneObject()->FindDeep(effect)->FindDeep("Glow");
        EXPECT_EQ(glow->GetComponent<Image>()->GetColor().a, 0) << effect;
    }
}

TEST_F(Icons, TouchesAreToldOnceHoweverOftenAnIconIsFilled) {
    const auto icon = MakeIcon();
    std::string told;
    icon->SelectEvent().Subscribe([&] { told += "selected "; });
    icon->OnClickUp = [&] { told += "tapped "; };
    icon->OnDown = [&] { told += "down "; };
    icon->OnLongPressed = [&] { told += "held "; };
    for (int i = 0; i < 3; ++i) icon->Setup(true, true);
    player.Wait(0.1f);
    player.Tap("characterBG");
    EXPECT_EQ(std::exchange(told, ""), "down selected tapped ");
    icon->ChangeInteractable(false);
    player.Hold("characterBG", 0.5f);
    EXPECT_EQ(std::exchange(told, ""), "down held tapped ");
    icon->Setup(true, false);
    player.Wait(0.2f);
    EXPECT_FALSE(player.CanTap("characterBG"));
}

TEST_F(Icons, OnlyADangerousSeaHasASign) {
    const auto danger = MakePlace("Danger")->AddComponent<UIPartsSeaDangerLevelIcon>();
    FillEmptyReferences(*danger->GetSceneObject());
    const auto sign = [&](int level, bool isShown) {
        danger->SetDifficultyLevelIcon(level, isShown);
        player.Wait(0.3f);
        return IsOn(danger->GetSceneObject(), "seaDangerLevelIcon");
    };
    EXPECT_FALSE(sign(1, true));
    EXPECT_TRUE(sign(2, true));
    EXPECT_EQ(SpriteOn(danger->GetSceneObject(), "seaDangerLevelIcon"), "UI_SeaDangerLevel02");
    EXPECT_FALSE(sign(3, false));
    danger->ActivateSeaDangerLevelIcon();
    EXPECT_TRUE(IsOn(danger->GetSceneObject(), "seaDangerLevelIcon"));
}

TEST_F(Icons, ATeamIsToldByItsMembers) {
    HoldCrew();
    const auto levels = [&](const std::vector<std::string>& members) {
        return TeamListInfo(0, Team(members)).AvgLevel;
    };
    EXPECT_EQ(levels({"a", "b", "", "c"}), 10);
    EXPECT_EQ(levels({"b", "gone"}), 11) << "whom the player doesn't hold is left out";
    EXPECT_EQ(levels({"", "a"}), 0) << "without a leader it is no team";

    const TeamListInfo info(1, Team({"a", "b", "c"}), {"b"});
    const auto button = Make<UIPartsTeamBtn>("TeamBtn", {50, 100}, {980, 216});
    std::string tapped;
    button->OnCharacterTap = [&](auto, const auto& id) { tapped = id; };
    button->Setup(info, false);
    button->EnableFavorite(true, true);
    button->ChangeSelected(true);
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("Member3"));
    EXPECT_FALSE(player.Sees("Member4"));

    const auto condition =
        SceneObject::CreateInactive("Condition", canvas)->AddComponent<UIPartsTeamBtnCondition>();
    condition->Setup(info);  // without marks
    button->Setup(TeamListInfo(2, Team({"", "a"})), false);
    EXPECT_TRUE(player.Sees("---"));
    EXPECT_FALSE(player.Sees("Member1"));

    const auto number = MakePlace("Number")->AddComponent<FormationIconUI>();
    FillEmptyReferences(*number->GetSceneObject());
    test::Await(number->SetupTeamNumIcon(EnumElementType::Red, 3));
    EXPECT_EQ(SpriteOn(number->GetSceneObject(), "teamNumIcon"), "UI_IconTeamNum03");
}

TEST_F(Icons, TeamsAreChosenAndOneIsTheFavourite) {
    HoldCrew();
    const auto teams = Make<UIChangeTeam>("ChangeTeam", {20, 100}, {1040, 1300});
    std::vector<int> chosen;
    int backs = 0;
    teams->OnTeamChange = [&](int index) { chosen.push_back(index); };
    teams->OnSelectedBackButton = [&] { ++backs; };
    teams->OnChangeFavorite = [&](int index) { teams->ChangeFavorite(index, false); };
    std::vector<TeamListInfo> infos;
    for (int i = 0; i < 4; ++i) infos.emplace_back(i, Team({"a", "b", "c"}));
    teams->Setup(infos, 0, 1);
    teams->Setup(infos, 0, 1);
    player.Wait(0.5f);
    player.Tap("1");  // it is chosen already
    player.Tap("3");
    player.Tap("3");
    EXPECT_THAT(chosen, ElementsAre(2));
    player.Tap("backButton");
    EXPECT_EQ(backs, 1);

    player.TapBeside("4", "favorite");
    EXPECT_FALSE(teams->ChangeFavorite(3, true)) << "the tap has made it the favourite, once";
    EXPECT_TRUE(teams->ChangeFavorite(0, true));
    infos[2].AvgLevel = 77;
    teams->SetItem(infos[2]);
    EXPECT_TRUE(player.Sees("77"));
}

TEST_F(Icons, AGridOfThingsTellsOfTheirGacha) {
    const auto list = Make<UICmnItemIconList>("CmnItemIconList", {90, 100}, {900, 600});
    std::vector<std::string> told;
    list->OnSelected = [&](int row) { told.push_back(std::to_string(row)); };
    list->OnGachaInfo = [&](const auto& gacha) { told.push_back(gacha.GachaId); };
    list->Setup();
    list->SetData({});
    player.Wait(0.2f);
    EXPECT_FALSE(player.Sees("characterBG"));

    using Entry = CmnItemIconListViewModel;
    for (int i = 0; i < 3; ++i) {
        list->SetData(
            {Entry::CreateForCharacter("character_MossHare", EnumElementType::Green, 3, 4, 50, 1, true),
             Entry::CreateForOrnament("ornament_TinKettle", 1, 1, 1, 2),
             Entry::CreateForItem("item_coin_pile", 1000, {"shells", "https://example.com/info", ""}),
             Entry::CreateForInventoryExtension("item_bread", 5, {"shells", "", ""})});
        player.Wait(0.3f);
    }
    player.Tap("gachaInfoButton");
    player.Tap("1,000");
    EXPECT_THAT(told, ElementsAre("shells", "2"));
    EXPECT_FALSE(player.Sees("levelText"));
}

TEST_F(Icons, ObtainedThingsStandInLines) {
    const auto list = Make<UICmnItemList>("CmnItemList", {80, 100}, {920, 900});
    std::vector<int> tapped;
    list->OnSelected = [&](int row) { tapped.push_back(row); };
    list->Setup();
    const auto row = [](UICmnItemListViewModel model) {
        return std::make_shared<const UICmnItemListViewModel>(std::move(model));
    };
    const auto coins = row({.ItemIconName = "item_coin_pile",
                            .ItemType = data::EnumItemType::Coin,
                            .Name = "Coins",
                            .Count = 12'000});
    const auto hare = row({.ItemIconName = "character_MossHare",
                           .ItemType = data::EnumItemType::Character,
                           .Name = "Moss Hare",
                           .Count = 1,
                           .Rarity = 3,
                           .Rank = 4});
    list->SetData({coins});
    list->AddData(hare);
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("12,000") && player.Sees("Moss Hare"));
    EXPECT_GT(list->GetIconPosition(coins).y, list->GetIconPosition(hare).y);
    player.Tap("placementIcon");
    player.Tap("itemIcon");
    EXPECT_THAT(tapped, ElementsAre(1, 0));
}

TEST_F(Icons, OptionsAreLitWhenThePlayerHasThem) {
    const auto option = Make<UIPartsOption>("Option", {90, 100}, {900, 200});
    test::Await(option->InitCharacterOption("character_MossHare", {1, 3, 99}, {EnumElementType::Brown, {}},
                                            true, false));
    const auto root = option->GetSceneObject();
    EXPECT_TRUE(IsOn(root, "Green") && IsOn(root, "Brown") && !IsOn(root, "Blue"));
    EXPECT_TRUE(IsOn(root->FindDeep("Green"), "inactive"));
    EXPECT_FALSE(IsOn(root->FindDeep("Brown"), "inactive"));
    EXPECT_TRUE(IsOn(root, "colorInactive"));
    const auto start = Make<UIPartsCmnBtnItemDisplay>("CmnBtnItemDisplay", {300, 400}, {460, 160});
    start->SetText("Set sail");
    start->SetLeftText("10");
    start->SetRightText("84");
    start->Change(DisplayMode::Invalid);
    EXPECT_TRUE(IsOn(start->GetSceneObject(), "subTextInvalid") &&
                !IsOn(start->GetSceneObject(), "subTextValid"));
    start->Change(DisplayMode::Valid);
    test::Await(option->InitOrnamentOption("ornament_TinKettle", false, true));
    EXPECT_FALSE(IsOn(root, "Green") || IsOn(root, "colorRoot"));

    const auto cube = test::Await(UIPartsCube::Create(canvas));
    for (const auto& [rank, name] : {std::pair{2, "silver"}, {7, "rainbow"}}) {
        cube->SetIcon(rank);
        EXPECT_EQ(SpriteOn(cube->GetSceneObject(), "Cube"), std::string("UI_Itm_CommonCube_") + name);
    }
    cube->Dispose();
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("Cube"));
}

}  // namespace
}  // namespace game::ui
