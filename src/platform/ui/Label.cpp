#include "platform/ui/Label.h"

#include "platform/draw/Painter.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Label> s_labelType;

void Label::SetText(std::string text) {
    if (_text.Get() == text) return;
    _text = std::move(text);
    LayoutChanged();
}

void Label::SetFormat(const TextFormat& format) {
    if (_format == format) return;
    _format = format;
    LayoutChanged();
}

void Label::SetAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical) {
    _format.horizontal = horizontal;
    _format.vertical = vertical;
}

void Label::SetOutline(float width, const Color& color) {
    _format.outline = width;
    _format.outlineColor = color;
}

TextBlock& Label::Block() const {
    _block.Set(_text.Get(), _format, GetRectangle()->Size());
    return _block;
}

void Label::Draw(Painter& painter, Vector2 size) {
    if (_text->empty()) return;
    _block.Set(_text.Get(), _format, size);
    painter.DrawText(_block, {}, DrawnColor());
}

Vector2 Label::PreferredSize() const {
    _measured.Set(_text.Get(), _format, {});
    return _measured.Size();
}

LayoutSize Label::Measure(LayoutAxis axis) const {
    if (axis == LayoutAxis::Horizontal) return {0, PreferredSize().x, 0};
    TextFormat format = _format;
    format.isSizeAutomatic = format.isShortened = false;
    _measured.Set(_text.Get(), format, {GetRectangle()->Width(), 0});
    return {0, _measured.Size().y, 0};
}

void Label::CopyState(const Component& original) {
    Graphic::CopyState(original);
    _format = static_cast<const Label&>(original)._format;
}

}  // namespace platform
