/*
 * Shows a story's text as a mesh whose letters can be revealed without building it again. The
 * chunks come from the serialized markup or from SetMessageChunk, and BuildMesh has the generator
 * turn them into quads. Each corner carries its letter's number, which the shader compares with
 * the length that SetRenderLength writes to the material.
 */
#include "screens/story/StoryText.h"

#include "platform/camera/Material.h"
#include "platform/camera/Shader.h"
#include "platform/template/Template.h"
#include "platform/text/Unicode.h"
#include "platform/ui/Canvas.h"

namespace game::screens {

static const ComponentType<StoryText> s_storyText;

// Letters appear one after the other: the next one is on its way.
static void HideUnread(const Material& material, MeshVertex& corner) {
    static const int length = PropertyId("_Length");
    // At a length of 3.5, letter 2 is fully seen, letter 3 at half strength and letter 4 not at
    // all.
    const float seen = Maths::Clamp01(material.GetFloat(length) - corner.extra.x);
    corner.color.a = static_cast<uint8_t>(corner.color.a * seen);
}
static const Shader s_storyTextShader{"StoryTeller/StoryText", &HideUnread};

void StoryText::OnCreated() {
    MeshGraphic::OnCreated();
    _material = New<Material>("StoryTeller/StoryText");
    SetMaterial(_material);
}
void StoryText::OnEnabled() {
    MeshGraphic::OnEnabled();
    if (!_usesExternalChunks) {
        SetMessageChunk(script::MessageMarkupParser().Parse(_text.Get()));
        // SetMessageChunk has just set this flag. Set back, it lets the markup be read again at
        // the next enabling.
        _usesExternalChunks = false;
    }
    SetRenderLength(_renderLength);
    _fontChanged = Font::TextureRebuilt().Subscribe(this, [this](Font& font) {
        if (&font == Font::Default().Get()) FontTextureChanged();
    });
}
void StoryText::OnDisabled() {
    _fontChanged.Dispose();
    MeshGraphic::OnDisabled();
}

void StoryText::SetMessageChunk(script::MessageChunks chunks) {
    _chunks = std::move(chunks);
    _usesExternalChunks = true;
    _charCount = 0;
    for (const auto& chunk : _chunks) {
        // NextCharacter shortens the view by one character, so this counts characters and not
        // bytes.
        for (std::string_view text = chunk.text; !text.empty(); ++_charCount) NextCharacter(text);
    }
    MarkAllDirty();
}
void StoryText::SetRenderLength(float length) {
    _renderLength = length;
    // Below 0 the present count is written, so the chunks must be set first. Before OnCreated the
    // length is only kept; OnEnabled writes it later.
    if (_material) _material->SetFloat("_Length", length < 0 ? static_cast<float>(_charCount) : length);
}
std::string StoryText::ShownText() const { return script::TextOf(_chunks); }

Ptr<Texture> StoryText::MainTexture() const { return Font::Default()->GetTexture(); }

StoryTextSetting StoryText::Setting(Vector2 extents) const {
    return {extents,
            GetRectangle()->Pivot(),
            Font::Default(),
            _fontSize,
            GetColor(),
            _alignment,
            _lineSpacing,
            _lineSpacingForMesh,
            _subTextScale,
            _subLineSpacing,
            _subCharacterSpacing};
}

void StoryText::BuildMesh(MeshBuilder& mesh) {
    _isGenerating = true;
    const auto setting = Setting(GetRectangle()->Size());
    const std::span verts =
        _textGenerator.Populate(_isWrapping ? StoryTextGenerator::Wrap(_chunks, setting) : _chunks, setting);
    for (size_t i = 0; i + 4 <= verts.size(); i += 4) mesh.AddQuad(verts.subspan(i).first<4>());
    _isGenerating = false;
}

// The mesh holds places on the font's texture, which no longer fit once that is rebuilt.
void StoryText::FontTextureChanged() {
    if (_isGenerating) return;  // by the letters that it asks for itself
    if (Canvas::IsRebuilding())
        RebuildMeshNow();
    else
        MarkMeshDirty();
}

LayoutSize StoryText::Measure(LayoutAxis axis) const {
    const auto setting = Setting(GetRectangle()->Size());
    // Only the height depends on wrapping; the width is that of the unwrapped lines.
    const bool isWrapped = _isWrapping && axis == LayoutAxis::Vertical;
    // A generator of its own leaves the vertices of the shown text alone.
    StoryTextGenerator generator;
    generator.Populate(isWrapped ? StoryTextGenerator::Wrap(_chunks, setting) : _chunks, setting);
    return {0, axis == LayoutAxis::Vertical ? generator.Size().y : generator.Size().x, 0};
}

}  // namespace game::screens
