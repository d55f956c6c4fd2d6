#pragma once

#include <vector>

#include "assets/loader/AssetReference.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::screens {

// Keeps the small pictures of the status window loaded, so that it appears whole.
class StatusDetailAssetPreloader final : public Object, public Implements<IDisposable> {
public:
    Task<> PreloadIcons(CancellationToken token);
    void ClearAssetReferences();
    void Dispose() override { ClearAssetReferences(); }

private:
    Task<> Load(std::string path, CancellationToken token);

    std::vector<assets::AssetReferenceRef> _references;
};

}  // namespace game::screens
