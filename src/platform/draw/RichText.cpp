#include "platform/draw/RichText.h"

#include <charconv>
#include <optional>

#include "platform/draw/Sprite.h"
#include "platform/log/Log.h"
#include "platform/text/Unicode.h"

namespace platform {

namespace {

TextSpriteFinder& SpriteFinder() {
    static TextSpriteFinder finder;
    return finder;
}

std::string_view WithoutQuotes(std::string_view value) {
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
        return value.substr(1, value.size() - 2);
    return value;
}

// The looks that open tags give; each kind ends apart from the others.
class OpenTags {
public:
    OpenTags(float size, FontStyle style) : _size(size), _style(style) {}

    // False when it is no tag.
    bool Read(std::string_view tag, std::vector<Letter>& letters) {
        if (tag == "b") return ++_bold;
        if (tag == "i") return ++_italic;
        if (tag == "s") return ++_struck;
        if (tag == "/b") return End(_bold);
        if (tag == "/i") return End(_italic);
        if (tag == "/s") return End(_struck);
        if (tag == "/color") return End(_colors);
        if (tag == "/size") return End(_sizes);
        if (tag.starts_with("color=")) return OpenColor(WithoutQuotes(tag.substr(6)));
        if (tag.starts_with("size=")) return OpenSize(WithoutQuotes(tag.substr(5)));
        if (tag.starts_with("sprite name=")) return AddSprite(WithoutQuotes(tag.substr(12)), letters);
        return false;
    }

    Letter Make(char32_t character) const {
        Letter letter;
        letter.character = character;
        letter.size = _sizes.empty() ? _size : _sizes.back();
        letter.style = FontStyle(int(_style) | (_bold ? 1 : 0) | (_italic ? 2 : 0));
        letter.isStruck = _struck > 0;
        letter.hasColor = !_colors.empty();
        if (letter.hasColor) letter.color = _colors.back();
        return letter;
    }

private:
    static bool End(int& open) {
        if (open > 0) --open;
        return true;
    }
    template <class T>
    static bool End(std::vector<T>& open) {
        if (!open.empty()) open.pop_back();
        return true;
    }
    bool OpenColor(std::string_view value) {
        const auto color = Color::FromHtml(value);
        if (color) _colors.emplace_back(*color);
        return color.has_value();
    }
    bool OpenSize(std::string_view value) {
        float size = 0;
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
        if (error != std::errc() || end != value.data() + value.size() || !(size > 0 && size <= 1000))
            return false;
        _sizes.push_back(size);
        return true;
    }
    bool AddSprite(std::string_view name, std::vector<Letter>& letters) {
        Letter letter = Make(0);
        letter.isPicture = true;
        if (SpriteFinder()) letter.sprite = SpriteFinder()(name);
        if (!letter.sprite) Log::Warning("No picture for texts is named \"" + std::string(name) + "\".");
        letters.push_back(std::move(letter));
        return true;
    }

    float _size;  // outside of all tags
    std::vector<float> _sizes;
    std::vector<Color32> _colors;
    FontStyle _style;
    int _bold = 0, _italic = 0, _struck = 0;
};

}  // namespace

std::u32string Characters(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters.push_back(NextCharacter(text));
    return characters;
}

std::vector<Letter> ReadRichText(std::string_view text, float size, FontStyle style,
                                 std::vector<Letter> letters) {
    letters.clear();
    OpenTags open(size, style);
    while (!text.empty()) {
        if (text.front() == '<') {
            const auto end = text.find_first_of("<>", 1);  // a tag holds no other
            if (end != std::string_view::npos && text[end] == '>' &&
                open.Read(text.substr(1, end - 1), letters)) {
                text.remove_prefix(end + 1);
                continue;
            }
        }
        letters.push_back(open.Make(NextCharacter(text)));
    }
    return letters;
}

std::vector<Letter> ReadPlainText(std::string_view text, float size, FontStyle style,
                                  std::vector<Letter> letters) {
    letters.clear();
    const OpenTags none(size, style);
    while (!text.empty()) letters.push_back(none.Make(NextCharacter(text)));
    return letters;
}

void SetTextSpriteFinder(TextSpriteFinder finder) { SpriteFinder() = std::move(finder); }

}  // namespace platform
