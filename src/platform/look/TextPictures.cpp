#include "platform/look/TextPictures.h"

#include <cctype>
#include <map>
#include <string>

#include "platform/content/Catalogs.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/TextBlock.h"
#include "platform/log/Log.h"

namespace platform {

namespace {

constexpr int c_badgeSize = 64;

// The colour that the word names, or one of its own.
Color BadgeColor(const std::string& word) {
    if (const auto named = Color::FromHtml(word)) return Color::Lerp(*named, Color::Gray, 0.25f);
    const float turn = float(std::hash<std::string>{}(word) % 100) * 0.0628f;
    return {0.5f + 0.25f * std::cos(turn), 0.5f + 0.25f * std::cos(turn - 2.1f),
            0.5f + 0.25f * std::cos(turn + 2.1f)};
}

// "UI_ChrIcon_HP" -> "HP", "UI_E_Green" -> "G", "item_112" -> "12"
std::string BadgeLetters(const std::string& word) {
    if (word.empty()) return "?";
    if (std::isdigit(uint8_t(word.back())))
        return word.substr(word.size() - std::min<size_t>(word.size(), 2));
    const bool isShort = word.size() == 2 && std::isupper(uint8_t(word[1]));
    return isShort ? word : std::string(1, char(std::toupper(uint8_t(word[0]))));
}

Ref<Sprite> MakeBadge(const std::string& name) {
    const std::string word = name.substr(name.rfind('_') + 1);
    Bitmap picture(c_badgeSize, c_badgeSize);
    Painter painter(picture);
    const Rect all{2, 2, c_badgeSize - 4, c_badgeSize - 4};
    const Color color = BadgeColor(word);
    painter.FillRounded(all, c_badgeSize / 2, Color::Lerp(color, Color::White, 0.25f), color);
    painter.StrokeRounded(all, c_badgeSize / 2, 3, Color::Lerp(color, Color::Black, 0.35f));
    TextFormat format;
    format.size = 32;
    format.style = FontStyle::Bold;
    format.horizontal = HorizontalAlignment::Center;
    format.vertical = VerticalAlignment::Middle;
    TextBlock letters;
    letters.Set(BadgeLetters(word), format, {c_badgeSize, c_badgeSize});
    painter.DrawText(letters, {}, Color::White);
    return New<Sprite>(New<Texture>(std::move(picture), name), name);
}

}  // namespace

Ref<Sprite> TextPicture(std::string_view view) {
    static auto& pictures = *new std::map<std::string, Ref<Sprite>, std::less<>>;
    if (const auto known = pictures.find(view); known != pictures.end()) return known->second;
    const std::string name(view);
    const auto loaded = LoadBuiltIn("TextIcon/" + name, TypeOf<Sprite>());
    if (!loaded) Log::Warning("A text finds no picture TextIcon/" + name);
    return pictures[name] = loaded ? Ref<Sprite>::Share(Cast<Sprite>(loaded)) : MakeBadge(name);
}

}  // namespace platform
