/*
 * Keeps the colours of elements in static maps, one set for general use and one for texts, and
 * formats texts through localized colour entries. The Load methods copy the rows of a table into
 * the maps; the getters only read them and never load, so a Load has to be finished before their
 * colours can be seen.
 */
#include "ui/common/ElementColors.h"

#include <map>

#include "assets/loader/ResourceLoader.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::ui {

RECORDS(ElementColorTable::Info, ElementColorTable, ElementTextColorTable::Info, ElementTextColorTable)

namespace {

const DataAssetKind<ElementColorTable> s_elementColorTable;
const DataAssetKind<ElementTextColorTable> s_elementTextColorTable;

struct ElementColorMap {
    bool isInitialized = false;
    // The text table has no bright colours, so for texts the second map stays empty.
    std::map<EnumElementType, Color> colors, brightColors;
};
ElementColorMap s_colors, s_textColors;

Color Find(const std::map<EnumElementType, Color>& colors, std::optional<EnumElementType> element) {
    // No element and an element without a row both lead to end(), and so to the clear colour.
    const auto found = element ? colors.find(*element) : colors.end();
    return found == colors.end() ? Color::Clear : found->second;
}

}  // namespace

Task<> ElementColorTable::Load(Ptr<IGlobalResourceSource> globalResourceSource, bool force) {
    // After the first call only force reads the table again. Rows then replace those of the same
    // element, while an element that the new table lacks keeps its earlier colour.
    if (std::exchange(s_colors.isInitialized, true) && !force) co_return;
    const auto table = globalResourceSource ? globalResourceSource->GetElementColorTable() : nullptr;
    if (!table) co_return;
    for (const auto& info : table->data) {
        s_colors.colors[info.Element] = info.Color;
        s_colors.brightColors[info.Element] = info.BrightColor;
    }
}
Color ElementColorTable::GetColor(std::optional<EnumElementType> element) {
    return Find(s_colors.colors, element);
}
Color ElementColorTable::GetBrightColor(std::optional<EnumElementType> element) {
    return Find(s_colors.brightColors, element);
}

Task<> ElementTextColorTable::Load(bool force) {
    // The flag is raised before the wait below, so a second call during the load doesn't start
    // another one.
    if (std::exchange(s_textColors.isInitialized, true) && !force) co_return;
    const auto asset =
        co_await assets::ResourceLoader::GetAsset<ElementTextColorTable>("Data/ElementTextColorTable");
    const auto table = asset ? asset->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    if (!table) co_return;
    for (const auto& info : table->data) s_textColors.colors[info.Element] = info.Color;
}
Color ElementTextColorTable::Get(std::optional<EnumElementType> element) {
    return Find(s_textColors.colors, element);
}

std::string UIColorExtension::ToColorRed(const std::string& text) {
    return Localization::Get("ui_cmn_color_red", text);
}
std::string UIColorExtension::ToColorWhite(const std::string& text) {
    return Localization::Get("ui_cmn_color_white", text);
}
std::string UIColorExtension::ToColorText(int value) {
    // Widened before abs, because the lowest int has no positive counterpart in an int. Zero
    // counts as not missing and is white.
    const auto text =
        Localization::Get("ui_countable_item", data::UIUtility::NumToString(std::abs(int64_t{value})));
    return value < 0 ? ToColorRed(text) : ToColorWhite(text);
}

}  // namespace game::ui
