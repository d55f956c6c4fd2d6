#include "platform/look/LayoutFile.h"

#include <map>
#include <optional>
#include <vector>

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Renderer.h"
#include "platform/content/SpriteAtlas.h"
#include "platform/draw/Texture.h"
#include "platform/log/Log.h"
#include "platform/look/JsonLines.h"
#include "platform/look/PlainWidgets.h"
#include "platform/math/Stored.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/record/Value.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"

namespace platform {

ENUM(LayoutFileKind, Vertical, Horizontal, Grid);

// The sections of a layout file.
struct PlaceSection {
    std::string anchor;          // "center", "top left", "fill", "bottom fill", ...
    std::vector<float> anchors;  // or least x and y, greatest x and y, from 0 to 1
    std::optional<Vector2> pivot, position, size;
    std::vector<float> margins;  // left, right, top, bottom
    FIELDS(PlaceSection, anchor, anchors, pivot, position, size, margins)
};
struct FontSection {
    std::optional<float> size;
    bool bold = false, italic = false, automatic = false, wrap = true;
    std::string align;  // "center", "top right", ...
    float outline = 0;
    std::optional<Color> outlineColor;
    FIELDS(FontSection, size, bold, italic, automatic, wrap, align, outline, outlineColor)
};
struct PlateSection {
    float radius = 0, border = 0, shadow = 0;
    Color borderColor = Color::Black;
    FIELDS(PlateSection, radius, border, shadow, borderColor)
};
struct LayoutSection {
    LayoutFileKind kind = LayoutFileKind::Vertical;
    std::vector<float> padding;  // left, right, top, bottom
    float spacing = 0;
    Vector2 alignment;
    bool expandWidth = false, expandHeight = false;
    Vector2 cell{100, 100};
    int columns = 0;
    FIELDS(LayoutSection, kind, padding, spacing, alignment, expandWidth, expandHeight, cell, columns)
};
struct ElementSection {
    std::optional<Vector2> min, preferred, flexible;
    bool ignore = false;
    FIELDS(ElementSection, min, preferred, flexible, ignore)
};
struct ShapeSection {
    std::string kind = "Capsule";
    Color color = Color::White;
    FIELDS(ShapeSection, kind, color)
};

RECORDS(PlaceSection, FontSection, PlateSection, LayoutSection, ElementSection, ShapeSection)

namespace {

// Reads one file into objects and notes what is wrong with it.
class LayoutReader {
public:
    LayoutReader(const std::string& path, std::string_view text) : _path(path), _lines(text) {}

    const JsonLines& Lines() const { return _lines; }
    void Apply(SceneObject& object, const Value& node, const std::string& at);
    void AddMissingFields(SceneObject& object);
    void Warn(const std::string& at, const std::string& mistake) const {
        Log::Warning(_path + ":" + std::to_string(_lines.Of(at)) + ": " + mistake);
    }

private:
    template <class T>
    T Read(const Value& value, const std::string& at, T otherwise = {});
    void CheckKeys(const RecordType& type, const Value& value, const std::string& at);

    void Place(SceneObject& object, const PlaceSection& place, const std::string& at);
    void SetFont(SceneObject& object, const FontSection& font, const std::string& at);
    void SetLayout(SceneObject& object, const LayoutSection& layout);
    void SetColor(SceneObject& object, const Color& color);
    void SetImage(SceneObject& object, const std::string& address, const std::string& at);
    void SetValues(SceneObject& object, const Value& values, const std::string& at);
    void CheckAnimator(const AnimatorControllerData& data, const std::string& at) const;
    void AddChildren(SceneObject& object, const Value& children, const std::string& at);
    SceneObject* AddChild(SceneObject& parent, const Value& node, const std::string& at);
    bool ReadField(SerializedField& field, const Value& value);
    std::optional<Vector2> Direction(const std::string& words, const std::string& at) const;

