#include "platform/look/PlainLook.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Renderer.h"
#include "platform/look/LayoutFile.h"
#include "platform/look/LayoutReader.h"
#include "platform/look/PlainWidgets.h"
#include "platform/look/TextPictures.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Selectable.h"
#include "platform/window/Screen.h"

namespace platform {

using namespace PlainTheme;

namespace {

constexpr int c_listLength = 3;  // of a field that wants several widgets
constexpr float c_columnWidth = 380;
constexpr float c_screenWidth = 720;  // for which the plain sizes are made; larger ones are shown larger

template <class F>
void EachFieldOf(const Object& component, F&& f) {
    for (auto* member = component.FirstMember(); member; member = member->Next()) {
        if (member->Kind() != MemberKind::Serialized) continue;
        auto& field = static_cast<SerializedField&>(*member);
        if (field.Shape() != FieldShape::Value) f(field);
    }
}
template <class F>
void EachReferenceField(const SceneObject& object, F&& f) {
    for (const auto& component : object.Components()) EachFieldOf(*component, f);
}

bool IsForScreens(const Type& type) {
    return IsWidget(type) || &type == &TypeOf<Rectangle>() || &type == &TypeOf<CanvasGroup>() ||
           &type == &TypeOf<Canvas>();
}

// Lists of widgets get a few in a row, so that code which counts on them finds some.
void FillLists(SceneObject& object) {
    EachReferenceField(object, [&](SerializedField& field) {
        const Type& type = field.ValueType();
        if (field.Shape() != FieldShape::ReferenceList || !field.References().empty() || !type.IsCreatable())
            return;
        const std::string name(field.Name());
        const auto row = SceneObject::Create(name, &object);
        std::vector<Ptr<Object>> made;
        for (int i = 1; i <= c_listLength; ++i) {
            const auto child = SceneObject::Create(name + " " + std::to_string(i), row);
            made.push_back(&type == &TypeOf<Transform>() ? Ptr<Object>(child->GetTransform())
                                                         : child->AddComponent(type));
        }
        field.SetReferences(made);
        FillEmptyReferences(*row);
    });
}

// The children stand in the order in which the fields were declared.
void SortByFields(SceneObject& object) {
    EachReferenceField(object, [&](SerializedField& field) {
        const auto child = object.Find(field.Name());
        if (child) child->SetAsLastSibling();
    });
}

bool IsSeen(const SceneObject& object) {
    return object.GetComponent<Graphic>() || object.GetComponent<Selectable>() ||
           object.GetComponent<LayoutGroup>();
}

// What only holds others lies over the whole template and takes no room.
void MakeContainer(SceneObject& object) {
    object.GetOrAddComponent<LayoutElement>()->SetIgnoresLayout(true);
    RectangleOf(object)->Stretch();
}

bool HasFields(const SceneObject& object) {
    bool has = false;
    EachReferenceField(object, [&](SerializedField& field) { has |= !field.IsOptional(); });
    return has;
}

VerticalLayout& AddStack(SceneObject& object, float padding) {
    const auto layout = object.GetOrAddComponent<VerticalLayout>();
    layout->SetPadding({padding, padding, padding, padding});
    layout->SetSpacing(c_gap);
    layout->SetExpand(true, false);
    return *layout;
}

void DressChildren(SceneObject& parent);

bool IsRow(const SceneObject& object) {
    return object.ChildCount() == c_listLength && object.Child(0)->Name() == object.Name() + " 1";
}

void DressChild(SceneObject& child) {
    if (IsRow(child)) {
        DressChildren(child);
        const auto row = child.AddComponent<HorizontalLayout>();
        row->SetSpacing(c_gap);
        return row->SetExpand(true, false);
    }
    for (const auto& component : std::vector(child.Components())) {
        if (DressAsTemplate(child, component->GetType())) return;
    }
    DressWidget(child);
    if (IsSeen(child)) return;
    if (!HasFields(child)) return MakeContainer(child);

    // A part with fields of its own: a group with a heading.
    DressChildren(child);
    const auto plate = child.GetOrAddComponent<Image>();
    plate->SetColor(c_field);
    plate->SetPlate({c_radius});
    plate->SetTouchable(false);
    AddStack(child, c_gap + 2);
    AddPlainLabel(child, "Heading", ReadableName(child.Name()), c_smallSize, c_softText)
        ->GetSceneObject()
        ->SetAsFirstSibling();
}

void DressChildren(SceneObject& parent) {
    FillLists(parent);
    SortByFields(parent);
    const auto children = parent.Children();
    for (const auto& child : children) DressChild(*child);
}

bool TakesRoom(const SceneObject& object) {
    const auto element = object.GetComponent<LayoutElement>();
    return !element || !element->IgnoresLayout();
}

// Of an object that is not laid out yet.
float ExpectedHeight(const SceneObject& object) {
    const auto element = object.GetComponent<LayoutElement>();
    if (element && element->Preferred(LayoutAxis::Vertical) >= 0)
        return element->Preferred(LayoutAxis::Vertical);
    const bool isStack = object.GetComponent<VerticalLayout>() != nullptr;
    float height = 0;
    for (const auto& child : object.Children()) {
        if (!TakesRoom(*child)) continue;
        const float inner = ExpectedHeight(*child);
        height = isStack ? height + inner + c_gap : std::max(height, inner);
    }
    return height > 0 ? height + (isStack ? 2 * c_gap : 0) : c_textSize * 1.3f;
}

// Stands the widgets in as few columns as the screen's height allows.
void FillPanel(SceneObject& panel, const std::vector<Ptr<SceneObject>>& widgets, Vector2 screen) {
    float all = 0;
    for (const auto& widget : widgets) all += ExpectedHeight(*widget) + c_gap;
    const float room = std::max(screen.y - 130, 200.0f);
    const int most = std::clamp(int((screen.x - 40) / (c_columnWidth + c_padding)), 1, 4);
    const int columns = std::clamp(int(std::ceil(all / room)), 1, most);
    const float height = columns == 1 ? all : all / columns * 1.1f;

    const auto row = SceneObject::Create("Columns", &panel);
    const auto layout = row->AddComponent<HorizontalLayout>();
    layout->SetSpacing(c_padding);
    layout->SetExpand(true, false);
    Ptr<SceneObject> column;
    float used = 0;
    for (const auto& widget : widgets) {
        const float needed = ExpectedHeight(*widget) + c_gap;
        if (!column || (used + needed > height + 1 && int(row->ChildCount()) < columns)) {
            column = SceneObject::Create("Column", row);
            AddStack(*column, 0);
            column->AddComponent<LayoutElement>()->SetPreferred({c_columnWidth, -1});
            used = 0;
        }
        widget->SetParent(column, false);
        used += needed;
    }
    const float width = row->ChildCount() * (c_columnWidth + c_padding) + c_padding;
    RectangleOf(panel)->SetSizeDelta({std::min(width, screen.x - 2 * c_gap), 100});
    // What is still too high is shown smaller.
    const float needed = height + 110;
    if (needed > screen.y)
        panel.GetTransform()->SetLocalScale(Vector3::One * std::max(screen.y / needed, 0.3f));
}

void DressPanel(SceneObject& panel, const std::string& heading) {
    const auto plate = panel.GetOrAddComponent<Image>();
    plate->SetColor(c_panel);
    plate->SetPlate({c_panelRadius, 1, c_border, 14});
    AddStack(panel, c_padding);
    panel.GetOrAddComponent<ContentSizeFitter>();
    AddPlainLabel(panel, "Heading", ReadableName(heading), c_smallSize, c_softText)
        ->GetSceneObject()
        ->SetAsFirstSibling();
}

// The widgets stand on a panel in the middle of a whole screen; a smaller part is the panel itself.
void DressScreenPart(SceneObject& root) {
    const auto rectangle = RectangleOf(root);
    FillEmptyReferences(root);
    DressChildren(root);

    std::vector<Ptr<SceneObject>> widgets;
    for (const auto& child : root.Children()) {
        if (TakesRoom(*child)) widgets.emplace_back(child);
    }
    const bool isWholeScreen = root.Name().find("Layout") != std::string::npos;
    if (!isWholeScreen) {
        DressPanel(root, root.Name());
        return rectangle->SetSizeDelta({c_columnWidth * 0.8f, 100});
    }
    rectangle->Stretch();
    if (widgets.empty()) return;
    const auto panel = SceneObject::Create("Panel", &root);
    panel->SetAsFirstSibling();
    const Vector2 screen = rectangle->Height() > 0 ? rectangle->Size() : Screen::Size();
    const float scale = std::clamp(std::min(screen.x, screen.y) / c_screenWidth, 1.0f, 2.0f);
    FillPanel(*panel, widgets, screen / scale);
    panel->GetTransform()->SetLocalScale(panel->GetTransform()->LocalScale() * scale);
    DressPanel(*panel, root.Name());
}

void DressThing(SceneObject& root) {
    FillEmptyReferences(root);
    FillLists(root);
    if (root.GetComponentInChildren<Renderer>(true)) return;
    const auto renderer = root.AddComponent<Renderer>();
    renderer->SetShape(PlainShape::Capsule);
    renderer->SetColor({0.75f, 0.78f, 0.85f});
}

}  // namespace

void PlainLook::Install() {
    SetTemplateDresser(&PlainLook::Dress);
    SetTextSpriteFinder(&TextPicture);
}

bool PlainLook::IsScreenPart(const TemplateInfo& info) {
    if (info.Address().find("UI") != std::string::npos) return true;
    bool hasWidget = false;
    EachFieldOf(*info.MainType().Create(),
                [&](SerializedField& field) { hasWidget = hasWidget || IsForScreens(field.ValueType()); });
    return hasWidget;
}

bool PlainLook::Dress(const std::string& address, const TemplateInfo* info, SceneObject& root) {
    const bool isScreenPart = Cast<Rectangle>(root.GetTransform()) || (info && IsScreenPart(*info));
    if (isScreenPart) RectangleOf(root);
    if (ApplyLayoutAt(address, root)) return true;
    if (!info) return false;
    isScreenPart ? DressScreenPart(root) : DressThing(root);
    return true;
}

}  // namespace platform
