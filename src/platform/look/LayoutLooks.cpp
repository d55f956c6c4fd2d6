#include <optional>
#include <string>
#include <vector>

#include "platform/content/SpriteAtlas.h"
#include "platform/draw/Texture.h"
#include "platform/look/LayoutReader.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"

namespace platform {

ENUM(LayoutFileKind, Vertical, Horizontal, Grid);

// The sections that say how an object looks on a screen. What one leaves out stays as it was, so that the
// look of a part can be varied.
struct PlaceSection {
    std::string anchor;          // "center", "top left", "fill", "bottom fill", ...
    std::vector<float> anchors;  // or least x and y, greatest x and y, from 0 to 1
    std::optional<Vector2> pivot, position, size;
    std::vector<float> margins;  // left, right, top, bottom
    std::optional<float> turn;   // degrees against the clock
    Value scale;                 // one number, or one for each direction; -1 mirrors
    FIELDS(PlaceSection, anchor, anchors, pivot, position, size, margins, turn, scale)
};
struct FontSection {
    std::optional<float> size, fat, outline, drop;
    std::optional<bool> bold, italic, automatic, wrap;
    std::string name;   // of an installed typeface, as "Noto Serif"
    std::string align;  // "center", "top right", ...
    std::optional<Color> outlineColor;
    FIELDS(FontSection, name, size, fat, outline, drop, bold, italic, automatic, wrap, align, outlineColor)
};
struct PlateSection {
    std::optional<float> radius, border, shadow, shine, edge, lip;
    std::optional<Color> borderColor, bottom, borderBottom, shadowColor, edgeColor;
    FIELDS(PlateSection, radius, border, shadow, shine, edge, lip, borderColor, bottom, borderBottom,
           shadowColor, edgeColor)
};
struct FillSection {
    std::optional<float> amount;
    std::optional<bool> radial, vertical, fromEnd;
    FIELDS(FillSection, amount, radial, vertical, fromEnd)
};
struct LayoutSection {
    std::optional<LayoutFileKind> kind;
    std::vector<float> padding;  // left, right, top, bottom; or one for all
    std::optional<float> spacing;
    std::optional<Vector2> alignment, cell;
    std::optional<bool> expandWidth, expandHeight;
    std::optional<int> columns;
    FIELDS(LayoutSection, kind, padding, spacing, alignment, expandWidth, expandHeight, cell, columns)
};
struct ElementSection {
    std::optional<Vector2> min, preferred, flexible;
    std::optional<bool> ignore;
    FIELDS(ElementSection, min, preferred, flexible, ignore)
};

RECORDS(PlaceSection, FontSection, PlateSection, FillSection, LayoutSection, ElementSection)

namespace {

template <class T, class W>
void SetNamed(T& value, const std::optional<W>& wish) {
    if (wish) value = *wish;
}

// The object's own one, unless another kind is wanted.
Ptr<LayoutGroup> LayoutOfKind(SceneObject& object, std::optional<LayoutFileKind> kind) {
    const auto own = object.GetComponent<LayoutGroup>();
    const auto make = [&]<class T>() -> Ptr<LayoutGroup> {
        if (Cast<T>(own)) return own;
        if (own) DestroyNow(own);
        return object.AddComponent<T>();
    };
    if (own && !kind) return own;
    if (kind == LayoutFileKind::Grid) return make.operator()<GridLayout>();
    if (kind == LayoutFileKind::Horizontal) return make.operator()<HorizontalLayout>();
    return make.operator()<VerticalLayout>();
}

}  // namespace

std::optional<Vector2> LayoutReader::Direction(const std::string& words, const std::string& at) const {
    Vector2 direction{0.5f, 0.5f};
    size_t start = 0;
    while (start < words.size()) {
        const size_t end = std::min(words.find(' ', start), words.size());
        const std::string_view word = std::string_view(words).substr(start, end - start);
        start = end + 1;
        if (word == "left")
            direction.x = 0;
        else if (word == "right")
            direction.x = 1;
        else if (word == "bottom")
            direction.y = 0;
        else if (word == "top")
            direction.y = 1;
        else if (word != "center" && word != "fill") {
            Warn(at, "\"" + std::string(word) + "\" is none of left, right, top, bottom, center, fill");
            return {};
        }
    }
    return direction;
}

// Other anchors start anew: a position or margins that were meant for the old ones would lead astray.
void LayoutReader::SetPlace(SceneObject& object, const Value& value, const std::string& at) {
    const auto place = Read<PlaceSection>(value, at);
    const auto rectangle = RectangleOf(object);
    if (!place.anchor.empty()) {
        const auto direction = Direction(place.anchor, Below(at, "anchor"));
        if (!direction) return;
        Vector2 min = *direction, max = *direction;
        if (place.anchor.find("fill") != std::string::npos) {  // along the sides that no word fixes
            if (direction->x == 0.5f) min.x = 0, max.x = 1;
            if (direction->y == 0.5f) min.y = 0, max.y = 1;
        }
        rectangle->SetAnchors(min, max);
        if (!place.pivot) rectangle->SetPivot(*direction);
    }
    if (place.anchors.size() == 4) {
        const auto& a = place.anchors;
        rectangle->SetAnchors({a[0], a[1]}, {a[2], a[3]});
    } else if (!place.anchors.empty()) {
        Warn(Below(at, "anchors"), "four anchors are expected: least x and y, greatest x and y");
    }
    if (place.pivot) rectangle->SetPivot(*place.pivot);
    const bool isWide = rectangle->AnchorMin().x != rectangle->AnchorMax().x;
    const bool isHigh = rectangle->AnchorMin().y != rectangle->AnchorMax().y;
    Vector2 size = rectangle->SizeDelta(), position = rectangle->AnchoredPosition();
    if (!place.anchor.empty() || !place.anchors.empty()) {
        if (isWide) size.x = 0;
        if (isHigh) size.y = 0;
        position = {};
    }
    rectangle->SetSizeDelta(place.size.value_or(size));
    rectangle->SetAnchoredPosition(place.position.value_or(position));
    if (place.turn) rectangle->SetLocalEulerAngles({0, 0, *place.turn});
    if (!place.scale.IsNull()) {
        const bool isPair = place.scale.As<Value::List>();
        const Vector2 scale = isPair ? Read<Vector2>(place.scale, Below(at, "scale"), Vector2::One)
                                     : Vector2::One * Read(place.scale, Below(at, "scale"), 1.0f);
        rectangle->SetLocalScale({scale.x, scale.y, 1});
    }
    if (place.margins.empty()) return;
    if (place.margins.size() != 4)
        return Warn(Below(at, "margins"), "four margins are expected: left, right, top, bottom");
    const auto& m = place.margins;
    const Vector2 low = rectangle->OffsetMin(), high = rectangle->OffsetMax();
    rectangle->SetOffsets({isWide ? m[0] : low.x, isHigh ? m[3] : low.y},
                          {isWide ? -m[1] : high.x, isHigh ? -m[2] : high.y});
}

void LayoutReader::SetColor(SceneObject& object, const Value& value, const std::string& at) {
    const auto color = Read<Color>(value, at);
    const auto graphic = object.GetComponent<Graphic>();
    if (graphic && !Cast<Image>(graphic)) return graphic->SetColor(color);
    const auto image = object.GetOrAddComponent<Image>();
    PlateStyle plate = image->Plate();
    plate.color = Color::White;
    image->SetPlate(plate);
    image->SetColor(color);
}

void LayoutReader::SetPlate(SceneObject& object, const Value& value, const std::string& at) {
    const auto section = Read<PlateSection>(value, at);
    const auto image = object.GetOrAddComponent<Image>();
    PlateStyle plate = image->Plate();
    SetNamed(plate.cornerRadius, section.radius);
    SetNamed(plate.borderWidth, section.border);
    SetNamed(plate.borderColor, section.borderColor);
    SetNamed(plate.borderBottom, section.borderBottom);
    SetNamed(plate.bottom, section.bottom);
    SetNamed(plate.shadow, section.shadow);
    SetNamed(plate.shadowColor, section.shadowColor);
    SetNamed(plate.shine, section.shine);
    SetNamed(plate.edge, section.edge);
    SetNamed(plate.edgeColor, section.edgeColor);
    SetNamed(plate.lip, section.lip);
    image->SetPlate(plate);
}

void LayoutReader::SetImage(SceneObject& object, const Value& value, const std::string& at) {
    const std::string address = value.ToText();
    const auto image = object.GetOrAddComponent<Image>();
    if (const auto sprite = LoadContent(address, TypeOf<Sprite>()))
        return image->SetSprite(Ref<Sprite>::Share(Cast<Sprite>(sprite)));

    const auto inAtlas = SpriteAddress::Parse(address);
    if (inAtlas && SpriteAtlas::Requested().HasSubscribers()) {
        const auto show = [image, name = std::string(inAtlas->sprite)](const Ptr<SpriteAtlas>& atlas) {
            if (image && atlas) image->SetSprite(atlas->Find(name));
        };
        return SpriteAtlas::Requested().Raise(std::string(inAtlas->sheet), show);
    }
    Warn(at, "there is no image \"" + address + "\"");
    image->SetSprite(New<Sprite>(Texture::FromBytes({}, address), address));
}

void LayoutReader::SetFill(SceneObject& object, const Value& value, const std::string& at) {
    const auto section = Read<FillSection>(value, at);
    const auto image = object.GetOrAddComponent<Image>();
    ImageFill fill = image->Fill();
    const auto choose = [&](const std::optional<bool>& isWanted, FillMethod method) {
        if (isWanted && (*isWanted || fill.method == method))
            fill.method = *isWanted ? method : FillMethod::Horizontal;
    };
    if (fill.method == FillMethod::None) fill.method = FillMethod::Horizontal;
    choose(section.vertical, FillMethod::Vertical);
    choose(section.radial, FillMethod::Radial);
    SetNamed(fill.amount, section.amount);
    SetNamed(fill.fromEnd, section.fromEnd);
    image->SetFill(fill);
}

void LayoutReader::SetText(SceneObject& object, const Value& value, const std::string& at) {
    const auto text = Read<std::string>(value, at);
    const auto label = object.GetComponentInChildren<Label>(true);
    if (label) return label->SetText(text);
    if (!text.empty()) Warn(at, "there is nothing that shows a text");
}

void LayoutReader::SetFont(SceneObject& object, const Value& value, const std::string& at) {
    const auto font = Read<FontSection>(value, at);
    const auto label = object.GetComponentInChildren<Label>(true);
    if (!label) return Warn(at, "there is no text that has a font");
    TextFormat format = label->Format();
    const auto style = [&](const std::optional<bool>& wish, int bit) {
        return wish.value_or(int(format.style) & bit) ? bit : 0;
    };
    format.style = FontStyle(style(font.bold, 1) | style(font.italic, 2));
    if (!font.name.empty()) format.font = Font::Named(font.name);
    SetNamed(format.size, font.size);
    SetNamed(format.isSizeAutomatic, font.automatic);
    SetNamed(format.isWrapping, font.wrap);
    SetNamed(format.fat, font.fat);
    SetNamed(format.drop, font.drop);
    SetNamed(format.outline, font.outline);
    SetNamed(format.outlineColor, font.outlineColor);
    if (!font.align.empty()) {
        if (const auto direction = Direction(font.align, Below(at, "align"))) {
            format.horizontal = HorizontalAlignment(int(direction->x * 2));
            format.vertical = VerticalAlignment(int((1 - direction->y) * 2));
        }
    }
    label->SetFormat(format);
}

void LayoutReader::SetAlpha(SceneObject& object, const Value& value, const std::string& at) {
    object.GetOrAddComponent<CanvasGroup>()->SetAlpha(Read(value, at, 1.0f));
}

void LayoutReader::SetMask(SceneObject& object, const Value& value, const std::string& at) {
    object.GetOrAddComponent<Mask>()->SetEnabled(Read(value, at, true));
}

void LayoutReader::SetLayout(SceneObject& object, const Value& value, const std::string& at) {
    const auto section = Read<LayoutSection>(value, at);
    const auto group = LayoutOfKind(object, section.kind);
    if (const auto grid = Cast<GridLayout>(group)) {
        if (section.cell) grid->SetCellSize(*section.cell);
        if (section.spacing) grid->SetSpacing(Vector2::One * *section.spacing);
        if (section.columns > 0) grid->SetConstraint(GridConstraint::Columns, *section.columns);
    } else if (const auto line = Cast<LinearLayout>(group)) {
        if (section.spacing) line->SetSpacing(*section.spacing);
        line->SetExpand(section.expandWidth.value_or(line->IsExpanded(LayoutAxis::Horizontal)),
                        section.expandHeight.value_or(line->IsExpanded(LayoutAxis::Vertical)));
    }
    if (section.alignment) group->SetChildAlignment(*section.alignment);
    if (section.padding.empty()) return;
    const auto side = [&](size_t i) { return section.padding[std::min(i, section.padding.size() - 1)]; };
    group->SetPadding({side(0), side(1), side(2), side(3)});
}

void LayoutReader::SetElement(SceneObject& object, const Value& value, const std::string& at) {
    const auto data = Read<ElementSection>(value, at);
    const auto element = object.GetOrAddComponent<LayoutElement>();
    if (data.min) element->SetMin(*data.min);
    if (data.preferred) element->SetPreferred(*data.preferred);
    if (data.flexible) element->SetFlexible(*data.flexible);
    if (data.ignore) element->SetIgnoresLayout(*data.ignore);
}

void LayoutReader::SetFit(SceneObject& object, const Value& value, const std::string& at) {
    const auto fit = Read<Vector2>(value, at);
    object.GetOrAddComponent<ContentSizeFitter>()->SetFit(fit.x > 0 ? FitMode::Preferred : FitMode::Free,
                                                          fit.y > 0 ? FitMode::Preferred : FitMode::Free);
}

}  // namespace platform
