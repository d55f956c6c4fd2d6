#pragma once

#include <string>
#include <vector>

#include "assets/loader/AssetReference.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"

namespace game::assets {

struct FontConstants {
    static constexpr int ResetTimerFrame = 30;
    static constexpr const char* InitializeCharacters =
        "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    static constexpr const char* NotoSansCJKjp_Bold_FontPath = "Font/NotoSansCJKjp-Bold SDF";
};

struct IFontController {
    virtual ~IFontController() = default;
    virtual void Reset() = 0;
    virtual Task<> TryReset(CancellationToken cancellationToken) = 0;
};
struct IFontLoader {
    virtual ~IFontLoader() = default;
    virtual Task<> LoadFontsAsync(CancellationToken cancellationToken) = 0;
};

// Holds the font of the game's texts, and forgets the letters that were drawn for it when a long session has
// gathered too many.
class FontController final : public Object, public Implements<IFontController, IFontLoader, IDisposable> {
public:
    ~FontController() override { Dispose(); }

    void Reset() override;  // at most once in 30 frames
    // Loads the font again when it was unloaded.
    Task<> TryReset(CancellationToken cancellationToken) override;
    Task<> LoadFontsAsync(CancellationToken cancellationToken) override;
    void Dispose() override;

private:
    Task<bool> LoadFontsAsync(std::string path, CancellationToken cancellationToken);
    bool IsNullFontAsset() const;
    Task<> StartResetTimer();

    bool _isReset = false;
    std::vector<AssetReferenceRef> _fontAssetList;  // one claim on each
};

}  // namespace game::assets
