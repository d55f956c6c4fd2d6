#pragma once

#include <gtest/gtest.h>

#include "data/master/MasterAccessors.h"
#include "data/records/WorldMapPlaces.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "data/user/UserQuickDigs.h"
#include "data/user/UserRouletteList.h"
#include "data/view/GameSessionStore.h"
#include "net/storage/LocalFileManager.h"
#include "net/storage/UserDataRepository.h"
#include "platform/container/Container.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "remote/account/LoginStores.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "services/analyzers/FormationAnalyzer.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"
#include "tests/support/StandingClock.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/audio/IBgmPlayer.h"
#include "usecases/shop/Marketplace.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

// Notes what is told to analytics.
struct Analytics final : Object,
                         Implements<services::ICommonUserPropertiesSetter, services::IEcosystemAnalyzer,
                                    services::IFundPassAnalyzer, services::IFormationAnalyzer,
                                    services::ISevenDaysMissionAnalyzer, services::IIAAAnalyzer> {
    using Reason = services::EcosystemChangeReason;
    // The calls in the order they came, each ended by a space. It is part of the fixture's
    // snapshot, so a missing, extra or swapped call makes a difference there.
    std::string told;

    void Note(const std::string& line) { told += line + " "; }
    // Of these setters only the user name is noted with its value. The others leave just a word,
    // so a test sees that they were called but not with what.
    void SetEnv(const std::string&) override { Note("env"); }
    void SetChannel() override { Note("channel"); }
    void SetUserName(const std::string& name) override { Note("name:" + name); }
    void UpdateMaxMainDungeon(int) override { Note("dungeon"); }
    void SetInvitationCode(const std::string&) override { Note("code"); }
    void SetInviterUserId(const std::string&) override { Note("inviter"); }
    void SetIsMileage(bool) override { Note("mileage"); }
    void SetIsRankBonus(bool) override { Note("bonus"); }
    void SetIsAdsBlocker(bool) override { Note("blocker"); }
    void UpdateAssetsInfo(const data::UserParameter&) override { Note("assets"); }
    void SetIsDailyReward(bool) override { Note("daily"); }

    void SendCharaGet(const Characters& all, Reason reason) override { Count("characters", all, reason); }
    void SendOrnamentGet(const Ornaments& all, Reason reason) override { Count("ornaments", all, reason); }
    void SendItemGet(const data::UserItem&, int64_t, int64_t, Reason) override { Note("item"); }
    // Characters, ornaments and items all leave the same word when consumed, and neither amount
    // nor reason is kept.
    void SendCharaConsume(const Characters&, Reason) override { Note("consumed"); }
    void SendOrnamentConsume(const Ornaments&, Reason) override { Note("consumed"); }
    void SendItemConsume(const data::UserItem&, int64_t, int64_t, Reason) override { Note("consumed"); }
    void SendShop(const data::MarketplaceModel&, const data::UserMarketplaceItemModel&,
                  const data::UserParameter&) override {
        Note("shop");
    }
    // Compares only the money of the two states: 50 before and 30 after gives "coins:50-30".
    void SendUserPropertyItemChangeLog(const data::UserParameter& before, const data::UserParameter& after,
                                       Reason) override {
        Note("coins:" + std::to_string(before.Money) + "-" + std::to_string(after.Money));
    }
    // One note for each item, such as "rope:7-9". The lookup with at() throws for an item that has
    // no earlier number, so the numbers must have been collected for the same items.
    void SendItemChangeLog(const Items& items, const BeforeItemNums& before, Reason) override {
        for (const auto& item : items)
            Note(item.ItemId + ":" + std::to_string(before.BeforeNums.at(item.ItemId)) + "-" +
                 std::to_string(item.ItemNum));
    }
    // Reads what the player holds at this moment, so it has to run before the items change; called
    // later, both sides of the log would be equal. It leaves no note itself. Each id must be one
    // the player's items can find, since the result is used unchecked.
    BeforeItemNums CollectCurrentItemNums(const Items& items) override {
        BeforeItemNums nums;
        for (const auto& item : items)
            nums.BeforeNums[item.ItemId] = data::UserItems().GetByItemId(item.ItemId)->ItemNum;
        return nums;
    }
    // Notes the size of the list, as in "characters:3", and stays silent for an empty one, so a
    // use case that reports an empty gain leaves no trace here.
    template <class All>
    void Count(const char* what, const All& all, Reason) {
        if (!all.empty()) Note(std::string(what) + ":" + std::to_string(all.size()));
    }

    void SendMileage(const std::vector<std::string>&, int, const Maps&, const Maps&, const Maps&) override {
        Note("pass");
    }
    // The three sizes stand side by side without a separator: two characters, one ornament and no
    // item give "rewards:210". This reads clearly only while each size has one digit.
    void SetDailyReward(const std::vector<std::string>&, int, const Maps& characters, const Maps& ornaments,
                        const Maps& items) override {
        Note("rewards:" + std::to_string(characters.size()) + std::to_string(ornaments.size()) +
             std::to_string(items.size()));
    }
    // Grade and level come before the comma, the three sizes after it. No grade is written as
    // "free", so level 3 with one character gives "power:free3,100".
    void SendRankBonus(const std::optional<std::string>& grade, int level, const Maps& characters,
                       const Maps& ornaments, const Maps& items) override {
        Note("power:" + grade.value_or("free") + std::to_string(level) + "," +
             std::to_string(characters.size()) + std::to_string(ornaments.size()) +
             std::to_string(items.size()));
    }
    void SendOrderPass(const std::string& type, bool, int) override { Note("order:" + type); }
    void RequestSaveFormation(const data::UserFormation&) override { Note("team"); }
    void SendSevenDayMissionComplete(const std::vector<std::string>&, const std::string&) override {
        Note("missions");
    }
    // Only the result is kept; without one the note is a bare "ad:".
    void SendAdFullScreenContentOpened(const Text&, const Text&, const Text&, const Text&,
                                       const Text& result) override {
        Note("ad:" + result.value_or(""));
    }
    void SendAdFullScreenContentClosed(const Text&, const Text&, const Text&, const Text&) override {
        Note("closed");
    }
};

