#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/settings/GameEnums.h"
#include "platform/content/DataAsset.h"
#include "platform/math/Color.h"
#include "platform/task/Task.h"

namespace game::ui {

struct IGlobalResourceSource;

// The colour of each element. Before the load, and for an element that it lacks, nothing is to be seen.
struct ElementColorTable final : DataAsset {
    struct Info {
        EnumElementType Element = EnumElementType::Unknown;
        platform::Color Color, BrightColor;
        FIELDS(Info, Element, Color, BrightColor)
    };
    std::vector<Info> data;
    FIELDS(ElementColorTable, data)

    static Task<> Load(Ptr<IGlobalResourceSource> globalResourceSource, bool force = false);
    static platform::Color GetColor(std::optional<EnumElementType> element);
    static platform::Color GetBrightColor(std::optional<EnumElementType> element);
};

// The same for texts.
struct ElementTextColorTable final : DataAsset {
    struct Info {
        EnumElementType Element = EnumElementType::Unknown;
        platform::Color Color;
        FIELDS(Info, Element, Color)
    };
    std::vector<Info> data;
    FIELDS(ElementTextColorTable, data)

    static Task<> Load(bool force = false);
    static platform::Color Get(std::optional<EnumElementType> element);
};

struct UIColorExtension {
    static std::string ToColorRed(const std::string& text);
    static std::string ToColorWhite(const std::string& text);
    // A count, "x 1,200"; what is missing is red instead of having a sign.
    static std::string ToColorText(int value);
    static std::string ToColorText(int64_t value) { return ToColorText(static_cast<int>(value)); }
};

}  // namespace game::ui
