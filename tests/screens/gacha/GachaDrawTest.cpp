#include "remote/economy/GachaRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "screens/gacha/GachaCutIn.h"
#include "screens/gacha/GachaDrawSequence.h"
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"
#include "screens/gacha/GachaPlayAcquireCharacter.h"
#include "screens/gacha/GachaSelectPickup.h"
#include "screens/gacha/GachaViewModelTranslator.h"
#include "screens/routing/GachaWireFrames.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/screens/resume/AnsweredDialogs.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/Grants.h"
#include "usecases/gacha/GachaDrawChecker.h"
#include "usecases/gacha/GachaUseCases.h"

namespace game::screens {
namespace {

using namespace data;

struct NoWay final : Object,
                     Implements<IGachaWireFrame, ui::IUILoading, ui::IIAAPlayFailedDialogPlayer,
                                IAccountGetter, services::IGachaAnalyzer> {
    UserAccount account;
    Task<bool> ToGachaConfirm(Parent, GachaConfirmArgs) override { co_return true; }
    Task<> ToShop(Parent) override { return {}; }
    Task<> ShowGachaCutIn(Parent, GachaCutInArgs) override { return {}; }
    Task<> ToGachaSelectPickup(GachaSelectPickupArgs) override { return {}; }
    Task<> ToGachaTop(std::string) override { return {}; }
    Task<> ToGachaPlay(usecases::GachaPlayParam) override { return {}; }
    Task<> ToStatusDetail(DioramaPlacementType, std::string, int, int, EnumElementType) override {
        return {};
    }
    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }
    Task<> PlayDialogAsync(Ptr<ui::RZUIViewController>, std::exception_ptr) override { return {}; }
    const UserAccount& GetUserAccount() const override { return account; }
    void SendGachaPlay(const std::string&, int, bool, const std::optional<std::vector<std::string>>&,
                       const std::vector<GachaDrawResult>&) override {}
};
struct NoHabits final : Object, Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

struct NotedRoutes final : SilentCommonRoutes {
    int offersOfRoom = 0;
    Task<> ToInventoryLimitDialog(Parent, std::function<void()>, std::function<void()>, bool) override {
        ++offersOfRoom;
        return {};
    }
};

class GachaDraw : public usecases::UseCaseStage {
protected:
    GachaDraw() {
        _container
            ->BindWithInterfaces<NoWay, NoHabits, NotedRoutes, SilentMenuRoutes, AnsweredDialogs,
                                 usecases::ItemNumGetter>()
            .Cached();
        _container->Bind<UserManager>().Instance(UserManager::GetInstance());
        _container->Bind<usecases::AdvertisingCore>().Instance(_ads);
        Bind<remote::IaaRemoteLogic, usecases::UnreceivedRewardsStorage, remote::GachaRemoteLogic,
             usecases::ExplorerGetEffectModelCreator, usecases::GrantReceiver, usecases::ItemIconNameGetter,
             usecases::DetailEntryModelCreator, usecases::DisplayObtainInfoTranslator,
             usecases::GachaPlayResultUseCase, usecases::GachaDrawChecker, GachaDrawWarningDialogPlayer,
             GachaViewModelTranslator, GachaDrawSequence>();
        Master<ConstMasterData>().SetAll({{.Key = "CHARACTER_INVENTORY_LIMIT", .Value = "3"}});
    }
    ~GachaDraw() override { Destroy(_ads->GetSceneObject()); }

    Ptr<usecases::AdvertisingCore> _ads =
        SceneObject::Create("ads")->AddComponent<usecases::AdvertisingCore>();
};

TEST_F(GachaDraw, NobodyWatchesAFilmForAShellThatIsGone) {
    usecases::GachaPlayParam film{
        .GachaId = "film",
        .EndAt = DateTimeOffset(Get<test::StandingClock>()->now + TimeSpan::FromDays(1)),
        .GachaDrawCount = 1,
        .ButtonParam = {.CostType = EnumGachaCostType::Ad, .PlayCount = 3, .LimitPlayCount = 3}};
    const auto open = [&] {
        test::Await(Get<GachaDrawSequence>()->Draw(nullptr, film, [] {}));
        return Get<AnsweredDialogs>()->messages.size();
    };
    EXPECT_EQ(open(), 1u) << "no more today";
    film.ButtonParam.PlayCount = 2;
    film.EndAt = DateTimeOffset(Get<test::StandingClock>()->now - TimeSpan::FromDays(1));
    EXPECT_EQ(open(), 2u) << "no more at all";
}

TEST_F(GachaDraw, WhoseCrewIsFullIsOfferedRoom) {
    const auto crew = Get<UserCharacters>();
    for (const char* id : {"a", "b", "c"}) crew->Add(UserCharacter{.Id = id, .CharacterId = "CH_MossHare"});
    test::Await(Get<GachaDrawSequence>()->Draw(nullptr, {.GachaId = "kites"}, [] {}));
    EXPECT_EQ(Get<NotedRoutes>()->offersOfRoom, 1);
}

}  // namespace
}  // namespace game::screens
