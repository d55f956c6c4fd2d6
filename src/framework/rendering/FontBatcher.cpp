/*
 * Moves labels below one shared parent and back, relying on a map of their former parents.
 */
#include "framework/rendering/FontBatcher.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"

namespace game {

namespace {
const ComponentType<FontBatcher> s_fontBatcher;
}

void FontBatcher::SetupFontParentList() {
    // Recorded only once: after a Batch the labels hang below _contents, and recording again would
    // lose the parents UnBatch needs.
    if (!_fontParentCacheList.IsEmpty()) return;
    for (const auto& font : _fonts) _fontParentCacheList.Set(font, font->GetTransform()->Parent());
}

void FontBatcher::Batch() {
    SetupFontParentList();
    for (const auto& font : _fonts) font->GetTransform()->SetParent(_contents);
}

void FontBatcher::UnBatch() {
    if (_fontParentCacheList.IsEmpty()) return;
    for (const auto& font : _fonts) font->GetTransform()->SetParent(_fontParentCacheList.GetOr(font));
}

}  // namespace game
