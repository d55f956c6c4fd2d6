#include "assets/catalog/AddressableAssetManager.h"

#include <algorithm>

#include "assets/loader/ResourceManagementResult.h"
#include "platform/content/Catalogs.h"
#include "platform/log/Log.h"

namespace game::assets {

// One load and the progress callbacks of all who wait for it.
struct AddressableAssetManager::LoadOperation {
    Task<AssetReferenceRef> task;
    std::vector<LoadProgress> reports;

    void Report(float fraction) const {
        for (const auto& report : std::vector(reports)) {
            if (report) report(fraction);
        }
    }
};

AddressableAssetManager::AddressableAssetManager() = default;

void AddressableAssetManager::ThrowUnlessReady() const {
    if (_isDisposed) throw InvalidOperationException("asset manger is already disposed.");
    if (!_isInitialized) throw InvalidOperationException("asset manager not initialized.");
}

Task<> AddressableAssetManager::Initialize(CancellationToken token) {
    if (_isDisposed) throw InvalidOperationException("asset manger is already disposed.");
    token.ThrowIfCancellationRequested();
    if (!std::exchange(_isInitialized, true)) ReleaseLoop(GetCancellationTokenSource().Token()).Forget();
    co_return;
}

bool AddressableAssetManager::IsAddressExists(const std::string& address) const {
    return !Catalogs::Locate(address).empty();
}

Task<AssetReferenceRef> AddressableAssetManager::GetAsset(const Type& type, std::string address,
                                                          LoadProgress progress, CancellationToken token) {
    ThrowUnlessReady();
    if (const auto* loaded = _references.Find(address)) {
        const auto reference = *loaded;
        const auto value = reference->GetValue();
        if (value && !type.IsInstance(*value)) throw InvalidOperationException(address + " type is differ.");
        if (progress) progress(1);
        co_return reference;
    }
    auto* running = _loadTaskOperations.Find(address);
    const auto operation = running ? *running : std::make_shared<LoadOperation>();
    operation->reports.push_back(std::move(progress));
    if (!running) {
        _loadTaskOperations.Set(address, operation);
        operation->Report(0);
        operation->task = Load(type, address, operation);
    }
    const auto reference = co_await wait::WithTokenResult(operation->task, LinkedToken(token));
    const auto value = reference->GetValue();
    if (value && !type.IsInstance(*value)) throw InvalidCastException(address + " is of another type");
    co_return reference;
}

Task<AssetReferenceRef> AddressableAssetManager::Load(const Type& type, std::string address,
                                                      std::shared_ptr<LoadOperation> operation) {
    struct End {
        AddressableAssetManager& manager;
        const std::string& address;
        std::shared_ptr<LoadOperation>& operation;  // holds this task
        ~End() {
            manager._loadTaskOperations.Remove(address);
            operation = nullptr;
        }
    } end{*this, address, operation};
    Ref<Object> asset;
    try {
        asset = co_await Catalogs::Load(type, address,
                                        [operation](float fraction) { operation->Report(fraction); });
    } catch (...) {
        const auto error = std::current_exception();
        if (!HasMark(error, c_bundleNetworkMark)) throw;
        std::rethrow_exception(ConvertBundleException(error));
    }
    if (_isDisposed) throw OperationCanceledException("The asset manager has ended.");
    const auto reference = std::make_shared<AssetReference>(address, std::move(asset), this);
    _references.Set(address, reference);
    operation->Report(1);
    co_return reference;
}

void AddressableAssetManager::OnReferenceChange(const AssetReferenceRef& reference) {
    if (reference->ReferenceCount() >= 1) return;
    std::lock_guard guard(_disposeLock);
    _disposeCandidates.push_back(reference);
}

Task<> AddressableAssetManager::ReleaseLoop(CancellationToken token) {
    while (true) {
        co_await wait::Yield(LoopTiming::UpdateEnd, token);
        try {
            ReleaseUnused();
        } catch (...) {
            Log::Warning("Releasing an asset failed: " + MessageOf(std::current_exception()));
        }
    }
}

void AddressableAssetManager::ReleaseUnused() {
    std::vector<AssetReferenceRef> unused;
    {
        std::lock_guard guard(_disposeLock);
        if (_disposeCandidates.empty()) return;
        unused.swap(_disposeCandidates);
    }
    for (const auto& reference : unused) {
        if (reference->ReferenceCount() > 0 || !reference->IsValid()) continue;
        _references.Remove(reference->Location());
        reference->InValidate();
    }
}

void AddressableAssetManager::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    OnDestroyed();
    _references.Clear();
    _isInitialized = false;
    std::lock_guard guard(_disposeLock);
    _disposeCandidates.clear();
}

Task<> AddressableAssetManagerBridge::Initialize(CancellationToken token) {
    Dispose();
    _assetManager = New<AddressableAssetManager>();
    co_await _assetManager->Initialize(std::move(token));
}

Task<LoadedAsset> AddressableAssetManagerBridge::GetAsset(const Type& type, std::string assetKey,
                                                          LoadProgress progress, CancellationToken token) {
    if (!_assetManager) co_return LoadedAsset();
    const auto reference =
        co_await _assetManager->GetAsset(type, std::move(assetKey), std::move(progress), std::move(token));
    const auto holder = std::make_shared<AssetHolder>(reference);
    co_return LoadedAsset{holder->Value(), holder};
}

Task<AssetReferenceRef> AddressableAssetManagerBridge::GetAssetReference(const Type& type,
                                                                         std::string assetKey,
                                                                         CancellationToken token,
                                                                         LoadProgress progress) {
    if (!_assetManager || !_assetManager->IsAddressExists(assetKey)) co_return nullptr;
    co_return co_await _assetManager->GetAsset(type, std::move(assetKey), std::move(progress),
                                               std::move(token));
}

int64_t AddressableAssetManagerBridge::GetAssetDownloadSize(const std::vector<std::string>&) { return 0; }
Task<> AddressableAssetManagerBridge::DownloadAssetDependencies(std::vector<std::string>, DownloadProgress,
                                                                CancellationToken, int) {
    return {};
}
void AddressableAssetManagerBridge::ClearCache() {}
Task<> AddressableAssetManagerBridge::UpdateMainContentCatalog(std::string, std::string, CancellationToken) {
    return {};
}

void AddressableAssetManagerBridge::Dispose() {
    if (const auto manager = std::exchange(_assetManager, nullptr)) manager->Dispose();
}

}  // namespace game::assets
