#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/draw/TextBlock.h"

namespace platform {
class Image;
class Label;
struct Color32;
}  // namespace platform

namespace game::data {

struct Buff;
struct UIPlacementIconModel;

enum class TrainingType { Level, Rank };

// Numbers and names as the screens write them. Labels and images may be missing.
struct UIUtility {
    static std::string DescNoneText();  // "nothing to tell"

    static std::string NumToString(int number) { return NumToString(int64_t{number}); }  // "1,234,567"
    static std::string NumToString(int64_t number);
    static std::string NumToString(double number);
    static std::string NumToString(int64_t number, int64_t limit);  // "1,000+" beyond the limit
    static std::string GetSignedNumberString(double num);
    static std::string GetBuffText(const Buff& buff, int level);  // "+25"; "4" when a skill is 4% quicker
    static std::string GetParamText(int64_t rawValue, int64_t addValue);   // "1200(+35)", with colours
    static std::string GetChangeText(double newValue, double difference);  // "1,235(+35)", likewise
    static std::string GetPercentText(float num);
    static float CalcDownloadSize(float size);  // bytes as megabytes, in hundredths, rounded up

    static std::string GetLocalizeNameFrom(TrainingType type);
    static std::string GetLocalizeNameFrom(DioramaPlacementType type);
    static std::string GetPlacementIconPath(const UIPlacementIconModel& model);

    static std::string HexOf(const platform::Color32& color);  // for texts that name their colours
    static void SetText(Ptr<platform::Label> label, std::string_view text);
    static void SetText(Ptr<platform::Label> label, std::string_view text, const platform::Color32& color);
    static void SetAlignment(Ptr<platform::Label> label, platform::HorizontalAlignment horizontal,
                             platform::VerticalAlignment vertical);

    // Sprites that were copied at run time belong to the image that shows them.
    static bool IsCloneImageOverrideSprite(Ptr<platform::Image> image);
    static bool DestroyCloneImageOverrideSprite(Ptr<platform::Image> image);
};

}  // namespace game::data
