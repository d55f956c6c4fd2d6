#include "platform/look/PlainWidgets.h"

#include <algorithm>
#include <array>
#include <cctype>

#include "platform/scene/SceneObject.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "platform/widget/InputField.h"
#include "platform/widget/ScrollArea.h"
#include "platform/widget/Slider.h"
#include "platform/widget/Toggle.h"
#include "platform/widget/VirtualStick.h"

namespace platform {

using namespace PlainTheme;

namespace {

bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }

Ptr<Rectangle> AddPart(SceneObject& parent, std::string name) {
    return RectangleOf(*SceneObject::Create(std::move(name), &parent));
}

Ptr<Image> AddPlate(SceneObject& parent, std::string name, const Color& color, float radius) {
    const auto image = AddPart(parent, std::move(name))->GetSceneObject()->AddComponent<Image>();
    image->SetColor(color);
    image->SetPlate({radius});
    return image;
}

Ptr<Image> SetPlate(SceneObject& object, const Color& color, const PlateStyle& plate) {
    const auto image = object.GetOrAddComponent<Image>();
    image->SetColor(color);
    image->SetPlate(plate);
    return image;
}

void SetWantedHeight(SceneObject& object, float height) {
    object.GetOrAddComponent<LayoutElement>()->SetPreferred({-1, height});
}

void DressButton(SceneObject& object) {
    SetPlate(object, c_accent, {c_radius, 0, {}, 3});
    const auto caption =
        AddPlainLabel(object, "Caption", ReadableName(object.Name()), c_textSize, c_lightText);
    caption->GetRectangle()->Stretch(12, 12);
    caption->SetStyle(FontStyle::Bold);
    caption->SetAlignment(HorizontalAlignment::Center, VerticalAlignment::Middle);
    caption->SetAutomaticSize(true);
    SetWantedHeight(object, 48);
}

void DressToggle(SceneObject& object, Toggle& toggle) {
    const auto hit = SetPlate(object, Color::White.WithAlpha(0.01f), {});
    const auto box = AddPlate(object, "Box", c_field, 6);
    box->SetPlate({6, 2, c_border, 0});
    box->GetRectangle()->SetAnchors({0, 0.5f}, {0, 0.5f});
    box->GetRectangle()->SetSizeDelta({28, 28});
    box->GetRectangle()->SetAnchoredPosition({14, 0});
    const auto mark = AddPlate(*box->GetSceneObject(), "Mark", c_accent, 4);
    mark->GetRectangle()->Stretch(6, 6, 6, 6);
    toggle.SetMark(mark);
    toggle.SetTargetGraphic(box);
    if (const auto group = object.GetComponentInParent<ToggleGroup>(true)) toggle.SetGroup(group);
    const auto caption = AddPlainLabel(object, "Caption", ReadableName(object.Name()), c_textSize, c_text);
    caption->GetRectangle()->Stretch(40);
    caption->SetAlignment(HorizontalAlignment::Left, VerticalAlignment::Middle);
    caption->SetAutomaticSize(true);
    SetWantedHeight(object, 36);
}

void DressSlider(SceneObject& object, Slider& slider) {
    SetPlate(object, Color::White.WithAlpha(0.01f), {});
    const auto caption = AddPlainLabel(object, "Caption", ReadableName(object.Name()), c_textSize, c_text);
    caption->GetRectangle()->SetAnchors({0, 0}, {0.34f, 1});
    caption->GetRectangle()->SetOffsets({}, {});
    caption->SetAlignment(HorizontalAlignment::Left, VerticalAlignment::Middle);
    caption->SetAutomaticSize(true);
    const auto track = AddPlate(object, "Track", c_border, 4);
    track->GetRectangle()->SetAnchors({0.34f, 0.5f}, {1, 0.5f});
    track->GetRectangle()->SetOffsets({12, -4}, {-12, 4});
    const auto fill = AddPlate(*track->GetSceneObject(), "Fill", c_accent, 4);
    fill->GetRectangle()->Stretch();
    const auto handle = AddPlate(*track->GetSceneObject(), "Handle", Color::White, 12);
    handle->SetPlate({12, 2, c_accent, 4});
    handle->GetRectangle()->SetAnchors({0, 0.5f}, {0, 0.5f});
    handle->GetRectangle()->SetSizeDelta({24, 24});
    slider.SetTargetGraphic(handle);
    slider.SetParts(fill->GetRectangle(), handle->GetRectangle());
    SetWantedHeight(object, 36);
}

void DressInput(SceneObject& object, InputField& input) {
    SetPlate(object, Color::White, {c_radius, 2, c_border, 0});
    object.GetOrAddComponent<Mask>();
    const auto placeholder =
        AddPlainLabel(object, "Placeholder", ReadableName(object.Name()), c_textSize, c_softText);
    const auto text = AddPlainLabel(object, "Text", "", c_textSize, c_text);
    for (const auto& label : {placeholder, text}) {
        label->GetRectangle()->Stretch(14, 14);
        label->SetAlignment(HorizontalAlignment::Left, VerticalAlignment::Middle);
    }
    input.SetParts(text, placeholder);
    SetWantedHeight(object, 48);
}

void DressScrollArea(SceneObject& object, ScrollArea& area) {
    SetPlate(object, c_field, {c_radius});
    object.GetOrAddComponent<Mask>();
    SetWantedHeight(object, 220);
    if (area.Content()) return;  // it has a layout of its own
    const auto content = AddPart(object, "Content");
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetOffsets({0, -100}, {0, 0});
    const auto layout = content->GetSceneObject()->AddComponent<VerticalLayout>();
    layout->SetPadding({c_gap, c_gap, c_gap, c_gap});
    layout->SetSpacing(c_gap);
    layout->SetExpand(true, false);
    content->GetSceneObject()->AddComponent<ContentSizeFitter>();
    area.SetContent(content);
    area.SetDirections(false, true);
}

void DressScrollBar(SceneObject& object, ScrollBar& bar) {
    SetPlate(object, c_field, {6});
    const auto handle = AddPlate(object, "Handle", c_softText, 6);
    handle->GetRectangle()->Stretch();
    bar.SetTargetGraphic(handle);
    bar.SetHandle(handle->GetRectangle());
    SetWantedHeight(object, 14);
}

void DressStick(SceneObject& object, VirtualStick& stick) {
    SetPlate(object, Color::Clear, {});
    const auto base = AddPlate(object, "Base", c_field, 70);
    base->SetPlate({70, 2, c_border, 0});
    base->GetRectangle()->SetSizeDelta({140, 140});
    const auto handle = AddPlate(*base->GetSceneObject(), "Handle", c_accent, 32);
    handle->GetRectangle()->SetSizeDelta({64, 64});
    stick.SetParts(base->GetRectangle(), handle->GetRectangle());
    SetWantedHeight(object, 180);
}

void DressImage(SceneObject& object, Image& image) {
    image.SetPlate({.cornerRadius = c_radius, .color = c_picture});
    image.SetKeepsAspect(true);
    SetWantedHeight(object, 56);
}

void DressRawImage(SceneObject& object, RawImage& image) {
    image.SetBackground(c_picture);
    image.SetKeepsAspect(true);
    SetWantedHeight(object, 160);
}

void DressLabel(Label& label) {
    label.SetText(ReadableName(label.Name()));
    label.SetFontSize(c_textSize);
    label.SetColor(c_text);
}

}  // namespace

