#pragma once

#include "assets/loader/AssetManagerInterface.h"
#include "platform/collection/HashMap.h"

namespace game::assets {

// Assets by name. Each is loaded once for all who ask for it at the same time, counted while somebody uses
// it, and let go by the next pass after the last one has stopped.
class LoadedAssets final : public Object, public Implements<IAssetCacheManagement> {
public:
    struct Entry {
        AssetReferenceRef reference;
        const Type* type;                // that it was asked for as
        Task<AssetReferenceRef> answer;  // for everybody who asks again
    };
    using Load = std::function<Task<Ref<Object>>(LoadProgress progress)>;
    using Released = std::function<void(const std::string& name)>;

    // The note stands in the log behind the name of what a pass has let go.
    LoadedAssets(Released onReleased, std::string releaseNote)
        : _onReleased(std::move(onReleased)), _releaseNote(std::move(releaseNote)) {}

    const Entry* Find(const std::string& name) const { return _entries.Find(name); }
    // The count is not raised for the caller. None when there is no such asset. A cancelled token ends this
    // wait and nothing else.
    Task<AssetReferenceRef> Get(const Type& type, std::string name, Load load, LoadProgress progress,
                                CancellationToken token);
    void OnReferenceChange(const AssetReferenceRef& reference) override;

    void ReleaseUnused();
    void Dispose();  // lets go of everything; who holds a reference keeps its asset

private:
    struct Operation;
    class Waiting;
    Task<AssetReferenceRef> Run(const Type& type, std::string name, Load load,
                                std::shared_ptr<Operation> operation, Task<> begin);
    void Release(const AssetReferenceRef& reference);

    Released _onReleased;
    std::string _releaseNote;
    HashMap<std::string, Entry> _entries;
    HashMap<std::string, std::shared_ptr<Operation>> _operations;
    std::mutex _unusedLock;  // holders that are dropped on another thread give their count back there
    std::vector<AssetReferenceRef> _unused;
    bool _isDisposed = false;
};

}  // namespace game::assets
