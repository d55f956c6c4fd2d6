#include "tests/play/GameStart.h"

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/loader/ResourceManager.h"
#include "battle/mapgen/MapMaster.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterDataManifest.h"
#include "data/master/MasterTables.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/GameRequests.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "framework/core/ApplicationUtility.h"
#include "net/api/Endpoints.h"
#include "net/api/ResponseReaders.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/ServerApi.h"
#include "platform/crypto/Hash.h"
#include "platform/device/Application.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/physics/Collider.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::play {
namespace {

using namespace data;
using namespace net;

class ContentManager final : public assets::ResourceManager {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

private:
    Task<Ref<assets::IAddressableAssetManager>> CreateAddressableAssetManager(std::string host) override {
        const auto bridge = New<assets::AddressableAssetManagerBridge>();
        co_await bridge->Initialize(GetCancellationToken(), std::move(host));
        co_return bridge;
    }
};

// Where downloaded tables lie.
class MasterFolder final : public Object,
                           public Implements<IRepositoryFactory, IMasterDataDownloadPathGetter> {
public:
    MasterFolder()
        : _path(Folders::PersistentData() + "/Resource/" + ExternalHostHolder::ExternalHostInfo()->Env +
                "/MasterData/") {
        Directory::Create(_path);
    }
    std::string GetMasterFilePath(const std::string& fileName) override { return _path + fileName; }
    // A table that the release lacks would be read from an older one, with the wrong key.
    void DeleteAllBut(const std::vector<MasterFile>& files) const {
        for (const auto& path : Directory::GetFiles(_path)) {
            if (std::ranges::find(files, Path::FileName(path), &MasterFile::name) == files.end())
                File::Delete(path);
        }
    }
    std::unique_ptr<MasterDataFile> Create(const std::string& fileName,
                                           Ptr<IMasterDataSaltFactory> salts) override {
        return std::make_unique<MasterDataFile>(fileName, salts, this);
    }

private:
    const std::string _path;
};

// A host whose answers are encrypted under an identifier that both sides know, or not at all.
Ref<ServerApi> MakeApi(const Uri& host, const std::string& requestId = {}) {
    const auto api = New<ServerApi>();
    api->HostUri = host;
    if (requestId.empty()) return api;
    api->EncryptionSettings = RZEncryptionSettingsCreator::Create();
    api->RequestIdFactory = New<FixedRequestIdFactory>(requestId);
    api->DeserializerRegistry->Register(MimeTypes::Octet, New<JsonSerializer>());
    return api;
}

// A ground with a block on every cell that nobody can enter.
Task<Ptr<SceneObject>> BuildFloor(battle::MapBuildParameter floor, CancellationToken) {
    const auto root = SceneObject::CreateInactive(floor.GenerateParam.MapName);
    const auto& terrain = *floor.Terrain;
    const auto scale = terrain.TerrainScale();
    const auto build = [&](Vector2 middle, float height, const Vector3& size) {
        const auto box = SceneObject::Create("Box", root);
        box->GetTransform()->SetLocalPosition(terrain.MapPositionToWorld(middle) + Vector3::Up * height);
        box->AddComponent<BoxCollider>()->SetSize(size);
    };
    const auto size = terrain.Size();
    build({size.x * 0.5f, size.y * 0.5f}, -0.5f, {size.x * scale.x, 1, size.y * scale.z});
    for (int x = 0; x < size.x; ++x) {
        for (int y = 0; y < size.y; ++y) {
            if (terrain.GetGrid(x, y)->IsFlag(battle::TerrainGridFlag::Hit))
                build({x + 0.5f, y + 0.5f}, scale.y * 0.5f, scale);
        }
    }
    co_return root;
}

void SetUpManagers() {
    PlainLook::Install();
    SingletonHelper::SetupDerivedGO<ContentManager, assets::ResourceManager>();
    SingletonHelper::SetupDerived<MainNetworkManager, NetworkManager>();
    [[maybe_unused]] static const int s_requestMeter = FrameLoop::AddStep(LoopTiming::Update, 0, [] {
        if (const auto network = NetworkManager::Instance()) network->UpdateFrameCounter();
    });
}

Task<> ChooseEnvironment(CancellationToken token) {
    const auto version = "v" + Application::Version();
    const auto folder = version + "_" + ToHex(Md5(BytesOf(version + "_c7d41b90")));
    const auto api = MakeApi(ProductionEnvsHostResolver().Host(), folder);
    const auto list = co_await api->Request<std::vector<Env>>(token, folder + "/env.data", HTTPMethods::Get);
    const auto& env = list.at(0);
    const auto host = [](const std::string& url) { return New<HostResolver>(CheckedHost(url)); };
    ExternalHostHolder::SetExternalHostInfo(std::make_shared<ExternalHostInfo>(
        env.env, host(env.api_url), host(env.banner_url), host(env.information_url), host(env.web_url),
        host(env.dungeon_screenshot_url), host(env.master_url), host(env.asset_url), env.is_end));
    ExternalHostHolder::Initialized = true;
}

Task<> SignIn(CancellationToken token) {
    const auto network = NetworkManager::GetInstance();
    network->Initialize(New<EngineWebRequestFactory>(), nullptr);
    co_await network->SigninPost(token);
}

Task<int64_t> DownloadContent(CancellationToken token) {
    const auto manager = assets::ResourceManager::GetInstance();
    co_await manager->SetupAddressable();
    const auto release = (co_await ResourceApi().ResourceAssetGet({}, {}, token)).ResultData;
    const auto host = ExternalHostHolder::ExternalHostInfo()->AssetHost->Host();
    co_await manager->UpdateMainContentCatalog(host.Resolve(release.Url + "/" + GetPlatformName()).Text(),
                                               "catalog_1.data", token);
    const auto plan = manager->CreatePreDownloadInfo({"preload"}).Value;
    if (!plan.IsNoDownload()) co_await manager->PreDownload(plan, 0, nullptr, token);
    co_return plan.TotalSize;
}

Task<int> DownloadMasterData(CancellationToken token) {
    const auto release = (co_await ResourceApi().ResourceMasterGet({}, {}, token)).ResultData;
    const auto host = ExternalHostHolder::ExternalHostInfo()->MasterDataHost->Host();
    const auto manifest = co_await MakeApi(host, release.Salt)
                              ->Request<MasterDataManifest>(token, release.Url, HTTPMethods::Get);
    const auto folder = New<MasterFolder>();
    const auto files = MakeApi(host);
    int changed = 0;
    for (const auto& file : manifest.master_file_list) {
        const auto path = folder->GetMasterFilePath(file.name);
        if (File::Exists(path) && ToHex(Md5(File::ReadAllBytes(path))) == file.md5) continue;
        const auto url = manifest.release_key + "/" + manifest.hash + "/" + file.name;
        File::WriteAllBytes(path, co_await files->Request<Bytes>(token, url, HTTPMethods::Get));
        ++changed;
    }
    folder->DeleteAllBut(manifest.master_file_list);
    const auto tables = MasterDataManager::GetInstance();
    tables->SetInterface({folder});
    tables->Binding(manifest);
    co_await tables->PreloadMasterFiles(token);
    if (const auto broken = co_await tables->LoadAsync(token); !broken.empty())
        throw MasterDataNotFoundException("Broken: " + broken.front());
    co_return changed;
}

}  // namespace

