#include <gmock/gmock.h>

#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "data/master/MasterTables.h"
#include "data/records/UserCharacter.h"
#include "data/rows/AllRows.h"
#include "data/user/GameSettings.h"
#include "data/user/UserDataManager.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "tests/battle/flow/SilentHud.h"
#include "tests/battle/parties/PartyFixture.h"
#include "tests/data/WorldRows.h"
#include "tests/support/TemporaryFolder.h"

namespace game::battle {

namespace {

using testing::ElementsAre;

// What the player sees and touches above the battle.
struct BattleDisplay final : Object,
                             Implements<SilentHud, IInGameUIComboCountPresenter, IBattleCameraMediator,
                                        IDiscoverySkillSearcher, IExplorerPowerBuffFactory> {
    std::function<bool()> onAuto;
    std::function<void()> onFever;
    CardClickAction onCard;
    Ptr<battle::BattleCameraController> camera;

    void SetOnClickAutoButton(std::function<bool()> action) override { onAuto = action; }
    void Setup_PlayerCardClickFunc(CardClickAction action, QueryCardClickable) override { onCard = action; }
    bool EndPlayerSkill(InGameUIEndSkillType) override { return true; }
    void Setup_PlayerFeverButtonClickAction(std::function<void()> action) override { onFever = action; }
    bool IsCountingUpCombo() const override { return false; }
    void ComboCountUp(int, bool, ComboEvalulationType) override {}
    void ComboHide(float) override {}
    void SetTotalDamage(int64_t) override {}
    Ptr<battle::BattleCameraController> BattleCameraController() const override { return camera; }
    std::vector<const data::DiscoverySkill*> SearchDiscoverySkill(const data::UserFormation&) const override {
        return {};
    }
    Ref<world::ExplorerPowerBuffs> GetBuffFactoryByReceiveFundPassLevel(int64_t) const override {
        return nullptr;
    }
};

class TestPlayerManager final : public PlayerManager {
public:
    Ptr<IPlayerInitializer> initializer;

protected:
    Ptr<IPlayerInitializer> QueryPlayerInitializer() override { return initializer; }
};

class PlayerManagerTest : public PartyFixture {
protected:
    PlayerManagerTest() {
        using namespace data;
        LoadWorldRows<CharacterMasterData>("characters");
        LoadWorldRows<CharacterParameterMasterData>("character_parameters");
        LoadWorldRows<GrowthGroupMasterData>("growth_groups");
        LoadWorldRows<ElementCharacterMasterData>("element_characters");
        LoadWorldRows<CharacterRankContentReleaseMasterData>("character_rank_content_releases");
        LoadWorldRows<DioramaMasterData>("dioramas");
        LoadWorldRows<ConstMasterData>("consts");
        LoadWorldRows<SkillMasterData>("skills");
        LoadWorldRows<OrnamentMasterData>("ornaments");
        around->diorama = Instantiate("Prefabs/Dioramas/Drm_Board_010010", nullptr, false);

        display->camera = camera;
        GameSceneManager::GetInstance();
        const auto bind = [this]<class... T>(const auto& object) {
            (_container->Bind<T>().Instance(Ptr<T>(object)), ...);
        };
        bind.operator()<IInGameStatus, ui::IBattleResourceSource, IVirtualPad>(around);
        bind.operator()<IInGameUIUpperWindowPresenter, IInGameUIPlayerStatusPresenter,
                        IDiscoverySkillSearcher, IInGameUIComboCountPresenter, IExplorerPowerBuffFactory>(
            display);
        bind.operator()<MstLeaderSkills>(leaderSkills);
        bind.operator()<MstConst>(mstConst);
        _files->SetEnv("test");
        _files->Register<GameSettingData>("settings");
        bind.operator()<net::LocalFileManager>(_files);
        _container->Bind<GameSettingLocal>().Cached();
        settings = New<GameSettingControl>(_container->Resolve<GameSettingLocal>());
        _container->Bind<UserFormations>().Cached();
        _container->Bind<IAutoModeTargetCollection>()
            .Instance(Ptr<IAutoModeTargetCollection>(around))
            .WithId("EnemyManager");
        _container->Bind<TestPlayerManager>().OnNewSceneObject().Cached();
    }
    ~PlayerManagerTest() override {
        if (manager) DestroyNow(manager->GetSceneObject());
        GameSceneManager::Destroy();
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    }