    std::string _path;
    JsonLines _lines;
};

std::string Below(const std::string& at, std::string_view key) {
    return at.empty() ? std::string(key) : at + "/" + std::string(key);
}

// The nearest field of that name above the object, in the components of the file's objects.
SerializedField* FindField(const SceneObject& object, std::string_view name) {
    for (const SceneObject* owner = &object; owner; owner = owner->Parent().Get()) {
        for (const auto& component : owner->Components()) {
            for (auto* member = component->FirstMember(); member; member = member->Next()) {
                if (member->Kind() != MemberKind::Serialized) continue;
                auto* field = static_cast<SerializedField*>(member);
                if (field->Shape() != FieldShape::Value && field->Name() == name) return field;
            }
        }
    }
    return nullptr;
}

// Of one value, also for a list of them.
ValueType TypeOfForm(const FieldForm& form) {
    ValueType type{.shape = form.record ? Shape::Record : Shape::Enum, .size = 0};
    type.record = form.record;
    type.enumeration = form.enumeration;
    if (!form.enumeration) return type;
    const int width = form.enumeration().Width();
    type.size = uint32_t(width);
    type.element = width == 1   ? &ValueTypeOf<uint8_t>()
                   : width == 2 ? &ValueTypeOf<uint16_t>()
                   : width == 4 ? &ValueTypeOf<int32_t>()
                                : &ValueTypeOf<int64_t>();
    return type;
}

template <class T>
T LayoutReader::Read(const Value& value, const std::string& at, T otherwise) {
    if constexpr (DescribedRecord<T>) CheckKeys(T::DescribeRecord(), value, at);
    try {
        return ReadJson<T>(WriteJson(value));
    } catch (const Exception& error) {
        Warn(at, error.Message());
        return otherwise;
    }
}

void LayoutReader::CheckKeys(const RecordType& type, const Value& value, const std::string& at) {
    const auto* map = value.As<PropertyMap>();
    if (!map) return;  // the reading says so
    for (const auto& [key, inner] : *map) {
        const Field* field = type.Match(key, Keys::AnyCase, 0);
        if (!field) {
            Warn(Below(at, key), "\"" + key + "\" is not known here");
        } else if (field->type->shape == Shape::Record) {
            CheckKeys(field->type->record(), inner, Below(at, key));
        } else if (field->type->shape == Shape::List && field->type->element->shape == Shape::Record) {
            const auto* list = inner.As<Value::List>();
            for (size_t i = 0; list && i < list->size(); ++i) {
                CheckKeys(field->type->element->record(), (*list)[i],
                          Below(Below(at, key), std::to_string(i)));
            }
        }
    }
}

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

void LayoutReader::Place(SceneObject& object, const PlaceSection& place, const std::string& at) {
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
    Vector2 delta = rectangle->SizeDelta();
    if (isWide) delta.x = 0;
    if (isHigh) delta.y = 0;
    if (place.size)
        delta = {isWide && place.size->x == 0 ? 0 : place.size->x,
                 isHigh && place.size->y == 0 ? 0 : place.size->y};
    rectangle->SetSizeDelta(delta);
    rectangle->SetAnchoredPosition(place.position.value_or(Vector2{}));
    if (place.margins.empty()) return;
    if (place.margins.size() != 4)
        return Warn(Below(at, "margins"), "four margins are expected: left, right, top, bottom");
    const auto& m = place.margins;
    const Vector2 low = rectangle->OffsetMin(), high = rectangle->OffsetMax();
    rectangle->SetOffsets({isWide ? m[0] : low.x, isHigh ? m[3] : low.y},
                          {isWide ? -m[1] : high.x, isHigh ? -m[2] : high.y});
}

void LayoutReader::SetFont(SceneObject& object, const FontSection& font, const std::string& at) {
    const auto label = object.GetComponentInChildren<Label>(true);
    if (!label) return Warn(at, "there is no text that has a font");
    TextFormat format = label->Format();
    if (font.size) format.size = *font.size;
    format.style = FontStyle((font.bold ? 1 : 0) | (font.italic ? 2 : 0));
    format.isSizeAutomatic = font.automatic;
    format.isWrapping = font.wrap;
    format.outline = font.outline;
    if (font.outlineColor) format.outlineColor = *font.outlineColor;
    if (!font.align.empty()) {
        if (const auto direction = Direction(font.align, Below(at, "align"))) {
            format.horizontal = HorizontalAlignment(int(direction->x * 2));
            format.vertical = VerticalAlignment(int((1 - direction->y) * 2));
        }
    }
    label->SetFormat(format);
}

void LayoutReader::SetLayout(SceneObject& object, const LayoutSection& data) {
    Ptr<LayoutGroup> group;
    if (data.kind == LayoutFileKind::Grid) {
        const auto grid = object.GetOrAddComponent<GridLayout>();
        grid->SetCellSize(data.cell);
        grid->SetSpacing({data.spacing, data.spacing});
        if (data.columns > 0) grid->SetConstraint(GridConstraint::Columns, data.columns);
        group = grid;
    } else {
        Ptr<LinearLayout> line = data.kind == LayoutFileKind::Vertical
                                     ? Ptr<LinearLayout>(object.GetOrAddComponent<VerticalLayout>())
                                     : object.GetOrAddComponent<HorizontalLayout>();
        line->SetSpacing(data.spacing);
        line->SetExpand(data.expandWidth, data.expandHeight);
        group = line;
    }
    const auto side = [&](size_t i) {
        return i < data.padding.size() ? data.padding[i] : data.padding.empty() ? 0 : data.padding.back();
    };
    group->SetPadding({side(0), side(1), side(2), side(3)});
    group->SetChildAlignment(data.alignment);
}

void LayoutReader::SetColor(SceneObject& object, const Color& color) {
    const auto graphic = object.GetComponent<Graphic>();
    if (graphic && !Cast<Image>(graphic)) return graphic->SetColor(color);
    const auto image = object.GetOrAddComponent<Image>();
    PlateStyle plate = image->Plate();
    plate.color = Color::White;
    image->SetPlate(plate);
    image->SetColor(color);
}

void LayoutReader::SetImage(SceneObject& object, const std::string& address, const std::string& at) {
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

bool LayoutReader::ReadField(SerializedField& field, const Value& value) {
    const FieldForm form = field.Form();
    if (form.record || form.enumeration) {
        const ValueType type = TypeOfForm(form);
        if (!form.renew) return ReadJson(type, field.Value(), WriteJson(value), {}), true;
        const auto* list = value.As<Value::List>();
        if (!list) throw FormatException("a list in [] is expected here");
        const auto elements = form.renew(field.Value(), list->size());
        for (size_t i = 0; i < elements.size(); ++i) ReadJson(type, elements[i], WriteJson((*list)[i]), {});
        return true;
    }
    const std::string text = WriteJson(value);
    const auto read = [&]<class T>(T* target) {
        if (&field.ValueType() != &TypeOf<T>()) return false;
        *target = ReadJson<T>(text);
        return true;
    };
    void* target = field.Value();
    return read(static_cast<bool*>(target)) || read(static_cast<int*>(target)) ||
           read(static_cast<float*>(target)) || read(static_cast<double*>(target)) ||
           read(static_cast<int64_t*>(target)) || read(static_cast<std::string*>(target)) ||
           read(static_cast<Color*>(target)) || read(static_cast<Vector2*>(target)) ||
           read(static_cast<Vector3*>(target)) || read(static_cast<Vector2Int*>(target)) ||
           read(static_cast<Rect*>(target)) || read(static_cast<Curve*>(target)) ||
           read(static_cast<std::vector<int>*>(target)) || read(static_cast<std::vector<float>*>(target)) ||
           read(static_cast<std::vector<std::string>*>(target)) ||
           read(static_cast<std::vector<Color>*>(target));
}

void LayoutReader::SetValues(SceneObject& object, const Value& values, const std::string& at) {
    const auto* map = values.As<PropertyMap>();
    if (!map) return Warn(at, "values stand in {} by their names");
    for (const auto& [name, value] : *map) {
        bool isFound = false;
        for (const auto& component : object.Components()) {
            for (auto* member = component->FirstMember(); member && !isFound; member = member->Next()) {
                if (member->Kind() != MemberKind::Serialized) continue;
                auto& field = static_cast<SerializedField&>(*member);
                if (field.Shape() != FieldShape::Value || field.Name() != name) continue;
                isFound = true;
                try {
                    if (!ReadField(field, value))
                        Warn(Below(at, name), "\"" + name + "\" can't be set from a file");
                } catch (const Exception& error) {
                    Warn(Below(at, name), "\"" + name + "\": " + error.Message());
                }
            }
        }
        if (!isFound)
            Warn(Below(at, name), "no component of '" + object.Name() + "' has a value \"" + name + "\"");
    }
}

SceneObject* LayoutReader::AddChild(SceneObject& parent, const Value& node, const std::string& at) {
    const std::string fieldName = node["field"].ToText(), widget = node["widget"].ToText();
    SerializedField* field = fieldName.empty() ? nullptr : FindField(parent, fieldName);
    if (!fieldName.empty() && !field) {
        Warn(Below(at, "field"), "no component around has a field \"" + fieldName + "\"");
        return nullptr;
    }
    const bool isList = field && field->Shape() == FieldShape::ReferenceList;
    if (field && !isList && field->References().front())
        Warn(Below(at, "field"), "the field \"" + fieldName + "\" stands here a second time");
    const Type* type = widget.empty() ? nullptr : FindType("platform::" + widget);
    if (!widget.empty() && !type) type = FindType(widget);
    if (!widget.empty() && !type) Warn(Below(at, "widget"), "no widget is called \"" + widget + "\"");
    if (!type && field) type = &field->ValueType();

    std::string name = node["name"].ToText();
    if (name.empty()) name = !fieldName.empty() ? fieldName : !widget.empty() ? widget : "Part";
    if (isList && name == fieldName) name += " " + std::to_string(field->References().size() + 1);
    const auto child = SceneObject::Create(name, &parent);
    const bool isPlain = !type || type == &TypeOf<SceneObject>() || type == &TypeOf<Transform>() ||
                         type == &TypeOf<Rectangle>();
    Ptr<Object> component = type == &TypeOf<SceneObject>() ? Ptr<Object>(child) : child->GetTransform();
    try {
        if (!isPlain) component = child->AddComponent(*type);
    } catch (const Exception& error) {  // a kind of widgets, or none
        Warn(Below(at, "widget"), error.Message());
    }
    DressWidget(*child);
    if (!field) return child.Get();
    // The widget may be more than the field asks for: a button where an object is wanted.
    const auto tryPoint = [&](const Ptr<Object>& target) {
        auto references = isList ? field->References() : std::vector<Ptr<Object>>{};
        references.push_back(target);
        return field->SetReferences(references);
    };
    bool isPointed = field->ValueType().IsInstance(*component) && tryPoint(component);
    if (!isPointed && &field->ValueType() == &TypeOf<SceneObject>()) isPointed = tryPoint(child);
    if (!isPointed && &field->ValueType() == &TypeOf<Transform>())
        isPointed = tryPoint(child->GetTransform());
    for (size_t i = 0; !isPointed && i < child->Components().size(); ++i) {
        const auto& other = child->Components()[i];
        isPointed = field->ValueType().IsInstance(*other) && tryPoint(other);
    }
    if (!isPointed)
        Warn(Below(at, "widget"),
             "the field \"" + fieldName + "\" wants a " + std::string(field->ValueType().Name()));
    return child.Get();
}

void LayoutReader::CheckAnimator(const AnimatorControllerData& data, const std::string& at) const {
    for (size_t i = 0; i < data.layers.size(); ++i) {
        const auto& [name, states, transitions] = data.layers[i];
        const auto check = [&](const auto& all, std::string_view wanted, const char* kind,
                               size_t transition) {
            if (std::ranges::find(all, wanted, [](const auto& each) { return each.name; }) != all.end())
                return;
            Warn(at + "/layers/" + std::to_string(i) + "/transitions/" + std::to_string(transition),
                 std::string("no ") + kind + " is called \"" + std::string(wanted) + "\"");
        };
        for (size_t t = 0; t < transitions.size(); ++t) {
            if (!transitions[t].from.empty()) check(states, transitions[t].from, "state", t);
            check(states, transitions[t].to, "state", t);
            for (const std::string_view condition : transitions[t].when)
                check(data.parameters, condition.substr(condition.starts_with('!')), "parameter", t);
        }
    }
}

void LayoutReader::AddChildren(SceneObject& object, const Value& children, const std::string& at) {
    const auto* list = children.As<Value::List>();
    if (!list) return Warn(at, "children stand in a list");
    for (size_t i = 0; i < list->size(); ++i) {
        const std::string place = Below(at, std::to_string(i));
        if (auto* child = AddChild(object, (*list)[i], place)) Apply(*child, (*list)[i], place);
    }
}

void LayoutReader::Apply(SceneObject& object, const Value& node, const std::string& at) {
    const auto* map = node.As<PropertyMap>();
    if (!map) return Warn(at, "an object in {} is expected here");
    for (const auto& [key, value] : *map) {
        const std::string place = Below(at, key);
        if (key == "field" || key == "widget" || key == "name" || key == "//") continue;
        if (key == "place") {
            Place(object, Read<PlaceSection>(value, place), place);
        } else if (key == "text") {
            const auto label = object.GetComponentInChildren<Label>(true);
            label ? label->SetText(Read<std::string>(value, place))
                  : Warn(place, "there is nothing that shows a text");
        } else if (key == "color") {
            SetColor(object, Read<Color>(value, place));
        } else if (key == "font") {
            SetFont(object, Read<FontSection>(value, place), place);
        } else if (key == "plate") {
            const auto plate = Read<PlateSection>(value, place);
            const auto image = object.GetOrAddComponent<Image>();
            image->SetPlate(
                {plate.radius, plate.border, plate.borderColor, plate.shadow, image->Plate().color});
        } else if (key == "image") {
            SetImage(object, value.ToText(), place);
        } else if (key == "layout") {
            SetLayout(object, Read<LayoutSection>(value, place));
        } else if (key == "element") {
            const auto element = object.GetOrAddComponent<LayoutElement>();
            const auto data = Read<ElementSection>(value, place);
            if (data.min) element->SetMin(*data.min);
            if (data.preferred) element->SetPreferred(*data.preferred);
            if (data.flexible) element->SetFlexible(*data.flexible);
            element->SetIgnoresLayout(data.ignore);
        } else if (key == "fit") {
            const Vector2 fit = Read<Vector2>(value, place);
            object.GetOrAddComponent<ContentSizeFitter>()->SetFit(
                fit.x > 0 ? FitMode::Preferred : FitMode::Free,
                fit.y > 0 ? FitMode::Preferred : FitMode::Free);
        } else if (key == "alpha") {
            object.GetOrAddComponent<CanvasGroup>()->SetAlpha(Read(value, place, 1.0f));
        } else if (key == "active") {
            object.SetActive(Read(value, place, true));
        } else if (key == "mask") {
            object.GetOrAddComponent<Mask>()->SetEnabled(Read(value, place, true));
        } else if (key == "shape") {
            const auto shape = Read<ShapeSection>(value, place);
            const auto renderer = object.GetOrAddComponent<Renderer>();
            const auto kind = TryParseEnum<PlainShape>(shape.kind);
            kind ? renderer->SetShape(*kind)
                 : Warn(Below(place, "kind"), "no shape is called \"" + shape.kind + "\"");
            renderer->SetColor(shape.color);
        } else if (key == "animator") {
            const auto data = Read<AnimatorControllerData>(value, place);
            CheckAnimator(data, place);
            object.GetOrAddComponent<Animator>()->SetController(New<AnimatorController>(data, object.Name()));
        } else if (key == "timeline") {
            object.GetOrAddComponent<Timeline>()->SetAsset(
                New<TimelineAsset>(Read<TimelineData>(value, place), object.Name()));
        } else if (key == "values") {
            SetValues(object, value, place);
        } else if (key == "children") {
            AddChildren(object, value, place);
        } else {
            Warn(place, "\"" + key + "\" is not known here");
        }
    }
}

// A widget that the code has and the file has not would be missed on the screen, and by the code.
void LayoutReader::AddMissingFields(SceneObject& object) {
    for (const auto& component : object.Components()) {
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized) continue;
            const auto& field = static_cast<const SerializedField&>(*member);
            const bool isMissing =
                field.Shape() == FieldShape::Reference && !field.IsOptional() && !field.References().front();
            if (!isMissing || !IsWidget(field.ValueType())) continue;
            Warn("", "the field \"" + std::string(field.Name()) + "\" is left out");
            AddChild(object, PropertyMap{{"field", std::string(field.Name())}}, "");
        }
    }
}

}  // namespace

bool ApplyLayout(std::string_view text, const std::string& file, SceneObject& root) {
    LayoutReader reader(file, text);
    const JsonLines& lines = reader.Lines();
    if (!lines.Mistake().empty()) {
        Log::Warning(file + ":" + std::to_string(lines.MistakeLine()) + ": " + lines.Mistake());
        return false;
    }
    const auto layout = ReadJson<Value>(text);
    if (!layout.As<PropertyMap>()) return reader.Warn("", "an object in {} is expected here"), false;
    reader.Apply(root, layout, "");
    root.Each([&](SceneObject& object) { reader.AddMissingFields(object); });
    return true;
}

}  // namespace platform
