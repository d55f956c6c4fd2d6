#include "tools/view/TextCheck.h"

#include <algorithm>
#include <cctype>
#include <set>
#include <vector>

#include "platform/camera/Camera.h"
#include "platform/draw/Font.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/locale/Locales.h"
#include "platform/look/PlainWidgets.h"
#include "platform/record/Value.h"
#include "platform/scene/EngineScene.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Selectable.h"
#include "platform/window/Screen.h"

using namespace platform;

namespace {

constexpr float c_tolerance = 4;    // units: what nobody sees
constexpr float c_screenEdge = 32;  // which outlines need, and a word that jumps
constexpr float c_readable = 20;    // the smallest letters, in units

struct SeenText {
    const Label* label;
    Rect area, box;  // of its letters and of its label, on the screen
};

bool Share(const Rect& a, const Rect& b) {
    const Vector2 min = Vector2::Max(a.Position(), b.Position()), max = Vector2::Min(a.Max(), b.Max());
    return max.x - min.x > c_tolerance && max.y - min.y > 0.3f * std::min(a.height, b.height);
}

// English words for which the language has others.
std::set<std::string> ForeignWords(const std::string& language) {
    std::set<std::string> words, own;
    if (language == "en") return words;
    const auto table = [](const std::string& code) {
        return ReadJsonFile<PropertyMap>(
            Path::Combine(Folders::Content(), "strings/DebugLocalization/" + code + ".json"));
    };
    const auto english = table("en"), texts = table(language);
    for (const auto& [key, text] : texts) own.insert(text.ToText());
    const auto isLetter = [](unsigned char c) { return std::isalpha(c) != 0; };
    for (const auto& [key, text] : english) {
        const auto word = text.ToText();
        if (std::ranges::any_of(word, isLetter) && !own.contains(word)) words.insert(word);
    }
    return words;
}

Vector2 OnScreen(const Vector3& point, const Rectangle& rectangle) {
    const auto canvas = rectangle.GetCanvas();
    const auto camera = canvas ? canvas->GetCamera() : nullptr;
    return (camera ? camera->WorldToScreenPoint(point) : point).XY();
}

Rect OnScreen(const Rectangle& rectangle) {
    const auto corners = rectangle.WorldCorners();
    return Rect::FromMinMax(OnScreen(corners[0], rectangle), OnScreen(corners[2], rectangle));
}

Rect AreaOfLetters(const Label& label) {
    const auto& block = label.Block();
    Vector2 min = Vector2::One * Maths::Infinity, max = -min;
    const auto& box = label.GetRectangle()->Area();
    const auto& text = label.Text();
    const size_t blanks = text.size() - std::min(text.size(), text.find_last_not_of(' ') + 1);  // at the end
    for (size_t i = 0; i + blanks < block.CharacterCount(); ++i) {
        const Rect letter = block.CharacterArea(i);
        if (letter.width <= 0) continue;
        for (const Vector2 corner : {letter.Position(), letter.Max()}) {
            const auto& rectangle = *label.GetRectangle();
            const Vector2 place = OnScreen(
                rectangle.TransformPoint({box.x + corner.x, box.y + box.height - corner.y, 0}), rectangle);
            min = Vector2::Min(min, place);
            max = Vector2::Max(max, place);
        }
    }
    return max.x < min.x ? Rect() : Rect::FromMinMax(min, max);
}

// The part of the screen that masks leave to it; what lies outside can be scrolled there.
Rect Window(const SceneObject& object) {
    Rect window = Rect::From({}, Screen::Size());
    for (const SceneObject* outer = &object; outer; outer = outer->Parent().Get()) {
        const auto* around = dynamic_cast<const Rectangle*>(outer->GetTransform().Get());
        if (!around || !around->parts.mask) continue;
        const Rect mask = OnScreen(*around);
        window = Rect::FromMinMax(Vector2::Max(window.Position(), mask.Position()),
                                  Vector2::Min(window.Max(), mask.Max()));
    }
    return window;
}

bool IsTransparent(const SceneObject& object) {
    for (const SceneObject* outer = &object; outer; outer = outer->Parent().Get()) {
        const auto* around = dynamic_cast<const Rectangle*>(outer->GetTransform().Get());
        if (around && around->parts.group && around->parts.group->Alpha() <= 0.01f) return true;
    }
    return false;
}

// A screen may lie over another one.
const SceneObject* ScreenOf(const Label& label) {
    const SceneObject* screen = label.GetSceneObject().Get();
    while (screen && !screen->Name().starts_with("UI_Layout_")) screen = screen->Parent().Get();
    return screen;
}

// What a plain look writes where the game will put a text of its own.
bool IsPlaceholder(const Label& label) {
    const auto isNameOf = [&](const Ptr<SceneObject>& object) {
        return object && label.Text() == ReadableName(object->Name().substr(0, object->Name().find('(')));
    };
    const auto object = label.GetSceneObject();
    return label.Text() == "0" || isNameOf(object) ||
           (object->Name() == "Caption" && isNameOf(object->Parent()));
}

// And not a sign in the world, which comes nearer and goes.
bool IsFlat(const Label& label) {
    const auto canvas = label.GetCanvas();
    return canvas && canvas->Kind() != CanvasKind::World;
}

std::vector<SeenText> SeenTexts() {
    std::vector<SeenText> texts;
    for (const auto& label : FindAll<Label>()) {
        const auto& object = *label->GetSceneObject();
        if (!label->IsActiveAndEnabled() || label->Text().empty() || label->GetColor().a <= 0.01f ||
            IsPlaceholder(*label) || !IsFlat(*label))
            continue;
        const Rect area = AreaOfLetters(*label);
        if (area.width > 0 && !IsTransparent(object) && Window(object).Overlaps(area))
            texts.push_back({label.Get(), area, OnScreen(*label->GetRectangle())});
    }
    return texts;
}

bool Holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x - c_tolerance && inner.Max().x <= outer.Max().x + c_tolerance &&
           inner.y >= outer.y - c_tolerance && inner.Max().y <= outer.Max().y + c_tolerance;
}

