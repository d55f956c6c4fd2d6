/*
 * Builds scene objects from the tree of a layout file and points the serialized fields of their
 * components at them. A node first takes the look of the part it is like, read by a nested reader,
 * and then its own keys run in the order of one fixed table; the key for children makes objects
 * and sends them through the same steps. Mistakes are mostly logged with path and line, and
 * reading goes on. Nested readers share two static counters, for depth and for objects, so reading
 * has to stay on one thread.
 */
#include "platform/look/LayoutReader.h"

#include <algorithm>

#include "platform/look/LayoutFile.h"
#include "platform/look/PlainWidgets.h"
#include "platform/math/Stored.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Selectable.h"

namespace platform {

namespace {

constexpr int c_maxDepth = 16;  // of files that use each other
// Counts the readers alive at the moment: the constructor raises it and the destructor lowers it.
// The outermost file stands at 1 and a part that it uses at 2, so the limit is on nesting, not on
// how many parts are used in total.
int s_depth = 0;
constexpr int c_mostObjects = 10000;  // of one layout, with all files that it uses
// Goes back to 0 only when a reader is made while no other is alive, so nested parts add to the
// same sum as the file that uses them.
int s_objectCount = 0;

// Of an object, read where it is made; "//" is a remark.
constexpr std::string_view c_otherKeys[] = {"field", "widget", "name", "components", "like", "with", "//"};

// The nearest field of that name above the object, in the components of the file's objects.
SerializedField* FindField(const SceneObject& object, std::string_view name) {
    // Starting at the object itself lets an inner class claim a name before an outer one with a
    // field of the same name. Fields of plain values are passed over, since they are set through
    // "values" and not by pointing at an object.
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

// Whether a class is around that has fields to fill. A part shown by itself has none: its file names the
// fields of those who use it.
bool HasClassAround(const SceneObject& object) {
    for (const SceneObject* owner = &object; owner; owner = owner->Parent().Get()) {
        for (const auto& component : owner->Components()) {
            for (auto* member = component->FirstMember(); member; member = member->Next()) {
                if (member->Kind() != MemberKind::Serialized) continue;
                const auto* field = static_cast<const SerializedField*>(member);
                // Optional fields don't count here, though FindField does find them: where classes
                // have only optional fields, the object is treated as standing alone.
                if (field->Shape() != FieldShape::Value && !field->IsOptional()) return true;
            }
        }
    }
    return false;
}

// A picture that the file doesn't name, nor a plate or a colour in its place: the code brings it.
bool WaitsForPicture(const SceneObject& parent, const Value& node) {
    const auto name = node["field"].ToText();
    const auto* field = name.empty() ? nullptr : FindField(parent, name);
    // The type has to be exactly one of these two; a field for a class derived from Image doesn't
    // match.
    if (!field || (&field->ValueType() != &TypeOf<Image>() && &field->ValueType() != &TypeOf<RawImage>()))
        return false;
    for (const char* key : {"image", "plate", "like", "widget"}) {
        if (!node[key].IsNull()) return false;
    }
    // White counts as no colour: {"field": "icon", "color": "white"} still waits for its picture,
    // while a red one is taken as a coloured area that is meant to be seen.
    const auto color = node["color"].ToText();
    return color.empty() || color == "white" || color == "#ffffff";
}

// Makes an image without a sprite transparent until it gets one. SetChildren calls this after the
// child's keys have been applied, so that a sprite or background set by them is already there and
// is left alone.
void EmptyImage(SceneObject& object, bool hasBackground) {
    const auto image = object.GetComponent<Image>();
    if (image && !image->GetSprite()) image->SetPlate({.color = Color::Clear});
    const auto raw = object.GetComponent<RawImage>();
    if (raw && !hasBackground) raw->SetBackground(Color::Clear);
}

// Of the object's own components. "TYPE.NAME" tells it from another component's value of that name.
SerializedField* FindValue(const SceneObject& object, std::string_view name) {
    // "Image.color" splits at the first dot into the type "Image" and the name "color". A plain
    // "color" leaves the type empty, and the first component with such a value is taken.
    const size_t dot = name.find('.');
    const auto typeName = dot == name.npos ? std::string_view() : name.substr(0, dot);
    if (dot != name.npos) name.remove_prefix(dot + 1);
    for (const auto& component : object.Components()) {
        if (!typeName.empty() && component->GetType().Name() != typeName) continue;
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized) continue;
            auto* field = static_cast<SerializedField*>(member);
            if (field->Name() == name) return field;
        }
    }
    return nullptr;
}

// Of one value, also for a list of them.
ValueType TypeOfForm(const FieldForm& form) {
    // A record needs no size and returns early. For an enumeration the width picks the integer
    // that is read: width 2 gives size 2 and uint16_t, so that neighbours of the field in memory
    // aren't overwritten. A width other than 1, 2 or 4 is handled as int64_t.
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

// AddWidget and AddMissing add nothing for these types; Point then looks for a match in what the
// object already has.
bool IsPlainObject(const Type& type) {
    return &type == &TypeOf<SceneObject>() || &type == &TypeOf<Transform>() || &type == &TypeOf<Rectangle>();
}

}  // namespace

// Makes the paths that Warn turns into line numbers. "children/0" and "text" give
// "children/0/text"; the root has the empty path, and below it the key stands alone without a
// slash in front.
std::string Below(const std::string& at, std::string_view key) {
    return at.empty() ? std::string(key) : at + "/" + std::string(key);
}

LayoutReader::LayoutReader(std::shared_ptr<const LayoutText> file, LayoutNames given)
    : _file(std::move(file)), _names(std::move(given)) {
    if (s_depth++ == 0) s_objectCount = 0;
}
LayoutReader::~LayoutReader() { --s_depth; }

void LayoutReader::Warn(const std::string& at, const std::string& mistake) const {
    Log::Warning(_file->path + ":" + std::to_string(_file->lines.Of(at)) + ": " + mistake);
}

void LayoutReader::WarnOfField(const std::string& name, const SceneObject& object,
                               const std::string& at) const {
    if (HasClassAround(object)) Warn(at, "no component around has a field \"" + name + "\"");
}

// Walks the value side by side with its record type, down into records and lists of records, and
// only warns: nothing is stored here. Keys of the second entry in a list "items" are reported
// below "items/1".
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

// In the order in which they take effect, whatever their order in the file: first what others may vary.
const std::vector<LayoutReader::Key>& LayoutReader::Keys() {
    // Apply goes through this table and not through the file's map. So "layer" has to stand before
    // "children", as AddChild copies the parent's layer, and "change" after it, as it searches
    // among the objects made there. A key added here is known to IsKey as well.
    static const std::vector<Key> keys{
        {"layer", &LayoutReader::SetLayer},  // children take it over
        {"tag", &LayoutReader::SetTag},
        {"at", &LayoutReader::SetAt},
        {"shape", &LayoutReader::SetShape},
        {"place", &LayoutReader::SetPlace},
        {"color", &LayoutReader::SetColor},
        {"plate", &LayoutReader::SetPlate},
        {"image", &LayoutReader::SetImage},
        {"fill", &LayoutReader::SetFill},
        {"text", &LayoutReader::SetText},
        {"font", &LayoutReader::SetFont},
        {"alpha", &LayoutReader::SetAlpha},
        {"mask", &LayoutReader::SetMask},
        {"layout", &LayoutReader::SetLayout},
        {"element", &LayoutReader::SetElement},
        {"fit", &LayoutReader::SetFit},
        {"children", &LayoutReader::SetChildren},
        {"change", &LayoutReader::SetChanges},
        {"animator", &LayoutReader::SetAnimator},  // they move children
        {"timeline", &LayoutReader::SetTimeline},
        {"values", &LayoutReader::SetValues},  // they may refer to children, and belong to an animator
        {"active", &LayoutReader::SetActive},
    };
    return keys;
}

bool LayoutReader::IsKey(std::string_view name) {
    return std::ranges::find(c_otherKeys, name) != std::end(c_otherKeys) ||
           std::ranges::find(Keys(), name, &Key::name) != Keys().end();
}

void LayoutReader::Apply(SceneObject& root) {
    const auto own = _file->root["with"];  // what the user of the file has named counts before
    if (const auto* names = own.As<PropertyMap>()) {
        // try_emplace leaves names alone that are already there: if the file has "title" as
        // "Hello" and its user gave "Shop", "Shop" stays.
        for (const auto& [name, value] : *names) _names.try_emplace(name, value);
    }
    // Read from the file as it stands, before names are replaced. The widget is added only if the
    // root has none of that type, because AddChild may have put it on the child before the child's
    // part is read.
    const auto widget = _file->root["widget"].ToText();
    const Type* type = widget.empty() ? nullptr : WidgetType(widget, "widget");
    const auto has = [&](const auto& component) { return type->IsInstance(*component); };
    if (type && !std::ranges::any_of(root.Components(), has)) AddWidget(root, *type, type, "widget");
    // Remembered so that SetValues stays quiet about values that the components here don't have.
    if (!HasClassAround(root)) _strangers.push_back(&root);
    Apply(root, _names.empty() ? _file->root : Replaced(_file->root, _names), "");
}

void LayoutReader::Apply(SceneObject& object, const Value& node, const std::string& at) {
    const auto* map = node.As<PropertyMap>();
    if (!map) return Warn(at, "an object in {} is expected here");
    for (const auto& [name, value] : *map) {
        if (!IsKey(name)) Warn(Below(at, name), "\"" + name + "\" is not known here");
    }
    // The part fills their fields, too.
    if (const auto* types = map->Find("components")) SetComponents(object, *types, Below(at, "components"));
    if (map->Contains("like")) UsePart(object, node, at);
    for (const auto& [name, set] : Keys()) {
        if (const auto* value = map->Find(name)) (this->*set)(object, *value, Below(at, name));
    }
}

// First the look of a shared part, then what the file says itself.
void LayoutReader::UsePart(SceneObject& object, const Value& node, const std::string& at) {
    const std::string address = node["like"].ToText(), place = Below(at, "like");
    const auto part = LayoutText::At(address);
    if (!part) return Warn(place, "there is no part \"" + address + "\"");
    // The outermost reader is at depth 1, so with a limit of 16 the refusal comes at depth 17.
    // This ends a file that uses itself, directly or by way of others.
    if (s_depth > c_maxDepth) return Warn(place, "\"" + address + "\" is like itself");
    // A copy, so that replacements meant for this part don't reach the siblings that are read
    // after it.
    auto names = _names;
    // At the root, where the path is empty, "with" has already gone into _names. Assigning it once
    // more below would overrule what the user of the file gave.
    const auto* replacements = at.empty() ? nullptr : node["with"].As<PropertyMap>();
    if (replacements) {
        for (const auto& [name, value] : *replacements) names[name] = value;
    }
    LayoutReader(part, std::move(names)).Apply(object);
}

const Type* LayoutReader::WidgetType(const std::string& name, const std::string& at) const {
    // "Button" is looked up as "platform::Button" first and as "Button" after that, so a class of
    // the platform wins over another of the same short name.
    const Type* type = FindType("platform::" + name);
    if (!type) type = FindType(name);
    if (!type) Warn(at, "no widget is called \"" + name + "\"");
    return type;
}

// The plain look comes unless the child is like a part that is a whole widget.
void LayoutReader::AddWidget(SceneObject& object, const Type& type, const Type* whole,
                             const std::string& at) {
    if (IsPlainObject(type)) return;
    Ptr<Component> added;
    // When this throws, the mistake is logged and added stays null, so the object still gets a
    // look below.
    try {
        added = object.AddComponent(type);
    } catch (const Exception& error) {  // a kind of widgets, or none
        Warn(at, error.Message());
    }
    // A part that is a whole widget brings its look when UsePart reads it, and dressing the object
    // here would give it a second one. Otherwise a template is tried first, and DressWidget steps
    // in where none applied.
    const bool isWhole = added && whole && whole->IsInstance(*added);
    if (!isWhole && !DressAsTemplate(object, type)) DressWidget(object);
}

// Of a part that brings all that its widget needs; none of others.
const Type* LayoutReader::WidgetOfPart(const std::string& address) {
    std::string next = address;
    // Follows "like" from part to part until one names a widget: if A is like B and B names
    // "Button", A counts as a Button. The bound ends a ring of parts, which gives null, as does
    // the empty address of a child without "like".
    for (int depth = 0; !next.empty() && depth < c_maxDepth; ++depth) {
        const auto part = LayoutText::At(next);
        if (!part) break;
        const auto widget = part->root["widget"].ToText();
        if (!widget.empty()) return FindType("platform::" + widget);
        next = part->root["like"].ToText();
    }
    return nullptr;
}

// The object may be more than the field asks for: a button where an object is wanted.
void LayoutReader::Point(SerializedField& field, SceneObject& object, const std::string& at) {
    // Components are tried in their order and the first that fits is taken. The object itself
    // comes last, which serves fields that want a SceneObject.
    const Type& wanted = field.ValueType();
    const auto tryPoint = [&](const Ptr<Object>& target) {
        if (!wanted.IsInstance(*target)) return false;
        const bool isList = field.Shape() == FieldShape::ReferenceList;
        // A list is read, made longer by one and set again, so repeated calls append. A single
        // reference starts from nothing, so the new target replaces the old one.
        auto references = isList ? field.References() : std::vector<Ptr<Object>>{};
        references.push_back(target);
        return field.SetReferences(references);
    };
    const auto components = object.Components();
    if (std::ranges::any_of(components, [&](const auto& each) { return tryPoint(each); })) return;
    if (!tryPoint(&object))
        Warn(at, "the field \"" + std::string(field.Name()) + "\" wants a " + std::string(wanted.Name()));
}

// A field may ask for more than the object of a part has, such as an animator. What is drawn or touched is
// the part's business.
void LayoutReader::AddMissing(SceneObject& object, const Type& wanted) {
    const auto has = [&](const auto& component) { return wanted.IsInstance(*component); };
    if (IsPlainObject(wanted) || !wanted.IsCreatable() || std::ranges::any_of(object.Components(), has))
        return;
    // This instance is made only to learn its kind through dynamic_cast and is then dropped; the
    // object gets its own from AddComponent.
    const auto probe = wanted.Create();
    if (dynamic_cast<Component*>(probe.Get()) && !dynamic_cast<Graphic*>(probe.Get()) &&
        !dynamic_cast<Selectable*>(probe.Get()))
        object.AddComponent(wanted);
}

// What a part or a widget brought along is changed, when it has the child's name.
Ptr<SceneObject> LayoutReader::AddChild(SceneObject& parent, const Value& node, const std::string& at,
                                        const std::vector<Ptr<SceneObject>>& known) {
    // Children that are already known count, too. Number 10001 gives the one warning; later calls
    // return null quietly, and SetChildren skips those entries.
    if (++s_objectCount > c_mostObjects) {
        if (s_objectCount == c_mostObjects + 1) Warn(at, "there are too many objects");
        return nullptr;
    }
    const std::string fieldName = node["field"].ToText(), widget = node["widget"].ToText();
    SerializedField* field = fieldName.empty() ? nullptr : FindField(parent, fieldName);
    const bool isUnknown = !fieldName.empty() && !field;
    if (isUnknown) WarnOfField(fieldName, parent, Below(at, "field"));
    const bool isList = field && field->Shape() == FieldShape::ReferenceList;
    // Only a warning: Point replaces the earlier reference further down, so the later child is the
    // one that the field keeps.
    if (field && !isList && field->References().front())
        Warn(Below(at, "field"), "the field \"" + fieldName + "\" stands here a second time");
    const Type* type = widget.empty() ? nullptr : WidgetType(widget, Below(at, "widget"));
    const Type* whole = WidgetOfPart(node["like"].ToText());
    // A widget named in the file goes first, then the type of the field. If that type can't be
    // created and the part is a whole widget, the part's type is taken instead. Label comes last,
    // so that text or font under an unknown field has a component to go to.
    if (!type && field && !(whole && !field->ValueType().IsCreatable())) type = &field->ValueType();
    if (!type) type = whole;
    if (!type && isUnknown && !(node["text"].IsNull() && node["font"].IsNull())) type = &TypeOf<Label>();

    std::string name = node["name"].ToText();
    // Searches by the name as the file gives it, before a default is filled in: a child without
    // "name" doesn't take over a known object that happens to be called "Part".
    const auto same = std::ranges::find_if(known, [&](const auto& each) { return each->Name() == name; });
    if (name.empty()) name = !fieldName.empty() ? fieldName : !widget.empty() ? widget : "Part";
    // With two references already in the list "stars", the next child is called "stars 3". A
    // different name from the file is kept.
    if (isList && name == fieldName) name += " " + std::to_string(field->References().size() + 1);
    const auto child = same != known.end() ? *same : SceneObject::Create(name, &parent);
    // Only a new child takes the parent's layer; a known one keeps what its part gave it.
    if (same == known.end()) child->SetLayer(parent.Layer());
    if (isUnknown) _strangers.push_back(child);
    const auto has = [&](const auto& component) { return type->IsInstance(*component); };
    // The component has to be on the child before Point runs, because Point searches the child's
    // components for one that fits the field.
    if (type && !std::ranges::any_of(child->Components(), has))
        AddWidget(*child, *type, whole, Below(at, "widget"));
    if (field) Point(*field, *child, Below(at, "widget"));
    return child;
}

void LayoutReader::SetChildren(SceneObject& object, const Value& children, const std::string& at) {
    const auto* list = children.As<Value::List>();
    if (!list) return Warn(at, "children stand in a list");
    // Copied before the first child is made, so entries of this list with equal names don't find
    // each other, but only what was there before.
    const std::vector<Ptr<SceneObject>> known(object.Children().begin(), object.Children().end());
    for (size_t i = 0; i < list->size(); ++i) {
        const std::string place = Below(at, std::to_string(i));
        const auto child = AddChild(object, (*list)[i], place, known);
        if (!child) continue;
        Apply(*child, (*list)[i], place);
        if (WaitsForPicture(object, (*list)[i]))
            EmptyImage(*child, !(*list)[i]["values"]["background"].IsNull());
    }
}

// Of objects that a part brought along, by their names; the first of that name counts.
void LayoutReader::SetChanges(SceneObject& object, const Value& changes, const std::string& at) {
    const auto* map = changes.As<PropertyMap>();
    if (!map) return Warn(at, "changes stand in {} by the names of objects");
    for (const auto& [name, node] : *map) {
        const std::string place = Below(at, name);
        SceneObject* found = nullptr;
        // The callback can't stop the walk, so the test of found is what keeps the first match.
        // The object itself is left out, even if it has the name.
        object.Each([&](SceneObject& each) {
            if (!found && &each != &object && each.Name() == name) found = &each;
        });
        if (!found) {
            Warn(place, "no object is called \"" + name + "\"");
            continue;
        }
        if (const auto fieldName = node["field"].ToText(); !fieldName.empty()) {
            // Searched from the object that holds the changes, not from the one found, so the
            // latter's own classes aren't asked. AddMissing goes before Point, which can only
            // choose among components that are there.
            auto* field = FindField(object, fieldName);
            if (field) {
                AddMissing(*found, field->ValueType());
                Point(*field, *found, place);
            } else {
                WarnOfField(fieldName, object, place);
            }
        }
        // A bare text is short for an object with nothing but text: "Title": "Hello" works like
        // "Title": {"text": "Hello"}.
        const auto* text = node.As<std::string>();
        Apply(*found, text ? Value(PropertyMap{{"text", *text}}) : node, place);
    }
}

void LayoutReader::SetActive(SceneObject& object, const Value& active, const std::string& at) {
    object.SetActive(Read(active, at, true));
}

void LayoutReader::SetLayer(SceneObject& object, const Value& layer, const std::string& at) {
    const int index = Layers::FromName(layer.ToText());
    // A negative index stands for an unknown name; the object then keeps the layer it had.
    if (index < 0) return Warn(at, "there is no layer \"" + layer.ToText() + "\"");
    object.SetLayer(index);
}
void LayoutReader::SetTag(SceneObject& object, const Value& tag, const std::string& at) {
    object.SetTag(tag.ToText());
}

bool LayoutReader::ReadField(SerializedField& field, const Value& value) {
    // Answers false for a type that can't be set from a file and throws for a value of the wrong
    // form; SetValues turns both into warnings, and the other values are still read.
    const FieldForm form = field.Form();
    if (form.record || form.enumeration) {
        const ValueType type = TypeOfForm(form);
        // Without renew the field holds one value. With it the field is a list: renew is asked for
        // as many elements as the file has and gives back the places to fill. The check for a list
        // comes before that call, so a wrong form leaves the old elements as they were.
        if (!form.renew) return ReadJson(type, field.Value(), WriteJson(value), {}), true;
        const auto* list = value.As<Value::List>();
        if (!list) throw FormatException("a list in [] is expected here");
        const auto elements = form.renew(field.Value(), list->size());
        for (size_t i = 0; i < elements.size(); ++i) ReadJson(type, elements[i], WriteJson((*list)[i]), {});
        return true;
    }
    const std::string text = WriteJson(value);
    // The pointer passed in serves to choose T, and it is written through only if the field has
    // exactly that type. So the casts below that don't fit are never used, and the chain stops at
    // the first that does.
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
        const std::string place = Below(at, name);
        auto* field = FindValue(object, name);
        if (!field) {
            // A stranger lacks the class that its values are meant for, so they are passed over
            // without a warning.
            if (std::ranges::find(_strangers, &object) != _strangers.end()) continue;
            Warn(place, "no component of '" + object.Name() + "' has a value \"" + name + "\"");
        } else if (field->Shape() != FieldShape::Value) {
            PointTo(*field, object, value, place);
        } else {
            try {
                if (!ReadField(*field, value)) Warn(place, "\"" + name + "\" can't be set from a file");
            } catch (const Exception& error) {
                Warn(place, "\"" + name + "\": " + error.Message());
            }
        }
    }
}

