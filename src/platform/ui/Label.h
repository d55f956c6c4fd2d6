#pragma once

#include <string>

#include "platform/draw/TextBlock.h"
#include "platform/ui/Graphic.h"

namespace platform {

// Shows a text.
class Label final : public Graphic {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text);

    // The looks; the colour and its alpha are the graphic's.
    const TextFormat& Format() const { return _format; }
    void SetFormat(const TextFormat& format);
    void SetFont(Ptr<Font> font) { Change(&TextFormat::font, std::move(font)); }
    float FontSize() const { return _format.size; }
    void SetFontSize(float size) { Change(&TextFormat::size, size); }
    void SetStyle(FontStyle style) { Change(&TextFormat::style, style); }
    void SetAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical);
    void SetRich(bool rich) { Change(&TextFormat::isRich, rich); }
    void SetWrapping(bool wrapping) { Change(&TextFormat::isWrapping, wrapping); }
    void SetAutomaticSize(bool automatic) { Change(&TextFormat::isSizeAutomatic, automatic); }
    void SetOutline(float width, const Color& color);

    // As laid out in the rectangle.
    TextBlock& Block() const;
    Vector2 PreferredSize() const;  // on one line for each of the text's own

    void Draw(Painter& painter, Vector2 size) override;
    LayoutSize Measure(LayoutAxis axis) const override;
    void CopyState(const Component& original) override;

private:
    template <class T>
    void Change(T TextFormat::*member, std::type_identity_t<T> value) {
        if (_format.*member == value) return;
        _format.*member = std::move(value);
        LayoutChanged();
    }

    Serialized<std::string> _text{"text"};
    TextFormat _format;
    mutable TextBlock _block;
    mutable TextBlock _measured;
};

}  // namespace platform
