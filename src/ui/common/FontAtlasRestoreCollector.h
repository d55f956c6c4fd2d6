#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/draw/Font.h"
#include "platform/scene/Component.h"

namespace game::ui {

// Gives the memory of letters back that a scene has drawn.
class FontAtlasRestoreCollector final : public Component {
public:
    void SetFonts(std::vector<Ptr<Font>> fonts) { _fonts = std::move(fonts); }
    void Restore(bool force = false) {
        for (const auto& font : _fonts) {
            if (font) font->ClearCharacters();
        }
    }
    void IgnoreRestore() { _fonts.clear(); }  // from now on nothing is given back

private:
    std::vector<Ptr<Font>> _fonts{Font::Default()};
};

}  // namespace game::ui