// To objects by their paths below this one, which "" names itself, or beside it ("../"); one, a list or null.
void LayoutReader::PointTo(SerializedField& field, SceneObject& object, const Value& paths,
                           const std::string& at) {
    // Emptied first because Point appends to lists: what the file says replaces what a part has
    // set, and null or an empty list leaves the field empty.
    field.SetReferences({});
    if (paths.IsNull()) return;
    const auto* list = paths.As<Value::List>();
    for (const auto& each : list ? *list : Value::List{paths}) {
        const std::string path = each.ToText();
        Ptr<SceneObject> start = &object;
        std::string_view rest = path;
        // "../Title" goes up to the parent and looks for "Title" below it; "../" alone is the
        // parent itself. A step beyond the topmost object makes start null, which ends in the
        // warning.
        for (; start && rest.starts_with("../"); rest.remove_prefix(3)) start = start->Parent();
        const auto target = rest.empty() || !start ? start : start->Find(rest);
        target ? Point(field, *target, at) : Warn(at, "no object is called \"" + path + "\"");
    }
}

// A widget that the code has and the file has not would be missed on the screen, and by the code.
void LayoutReader::AddMissingFields(SceneObject& object) {
    // Looks at the components of this one object, not at those of its children. It has to run
    // after the layout was applied, or fields that the file fills would count as missing.
    for (const auto& component : object.Components()) {
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized) continue;
            const auto& field = static_cast<const SerializedField&>(*member);
            const bool isMissing =
                field.Shape() == FieldShape::Reference && !field.IsOptional() && !field.References().front();
            if (!isMissing || !IsWidget(field.ValueType())) continue;
            Warn("", "the field \"" + std::string(field.Name()) + "\" is left out");
            // The node made here holds only the field's name, so AddChild takes the type from the
            // field, names the child after it and points the field at it. With no known children
            // given, the object is a new one.
            AddChild(object, PropertyMap{{"field", std::string(field.Name())}}, "", {});
        }
    }
}

// Tries the templates of the type in their order and stops at the first whose layout could be
// applied. Past the depth limit it answers false, and AddWidget falls back to the plain look
// instead of nesting further.
bool DressAsTemplate(SceneObject& object, const Type& type) {
    if (s_depth > c_maxDepth) return false;
    for (const auto* info : TemplateInfo::Of(type)) {
        if (ApplyLayoutAt(info->Address(), object)) return true;
    }
    return false;
}

}  // namespace platform