Task<> LoadPlayer(CancellationToken token) {
    const auto player = UserDataManager::GetInstance();
    player->SetInterface(New<UserDataRepository<UserItemData, UserItem>>());
    const auto login = (co_await UserApi().UserLoginPost({}, {}, token)).ResultData;
    UserItems().InitializeData(login.UserItems);

    player->SetInterface({New<UserDataRepository<UserCharacterData, UserCharacter>>(),
                          New<UserFormationRepository<UserFormationData, UserFormation>>(),
                          New<UserDataRepository<UserOrnamentData, UserOrnament>>()});
    const auto all = (co_await UserApi().UserDataAllGet({}, {}, token)).ResultData;
    UserCharacters().InitializeData(all.UserCharacters, all.AcquiredCharacterIds);
    UserOrnaments().InitializeData(all.UserOrnaments, all.AcquiredOrnamentIds);
    UserFormations().InitializeData(all.UserFormations);
    UserManager::GetInstance()->SetInfo({all.UserParameter, all.UserPictureBookProgress});
    player->Load();
}

Task<Downloads> Start() {
    const auto token = GlobalTask::GetCancellationToken();
    SetUpManagers();
    co_await ChooseEnvironment(token);
    co_await SignIn(token);
    const auto bytes = co_await DownloadContent(token);
    const auto files = co_await DownloadMasterData(token);
    co_await LoadPlayer(token);
    co_return Downloads{bytes, files};
}

Task<battle::GeneratedInfo> EnterDungeon(std::string mainDungeonId) {
    const auto entry = co_await StartSurvey(std::move(mainDungeonId));
    const auto master = std::make_shared<battle::MapMaster>();
    battle::MapGeneratorManager::GetInstance()->SetInterface(master, master, BuildFloor);
    co_return co_await battle::MapSceneObjectGenerator::GenerateMapSceneObject(
        battle::GenerateMapType::RandomGenerate, {.Type = battle::EnumInGameType::Adventure},
        std::make_shared<MapGenerateParam>(*entry.UserDungeon->MapGenerateParam), {});
}

Task<> LoadBattleResources(Ptr<ui::IBattleResourceSource> source) {
    std::vector<CharacterVariant> characters;
    for (const auto& character : UserCharacters().GetAll())
        characters.push_back(character->CharacterVariant());
    std::vector<std::string> dioramas;
    for (const auto& diorama : Master<DioramaMasterData>().GetAll()) dioramas.push_back(diorama.PrefabName);
    return source->Load({characters.front()}, dioramas, characters, {});
}

template <class Start>
static scenes::InGameEntryParam EntryTo(const Start& start) {
    scenes::InGameEntryParam entry;
    entry.UserDungeon = std::make_shared<UserDungeon>(start.StartDungeon.value());
    entry.UserDungeon->PlayToken = start.PlayToken;
    entry.UserDungeon->SetupMapGenerateParam();
    entry.MapBgmPath = MapBgmPath::Default();
    return entry;
}

Task<scenes::InGameEntryParam> StartSurvey(std::string dungeonId) {
    const auto start = co_await DungeonApi().DungeonStartPost(
        {.Id = dungeonId, .UserFormationId = UserFormations().GetCurrentFormation()->Id});
    co_return EntryTo(start.ResultData);
}

Task<scenes::InGameEntryParam> StartSurveyAtSea(data::UserDungeon quest) {
    const auto start = co_await DungeonApi().DungeonFreeStartPost(
        {.AreaId = quest.WorldMapAreaId,
         .Position = quest.Position,
         .BiomeName = quest.BiomeName,
         .UserFormationId = UserFormations().GetCurrentFormation()->Id,
         .UseStamina = quest.UseStamina,
         .SectionId = quest.WorldMapSectionId,
         .DifficultyLevel = quest.DifficultyLevel});
    co_return EntryTo(start.ResultData);
}

void Reboot() {
    GlobalTask::CancelTask();
    FrameLoop::RunFrames(30);
    GlobalTask::ResetTask();
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    EngineScene::EndAll();
    FrameLoop::RunFrames(3);
}

}  // namespace game::play