// The floors above and beside, as far as use cases ask them.
struct Surroundings final : Object,
                            Implements<ui::IBgmPlayer, remote::INotifyWorldMapFlags, IMarketplaceGetter,
                                       IMarketplaceSetter, IMarketplaceConsumptionChecker,
                                       world::IUserShipPositionGetter, world::IOtherShipPositionGetter,
                                       data::IWorldMapPlaces, world::IWorldMapCheckBadgeRequesterReset> {
    // Starts with a name, so both a change and a stop can be seen. It isn't part of the fixture's
    // snapshot; a test of music has to read it here.
    std::string music = "calm";
    std::string told;
    // Filled by the test. The list, the lookup by id and the lookup by item below all answer from
    // it.
    std::vector<data::UserMarketplaceItemModel> products;

    // The handle is empty, so letting it go doesn't bring the earlier music back.
    AutoReleaseHandle DisposablePlayBgm(const std::string& bgm) override {
        music = bgm;
        return nullptr;
    }
    // Unlike StopBgm, this leaves the name of the music as it was.
    AutoReleaseHandle DisposableStopBgm() override { return nullptr; }
    void PlayBgm(const std::string& bgm, bool, bool) override { music = bgm; }
    void SetBgmVolume(float) override {}
    void SetBgmVolumeScale(float) override {}
    void ResetBgmVolumeScale() override {}
    void StopBgm() override { music.clear(); }
    std::string GetCurrentBgm() const override { return music; }

    // The value of the flag is dropped: true and false leave the same word.
    void SetExistsLoginBonus(bool) override { told += "bonus "; }
    void SetIsEndRaidQuest(bool) override { told += "raid "; }
    void ResetSkipCounter() override { told += "reset "; }

    // The menu asked for makes no difference; each gets the whole list.
    Items FetchCurrent(const data::MarketplaceModel&) const override { return products; }
    // Returns a copy of the first product with this id, or nothing if there is none, so changing
    // the answer doesn't change the list.
    std::optional<data::UserMarketplaceItemModel> Get(const std::string& id) const override {
        for (const auto& product : products) {
            if (product.MarketplaceItem.MarketplaceItemId == id) return product;
        }
        return std::nullopt;
    }
    std::vector<data::MarketplaceModel> FetchCurrentMenuList() const override { return {}; }
    Menu GetDefaultMenu() const override { return {}; }
    Menu GetDiamondMenu() const override { return {}; }
    // The one menu here that is a constructed model, with its fields at their defaults; the other
    // menu getters return an empty value.
    Menu GetPackMenu() const override { return data::MarketplaceModel(); }
    Menu GetPassMenu() const override { return {}; }
    Menu GetTradeMenu() const override { return {}; }
    Menu GetTradeMenu(const std::string&) const override { return {}; }
    Menu GetMenuMatchToItem(const std::string&) const override { return {}; }
    Item GetShopItemToItem(const std::string& id) const override { return Get(id); }
    bool ExistsFreeMarketplace() const override { return false; }
    bool ExistsFreePack() const override { return false; }
    bool ExistsFreePass() const override { return false; }
    bool ExistsFreeEvent() const override { return false; }
    bool HasEventItems() const override { return false; }
    Items GetLimitedItems() const override { return {}; }
    // Drops the shops, trades and delegate and leaves no note, so the products stay as the test
    // set them.
    Task<> Initialize(std::vector<data::Shop>, std::vector<data::Trade>, Ptr<IShopRestoreDelegate>,
                      CancellationToken) override {
        return {};
    }
    // Notes that something was registered, not what: an empty list looks the same as a full one.
    void RegisterShopItem(const std::vector<data::Shop>&) override { told += "shop "; }
    void RegisterTradeItem(const std::vector<data::Trade>&) override { told += "trade "; }
    void UpdateInventoryExtensionItem() override { told += "room "; }
    void UpdateAdSkipCanObtain() override {}
    // No product is refused, so a purchase that fails in a test was stopped elsewhere.
    bool CanConsume(const data::UserMarketplaceItemModel&) const override { return true; }

    // Never moves. It lies 5 from the origin, as 3 * 3 + 4 * 4 = 25.
    Vector3 Position() const override { return {3, 0, 4}; }
    std::optional<Vector3> TryGetOtherShipPos(const std::string&) const override { return std::nullopt; }
    // Every position has the same biome, with no section and no ground tag, so a result can't
    // depend on where the ship is.
    std::string GetBiomeName(const Vector3&) const override { return "sea"; }
    std::string GetSectionId(const Vector3&) const override { return {}; }
    std::string GetGroundTag(const Vector3&, float) const override { return {}; }
    std::string UpdateCurrentWorldMapArea(const Vector3&) override { return "area"; }
};