    // The player's own team goes into an adventure.
    void Begin(int leadersRank) {
        using namespace data;
        auto& owned = *UserDataManager::GetInstance();
        owned.UserCharacterData.SetAll({UserCharacter::Create("CH_CinderFox", leadersRank, "1", 5),
                                        UserCharacter::Create("CH_MossHare", 1, "2", 5),
                                        UserCharacter::Create("CH_TideCub", 1, "3", 5)});
        owned.UserOrnamentData.SetAll({UserOrnament::Create("OR_PaperLantern", 1, "o", 1)});
        UserFormation team;
        team.Id = "team";
        team.FormationNo = 1;
        team.IsActive = true;
        team.UserCharacterIds = {"1", "2", "", "3"};
        team.UserOrnamentIds = {"", "o"};
        team.Build();
        owned.UserFormationData.SetAll({team});

        manager = _container->Resolve<TestPlayerManager>();
        manager->initializer = around;
        UserCharacterManager::Interface interface;
        interface.BattleCameraMediator = display;
        interface.SkillMediator = around;
        interface.SePlayer = around;
        interface.TapFlagPresenterGetter.emplace(Ptr<ITapFlagPresenter>(around));
        manager->SetInterface(std::move(interface));
        const auto terrain = std::make_shared<Terrain>();
        terrain->Create({}, 10);
        GeneratedInfo floor;
        floor.DesignInfo.Terrain = terrain;
        manager->Initialize(nullptr, floor, InGameModeParam::CreateAdventureParam({}), nullptr, around)
            .GetResult();
        manager->PostInitialize(settings).GetResult();
    }

    Ref<BattleDisplay> display = New<BattleDisplay>();
    Ref<data::GameSettingControl> settings;
    Ptr<TestPlayerManager> manager;

private:
    ::test::TemporaryFolder _folder;
    ::test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    Ref<net::LocalFileManager> _files = New<net::LocalFileManager>();
    Ref<Container> _container = New<Container>("Test");
};

// Whoever has risen brings a board of his own element.
TEST_F(PlayerManagerTest, FieldsTheWholeTeamOfALeaderWhoHasRisen) {
    Begin(3);
    std::vector<std::string> labels;
    for (const auto& member : manager->GetPlayerParty()->GetControllers()) {
        for (const auto* label : {"@Leader", "@Player_1", "@Player_3"}) {
            if (member->ObjectLabel().HasLabel(label)) labels.push_back(label);
        }
    }
    EXPECT_THAT(labels, ElementsAre("@Leader", "@Player_1", "@Player_3"));
    EXPECT_EQ(manager->GetPlayerParty()->UserPartyOrnaments().size(), 1u);
}

// Or nobody would see who of them is hit.
TEST_F(PlayerManagerTest, NoBoardPutsTwoFriendsBesideEachOther) {
    constexpr float c_figure = 1.4f * 1.4f;  // a stand's width in a fight
    for (const auto& board : data::Master<data::DioramaMasterData>().GetAll()) {
        if (board.OrnamentAnchorCount == 0) continue;  // nobody fights on it
        const auto object = Instantiate("Prefabs/Dioramas/" + board.PrefabName, nullptr, false);
        const auto set = object->GetComponent<world::IDioramaSetPresenter>();
        set->SetMasterData(board);
        std::vector<Vector3> places;
        for (const auto& anchor : set->Anchors()) {
            if (anchor->Type() != DioramaPlacementType::Character) continue;
            const auto place = anchor->AnchorObject()->GetTransform()->Position() *
                               GameConfigParam::Player_OffsetFormationRadiusRate;
            for (const auto& other : places)
                EXPECT_GT((place - other).Magnitude(), 1.35f * c_figure) << board.DioramaId;
            places.push_back(place);
        }
        EXPECT_EQ(std::ssize(places), board.CharacterAnchorCount) << board.DioramaId;
        DestroyNow(object);
    }
}

TEST_F(PlayerManagerTest, TheButtonsReachTheParty) {
    Begin(1);
    EXPECT_FALSE(manager->IsAutoMode());
    EXPECT_TRUE(display->onAuto());
    EXPECT_TRUE(manager->IsAutoMode() && settings->IsAutoTmp);
    EXPECT_FALSE(display->onAuto());
    EXPECT_FALSE(manager->IsAutoMode() || settings->IsAutoTmp);

    std::vector<std::string> told;
    manager->PlayerEvent().Subscribe([&](const std::any& event) {
        if (std::any_cast<PlayerManagerStartSkillSelectingEvent>(&event)) told.emplace_back("aims");
        if (const auto* end = std::any_cast<PlayerManagerEndSkillSelectingEvent>(&event))
            told.emplace_back(end->IsCancel ? "gives up" : "fires");
    });
    manager->ActivateAll();
    manager->ResetAllSkillCooldown();
    display->onCard(0, InGameUIClickType::Select);
    display->onCard(0, InGameUIClickType::Cancel);
    EXPECT_THAT(told, ElementsAre("aims", "gives up"));
}

}  // namespace
}  // namespace game::battle
