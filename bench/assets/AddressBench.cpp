/*
 * Measures three ways to get a text asset by its address: a lookup in a plain map, a request to
 * the asset manager, and the call through ResourceLoader. Each benchmark builds its own
 * BenchContent and puts or loads all thousand addresses before the timed loop, so the loop never
 * times a first request. The loops step through the addresses in the same order, so that the three
 * times can be compared.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "assets/catalog/AddressableAssetManagerBridge.h"
#include "assets/loader/ResourceLoader.h"
#include "platform/content/Asset.h"
#include "platform/file/File.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace game::assets {

// Small texts in a content folder.
class BenchContent {
public:
    BenchContent() : _folder(std::filesystem::temp_directory_path() / "bench_content") {
        std::filesystem::create_directories(_folder / "texts");
        for (int i = 0; i < 1000; ++i) {
            _addresses.push_back("texts/character_" + std::to_string(i) + ".txt");
            File::WriteAllBytes((_folder / _addresses.back()).string(), BytesOf("x"));
        }
        _locator = New<FolderLocator>(_folder.string());
        Catalogs::Add(_locator);
    }
    ~BenchContent() {
        // The locator leaves the catalogs before its files go, and the folder is deleted last,
        // once no wait is left that could still want to read from it.
        Catalogs::Remove(*_locator);
        FrameLoop::EndAllWaits();
        std::filesystem::remove_all(_folder);
    }
    const std::vector<std::string>& Addresses() const { return _addresses; }
    // The increment comes before the remainder, so the first call gives address 1, and address 0
    // follows after 999, since 1000 % 1000 is 0.
    const std::string& Next() { return _addresses[++_next % _addresses.size()]; }

private:
    std::filesystem::path _folder;
    std::vector<std::string> _addresses;
    Ref<FolderLocator> _locator;
    size_t _next = 0;
};

void LookUpInMap(benchmark::State& state) {
    BenchContent content;
    HashMap<std::string, Ref<TextAsset>> map;
    for (const auto& address : content.Addresses()) map.Set(address, New<TextAsset>(Bytes(), address));
    for (auto _ : state) benchmark::DoNotOptimize(map.Find(content.Next()));
}
BENCHMARK(LookUpInMap);

void AskForLoadedAsset(benchmark::State& state) {
    BenchContent content;
    const auto manager = New<AddressableAssetManager>();
    manager->Initialize({}).GetResult();
    const auto& type = DescribedType<TextAsset>();
    for (const auto& address : content.Addresses()) manager->GetAsset(type, address).GetResult();
    for (auto _ : state) benchmark::DoNotOptimize(manager->GetAsset(type, content.Next()).GetResult());
    manager->Dispose();
}
BENCHMARK(AskForLoadedAsset);

class BenchResourceManager : public ResourceManager {
protected:
    // The string is ignored. The bridge is handed over only after its Initialize has completed.
    Task<Ref<IAddressableAssetManager>> CreateAddressableAssetManager(std::string) override {
        const auto bridge = New<AddressableAssetManagerBridge>();
        co_await bridge->Initialize();
        co_return bridge;
    }
};
const ComponentType<BenchResourceManager> s_benchManager;

// The whole way that game code takes, for a claim of its own on the asset.
void TakeLoadedAsset(benchmark::State& state) {
    BenchContent content;
    // The derived manager has to be in place before GetInstance is asked, so that SetupAddressable
    // runs on it and uses the bridge made above.
    SingletonHelper::SetupDerivedGO<BenchResourceManager, ResourceManager>();
    ResourceManager::GetInstance()->SetupAddressable().GetResult();
    // Keeps a claim on each asset through the timed loop, so that dropping the result of one call
    // never gives up the last claim.
    std::vector<ResourceContentRef<TextAsset>> held;
    for (const auto& address : content.Addresses()) {
        held.push_back(ResourceLoader::GetAsset<TextAsset>(address).GetResult());
    }
    for (auto _ : state) {
        benchmark::DoNotOptimize(ResourceLoader::GetAsset<TextAsset>(content.Next()).GetResult());
    }
    ResourceManager::Destroy();
}
BENCHMARK(TakeLoadedAsset);

}  // namespace game::assets