// A player with a little of everything, a server that answers as prepared, and records in a folder of their
// own. Use cases come from the container.
class UseCaseStage : public testing::Test {
protected:
    // The members at the end of the class are constructed before this body runs, so the folder and
    // its environment variable are in place before the first record is touched.
    UseCaseStage() {
        using namespace data;
        // One character and one item are all the master data set here. A test that needs another
        // id has to add its row first.
        Master<CharacterMasterData>().SetAll({{.CharacterId = "wolf", .ElementType = 1}});
        Master<ItemMasterData>().SetAll({{.Id = "rope"}});
        UserManager::GetInstance()->Parameter = UserParameter{.Stamina = 40, .Money = 50};
        auto& player = *UserDataManager::GetInstance();
        player.SetInterface({New<net::UserDataRepository<UserCharacterData, UserCharacter>>(),
                             New<net::UserDataRepository<UserFormationData, UserFormation>>(),
                             New<net::UserDataRepository<UserOrnamentData, UserOrnament>>()});
        UserItems().AddAndUpdate(UserItem("rope", "1", 7));
        // Team "a" has number 1 and is therefore the active one; "b" is not.
        player.UserFormationData.SetAll({Team("a", 1), Team("b", 2)});
        BindPlayer();
    }
    ~UseCaseStage() override {
        // The destructor's body runs before the members go, so canceled work still finds the
        // container, server and folder during this frame.
        FrameLoop::RunFrame(0.1f);  // what was cancelled ends
        // The managers are singletons and outlive the fixture; without the reset, the next test
        // would start with this one's player. It comes after the frame, so that ending work still
        // sees the old data.
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    }

