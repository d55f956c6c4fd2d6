/*
 * Keeps claims on loaded fonts and, on request, empties their drawn characters back to a basic
 * set. TryReset loads again if a held reference has become invalid, then calls Reset; loading
 * releases the old claims first, so the list does not grow. Reset closes a gate that a timer opens
 * again some frames later, and calls in between do nothing.
 */
#include "assets/font/FontController.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/content/Asset.h"
#include "platform/draw/Font.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"

namespace game::assets {

namespace {

// A file with the name of an installed typeface. The usual one is shared, since most texts are drawn with it.
const AssetKind s_font(DescribedType<Font>(), {".font"},
                       [](ByteView file, const std::string&) -> Ref<Object> {
                           const std::string typeface(Trim(TextOf(file)));
                           const auto usual = Font::Default();
                           return typeface == usual->Name() ? Ref<Font>::Share(usual) : New<Font>(typeface);
                       });

}  // namespace

void FontController::Reset() {
    if (_isReset) return;
    _isReset = true;
    for (const auto& reference : _fontAssetList) {
        // An unloaded font is passed over here; loading it again is the business of TryReset.
        const auto font = reference->IsValid() ? reference->Value<Font>() : nullptr;
        if (!font) continue;
        font->ClearCharacters();
        font->AddCharacters(FontConstants::InitializeCharacters);
    }
    StartResetTimer().Forget();
}

Task<> FontController::StartResetTimer() {
    co_await wait::Frames(FontConstants::ResetTimerFrame);
    _isReset = false;
}

Task<> FontController::TryReset(CancellationToken cancellationToken) {
    if (IsNullFontAsset()) co_await LoadFontsAsync(cancellationToken);
    Reset();
}

bool FontController::IsNullFontAsset() const {
    return std::any_of(_fontAssetList.begin(), _fontAssetList.end(),
                       [](const auto& reference) { return !reference->IsValid(); });
}

Task<> FontController::LoadFontsAsync(CancellationToken cancellationToken) {
    Dispose();
    co_await LoadFontsAsync(FontConstants::NotoSansCJKjp_Bold_FontPath, cancellationToken);
}

Task<bool> FontController::LoadFontsAsync(std::string path, CancellationToken cancellationToken) {
    const auto reference = co_await ResourceLoader::GetAssetReference<Font>(path, cancellationToken);
    if (!reference) co_return false;
    if (!reference->Value<Font>()) {
        // The claim is given back here, because Dispose releases just what is in the list and this
        // reference never gets there.
        reference->Release();
        co_return false;
    }
    _fontAssetList.push_back(reference);
    co_return true;
}

void FontController::Dispose() {
    // The list is emptied before the first Release, so a second call finds nothing to release
    // twice.
    for (const auto& reference : std::exchange(_fontAssetList, {})) reference->Release();
}

}  // namespace game::assets
