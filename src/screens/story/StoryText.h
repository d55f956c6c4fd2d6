#pragma once

#include "platform/object/Implements.h"
#include "platform/ui/ShownText.h"
#include "screens/story/StoryTextGenerator.h"

namespace game::screens {

// Shows a story's text, up to one of its letters.
class StoryText final : public Implements<MeshGraphic, IShownText> {
public:
    void SetMessageChunk(script::MessageChunks chunks);
    int Length() const { return _charCount; }  // in letters, without what stands above them
    float RenderLength() const { return _renderLength; }
    void SetRenderLength(float length);  // so many letters are seen; below 0 it is all

    std::string ShownText() const override;
    Ptr<Texture> MainTexture() const override;
    LayoutSize Measure(LayoutAxis axis) const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void BuildMesh(MeshBuilder& mesh) override;

private:
    StoryTextSetting Setting(Vector2 extents) const;
    void FontTextureChanged();

    Serialized<std::string> _text{"text"};  // with markup, until the chunks come
    Serialized<int> _fontSize{"fontSize", 12};
    Serialized<TextAnchor> _alignment{"alignment"};
    Serialized<float> _lineSpacing{"lineSpacing", 1.0f}, _lineSpacingForMesh{"lineSpacingForMesh", 1.2f};
    Serialized<float> _subTextScale{"subTextScale", 0.5f}, _subLineSpacing{"subLineSpacing", 1.0f};
    Serialized<float> _subCharacterSpacing{"subCharacterSpacing", 0.5f};
    Serialized<bool> _isWrapping{"wrapping"};  // also ends lines that have no more room, as names make them

    script::MessageChunks _chunks;
    bool _usesExternalChunks = false;
    int _charCount = 0;
    float _renderLength = 0;
    bool _isGenerating = false;
    StoryTextGenerator _textGenerator;
    Ref<Material> _material;
    Subscription _fontChanged;
};

}  // namespace game::screens