    void BindPlayer() {
        using namespace data;
        _files->SetEnv("test");
        // Binds the very object the fixture holds, so the environment set above also applies to a
        // use case that gets it from the container.
        _container->Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(_files));
        // Cached makes one object of each type. The notes read through Get are for that reason the
        // ones that the use cases wrote through the interfaces.
        _container->BindWithInterfaces<test::StandingClock, Analytics, Surroundings>().Cached();
        Bind<UserItems, UserCharacters, UserOrnaments, UserPictureBookCharacters, UserPictureBookOrnaments,
             UserPictureBooks, UserFormations, UserDungeons, UserFundPasses, SeasonFundPassManager,
             UserQuickDigs, UserRouletteList, UserSevenDaysMissions, SevenDaysMissionParameterStore,
             NotifyInviteFriend, GameResultHolder>();
        Bind<MstConst, MstFundPasses, MstFundPassLevels, MstFundPassLevelRewards, MstRoulette, MstBiomes,
             MstItems, MstCharacters, MstOrnaments, MstMaxLevels, MstVignetteDeliveryParameters,
             MstWorldMapAreas>();
    }

    // Binds each listed type by itself, from left to right, with one cached object each.
    template <class... T>
    void Bind() {
        (_container->Bind<T>().Cached(), ...);
    }
    template <class T>
    Ref<T> Get() {
        return _container->Resolve<T>();
    }

    // Only number 1 makes an active team. Of the two character places the first is taken and the
    // second is empty, so use cases meet both kinds.
    static data::UserFormation Team(const char* id, int number) {
        data::UserFormation team;
        team.Id = id;
        team.FormationNo = number;
        team.UserCharacterIds = {"1", ""};
        team.IsActive = number == 1;
        return team;
    }

    // All that a use case may change.
    std::string Everything() {
        using namespace data;
        // The parameter must be set, since value() throws on an empty one; the constructor sees to
        // that.
        auto& player = *UserDataManager::GetInstance();
        std::string all = WriteJson(UserManager::GetInstance()->Parameter.value()) + player.UserStatus.Name +
                          std::to_string(player.UserFormationData.ActiveIndex);
        // Writes each record as JSON on a line of its own, in the order the collection gives them,
        // so a change of order counts as a change too.
        const auto add = [&all](const auto& records) {
            for (const auto& record : records) all += "\n" + WriteJson(*record);
        };
        add(UserItems().GetAll());
        add(UserCharacters().GetAll());
        add(UserOrnaments().GetAll());
        add(player.UserFormationData.GetAll());
        add(Get<UserFundPasses>()->GetAll());
        add(Get<UserRouletteList>()->GetAll());
        add(Get<UserDungeons>()->GetAllDungeons());
        all += WriteJson(Get<UserQuickDigs>()->Get()) + Get<NotifyInviteFriend>()->InviteId;
        // Looks into subfolders as well. A file counts by its path and the hash of its bytes:
        // writing the same content again leaves the string as it was, while a new, removed or
        // altered file changes it.
        for (const auto& file : Directory::GetFiles(_folder.Path(), "*", true))
            all += "\n" + file + ToHex(Md5(File::ReadAllBytes(file)));
        // The notes come last, so a use case that changes no data but tells analytics something
        // still gives a different string.
        return all + "\n" + Get<Analytics>()->told + Get<Surroundings>()->told;
    }

    // The order of these members matters. The variable on the next line takes the folder's path,
    // and the server and file manager are made after both. Destruction runs the other way: the
    // container goes first and the folder last.
    test::TemporaryFolder _folder;
    test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    Ref<test::PreparedServer> _server = New<test::PreparedServer>();
    Ref<net::LocalFileManager> _files = New<net::LocalFileManager>();
    Ref<Container> _container = New<Container>("Test");
};

}  // namespace game::usecases