// How far a text without a plate stays away from the side of the screen. A part alone has its place within
// others, and signs on the map leave the screen with it.
float EdgeOf(const Label& label, float leavesScreen) {
    const auto* screen = ScreenOf(label);
    if (!screen) return 0;
    const auto* rectangle = dynamic_cast<const Rectangle*>(screen->GetTransform().Get());
    const bool isSign = !rectangle || OnScreen(*rectangle).width < Screen::Size().x / 2;
    return isSign ? -leavesScreen : c_screenEdge;
}

// What the edge leaves free of the button, ribbon or panel on which a text has its place; without one the
// width of the screen.
Rect PlateUnder(const SeenText& text) {
    for (auto outer = text.label->GetSceneObject()->Parent(); outer; outer = outer->Parent()) {
        const auto* around = dynamic_cast<const Rectangle*>(outer->GetTransform().Get());
        const auto* image = around ? dynamic_cast<const Image*>(around->parts.graphic) : nullptr;
        if (!image || image->Plate().cornerRadius == 0 || image->Alpha() < 0.5f) continue;
        const Rect plate = OnScreen(*around);
        const bool isButton = outer->GetComponent<Selectable>() && plate.Contains(text.box.Center());
        if (!isButton && !Holds(plate, text.box)) break;
        const float edge = image->Plate().edge + image->Plate().borderWidth;
        return {plate.x + edge, plate.y + edge, plate.width - 2 * edge, plate.height - 2 * edge};
    }
    constexpr float c_any = 1e5f;
    const float edge = EdgeOf(*text.label, c_any);
    return {edge, -c_any, Screen::Size().x - 2 * edge, 2 * c_any};
}

