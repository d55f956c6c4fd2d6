/*
 * Keeps cue sheets loaded by holding their resource references, and searches them by name.
 */
#include "ui/audio/LoadedCueSheets.h"

#include <algorithm>

namespace game::ui {

// CueSheet is read from cueSheetRc before that is moved away. Members are initialised in the order
// of their declaration, so CueSheet must stay above _cueSheetRc.
LoadedCueSheet::LoadedCueSheet(std::string cueSheetName, assets::ResourceContentRef<ui::CueSheet> cueSheetRc)
    : CueSheetName(std::move(cueSheetName)),
      CueSheet(cueSheetRc->GetOriginal(assets::HolderCollectionType::NoCollection)),
      _cueSheetRc(std::move(cueSheetRc)) {}

LoadedCueSheet* LoadedCueSheets::GetCueSheet(const std::string& cueSheetName) {
    const auto found = std::ranges::find(_loadedCueSheets, cueSheetName, &LoadedCueSheet::CueSheetName);
    return found == _loadedCueSheets.end() ? nullptr : &*found;
}

LoadedCueSheet& LoadedCueSheets::AddCueSheet(std::string cueSheetName,
                                             assets::ResourceContentRef<CueSheet> cueSheetRc) {
    // A deque that grows at its end leaves its elements in place, so sheets handed out earlier
    // stay valid until Dispose.
    return _loadedCueSheets.emplace_back(std::move(cueSheetName), std::move(cueSheetRc));
}

}  // namespace game::ui