std::string ReadableName(std::string_view name) {
    while (name.starts_with('_')) name.remove_prefix(1);
    for (const std::string_view start : {"UI_Layout_", "UI_Parts_"}) {
        if (name.starts_with(start)) name.remove_prefix(start.size());
    }
    const auto space = name.find(' ');  // before a number in a list
    const std::string number(space == name.npos ? "" : name.substr(space));
    name = name.substr(0, space);
    // What the widget shows anyway.
    if (!number.empty() && name.ends_with('s')) name.remove_suffix(1);
    for (const std::string_view kind :
         {"Button", "Btn", "Text", "Label", "Toggle", "Slider", "Image", "Img", "Input", "Object"}) {
        if (name.size() <= kind.size() || !name.ends_with(kind)) continue;
        name.remove_suffix(kind.size());
        break;
    }
    std::string readable;
    for (size_t i = 0; i < name.size(); ++i) {
        const char c = name[i];
        const bool isNextLower = i + 1 < name.size() && !IsUpper(name[i + 1]) && name[i + 1] != '_';
        if (c == '_') {
            if (!readable.empty()) readable += ' ';
            continue;
        }
        const bool isWord = !readable.empty() && IsUpper(c) && readable.back() != ' ' &&
                            (!IsUpper(name[i - 1]) || isNextLower);
        if (isWord) readable += ' ';
        if (readable.empty()) {
            readable += char(std::toupper(uint8_t(c)));
        } else {
            readable += IsUpper(c) && isNextLower ? char(std::tolower(uint8_t(c))) : c;
        }
    }
    return readable + number;
}

Ptr<Label> AddPlainLabel(SceneObject& parent, std::string name, std::string text, float size,
                         const Color& color) {
    const auto label = AddPart(parent, std::move(name))->GetSceneObject()->AddComponent<Label>();
    label->SetTouchable(false);
    label->SetText(std::move(text));
    label->SetFontSize(size);
    label->SetColor(color);
    return label;
}

bool IsWidget(const Type& type) {
    const auto probe = type.IsCreatable() ? type.Create() : nullptr;
    const auto is = [&]<class... Kinds>() { return probe && (dynamic_cast<Kinds*>(probe.Get()) || ...); };
    return is.template operator()<Selectable, Graphic, ScrollArea, VirtualStick, IPlainWidget>();
}

void DressWidget(SceneObject& object) {
    if (const auto own = object.GetComponent<IPlainWidget>()) own->AddPlainParts();
    if (object.GetComponent<Button>()) return DressButton(object);
    if (const auto toggle = object.GetComponent<Toggle>()) return DressToggle(object, *toggle);
    if (const auto slider = object.GetComponent<Slider>()) return DressSlider(object, *slider);
    if (const auto input = object.GetComponent<InputField>()) return DressInput(object, *input);
    if (const auto area = object.GetComponent<ScrollArea>()) return DressScrollArea(object, *area);
    if (const auto bar = object.GetComponent<ScrollBar>()) return DressScrollBar(object, *bar);
    if (const auto stick = object.GetComponent<VirtualStick>()) return DressStick(object, *stick);
    if (const auto label = object.GetComponent<Label>()) return DressLabel(*label);
    if (const auto image = object.GetComponent<Image>()) return DressImage(object, *image);
    if (const auto image = object.GetComponent<RawImage>()) return DressRawImage(object, *image);
}

}  // namespace platform