// Above and below, letters have room of their own, and a place on the plate's edge is meant so.
bool RunsOverItsPlate(const SeenText& text) {
    const Rect plate = PlateUnder(text);
    const float above = 0.2f * text.label->FontSize();
    const float low = std::min(plate.y - above, text.box.y);
    const float high = std::max(plate.Max().y + above, text.box.Max().y);
    return !Holds({plate.x, low, plate.width, high - low}, text.area);
}

// Whether something wants more room than it has, as it was laid out.
bool IsCutOff(const SeenText& text) {
    const auto& format = text.label->Format();
    const Vector2 box = text.label->GetRectangle()->Size();
    const auto& block = text.label->Block();
    if (format.isShortened) {
        auto whole = format;
        whole.isShortened = false;
        TextBlock all;
        all.Set(text.label->Text(), whole, box);
        return all.CharacterCount() != block.CharacterCount();
    }
    if (format.isSizeAutomatic)
        return block.Size().x > box.x + c_tolerance || block.Size().y > box.y * 1.3f + c_tolerance;
    return false;
}

std::string MissingLetters(std::string_view text) {
    std::string missing;
    while (!text.empty()) {
        const char32_t letter = NextCharacter(text);
        if (letter < 0x20 || Font::Default()->Find(letter, FontStyle::Bold).glyph.face != GlyphId::c_noFace)
            continue;
        missing += ToUtf8(letter);
    }
    return missing;
}

// Chinese and Japanese signs are as wide as their letters: "，" and not ",".
bool HasNarrowSign(std::string_view text) {
    const auto& language = Locales::Selected().Code;
    if (language != "ja" && !language.starts_with("zh")) return false;
    const auto isWide = [](char32_t letter) { return letter >= 0x3041 && letter <= 0x9FFF; };
    constexpr std::u32string_view c_narrow = U",!?:;";
    char32_t before = 0;  // but for blanks
    while (!text.empty()) {
        const char32_t letter = NextCharacter(text);
        if (letter == ' ') continue;
        const bool isBeside = (isWide(before) && c_narrow.find(letter) != c_narrow.npos) ||
                              (c_narrow.find(before) != c_narrow.npos && isWide(letter));
        if (isBeside) return true;
        before = letter;
    }
    return false;
}

}  // namespace

std::vector<std::string> TextsOnScreen() {
    std::vector<std::string> found;
    for (const auto& each : SeenTexts()) found.push_back(each.label->Text());
    return found;
}

std::vector<std::string> FindTextMistakes(bool isExample) {
    static const auto foreignWords = ForeignWords(Locales::Selected().Code);
    const auto texts = SeenTexts();
    std::vector<std::string> mistakes;
    for (size_t i = 0; i < texts.size(); ++i) {
        const auto& text = texts[i].label->Text();
        const auto report = [&](const std::string& what) { mistakes.push_back("\"" + text + "\" " + what); };
        if (IsCutOff(texts[i])) report("is cut off");
        if (RunsOverItsPlate(texts[i])) report("runs over what it stands on");
        if (const float size = texts[i].label->Block().UsedSize();
            size < texts[i].label->FontSize() && size < c_readable)
            report("shrinks to " + std::to_string(int(size)));
        if (const auto missing = MissingLetters(text); !missing.empty()) report("lacks " + missing);
        if (HasNarrowSign(text)) report("has the narrow sign of another language");
        if (!isExample && foreignWords.contains(text)) report("is English");
        // Labels whose places share room are shown one at a time.
        for (size_t other = 0; other < i; ++other) {
            if (ScreenOf(*texts[i].label) == ScreenOf(*texts[other].label) &&
                Share(texts[i].area, texts[other].area) && !Share(texts[i].box, texts[other].box))
                report("runs over \"" + texts[other].label->Text() + "\"");
        }
    }
    return mistakes;
}
