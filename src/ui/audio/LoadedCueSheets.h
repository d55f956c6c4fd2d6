#pragma once

#include <deque>
#include <string>

#include "assets/loader/ResourceContent.h"
#include "ui/audio/CueSheet.h"

namespace game::ui {

// A sheet that stays loaded as long as this is held.
struct LoadedCueSheet {
    LoadedCueSheet(std::string cueSheetName, assets::ResourceContentRef<ui::CueSheet> cueSheetRc);

    std::string CueSheetName;
    Ptr<ui::CueSheet> CueSheet;

private:
    assets::ResourceContentRef<ui::CueSheet> _cueSheetRc;
};

class LoadedCueSheets {
public:
    LoadedCueSheet* GetCueSheet(const std::string& cueSheetName);  // the first of that name, or none
    LoadedCueSheet& AddCueSheet(std::string cueSheetName, assets::ResourceContentRef<CueSheet> cueSheetRc);
    void Dispose() { _loadedCueSheets.clear(); }

private:
    std::deque<LoadedCueSheet> _loadedCueSheets;
};

}  // namespace game::ui
